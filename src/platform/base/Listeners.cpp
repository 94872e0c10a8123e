#include "platform/base/Listeners.h"

#include <algorithm>

namespace platform {

void ListenerTable::add(Name type, const Handler& handler, Listening how)
{
    dropDead();
    for (const Entry& entry : entries_) {
        if (entry->type == type && entry->how.capture == how.capture && entry->handler == handler)
            return;
    }
    const auto place = std::find_if(entries_.begin(), entries_.end(),
                                    [&](const Entry& entry) { return entry->how.priority < how.priority; });
    entries_.insert(place, std::make_shared<Registration>(
                               Registration{type, handler, how, how.keep ? handler.owner() : Ref<Object>()}));
}

void ListenerTable::remove(Name type, const Handler& handler, bool capture)
{
    std::erase_if(entries_, [&](const Entry& entry) {
        if (entry->type != type || entry->how.capture != capture || !(entry->handler == handler))
            return false;
        entry->removed = true;
        return true;
    });
}

bool ListenerTable::has(Name type) const
{
    return std::any_of(entries_.begin(), entries_.end(),
                       [&](const Entry& entry) { return entry->type == type && entry->handler.isAlive(); });
}

int ListenerTable::count()
{
    dropDead();
    return int(entries_.size());
}

std::vector<ListenerTable::Entry> ListenerTable::matching(Name type, bool capture) const
{
    std::vector<Entry> found;
    for (const Entry& entry : entries_) {
        if (entry->type == type && entry->how.capture == capture)
            found.push_back(entry);
    }
    return found;
}

void ListenerTable::dropDead()
{
    std::erase_if(entries_, [](const Entry& entry) { return !entry->handler.isAlive(); });
}

}  // namespace platform
