/*
 * Frames the viewsheets with a bar of buttons above and a navigator of its own below. Two
 * navigators are at work: navigator() holds this screen and whatever covers it, evpaneNavi_ holds
 * one MobileEVPaneView for each sheet opened from here. Going back from this screen, going home
 * and opening another sheet pass through leaveFor(), which stores the next step in goOn_, waits
 * for pending changes and has changesSettled() and workChecked() decide whether the user is asked
 * first. A sheet asked for while this screen is covered waits in asked_ until shown() opens it.
 */
#include "mobile/views/sheet/MobileExploreView.h"

#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/RepositoryEntry.h"
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"
#include "fl/gui/vs/action/sheet/SheetActions.h"
#include "fl/gui/vs/util/UnappliedWork.h"
#include "fl/util/EventQueue.h"
#include "mobile/MobileEVPane.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/action/MobileMoreAction.h"
#include "mobile/action/SharingActions.h"
#include "mobile/components/ImageButton.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/util/CatalogKeys.h"
#include "mobile/util/MobileTool.h"
#include "mobile/util/RecentFiles.h"
#include "mobile/views/PortalView.h"
#include "mobile/views/callout/RecentOpenFileCallout.h"
#include "mobile/views/sheet/DetailView.h"
#include "mobile/views/sheet/MobileEVPaneView.h"
#include "mobile/views/variables/VariableInputView.h"
#include "platform/control/Look.h"
#include "platform/control/window/ActionBar.h"
#include "platform/control/window/Callout.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"
#include "platform/display/Stage.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

using platform::Stage;
using platform::Transition;

namespace {

// Gives each button its part of the bar's width, so that no touch falls between two.
void fitIntoBar(platform::Container& side, double buttonWidth)
{
    // Both sides may hold nothing but ImageButtons, since the cast isn't tested. addWayOut() and
    // buildActions() keep to that.
    for (int i = 0; i < side.elementCount(); ++i) {
        auto* button = as<ImageButton>(side.elementAt(i));
        button->setHitMargin(0, 0, 0, 0);
        button->setWidth(buttonWidth);
        button->setPercentHeight(100);
    }
}

}  // namespace

MobileExploreView::MobileExploreView()
    : bar_(make<platform::ActionBar>()), evpaneNavi_(make<platform::Navigator>())
{
    setShowsActionBar(false);
    setKept(true);
}

List<Text> MobileExploreView::getIDs() const
{
    return keys({u"My Reports"}, View2::getIDs());
}

void MobileExploreView::createChildren()
{
    View2::createChildren();
    addElement(evpaneNavi_);
    addElement(bar_);
    addWayOut(u"Back", u"backIcon", &MobileExploreView::goBack);
    home_ = addWayOut(u"Home", u"homeIcon", &MobileExploreView::goHome);
    recentFiles_ = addWayOut(u"Recent", u"openIcon", &MobileExploreView::showRecentFiles);

    // Tells popCovering() how far to go back until this screen is on top again.
    depth_ = navigator()->depth();
    listen(on::addedToStage, Handler(this, &MobileExploreView::shown));
    analyzerContext_ = data()->get(u"context").object<MobileExploreViewContext>();
    if (analyzerContext_)
        analyzerContext_->setNavigator(navigator());
    if (const auto entry = data()->get(u"entry").object<fl::RepositoryEntry>()) {
        sheetTitle_ = entry->getLabel();
        // The first sheet gets this screen's whole record, so its entry, context, parameters and
        // event need no copying. open() builds a new record for later ones.
        evpaneNavi_->push({&MobileEVPaneView::kClass}, data());
    }
    showWaysOut();

    // An update from the app builds the buttons anew, while one from a sheet only checks which of
    // them are enabled.
    if (const Ref<Component> app = MobileTool::getApp())
        app->listen(MobileEvent::ACTION_UPDATE, Handler(this, &MobileExploreView::buildActions));
    evpaneNavi_->listen(MobileEvent::ACTION_UPDATE, Handler(this, &MobileExploreView::checkActions));
    evpaneNavi_->listen(MobileEvent::NAVIGATE, Handler(this, &MobileExploreView::navigateAsked));
    evpaneNavi_->listen(MobileEvent::OPEN_VIEWSHEET, Handler(this, &MobileExploreView::openAsked));
    // This also serves the screens above that don't handle BACK themselves.
    stage()->onButton(Stage::Button::back, this, [this] {
        goBack();
        return true;
    });
}

