#pragma once

#include "fl/gui/vs/object/output/VSImageableObj.h"

#include <QImage>

namespace fl {

class Label2;

// An image from the server's store. It can be scaled, tiled or animated. Without an image, a text is shown
// instead.
class VSImageObj : public VSImageableObj, public virtual VSImage, public virtual VSLockable
{
    CLASS_NAME(VSImageObj, VSImageableObj, "quorvane.fl.gui.vs.object.VSImageObj")
public:
    // An image that isn't scaled may be larger than its object.
    Dimension getDisplaySize() const override;
    bool islocked() const override;
    void setLocked(bool locked) override;

protected:
    Text getImageURL() const override;
    Ref<platform::Picture> createImage() const override;
    void setURL2Image(platform::Picture& image, const Text& address) override;
    bool wouldDiffer(const platform::Picture& failed) const override;
    void layoutImage(platform::Picture& image) override;

    void createChildren() override;
    void processInfoChanged() override;
    void updateDisplayList(double width, double height) override;
    void paintObject() override;
    void drawBackground(double colour = kNaN) override;
    bool isHighlightMenuEnabled() const override { return true; }

private:
    bool hasImage() const;
    bool popsUp() const { return isPopComponent() && !isPermitted(EDIT); }
    void showPlaceholder(bool shows);

    Ref<Label2> placeholder_;
    QImage tile_;
};

}  // namespace fl
