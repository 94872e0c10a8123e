#include "fl/gui/vs/SheetChanges.h"

#include "fl/ZandleConstants.h"
#include "fl/control/Outcome.h"
#include "fl/control/TimerContext.h"
#include "fl/control/XMLWebHandler.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/gui/vs/ExploreViewContext.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/gui/vs/util/UnappliedWork.h"
#include "fl/widget/window/AlertManager.h"

namespace fl {

using Found = PointCheck::Found;

namespace {

// Whether a question behind the last change asks for the same dialog of a worksheet.
bool isAsked(const std::deque<ChangeQueue::Change>& changes, const GridEvent& event)
{
    const auto text = [](const GridEvent& each) { return each.writeXML(Xml("event")).write(); };
    const auto isQuery = [](const auto& waiting) { return waiting.event->isQuery(); };
    const auto asksTheSame = [&](const auto& waiting) { return text(*waiting.event) == text(event); };
    return as<const WorksheetEvent>(&event) &&
           std::any_of(changes.rbegin(), std::find_if_not(changes.rbegin(), changes.rend(), isQuery),
                       asksTheSame);
}

}  // namespace

SheetChanges::SheetChanges(ExploreViewContext& context, const Text& sheet)
    : context_(&context), sheet_(sheet), rows_(make<RowsWait>(*this))
{}

EVPane* SheetChanges::pane() const
{
    return context_ ? EVPane::of(context_->getContext(sheet_).get()) : nullptr;
}

// ---- Sending.

bool SheetChanges::isFirst(const Observer& observer) const
{
    return !changes_.isEmpty() && observer && changes_.first().outcome == observer.object().get();
}

void SheetChanges::add(const Ref<AssetEvent>& event, const Observer& observer)
{
    if (isFirst(observer)) {
        // The server goes on with the first change, or the user has confirmed it.
        changes_.first().sent = event;
        changes_.first().observer = observer;
        return send();
    }
    const Ref<GridEvent> change = as<GridEvent>(event);
    if (!change->goesInTurn())
        return context_->sendNow(event, observer);
    change->setReportID(context_->getReportID());
    // A button that is pressed again before its dialog has come opens no second one.
    if (!observer && isAsked(changes_.all(), *change)) {
        TimerContext::getTimerContext().endEvent(event.get());
        return tryLostAgain();
    }
    // What the user did before may still wait for its delay.
    if (change->keepsSheet() || change->replacesState())
        VSUtil::askWaitingChecks();
    const bool isOfSheet = change->keepsSheet() && change->changedObjects().empty();
    const bool mayWait = isOfSheet || (change->replacesState() && !as<VSRefreshEvent>(change));
    if (!mayWait || !rows_->keep(change, {this, [=, this] { add(event, observer); }}))
        put(change, observer);
    tryLostAgain();
    settle();
}

void SheetChanges::put(const Ref<GridEvent>& event, const Observer& observer)
{
    moves_ += event->movesRows() || event->replacesState();
    const Ref<Outcome> outcome = as<Outcome>(observer.object()) ? Ref(as<Outcome>(observer.object()))
                                                                : make<Outcome>(Callback<bool>(), observer);
    // What the user does next changes the info of the object, but not what this edit was.
    if (const auto info = event->getObject(u"info").object<VSAssemblyInfo>())
        event->putObject(u"info", info->clone());
    outcome->whenOver({this, [this, event, own = outcome.get()](bool gotThrough) {
                           TimerContext::getTimerContext().endEvent(event.get());
                           ended(own, gotThrough);
                       }});
    changes_.add({.event = event,
                  .sent = event,
                  .observer = outcome,
                  .objects = event->changedObjects(),
                  .outcome = outcome.get(),
                  .isAgreed = place_.has_value()},
                 place_);
}

void SheetChanges::sendNext()
{
    if (!changes_.isFirst(State::waiting))
        return;
    EVPane* sheet = pane();
    if (sheet && changes_.first().event->namesRows() && (isStale_ || refresh_))
        return askForAll();
    if (changes_.first().bringsRows() && sheet && sheet->isRowBeingEdited())
        return sheet->followEdit();
    if (!openCheck_)
        return send();
    changes_.first().state = State::checked;
    openCheck_->run({this, [this](Found found) {
                         if (found != Found::unknown)
                             openCheck_.reset();
                         checked(found == Found::unknown ? found : Found::notMade);
                     }});
}

void SheetChanges::send()
{
    Change& change = changes_.first();
    change.state = State::underWay;
    check_ = make<PointCheck>(*context_.get(), sheet_, *change.event,
                              change.event->leavesPoint() && doPointsTell_);
    const Ref<AssetEvent> event = change.sent;
    const Observer observer = std::exchange(change.observer, {});
    tellAwaited();
    context_->sendNow(event, observer);
}

Callback<> SheetChanges::inTurn(const Callback<>& change)
{
    const Ref<Outcome> turn = answer_ == Answer::ofChange ? changes_.first().outcome : nullptr;
    return [self = Ref(this), turn, change] { self->goOn(change); };
}

void SheetChanges::goOn(const Callback<>& change)
{
    const auto before = std::exchange(place_, place_.value_or(1));
    platform::guarded(change);
    if (!before)
        place_.reset();
}

// ---- Changes without an answer.

bool SheetChanges::lost(const Ref<AssetEvent>& event, const Observer& observer, bool hadArrived)
{
    if (isOwnRefresh(*event)) {
        refresh_ = nullptr;
        isStale_ = true;
        // A save or an export may wait for what it brings.
        if ((rows_->hasBehind() || !settled_.empty()) && changes_.isEmpty())
            put(as<GridEvent>(event), {});
        if (changes_.isFirst(State::waiting))
            ask();
        return true;
    }
    // After a check that got no answer, the user is asked.
    if (!isFirst(observer))
        return changes_.isFirst(State::checked);
    if (!context_->getContext(sheet_) && !hasWork()) {
        giveUp();
        return true;
    }
    Change& change = changes_.first();
    change.observer = observer;
    version_ += hadArrived;
    change.mayBeMade |= hadArrived;
    // What follows a mark has changed with the answer that got lost, and isn't told again.
    isStale_ |= hadArrived && (!change.event->isQuery() || change.event->whole());
    change.state = State::lost;
    if (hadArrived && ++change.losses < XMLWebHandler::RETRY_LIMIT)
        tryAgain();
    else
        ask();
    return true;
}

// A change is made once. One that tells a whole may be told again.
void SheetChanges::tryAgain()
{
    if (!changes_.first().mayBeMade || changes_.first().sent->isRepeatable())
        return send();
    changes_.first().state = State::checked;
    check_->run({this, &SheetChanges::checked});
}

void SheetChanges::checked(Found found)
{
    if (!changes_.isFirst(State::checked))
        return;
    if (found == Found::unknown)
        return ask();
    if (found == Found::notMade) {
        changes_.first().mayBeMade = false;
        // What names rows goes on with its record, since somebody else may have moved them.
        changes_.first().state = State::waiting;
        return sendNext();
    }
    const Observer observer = std::exchange(changes_.first().observer, {});
    if (found == Found::untold)
        return context_->showUnconfirmed();
    as<Outcome>(observer.object())->setAnswered(true);
    // A dialog may wait for this.
    observer->notify(ZandleConstants::LEVEL_MESSAGE, ZandleConstants::OK);
}

void SheetChanges::ask()
{
    changes_.first().state = State::lost;
    context_->askToSendLost();
}

void SheetChanges::sendLostAgain()
{
    if (!hasLost())
        return;
    changes_.first().losses = 0;
    if (changes_.first().mayBeMade)
        return tryAgain();
    changes_.first().state = State::waiting;
    sendNext();
}

void SheetChanges::tryLostAgain()
{
    if (!context_->isUserAskedAboutLost())
        sendLostAgain();
}

void SheetChanges::giveUp()
{
    if (!changes_.isEmpty() && changes_.first().mayBeMade && as<WorksheetEvent>(changes_.first().event))
        openCheck_ = check_;
    const std::deque<Change> dropped = changes_.takeAll();
    rows_->dropBehind();
    failedFor_ = settled_.size();
    isStale_ = true;
    refresh_ = nullptr;
    for (const Change& change : dropped)
        takeBack(change.objects);
    tellAwaited();
    tellSettled();
}

bool SheetChanges::withdraw(const GridEvent& change)
{
    // Their observers may ask for something when they end.
    const std::optional<Change> withdrawn = changes_.take(change);
    if (!withdrawn)
        return false;
    failedFor_ = settled_.size();
    const std::vector<Change> dropped = takeDependents(*withdrawn);
    return true;
}

// ---- Their end.

void SheetChanges::ended(const Outcome* outcome, bool gotThrough)
{
    // One that was replaced or given up has left before.
    if (changes_.isEmpty() || changes_.first().outcome != outcome)
        return;
    const Change change = changes_.takeFirst();
    for (const Text& object : change.objects)
        changed_[object] = version_;
    if (change.event->replacesState())
        replaced_ = version_;
    if (!gotThrough)
        failedFor_ = settled_.size();
    if (gotThrough && change.event->leavesPoint())
        doPointsTell_ = check_->haveMoved();
    if (!gotThrough && !change.event->isQuery()) {
        const std::vector<Change> dropped = takeDependents(change);
        takeBack(change.objects);
    }
    settle();
}

// What counted on a change that failed. The user is told of that, but can't know that a click waited for it.
std::vector<ChangeQueue::Change> SheetChanges::takeDependents(const Change& failed)
{
    isStale_ = true;
    rows_->dropBehind();
    std::vector<Change> dropped = changes_.takeDependents(failed);
    for (const Change& each : dropped)
        VSUtil::tellNotSent(*each.event, pane());
    return dropped;
}

void SheetChanges::takeBack(std::vector<Text> objects)
{
    std::erase_if(objects, [this](const Text& object) { return isUnderWay(object); });
    if (EVPane* sheet = pane())
        sheet->takeBack(objects);
}

void SheetChanges::settle()
{
    tellAwaited();
    sendNext();
    if (!changes_.isEmpty())
        return;
    if (isStale_ || !withheld_.empty())
        askForAll();
    if (rows_->isEmpty())
        tellSettled();
}

void SheetChanges::askForAll()
{
    if (refresh_)
        return;
    EVPane* sheet = pane();
    // Changes that wait for the rows wait for nobody who types elsewhere.
    if (sheet && (changes_.isEmpty() ? sheet->isBeingEdited() : sheet->isRowBeingEdited()))
        return sheet->followEdit();
    isStale_ = false;
    withheld_.clear();
    // Nothing asks for a worksheet anew.
    if (!sheet)
        return tellAwaited();
    const Ref<VSRefreshEvent> event = VSRefreshEvent::ofUser();
    refresh_ = event;
    tellAwaited();
    sheet->fireAssetEvent(event);
}

// ---- What is under way.

bool SheetChanges::hasWork() const
{
    return rows_->hasBehind() || std::ranges::any_of(changes_.all(), [](const Change& change) {
               const bool isChoice = change.event->whole() && !as<SetInputObjectValueEvent>(change.event);
               return !isChoice && !as<VSRefreshEvent>(change.event);
           });
}

bool SheetChanges::isUnderWay(const Text& object) const
{
    return std::ranges::any_of(changes_.all(), [&](const Change& change) {
        const bool isAnswered = answer_ == Answer::ofChange && &change == &changes_.first();
        return !isAnswered && change.concerns(object);
    });
}

bool SheetChanges::awaitsRows() const
{
    const EVPane* sheet = pane();
    const auto isAwaited = [](const Change& change) { return change.bringsRows() || change.replacesState(); };
    return isStale_ || refresh_ ||
           (std::ranges::any_of(changes_.all(), isAwaited) && !(sheet && sheet->isRowBeingEdited()));
}

bool SheetChanges::mayRowsFollow(const Text& marked) const
{
    return std::ranges::any_of(changes_.all(), [&](const Change& change) {
        const auto* flyover = as<GetTipViewEvent>(change.event);
        return flyover ? flyover->getText(u"objName") != marked : bool(as<CheckFormDataEvent>(change.event));
    });
}

bool SheetChanges::awaitsState() const
{
    return rows_->hasUndo() || std::ranges::any_of(changes_.all(), &Change::replacesState);
}

void SheetChanges::tellAwaited()
{
    const std::pair<bool, bool> awaited = {awaitsRows(), awaitsState()};
    if (!awaited.first)
        rows_->tellKnown();
    if (std::exchange(awaited_, awaited) == awaited)
        return;
    if (EVPane* sheet = pane())
        sheet->answerAwaited();
    if (context_)
        context_->answerAwaited();
}

void SheetChanges::whenSettled(Callback<bool> settled)
{
    if (!isUnderWay())
        return settled(true);
    settled_.push_back(std::move(settled));
    // Nothing else may ask again for what got lost.
    settle();
}

void SheetChanges::tellSettled()
{
    const std::size_t failedFor = std::exchange(failedFor_, 0);
    const std::vector<Callback<bool>> settled = std::exchange(settled_, {});
    for (std::size_t i = 0; i < settled.size(); ++i)
        settled[i](i >= failedFor);
}

// ---- The screen.

void SheetChanges::beginAnswer(const AssetEvent& event, int asked)
{
    const bool isOfChange = changes_.isFirst(State::underWay) && changes_.first().sent == &event;
    const bool isOfCheck = isOwnRefresh(event) || (check_ && check_->asks(event));
    answer_ = isOfChange         ? Answer::ofChange
              : asked < version_ ? Answer::old
              : isOfCheck        ? Answer::ofCheck
                                 : Answer::ofQuery;
    asked_ = asked;
    version_ += isOfChange;
    // What fails for the user is told to him, whatever updates have told.
    if (isOfChange) {
        toldErrors_.clear();
        heardErrors_.clear();
    }
}

void SheetChanges::endAnswer(const AssetEvent& event, bool isRefused)
{
    answer_ = Answer::none;
    if (isOwnRefresh(event)) {
        refresh_ = nullptr;
        // What names rows would hit others.
        while (isRefused && changes_.isFirst(State::waiting) && changes_.first().event->namesRows())
            ended(changes_.first().outcome, false);
    }
    settle();
}

bool SheetChanges::acceptInfo(const Text& object, bool isBeingEdited)
{
    std::erase(withheld_, object);
    if (!isUnderWay(object) && !isBeingEdited && answer_ != Answer::old)
        return true;
    withheld_.push_back(object);
    return false;
}

bool SheetChanges::hasChangedSince(const Text& object) const
{
    const auto changed = changed_.find(object);
    return isUnderWay(object) || asked_ < replaced_ ||
           (changed != changed_.end() && asked_ < changed->second);
}

void SheetChanges::updated()
{
    for (const Text& error : std::exchange(toldErrors_, heardErrors_)) {
        if (std::ranges::find(heardErrors_, error) == heardErrors_.end())
            MessageDialogs::get().withdraw(error);
    }
    heardErrors_.clear();
}

bool SheetChanges::wasToldByUpdate(const Text& error)
{
    const bool isHeard = std::ranges::find(heardErrors_, error) != heardErrors_.end();
    if (!isHeard)
        heardErrors_.push_back(error);
    return isHeard || std::ranges::find(toldErrors_, error) != toldErrors_.end();
}

bool SheetChanges::mayBringOthers(const Text& table) const
{
    if (changes_.isEmpty() || (answer_ != Answer::ofChange && answer_ != Answer::ofCheck))
        return false;
    const Change& first = changes_.first();
    return first.state == State::waiting || !first.event->namesRows() || !first.concerns(table);
}

bool SheetChanges::isOfFilter(const Text& table) const
{
    return mayBringOthers(table) && changes_.first().bringsRows() && !changes_.first().concerns(table) &&
           !changes_.first().event->keepsSheet();
}

bool SheetChanges::acceptRows(const Text& table, int start, bool hasRows)
{
    const bool isOfQuery = answer_ == Answer::ofQuery || answer_ == Answer::old;
    const bool isMoving = isOfQuery && std::ranges::any_of(changes_.all(), [&](const Change& change) {
                              return change.event->namesRows() && change.concerns(table) &&
                                     (start == 0 || change.event->movesRows());
                          });
    const bool mayBeOld = isMoving || (answer_ == Answer::old && start == 0);
    isStale_ |= mayBeOld;
    return !mayBeOld || !hasRows;
}

}  // namespace fl
