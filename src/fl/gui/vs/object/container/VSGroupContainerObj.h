#pragma once

#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"

#include <QImage>

namespace fl {

class GIFImage;

// The common background of several objects: a colour, or a picture from the server.
class VSGroupContainerObj : public VSObjectObj, public virtual VSGroupContainer
{
    CLASS_NAME(VSGroupContainerObj, VSObjectObj, "quorvane.fl.gui.vs.object.VSGroupContainerObj")
public:
    bool isChildSelected() const override { return isContainerChildSelected(); }
    bool hasImage() const override;
    void setContentSize(const std::optional<Dimension>& size) override { actualSize_ = size; }

    Dimension getPixelSize() const override;
    platform::Rect getContentBounds() const override;
    void setVisible(bool visible) override;
    void clear() override;

    // An author can move the group with its children, but can't resize it.
    std::vector<platform::Component*> getMoveObject() override;
    bool supportsDnd() const override { return false; }

protected:
    bool isInTabOrder() const override;
    void processInfoChanged() override;
    void updateDisplayList(double width, double height) override;
    void paintObject() override;
    void drawTipBackground(platform::Surface& surface) override
    {
        fillTipBackground(surface, getContentBounds());
    }
    void resetResizable() override {}

private:
    void loadImage();
    void processImage();

    // Created for the first picture.
    Ref<GIFImage> image_;
    QImage tile_;
    std::optional<Dimension> actualSize_;
    // Whether the picture has to be loaded when the group becomes visible.
    bool isStale_ = false;
};

}  // namespace fl
