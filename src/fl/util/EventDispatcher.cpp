/*
 * Keeps a data model's listeners as weak references and calls them on a change. Firing, counting
 * and lookup all work on the list that living() builds afresh from the entries whose object still
 * exists, so an index counts living listeners only and can shift between two calls.
 */
#include "fl/util/EventDispatcher.h"

namespace fl {

void EventDispatcher::fireEvent(const Text& name, const Value& info)
{
    // The loop runs over a copy, so a listener may add or remove listeners during its call.
    for (const IRef<ChangeListener>& listener : living()) {
        const bool done = platform::guarded([&] { listener->change(name, info); });
        if (!done)
            trace(u"invalid listener found: " + textOf(listener.object()));
    }
}

bool EventDispatcher::addListener(const IRef<ChangeListener>& listener)
{
    if (!listener || containsListener(listener))
        return false;
    // Dead entries are dropped here, so that they don't pile up.
    std::erase_if(listeners_, [](const Weak<Object>& known) { return !known; });
    listeners_.emplace_back(listener.object());
    return true;
}

bool EventDispatcher::removeListener(const IRef<ChangeListener>& listener)
{
    // The lookup compares loosely, so what is erased is the object found in the list. An unknown
    // listener gives -1, then null, and nothing is erased.
    const IRef<ChangeListener> known = getListener(indexOf(listener));
    return std::erase_if(listeners_,
                         [&](const Weak<Object>& entry) { return known && entry.lock() == known.object(); });
}

int EventDispatcher::indexOf(const IRef<ChangeListener>& listener) const
{
    const std::vector<IRef<ChangeListener>> known = living();
    const auto found = std::find_if(known.begin(), known.end(), [&](const IRef<ChangeListener>& entry) {
        return looseEquals(entry.object(), listener.object());
    });
    return found == known.end() ? -1 : int(found - known.begin());
}

int EventDispatcher::getListenerCount() const
{
    return int(living().size());
}

IRef<ChangeListener> EventDispatcher::getListener(int index) const
{
    const std::vector<IRef<ChangeListener>> known = living();
    return index >= 0 && index < int(known.size()) ? known[std::size_t(index)] : IRef<ChangeListener>();
}

std::vector<IRef<ChangeListener>> EventDispatcher::living() const
{
    std::vector<IRef<ChangeListener>> known;
    for (const Weak<Object>& listener : listeners_) {
        if (const Ref<Object> object = listener.lock())
            known.emplace_back(object);
    }
    return known;
}

}  // namespace fl
