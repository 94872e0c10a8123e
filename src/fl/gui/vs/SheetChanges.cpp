#include "fl/gui/vs/SheetChanges.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/Outcome.h"
#include "fl/control/TimerContext.h"
#include "fl/control/XMLWebHandler.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/gui/vs/ExploreViewContext.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/gui/vs/util/UnappliedWork.h"
#include "platform/display/Frames.h"

#include <functional>

namespace fl {

using Found = PointCheck::Found;

namespace {

bool contains(const std::vector<Text>& names, const Text& name)
{
    return std::ranges::find(names, name) != names.end();
}

// Whether the answer may bring other rows than those that the user expects.
bool bringsRows(const GridEvent& event)
{
    return event.movesRows() && !event.namesRows();
}

}  // namespace

SheetChanges::SheetChanges(ExploreViewContext& context, const Text& sheet) : context_(&context), sheet_(sheet)
{}

SheetChanges::~SheetChanges() = default;

EVPane* SheetChanges::pane() const
{
    return context_ ? EVPane::of(context_->getContext(sheet_).get()) : nullptr;
}

// ---- Sending.

bool SheetChanges::isFirst(const Observer& observer) const
{
    return !changes_.empty() && observer && changes_.front().outcome == observer.object().get();
}

void SheetChanges::add(const Ref<AssetEvent>& event, const Observer& observer)
{
    if (isFirst(observer)) {
        // The server goes on with the first change, or the user has confirmed it.
        changes_.front().sent = event;
        changes_.front().observer = observer;
        return send();
    }
    const Ref<GridEvent> change = as<GridEvent>(event);
    if (!change->goesInTurn())
        return context_->sendNow(event, observer);
    // What the user did before may still wait for its delay.
    if (change->keepsSheet() || change->replacesState())
        VSUtil::askWaitingChecks();
    if (unnamed_ && change->keepsSheet() && change->changedObjects().empty())
        return saves_.push_back({this, [=, this] { add(event, observer); }});
    put(change, observer);
    tryLostAgain();
    sendNext();
}

void SheetChanges::put(const Ref<GridEvent>& event, const Observer& observer)
{
    const Ref<Outcome> outcome = as<Outcome>(observer.object()) ? Ref(as<Outcome>(observer.object()))
                                                                : make<Outcome>(Callback<bool>(), observer);
    // What the user does next changes the info of the object, but not what this edit was.
    if (const auto info = event->getObject(u"info").object<VSAssemblyInfo>())
        event->putObject(u"info", info->clone());
    outcome->whenOver({this, [this, event, own = outcome.get()](bool gotThrough) {
                           TimerContext::getTimerContext().endEvent(event.get());
                           ended(own, gotThrough);
                       }});
    if (!place_ && event->whole())
        dropWhole(event->whole());
    auto place =
        place_ ? changes_.begin() + std::ptrdiff_t(std::min((*place_)++, changes_.size())) : changes_.end();
    const auto firstWaiting = changes_.begin() + (!changes_.empty() && state_ != State::waiting);
    // One that names rows does so by their present numbers. Whatever may move them has waited for the user to
    // end this, unless he had agreed to it before. The layout for a new size comes last.
    const auto goesBehind = [&](const Change& waiting) {
        return (event->namesRows() && bringsRows(*waiting.event) && !waiting.isAgreed) ||
               as<VSRefreshEvent>(waiting.event);
    };
    while (place > firstWaiting && goesBehind(place[-1]))
        --place;
    changes_.insert(place,
                    {event, event, outcome, event->changedObjects(), outcome.get(), place_.has_value()});
    tellAwaited();
}

// Of several changes that tell the same whole and still wait, only the last one goes out.
void SheetChanges::dropWhole(const Text& whole)
{
    const std::size_t sent = state_ != State::waiting;
    for (std::size_t i = changes_.size(); i > sent && changes_[i - 1].event->whole(); --i) {
        if (changes_[i - 1].event->whole() != whole)
            continue;
        const Change dropped = std::move(changes_[i - 1]);
        changes_.erase(changes_.begin() + std::ptrdiff_t(i - 1));
        as<Outcome>(dropped.observer.object())->setAnswered(true);
        return;
    }
}

void SheetChanges::sendNext()
{
    if (changes_.empty() || state_ != State::waiting)
        return;
    EVPane* sheet = pane();
    if (sheet && changes_.front().event->namesRows() && (isStale_ || refresh_))
        return askForAll();
    waitsForEdit_ = bringsRows(*changes_.front().event) && sheet && sheet->isRowBeingEdited();
    if (waitsForEdit_)
        return sheet->followEdit();
    if (!openCheck_)
        return send();
    state_ = State::checked;
    openCheck_->run({this, [this](Found found) {
                         if (changes_.empty() || state_ != State::checked)
                             return;
                         if (found == Found::unknown)
                             return ask();
                         openCheck_.reset();
                         send();
                     }});
}

void SheetChanges::send()
{
    state_ = State::underWay;
    check_ = make<PointCheck>(*context_.get(), sheet_, *changes_.front().event,
                              changes_.front().event->leavesPoint() && doPointsTell_);
    tellAwaited();
    context_->sendNow(changes_.front().sent, std::exchange(changes_.front().observer, {}));
}

Callback<> SheetChanges::inTurn(const Callback<>& change)
{
    const Ref<Outcome> turn = answer_ == Answer::ofChange ? changes_.front().outcome : nullptr;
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
        sendSaves();
        if (!changes_.empty() && state_ == State::waiting)
            ask();
        return true;
    }
    // After a check that got no answer, the user is asked.
    if (!isFirst(observer))
        return state_ == State::checked;
    if (!context_->getContext(sheet_) && !hasWork()) {
        giveUp();
        return true;
    }
    changes_.front().observer = observer;
    version_ += hadArrived;
    mayBeMade_ |= hadArrived;
    isStale_ |= hadArrived && !changes_.front().event->isQuery();
    state_ = State::lost;
    hadArrived && ++losses_ < XMLWebHandler::RETRY_LIMIT ? tryAgain() : ask();
    return true;
}

