#pragma once

#include "fl/graph/region/DefaultArea.h"

namespace fl {

// Separates the keys that name the data of several rows or areas.
inline constexpr char16_t kBrushKeySeparator[] = u"``";

// The lines of a plot, each through its points.
class LineSet : public Object, public DataSerializable
{
    CLASS_NAME(LineSet, Object, "quorvane.fl.graph.region.LineSet")
public:
    using Line = std::vector<platform::Point>;

    // None for an index outside the set.
    const Line* get(int index) const
    {
        return index >= 0 && index < size() ? &lines_[std::size_t(index)] : nullptr;
    }
    int size() const { return int(lines_.size()); }
    bool parseData(ByteReader& bytes) override;

private:
    std::vector<Line> lines_;
};

// The tip of a mark: labels and values by turns, after a text with markup that the author may have given.
class ChartToolTip
{
public:
    static constexpr char16_t COLON[] = u": ";
    static constexpr char16_t ENTER[] = u"\n";

    Text getTooltip(const StringSet* palette) const;
    // The tip without the author's text.
    Text getNormalTooltip(const StringSet* palette) const;
    bool isCustomToolTip() const { return custom_.isFilled(); }
    std::vector<Text> getTexts(const StringSet* palette) const;
    int get(int position) const { return indexes_.at(std::size_t(position)); }
    int size() const { return int(indexes_.size()); }

    void read(AreaReader& reader);

private:
    std::vector<int> indexes_;
    Text custom_;
};

// An area of the plot that stands for rows of data.
class InteractiveArea : public DefaultArea, public HyperlinkArea
{
    CLASS_NAME(InteractiveArea, DefaultArea, "quorvane.fl.graph.region.InteractiveArea",
               "quorvane.report.composition.region.InteractiveArea")
public:
    // Its own link, then those that drill.
    std::vector<Text> getHyperlinks() const override;
    std::vector<Text> getHyperlinkLabels() const override;

    Text getMeasureName() const { return textAt(measureIndex_); }
    int getRowIndex() const { return rows_.empty() ? -1 : rows_.front(); }
    const std::vector<int>& getRowIndexs() const { return rows_; }
    // "Sales^INDEX:4" for each row; empty without rows.
    Text getBrushPrefix() const override;

    // What the tip tells: the name of a field, its value, the name of the next ...
    std::vector<Text> getTipTexts() const
    {
        return tip_ ? tip_->getTexts(getPalette().get()) : std::vector<Text>();
    }
    // None without a tip.
    Text getToolTip() const { return tip_ ? tip_->getTooltip(getPalette().get()) : Text(); }
    Text getNormalToolTip() const { return tip_ ? tip_->getNormalTooltip(getPalette().get()) : Text(); }
    bool isCustomToolTip() const { return tip_ && tip_->isCustomToolTip(); }

    void read(AreaReader& reader) override;

private:
    struct Link
    {
        Text address;
        Text label;
    };

    std::vector<Link> links_;
    int measureIndex_ = -1;
    std::optional<ChartToolTip> tip_;
    std::vector<int> rows_;
};

// A bar, a point, a slice: one element that was drawn.
class VisualObjectArea : public InteractiveArea, public MenuArea
{
    CLASS_NAME(VisualObjectArea, InteractiveArea, "quorvane.fl.graph.region.VisualObjectArea", "QGRV")
public:
    // Whether it can show lines to the axes, and whether it is drawn as a point.
    bool isSupportReference() const { return supportsReference_; }
    bool isSupportPoint() const { return supportsPoint_; }
    void setLines(const Ref<LineSet>& lines) { lines_ = lines; }

    Ref<ChartDataPath> getChartDataPath() const override;
    Text getSelectionType() const override { return u"VisualObjectArea_"; }
    void paintSelectedArea(platform::Surface& surface, double colour, double alpha) const override;
    // Marks the object together with the line that it lies on.
    void paintRollOverArea(platform::Surface& surface, double colour, double alpha) const;

    void read(AreaReader& reader) override;

private:
    bool supportsReference_ = false;
    bool supportsPoint_ = false;
    int lineIndex_ = -1;
    Ref<LineSet> lines_;
};

// A value that is written on the plot.
class TextArea : public InteractiveArea, public MenuArea, public RollOverArea
{
    CLASS_NAME(TextArea, InteractiveArea, "quorvane.fl.graph.region.TextArea",
               "quorvane.report.composition.region.TextArea")
public:
    Ref<ChartDataPath> getChartDataPath() const override;
    Text getSelectionType() const override { return u"TextArea_" + textOf(getZIndex()); }
    bool isHAlignmentEnabled() const override { return true; }
    void paintSelectedArea(platform::Surface& surface, double colour, double alpha) const override;
    void paintRollOverArea(platform::Surface& surface, double colour, double alpha) const override;
};

}  // namespace fl
