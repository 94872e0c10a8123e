#include "fl/gui/vs/SheetChanges.h"

#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/control/ws/event/ColumnEvents.h"
#include "fl/control/ws/event/CoreEvents.h"
#include "fl/control/ws/event/DialogEvents.h"
#include "fl/control/ws/event/LoadTableDataEvent.h"
#include "fl/control/ws/event/TableDataEvents.h"
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/util/Texts.h"

namespace fl {

namespace {

bool contains(const std::vector<Text>& names, const Text& name)
{
    return std::ranges::find(names, name) != names.end();
}

// A name for what an event tells as a whole, such as the info of one object. Of several events with the same
// name only the last one counts. Most events have no such name.
Text wholeToldBy(const AssetEvent& event)
{
    if (const auto info = event.getObject(u"info").object<VSAssemblyInfo>())
        return u"info " + info->getAbsoluteName();
    if (as<const ApplySelectionListEvent>(&event) || as<const SetInputObjectValueEvent>(&event))
        return Text::fromUtf8(event.classInfo().bareName()) + u" " +
               Tool::arrayToString(make<ListObject<Text>>(as<const ViewsheetEvent>(&event)->changedObjects()),
                                   u"/");
    const auto format = event.getObject(u"format").object<VSCompositeFormat>();
    if (as<const ChangeFormatEvent>(&event) && format && !event.getText(u"messageFormat") &&
        !event.getFlag(u"clearMessageFormat")) {
        const auto path = event.getObject(u"dataPath").object<TableDataPath>();
        return u"format " + event.getText(u"names") + u" " +
               (path ? Text(QString::fromUtf8(path->writeXML(Xml("path")).write())) : Text(u""));
    }
    return {};
}

// Whether an event stores the sheet as the server knows it at that moment.
bool keepsSheet(const AssetEvent& event)
{
    return as<const SaveViewsheetEvent>(&event) || as<const SaveWorksheetEvent>(&event) ||
           as<const EditBookmarkEvent>(&event);
}

template <class... Events>
bool isOneOf(const AssetEvent& event)
{
    return (as<const Events>(&event) || ...);
}

// Whether an event of a worksheet may change which cell of a table stands where.
bool movesCells(const AssetEvent& event)
{
    return isOneOf<SortColumnEvent, EditSortInfoOverEvent, SetColumnVisibleEvent, SetColumnIndexEvent,
                   DragColumnsEvent, InsertColumnsEvent, DeleteColumnEvent, InsertDataEvent, DeleteDataEvent,
                   ImportCSVOverEvent, UndoEvent, RedoEvent>(event);
}

// Whether an event goes out at once. The row count is among them, since it tells whether a change has
// arrived, and so are the rows of a worksheet's table, whose name a change that waits may take away.
bool neverWaits(const AssetEvent& event)
{
    return isOneOf<TouchAssetEvent, ContinueEvent, CancelEvent, LoadTableLensCountEvent, LoadTableDataEvent,
                   LoadTableDataCountEvent>(event);
}

}  // namespace

bool SheetChanges::isChange(const AssetEvent& event)
{
    return as<const GridEvent>(&event) && !dynamic_cast<const QueryEvent*>(&event);
}

// ---- Sending.

void SheetChanges::add(const Ref<AssetEvent>& event, const Observer& observer)
{
    // An event that follows from the answer to an earlier one, such as the user's reply to a question, takes
    // the place of that one.
    if (const Change* change = find(observer))
        return sendNow(event, observer, change->number);
    if (!isChange(*event) && (neverWaits(*event) || !isBlocked()))
        return sendNow(event, observer, ++lastNumber_);
    put(event, observer);
    if (!tryLostAgain())
        sendWaiting();
}

bool SheetChanges::tryLostAgain()
{
    if (!hasLost() || (sheet_.isUserAsked && sheet_.isUserAsked()))
        return false;
    sendLostAgain();
    return true;
}

void SheetChanges::put(const Ref<AssetEvent>& event, const Observer& observer)
{
    Change change = {.number = ++lastNumber_, .event = event, .observer = observer};
    if (isChange(*event)) {
        const bool isRepeatable = !sheet_.isDesigned || !sheet_.isDesigned() ||
                                  (!as<WorksheetEvent>(event) && (wholeToldBy(*event) || keepsSheet(*event)));
        const Ref<Outcome> outcome = as<Outcome>(observer.object()) ? Ref(as<Outcome>(observer.object()))
                                     : isRepeatable ? make<Outcome>(Callback<bool>(), observer)
                                                    : make<SoleChange>(Callback<bool>(), observer);
        outcome->whenOver(
            {this, [this, number = change.number](bool through) { outcomeKnown(number, through); }});
        change.outcome = outcome;
        change.observer = outcome;
        if (const auto* sheetEvent = as<ViewsheetEvent>(event))
            change.objects = sheetEvent->changedObjects();
    }
    change.goesAlone = bool(as<SoleChange>(change.observer.object()));
    if (const auto* rows = as<RowChange>(observer.object())) {
        change.usesRowNumbers = true;
        change.movedTable = rows->movesRows() ? event->getText(u"name") : Text();
    }
    for (const Text& object : change.objects)
        latest_[object].changed = change.number;
    if (change.outcome && !wholeToldBy(*event))
        lastOther_ = change.number;

    // A change names rows by their present numbers, so it goes before a sort or a filter that still waits. It
    // stays behind a click, which may save the form.
    auto place = std::ranges::find(changes_, place_, &Change::number);
    while (change.usesRowNumbers && place != changes_.begin() && place[-1].state == State::waiting &&
           !place[-1].goesAlone && !as<OnClickEvent>(place[-1].event))
        --place;
    changes_.insert(place, std::move(change));
    tellAwaited();
}

void SheetChanges::sendNow(const Ref<AssetEvent>& event, const Observer& observer, int number)
{
    std::erase_if(sent_, [&](const Sent& sent) { return !sent.event || sent.event == event.get(); });
    sent_.push_back({event, number, isChange(*event), ++lastSent_});
    sheet_.send(event, observer);
}

void SheetChanges::sendWaiting()
{
    while (!isBlocked()) {
        const auto next = nextToGo();
        if (next == changes_.end() || !mayGo(*next))
            return;
        const Ref<AssetEvent> event = next->event;
        const Observer observer = std::exchange(next->observer, {});
        const int number = next->number;
        if (next->outcome && isSuperseded(*next)) {
            // It was lost, and ends as soon as nobody here holds its observer any more.
            next->state = State::underWay;
            next->outcome->setAnswered(true);
            restoreOrder(*next);
            continue;
        }
        if (next->outcome) {
            next->state = State::underWay;
            next->sent = lastSent_ + 1;
            if (auto* sole = as<SoleChange>(observer.object());
                sole && !sole->hasCheck() && !next->usesRowNumbers) {
                sole->setFormerCheck(std::exchange(openCheck_, {}));
                sole->setCheck(sheet_.check(*event));
            }
            if (const Text whole = wholeToldBy(*event))
                told_[whole] = {number, event};
        } else {
            changes_.erase(next);
        }
        tellAwaited();
        sendNow(event, observer, number);
    }
}

// Finds the next event that may go out. A place that is kept for a lost change holds up later changes, but no
// queries.
SheetChanges::Changes::iterator SheetChanges::nextToGo()
{
    bool isKept = false;
    return std::ranges::find_if(changes_, [&](const Change& change) {
        isKept |= change.state == State::kept;
        return change.state == State::waiting && !(isKept && change.outcome);
    });
}

bool SheetChanges::mayGo(const Change& change) const
{
    const bool waitsForAll = keepsSheet(*change.event) || (change.goesAlone && !change.usesRowNumbers);
    if (waitsForAll && std::ranges::find(changes_, State::underWay, &Change::state) != changes_.end())
        return false;
    return !movesRows(change) || !sheet_.isRowBeingEdited || !sheet_.isRowBeingEdited();
}

bool SheetChanges::isBlocked() const
{
    return std::ranges::any_of(changes_, [](const Change& change) {
        return change.state == State::lost || (change.state == State::underWay && change.goesAlone);
    });
}

SheetChanges::Change* SheetChanges::find(const Observer& observer)
{
    const auto* outcome = as<Outcome>(observer.object());
    const auto place = std::ranges::find_if(changes_, [&](const Change& change) {
        return outcome && change.state == State::underWay && change.outcome == outcome;
    });
    return place == changes_.end() ? nullptr : &*place;
}

bool SheetChanges::mayTryAgain(const AssetEvent& event)
{
    const auto own =
        std::ranges::find(changes_, &event, [](const Change& change) { return change.event.get(); });
    if (own != changes_.end() && isSuperseded(*own)) {
        restoreOrder(*own);
        return false;
    }
    for (Sent& sent : sent_) {
        if (sent.event == &event)
            sent.order = ++lastSent_;
    }
    return true;
}

bool SheetChanges::isSuperseded(const Change& change) const
{
    const auto last = told_.find(wholeToldBy(*change.event));
    return last != told_.end() && last->second.number > change.number;
}

// Requests use several connections, and a server may take them up in another order. While a sheet is
// designed, each event makes an undo point, so none is sent twice.
void SheetChanges::restoreOrder(const Change& late)
{
    const auto last = late.event ? told_.find(wholeToldBy(*late.event)) : told_.end();
    if (last == told_.end() || (sheet_.isDesigned && sheet_.isDesigned()))
        return;
    const int number = last->second.number;
    const auto isLatest = [&](const Text& object) { return latest_[object].changed == number; };
    const bool isOver = std::ranges::find(changes_, number, &Change::number) == changes_.end();
    if (isOver && number > std::max(late.number, lastOther_) && std::ranges::all_of(late.objects, isLatest))
        put(Ref(last->second.event), {});
}

// ---- Changes that hang on a question.

Ref<SheetChanges::Place> SheetChanges::keepPlace(const Text& object, bool mayMoveRows)
{
    changes_.push_back(
        {.number = ++lastNumber_, .objects = {object}, .goesAlone = !mayMoveRows, .state = State::kept});
    latest_[object].changed = lastNumber_;
    tellAwaited();
    return make<Place>(*this, lastNumber_);
}

bool SheetChanges::hangsOnQuestion(const Text& object) const
{
    return std::ranges::any_of(changes_, [&](const Change& change) {
        return change.state == State::kept && contains(change.objects, object);
    });
}

// The next change counts from what the one before it has left.
void SheetChanges::runInTurn(int number, const Callback<>& change)
{
    const auto own = std::ranges::find(changes_, number, &Change::number);
    if (own != changes_.end() && !isFirstKept(*own)) {
        own->held = change;
        return;
    }
    place_ = number;
    platform::guarded(change);
    place_ = 0;
}

bool SheetChanges::isFirstKept(const Change& change) const
{
    const auto first = std::ranges::find_if(changes_, [&](const Change& other) {
        return other.state == State::kept && other.objects == change.objects;
    });
    return first == changes_.end() || first->number == change.number;
}

void SheetChanges::placeFreed(int number)
{
    std::erase_if(changes_, [number](const Change& change) { return change.number == number; });
    const auto next = std::ranges::find_if(
        changes_, [this](const Change& change) { return change.held && isFirstKept(change); });
    if (next != changes_.end())
        runInTurn(next->number, std::exchange(next->held, {}));
    tellAwaited();
    settle();
}

SheetChanges::Place::~Place()
{
    if (changes_)
        changes_->placeFreed(number_);
}

void SheetChanges::Place::run(const Callback<>& change) const
{
    if (const Ref<SheetChanges> changes = changes_.lock())
        changes->runInTurn(number_, change);
    else
        change();
}

// ---- Changes without an answer.

bool SheetChanges::keepLost(const Ref<AssetEvent>& event, const Observer& observer)
{
    Change* change = find(observer);
    if (!change && as<CheckFormDataEvent>(event))
        change = &changes_.emplace_back(Change{.number = ++lastNumber_});
    if (!change)
        return false;
    change->event = event;
    change->observer = observer;
    change->state = State::lost;
    return true;
}

bool SheetChanges::hasLost() const
{
    return std::ranges::find(changes_, State::lost, &Change::state) != changes_.end();
}

void SheetChanges::sendLostAgain()
{
    for (Change& change : changes_) {
        if (change.state == State::lost)
            change.state = State::waiting;
    }
    sendWaiting();
}

void SheetChanges::giveUpLost()
{
    while (hasLost()) {
        const auto lost = std::ranges::find(changes_, State::lost, &Change::state);
        if (const auto* sole = as<SoleChange>(lost->observer.object());
            sole && as<WorksheetEvent>(lost->event))
            openCheck_ = sole->openCheck();
        end(lost, false);
    }
}

// ---- Their end.

void SheetChanges::outcomeKnown(int number, bool gotThrough)
{
    if (const auto place = std::ranges::find(changes_, number, &Change::number); place != changes_.end())
        end(place, gotThrough);
}

void SheetChanges::end(Changes::iterator place, bool gotThrough)
{
    const Change change = std::move(*place);
    changes_.erase(place);

    // Each answer shows the sheet as it was when it was made. One that arrives after a later one may
    // therefore show too little.
    isStale_ = isStale_ || !gotThrough || change.sent < lastOver_;
    lastOver_ = std::max(lastOver_, change.sent);
    if (change.usesRowNumbers || movesRows(change))
        rowsMovedAt_ = lastSent_;
    for (const Text& object : change.objects)
        latest_[object].settledAt = lastSent_;
    if (!gotThrough) {
        hasFailed_ = true;
        std::erase_if(told_, [&](const auto& told) { return told.second.number == change.number; });
        mayHaveMovedRows(change);
        endDependents(change);
        std::vector<Text> objects = change.objects;
        std::erase_if(objects, [this](const Text& object) { return isUnderWay(object); });
        sheet_.takeBack(objects);
    }
    tellAwaited();
    sendWaiting();
    settle();
}

// Drops the changes behind a failed one that would now hit the wrong rows, or save a form without it. The
// user has already been told of the failure.
void SheetChanges::endDependents(const Change& failed)
{
    const auto countsOnIt = [&](const Change& later) {
        const bool namesItsRows =
            failed.movedTable && later.usesRowNumbers && later.event->getText(u"name") == failed.movedTable;
        return later.state == State::waiting && failed.usesRowNumbers &&
               (namesItsRows || as<OnClickEvent>(later.event));
    };
    // All are held back first, since the end of one sends what waits behind it.
    std::vector<int> dependents;
    for (Change& later : changes_) {
        if (countsOnIt(later)) {
            later.state = State::lost;
            dependents.push_back(later.number);
        }
    }
    for (const int number : dependents)
        outcomeKnown(number, false);
}

void SheetChanges::settle()
{
    sendWaiting();
    if (isUnderWay())
        return;
    told_.clear();
    if (std::exchange(isStale_, false) || !withheld_.empty()) {
        withheld_.clear();
        sheet_.refresh();
    }
    const bool allGotThrough = !std::exchange(hasFailed_, false);
    for (const Callback<bool>& settled : std::exchange(settled_, {}))
        settled(allGotThrough);
}

// ---- What is under way.

bool SheetChanges::isUnderWay() const
{
    return std::ranges::any_of(
        changes_, [](const Change& change) { return change.outcome || change.state == State::kept; });
}

bool SheetChanges::isUnderWay(const Text& object) const
{
    return std::ranges::any_of(changes_,
                               [&](const Change& change) { return contains(change.objects, object); });
}

bool SheetChanges::isWorkUnderWay() const
{
    return std::ranges::any_of(
        changes_, [](const Change& change) { return change.outcome && change.event->isUserEvent(); });
}

bool SheetChanges::awaitsRows() const
{
    // A change of a row still goes before a sort that waits, but stays behind a click. One of a worksheet's
    // cell would stay behind the sort.
    return rowsUnknownSince_ > 0 || std::ranges::any_of(changes_, [](const Change& change) {
               return (change.state == State::kept && !change.goesAlone) ||
                      (movesRows(change) &&
                       (change.state != State::waiting || as<OnClickEvent>(change.event) ||
                        as<WorksheetEvent>(change.event)));
           });
}

bool SheetChanges::awaitsUndo() const
{
    return std::ranges::any_of(changes_, [](const Change& change) {
        return change.event && isOneOf<VSUndoEvent, VSRedoEvent>(*change.event);
    });
}

// A worksheet has no refresh that would bring its rows. There, a check finds out what has arrived.
void SheetChanges::mayHaveMovedRows(const Change& change)
{
    if (movesRows(change) && !as<WorksheetEvent>(change.event))
        rowsUnknownSince_ = lastSent_;
}

bool SheetChanges::movesRows(const Change& change)
{
    if (!change.event || !isChange(*change.event))
        return false;
    return as<WorksheetEvent>(change.event) ? movesCells(*change.event)
                                            : !change.goesAlone && change.event->isDataEvent();
}

void SheetChanges::tellAwaited()
{
    const bool rows = awaitsRows(), undo = awaitsUndo();
    const bool hasChanged = rows != awaitsRows_ || undo != awaitsUndo_;
    awaitsRows_ = rows;
    awaitsUndo_ = undo;
    if (hasChanged)
        sheet_.rowsAwaited(rows);
}

void SheetChanges::whenSettled(Callback<bool> settled)
{
    if (!isUnderWay())
        return settled(true);
    hasFailed_ = false;
    settled_.push_back(std::move(settled));
}

// ---- The screen.

void SheetChanges::beginAnswer(const AssetEvent& event, bool wasRepeated)
{
    const auto sent = std::ranges::find_if(sent_, [&](const Sent& known) { return known.event == &event; });
    answered_ = sent == sent_.end() ? Sent{{}, ++lastNumber_, false, ++lastSent_} : *sent;
    const auto change = std::ranges::find(changes_, answered_.number, &Change::number);
    // Of a change that was made twice, the answer tells only what the second time has changed.
    if (wasRepeated && change != changes_.end()) {
        isStale_ = true;
        mayHaveMovedRows(*change);
    }
    if (change != changes_.end())
        restoreOrder(*change);
}

void SheetChanges::endAnswer(const AssetEvent& event)
{
    const Sent answered = std::exchange(answered_, {});
    if (as<const VSRefreshEvent>(&event) && answered.order > rowsUnknownSince_)
        rowsUnknownSince_ = 0;
    tellAwaited();
    settle();
}

bool SheetChanges::acceptRows(const Text& table)
{
    int& last = latest_[table].rows;
    // The rows that show already have the inserts and deletes that are on their way.
    const bool isMoving = std::ranges::find(changes_, table, &Change::movedTable) != changes_.end();
    const bool areOlder = answered_.isChange
                              ? answered_.order < last
                              : answered_.order > 0 && (isMoving || answered_.order <= rowsMovedAt_);
    if (areOlder) {
        isStale_ = true;
        rowsUnknownSince_ = lastSent_;
    } else if (answered_.isChange) {
        last = answered_.order;
    }
    return !areOlder;
}

bool SheetChanges::acceptInfo(const Text& object, bool isBeingEdited)
{
    const int number = answered_.number ? answered_.number : ++lastNumber_;
    const bool answersChange = std::ranges::find(changes_, number, &Change::number) != changes_.end();
    const bool isChanging =
        isBeingEdited || std::ranges::any_of(changes_, [&](const Change& change) {
            return contains(change.objects, object) &&
                   (!answersChange || change.number > number || change.state == State::kept);
        });
    Latest& latest = latest_[object];
    const bool mayBeOlder = !answered_.isChange && answered_.order > 0 && answered_.order <= latest.settledAt;
    if (!isChanging && !mayBeOlder && number >= std::max(latest.changed, latest.shown)) {
        latest.shown = number;
        std::erase(withheld_, object);
        return true;
    }
    // An info that isn't taken now is asked for again later. That includes one that seems older than what
    // shows, since a change may have gone out after a query that was made later.
    if (!contains(withheld_, object))
        withheld_.push_back(object);
    return false;
}

}  // namespace fl
