#pragma once

#include "platform/display/ScreenReader.h"

#include <QObject>

class QWindow;

namespace platform {

// Speaks through the system's screen reader. Qt can announce a text from 6.8 on; before that, the reader sees
// the window as a notification, whose name and description are what there is to say.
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
    QObject password_;
};

}  // namespace platform
