/*
 * Holds the look of a chart's plot as plain values: trend line, grid and other lines, bands,
 * background and the switches for drawing marks. The member initialisers give the defaults, the
 * setters store what they get, and describe() moves the fields to and from XML. Unlike the visual
 * frames, the descriptor keeps no record of whether a setter was used. Several accessors have
 * other names than the fields behind them, so check the field before adding a similar setting.
 */
#pragma once

#include "fl/GraphConstants.h"
#include "fl/data/vs/graph/CompositeTextFormat.h"

namespace fl {

// How the plot of a chart looks. Colours are ARGB values with a sign.
class PlotDescriptor : public XMLCloneable, public AssetObject
{
    CLASS_NAME(PlotDescriptor, XMLCloneable, "quorvane.fl.data.graph.PlotDescriptor",
               "quorvane.uql.viewsheet.graph.PlotDescriptor")
public:
    // As a 32-bit ARGB value this is 0xFFD2D2D2, an opaque light grey: 4294967296 - 2960686 =
    // 4292006610. The top bit is set by the full alpha, which makes the signed number negative.
    static constexpr int DEFAULT_COLOR = -2960686;

    // The format of the values beside the marks.
    const Ref<CompositeTextFormat>& getTextFormat() const { return format_; }
    // Keeps the reference it is given, and getTextFormat() hands out that same reference.
    void setTextFormat(const Ref<CompositeTextFormat>& format) { format_ = format; }

    // A kind of `GraphConstants`, 0 for none.
    int getTrendline() const { return trendline_; }
    void setTrendline(int value) { trendline_ = value; }
    double getTrendLineColor() const { return trendLineColor_; }
    void setTrendLineColor(double color) { trendLineColor_ = color; }
    double getTrendLineStyle() const { return trendLineStyle_; }
    void setTrendLineStyle(double style) { trendLineStyle_ = style; }
    bool isTrendPerColor() const { return trendPerColor_; }
    void setTrendPerColor(bool flag) { trendPerColor_ = flag; }
    double getProjectTrendLineForward() const { return projectForward_; }
    void setProjectTrendLineForward(double value) { projectForward_ = value; }

    // Lines across the plot, each a colour and a line style.
    int getXGridColor() const { return xGridColor_; }
    void setXGridColor(int color) { xGridColor_ = color; }
    // The style is kept as a double but offered as an int; the y grid, diagonal and quadrant
    // styles work the same way.
    int getXGridStyle() const { return platform::toInt32(xGridStyle_); }
    void setXGridStyle(int style) { xGridStyle_ = style; }
    int getYGridColor() const { return yGridColor_; }
    void setYGridColor(int color) { yGridColor_ = color; }
    int getYGridStyle() const { return platform::toInt32(yGridStyle_); }
    void setYGridStyle(int style) { yGridStyle_ = style; }
    int getDiagonalColor() const { return diagonalColor_; }
    void setDiagonalColor(int color) { diagonalColor_ = color; }
    int getDiagonalStyle() const { return platform::toInt32(diagonalStyle_); }
    void setDiagonalStyle(int style) { diagonalStyle_ = style; }
    int getQuadrantColor() const { return quadrantColor_; }
    void setQuadrantColor(int color) { quadrantColor_ = color; }
    int getQuadrantStyle() const { return platform::toInt32(quadrantStyle_); }
    void setQuadrantStyle(int style) { quadrantStyle_ = style; }
    bool isFacetGrid() const { return facetGrid_; }
    void setFacetGrid(bool flag) { facetGrid_ = flag; }
    // A double, unlike the colours of the grids, the diagonal and the quadrants, so this one can
    // also be NaN.
    double getFacetGridColor() const { return facetColor_; }
    void setFacetGridColor(double color) { facetColor_ = color; }

    // What lies behind the marks; NaN leaves it to the server.
    double getXBandColor() const { return xBandColor_; }
    void setXBandColor(double color) { xBandColor_ = color; }
    double getXBandSize() const { return xBandSize_; }
    void setXBandSize(double value) { xBandSize_ = value; }
    double getYBandColor() const { return yBandColor_; }
    void setYBandColor(double color) { yBandColor_ = color; }
    double getYBandSize() const { return yBandSize_; }
    void setYBandSize(double value) { yBandSize_ = value; }
    double getBackground() const { return background_; }
    void setBackground(double color) { background_ = color; }

