/*
 * Models the legends of a chart as a tree: LegendsArea holds legends, a legend holds a title and a
 * content, and a list content holds a grid of entries. Titles, values and labels are kept as
 * indexes into the shared palette and looked up on each call. The members are filled by read(),
 * where a class lets its base read first; the aesthetic type comes afterwards, from the legend.
 * LegendArea answers a touch by asking its locator for the section, and then a content for the
 * entry or scale. Titles, entries, scales and whole legends are marked by filling their first
 * region.
 */
#pragma once

#include "fl/graph/region/AreaLocators.h"
#include "fl/util/Geometry.h"

namespace fl {

// Anything that stands inside a legend, in the legend's own coordinates.
class LegendMemberArea : public DefaultArea
{
    CLASS_NAME(LegendMemberArea, DefaultArea, "quorvane.fl.graph.region.LegendMemberArea")
public:
    // "Color", "Shape", "Size", "Texture" or "Line"; the legend hands it down.
    const Text& getAestheticType() const { return aestheticType_; }
    // Virtual because a list content must pass the type on to its entries.
    virtual void setAestheticType(const Text& type) { aestheticType_ = type; }
    // The measures that the legend serves.
    const List<Text>& getTargetFields() const { return targetFields_; }

protected:
    // For a derived read() to call at the place where its own format has these fields: after the
    // field name in a section, after the dimension flag in an entry.
    void readTargetFields(AreaReader& reader);

private:
    Text aestheticType_;
    // Made at once, so it is never none. getTargetFields() gives this same list on each call, not
    // a copy as LegendArea does.
    List<Text> targetFields_ = make<ListObject<Text>>();
};

// The title or the content of a legend: each has a picture of its own.
class LegendSectionArea : public LegendMemberArea, public MenuArea
{
    CLASS_NAME(LegendSectionArea, LegendMemberArea, "quorvane.fl.graph.region.LegendSectionArea")
public:
    // The content knows it too, for a legend that shows no title.
    Text getTitleLabel() const { return textAt(titleIndex_); }
    const Text& getField() const { return field_; }
    // NaN for none.
    double getBackground() const { return background_; }
    double getAlpha() const { return alpha_; }
    int getRows() const override { return tiles_.getRows(); }
    int getCols() const override { return tiles_.getCols(); }

    void read(AreaReader& reader) override;

private:
    // An index outside the palette, such as this -1, gives no text instead of an error.
    int titleIndex_ = -1;
    SplitContainer tiles_;
    // A double, so that NaN can mean none: 0 and the negative numbers of an int32 could be
    // colours.
    double background_ = kNaN;
    double alpha_ = 1;
    Text field_;
};

class LegendTitleArea : public LegendSectionArea, public RollOverArea
{
    CLASS_NAME(LegendTitleArea, LegendSectionArea, "quorvane.fl.graph.region.LegendTitleArea",
               "quorvane.report.composition.region.LegendTitleArea")
public:
    Text getTitleName() const { return getTitleLabel(); }
    Text getLabel() const override { return getTitleLabel(); }

    Text getSelectionType() const override;
    Ref<ChartDataPath> getChartDataPath() const override;
    bool isHAlignmentEnabled() const override { return true; }
    void paintSelectedArea(platform::Surface& surface, double colour, double alpha) const override;
    void paintRollOverArea(platform::Surface& surface, double colour, double alpha) const override;
};

// On its own a content selects nothing and paints nothing. The list adds entries to select, and
// the scale offers itself.
class LegendContentArea : public LegendSectionArea, public ContainerArea
{
    CLASS_NAME(LegendContentArea, LegendSectionArea, "quorvane.fl.graph.region.LegendContentArea",
               "quorvane.report.composition.region.LegendContentArea")
public:
    // What a touch there selects.
    virtual Ref<DefaultArea> getArea(platform::Point) const { return {}; }
    // The content lists itself, which keeps it as a leaf when a legend opens its sections. The
    // list content gives its entries instead.
    AreaList getAllAreas() const override { return {self()}; }

    Text getSelectionType() const override { return u"LegendContentArea_" + originText(); }
    Ref<ChartDataPath> getChartDataPath() const override;
    void paintSelectedArea(platform::Surface&, double, double) const override {}

protected:
    // Const methods hand out areas that can be changed, hence the cast. The new Ref shares
    // ownership, so the content must itself be held by a Ref.
    Ref<DefaultArea> self() const { return const_cast<LegendContentArea*>(this); }
};

// One entry of a list legend.
class LegendItemArea : public LegendMemberArea, public SelectableArea, public RollOverArea
{
    CLASS_NAME(LegendItemArea, LegendMemberArea, "quorvane.fl.graph.region.LegendItemArea",
               "quorvane.report.composition.region.LegendItemArea")
public:
    Text getValue() const { return textAt(valueIndex_); }
    Text getValueText() const { return textAt(valueTextIndex_); }
    // A negative label index falls back to the value's text; one past the palette's end doesn't,
    // and gives none.
    Text getLabel() const override { return labelIndex_ < 0 ? getValueText() : textAt(labelIndex_); }
    Text getDimensionName() const { return textAt(dimensionIndex_); }
    // None for the entry of a measure.
    Text getBrushPrefix() const override;

    Text getSelectionType() const override;
    Ref<ChartDataPath> getChartDataPath() const override;
    bool isHAlignmentEnabled() const override { return true; }
    void paintSelectedArea(platform::Surface& surface, double colour, double alpha) const override;
    void paintRollOverArea(platform::Surface& surface, double colour, double alpha) const override;

