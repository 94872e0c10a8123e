#pragma once

#include "fl/graph/region/AreaLocators.h"

namespace fl {

// Areas that follow each other in one direction, such as the labels of an axis.
class SortedContainerArea : public DefaultArea, public ContainerArea
{
    CLASS_NAME(SortedContainerArea, DefaultArea, "quorvane.fl.graph.region.SortedContainerArea",
               "quorvane.report.composition.region.SortedContainerArea")
public:
    AreaList getAllAreas() const override { return getChildAreas(children_.areas()); }
    virtual Ref<DefaultArea> getArea(platform::Point point) const { return children_.getArea(point); }

    void read(AreaReader& reader) override;

private:
    SortedAreaLocator children_;
};

// An area beside the box around its regions. In a large plot the time of a search goes into fetching areas
// and regions from all over the memory, and the box answers without them.
class BoxedArea
{
public:
    explicit BoxedArea(DefaultArea& area);

    DefaultArea* area() const { return area_; }
    bool contains(platform::Point point) const
    {
        return box_.contains(point) && (fillsBox_ || area_->contains(point));
    }

private:
    platform::Rect box_;
    DefaultArea* area_;
    bool fillsBox_;
};

// One cell of a grid: it knows which of the grid's areas reach into it.
class IndexContainerArea : public DefaultArea, public ContainerArea
{
    CLASS_NAME(IndexContainerArea, DefaultArea, "quorvane.fl.graph.region.IndexContainerArea",
               "quorvane.report.composition.region.IndexContainerArea")
public:
    // Once it is read: the areas of the grid, and the same in their boxes.
    void setAllChildAreas(const List<Ref<DefaultArea>>& areas, const std::vector<BoxedArea>& boxed);
    // All areas of the whole grid, not just of this cell.
    AreaList getAllAreas() const override;
    AreaList getAreas(platform::Point point) const;
    AreaList getRangeAreas(const platform::Rect& range) const;

    void read(AreaReader& reader) override;

private:
    List<Ref<DefaultArea>> allChildAreas_;
    // The areas of this cell: as they are read, and as they are searched.
    std::vector<int> indexes_;
    std::vector<BoxedArea> members_;
};

// Areas anywhere on a plane, under a regular grid of cells: a question costs what one cell holds.
class GridContainerArea : public DefaultArea, public ContainerArea
{
    CLASS_NAME(GridContainerArea, DefaultArea, "quorvane.fl.graph.region.GridContainerArea",
               "quorvane.report.composition.region.GridContainerArea")
public:
    AreaList getAllAreas() const override { return getChildAreas(children_->items()); }

    void read(AreaReader& reader) override;

protected:
    const AreaList& children() const { return children_->items(); }
    // None outside the grid.
    const IndexContainerArea* getIndexContainerArea(platform::Point point) const;
    // Row by row.
    std::vector<const IndexContainerArea*> getIndexContainerAreas(const platform::Rect& range) const;

private:
    const IndexContainerArea* cellAt(int row, int column) const;

    List<Ref<DefaultArea>> children_ = make<ListObject<Ref<DefaultArea>>>();
    std::vector<Ref<IndexContainerArea>> cells_;
    // The cells of the first column, and those of the first row.
    SortedAreaLocator rows_;
    SortedAreaLocator columns_;
};

}  // namespace fl
