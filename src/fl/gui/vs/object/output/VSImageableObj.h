#pragma once

#include "fl/gui/vs/object/output/VSOutputObj.h"

namespace platform {
class Picture;
}

namespace fl {

// An output that the server draws. The picture in sight stays until the next one has come, and of several
// requests the last one wins.
class VSImageableObj : public VSOutputObj, public virtual VSImageable
{
    CLASS_NAME(VSImageableObj, VSOutputObj, "quorvane.fl.gui.vs.object.VSImageableObj")
public:
    VSImageableObj();

    void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) override;
    void setVisible(bool visible) override;
    double getContentX() const override;
    double getContentY() const override;
    double getContentWidth() const override;
    double getContentHeight() const override;
    void clear() override;
    std::vector<platform::Component*> getMoveObject() override { return {this}; }

protected:
    // None while there is nothing to fetch.
    virtual Text getImageURL() const = 0;
    virtual Ref<platform::Picture> createImage() const;
    virtual void setURL2Image(platform::Picture& image, const Text& address);
    // Places a picture that has loaded.
    virtual void layoutImage(platform::Picture& image);

    void setMaintainAspectRatio(bool keeps);
    // The next chance fetches the picture again.
    void markStale() { isStale_ = true; }
    // The picture that came last, in sight or not; none before the first.
    platform::Picture* getCurrentImage() const;
    void hideImage();
    // What the pictures stand in; it casts their shadow.
    platform::Component& holder() const { return *holder_; }

    void createChildren() override;
    bool isInTabOrder() const override { return false; }
    void processInfoChanged() override;
    void updateDisplayList(double width, double height) override;
    void provideAccessibility() override;
    void createMenu(ObjectMenu& menu) override;
    bool isDataRefAccepted(const DataRef& ref) override;

private:
    void loadImage();
    void processImage();

    Ref<platform::Component> holder_;
    // Each is made when it is first needed.
    Ref<platform::Picture> front_;
    Ref<platform::Picture> back_;
    Text displayValue_;
    double loadTime_ = -1;
    bool isStale_ = false;
    bool keepsRatio_ = false;
};

// A gauge and its like: the server draws face, ranges and value, anew for each zoom so that they stay sharp.
class VSRangeOutputObj : public VSImageableObj
{
    CLASS_NAME(VSRangeOutputObj, VSImageableObj, "quorvane.fl.gui.vs.object.VSRangeOutputObj")
public:
    Ref<AnalyzerAction> createPropertyAction() override;

protected:
    // `kind` is "Gauge" for the action "GaugePropertyAction".
    explicit VSRangeOutputObj(const Text& kind) : kind_(kind) {}

    Text getImageURL() const override;
    void createChildren() override;

private:
    void paneChanged(platform::PropertyEvent& event);

    Text kind_;
};

class VSGaugeObj : public VSRangeOutputObj, public virtual VSGauge
{
    CLASS_NAME(VSGaugeObj, VSRangeOutputObj, "quorvane.fl.gui.vs.object.VSGaugeObj")
public:
    VSGaugeObj() : VSRangeOutputObj(u"Gauge") { setMaintainAspectRatio(true); }
};

class VSThermometerObj : public VSRangeOutputObj, public virtual VSThermometer
{
    CLASS_NAME(VSThermometerObj, VSRangeOutputObj, "quorvane.fl.gui.vs.object.VSThermometerObj")
public:
    VSThermometerObj() : VSRangeOutputObj(u"Thermometer") {}
};

class VSCylinderObj : public VSRangeOutputObj, public virtual VSCylinder
{
    CLASS_NAME(VSCylinderObj, VSRangeOutputObj, "quorvane.fl.gui.vs.object.VSCylinderObj")
public:
    VSCylinderObj() : VSRangeOutputObj(u"Cylinder") {}
};

class VSSlidingScaleObj : public VSRangeOutputObj, public virtual VSSlidingScale
{
    CLASS_NAME(VSSlidingScaleObj, VSRangeOutputObj, "quorvane.fl.gui.vs.object.VSSlidingScaleObj")
public:
    VSSlidingScaleObj() : VSRangeOutputObj(u"SlidingScale") {}
};

}  // namespace fl