void MobileExploreView::updateDisplayList(double width, double height)
{
    View2::updateDisplayList(width, height);
    const double top = bar_->preferredHeight();
    bar_->setActualSize(width, top);
    evpaneNavi_->move(0, top);
    evpaneNavi_->setActualSize(width, height - top);

    // Beside the actions there is only Back in the full bar, otherwise Back, Home and Recent;
    // Recent counts even while it is hidden. Four actions on a width of 360 make 7 buttons of at
    // most 51 each, or less if the style asks for less. The count is at least 1, so the division
    // holds.
    const double buttons = double(analyzerActions_.size()) + (allActions_ ? 1 : 3);
    const double buttonWidth = std::floor(std::min(styleNumber(u"buttonWidth"), width / buttons));
    fitIntoBar(bar_->left(), buttonWidth);
    fitIntoBar(bar_->right(), buttonWidth);
}

// ---- The bar.

Ref<ImageButton> MobileExploreView::addWayOut(const Text& name, Name icon,
                                              void (MobileExploreView::*tapped)())
{
    const auto button = make<ImageButton>(style(icon));
    button->setName(name);
    button->listen(on::tap, Handler(this, tapped));
    bar_->left().addElement(button);
    return button;
}

void MobileExploreView::showWaysOut()
{
    bar_->setTitle(allActions_ ? Text() : sheetTitle_);
    platform::showPart(home_.get(), !allActions_);
    // One recent file alone is usually the open sheet itself, which its view adds to the list, so
    // the button needs a second one.
    platform::showPart(recentFiles_.get(), !allActions_ && MobileTool::getRecentOpenFiles()->size() > 1);
}

void MobileExploreView::setShowAllActions(bool all)
{
    allActions_ = all;
    buildActions();
}

MobileEVPaneView* MobileExploreView::paneView() const
{
    return as<MobileEVPaneView>(evpaneNavi_->active());
}

std::vector<Ref<MobileAnalyzerAction>> MobileExploreView::makeActions(MobileEVPane& pane)
{
    std::vector<Ref<MobileAnalyzerAction>> actions;
    // Each action, "More" included, also has to be visible by its label for this sheet, whatever
    // the permission says.
    const auto add = [&](const Ref<fl::AnalyzerAction>& action) {
        if (pane.getViewsheetVSAssemblyInfo()->isActionVisible(action->getLabel()))
            actions.push_back(MobileAnalyzerAction::of(action));
    };
    // The permission lists what is forbidden: a word that isn't found in it is allowed, and an
    // empty text allows everything.
    const auto permits = [&](QStringView word) { return !pane.getPermission().view().contains(word); };
    const auto says = [&](const Text& key) { return pane.getEntry()->getObjProperty(key) == u"true"; };

    if (permits(u"PageNavigation")) {
        add(make<fl::VSPreviousAction>(analyzerContext_.get()));
        add(make<fl::VSNextAction>(analyzerContext_.get()));
    }
    if (allActions_) {
        if (permits(u"Refresh"))
            add(make<fl::VSRefreshAction>(analyzerContext_.get()));
        if (permits(u"ExportVS") && pane.getVSExportTypes().isFilled())
            add(make<MobileExportVSAction>(&pane));
        if (permits(u"Schedule"))
            add(make<MobileScheduleAction>(&pane));
        if (permits(u"Email"))
            add(make<MobileEmailAction>(&pane));
        if (!pane.isSnapshot() && says(u"__annotated__"))
            add(make<fl::AnnotationAction>(&pane, says(u"__annotation__")));
        if (!pane.isSnapshot() && permits(u"Bookmark"))
            add(make<MobileBookmarkAction>(&pane));
    }
    add(make<MobileMoreAction>(this));
    return actions;
}

void MobileExploreView::buildActions()
{
    MobileEVPane* pane = paneView() ? &paneView()->context() : nullptr;
    // As long as the sheet hasn't opened, the bar keeps the buttons it has.
    if (!pane || !pane->getEntry() || !pane->getViewsheetVSAssemblyInfo())
        return;
    // Without "More" the full bar could never be left.
    allActions_ = allActions_ && pane->getViewsheetVSAssemblyInfo()->isActionVisible(u"More");
    analyzerActions_ = makeActions(*pane);
    bar_->right().removeAllElements();
    for (const Ref<MobileAnalyzerAction>& action : analyzerActions_) {
        const Ref<ImageButton> button = action->createImageButton();
        button->setName(action->getLabel());
        bar_->right().addElement(button);
    }
    // Follows the loop because it works on the buttons made there. The new layout is needed since
    // the number of buttons decides their width.
    checkActions();
    showWaysOut();
    requestLayout();
}

void MobileExploreView::checkActions()
{
    for (const Ref<MobileAnalyzerAction>& action : analyzerActions_) {
        action->checkEnabled();
        action->getComponent()->setOpacity(action->isEnabled() ? 1 : styleNumber(u"disabledAlpha"));
    }
}

// ---- Going elsewhere.

