#pragma once

#include "fl/control/TimeCase.h"

namespace fl {

// Measures how long the server takes to answer, and the client to carry the answers out. The server switches
// it on; it records only between the start and the end of a case, and what belongs to no record changes
// nothing.
class TimerContext
{
public:
    static TimerContext& getTimerContext();
    static bool isTurnOn() { return turnOn_; }
    static void setTurnOn(bool on) { turnOn_ = on; }

    void startTimeCase(const Text& name = {});
    // The case stays until it is disposed of.
    void endTimeCase() { isRunning_ = false; }
    void disposeTimeCase() { timeCase_.reset(); }
    const Ref<TimeCase>& getTimeCase() const { return timeCase_; }

    void startEvent(const Ref<AssetEvent>& event);
    void endEvent(const AssetEvent* event);
    void startDownload(const AssetEvent* event);
    void endDownload(const AssetEvent* event);
    bool isDownloadStarted(const AssetEvent* event) const;
    void setUploadSize(const AssetEvent* event, double size);
    void setDownloadSize(const AssetEvent* event, double size);

    // The event whose answer is carried out now; its commands are recorded with it.
    void setEvent(const Ref<AssetEvent>& event) { event_ = event; }
    void startCommand(const Ref<AssetCommand>& command);
    void endCommand(const Ref<AssetCommand>& command);

private:
    Ref<TimeEvent> record(const AssetEvent* event) const;

    static inline bool turnOn_ = false;
    Ref<TimeCase> timeCase_;
    Ref<AssetEvent> event_;
    bool isRunning_ = false;
};

}  // namespace fl
