#pragma once

#include "fl/control/Contexts.h"

#include <vector>

namespace fl {

// The last states of a layout that is being edited, and which of them shows.
class LayoutHistory
{
public:
    // What lay ahead is forgotten.
    void add(const Ref<AbstractLayout>& layout);
    // A copy of the state so many steps on; none, and no step, past either end.
    Ref<AbstractLayout> step(int steps);

    int point() const { return point_; }
    int size() const { return int(points_.size()); }

private:
    std::vector<Ref<AbstractLayout>> points_;
    int point_ = -1;
};

// Hears which devices layouts can be made for.
class MobileDeviceListener : public Object, public WSObserver
{
    CLASS_NAME(MobileDeviceListener, Object, "quorvane.fl.gui.vs.MobileDeviceListener")
public:
    void notify(const Text& name, const Value& body) override;

    Ref<ValueList> mobileDevices = make<ValueList>();
    bool readOnly = true;
};

}  // namespace fl
