#pragma once

#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"

namespace fl {

class TitleButton;

// A viewsheet that is embedded in the sheet. Its objects have views of their own. This one only shows an
// icon, when the pointer is near, that opens the viewsheet by itself.
class ViewsheetObjectObj : public VSObjectObj, public virtual ViewsheetObject
{
    CLASS_NAME(ViewsheetObjectObj, VSObjectObj, "quorvane.fl.gui.vs.object.ViewsheetObjectObj")
public:
    void removeChildren0() override;
    platform::Rect getChildrenBound() const override;
    Dimension getPixelSize() const override;
    bool needSetFocus() const override;
    void setVisible(bool visible) override;
    void clear() override;

protected:
    bool isInTabOrder() const override;
    void processInfoChanged() override;
    void drawBackground(double = kNaN) override;
    void thisRollOver(platform::PointerEvent& event) override;
    void thisRollOut(platform::PointerEvent& event) override;
    void createMenu(ObjectMenu& menu) override;
    void resetResizable() override {}

private:
    // The existing views of its objects.
    std::vector<Ref<VSObject>> members() const;
    bool offersIcon() const;
    void makeIcon();
    void showIcon();
    // Whether an object is in the corner in which the icon would be.
    bool isOverlap() const;
    void showFrame(bool shows);
    void hideIconSoon();
    void openViewsheet(Event& event);

    // The icon is one of the views of the sheet, in front of those of the embedded objects.
    Ref<TitleButton> icon_;
    Ref<platform::Shape> frame_;
};

}  // namespace fl
