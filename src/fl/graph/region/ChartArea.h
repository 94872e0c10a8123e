#pragma once

#include "fl/graph/region/AxisAreas.h"
#include "fl/graph/region/DataAreas.h"
#include "fl/graph/region/LegendAreas.h"
#include "fl/graph/region/PlotArea.h"

namespace fl {

// How the server laid a chart out for one size. Its own region is the whole chart. One that has read nothing
// is an empty chart.
class ChartArea : public DefaultArea, public MenuArea
{
    CLASS_NAME(ChartArea, DefaultArea, "quorvane.fl.graph.region.ChartArea",
               "quorvane.report.composition.region.ChartArea")
public:
    // A value that an axis shows.
    struct AxisValue
    {
        Text dimName;
        Text dimLabel;
        Text dimValue;
    };

    // Whether the area can be brushed, zoomed to, or asked for its details.
    static bool supportBrush(const DefaultArea* area);
    // The brush keys of those of the areas that have one, joined as the server takes them.
    static Text joinBrushKeys(const AreaList& areas);

    // Each is none when the chart has no such part.
    ContentArea* getContentArea() const { return content_.get(); }
    LegendsArea* getLegendsArea() const { return legends_.get(); }
    PlotArea* getPlotArea() const { return plot_.get(); }
    AxisArea* getTopXAxisArea() const { return topAxis_.get(); }
    AxisArea* getBottomXAxisArea() const { return bottomAxis_.get(); }
    AxisArea* getLeftYAxisArea() const { return leftAxis_.get(); }
    AxisArea* getRightYAxisArea() const { return rightAxis_.get(); }
    TitleArea* getXTitleArea() const { return xTitle_.get(); }
    TitleArea* getX2TitleArea() const { return x2Title_.get(); }
    TitleArea* getYTitleArea() const { return yTitle_.get(); }
    TitleArea* getY2TitleArea() const { return y2Title_.get(); }
    FixedArea* getFacetTLArea() const { return facetTL_.get(); }
    FixedArea* getFacetTRArea() const { return facetTR_.get(); }
    FixedArea* getFacetBLArea() const { return facetBL_.get(); }
    FixedArea* getFacetBRArea() const { return facetBR_.get(); }

    bool hasLegend() const { return hasLegend_; }
    // The areas of a chart that a script changed no longer stand for the data that it binds.
    bool isChangedByScript() const { return isChangedByScript_; }
    bool isMetaData() const { return isMetaData_; }
    const std::vector<AxisValue>& getData() const { return data_; }

    Text getSelectionType() const override { return u"ChartArea_"; }
    void paintSelectedArea(platform::Surface&, double, double) const override {}

    void read(AreaReader& reader) override;

private:
    Ref<LegendsArea> legends_;
    Ref<PlotArea> plot_;
    Ref<TitleArea> xTitle_, x2Title_, yTitle_, y2Title_;
    Ref<AxisArea> topAxis_, bottomAxis_, leftAxis_, rightAxis_;
    Ref<ContentArea> content_;
    Ref<FixedArea> facetTL_, facetTR_, facetBL_, facetBR_;
    bool hasLegend_ = false;
    bool isChangedByScript_ = false;
    bool isMetaData_ = false;
    std::vector<AxisValue> data_;
};

}  // namespace fl
