#pragma once

#include "fl/gui/vs/object/output/VSOutputObj.h"

namespace fl {

class ObjectNotice;

// An object that is drawn by the server. The old picture stays visible until the new one has arrived or
// failed. When there are several requests, the last one counts.
class VSImageableObj : public VSOutputObj, public virtual VSImageable
{
    CLASS_NAME(VSImageableObj, VSOutputObj, "quorvane.fl.gui.vs.object.VSImageableObj")
public:
    VSImageableObj();
    ~VSImageableObj() override;

    void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) override;
    void setVisible(bool visible) override;
    platform::Rect getContentBounds() const override;
    void clear() override;
    std::vector<platform::Component*> getMoveObject() override { return {this}; }

protected:
    // The address of the picture; empty when there is nothing to load.
    virtual Text getImageURL() const = 0;
    virtual Ref<platform::Picture> createImage() const;
    virtual void setURL2Image(platform::Picture& image, const Text& address);
    // Whether a picture that couldn't be loaded would have shown something else than the one before.
    virtual bool wouldDiffer(const platform::Picture& failed) const;
    // Places a picture that has been loaded.
    virtual void layoutImage(platform::Picture& image);

    void setMaintainAspectRatio(bool keeps);
    // Makes the picture load again at the next opportunity.
    void markStale() { isStale_ = true; }
    // The last picture, visible or not; null before the first one.
    platform::Picture* getCurrentImage() const;
    void hideImage();
    // The component around the pictures, which also draws their shadow.
    platform::Component& holder() const { return *holder_; }

    void createChildren() override;
    bool isInTabOrder() const override { return false; }
    void processInfoChanged() override;
    void updateDisplayList(double width, double height) override;
    void provideAccessibility() override;

private:
    void loadImage();
    void processImage();
    void pictureFailed();
    void askAgain();

    Ref<platform::Component> holder_;
    // These are created when they are first needed.
    Ref<platform::Picture> front_;
    Ref<platform::Picture> back_;
    const std::unique_ptr<ObjectNotice> notice_;
    Text displayValue_;
    double loadTime_ = -1;
    bool isStale_ = false;
    bool hasFailed_ = false;
    bool keepsRatio_ = false;
    // Runs until a picture that got lost with the line is asked for again.
    const Ref<Timer> pause_;
};

// A gauge or a similar object. The server draws it with its value, and draws it again for each zoom, so that
// it stays sharp.
class VSRangeOutputObj : public VSImageableObj
{
    CLASS_NAME(VSRangeOutputObj, VSImageableObj, "quorvane.fl.gui.vs.object.VSRangeOutputObj")
protected:
    Text getImageURL() const override;
    void createChildren() override;

private:
    void paneChanged(platform::PropertyEvent& event);
};

class VSGaugeObj : public VSRangeOutputObj, public virtual VSGauge
{
    CLASS_NAME(VSGaugeObj, VSRangeOutputObj, "quorvane.fl.gui.vs.object.VSGaugeObj")
public:
    VSGaugeObj() { setMaintainAspectRatio(true); }
};

class VSThermometerObj : public VSRangeOutputObj, public virtual VSThermometer
{
    CLASS_NAME(VSThermometerObj, VSRangeOutputObj, "quorvane.fl.gui.vs.object.VSThermometerObj")
};

class VSCylinderObj : public VSRangeOutputObj, public virtual VSCylinder
{
    CLASS_NAME(VSCylinderObj, VSRangeOutputObj, "quorvane.fl.gui.vs.object.VSCylinderObj")
};

class VSSlidingScaleObj : public VSRangeOutputObj, public virtual VSSlidingScale
{
    CLASS_NAME(VSSlidingScaleObj, VSRangeOutputObj, "quorvane.fl.gui.vs.object.VSSlidingScaleObj")
};

}  // namespace fl
