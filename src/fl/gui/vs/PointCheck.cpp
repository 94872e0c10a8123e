/*
 * Compares the undo points a sheet had before a change with those it has after a question to the
 * server, and concludes from them whether the change was made. The object must be created before
 * the change goes out, since its constructor records the first points. `run` then sends a refresh
 * and reads the points again when the answer is in. For a viewsheet, moved points settle it; for a
 * worksheet, undo or redo steps follow one by one until the old position is reached.
 */
#include "fl/gui/vs/PointCheck.h"

#include "fl/ZandleConstants.h"
#include "fl/control/Outcome.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/RedoUndoManager.h"
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/gui/vs/ExploreViewContext.h"
#include "fl/gui/vs/util/AnswerObserver.h"

namespace fl {

// `before_` is filled by `points()`, which needs `context_` and `sheet_`. They must stay declared
// ahead of it.
PointCheck::PointCheck(ExploreViewContext& context, const Text& sheet, const GridEvent& change, bool tells)
    : context_(&context),
      sheet_(sheet),
      before_(points()),
      tells_(tells),
      isWorksheet_(as<const WorksheetEvent>(&change)),
      isFromOtherSheet_(change.getFlag(u"cut") && change.getText(u"sourceID") != change.getText(u"__ID__"))
{}

std::optional<PointCheck::Points> PointCheck::points() const
{
    const IRef<GridContext> sheet = context_ ? context_->getContext(sheet_) : nullptr;
    const Ref<RedoUndoManager> known = sheet ? sheet->getRedoUndoManager() : nullptr;
    if (!known)
        return {};
    // One that was just opened has its first, though nobody has said so.
    return Points{std::max(known->getUndoCount(), 1), std::max(known->getCurrent(), 0),
                  known->getUndoCount() > 0};
}

void PointCheck::ask(const Ref<GridEvent>& event, const Callback<std::optional<Points>>& told)
{
    if (!context_)
        return told({});
    event->setID(sheet_);
    question_ = event;
    // The callback holds a reference to this object, so it outlives the wait.
    context_->sendNow(
        event, make<Outcome>(Callback<bool>([self = Ref(this), told](bool isAnswered) {
                                 told(isAnswered ? self->points() : std::nullopt);
                             }),
                             make<AnswerObserver>(ZandleConstants::LEVEL_MESSAGE,
                                                  Callback<const Value&>(this, [this](const Value& level) {
                                                      isRefused_ |= level == Value(ZandleConstants::ERROR);
                                                  }))));
}

void PointCheck::run(const Callback<Found>& found)
{
    const auto question =
        isWorksheet_ ? Ref<GridEvent>(make<RefreshDateRangeEvent>()) : VSRefreshEvent::ofUser();
    ask(question, [self = Ref(this), found](std::optional<Points> now) {
        // No points to compare: an error from the server gives `untold`, silence gives `unknown`.
        if (!now || !self->before_)
            return found(self->isRefused_ ? Found::untold : Found::unknown);
        // Unmoved points prove something only if the change would have added one and the server
        // has reported any.
        if (now == self->before_)
            return found(self->tells_ && now->isTold ? Found::notMade : Found::untold);
        self->isWorksheet_ ? self->takeBack(*now, found) : found(Found::made);
    });
}

void PointCheck::takeBack(Points now, const Callback<Found>& found)
{
    const auto step = [](bool forward) {
        return forward ? Ref<GridEvent>(make<RedoEvent>()) : Ref<GridEvent>(make<UndoEvent>());
    };
    if (now.current == before_->current) {
        if (!isFromOtherSheet_)
            return found(Found::notMade);
        // Undoing doesn't restore the other sheet, so the change is redone and counts as made.
        return ask(step(true),
                   [found](std::optional<Points> last) { found(last ? Found::made : Found::unknown); });
    }
    // From position 3 with 2 before, one undo leads to 2 and the next call ends there. A step that
    // moves nothing ends the search, which would otherwise go on forever.
    ask(step(now.current < before_->current), [self = Ref(this), now, found](std::optional<Points> next) {
        // Some steps lead nowhere.
        next&& next != now ? self->takeBack(*next, found) : found(Found::unknown);
    });
}

}  // namespace fl
