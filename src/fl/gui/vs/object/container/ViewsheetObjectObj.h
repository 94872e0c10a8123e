#pragma once

#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"

namespace fl {

class TitleButton;

// A viewsheet inside the sheet. Its objects have views of their own; this one only offers, where the pointer
// comes to them, an icon that opens the viewsheet by itself.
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
    Ref<AnalyzerAction> createPropertyAction() override;

protected:
    bool isInTabOrder() const override;
    void processInfoChanged() override;
    void drawBackground(double = kNaN) override;
    void thisRollOver(platform::PointerEvent& event) override;
    void thisRollOut(platform::PointerEvent& event) override;
    void createMenu(ObjectMenu& menu) override;
    void resetResizable() override {}

private:
    // The views of its objects, as far as they exist.
    std::vector<Ref<VSObject>> members() const;
    bool offersIcon() const;
    void makeIcon();
    void showIcon();
    // Whether an object lies in the corner where the icon would stand.
    bool isOverlap() const;
    void showFrame(bool shows);
    void hideIconSoon();
    void openViewsheet(Event& event);

    // It stands among the views, above those of the viewsheet's objects.
    Ref<TitleButton> icon_;
    Ref<platform::Shape> frame_;
};

}  // namespace fl
