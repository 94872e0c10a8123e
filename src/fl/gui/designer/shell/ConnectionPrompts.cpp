#include "fl/gui/designer/shell/ConnectionPrompts.h"

#include "fl/ContextManager.h"
#include "fl/control/AssetEvent.h"
#include "fl/control/Contexts.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/display/Frames.h"

namespace fl {

ConnectionPrompts::ConnectionPrompts(AnalyzerContext& context) : context_(context) {}

ConnectionPrompts::~ConnectionPrompts() = default;

void ConnectionPrompts::ask(const Ref<ValueList>& variables, const Ref<AssetEvent>& event)
{
    waiting_.push_back({variables, event});
    if (!window_) {
        window_ = make<RemoteWindow>(
            ContextManager::getResourceUri(u"/quorvane/fl/gui/ws/dialog/VariableInputDialog"),
            ContextManager::getString(u"Parameter"));
        window_->listen(platform::on::removedFromStage, Handler(this, u"next", [this] {
                            platform::nextFrame(Callback<>(this, &ConnectionPrompts::showNext));
                        }));
    }
    showNext();
}

void ConnectionPrompts::showNext()
{
    if (waiting_.empty() || !window_->isPopDown())
        return;
    const Prompt prompt = std::move(waiting_.front());
    waiting_.pop_front();
    window_->setProperty(u"variables", prompt.variables);
    window_->setProperty(u"event", prompt.event);
    window_->setProperty(u"acontext", Ref(&context_));
    window_->popUp(context_.getRoot().get());
}

}  // namespace fl
