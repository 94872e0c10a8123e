// The open sheets of the viewer context, and the sign that one of them is loading.

#include "fl/ZandleConstants.h"
#include "fl/control/Alerts.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/event/CoreEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/gui/grid/PaneParts.h"
#include "fl/gui/vs/ExploreViewContext.h"
#include "fl/gui/vs/LoadingButton.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/widget/window/NativeAlertManager.h"

namespace fl {

namespace {

// In milliseconds. Answers that come sooner show no sign.
constexpr double kLoadingDelay = 1000;

}  // namespace

// ---- Open sheets.

IRef<GridContext> ExploreViewContext::getContext(const Text& id) const
{
    // An id that tests false finds nothing, even if a sheet is kept under it. Callers may pass an
    // unset id and need only handle the null result.
    const auto sheet = std::find_if(sheets_.begin(), sheets_.end(),
                                    [&](const Sheet& known) { return id && known.id == id; });
    return sheet == sheets_.end() ? IRef<GridContext>() : sheet->context;
}

std::vector<IRef<GridContext>> ExploreViewContext::getContexts() const
{
    return contextsOf<GridContext>();
}

std::vector<IRef<VSContext>> ExploreViewContext::getVSContexts() const
{
    return contextsOf<VSContext>();
}

std::vector<IRef<WSContext>> ExploreViewContext::getWSContexts() const
{
    return contextsOf<WSContext>();
}

template <class I>
std::vector<IRef<I>> ExploreViewContext::contextsOf() const
{
    // The result is a list of its own in the order of `sheets_`, so opening or closing a sheet
    // while walking it doesn't disturb the walk.
    std::vector<IRef<I>> contexts;
    for (const Sheet& sheet : sheets_) {
        if (const IRef<I> context = sheet.context.object())
            contexts.push_back(context);
    }
    return contexts;
}

IRef<WSContext> ExploreViewContext::getCurrentWSContext() const
{
    // The detail pane of the viewsheet in front wins. Without one, the sheet in front is returned
    // if it is a worksheet itself, otherwise null.
    const IRef<VSContext> viewsheet = getCurrentVSContext();
    const IRef<WSContext> detail = viewsheet ? viewsheet->getDetailPane() : nullptr;
    return detail ? detail : IRef<WSContext>(current_.object());
}

void ExploreViewContext::setContext(const Text& id, const IRef<GridContext>& context)
{
    for (Sheet& sheet : sheets_) {
        if (sheet.id == id) {
            sheet.context = context;
            return;
        }
    }
    // A new id goes to the end, so the list runs in order of opening. `addCxtIDPair` takes its
    // first match in that order.
    sheets_.push_back({id, context});
}

void ExploreViewContext::removeContext(const Text& id)
{
    // `current_` isn't touched here, so the sheet in front stays current until `setCurrentContext`
    // is called.
    std::erase_if(sheets_, [&](const Sheet& sheet) { return sheet.id == id; });
    designIDs_.erase(id);
}

void ExploreViewContext::setCurrentContext(const IRef<GridContext>& sheet)
{
    // HIDE_PANE goes out while `current_` is still the old sheet, and SHOW_PANE only when the new
    // one is in place and the edit panes have been matched to it. A null sheet leaves none in
    // front and sends no SHOW_PANE.
    if (current_)
        send(ZandleConstants::HIDE_PANE);
    current_ = sheet;
    matchEditPanes();
    if (current_)
        send(ZandleConstants::SHOW_PANE);
}

void ExploreViewContext::resetGrid(const Text& id, const List<double>& rows, const List<double>& cols)
{
    if (const IRef<GridContext> sheet = getContext(id))
        sheet->resetGrid(rows, cols);
}

void ExploreViewContext::clearTransaction(bool keep)
{
    if (current_)
        current_->clearTransaction(keep);
}

bool ExploreViewContext::isValidName(const Text& name, bool strict, bool alert, bool blank) const
{
    return Alerts::get().isValidIdentifier(name, strict, alert, blank);
}

Ref<Object> ExploreViewContext::getSelectedNode() const
{
    return current_ ? current_->getEntry().object() : nullptr;
}

// ---- Opening and closing.

void ExploreViewContext::editWorksheet(const SheetOpening& sheet)
{
    const auto pane = PaneParts::make<AbstractGridPane>("quorvane.fl.gui.ws.WSPane");
    if (!pane)
        return trace(u"There is no pane for the worksheet " + sheet.id);
    // Both kinds of worksheet are registered before they are shown, so `getContext` already finds
    // the pane by then.
    addPane(pane, sheet);

    if (!sheet.vsid)
        return showWorksheet(pane, sheet);
    pane->setShowStatus(false);
    // `closePane` reads this mode again: a detail pane is closed without `paneClosed` and
    // `resetActions`.
    pane->setType(AbstractGridPane::DETAIL_MODE);
    if (EVPane* viewsheet = EVPane::of(getContext(sheet.vsid).get()))
        viewsheet->addDetailPane(pane);
}

void ExploreViewContext::addPane(const Ref<AbstractGridPane>& pane, const SheetOpening& sheet)
{
    // The name is what follows the last slash: "a/b/Sales" has it at 3, so the name starts at 4
    // and is "Sales". Without a slash, -1 + 1 gives 0 and the whole id is the name.
    pane->setName(Text(sheet.id.view().mid(sheet.id.view().lastIndexOf(u'/') + 1)));
    pane->setGrid(sheet.rows, sheet.cols);
    pane->setID(sheet.id);
    pane->setAnalyzerContext(this);
    pane->setEntry(sheet.entry);
    setContext(sheet.id, pane);
    // This has to come last, since it looks at the id and the entry set above. The pane is in
    // `sheets_` by now, but can't be paired with itself, because preview panes are skipped.
    addCxtIDPair(*pane);
}

void ExploreViewContext::addCxtIDPair(GridContext& preview)
{
    if (!preview.isPreviewPane())
        return;
    // The first sheet that has an equal entry and is no preview itself counts as the design pane.
    // The preview takes over that sheet's last change as its own last refresh. If none matches, no
    // pair is made and `getDesignContext` returns null.
    for (const Sheet& sheet : sheets_) {
        if (sheet.context->isPreviewPane() || !looseEquals(sheet.context->getEntry(), preview.getEntry()))
            continue;
        designIDs_[preview.getID()] = sheet.id;
        return preview.setLastRefreshed(sheet.context->getLastChanged());
    }
}

IRef<GridContext> ExploreViewContext::getDesignContext(const GridContext& preview) const
{
    const auto pair = designIDs_.find(preview.getID());
    return pair == designIDs_.end() ? nullptr : getContext(pair->second);
}

void ExploreViewContext::closePane(const Text& id, const Ref<AssetEntry>& entry, bool clearCache)
{
    // This reference is used to the end of the method, after `removeContext` has dropped the one
    // in `sheets_`.
    const IRef<GridContext> sheet = getContext(id);
    if (!sheet)
        return;
    sheet->stopHeartbeat();
    paneClosing(*sheet);

    const bool isViewsheet = sheet->getType() == AbstractGridPane::VSMODE;
    // The two event types differ, so one branch has to name the common type for the conditional to
    // compile. Whatever isn't in VSMODE, detail panes included, is closed as a worksheet.
    const Ref<GridEvent> event =
        isViewsheet ? Ref<GridEvent>(make<CloseViewsheetEvent>()) : make<CloseWorksheetEvent>();
    event->putFlag(u"clearCache", clearCache);
    event->setID(id);
    // The event is sent before `removeContext`, while its id still leads to the sheet.
    fireAssetEvent(event);

    isClosing_ = false;
    removeContext(id);
    // A detail pane belongs to a viewsheet that stays open, so neither the tabs nor the actions
    // change.
    if (sheet->getType() == AbstractGridPane::DETAIL_MODE)
        return;
    paneClosed(sheet, entry);
    resetActions();
}

// ---- The loading indicator.

// A session may end while it shows, and the next one has its own.
ExploreViewContext::~ExploreViewContext()
{
    if (loading_)
        loading_->popDown();
}

void ExploreViewContext::setLoading(const Ref<LoadingButton>& indicator)
{
    loading_ = indicator;
    if (indicator)
        indicator->setCancelListener({this, &ExploreViewContext::cancelLoading});
}

void ExploreViewContext::startLoading(bool cancellable)
{
    // A subclass can rule out the sign for the sheet in front. Then no timer is made either, and
    // `stopLoading2` takes it that no loading was wanted.
    if (!showsLoading())
        return;
    if (loading_)
        loading_->setCancellable(cancellable);
    // The timer stays after it has fired, until `stopLoading` drops it, because its mere existence
    // says that loading is wanted.
    if (!loadingTimer_)
        loadingTimer_ = make<Timer>(kLoadingDelay, 1, Callback<>(this, &ExploreViewContext::startLoading0));
    loadingTimer_->start();
}

void ExploreViewContext::startLoading0()
{
    // The sign stays down while NativeAlertManager reports progress of its own.
    if (loading_ && !NativeAlertManager::isProgressing())
        loading_->popUp(getRoot().get());
}

void ExploreViewContext::stopLoading()
{
    loadingTimer_.reset();
    if (loading_)
        loading_->popDown();
}

void ExploreViewContext::stopLoading2(const AssetEvent* event)
{
    const auto* answered = as<const GridEvent>(event);
    // Only a viewsheet has an automatic refresh to clear, so for a worksheet or an event without a
    // sheet this is null. `loadingTimer_` must be looked at before `stopLoading` resets it.
    const IRef<VSContext> sheet = answered ? getContext(answered->getID()).object() : nullptr;
    if (sheet && loadingTimer_ && !as<const TouchAssetEvent>(event))
        sheet->clearAutoRefresh();
    stopLoading();
}

void ExploreViewContext::showLoadingFunc()
{
    // This only makes the sign visible again and doesn't pop it up. With no event pending it does
    // nothing.
    if (loading_ && isEventPending())
        loading_->setVisible(true);
}

void ExploreViewContext::cancelLoading()
{
    // The local reference keeps hold of the sheet in front, even if sending the event changes
    // `current_`. Without a sheet nothing is sent, but the loading still ends.
    if (const IRef<GridContext> sheet = current_) {
        const auto event = make<LoadingMetaDataEvent>(isEV());
        event->putFlag(u"preview", sheet->isPreviewPane());
        sheet->fireAssetEvent(event);
    }
    stopLoading();
}

}  // namespace fl
