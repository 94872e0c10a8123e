#pragma once

#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/action/AnalyzerAction.h"

namespace fl {

// What the second mouse button offers on a view, gathered anew each time. What the author hid is left out,
// unless the author asks.
class ObjectMenu
{
public:
    struct Entry
    {
        Ref<AnalyzerAction> action;
        bool separatorBefore = false;
    };

    explicit ObjectMenu(VSObject& view) : view_(view) {}

    // False when the action is left out. None always is.
    bool add(const Ref<AnalyzerAction>& action);
    // Adds an action of the `ActionCatalog`, with the view as its subject.
    bool add(const Text& name, const ActionCatalog::Arguments& arguments = {});
    // Puts a line above the next entry.
    void addSeparator() { separates_ = true; }

    const std::vector<Entry>& entries() const { return entries_; }
    void open();

private:
    VSObject& view_;
    std::vector<Entry> entries_;
    bool separates_ = false;
};

}  // namespace fl
