#pragma once

#include "fl/data/vs/DataVSAssemblyInfo.h"

namespace fl {

class ChartDescriptor;
class VSChartInfo;
class VSCube;
class VSSelection;

// A chart on a viewsheet: what is bound to it, how it looks, and what the user has picked in it. Views edit
// it in place, and send it back as a whole.
class ChartVSAssemblyInfo : public DataVSAssemblyInfo,
                            public FloatableVSAssemblyInfo,
                            public TipVSAssemblyInfo
{
    CLASS_NAME(ChartVSAssemblyInfo, DataVSAssemblyInfo, "quorvane.fl.data.vs.ChartVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.ChartVSAssemblyInfo")
public:
    ChartVSAssemblyInfo();

    Text getViewName() const override { return u"VSChart"; }

    // None when the server sent none.
    const Ref<VSChartInfo>& getVSChartInfo() const { return binding_; }
    void setVSChartInfo(const Ref<VSChartInfo>& binding) { binding_ = binding; }
    const Ref<ChartDescriptor>& getChartDescriptor() const { return descriptor_; }
    void setChartDescriptor(const Ref<ChartDescriptor>& descriptor) { descriptor_ = descriptor; }
    // Where the source is a cube: what it holds, and who makes it.
    const Ref<VSCube>& getXCube() const { return cube_; }
    void setXCube(const Ref<VSCube>& cube) { cube_ = cube; }
    const Text& getCubeType() const { return cubeType_; }
    void setCubeType(const Text& type) { cubeType_ = type; }

    // Each may be none.
    const Ref<VSSelection>& getBrushSelection() const { return brush_; }
    void setBrushSelection(const Ref<VSSelection>& selection) { brush_ = selection; }
    const Ref<VSSelection>& getZoomSelection() const { return zoom_; }
    void setZoomSelection(const Ref<VSSelection>& selection) { zoom_ = selection; }
    const Ref<VSSelection>& getExcludeSelection() const { return exclude_; }
    void setExcludeSelection(const Ref<VSSelection>& selection) { exclude_ = selection; }

    // What the reply that brings the areas says besides. No element holds it.
    bool isBrushed() const { return brushed_; }
    void setBrushed(bool brushed) { brushed_ = brushed; }
    bool isZoomed() const { return zoomed_; }
    void setZoomed(bool zoomed) { zoomed_ = zoomed; }
    // Whether that reply or the selections say so.
    bool hasBrush() const;
    bool hasZoom() const;
    // Whether the view that takes this info may ask for new areas. No element holds it either.
    bool isGetArea() const { return getArea_; }
    void setGetArea(bool flag) { getArea_ = flag; }

protected:
    void describe(Fields& f) override;

private:
    void describeBinding(Fields& f);

    Ref<VSChartInfo> binding_;
    // One of an unknown class goes back as it came.
    Xml foreignBinding_;
    Ref<ChartDescriptor> descriptor_;
    Ref<VSCube> cube_;
    Text cubeType_;
    Ref<VSSelection> brush_;
    Ref<VSSelection> zoom_;
    Ref<VSSelection> exclude_;
    bool brushed_ = false;
    bool zoomed_ = false;
    bool getArea_ = true;
};

}  // namespace fl
