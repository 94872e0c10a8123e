#include "fl/gui/vs/ChangeQueue.h"

#include "fl/control/Outcome.h"
#include "fl/control/vs/event/SheetEvents.h"

#include <algorithm>
#include <functional>

namespace fl {

bool ChangeQueue::Change::concerns(const Text& object) const
{
    return std::ranges::find(objects, object) != objects.end();
}

bool ChangeQueue::Change::replacesState() const
{
    return event->replacesState() && (state != State::waiting || !as<VSRefreshEvent>(event));
}

void ChangeQueue::add(Change change, std::optional<std::size_t>& place)
{
    if (!place && change.event->whole())
        dropWhole(change.event->whole());
    Place at =
        place ? changes_.begin() + std::ptrdiff_t(std::min((*place)++, changes_.size())) : changes_.end();
    // One that names rows does so by their present numbers. Whatever may move them has waited for the user to
    // end this, unless he had agreed to it before. The layout for a new size comes last.
    const auto goesBehind = [&](const Change& waiting) {
        return (change.event->namesRows() && waiting.bringsRows() && !waiting.isAgreed) ||
               (as<VSRefreshEvent>(waiting.event) && !as<VSRefreshEvent>(change.event));
    };
    while (at > firstWaiting() && goesBehind(at[-1]))
        --at;
    changes_.insert(at, std::move(change));
}

void ChangeQueue::dropWhole(const Text& whole)
{
    for (Place place = changes_.end(); place > firstWaiting() && place[-1].event->whole(); --place) {
        if (place[-1].event->whole() != whole)
            continue;
        const Change dropped = takeAt(place - 1);
        as<Outcome>(dropped.observer.object())->setAnswered(true);
        return;
    }
}

ChangeQueue::Change ChangeQueue::takeAt(Place place)
{
    Change taken = std::move(*place);
    changes_.erase(place);
    return taken;
}

ChangeQueue::Change ChangeQueue::takeFirst()
{
    return takeAt(changes_.begin());
}

std::optional<ChangeQueue::Change> ChangeQueue::take(const GridEvent& event)
{
    const Place place = std::find_if(firstWaiting(), changes_.end(),
                                     [&](const Change& change) { return change.event.get() == &event; });
    return place == changes_.end() ? std::nullopt : std::optional(takeAt(place));
}

std::vector<ChangeQueue::Change> ChangeQueue::takeDependents(const Change& failed)
{
    const auto countsOnIt = [&](const Change& later) {
        // An undo would take back the change before. What else brings another state names it, and can be
        // repeated, or names its object.
        const bool isUndo =
            later.event->replacesState() && !later.event->isRepeatable() && later.objects.empty();
        return later.event->keepsSheet() || (isUndo && failed.event->leavesPoint()) ||
               (failed.event->movesRows() && failed.event->namesRows() && later.event->namesRows() &&
                later.objects == failed.objects);
    };
    const Place place = std::stable_partition(firstWaiting(), changes_.end(), std::not_fn(countsOnIt));
    std::vector<Change> dependents(std::make_move_iterator(place), std::make_move_iterator(changes_.end()));
    changes_.erase(place, changes_.end());
    return dependents;
}

}  // namespace fl
