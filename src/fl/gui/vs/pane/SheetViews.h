#pragma once

#include "fl/Platform.h"

#include <unordered_map>
#include <vector>

namespace fl {

class VSObject;

// The views that stand on one viewsheet, by their names and in the order in which they came, and which of
// them holds which.
class SheetViews
{
public:
    using Views = std::vector<Ref<VSObject>>;

    const Views& all() const { return order_; }
    Ref<VSObject> find(const Text& name) const;
    void add(const Text& name, const Ref<VSObject>& view);
    void remove(const Text& name);
    Views takeAll();

    // Marks a name while its view is being removed; false when it is already, as that of an embedded
    // viewsheet that lists itself.
    bool beginRemoval(const Text& name);
    void endRemoval(const Text& name) { std::erase(leaving_, name); }

    // The view whose info lists the name. Containers in data tips come first; they are asked for only after a
    // change.
    Ref<VSObject> containerOf(const Text& name, const std::function<Views()>& inTips) const;
    // Called after a container came, went or got another info.
    void forgetContainers() { areContainersKnown_ = false; }

    // The views from back to front: a container before what it holds, siblings by their z-indexes.
    static Views stacked(const Views& views);

private:
    std::unordered_map<Text, Ref<VSObject>> byName_;
    Views order_;
    std::vector<Text> leaving_;
    mutable std::unordered_map<Text, Weak<VSObject>> containers_;
    mutable bool areContainersKnown_ = false;
};

}  // namespace fl
