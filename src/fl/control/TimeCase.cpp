/*
 * Records when events and the commands they bring start and end, and writes the times as XML. A
 * TimeCase holds one TimeEvent for each asset event, and each TimeEvent holds a run for every
 * command started. The times are wall clock readings taken when the methods are called. validate()
 * belongs before writeXML(), which writes the fields as they stand and does not fill in late ends
 * or the case name.
 */
#include "fl/control/TimeCase.h"

#include "fl/control/AssetCommand.h"
#include "fl/control/AssetEvent.h"

namespace fl {

TimeEvent::TimeEvent(const Ref<AssetEvent>& event) : event_(event), startTime_(platform::Clock::wall()) {}

void TimeEvent::end()
{
    endTime_ = platform::Clock::wall();
}

void TimeEvent::validate()
{
    // The end moves out to the last command's end: 100 with runs ending at 140 and 120 gives 140.
    // A command still running has NaN, and std::max then keeps its first argument, so the order of
    // the two matters.
    for (const Run& run : runs_)
        endTime_ = std::max(endTime_, run.end);
}

void TimeEvent::startDownload()
{
    // Below zero means not started. Only the first call counts, whereas endDownload() keeps the
    // last.
    if (startDownloadTime_ < 0)
        startDownloadTime_ = platform::Clock::wall();
}

void TimeEvent::endDownload()
{
    endDownloadTime_ = platform::Clock::wall();
}

void TimeEvent::startCommand(const Ref<AssetCommand>& command)
{
    runs_.push_back({command, platform::Clock::wall(), platform::kNaN});
}

void TimeEvent::endCommand(const Ref<AssetCommand>& command)
{
    // There is no stop at the first match: if a command was started twice, both runs get the
    // latest end.
    for (Run& run : runs_) {
        if (run.command == command)
            run.end = platform::Clock::wall();
    }
}

Xml TimeEvent::writeXML(Xml parent) const
{
    Xml element = parent.append("TimeEvent");
    element.setAttribute("eventClassName", event_->toText());
    element.setAttribute("startTime", startTime_);
    element.setAttribute("endTime", endTime_);
    element.setAttribute("uploadSize", uploadSize_);
    element.setAttribute("downloadSize", downloadSize_);
    element.setAttribute("startDownloadTime", startDownloadTime_);
    element.setAttribute("endDownloadTime", endDownloadTime_);
    for (const Run& run : runs_) {
        // The command is written out only to measure it. The size counts UTF-16 units, not bytes,
        // so "é" adds 1 and not 2.
        const QByteArray text = run.command->writeXML(Xml("size")).write();
        Xml command = element.append("TimeCommand");
        command.setAttribute("cmdName", run.command->toText());
        command.setAttribute("startTime", run.start);
        command.setAttribute("endTime", run.end);
        command.setAttribute("size", double(QString::fromUtf8(text).size()));
    }
    return element;
}

void TimeCase::addEvent(const Ref<TimeEvent>& event)
{
    if (events_.empty())
        startTime_ = event->getStartTime();
    if (const auto* sheetEvent = dynamic_cast<GridEvent*>(event->getAssetEvent().get());
        sheetEvent && !viewsheetName_) {
        // The event's id is the sheet's name and a running number.
        const Text id = sheetEvent->getID();
        // Cut at the last hyphen, since the name may hold others: "Sales-East-3" gives
        // "Sales-East".
        viewsheetName_ = id.view().contains(u'-') ? Text(id.view().left(id.view().lastIndexOf(u'-'))) : id;
    }
    // A new record of the same asset event replaces the old one and moves to the end, so
    // getTimeEvent() has one match at most.
    std::erase_if(events_, [&](const Ref<TimeEvent>& known) {
        return known->getAssetEvent() == event->getAssetEvent();
    });
    events_.push_back(event);
}

Ref<TimeEvent> TimeCase::getTimeEvent(const AssetEvent* event) const
{
    for (const Ref<TimeEvent>& known : events_) {
        if (known->getAssetEvent() == event)
            return known;
    }
    return {};
}

bool TimeCase::isValid() const
{
    // A case without events is valid.
    return std::all_of(events_.begin(), events_.end(),
                       [](const Ref<TimeEvent>& event) { return event->isValid(); });
}

void TimeCase::validate()
{
    if (!caseName_)
        caseName_ = viewsheetName_;
    for (const Ref<TimeEvent>& event : events_)
        event->validate();
}

Xml TimeCase::writeXML(Xml parent) const
{
    Xml element = parent.append("TimeCase");
    element.setAttribute("caseName", caseName_);
    element.setAttribute("startTime", startTime_);
    element.setAttribute("endTime", endTime_);
    element.setAttribute("viewsheetName", viewsheetName_);
    for (const Ref<TimeEvent>& event : events_)
        event->writeXML(element);
    return element;
}

}  // namespace fl
