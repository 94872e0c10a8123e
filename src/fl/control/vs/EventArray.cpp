#include "fl/control/vs/EventArray.h"

#include "fl/control/vs/event/MultiEvent.h"

namespace fl {

EventArray::EventArray(const IRef<VSContext>& context, bool fireEvent)
    : context_(context.object()), fireEvent_(fireEvent)
{}

void EventArray::push(const Ref<AssetEvent>& event)
{
    events_.push_back(event);
    if (fireEvent_ && context_)
        start();
}

void EventArray::block(bool blocked)
{
    if (!timer_ && !isHeldBack_)
        return;
    if (blocked) {
        isHeldBack_ = true;
        timer_.reset();
    } else {
        start();
    }
}

void EventArray::start()
{
    isHeldBack_ = false;
    timer_ = make<Timer>(100, 1, [self = Ref(this)] { self->send(); });
    timer_->start();
}

void EventArray::send()
{
    timer_.reset();
    const std::vector<Ref<AssetEvent>> waiting(events_.begin() + std::ptrdiff_t(sent_), events_.end());
    sent_ = events_.size();
    const IRef<VSContext> context(context_.lock());
    if (context && !waiting.empty())
        context->fireAssetEvent(waiting.size() == 1 ? waiting.front() : make<MultiEvent>(waiting));
}

}  // namespace fl
