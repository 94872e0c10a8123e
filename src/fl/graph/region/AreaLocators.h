#pragma once

#include "fl/graph/region/DefaultArea.h"

namespace fl {

// Finds areas of a list by their place.
class AreaLocator
{
public:
    virtual std::vector<int> getAreaIndexes(platform::Point point) const = 0;
    virtual std::vector<int> getRangeAreaIndexes(const platform::Rect& range) const = 0;

    // The first area there; -1 or none when there is none.
    int getAreaIndex(platform::Point point) const;
    Ref<DefaultArea> getArea(platform::Point point) const;
    AreaList getAreas(platform::Point point) const { return areasAt(getAreaIndexes(point)); }
    AreaList getRangeAreas(const platform::Rect& range) const { return areasAt(getRangeAreaIndexes(range)); }
    const AreaList& areas() const { return areas_; }

protected:
    explicit AreaLocator(AreaList areas) : areas_(std::move(areas)) {}
    ~AreaLocator() = default;

private:
    AreaList areasAt(const std::vector<int>& indexes) const;

    AreaList areas_;
};

// Asks each area whether it lies there.
class DefaultAreaLocator final : public AreaLocator
{
public:
    explicit DefaultAreaLocator(AreaList areas = {}) : AreaLocator(std::move(areas)) {}

    std::vector<int> getAreaIndexes(platform::Point point) const override;
    std::vector<int> getRangeAreaIndexes(const platform::Rect& range) const override;
};

// For areas that follow each other in one direction. Only that coordinate counts, in whole pixels, and both
// ends belong to an area.
class SortedAreaLocator final : public AreaLocator
{
public:
    explicit SortedAreaLocator(AreaList areas = {}, const Text& direction = {});

    std::vector<int> getAreaIndexes(platform::Point point) const override;
    // From the area at the start of the range to that at its end; nothing when neither end lies in one.
    std::vector<int> getRangeAreaIndexes(const platform::Rect& range) const override;
    // Every area that has a pixel in common with the range, wherever its ends lie.
    std::vector<int> getOverlappedIndexes(const platform::Rect& range) const;

private:
    struct Extent
    {
        double start;
        double end;
    };

    Extent extentOf(const platform::Rect& from, const platform::Rect& to) const;

    bool isVertical_;
    std::vector<Extent> extents_;
};

}  // namespace fl
