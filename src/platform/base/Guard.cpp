#include "platform/base/Guard.h"

namespace platform {

namespace {

TraceHook traceHook = nullptr;

}  // namespace

void setTraceHook(TraceHook hook)
{
    traceHook = hook;
}

void trace(const Text& message)
{
    if (traceHook)
        traceHook(message);
}

void traceException(std::exception_ptr error)
{
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& failure) {
        trace(Text(QString::fromUtf8(failure.what())));
    } catch (...) {
        trace(u"unknown failure");
    }
}

}  // namespace platform
