#include "fl/gui/vs/util/TipUtil.h"

#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/vs/VSAbilities.h"
#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/EventQueue.h"

#include <QStringList>

namespace fl {

namespace {

constexpr double kBurst = 100;  // milliseconds

struct Request
{
    Weak<VSObject> view;
    Text conditions = u"";
};

Request& lastRequest()
{
    static Request request;
    return request;
}

void send(VSObject& view, const Text& conditions)
{
    EVPane* pane = view.getVSContext();
    Request& last = lastRequest();
    if (!pane || (last.view == &view && last.conditions == conditions))
        return;
    // The flyovers of a sheet follow one selection at a time. A maximised copy stands for its object.
    for (const Ref<VSObject>& other : conditions.isFilled() ? pane->getObjects() : EVPane::Views()) {
        if (auto* source = as<FlyoverSource>(other); source && other->getName() != view.getName())
            source->clearFlyoverSelection();
    }
    last = {&view, conditions};
    pane->fireAssetEvent(make<GetTipViewEvent>(view.getName(), conditions));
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
               const auto* source = as<FlyoverSource>(view);
               return source && source->hasFlyoverSelection() && hasFlyoverViews(view.get());
           });
}

bool TipUtil::refreshFlyover(VSObject* view, const Text& conditions)
{
    if (!hasFlyoverViews(view))
        return false;
    const Text key = u"refreshFlyover." + textOf(double(reinterpret_cast<std::uintptr_t>(view)));
    EventQueue::getEventQueue().addEvent(key, {view, [=] { send(*view, conditions); }}, kBurst);
    return true;
}

void TipUtil::reset()
{
    lastRequest() = {};
}

Text TipUtil::getFlyoverConditions(const std::vector<Cell>& cells)
{
    QStringList places;
    for (const Cell& cell : cells) {
        if (cell.row >= 0 && (!cell.isOfCrosstab || as<VSAggregateRef>(cell.ref)))
            places.append((textOf(cell.row) + u"X" + textOf(cell.col)).string());
    }
    return Text(places.join(u';'));
}

bool TipUtil::isFlyoverCell(const VSAssemblyInfo* info, int row, int, const DataRef* ref)
{
    return as<const CrosstabVSAssemblyInfo>(info) ? as<const VSAggregateRef>(ref) != nullptr : row >= 0;
}

}  // namespace fl
