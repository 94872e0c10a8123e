#include "fl/control/AssetWebHandler.h"

#include "fl/control/RowChange.h"
#include "fl/control/TimerContext.h"

namespace fl {

void AssetWebHandler::executeCommunication0()
{
    if (tryCount() > 0 && isSuperseded_ && isSuperseded_()) {
        if (auto* outcome = as<Outcome>(observer_.object()))
            outcome->setAnswered(true);
        return finish(UNKNOWN);
    }
    auto* change = as<SoleChange>(observer_.object());
    if (!change)
        return attempt();
    // A server that is only slow must not do a change twice.
    const bool mayFollow = !(change->hasCheck() && tryCount() > 0 && wasTimedOut());
    change->beforeAttempt([self = Ref<AssetWebHandler>(this), mayFollow](SoleChange::Found found) {
        if (found == SoleChange::Found::takenBack || (found == SoleChange::Found::notDone && mayFollow))
            return self->attempt();
        // A change that was done has no answer to read, and no failure to tell.
        self->finish(found == SoleChange::Found::done ? UNKNOWN : COMMUNICATION_FAILED);
    });
}

void AssetWebHandler::attempt()
{
    XMLWebHandler::executeCommunication0();
    if (TimerContext::isTurnOn())
        TimerContext::getTimerContext().setUploadSize(event_.get(), uploadSize());
}

void AssetWebHandler::progress(double loaded, double total)
{
    TimerContext& timer = TimerContext::getTimerContext();
    if (!timer.isDownloadStarted(event_.get()))
        timer.startDownload(event_.get());
    if (loaded == total)
        timer.endDownload(event_.get());
}

void AssetWebHandler::processOver()
{
    if (TimerContext::isTurnOn())
        TimerContext::getTimerContext().setDownloadSize(event_.get(), downloadSize());
}

void AssetWebHandler::clear()
{
    XMLWebHandler::clear();
    event_.reset();
    observer_ = {};
    isSuperseded_ = {};
}

}  // namespace fl
