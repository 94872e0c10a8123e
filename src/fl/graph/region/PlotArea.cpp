/*
 * Reads the plot and finds the areas under a point or in a range. getAreas() asks the one cell at
 * the point, and getRangeAreas() each cell that the locator gives for the range; the brushing,
 * menu, selection and roll over queries filter those lists by what an area can do. read() ends
 * with the plot's lines, which it shares among the elements read before them.
 */
#include "fl/graph/region/PlotArea.h"

#include "fl/graph/region/AreaReader.h"
#include "fl/graph/region/DataAreas.h"

#include <unordered_set>

namespace fl {

using platform::Point;
using platform::Rect;

namespace {

std::vector<double> readBoundaries(AreaReader& reader)
{
    // Eight bytes is the size of one float64, so of one boundary.
    std::vector<double> places(std::size_t(reader.readCountOrNone(8)));
    for (double& place : places)
        place = reader.bytes.readFloat64();
    return places;
}

void shareLines(const AreaList& areas, const Ref<LineSet>& lines)
{
    // A container is opened one level: its list is cut down to elements, which then take the lines
    // directly.
    for (const Ref<DefaultArea>& area : areas) {
        if (auto* element = as<VisualObjectArea>(area))
            element->setLines(lines);
        else if (const auto* container = as<ContainerArea>(area))
            shareLines(areasOf<VisualObjectArea>(container->getAllAreas()), lines);
    }
}

}  // namespace

AreaList PlotArea::getAreas(Point point) const
{
    const IndexContainerArea* cell = getIndexContainerArea(point);
    return cell ? cell->getAreas(point) : AreaList();
}

AreaList PlotArea::getRangeAreas(const Rect& range) const
{
    AreaList areas;
    // An area can lie in several cells, so a bar across three would come three times. The first
    // find decides its place in the result.
    std::unordered_set<const DefaultArea*> seen;
    for (const IndexContainerArea* cell : getIndexContainerAreas(range)) {
        for (Ref<DefaultArea>& area : cell->getRangeAreas(range)) {
            if (seen.insert(area.get()).second)
                areas.push_back(std::move(area));
        }
    }
    return areas;
}

AreaList PlotArea::getBrushingAreas(Point point) const
{
    return areasOf<InteractiveArea>(getAreas(point));
}

AreaList PlotArea::getMenuAreas(Point point) const
{
    return areasOf<MenuArea>(getAreas(point));
}

AreaList PlotArea::getSelectedAreas(Point point) const
{
    return areasOf<SelectableArea>(getAreas(point));
}

AreaList PlotArea::getRollOverAreas(Point point) const
{
    AreaList areas = getAreas(point);
    // An element stays with either of its two flags, a text stays regardless, and the rest goes.
    std::erase_if(areas, [](const Ref<DefaultArea>& area) {
        const auto* element = as<VisualObjectArea>(area);
        return element ? !element->isSupportReference() && !element->isSupportPoint() : !as<TextArea>(area);
    });
    return areas;
}

AreaList PlotArea::getRangeVisualObjects(const Rect& range) const
{
    return areasOf<VisualObjectArea>(getRangeAreas(range));
}

void PlotArea::read(AreaReader& reader)
{
    // This is the one record that doesn't begin with its regions.
    tiles_.parseData(reader.bytes);
    GridContainerArea::read(reader);
    layoutBounds_ = reader.readRect();
    xBoundaries_ = readBoundaries(reader);
    yBoundaries_ = readBoundaries(reader);
    dropType_ = reader.bytes.readInt32();

    // The lines follow the children in the stream, so the elements can get them only in a second
    // pass.
    const auto lines = make<LineSet>();
    lines->parseData(reader.bytes);
    if (lines->size() > 0)
        shareLines(children(), lines);
}

}  // namespace fl