// A change is made once. One that tells a whole may be told again.
void SheetChanges::tryAgain()
{
    if (!mayBeMade_ || changes_.front().sent->isRepeatable())
        return send();
    state_ = State::checked;
    check_->run({this, &SheetChanges::checked});
}

void SheetChanges::checked(Found found)
{
    if (changes_.empty() || state_ != State::checked)
        return;
    if (found == Found::unknown)
        return ask();
    if (found == Found::notMade) {
        mayBeMade_ = false;
        return send();
    }
    const Observer observer = std::exchange(changes_.front().observer, {});
    if (found == Found::untold)
        return context_->showUnconfirmed();
    as<Outcome>(observer.object())->setAnswered(true);
    // A dialog may wait for this.
    observer->notify(ZandleConstants::LEVEL_MESSAGE, ZandleConstants::OK);
}

void SheetChanges::ask()
{
    state_ = State::lost;
    context_->askToSendLost();
}

void SheetChanges::sendLostAgain()
{
    if (!hasLost())
        return;
    losses_ = 0;
    if (mayBeMade_)
        return tryAgain();
    state_ = State::waiting;
    sendNext();
}

void SheetChanges::tryLostAgain()
{
    if (!context_->isUserAskedAboutLost())
        sendLostAgain();
}

void SheetChanges::giveUp()
{
    if (mayBeMade_ && as<WorksheetEvent>(changes_.front().event))
        openCheck_ = check_;
    const std::deque<Change> dropped = std::exchange(changes_, {});
    saves_.clear();
    state_ = State::waiting;
    losses_ = 0;
    mayBeMade_ = false;
    hasFailed_ = isStale_ = true;
    refresh_ = nullptr;
    for (const Change& change : dropped)
        takeBack(change.objects);
    tellAwaited();
    tellSettled();
}

