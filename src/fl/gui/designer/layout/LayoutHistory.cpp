#include "fl/gui/designer/layout/LayoutHistory.h"

#include "fl/data/vs/vslayout/AbstractLayout.h"

namespace fl {

namespace {

constexpr int kMostUndos = 10;

}  // namespace

void LayoutHistory::add(const Ref<AbstractLayout>& layout)
{
    points_.resize(std::size_t(point_ + 1));
    if (size() > kMostUndos)
        points_.erase(points_.begin(), points_.end() - kMostUndos);
    points_.push_back(layout);
    point_ = size() - 1;
}

Ref<AbstractLayout> LayoutHistory::step(int steps)
{
    if (point_ + steps < 0 || point_ + steps >= size())
        return {};
    point_ += steps;
    return cloneOf(points_[std::size_t(point_)]);
}

}  // namespace fl