    // How the marks are drawn.
    bool isExploded() const { return exploded_; }
    void setExploded(bool flag) { exploded_ = flag; }
    bool isInPlot() const { return inPlot_; }
    void setInPlot(bool flag) { inPlot_ = flag; }
    bool isValuesVisible() const { return valuesVisible_; }
    void setValuesVisible(bool flag) { valuesVisible_ = flag; }
    bool isShowStackValue() const { return stackValue_; }
    void setShowStackValue(bool flag) { stackValue_ = flag; }
    bool isPointLine() const { return pointsVisible_; }
    // Stored in pointsVisible_, which is also the name of the attribute in the XML.
    void setPointLine(bool flag) { pointsVisible_ = flag; }
    bool isFillTimeGap() const { return fillGap_; }
    void setFillTimeGap(bool flag) { fillGap_ = flag; }
    bool isFillZero() const { return fillZero_; }
    void setFillZero(bool flag) { fillZero_ = flag; }

    // Lines from the point under the pointer to the axes.
    bool isReferenceLineVisible() const { return rLineVisible_; }
    void setReferenceLineVisible(bool flag) { rLineVisible_ = flag; }
    bool isApplyColorInPolygon() const { return polygonColor_; }
    // The counterpart of isApplyColorInPolygon(), in spite of the different name; it takes a
    // switch and not a colour.
    void setPolygonColor(bool flag) { polygonColor_ = flag; }
    // The opacity of the marks, -1 until it is set.
    double getAlpha() const { return alpha_; }
    // NaN becomes 1 and not the initial -1, so a call with NaN does not bring back the unset
    // state. Other values are stored without a range check.
    void setAlpha(double alpha) { alpha_ = std::isnan(alpha) ? 1 : alpha; }

protected:
    void describe(Fields& f) override;

private:
    Ref<CompositeTextFormat> format_ = CompositeTextFormat::unrotated(u"ChartPlotLabels");
    std::int32_t trendline_ = 0;
    // Colours that may be unset are doubles, since an int32 has no NaN. A double still holds every
    // 32-bit colour exactly.
    double trendLineColor_ = kNaN;
    // Has a usable style from the start, although trendline_ begins at 0 and so no trend line is
    // chosen yet.
    double trendLineStyle_ = GraphConstants::THIN_LINE;
    bool trendPerColor_ = true;
    double projectForward_ = kNaN;
    std::int32_t xGridColor_ = DEFAULT_COLOR;
    double xGridStyle_ = GraphConstants::NONE;
    std::int32_t yGridColor_ = DEFAULT_COLOR;
    // Of the two grids only this one starts with a line; the x grid, the diagonal and the
    // quadrants start at NONE and have just their colour ready.
    double yGridStyle_ = GraphConstants::THIN_LINE;
    std::int32_t diagonalColor_ = DEFAULT_COLOR;
    double diagonalStyle_ = GraphConstants::NONE;
    std::int32_t quadrantColor_ = DEFAULT_COLOR;
    double quadrantStyle_ = GraphConstants::NONE;
    bool facetGrid_ = false;
    double facetColor_ = DEFAULT_COLOR;
    double xBandColor_ = kNaN;
    double xBandSize_ = kNaN;
    double yBandColor_ = kNaN;
    double yBandSize_ = kNaN;
    double background_ = kNaN;
    bool exploded_ = false;
    bool inPlot_ = true;
    bool valuesVisible_ = false;
    bool stackValue_ = false;
    bool pointsVisible_ = false;
    bool fillGap_ = true;
    bool fillZero_ = false;
    bool rLineVisible_ = false;
    bool polygonColor_ = false;
    // Lies outside the range of an opacity, so it can be told apart from a chosen 0, which is
    // fully transparent.
    double alpha_ = -1;
};

}  // namespace fl
