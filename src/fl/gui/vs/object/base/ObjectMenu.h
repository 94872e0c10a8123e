#pragma once

#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/action/AnalyzerAction.h"

namespace fl {

// The context menu of a view, which is built anew each time. Entries that the author has hidden are left out,
// unless the user is an author.
class ObjectMenu
{
public:
    struct Entry
    {
        Ref<AnalyzerAction> action;
        bool separatorBefore = false;
    };

    explicit ObjectMenu(VSObject& view) : view_(view) {}

    // Adds an action. False when it is null or hidden.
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
