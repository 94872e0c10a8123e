/*
 * Loads one folder of the repository through the viewer context and hands its entries to the
 * subclass in populate0. The folder and the context come from the screen's data in populate, and
 * refreshView then fires the request and starts a timer that watches for a slow server. The reply
 * reaches answered, which clears the timers and the busy sign before it looks at the content. The
 * folder has to be set before the request is fired, because the request carries entry_. Opening
 * another folder or a viewsheet goes through the navigator.
 */
#include "mobile/views/PortalBaseView.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/data/RepositoryEntry.h"
#include "fl/gui/vs/util/AnswerObserver.h"
#include "fl/util/ItemList.h"
#include "mobile/event/GetPortalListEvent.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/util/CatalogKeys.h"
#include "mobile/util/MobileAlertManager.h"
#include "platform/control/Icon.h"
#include "platform/control/Progress.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

using fl::ContextManager;

namespace {

// After that the user is told that the server takes long, and after as much again asked whether to try anew.
constexpr double kSilenceDelay = 10000;
// A reply that comes sooner than this drops the timer in stopConnectionTimer, so the sign never
// flashes up.
constexpr double kBusySignDelay = 300;

// Keeps the order and leaves out viewsheets for which isOnReport holds. Entries of another type
// stay, because the cast gives null for them. A null list gives an empty one, so the caller needs
// no check.
Ref<ValueList> listed(const Ref<fl::ItemList>& entries)
{
    const auto kept = make<ValueList>();
    for (int i = 0; entries && i < entries->size(); ++i) {
        const Value entry = entries->getItem(i);
        const Ref<fl::ViewsheetEntry> viewsheet = entry.object<fl::ViewsheetEntry>();
        if (!viewsheet || viewsheet->isOnReport())
            kept->add(entry);
    }
    return kept;
}

}  // namespace

PortalBaseView::PortalBaseView()
{
    // The request for the folder reports errors better than the one for the texts.
    setSuppressCommunicateError(true);
}

List<Text> PortalBaseView::getIDs() const
{
    return keys({u"Repository"}, View2::getIDs());
}

void PortalBaseView::createChildren()
{
    View2::createChildren();
    background_ = make<platform::Icon>(style(u"icon"));
    background_->setStyleName(u"portalGround");
    background_->setVisible(false);
    // Index 0 puts it behind whatever a subclass adds later.
    addChild(background_, 0);
    busySign_ = make<platform::BusySpinner>();
    busySign_->setVisible(false);
    addChild(busySign_);
    // The delay counts from here, so the wait for the texts is part of it. The call in refreshView
    // then finds busyDelay_ set and does nothing.
    showBusyIndicator();
}

void PortalBaseView::updateDisplayList(double width, double height)
{
    View2::updateDisplayList(width, height);
    for (platform::Component* part :
         std::initializer_list<platform::Component*>{background_.get(), busySign_.get()}) {
        const platform::Size size = part->preferredSize();
        part->setActualSize(size.width, size.height);
        part->move(std::round((width - size.width) / 2), std::round((height - size.height) / 2));
    }
}

void PortalBaseView::populate()
{
    const Ref<fl::RepositoryEntry> entry = data()->get(u"entry").object<fl::RepositoryEntry>();
    setEntry(entry ? entry : make<fl::DefaultFolderEntry>(u"/"));
    analyzerContext_ = data()->get(u"context").object<fl::AnalyzerContext>();
    refreshView();
}

void PortalBaseView::setEntry(const Ref<fl::RepositoryEntry>& entry)
{
    entry_ = entry;
    // PortalView reacts to this event by reading getEntry(), so entry_ has to be assigned first.
    navigator()->send(make<MobileEvent>(MobileEvent::DATA_UPDATE, recordOf({{u"entry", entry}})));
}

void PortalBaseView::refreshView(const Ref<fl::RepositoryEntry>& folder)
{
    // There is no context before `populate`, which asks for the folder anyway.
    if (!analyzerContext_)
        return;
    showBusyIndicator();
    if (folder)
        setEntry(folder);
    // Ticks at 10000 and at 20000. A new request replaces the timer, so its ticks count from 1
    // again.
    connectionTimer_ = make<Timer>(kSilenceDelay, 2, Callback<>(this, &PortalBaseView::connectionTick));
    connectionTimer_->start();
    analyzerContext_->fireAssetEvent(
        make<GetPortalListEvent>(entry_),
        make<fl::AnswerObserver>(fl::ZandleConstants::DATA_MESSAGE,
                                 Callback<const Value&>(this, &PortalBaseView::answered),
                                 Callback<>(this, &PortalBaseView::stopConnectionTimer)));
}

void PortalBaseView::showBusyIndicator()
{
    // The timer is kept after its tick, so a set busyDelay_ means that the sign is either due or
    // already showing. It is emptied in stopConnectionTimer.
    if (busyDelay_)
        return;
    busyDelay_ = make<Timer>(kBusySignDelay, 1, Callback<>(this, [this] {
                                 // Subclasses add their children after the sign, so it has to be
                                 // brought to the front to lie over the list.
                                 setChildIndex(busySign_.get(), childCount() - 1);
                                 busySign_->setVisible(true);
                             }));
    busyDelay_->start();
}

void PortalBaseView::connectionTick()
{
    if (connectionTimer_->tickCount() == 1)
        return MobileAlertManager::alert(ContextManager::getString(u"viewer.flash.common.waitingOnServer"));
    MobileAlertManager::alertWithOptions(ContextManager::getString(u"viewer.flash.common.noResponseResend"),
                                         ContextManager::getString(u"viewer.flash.common.resend"),
                                         Callback<>(this, [this] { refreshView(); }));
}

void PortalBaseView::stopConnectionTimer()
{
    connectionTimer_.reset();
    busyDelay_.reset();
    busySign_->setVisible(false);
}

void PortalBaseView::answered(const Value& body)
{
    // Comes before the checks, so that a reply of another shape still ends the waiting. The list
    // then stays as it was.
    stopConnectionTimer();
    const Ref<ValueList> data = body.list();
    if (!data || data->size() != 2)
        return;
    const Ref<ValueList> entries = listed(data->at(1).object<fl::ItemList>());
    // Judged after filtering, so a folder that holds nothing but left-out viewsheets counts as
    // empty.
    background_->setVisible(entries->isEmpty());
    populate0(data->at(0).object<fl::RepositoryEntry>(), entries);
}

void PortalBaseView::navigate(const Ref<fl::RepositoryEntry>& folder, platform::Transition transition)
{
    // classInfo() is that of the actual object, so a subclass opens another screen of its own
    // class. The record has no `scrolled`, so the new list isn't moved from its start.
    navigator()->push({&classInfo()}, recordOf({{u"entry", folder}, {u"context", analyzerContext_.lock()}}),
                      transition);
}

void PortalBaseView::openViewsheet(const Ref<fl::RepositoryEntry>& entry)
{
    navigator()->send(make<MobileEvent>(
        MobileEvent::OPEN_VIEWSHEET, recordOf({{u"entry", entry}, {u"context", analyzerContext_.lock()}})));
}

}  // namespace mobile
