/*
 * Finds which areas of a list lie at a point or in a range, as indexes into that list. The default
 * locator tests the areas one by one, while the sorted one computes an extent for each area once
 * and then searches those by halving. The base class turns the indexes into areas, so a locator
 * supplies only the two index searches.
 */
#include "fl/graph/region/AreaLocators.h"

#include "fl/graph/ChartConstants.h"

namespace fl {

using platform::Point;
using platform::Rect;

namespace {

template <class T, class Test>
std::vector<int> indexesWhere(const std::vector<T>& items, Test test)
{
    std::vector<int> indexes;
    for (std::size_t i = 0; i < items.size(); ++i) {
        if (test(items[i]))
            indexes.push_back(int(i));
    }
    // Ascending, so front() in getAreaIndex() is the first match in list order.
    return indexes;
}

}  // namespace

int AreaLocator::getAreaIndex(Point point) const
{
    const std::vector<int> indexes = getAreaIndexes(point);
    return indexes.empty() ? -1 : indexes.front();
}

Ref<DefaultArea> AreaLocator::getArea(Point point) const
{
    const int index = getAreaIndex(point);
    return index < 0 ? nullptr : areas_[std::size_t(index)];
}

AreaList AreaLocator::areasAt(const std::vector<int>& indexes) const
{
    AreaList found;
    for (const int index : indexes)
        found.push_back(areas_[std::size_t(index)]);
    return found;
}

std::vector<int> DefaultAreaLocator::getAreaIndexes(Point point) const
{
    return indexesWhere(areas(), [&](const Ref<DefaultArea>& area) { return area->contains(point); });
}

std::vector<int> DefaultAreaLocator::getRangeAreaIndexes(const Rect& range) const
{
    return indexesWhere(areas(), [&](const Ref<DefaultArea>& area) { return area->intersects(range); });
}

SortedAreaLocator::SortedAreaLocator(AreaList sorted, const Text& direction)
    : AreaLocator(std::move(sorted)), isVertical_(direction == ChartConstants::VERTICAL_DIRECTION)
{
    // An area without a region takes no room, just after the one before it.
    double end = -std::numeric_limits<double>::infinity();
    for (const Ref<DefaultArea>& area : areas()) {
        const auto& regions = area->getRegions();
        // The start lies behind the end, so no point fits, yet the order holds for the search:
        // after an area that ends at 40 comes {41, 40}, where 40 leads left and 41 leads right.
        extents_.push_back(regions.empty()
                               ? Extent{end + 1, end}
                               : extentOf(regions.front()->getBounds(), regions.back()->getBounds()));
        end = extents_.back().end;
    }
}

SortedAreaLocator::Extent SortedAreaLocator::extentOf(const Rect& from, const Rect& to) const
{
    return {std::trunc(isVertical_ ? from.y : from.x), std::trunc(isVertical_ ? to.bottom() : to.right())};
}

std::vector<int> SortedAreaLocator::getAreaIndexes(Point point) const
{
    const double place = std::trunc(isVertical_ ? point.y : point.x);
    // Needs extents in ascending order. With {0, 39} and {40, 79}, a point at 40.7 counts as 40,
    // passes the first and hits index 1. If two areas share an end pixel, the one probed first
    // wins.
    for (int low = 0, high = int(extents_.size()) - 1; low <= high;) {
        const int middle = low + (high - low) / 2;
        const Extent extent = extents_[std::size_t(middle)];
        if (place > extent.end)
            low = middle + 1;
        else if (place < extent.start)
            high = middle - 1;
        else
            return {middle};
    }
    return {};
}

std::vector<int> SortedAreaLocator::getRangeAreaIndexes(const Rect& range) const
{
    const int first = getAreaIndex({range.x, range.y});
    int last = getAreaIndex({range.right(), range.bottom()});
    // An end outside the areas stands for the last area, and below a start outside them stands for
    // index 0. If both are outside, last stays -1 and the loop adds nothing.
    if (last < 0 && first >= 0)
        last = int(extents_.size()) - 1;
    std::vector<int> indexes;
    for (int i = std::max(first, 0); i <= last; ++i)
        indexes.push_back(i);
    return indexes;
}

std::vector<int> SortedAreaLocator::getOverlappedIndexes(const Rect& range) const
{
    const Extent wanted = extentOf(range, range);
    return indexesWhere(
        extents_, [&](Extent extent) { return extent.start <= wanted.end && wanted.start <= extent.end; });
}

}  // namespace fl
