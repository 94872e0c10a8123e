// What the pane of a viewsheet shows besides the sheet: data tips, a maximised object, the rows behind an
// object, and dialogs.

#include "fl/ContextManager.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/DataTipView.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "fl/gui/vs/pane/DetailSource.h"
#include "fl/gui/vs/pane/DetailSplit.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/MaxModeInfo.h"
#include "fl/gui/vs/pane/MaxModes.h"
#include "fl/gui/vs/pane/SheetDialogs.h"
#include "fl/util/DeferredCalls.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/control/DragManager.h"

namespace fl {

namespace {

// In milliseconds. A screen that is leaving still shows its pane for a moment.
constexpr double kClearDelay = 300;

}  // namespace

void EVPane::visibleChanged()
{
    if (isVisible())
        maxModes_->showWindowsAgain();
    else
        hideWindows();
}

void EVPane::hideWindows()
{
    tips_->hideAll();
    maxModes_->hideWindows();
}

platform::Rect EVPane::getTipArea() const
{
    const platform::Component& view =
        getScrollPane() ? static_cast<const Container2&>(*getScrollPane()) : *this;
    const Position header = getOffset();
    const platform::Point corner = view.localToStage({header.x, header.y});
    return {corner.x, corner.y, view.width() - header.x, view.height() - header.y};
}

void EVPane::showMaxModeView(const Ref<VSAssemblyInfo>& info)
{
    maxModes_->showWindow(info);
}

// ---- The detail pane.

void EVPane::setShowDetailObject(const Ref<VSObject>& view, bool showData)
{
    detailObject_ = view;
    isShowData_ = showData;
}

VSObject* EVPane::detailObject() const
{
    return detailObject_.get();
}

IRef<WSContext> EVPane::getDetailPane() const
{
    return detailPane_;
}

void EVPane::attachDetailPane(const Ref<AbstractGridPane>& pane)
{
    // There may be an older detail pane: rows can be asked for twice, and a screen can be left without
    // closing it.
    discardDetailPane();
    detailPane_ = pane;
    pane->setDetailPane(true);
    pane->listen(PANE_RESIZED, Handler(this, &EVPane::detailResized));
    const auto* source = as<DetailSource>(detailObject());
    const Ref<ValueList> cells = source ? source->getSelectedDataCells() : nullptr;
    if (auto* worksheet = as<WSContext>(pane); worksheet && cells && !cells->isEmpty())
        worksheet->setSelectedDataCells(cells);
}

void EVPane::discardDetailPane()
{
    const Ref<AbstractGridPane> pane = std::exchange(detailPane_, {});
    const Ref<AnalyzerContext> context = getAnalyzerContext();
    if (!pane || !context)
        return;
    // The server may have given the same id to a newer pane.
    if (AbstractGridPane::of(context->getContext(pane->getID()).get()) == pane.get())
        context->closePane(pane->getID());
    Tool::invokeLater([pane] { pane->clear(); }, kClearDelay);
}

void EVPane::closeDetailPane()
{
    discardDetailPane();
    setShowDetailObject({});
}

void EVPane::addDetailPane(const Ref<AbstractGridPane>& pane)
{
    if (detailSplit_)
        detailSplit_->remove();
    attachDetailPane(pane);
    pane->listen(u"changeFormat", Handler(this, &EVPane::detailFormatChanged));
    if (holder())
        detailSplit_ = make<DetailSplit>(*holder(), pane, Callback<>(this, &EVPane::removeDetailPane));
}

void EVPane::removeDetailPane()
{
    if (detailSplit_)
        std::exchange(detailSplit_, {})->remove();
    closeDetailPane();
    for (const Views& views : {getObjects(), tips_->views(), maxModes_->views()}) {
        for (const Ref<VSObject>& view : views) {
            if (auto* table = as<VSTableData>(view))
                table->resetShowDetail();
            else if (auto* chart = as<VSChart>(view))
                chart->resetShowDetail();
        }
    }
}

void EVPane::resizeDetailPane(const Text& type, const Ref<ValueList>& lengths)
{
    if (detailPane_)
        detailPane_->resizeGrid(type, lengths, kNaN);
}

void EVPane::detailResized()
{
    if (detailObject_ && detailPane_)
        fireAssetEvent(make<SetColumnWidthsEvent>(detailObject_->getName(), detailPane_->getColumnWidths(),
                                                  isShowData_));
}

// Asks for the rows again, with the new format of a column.
void EVPane::detailFormatChanged()
{
    const Ref<Record> change = detailObject_ && getDetailPane() ? getDetailPane()->getProvider() : nullptr;
    if (!change)
        return;
    const Text name = change->get(u"vsName").text();
    if (change->get(u"isShowDataPane").flag()) {
        const auto event = make<ShowDataEvent>(name, change->get(u"vsid").text(), change->get(u"id").text());
        event->putObject(u"fmt", change->get(u"format"));
        event->putObject(u"info", change->get(u"cinfo"));
        return getAnalyzerContext()->fireAssetEvent(event);
    }
    if (auto* source = as<DetailSource>(getObject(name)))
        source->showDetails(change->get(u"format"), change->get(u"cinfo"));
}

void EVPane::dnd(platform::DragEvent& event)
{
    if (detailSplit_ && detailSplit_->isInDetail(event.local().y))
        platform::DragManager::setAction(platform::DragAction::none);
    else
        AbstractGridPane::dnd(event);
}

void EVPane::autoScroll()
{
    if (!detailPane_)
        AbstractGridPane::autoScroll();
}

// ---- Dialogs.

Ref<RemoteWindow> EVPane::showDialog(const DialogRequest& dialog)
{
    if (const Ref<AnalyzerContext> context = getAnalyzerContext())
        context->clearTransaction(true);
    return SheetDialogs::show(dialog, *this);
}

Ref<RemoteWindow> EVPane::showVariableInputDialog(const Ref<ValueList>& variables, const Text& name,
                                                  bool recursive, const Ref<AssetEvent>& event,
                                                  const Ref<ValueList>& disabled, bool closeSheet)
{
    if (!isCreationCompleted_) {
        whenCreated_.push_back(
            [=, this] { showVariableInputDialog(variables, name, recursive, event, disabled, closeSheet); });
        return {};
    }
    return showDialog({.name = u"/quorvane/fl/gui/ws/dialog/VariableInputDialog",
                       .title = u"Parameter",
                       .properties = recordOf({{u"context", Ref(this)},
                                               {u"variables", variables},
                                               {u"name", name},
                                               {u"recursive", recursive},
                                               {u"event", event},
                                               {u"disVariables", disabled},
                                               {u"closeSheet", closeSheet}}),
                       .hasCloseButton = false,
                       .namesSheet = true});
}

}  // namespace fl
