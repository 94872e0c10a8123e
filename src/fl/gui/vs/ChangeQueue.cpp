#include "fl/gui/vs/ChangeQueue.h"

#include "fl/control/RowChange.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/control/ws/event/CoreEvents.h"

namespace fl {

namespace {

// One that is sent again after the user's answer to a question has had its turn.
RowChange* changeOf(const Observer& observer)
{
    auto* change = as<RowChange>(observer.object());
    return change && !change->isOver() ? change : nullptr;
}

// The count of rows is what tells whether a change has arrived.
bool neverWaits(const Ref<AssetEvent>& event)
{
    return as<TouchAssetEvent>(event) || as<ContinueEvent>(event) || as<CancelEvent>(event) ||
           as<LoadTableLensCountEvent>(event);
}

}  // namespace

void ChangeQueue::add(const Text& sheet, const Ref<AssetEvent>& event, const Observer& observer)
{
    RowChange* change = changeOf(observer);
    if (const auto busy = waiting_.find(sheet); busy != waiting_.end() && !neverWaits(event)) {
        // A change names rows as they show now, so it goes before a sort or a filter that still waits. It
        // stays behind a click, which may save the form.
        std::deque<Waiting>& line = busy->second;
        auto place = line.end();
        while (change && place != line.begin() && !changeOf(place[-1].observer) &&
               !as<OnClickEvent>(place[-1].event))
            --place;
        line.insert(place, {event, observer});
        return;
    }

    if (change) {
        waiting_.try_emplace(sheet);
        const Text moved = change->movesRows() ? event->getText(u"name") : Text();
        change->whenOver({this, [=, this](bool gotThrough) { changeEnded(sheet, moved, gotThrough); }});
    }
    send_(event, observer);
}

void ChangeQueue::changeEnded(const Text& sheet, const Text& movedTable, bool gotThrough)
{
    const std::deque<Waiting> line = std::move(waiting_.extract(sheet).mapped());
    for (const auto& [event, observer] : line) {
        // The user has heard of the failure. What counted on the change would hit wrong rows, or save a form
        // without it.
        const bool namesItsRows = movedTable && changeOf(observer) && event->getText(u"name") == movedTable;
        if (gotThrough || !(namesItsRows || as<OnClickEvent>(event)))
            add(sheet, event, observer);
    }
}

}  // namespace fl
