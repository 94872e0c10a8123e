#include "fl/control/AssetWebHandler.h"

#include "fl/control/TimerContext.h"

namespace fl {

void AssetWebHandler::executeCommunication0()
{
    XMLWebHandler::executeCommunication0();
    if (TimerContext::isTurnOn())
        TimerContext::getTimerContext().setUploadSize(event_.get(), uploadSize());
}

// What goes out in turn is repeated by the account of its sheet.
bool AssetWebHandler::mayRepeat() const
{
    const auto* change = as<GridEvent>(event_);
    return event_->isRepeatable() && !(change && change->goesInTurn());
}

bool AssetWebHandler::isUnsure() const
{
    const auto* change = as<GridEvent>(event_);
    return !event_->isRepeatable() && !(change && change->leavesPoint());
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
}

}  // namespace fl