bool SheetChanges::withdraw(const GridEvent& change)
{
    const auto place =
        std::ranges::find(changes_, &change, [](const Change& each) { return each.event.get(); });
    if (place == changes_.end() || (place == changes_.begin() && state_ != State::waiting))
        return false;
    // Their observers may ask for something when they end.
    const Change withdrawn = std::move(*place);
    changes_.erase(place);
    hasFailed_ = isStale_ = true;
    const std::vector<Change> dropped = takeDependents(withdrawn);
    return true;
}

// ---- Their end.

void SheetChanges::ended(const Outcome* outcome, bool gotThrough)
{
    // One that was replaced or given up has left before.
    if (changes_.empty() || changes_.front().outcome != outcome)
        return;
    const Change change = std::move(changes_.front());
    changes_.pop_front();
    state_ = State::waiting;
    losses_ = 0;
    mayBeMade_ = false;
    hasFailed_ |= !gotThrough;
    if (gotThrough && change.event->leavesPoint())
        doPointsTell_ = check_->haveMoved();
    if (!gotThrough && !change.event->isQuery()) {
        isStale_ = true;
        const std::vector<Change> dropped = takeDependents(change);
        takeBack(change.objects);
        for (const Change& each : dropped) {
            if (const auto* click = as<OnClickEvent>(each.event))
                VSUtil::tellNotSent(*click, pane());
        }
    }
    tellAwaited();
    settle();
}

// The changes behind a failed one that would now hit the wrong rows, or keep the sheet without it. The user
// has already been told of the failure.
std::vector<SheetChanges::Change> SheetChanges::takeDependents(const Change& failed)
{
    const auto countsOnIt = [&](const Change& later) {
        return later.event->keepsSheet() || (failed.event->movesRows() && failed.event->namesRows() &&
                                             later.event->namesRows() && later.objects == failed.objects);
    };
    const auto firstWaiting = changes_.begin() + (state_ != State::waiting);
    const auto place = std::stable_partition(firstWaiting, changes_.end(), std::not_fn(countsOnIt));
    std::vector<Change> dependents(std::make_move_iterator(place), std::make_move_iterator(changes_.end()));
    changes_.erase(place, changes_.end());
    saves_.clear();
    return dependents;
}

void SheetChanges::takeBack(const std::vector<Text>& objects)
{
    std::vector<Text> left = objects;
    std::erase_if(left, [this](const Text& object) { return isUnderWay(object); });
    if (EVPane* sheet = pane())
        sheet->takeBack(left);
}

void SheetChanges::settle()
{
    sendNext();
    if (!changes_.empty())
        return;
    if (isStale_ || !withheld_.empty())
        askForAll();
    if (saves_.empty())
        tellSettled();
}

void SheetChanges::editEnded()
{
    if (std::exchange(waitsForEdit_, false))
        settle();
}

void SheetChanges::askForAll()
{
    if (refresh_)
        return;
    EVPane* sheet = pane();
    waitsForEdit_ = sheet && sheet->isBeingEdited();
    if (waitsForEdit_)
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
    return !saves_.empty() || std::ranges::any_of(changes_, [](const Change& change) {
        const bool isChoice = change.event->whole() && !as<SetInputObjectValueEvent>(change.event);
        return !isChoice && !as<VSRefreshEvent>(change.event);
    });
}

bool SheetChanges::isUnderWay(const Text& object) const
{
    const bool isFirstAnswered = answer_ == Answer::ofChange && !changes_.empty();
    return std::any_of(changes_.begin() + isFirstAnswered, changes_.end(),
                       [&](const Change& change) { return contains(change.objects, object); });
}

bool SheetChanges::awaitsRows() const
{
    const EVPane* sheet = pane();
    const auto isAwaited = [this](const Change& change) {
        return bringsRows(*change.event) || replacesState(change);
    };
    return isStale_ || refresh_ ||
           (std::ranges::any_of(changes_, isAwaited) && !(sheet && sheet->isRowBeingEdited()));
}