    void read(AreaReader& reader) override;

private:
    int valueIndex_ = -1;
    int valueTextIndex_ = -1;
    int labelIndex_ = -1;
    int dimensionIndex_ = -1;
    bool isDimension_ = true;
    bool sharesColor_ = false;
};

// Entries in rows and columns.
class ListLegendContentArea : public LegendContentArea
{
    CLASS_NAME(ListLegendContentArea, LegendContentArea, "quorvane.fl.graph.region.ListLegendContentArea",
               "quorvane.report.composition.region.ListLegendContentArea")
public:
    struct Grid
    {
        int rows = 0;
        int columns = 0;
        std::vector<Ref<LegendItemArea>> cells;

        // None for an empty cell.
        LegendItemArea* at(int row, int column) const
        {
            // Row by row: with 3 columns, row 1 and column 2 is cell 5. The column must be below
            // the count, as at() throws only past the last cell: column 3 of row 0 would give the
            // first cell of row 1.
            return cells.at(std::size_t(row * columns + column)).get();
        }
    };

    const Grid& getItemAreas() const { return grid_; }
    // Row by row.
    AreaList getAllAreas() const override;
    Ref<DefaultArea> getArea(platform::Point point) const override;
    // This and the next two answer just as getArea() does: an entry or, between entries and on
    // empty cells, none.
    Ref<DefaultArea> getBrushingArea(platform::Point point) const { return getArea(point); }
    Ref<DefaultArea> getRollOverArea(platform::Point point) const { return getArea(point); }
    Ref<DefaultArea> getSelectedRegion(platform::Point point) const { return getArea(point); }

    void setAestheticType(const Text& type) override;
    void read(AreaReader& reader) override;

private:
    Grid grid_;
};

// A continuous scale, selected as a whole.
class ScalarLegendContentArea : public LegendContentArea, public RollOverArea
{
    CLASS_NAME(ScalarLegendContentArea, LegendContentArea, "quorvane.fl.graph.region.ScalarLegendContentArea",
               "quorvane.report.composition.region.ScalarLegendContentArea")
public:
    // The point isn't tested. LegendArea::getArea() asks only after its locator has found this
    // content there.
    Ref<DefaultArea> getArea(platform::Point) const override { return self(); }
    void paintSelectedArea(platform::Surface& surface, double colour, double alpha) const override;
    void paintRollOverArea(platform::Surface& surface, double colour, double alpha) const override;
};

// One legend: its title, when it shows one, then its content.
class LegendArea : public DefaultArea, public MenuArea, public ContainerArea, public DropableArea
{
    CLASS_NAME(LegendArea, DefaultArea, "quorvane.fl.graph.region.LegendArea",
               "quorvane.report.composition.region.LegendArea")
public:
    const AreaList& getAreas() const { return sections_.areas(); }
    // Each may be none.
    LegendTitleArea* getTitle() const;
    // Borrowed from the legend, so the pointer must not outlive it.
    LegendContentArea* getContent() const;
    AreaList getAllAreas() const override { return getChildAreas(getAreas()); }
    // The tiles are those of the content.
    int getRows() const override { return getContent() ? getContent()->getRows() : 0; }
    int getCols() const override { return getContent() ? getContent()->getCols() : 0; }

    const Text& getAestheticType() const { return aestheticType_; }
    const Text& getField() const { return field_; }
    // A copy, which the caller may change.
    List<Text> getTargetFields() const { return make<ListObject<Text>>(targetFields_); }
    Text getColumnName() const { return textAt(columnIndex_); }
    Dimension getMinSize() const { return minSize_; }
    bool isCategorical() const { return isCategorical_; }
    // The pictures of the legend are asked for by this number.
    int getLegendIndex() const { return legendIndex_; }
    int getDropType() const override;

    // The title or the content.
    Ref<DefaultArea> getLegendArea(platform::Point point) const { return sections_.getArea(point); }
    // Stops at the section: a touch on an entry gives the whole content here, where getArea()
    // gives the entry.
    Ref<DefaultArea> getMenuArea(platform::Point point) const;
    // The title, a scale, or an entry.
    Ref<DefaultArea> getArea(platform::Point point) const;
    Ref<DefaultArea> getSelectedArea(platform::Point point) const { return getArea(point); }

    Text getSelectionType() const override;
    void paintSelectedArea(platform::Surface& surface, double colour, double alpha) const override;

    void read(AreaReader& reader) override;

private:
    int columnIndex_ = -1;
    int legendIndex_ = 0;
    SortedAreaLocator sections_;
    Dimension minSize_;
    Text aestheticType_;
    bool isCategorical_ = false;
    Text field_;
    std::vector<Text> targetFields_;
};

// All legends of a chart.
class LegendsArea : public DefaultArea
{
    CLASS_NAME(LegendsArea, DefaultArea, "quorvane.fl.graph.region.LegendsArea",
               "quorvane.report.composition.region.LegendsArea")
public:
    const std::vector<Ref<LegendArea>>& getLegendAreas() const { return legends_; }
    Dimension getMinSize() const { return minSize_; }

    void read(AreaReader& reader) override;

private:
    // In the order of the stream. A child of another class makes read() fail instead of being
    // skipped.
    std::vector<Ref<LegendArea>> legends_;
    Dimension minSize_;
};

}  // namespace fl
