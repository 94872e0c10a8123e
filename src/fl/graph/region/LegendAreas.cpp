/*
 * Reads legends and finds what a touch on them selects. A legend reads its sections into a
 * vertical locator and hands its aesthetic type down to them, as their own records don't carry it;
 * a list content passes it on to its entries. A lookup starts at the legend, which finds the
 * section at a point, and a content then narrows that to an entry or to itself. Selection texts
 * and data paths of the members use the aesthetic type, so they are complete only after that
 * hand-down.
 */
#include "fl/graph/region/LegendAreas.h"

#include "fl/graph/ChartConstants.h"
#include "fl/graph/ChartDataPath.h"
#include "fl/graph/region/AreaReader.h"

namespace fl {

using platform::Point;
using platform::Surface;

namespace {

template <class T>
Ref<T> expected(const Ref<DefaultArea>& area, AreaReader& reader)
{
    if (!as<T>(area))
        reader.bytes.fail("a legend holds an area of another kind");
    return as<T>(area);
}

}  // namespace

void LegendMemberArea::readTargetFields(AreaReader& reader)
{
    // Fills the list that was made with the area instead of replacing it, so the member is never
    // none.
    targetFields_->items() = reader.readTexts();
}

void LegendSectionArea::read(AreaReader& reader)
{
    DefaultArea::read(reader);
    ByteReader& bytes = reader.bytes;
    titleIndex_ = bytes.readInt32();
    tiles_.parseData(bytes);
    field_ = reader.readTextIfFlag();
    readTargetFields(reader);
    // Background and alpha are present only behind this flag. Without it they keep NaN and 1.
    if (bytes.readFlag()) {
        background_ = bytes.readInt32();
        alpha_ = bytes.readFloat64();
    }
    // Read although it isn't kept: what follows in the stream starts right after it.
    bytes.readFlag();  // whether its colours are shared
}

Text LegendTitleArea::getSelectionType() const
{
    return u"LegendTitleArea_" + textOf(getAestheticType()) + u"_" + textOf(getTargetFields());
}

Ref<ChartDataPath> LegendTitleArea::getChartDataPath() const
{
    return ChartDataPath::createLegendTitle(getAestheticType(), getField(), getTargetFields());
}

void LegendTitleArea::paintSelectedArea(Surface& surface, double colour, double alpha) const
{
    fillRegion(surface, colour, alpha);
}

void LegendTitleArea::paintRollOverArea(Surface& surface, double colour, double alpha) const
{
    fillRegion(surface, colour, alpha);
}

Ref<ChartDataPath> LegendContentArea::getChartDataPath() const
{
    // The empty second argument stands where an entry passes its value, as this path is for the
    // content as a whole.
    return ChartDataPath::createLegendContent(getAestheticType(), {}, getField(), getTargetFields());
}

Text LegendItemArea::getBrushPrefix() const
{
    // Dimension "Region" with value "East" gives "Region^VALUE:East".
    return isDimension_ ? textOf(getDimensionName()) + u"^VALUE:" + textOf(getValue()) : Text();
}

Text LegendItemArea::getSelectionType() const
{
    return u"LegendItemArea_" + textOf(getAestheticType()) + u" " + textOf(getTargetFields()) +
           textOf(sharesColor_) + u" " + textOf(getDimensionName());
}

Ref<ChartDataPath> LegendItemArea::getChartDataPath() const
{
    return ChartDataPath::createLegendContent(getAestheticType(), getValue(), getDimensionName(),
                                              getTargetFields());
}

void LegendItemArea::paintSelectedArea(Surface& surface, double colour, double alpha) const
{
    fillRegion(surface, colour, alpha);
}

void LegendItemArea::paintRollOverArea(Surface& surface, double colour, double alpha) const
{
    fillRegion(surface, colour, alpha);
}

void LegendItemArea::read(AreaReader& reader)
{
    DefaultArea::read(reader);
    ByteReader& bytes = reader.bytes;
    // The stream has the dimension between the value and its text, unlike the order of the
    // members.
    valueIndex_ = bytes.readInt32();
    dimensionIndex_ = bytes.readInt32();
    valueTextIndex_ = bytes.readInt32();
    labelIndex_ = bytes.readInt32();
    isDimension_ = bytes.readFlag();
    readTargetFields(reader);
    sharesColor_ = bytes.readFlag();
}

AreaList ListLegendContentArea::getAllAreas() const
{
    AreaList items;
    // Empty cells are left out, so an index into the result isn't one into the grid: with 2 by 2
    // cells and the second empty, the third cell comes at index 1.
    for (const Ref<LegendItemArea>& item : grid_.cells) {
        if (item)
            items.push_back(item);
    }
    return items;
}

Ref<DefaultArea> ListLegendContentArea::getArea(Point point) const
{
    for (const Ref<LegendItemArea>& item : grid_.cells) {
        if (item && item->contains(point))
            return item;
    }
    return {};
}

void ListLegendContentArea::setAestheticType(const Text& type)
{
    // Reaches just the entries that are there already, so the legend calls it after its children
    // are read.
    LegendContentArea::setAestheticType(type);
    for (const Ref<LegendItemArea>& item : grid_.cells) {
        if (item)
            item->setAestheticType(type);
    }
}

void ListLegendContentArea::read(AreaReader& reader)
{
    LegendContentArea::read(reader);
    const double rows = reader.bytes.readFloat64();
    const double columns = reader.bytes.readFloat64();
    const int count = reader.checkGrid(rows, columns, 1);
    // No cells leaves the grid at 0 by 0, even when one of the two counts wasn't 0.
    if (count == 0)
        return;
    grid_ = {int(rows), int(columns), std::vector<Ref<LegendItemArea>>(std::size_t(count))};
    for (Ref<LegendItemArea>& item : grid_.cells) {
        // A set flag marks an empty cell, and no area follows it.
        if (!reader.bytes.readFlag())
            item = expected<LegendItemArea>(readChild(reader), reader);
    }
}

void ScalarLegendContentArea::paintSelectedArea(Surface& surface, double colour, double alpha) const
{
    fillRegion(surface, colour, alpha);
}

void ScalarLegendContentArea::paintRollOverArea(Surface& surface, double colour, double alpha) const
{
    fillRegion(surface, colour, alpha);
}

LegendTitleArea* LegendArea::getTitle() const
{
    // Without a title the content comes first, and the cast then gives none.
    return getAreas().empty() ? nullptr : as<LegendTitleArea>(getAreas().front());
}

LegendContentArea* LegendArea::getContent() const
{
    // The content is the first section or the second, depending on the title, so it is sought by
    // its class.
    for (const Ref<DefaultArea>& area : getAreas()) {
        if (auto* content = as<LegendContentArea>(area))
            return content;
    }
    return nullptr;
}

int LegendArea::getDropType() const
{
    return ChartConstants::DROP_REGION_LEGEND;
}

Ref<DefaultArea> LegendArea::getMenuArea(Point point) const
{
    return as<LegendSectionArea>(getLegendArea(point));
}

Ref<DefaultArea> LegendArea::getArea(Point point) const
{
    const Ref<DefaultArea> section = getLegendArea(point);
    // A list gives the entry, or none between entries; a scale gives itself. A miss doesn't fall
    // back to the content.
    if (const auto* content = as<LegendContentArea>(section))
        return content->getArea(point);
    return as<LegendTitleArea>(section);
}

Text LegendArea::getSelectionType() const
{
    return u"LegendArea_" + textOf(getColumnName()) + u"_" + textOf(getTargetFields());
}

void LegendArea::paintSelectedArea(Surface& surface, double colour, double alpha) const
{
    fillRegion(surface, colour, alpha);
}

void LegendArea::read(AreaReader& reader)
{
    DefaultArea::read(reader);
    ByteReader& bytes = reader.bytes;
    columnIndex_ = bytes.readInt32();
    aestheticType_ = bytes.readText();
    legendIndex_ = bytes.readInt32();
    isCategorical_ = bytes.readFlag();
    sections_ =
        SortedAreaLocator(readChildren(reader, bytes.readCount()), ChartConstants::VERTICAL_DIRECTION);
    for (const Ref<DefaultArea>& area : getAreas()) {
        if (auto* member = as<LegendMemberArea>(area))
            member->setAestheticType(aestheticType_);
    }
    minSize_.width = bytes.readFloat64();
    minSize_.height = bytes.readFloat64();
    field_ = reader.readTextIfFlag();
    targetFields_ = reader.readTexts();
    bytes.readFlag();  // whether its colours are shared
}

void LegendsArea::read(AreaReader& reader)
{
    DefaultArea::read(reader);
    // Height and width come in the opposite order to that of a single legend.
    minSize_.height = reader.bytes.readFloat64();
    minSize_.width = reader.bytes.readFloat64();
    // The children are all read before the first is checked for its class.
    for (const Ref<DefaultArea>& area : readChildren(reader, reader.bytes.readCount()))
        legends_.push_back(expected<LegendArea>(area, reader));
}

}  // namespace fl
