#pragma once

#include "fl/Platform.h"

#include <unordered_map>
#include <vector>

namespace fl {

class VSObject;

// The views on a viewsheet. It finds them by name, keeps them in the order in which they were added, and
// knows their containers.
class SheetViews
{
public:
    using Views = std::vector<Ref<VSObject>>;

    const Views& all() const { return order_; }
    Ref<VSObject> find(const Text& name) const;
    void add(const Text& name, const Ref<VSObject>& view);
    void remove(const Text& name);
    Views takeAll();

    // Marks a view as being removed. False when it already is, which happens when an embedded viewsheet
    // contains itself.
    bool beginRemoval(const Text& name);
    void endRemoval(const Text& name) { std::erase(leaving_, name); }

    // The container whose info lists the object. Containers in data tips are checked first. `inTips` is only
    // called after something has changed.
    Ref<VSObject> containerOf(const Text& name, const std::function<Views()>& inTips) const;
    // Called when a container was added, removed or changed.
    void forgetContainers() { areContainersKnown_ = false; }

    // Sorts views from back to front. Containers come before their children, and siblings are sorted by their
    // z-indexes.
    static Views stacked(const Views& views);

private:
    std::unordered_map<Text, Ref<VSObject>> byName_;
    Views order_;
    std::vector<Text> leaving_;
    mutable std::unordered_map<Text, Weak<VSObject>> containers_;
    mutable bool areContainersKnown_ = false;
};

}  // namespace fl
