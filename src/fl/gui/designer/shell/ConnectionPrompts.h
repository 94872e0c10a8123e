#pragma once

#include "fl/Platform.h"

#include <deque>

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
    ~ConnectionPrompts() override;

    // Asks for the variables, and sends the event again with the answers.
    void ask(const Ref<ValueList>& variables, const Ref<AssetEvent>& event);

private:
    struct Prompt
    {
        Ref<ValueList> variables;
        Ref<AssetEvent> event;
    };

    void showNext();

    // The context owns its prompts.
    AnalyzerContext& context_;
    Ref<RemoteWindow> window_;
    std::deque<Prompt> waiting_;
};

}  // namespace fl
