/*
 * Maps the plot settings to the attributes of one plotDescriptor element. The same list of calls
 * serves reading and writing, because each call gets the attribute's name together with a
 * reference to its field. A new setting therefore needs one line here and a default in the class.
 */
#include "fl/data/graph/PlotDescriptor.h"

#include "fl/data/graph/ChartFields.h"

namespace fl {

void PlotDescriptor::describe(Fields& f)
{
    // The value is auto& because some fields are 32-bit integers and others doubles, and because a
    // read has to store into the field itself.
    const auto number = [&](const char* name, auto& value) {
        f.kept().real().filled().attribute(name, value);
    };

    f.plainElement("plotDescriptor");
    number("trendline", trendline_);
    number("trendLineColor", trendLineColor_);
    f.kept().filled().attribute("trendLineStyle", trendLineStyle_);
    f.kept().attribute("trendPerColor", trendPerColor_);
    number("projectTrendLineForward", projectForward_);

    number("xGridColor", xGridColor_);
    number("yGridColor", yGridColor_);
    number("xGridStyle", xGridStyle_);
    number("yGridStyle", yGridStyle_);
    number("diagonalColor", diagonalColor_);
    number("diagonalStyle", diagonalStyle_);
    number("quadrantColor", quadrantColor_);
    number("quadrantStyle", quadrantStyle_);
    number("facetColor", facetColor_);

    number("xBandColor", xBandColor_);
    number("yBandColor", yBandColor_);
    f.kept().filled().attribute("xBandSize", xBandSize_);
    f.kept().filled().attribute("yBandSize", yBandSize_);
    // Attribute names are part of the XML format and need not match the members: background_
    // travels as bgColor.
    number("bgColor", background_);

    f.attribute("exploded", exploded_);
    f.attribute("inPlot", inPlot_);
    f.attribute("polygonColor", polygonColor_);
    f.kept().real().attribute("alpha", alpha_);
    f.attribute("rLineVisible", rLineVisible_);
    f.attribute("valuesVisible", valuesVisible_);
    f.attribute("stackValue", stackValue_);
    f.attribute("pointsVisible", pointsVisible_);
    f.attribute("fillGap", fillGap_);
    f.attribute("fillZero", fillZero_);
    f.attribute("facetGrid", facetGrid_);

    describeInPlace(f, "compositeTextFormat", format_);
}

}  // namespace fl
