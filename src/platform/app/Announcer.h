#pragma once

#include "platform/display/ScreenReader.h"

class QWindow;

namespace platform {

// Speaks through the system's screen reader, which sees the window as one object: what there is to say
// becomes its name and description, and an alert draws attention to them.
class Announcer final : public ScreenReader
{
public:
    explicit Announcer(QWindow& window);
    ~Announcer();
    Announcer(const Announcer&) = delete;
    Announcer& operator=(const Announcer&) = delete;

    bool isActive() const override;
    void read(const Text& name, const Text& description) override;

private:
    QWindow& window_;
};

}  // namespace platform
