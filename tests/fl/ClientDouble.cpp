/*
 * Puts the double in the place of the client's global services while it lives and records what is
 * shown through them. The destructor takes everything down in reverse order, so lifetimes of two
 * doubles must not overlap.
 */
#include "tests/fl/ClientDouble.h"

#include "platform/base/StepClock.h"

namespace fl {

ClientDouble::ClientDouble()
{
    // The list is static, so it still holds the lines of the previous double.
    traces.clear();
    platform::setTraceHook([](const Text& text) { traces.push_back(text); });
    platform::StepClock::begin();
    Alerts::install(this);
    AppHost::install(this);
    ContextManager::setUri(Text(server.address()));
    ContextManager::setSessionId({});
    ContextManager::clearStringProcessed();
}

ClientDouble::~ClientDouble()
{
    ContextManager::setUri({});
    AppHost::install(nullptr);
    Alerts::install(nullptr);
    platform::StepClock::end();
    platform::setTraceHook(nullptr);
}

void ClientDouble::alert(const Text& message, const Text&, const Text&, const Callback<int>& call)
{
    shown.push_back(message);
    answered = call;
}

void ClientDouble::confirm(const Text& message, const Callback<int>& call, double)
{
    // The added mark keeps the kinds apart in `shown`: "?" for confirm, "!" for trap, none for
    // alert.
    shown.push_back(message + u"?");
    answered = call;
}

void ClientDouble::trap(const Text& message, const Callback<int>& call)
{
    shown.push_back(message + u"!");
    answered = call;
}

}  // namespace fl
