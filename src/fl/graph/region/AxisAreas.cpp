/*
 * Finds what lies at a point of an axis, and reads axes, labels and titles from the server's
 * bytes. A search walks down from the axis to the innermost area, and the narrower questions then
 * test the class of that one result. Labels hold mostly indexes into a shared palette, so their
 * names and values are looked up when asked for. Each read method runs its base class's read first
 * and then takes its own fields in stream order, which has to stay as it is.
 */
#include "fl/graph/region/AxisAreas.h"

#include "fl/graph/ChartConstants.h"
#include "fl/graph/ChartDataPath.h"
#include "fl/graph/region/AreaReader.h"

namespace fl {

using platform::Point;

namespace {

template <class T>
Ref<DefaultArea> when(const Ref<DefaultArea>& area)
{
    // The area keeps its general type: the cast only tests the class, and a mismatch gives none.
    return as<T>(area) ? area : nullptr;
}

template <class Label>
AreaList labelsLike(const Label& label, AreaList areas, Text (Label::*name)() const)
{
    // The list came in by value, so the caller's own list keeps its items. An area stays when it
    // is of the label's class and the given getter returns the same name for both.
    std::erase_if(areas, [&](const Ref<DefaultArea>& area) {
        const auto* other = as<Label>(area);
        return !other || (other->*name)() != (label.*name)();
    });
    return areas;
}

}  // namespace

Ref<DefaultArea> AxisArea::getArea(Point point) const
{
    // The base version is named outright, as a plain call to getArea would come back here without
    // end.
    Ref<DefaultArea> area = SortedContainerArea::getArea(point);
    // A container among the children is asked again with the same point, not shifted, until the
    // answer is no container. The old area is held until the inner one has been returned, so the
    // container stays alive during its own call.
    while (const auto* container = as<SortedContainerArea>(area))
        area = container->getArea(point);
    return area;
}

Ref<DefaultArea> AxisArea::getSelectedArea(Point point) const
{
    return when<SelectableArea>(getArea(point));
}

Ref<DefaultArea> AxisArea::getMenuArea(Point point) const
{
    return when<MenuArea>(getArea(point));
}

Ref<DefaultArea> AxisArea::getRollOverArea(Point point) const
{
    return when<RollOverArea>(getArea(point));
}

Ref<DefaultArea> AxisArea::getBrushingArea(Point point) const
{
    return when<DimensionLabelArea>(getArea(point));
}

AreaList AxisArea::getSelectedLabelAreas(Point point) const
{
    // With a Month label at the point, the Month labels of all years come back, since names are
    // compared and values are not. An area that is neither kind of label is returned alone, and a
    // point without a selectable area gives an empty list.
    const Ref<DefaultArea> area = getSelectedArea(point);
    if (const auto* label = as<DimensionLabelArea>(area))
        return labelsLike(*label, getAllAreas(), &DimensionLabelArea::getDimensionName);
    if (const auto* labels = as<MeasureLabelsArea>(area))
        return labelsLike(*labels, getAllAreas(), &MeasureLabelsArea::getMeasureName);
    return area ? AreaList{area} : AreaList();
}

void AxisArea::read(AreaReader& reader)
{
    SortedContainerArea::read(reader);
    ByteReader& bytes = reader.bytes;
    dropType_ = bytes.readInt32();
    axisType_ = bytes.readText();
    isSecondary_ = bytes.readFlag();
    tiles_.parseData(bytes);
    // Braces evaluate their items from left to right, so size, field and op are read in that
    // order. The arguments of an ordinary call would have no such guarantee.
    for (int left = bytes.readCount(8); left > 0; --left)
        levels_.push_back({bytes.readInt32(), bytes.readText(), bytes.readText()});
    sortOp_ = bytes.readText();
    sortField_ = bytes.readText();
    layoutBounds_ = reader.readRect();
}

std::vector<Text> DimensionLabelArea::textsAt(const std::vector<int>& indexes) const
{
    std::vector<Text> texts;
    for (const int index : indexes)
        texts.push_back(textAt(index));
    return texts;
}

Text DimensionLabelArea::getBrushPrefix() const
{
    const auto condition = [this](int dimension, int value) {
        return textOf(textAt(dimension)) + u"^VALUE:" + textOf(textAt(value));
    };
    // With a palette of Month, Feb, Year, 2020, own indexes 0 and 1 and parents {2, 3}, this
    // starts as Month^VALUE:Feb and the loop adds the Year condition.
    Text key = condition(dimensionIndex_, valueIndex_);
    // Adding to i, instead of subtracting from the unsigned size, keeps an empty list from
    // wrapping around. A last index without a partner is left out: three entries give one pair.
    for (std::size_t i = 0; i + 1 < parents_.size(); i += 2)
        key = key + u"^AND^" + condition(parents_[i], parents_[i + 1]);
    return key;
}

Ref<ChartDataPath> DimensionLabelArea::getChartDataPath() const
{
    // The parents tell February of one year from that of the next.
    const Text value = textOf(getValue()) + textOf(make<ListObject<Text>>(textsAt(parents_)));
    return ChartDataPath::createAxisLabel(axisType_, getDimensionName(), value);
}

void DimensionLabelArea::read(AreaReader& reader)
{
    DefaultArea::read(reader);
    ByteReader& bytes = reader.bytes;
    dimensionIndex_ = bytes.readInt32();
    labelIndex_ = bytes.readInt32();
    valueIndex_ = bytes.readInt32();
    valueTextIndex_ = bytes.readInt32();
    axisType_ = bytes.readText();
    isOuter_ = bytes.readFlag();
    isTruncated_ = bytes.readFlag();
    links_ = reader.readInts();
    // The labels have no count of their own in the stream: three links are followed by three label
    // indexes. The links must therefore be read first.
    linkLabels_ = reader.readInts(int(links_.size()));
    toolTip_ = reader.readTextUnlessFlag();
    // The value is dropped, but the flag has to be consumed, or the ones after it would be read
    // from the wrong place.
    bytes.readFlag();  // reserved
    isOnHorizontalAxis_ = bytes.readFlag();
    parents_ = reader.readInts();
}

void FieldAxisArea::read(AreaReader& reader)
{
    DefaultArea::read(reader);
    fieldIndex_ = reader.bytes.readInt32();
    axisType_ = reader.bytes.readText();
    isSecondary_ = reader.bytes.readFlag();
}

Ref<ChartDataPath> MeasureLabelsArea::getChartDataPath() const
{
    return ChartDataPath::createAxisLabel(getAxisType(), getMeasureName());
}

void MeasureLabelsArea::paintSelectedArea(platform::Surface& surface, double colour, double alpha) const
{
    // A region that isn't a plain rectangle gets only an outline. Rectangles, and areas without a
    // region, go to the fill.
    if (getRegion() && !as<RectangleRegion>(getRegion()))
        getRegion()->drawBorder(surface, colour, alpha, colour);
    else
        fillRegion(surface, colour, alpha);
}

Ref<ChartDataPath> TitleArea::getChartDataPath() const
{
    return ChartDataPath::createAxisTitle(axisType_, title_);
}

bool TitleArea::isVAlignmentEnabled() const
{
    // Horizontal alignment is defined as the opposite of this, so a title has exactly one of the
    // two.
    return dropType_ == ChartConstants::DROP_REGION_Y;
}

void TitleArea::read(AreaReader& reader)
{
    // Here the axis type comes before the drop type, the reverse of the order in AxisArea.
    DefaultArea::read(reader);
    axisType_ = reader.bytes.readText();
    dropType_ = reader.bytes.readInt32();
    title_ = reader.bytes.readText();
    isTruncated_ = reader.bytes.readFlag();
    tiles_.parseData(reader.bytes);
}

Ref<ChartDataPath> LabelArea::getChartDataPath() const
{
    return ChartDataPath::createTargetLabel(targetIndex_, textAt(labelIndex_));
}

void LabelArea::read(AreaReader& reader)
{
    DefaultArea::read(reader);
    labelIndex_ = reader.bytes.readInt32();
    targetIndex_ = reader.bytes.readInt32();
}

}  // namespace fl
