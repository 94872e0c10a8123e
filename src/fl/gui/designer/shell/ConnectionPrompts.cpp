/*
 * Asks for connection variables in a remote dialog, which also receives the event that needs them.
 * One window is made at the first request and reused for later ones.
 */
#include "fl/gui/designer/shell/ConnectionPrompts.h"

#include "fl/ContextManager.h"
#include "fl/control/AssetEvent.h"
#include "fl/control/Contexts.h"
#include "fl/widget/window/RemoteWindow.h"

namespace fl {

ConnectionPrompts::ConnectionPrompts(AnalyzerContext& context) : context_(context) {}

void ConnectionPrompts::ask(const Ref<ValueList>& variables, const Ref<AssetEvent>& event)
{
    if (!window_) {
        window_ = make<RemoteWindow>(
            ContextManager::getResourceUri(u"/quorvane/fl/gui/ws/dialog/VariableInputDialog"),
            ContextManager::getString(u"Parameter"));
    }
    // The properties are set only when the window is free, so a second request can't replace the
    // variables of a form still being filled in.
    window_->whenFree({this, [=, this] {
                           window_->setProperty(u"variables", variables);
                           window_->setProperty(u"event", event);
                           window_->setProperty(u"acontext", Ref(&context_));
                           window_->popUp(context_.getRoot().get());
                       }});
}

}  // namespace fl
