#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

// The rows or the columns of a grid: the size of each, and where each begins.
class GridAxis
{
public:
    GridAxis(int count, double usualSize);

    // Keeps the list itself, and resizes change it in place. Without a list the count stays, and all get the
    // usual size. A member that is no size counts as 0.
    void reset(const List<double>& sizes);
    // With a size the list names the indexes that get it. Without one (NaN) it holds sizes, from index 0 on.
    // The members are numbers or texts.
    void resize(const ValueList& list, double size);

    int count() const { return sizes_->size(); }
    // 0 outside.
    double size(int index) const;
    // The total size past the end, 0 before the beginning.
    double start(int index) const;
    double total() const { return starts_.back(); }

    // The row or column that holds a place, or ends there; -1 for none. Unless `bounded`, the room beyond the
    // last one is cut into pieces of the usual size.
    int locate(double place, bool bounded = true) const;

private:
    void recalculate();

    double usualSize_;
    List<double> sizes_;
    std::vector<double> starts_;
};

}  // namespace fl
