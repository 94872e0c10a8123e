/*
 * Holds the sizes of rows or columns next to their running sums, which turn an index into a place
 * and a place back into an index. reset() and resize() both end in recalculate(), because size()
 * reads the list while start() and locate() read the sums.
 */
#include "fl/gui/grid/GridAxis.h"

#include <algorithm>
#include <cmath>

namespace fl {

namespace {

// The bound of sizes and indices, which keeps every sum of them finite.
constexpr double kLargest = 1'000'000;

double wholeOf(const Value& value)
{
    return value.isNumber() ? std::trunc(value.number()) : platform::readInt(value.text());
}

}  // namespace

GridAxis::GridAxis(int count, double usualSize)
    : usualSize_(usualSize), sizes_(make<ListObject<double>>(std::vector(std::size_t(count), usualSize)))
{
    recalculate();
}

void GridAxis::reset(const List<double>& sizes)
{
    sizes_ = sizes ? sizes : make<ListObject<double>>(std::vector(std::size_t(count()), usualSize_));
    recalculate();
}

void GridAxis::resize(const ValueList& list, double size)
{
    for (int i = 0; i < list.size(); ++i) {
        const double entry = wholeOf(list.at(i));
        if (!std::isnan(size)) {
            if (entry >= 0 && entry < count())
                sizes_->at(int(entry)) = size;
        } else if (i < count()) {
            sizes_->at(i) = entry;
        } else {
            // Each pass adds at most one entry, so i equals count() here and the new size lands at
            // index i.
            sizes_->add(entry);
        }
    }
    recalculate();
}

void GridAxis::recalculate()
{
    starts_.assign(1, 0);
    for (double& size : *sizes_) {
        // NaN fails the comparison too and becomes 0.
        size = size > 0 ? std::min(size, kLargest) : 0;
        // There is one more start than sizes: 20, 0, 30 give 0, 20, 20, 50.
        starts_.push_back(starts_.back() + size);
    }
}

double GridAxis::size(int index) const
{
    return index >= 0 && index < count() ? sizes_->at(index) : 0;
}

double GridAxis::start(int index) const
{
    return starts_[std::size_t(std::clamp(index, 0, int(starts_.size()) - 1))];
}

int GridAxis::locate(double place, bool bounded) const
{
    if (!(place >= 0))
        return -1;
    // With sizes 20 and 30, place 20 still finds index 0 and place 21 finds index 1.
    const auto end = std::lower_bound(starts_.begin() + 1, starts_.end(), place);
    if (end != starts_.end())
        return int(end - starts_.begin()) - 1;
    return bounded ? -1 : count() + int(std::min((place - total()) / usualSize_, kLargest));
}

}  // namespace fl
