#pragma once

#include "fl/Platform.h"

namespace fl {

class AnalyzerContext;
class AssetEvent;
class RemoteWindow;

// Asks for what the server needs to open its data connections, such as passwords: one form after the other.
class ConnectionPrompts : public Object
{
    CLASS_NAME(ConnectionPrompts, Object, "quorvane.fl.gui.ConnectionPrompts")
public:
    explicit ConnectionPrompts(AnalyzerContext& context);

    // Asks for the variables, and sends the event again with the answers.
    void ask(const Ref<ValueList>& variables, const Ref<AssetEvent>& event);

private:
    // The context owns its prompts.
    AnalyzerContext& context_;
    Ref<RemoteWindow> window_;
};

}  // namespace fl