void SheetChanges::whenRowsAreKnown(const EVPane* sheet, const Callback<>& act)
{
    SheetChanges* account = sheet ? sheet->changes() : nullptr;
    if (!account || !account->awaitsRows())
        return act();
    account->waitingForRows_.push_back([act, turn = beforeSaves(sheet)] { act(); });
}

Ref<Object> SheetChanges::beforeSaves(const EVPane* sheet)
{
    SheetChanges* account = sheet ? sheet->changes() : nullptr;
    if (account && !account->unnamed_) {
        const auto turn = make<Outcome>(Callback<bool>(account, [account](bool) { account->sendSaves(); }));
        account->unnamed_ = turn;
        return turn;
    }
    return account ? account->unnamed_.lock() : nullptr;
}

void SheetChanges::sendSaves()
{
    unnamed_ = nullptr;
    for (const Callback<>& save : std::exchange(saves_, {}))
        save();
}

bool SheetChanges::awaitsState() const
{
    return std::ranges::any_of(changes_, [this](const Change& change) { return replacesState(change); });
}

// What the user does before a new size is sent goes in front of that.
bool SheetChanges::replacesState(const Change& change) const
{
    const bool isSent = &change == &changes_.front() && state_ != State::waiting;
    return change.event->replacesState() && (isSent || !as<VSRefreshEvent>(change.event));
}

void SheetChanges::tellAwaited()
{
    const std::pair<bool, bool> awaited = {awaitsRows(), awaitsState()};
    // Another change may begin before the next frame.
    if (!awaited.first && !waitingForRows_.empty())
        platform::nextFrame({this, [this, waiting = std::exchange(waitingForRows_, {})] {
                                 for (const Callback<>& act : waiting)
                                     whenRowsAreKnown(pane(), act);
                             }});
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
    hasFailed_ = false;
    settled_.push_back(std::move(settled));
}

void SheetChanges::tellSettled()
{
    const bool allGotThrough = !std::exchange(hasFailed_, false);
    for (const Callback<bool>& settled : std::exchange(settled_, {}))
        settled(allGotThrough);
}

// ---- The screen.

void SheetChanges::beginAnswer(const AssetEvent& event, int asked)
{
    const bool isOfChange = state_ == State::underWay && changes_.front().sent == &event;
    const bool isOfCheck = isOwnRefresh(event) || (check_ && check_->asks(event));
    answer_ = isOfChange         ? Answer::ofChange
              : asked < version_ ? Answer::old
              : isOfCheck        ? Answer::ofCheck
                                 : Answer::ofQuery;
    version_ += isOfChange;
}

void SheetChanges::endAnswer(const AssetEvent& event, bool isRefused)
{
    answer_ = Answer::none;
    if (isOwnRefresh(event)) {
        refresh_ = nullptr;
        // What names rows would hit others.
        if (isRefused && !changes_.empty() && changes_.front().event->namesRows())
            giveUp();
    }
    tellAwaited();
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

bool SheetChanges::mayBringOthers(const Text& table) const
{
    const bool isOfEdit = state_ != State::waiting && changes_.front().event->namesRows() &&
                          contains(changes_.front().objects, table);
    return (answer_ == Answer::ofChange || answer_ == Answer::ofCheck) && !changes_.empty() && !isOfEdit;
}

bool SheetChanges::isOfFilter(const Text& table) const
{
    return mayBringOthers(table) && bringsRows(*changes_.front().event) &&
           !contains(changes_.front().objects, table);
}

bool SheetChanges::acceptRows(const Text& table, int start, bool hasRows)
{
    const bool isOfQuery = answer_ == Answer::ofQuery || answer_ == Answer::old;
    const bool isMoving = isOfQuery && std::ranges::any_of(changes_, [&](const Change& change) {
                              return change.event->namesRows() && contains(change.objects, table) &&
                                     (start == 0 || change.event->movesRows());
                          });
    const bool mayBeOld = isMoving || (answer_ == Answer::old && start == 0);
    isStale_ |= mayBeOld;
    return !mayBeOld || !hasRows;
}

}  // namespace fl
