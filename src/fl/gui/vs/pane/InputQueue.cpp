/*
 * Holds entered values until take() hands over the whole list and leaves an empty one. The caller
 * later gives that list to clickEnded(), which puts failed values back unless newer ones exist.
 * What the server has sent is kept apart in confirmed_, so a waiting value can be laid over an
 * info and removed from it again.
 */
#include "fl/gui/vs/pane/InputQueue.h"

#include "fl/control/vs/event/InputEvents.h"
#include "fl/data/vs/input/InputVSAssemblyInfo.h"
#include "fl/gui/vs/object/base/VSObject.h"

namespace fl {

InputQueue::InputQueue() : events_(listOf<Ref<SetInputObjectValueEvent>>({})) {}

void InputQueue::add(const Ref<SetInputObjectValueEvent>& event)
{
    put(event, events_);
}

void InputQueue::addLate(const Ref<SetInputObjectValueEvent>& event)
{
    // The reference is weak: once the taken list is gone, a late value joins the current queue.
    const Events taken = taken_.lock();
    put(event, taken ? taken : events_);
}

void InputQueue::put(const Ref<SetInputObjectValueEvent>& event, const Events& events)
{
    // The old value is removed and the new one appended, which keeps the newest last: A, B and
    // then a new A gives B, A.
    std::erase_if(events->items(), [&](const auto& other) { return other->getName() == event->getName(); });
    events->add(event);
    latest_.put(event->getName().orElse(u""), event);
}

InputQueue::Events InputQueue::take()
{
    taken_ = events_;
    return std::exchange(events_, listOf<Ref<SetInputObjectValueEvent>>({}));
}

void InputQueue::clickEnded(const Events& events, bool gotThrough)
{
    // A later take() may have set another list here, which the end of an older click must not
    // reset.
    if (taken_ == events.get())
        taken_ = nullptr;
    if (gotThrough)
        return;
    // Counts only what is put back, so the order stays: A and B returning to a queue with C give
    // A, B, C.
    int place = 0;
    for (const Ref<SetInputObjectValueEvent>& event : *events) {
        // The event itself is compared, not its value: entering the same value again also replaces
        // the older event.
        if (latest_.get(event->getName().view()) == event.get())
            events_->insert(place++, event);
    }
}

bool InputQueue::isConfirmed(const SetInputObjectValueEvent& event) const
{
    const auto text = [](const Value& value) { return platform::textOf(value).orElse(u""); };
    const auto known = confirmed_.find(event.getName());
    // Values are compared as text, in order and number, with null text equal to empty text.
    return known != confirmed_.end() && std::ranges::equal(*event.values, *known->second, {}, text, text);
}

bool InputQueue::hasWork() const
{
    return !uploads().empty() ||
           std::ranges::any_of(*events_, [this](const Ref<SetInputObjectValueEvent>& event) {
               return !event->getFlag(u"default_event") && !isConfirmed(*event);
           });
}

void InputQueue::infoReceived(InputVSAssemblyInfo& info)
{
    // This has to come before showWaiting(), which may overwrite the entered value in the info.
    confirmed_[info.getAbsoluteName()] = info.getEntered();
    showWaiting(info);
}

void InputQueue::showWaiting(InputVSAssemblyInfo& info) const
{
    for (const Ref<SetInputObjectValueEvent>& waiting : *events_) {
        if (waiting->getName() == info.getAbsoluteName())
            info.setEntered(*waiting->values);
    }
}

void InputQueue::takeBack(InputVSAssemblyInfo& info) const
{
    if (const auto value = confirmed_.find(info.getAbsoluteName()); value != confirmed_.end())
        info.setEntered(*value->second);
    showWaiting(info);
}

std::vector<Ref<VSObject>> InputQueue::uploads() const
{
    std::vector<Ref<VSObject>> living;
    for (const Weak<VSObject>& view : uploads_) {
        if (view)
            living.push_back(view.lock());
    }
    return living;
}

void InputQueue::addUpload(const Ref<VSObject>& view)
{
    std::erase_if(uploads_, [&](const auto& other) { return !other || other->getName() == view->getName(); });
    uploads_.emplace_back(view);
}

}  // namespace fl
