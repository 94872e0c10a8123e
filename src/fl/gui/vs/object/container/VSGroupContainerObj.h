#pragma once

#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"

#include <QImage>

namespace fl {

class GIFImage;

// The common backdrop of some objects: a colour, or a picture of the server's.
class VSGroupContainerObj : public VSObjectObj, public virtual VSGroupContainer
{
    CLASS_NAME(VSGroupContainerObj, VSObjectObj, "quorvane.fl.gui.vs.object.VSGroupContainerObj")
public:
    bool isChildSelected() const override;
    bool hasImage() const override;
    void setContentSize(const std::optional<Dimension>& size) override { actualSize_ = size; }

    Dimension getPixelSize() const override;
    double getContentX() const override;
    double getContentY() const override;
    double getContentWidth() const override;
    double getContentHeight() const override;
    void setVisible(bool visible) override;
    void clear() override;

    // An author moves it with its children, and can't resize it.
    std::vector<platform::Component*> getMoveObject() override;
    bool supportsDnd() const override { return false; }
    Ref<AnalyzerAction> createPropertyAction() override;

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

    // Made for the first picture.
    Ref<GIFImage> image_;
    QImage tile_;
    std::optional<Dimension> actualSize_;
    // The picture is fetched as soon as the group shows.
    bool isStale_ = false;
};

}  // namespace fl