void MobileExploreView::navigateAsked(Event& event)
{
    // The event carries either a record, whose "cls" names the screen to push, or the text
    // "popUp", which asks to leave the front sheet.
    if (const Ref<Record> data = event.data.record()) {
        // A sheet has one detail pane at a time.
        if (data->get(u"cls").token().info == &DetailView::kClass)
            popDetails();
        // Keeps endCovered() from destroying sheets until shown() says that this screen is visible
        // again.
        isCovered_ = true;
        navigator()->push(data->get(u"cls").token(), data);
    } else if (event.data.text() == u"popUp") {
        popCovering();
        // Goes back to the sheet before, if there is one; if not, this whole screen goes.
        if (!paneView() || !paneView()->giveWay())
            navigator()->popScreen(*this);
    }
}

// ---- Leaving a sheet.

// Makes sure that the user loses nothing with the sheet. What was typed and what is still being sent goes
// through first, and the user is asked about what waits for a button or to be saved.
void MobileExploreView::leaveFor(Callback<> goOn)
{
    if (!analyzerContext_)
        return goOn();
    // Kept in a member because the answers come later, through changesSettled() and perhaps a
    // check of the forms. A second call before then replaces the step.
    goOn_ = std::move(goOn);
    platform::FocusManager::clearFocus();
    // A wheel or a calendar that is still open has borrowed the focus, and gives it back to its field.
    for (const Ref<platform::Component>& popUp : platform::PopUps::all()) {
        if (auto* list = as<platform::Callout>(popUp))
            list->close();
    }
    platform::FocusManager::clearFocus();
    // Nothing is added to what has to go through.
    evpaneNavi_->setChildrenTakePointer(false);
    // Has to come before whenSettled(), so that events still held in the queue are among those
    // waited for.
    fl::EventQueue::getEventQueue().runWaiting();
    analyzerContext_->startLoading();
    analyzerContext_->whenSettled({this, &MobileExploreView::changesSettled});
}

void MobileExploreView::cancelLeaving()
{
    evpaneNavi_->setChildrenTakePointer(true);
    goOn_ = {};
}

void MobileExploreView::changesSettled(bool allGotThrough)
{
    // Ends the loading sign that leaveFor() started. If something didn't get through, the user
    // stays on the sheet and the stored step is dropped.
    analyzerContext_->stopLoading();
    if (!allGotThrough)
        return cancelLeaving();
    const MobileEVPaneView* view = paneView();
    const bool isOpen = view && !view->isDestroyed();
    // Unapplied work is reason enough to ask, so the forms are checked only without it. An open
    // sheet with a form table and nothing unapplied goes through checkForms(), which answers to
    // workChecked(); a destroyed or missing one goes straight on with false.
    const bool isWaiting = isOpen && fl::VSUtil::hasUnappliedWork(&view->context());
    if (isOpen && !isWaiting && view->context().hasFormTable())
        fl::VSUtil::checkForms(view->context(), {this, &MobileExploreView::workChecked});
    else
        workChecked(isWaiting);
}

void MobileExploreView::workChecked(bool wouldLose)
{
    // Another message may take the place of the question, and then nobody answers.
    evpaneNavi_->setChildrenTakePointer(true);
    // Taken out of the member before it runs, so the step can itself lead to a new leaveFor()
    // without being overwritten or run again.
    const Callback<> goOn = std::exchange(goOn_, {});
    if (wouldLose && goOn)
        fl::VSUtil::confirmLoss(goOn);
    else
        goOn();
}

void MobileExploreView::openAsked(Event& event)
{
    // The record is taken out of the event now, because the step runs only after the changes have
    // settled.
    leaveFor({this, [this, request = event.data.record()] { openViewsheet(request); }});
}

void MobileExploreView::popDetails()
{
    if (auto* details = as<DetailView>(navigator()->active()))
        navigator()->popScreen(*details);
}

void MobileExploreView::openViewsheet(const Ref<Record>& request)
{
    // The answer that was waited for may bring a screen that covers this one by then, such as details.
    platform::nextFrame({this, [this, request] { open(request); }});
}

void MobileExploreView::open(const Ref<Record>& request)
{
    // Where the link was may cover this screen. Nothing can be pushed until it shows again.
    if (!isOnStage()) {
        // Only the first request pops the covering screens. Another one that comes before shown()
        // just takes its place, so the latest is opened.
        if (!std::exchange(asked_, request))
            popCovering();
        return;
    }
    sheetTitle_ = request->get(u"entry").object<fl::RepositoryEntry>()->getLabel();
    showWaysOut();
    // The sheet before stays below the new one until endCovered() finds the new one open, so there
    // is something to return to if opening fails.
    evpaneNavi_->push({&MobileEVPaneView::kClass}, recordOf({{u"entry", request->get(u"entry")},
                                                             {u"parameters", request->get(u"parameters")},
                                                             {u"context", analyzerContext_},
                                                             {u"event", request->get(u"event")}}));
}

