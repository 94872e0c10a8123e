#pragma once

#include "platform/base/Text.h"

namespace platform {

// The system's screen reader; the window puts its own here, a test a recorder.
class ScreenReader
{
public:
    virtual bool isActive() const = 0;
    virtual void read(const Text& name, const Text& description) = 0;

    // None takes it away.
    static void set(ScreenReader* reader);
    static bool isOn();

protected:
    ~ScreenReader() = default;
};

// Has a text read aloud while a screen reader is active. A text equal to the last gets one blank more: the
// reader speaks only what has changed.
void announce(const Text& name, const Text& description = {});

}  // namespace platform
