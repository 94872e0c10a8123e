#pragma once

#include "platform/base/Text.h"

namespace platform {

// The system's screen reader. The window sets the real one, a test a recorder.
class ScreenReader
{
public:
    virtual bool isActive() const = 0;
    virtual void read(const Text& name, const Text& description) = 0;

    // Null removes it.
    static void set(ScreenReader* reader);
    static bool isOn();

protected:
    ~ScreenReader() = default;
};

// Has a text read aloud while a screen reader is active. A reader speaks only what has changed, so a text
// equal to the last one gets an extra blank.
void announce(const Text& name, const Text& description = {});

}  // namespace platform
