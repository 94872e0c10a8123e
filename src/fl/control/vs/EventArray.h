#pragma once

#include "fl/control/Contexts.h"

#include <vector>

namespace fl {

// Collects the events of one gesture, which moves or resizes several objects, and sends them together 100 ms
// after the last one. Without a context, or told not to send, it only collects.
class EventArray : public Object
{
    CLASS_NAME(EventArray, Object, "quorvane.fl.control.vs.EventArray")
public:
    explicit EventArray(const IRef<VSContext>& context = {}, bool fireEvent = true);

    void push(const Ref<AssetEvent>& event);
    // Holds the events back while a dialog about the gesture is open; a further push sends them all the same.
    void block(bool blocked);
    // All events, also those that were sent.
    std::vector<Ref<AssetEvent>>& getEvents() { return events_; }

private:
    void start();
    void send();

    Weak<Object> context_;
    bool fireEvent_;
    std::vector<Ref<AssetEvent>> events_;
    std::size_t sent_ = 0;
    // The running timer keeps this array alive, which the gesture may have let go of.
    Ref<Timer> timer_;
    bool isHeldBack_ = false;
};

}  // namespace fl
