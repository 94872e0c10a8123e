#include "fl/gui/vs/util/TipUtil.h"

#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/vs/VSAbilities.h"
#include "fl/gui/vs/RowsWait.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/EventQueue.h"

namespace fl {

namespace {

using Cause = GetTipViewEvent::Cause;

constexpr double kBurst = 100;  // milliseconds

struct Request
{
    Weak<VSObject> view;
    Text conditions = u"";
    Cause cause = Cause::selection;
};

Request& lastRequest()
{
    static Request request;
    return request;
}

bool hasSelectedData(const Ref<VSObject>& view)
{
    const auto* chart = as<VSChart>(view);
    return chart ? chart->hasSelectedAreas() : as<VSTableData>(view) && view->isPartSelected();
}

void send(VSObject& view, const Text& conditions, Cause cause)
{
    EVPane* pane = view.getVSContext();
    Request& last = lastRequest();
    // What is selected goes in turn, though the pointer was there before.
    const bool isSure = last.cause != Cause::pointer || cause == Cause::pointer;
    if (!pane || (last.view == &view && last.conditions == conditions && isSure))
        return;
    // The server only tells what has changed since its last answer, so that has to show first.
    const bool isChanging = pane->changes() && pane->changes()->isUnderWay();
    if (cause == Cause::pointer && (isChanging ? conditions.isFilled() : pane->tips().awaitsFlyover()))
        return TipUtil::followPointer(&view, conditions);
    // Flyovers follow one selection at a time on each sheet. A maximised copy counts as its object.
    for (const Ref<VSObject>& other : conditions.isFilled() ? pane->getObjects() : EVPane::Views()) {
        if (other->getName() != view.getName() && hasSelectedData(other))
            as<VSObjectObj>(other)->clearSelectedCells();
    }
    last = {&view, conditions, cause};
    const auto event = make<GetTipViewEvent>(view.getName(), conditions);
    event->cause = cause == Cause::update && !pane->isAutoRefreshMode() ? Cause::selection : cause;
    // That the pointer has left overtakes no change whose answer is still missing.
    if (cause == Cause::pointer && isChanging)
        event->cause = Cause::selection;
    const auto kind = event->goesInTurn() ? DataTips::Kind::flyoverInTurn : DataTips::Kind::flyover;
    pane->fireAssetEvent(event, pane->tips().latest(kind, view, conditions));
}

bool sendLater(VSObject* view, const Text& conditions, Cause cause)
{
    if (!TipUtil::hasFlyoverViews(view))
        return false;
    // A save takes along what is selected.
    const Ref<Object> turn =
        cause == Cause::selection ? RowsWait::beforeSaves(view->getVSContext()) : nullptr;
    EventQueue::getEventQueue().addEvent(
        u"refreshFlyover", {view, [=, turn = turn] { send(*view, conditions, cause); }}, kBurst);
    return true;
}

}  // namespace

bool TipUtil::hasFlyoverViews(const VSObject* view)
{
    const auto* info = view ? view->infoAs<TipVSAssemblyInfo>() : nullptr;
    return info && info->getFlyoverViews() && !info->getFlyoverViews()->isEmpty();
}

bool TipUtil::hasAnchoredFlyout(const EVPane* pane, const TipVSAssemblyInfo* info)
{
    if (info && info->isFlyOnClick())
        return true;
    return pane && std::ranges::any_of(pane->getAllVSObjects(), [](const Ref<VSObject>& view) {
               return hasSelectedData(view) && hasFlyoverViews(view.get());
           });
}

bool TipUtil::refreshFlyover(VSObject* view, const Text& conditions, bool isOfUpdate)
{
    return sendLater(view, conditions, isOfUpdate ? Cause::update : Cause::selection);
}

void TipUtil::followPointer(VSObject* view, const Text& conditions)
{
    sendLater(view, conditions, Cause::pointer);
}

void TipUtil::reset()
{
    lastRequest() = {};
}

}  // namespace fl