void MobileExploreView::shown()
{
    // Cleared first, or endCovered() would return at once. asked_ is emptied before open(), which
    // may store the request again if the screen is covered once more.
    isCovered_ = false;
    endCovered();
    if (const Ref<Record> request = std::exchange(asked_, {}))
        open(request);
}

void MobileExploreView::popCovering()
{
    // The number of pops is fixed at the start: from depth 5 down to a depth_ of 2 it is three,
    // whatever the navigator reports in between.
    for (int depth = navigator()->depth(); depth > depth_; --depth)
        navigator()->pop();
}

void MobileExploreView::showRecentFiles()
{
    const auto callout = make<RecentOpenFileCallout>();
    // A choice from the list takes the same way as a link in a sheet, so unsaved work is asked
    // about here too.
    callout->listen(MobileEvent::OPEN_VIEWSHEET, Handler(this, &MobileExploreView::openAsked));
    callout->open(recentFiles_.get(), platform::PopUps::Mode::modal);
}

void MobileExploreView::goBack()
{
    // Only this screen itself has work to settle. When another one is on top, just that one goes.
    if (navigator() && navigator()->active() == this)
        leaveFor({this, [this] { platform::nextFrame({this, &MobileExploreView::close}); }});
    else
        popTop();
}

void MobileExploreView::close()
{
    // Something may have been pushed since Back was touched, while the changes settled or a
    // question was open.
    popCovering();
    navigator()->popScreen(*this);
}

// Pops one particular screen, so that a second touch at the same moment doesn't pop another.
void MobileExploreView::popTop()
{
    platform::Screen* top = navigator() ? navigator()->active() : nullptr;
    // A screen that asks for variables is told of the refusal instead of being popped from here.
    if (auto* question = as<VariableInputView>(top))
        question->cancel();
    else if (top)
        navigator()->popScreen(*top);
}

void MobileExploreView::goHome()
{
    leaveFor({this, [this] {
                  navigator()->replaceAll({&PortalView::kClass}, {},
                                          {Transition::Kind::cover, Transition::Way::right});
              }});
}

void MobileExploreView::replaceBy(const Ref<Record>& data)
{
    // Doesn't pass through leaveFor(), so nothing is settled or asked here. The covering screens
    // go first, so that the one replaced is this one.
    popCovering();
    navigator()->replace({&kClass}, data);
}

void MobileExploreView::paneViewCreated(MobileEVPaneView& view)
{
    // Held weakly: the list only serves to find the views that have to be destroyed, and some may
    // be gone by then.
    paneViews_.emplace_back(&view);
    sheetTitle_ = view.data()->get(u"entry").object<fl::RepositoryEntry>()->getLabel();
    showWaysOut();
}

void MobileExploreView::endCovered()
{
    MobileEVPaneView* front = paneView();
    // Without an id the front sheet is still opening or has failed, and the ones below may be
    // needed again.
    if (isCovered_ || !front || front->isDestroyed() || !front->context().getID())
        return;
    // The list is swapped in one step for one with only the front view. With A, B and C opened in
    // turn and C in front, A and B are destroyed and C remains.
    for (const Weak<MobileEVPaneView>& view : std::exchange(paneViews_, {Weak(front)})) {
        if (view && view.get() != front)
            view->destroy();
    }
    evpaneNavi_->releaseCovered();
}

void MobileExploreView::paneViewReturned(const MobileEVPaneView& view)
{
    sheetTitle_ = view.data()->get(u"entry").object<fl::RepositoryEntry>()->getLabel();
    showWaysOut();
    // The actions are bound to the pane they were made for, so the bar must be built again for the
    // sheet that is back in front.
    buildActions();
}

void MobileExploreView::leaving(Leaving kind)
{
    // A push only covers this screen, which then keeps its sheets and its handler for the back
    // button. Any other kind ends it, and the handler, which uses this object, has to go.
    if (kind != Leaving::push)
        Stage::current()->offButton(Stage::Button::back, this);
    if (!analyzerContext_)
        return;
    if (kind != Leaving::push) {
        if (const MobileEVPaneView* view = paneView();
            view && !view->isDestroyed() && analyzerContext_->getContext(view->context().getID())) {
            // Sent before the views are destroyed, since destroy() takes the pane out of the
            // context. A sheet that the context no longer lists gets no close event.
            const auto event = make<fl::CloseViewsheetEvent>();
            event->setID(view->context().getID());
            analyzerContext_->fireAssetEvent(event);
        }
        // The sheets that were opened before it would otherwise keep asking the server for ever.
        for (const Weak<MobileEVPaneView>& view : std::exchange(paneViews_, {})) {
            if (view)
                view->destroy();
        }
        evpaneNavi_->popAll();
    }
    // Applies to a push as well: the loading sign doesn't stay on over the next screen.
    analyzerContext_->stopLoading();
}

}  // namespace mobile
