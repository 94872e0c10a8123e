#pragma once

#include "platform/base/Object.h"
#include "platform/base/Text.h"

#include <exception>

namespace platform {

// Where a failure's text goes; upper floors send it to the server's log.
using TraceHook = void (*)(const Text& message);
void setTraceHook(TraceHook hook);
void trace(const Text& message);
void traceException(std::exception_ptr error);

// Runs a listener, timer call, deferred call, pass step or reply callback: whatever it throws is traced and
// the next one runs. False when it threw.
template <class F>
bool guarded(F&& run)
{
    Hold hold;
    try {
        run();
        return true;
    } catch (...) {
        traceException(std::current_exception());
        return false;
    }
}

}  // namespace platform
