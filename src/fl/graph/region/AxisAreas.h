#pragma once

#include "fl/graph/region/ContainerAreas.h"

namespace fl {

// One of the four axes with its labels and lines. Points are in the axis's own coordinates.
class AxisArea : public SortedContainerArea, public DropableArea
{
    CLASS_NAME(AxisArea, SortedContainerArea, "quorvane.fl.graph.region.AxisArea",
               "quorvane.report.composition.region.AxisArea")
public:
    explicit AxisArea(int dropType = 0) : dropType_(dropType) {}

    // "x" or "y".
    const Text& getAxisType() const { return axisType_; }
    bool isSecondary() const { return isSecondary_; }
    int getDropType() const override { return dropType_; }
    int getRows() const override { return tiles_.getRows(); }
    int getCols() const override { return tiles_.getCols(); }
    // What the chart shows of it, in the chart's coordinates.
    const platform::Rect& getLayoutBounds() const { return layoutBounds_; }
    void setLayoutBounds(const platform::Rect& bounds) { layoutBounds_ = bounds; }

    // Its levels: how thick each is, which field it shows, and how it drills: "+" down, "" not at all, else
    // up.
    int getAxisCount() const { return int(levels_.size()); }
    int getAxisSize(int level) const { return levels_.at(std::size_t(level)).size; }
    const Text& getAxisField(int level) const { return levels_.at(std::size_t(level)).field; }
    const Text& getAxisOp(int level) const { return levels_.at(std::size_t(level)).op; }
    // "none" for an axis that can't be sorted.
    const Text& getSortOp() const { return sortOp_; }
    const Text& getSortField() const { return sortField_; }

    // `getArea` gives the innermost area there. The others give that one, too, but only when it is of their
    // kind.
    Ref<DefaultArea> getArea(platform::Point point) const override;
    Ref<DefaultArea> getSelectedArea(platform::Point point) const;
    Ref<DefaultArea> getMenuArea(platform::Point point) const;
    Ref<DefaultArea> getRollOverArea(platform::Point point) const;
    Ref<DefaultArea> getBrushingArea(platform::Point point) const;
    // All labels of the field whose label lies there; any other area by itself.
    AreaList getSelectedLabelAreas(platform::Point point) const;

    void read(AreaReader& reader) override;

private:
    struct Level
    {
        int size;
        Text field;
        Text op;
    };

    int dropType_;
    Text axisType_;
    bool isSecondary_ = false;
    SplitContainer tiles_;
    Text sortOp_;
    Text sortField_;
    platform::Rect layoutBounds_;
    std::vector<Level> levels_;
};

// The label of one value of a dimension.
class DimensionLabelArea : public FilledArea, public HyperlinkArea
{
    CLASS_NAME(DimensionLabelArea, FilledArea, "quorvane.fl.graph.region.DimensionLabelArea",
               "quorvane.report.composition.region.DimensionLabelArea")
public:
    const Text& getAxisType() const { return axisType_; }
    Text getDimensionName() const { return textAt(dimensionIndex_); }
    Text getLabel() const override { return textAt(labelIndex_); }
    Text getValue() const { return textAt(valueIndex_); }
    Text getValueText() const { return textAt(valueTextIndex_); }
    bool isOuter() const { return isOuter_; }
    bool isTruncated() const { return isTruncated_; }
    const Text& getToolTip() const { return toolTip_; }
    std::vector<Text> getHyperlinks() const override { return textsAt(links_); }
    std::vector<Text> getHyperlinkLabels() const override { return textsAt(linkLabels_); }

    // "Month^VALUE:Feb^AND^Year^VALUE:2020"
    Text getBrushPrefix() const override;
    Text getSelectionType() const override { return u"DimensionLabelArea_" + textOf(getDimensionName()); }
    Ref<ChartDataPath> getChartDataPath() const override;
    bool isHAlignmentEnabled() const override { return isOuter_ || !isOnHorizontalAxis_; }
    bool isVAlignmentEnabled() const override { return isOuter_ && !isOnHorizontalAxis_; }

    void read(AreaReader& reader) override;

private:
    std::vector<Text> textsAt(const std::vector<int>& indexes) const;

