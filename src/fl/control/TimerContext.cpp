#include "fl/control/TimerContext.h"

#include "fl/control/AssetCommand.h"
#include "fl/control/AssetEvent.h"

namespace fl {

TimerContext& TimerContext::getTimerContext()
{
    static TimerContext context;
    return context;
}

void TimerContext::startTimeCase(const Text& name)
{
    timeCase_ = make<TimeCase>(name);
    isRunning_ = true;
}

void TimerContext::startEvent(const Ref<AssetEvent>& event)
{
    if (isRunning_ && timeCase_)
        timeCase_->addEvent(make<TimeEvent>(event));
}

void TimerContext::endEvent(const AssetEvent* event)
{
    if (const Ref<TimeEvent> time = record(event)) {
        time->end();
        timeCase_->setEndTime(time->getEndTime());
    }
}

void TimerContext::startDownload(const AssetEvent* event)
{
    if (const Ref<TimeEvent> time = record(event))
        time->startDownload();
}

void TimerContext::endDownload(const AssetEvent* event)
{
    if (const Ref<TimeEvent> time = record(event))
        time->endDownload();
}

bool TimerContext::isDownloadStarted(const AssetEvent* event) const
{
    if (!isRunning_)
        return false;
    const Ref<TimeEvent> time = record(event);
    return !time || time->isDownloadStarted();
}

void TimerContext::setUploadSize(const AssetEvent* event, double size)
{
    if (const Ref<TimeEvent> time = record(event))
        time->setUploadSize(size);
}

void TimerContext::setDownloadSize(const AssetEvent* event, double size)
{
    if (const Ref<TimeEvent> time = record(event))
        time->setDownloadSize(size);
}

void TimerContext::startCommand(const Ref<AssetCommand>& command)
{
    if (const Ref<TimeEvent> time = record(event_.get()))
        time->startCommand(command);
}

void TimerContext::endCommand(const Ref<AssetCommand>& command)
{
    if (const Ref<TimeEvent> time = record(event_.get()))
        time->endCommand(command);
}

Ref<TimeEvent> TimerContext::record(const AssetEvent* event) const
{
    return isRunning_ && timeCase_ && event ? timeCase_->getTimeEvent(event) : Ref<TimeEvent>();
}

}  // namespace fl
