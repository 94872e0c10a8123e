#pragma once

#include "fl/control/Contexts.h"

#include <vector>

namespace fl {

// The last states of a layout that is being edited, and which of them shows.
class LayoutHistory
{
public:
    // Adds a state behind the one that shows. What lay ahead is forgotten.
    void add(const Ref<AbstractLayout>& layout);
    // Goes that many steps on, and gives a copy of that state. Past either end it gives none, and stays.
    Ref<AbstractLayout> step(int steps);

    void clear() { *this = {}; }

    int point() const { return point_; }
    int size() const { return int(points_.size()); }

private:
    std::vector<Ref<AbstractLayout>> points_;
    int point_ = -1;
};

}  // namespace fl