    int dimensionIndex_ = -1;
    int labelIndex_ = -1;
    int valueIndex_ = -1;
    int valueTextIndex_ = -1;
    Text axisType_;
    bool isOuter_ = false;
    bool isTruncated_ = false;
    bool isOnHorizontalAxis_ = false;
    std::vector<int> links_;
    std::vector<int> linkLabels_;
    Text toolTip_;
    // Names the labels around this one, by indexes into the palette: a dimension and its value by turns.
    std::vector<int> parents_;
};

class RadarDimensionLabelArea : public DimensionLabelArea
{
    CLASS_NAME(RadarDimensionLabelArea, DimensionLabelArea,
               "quorvane.fl.graph.region.RadarDimensionLabelArea",
               "quorvane.report.composition.region.RadarDimensionLabelArea")
public:
    bool isHAlignmentEnabled() const override { return false; }
    bool isVAlignmentEnabled() const override { return false; }
};

// What stands for the whole axis of one field.
class FieldAxisArea : public FilledArea
{
    CLASS_NAME(FieldAxisArea, FilledArea, "quorvane.fl.graph.region.FieldAxisArea")
public:
    const Text& getAxisType() const { return axisType_; }
    Text getFieldName() const { return textAt(fieldIndex_); }
    bool isSecondary() const { return isSecondary_; }

    void read(AreaReader& reader) override;

private:
    int fieldIndex_ = -1;
    Text axisType_;
    bool isSecondary_ = false;
};

// All labels of one measure.
class MeasureLabelsArea : public FieldAxisArea
{
    CLASS_NAME(MeasureLabelsArea, FieldAxisArea, "quorvane.fl.graph.region.MeasureLabelsArea",
               "quorvane.report.composition.region.MeasureLabelsArea")
public:
    Text getMeasureName() const { return getFieldName(); }
    Text getSelectionType() const override { return u"MeasureLabelsArea_" + textOf(getMeasureName()); }
    Ref<ChartDataPath> getChartDataPath() const override;
    void paintSelectedArea(platform::Surface& surface, double colour, double alpha) const override;
};

class RadarMeasureLabelsArea : public MeasureLabelsArea
{
    CLASS_NAME(RadarMeasureLabelsArea, MeasureLabelsArea, "quorvane.fl.graph.region.RadarMeasureLabelsArea",
               "quorvane.report.composition.region.RadarMeasureLabelsArea")
public:
    Text getSelectionType() const override { return u"RadarMeasureLabelsArea_" + textOf(getMeasureName()); }
};

class AxisLineArea : public FieldAxisArea
{
    CLASS_NAME(AxisLineArea, FieldAxisArea, "quorvane.fl.graph.region.AxisLineArea",
               "quorvane.report.composition.region.AxisLineArea")
public:
    Text getSelectionType() const override { return u"AxisLineArea_" + originText(); }
};

// The title of an axis. Its region is in the chart's coordinates.
class TitleArea : public FilledArea, public DropableArea
{
    CLASS_NAME(TitleArea, FilledArea, "quorvane.fl.graph.region.TitleArea",
               "quorvane.report.composition.region.TitleArea")
public:
    // "x", "x2", "y" or "y2".
    const Text& getAxisType() const { return axisType_; }
    const Text& getTitleName() const { return title_; }
    Text getLabel() const override { return title_; }
    bool isTruncated() const { return isTruncated_; }
    int getDropType() const override { return dropType_; }
    int getRows() const override { return tiles_.getRows(); }
    int getCols() const override { return tiles_.getCols(); }

    Text getSelectionType() const override { return u"TitleArea_" + textOf(axisType_); }
    Ref<ChartDataPath> getChartDataPath() const override;
    bool isHAlignmentEnabled() const override { return !isVAlignmentEnabled(); }
    bool isVAlignmentEnabled() const override;

    void read(AreaReader& reader) override;

private:
    Text axisType_;
    int dropType_ = 0;
    Text title_;
    bool isTruncated_ = false;
    SplitContainer tiles_;
};

// The label of a target line in the plot.
class LabelArea : public FilledArea
{
    CLASS_NAME(LabelArea, FilledArea, "quorvane.fl.graph.region.LabelArea",
               "quorvane.report.composition.region.LabelArea")
public:
    // The place of the line among the targets of the chart's descriptor.
    int getTargetIndex() const { return targetIndex_; }
    void setTargetIndex(int index) { targetIndex_ = index; }

    Text getSelectionType() const override { return u"LabelArea_" + textOf(getZIndex()); }
    Ref<ChartDataPath> getChartDataPath() const override;

    void read(AreaReader& reader) override;

private:
    int labelIndex_ = -1;
    int targetIndex_ = 0;
};

}  // namespace fl
