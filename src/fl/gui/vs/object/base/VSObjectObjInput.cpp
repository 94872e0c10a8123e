// What a view does with touches and keys.
#include "fl/control/vs/event/InputEvents.h"
#include "fl/data/vs/input/ListInputVSAssemblyInfo.h"
#include "fl/data/vs/input/SubmitVSAssemblyInfo.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/gui/vs/object/base/ObjectMarks.h"
#include "fl/gui/vs/object/base/ObjectToolbar.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/InputQueue.h"
#include "fl/gui/vs/util/Annotations.h"
#include "fl/gui/vs/util/Hyperlinks.h"
#include "platform/control/Cursors.h"
#include "platform/control/DragManager.h"
#include "platform/control/KeyTaps.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

// The links that a viewer can follow.
List<Ref<HyperlinkEntry>> linksOf(const VSObject& view)
{
    const auto* output = view.infoAs<OutputVSAssemblyInfo>();
    return output && view.isPermitted(GridObject::VIEW) ? output->getHyperlinks()
                                                        : make<ListObject<Ref<HyperlinkEntry>>>();
}

void showAnnotationIcon(const VSObject& view, bool shows)
{
    const Ref<VSObject> annotation = VSUtil::getAnnoObj(view.getVSContext(), view.getAssemblyInfo().get());
    if (auto* note = as<VSAnnotation>(annotation))
        note->resetImage(shows);
}

}  // namespace

bool VSObjectObj::isLockApplied() const
{
    return isLockedObj() && !isEmbedded();
}

void VSObjectObj::flashLockIcon()
{
    if (!isLockApplied())
        return;
    marks().showLockIcon({(width() + ObjectMarks::kLockSize) / 2, (height() + ObjectMarks::kLockSize) / 2});
    marks().lockReleased();
}

void VSObjectObj::thisMouseDown(PointerEvent& event)
{
    click_.isDone = false;
    if (isLockApplied()) {
        if (isInGroupContainer())
            event.stopNow();
        if (isPermitted(LAYOUT))
            marks().showLockIcon(event.local());
        return;
    }
    const List<Ref<HyperlinkEntry>> links = linksOf(*this);
    const auto showMenu = [this, links] {
        VSUtil::showHyperLinkMenu(VSUtil::linkItems(links, getVSContext()), *this);
    };
    if (links->size() > (isPopComponent() ? 0 : 1))
        stage()->pointer().whenMeant(*this, {this, showMenu});
    selectAtPress(event);
}

// Called at the end of a tap. Following the link at the press already would leave the sheet when the user
// only wants to scroll or to pinch.
void VSObjectObj::followOnlyLink()
{
    const List<Ref<HyperlinkEntry>> links = linksOf(*this);
    if (links->size() == 1 && !isPopComponent() && !isLockApplied())
        VSUtil::showHyperlink(links->at(0)->link, getVSContext());
}

void VSObjectObj::thisClicked(PointerEvent& event)
{
    if (!getVSContext() || !getAssemblyInfo())
        return;
    const bool isViewer = isPermitted(VIEW);
    if (!click_.isDone && !(isViewer && isEmbedded() && infoAs<ComboBoxVSAssemblyInfo>()))
        clickVSObject(event);
    if (isLockApplied()) {
        if (isInGroupContainer())
            event.stopNow();
        return;
    }
    const auto* filter = as<AdhocFilter>(this);
    if (stage() && !(filter && filter->isPopup()))
        stage()->application().send(HIDE_ADHOC_FILTER);

    if (!isViewer)
        return deselectByClick(event);
    if (infoAs<OutputVSAssemblyInfo>())
        sendClick(event);
    if (isPopComponentMode() && as<VSTextInput>(this))
        setFocus();
}

void VSObjectObj::sendClick(const PointerEvent& event)
{
    const EVPane& pane = *getVSContext();
    const auto* submit = infoAs<SubmitVSAssemblyInfo>();
    // A value that the user is still being asked about goes along when that is answered.
    const bool hasInputs = submit && (!pane.inputs().events()->isEmpty() ||
                                      std::ranges::any_of(pane.getObjects(), &VSObject::isAsking));
    const bool hasUploads = submit && !pane.inputs().uploads().empty();
    const bool isClickable = getAssemblyInfo()->isClickable();
    if (!isClickable && !hasInputs && !hasUploads)
        return;

    const platform::Point place = stageToLocal(event.stage);
    const Ref<OnClickEvent> click =
        make<OnClickEvent>(getName(), place.x - getContentX(), place.y - getContentY());
    if (hasInputs)
        click->events = pane.inputs().events()->copy();
    click->putFlag(u"isClickable", isClickable);
    click->putFlag(u"autoRefresh", submit && submit->isRefresh());
    submitAfterUpload(click);
}

void VSObjectObj::submitAfterUpload(const Ref<OnClickEvent>& event)
{
    EVPane* pane = getVSContext();
    if (pane && event->events)
        pane->submitInputEvents(event);
    else if (pane)
        pane->fireAssetEvent(event);
}

void VSObjectObj::thisRollOver(PointerEvent& event)
{
    if (!getAssemblyInfo() || DragManager::isDragging() || !isEnabled())
        return;
    if (isPermitted(VIEW) && getAssemblyInfo()->isClickable())
        marks().showHand();
    fireEventToViewsheet(event);
    showAnnotationIcon(*this, true);
}

void VSObjectObj::thisRollOut(PointerEvent& event)
{
    if (needClearCursor())
        Cursors::remove(Cursors::current());
    fireEventToViewsheet(event);
    showAnnotationIcon(*this, false);
}

bool VSObjectObj::needClearCursor() const
{
    if (Cursors::current() == 0 || !getVSContext())
        return false;
    if (isInCurrentSelection())
        return as<VSObjectObj>(getContainer())->needClearCursor();
    const bool isOnHandle = isResizeBoxVisible() && getResizeBox()->getResizeType() != ResizeBox::NONE;
    return !DragManager::isDragging() && !isOnHandle && !isPaintFormat() && !isDragging();
}

bool VSObjectObj::needSetFocus() const
{
    const platform::Component* focused = platform::FocusManager::focused();
    return !focused || !platform::mouseIn(*focused);
}

void VSObjectObj::fireEventToViewsheet(const Event& event)
{
    if (VSObject* sheet = getParentVS())
        sheet->send(event.copy());
}

void VSObjectObj::fireEventToContainer(const Event& event)
{
    if (isInCurrentSelection())
        getContainer()->send(event.copy());
}

bool VSObjectObj::isInTabOrder() const
{
    return getVSContext() && getVSContext()->isPreviewPane();
}

// Objects that are disabled, or still wait for their data, are no tab stops.
void VSObjectObj::refreshTabStop()
{
    setTabStop(isInTabOrder() && isEnabled() && !isPending_);
}

bool VSObjectObj::answersTaps() const
{
    return isPermitted(VIEW) && isEnabled() && !infoAs<SubmitVSAssemblyInfo>() &&
           (!linksOf(*this)->isEmpty() ||
            (infoAs<OutputVSAssemblyInfo>() && getAssemblyInfo()->isClickable()));
}

// When the view itself has no use for a key, the key acts like a tap, or else brings up the toolbar.
void VSObjectObj::keyLetGo(platform::KeyEvent& event)
{
    if (event.owner != this || !platform::Component::hasFocus())
        return;
    if (answersTaps())
        platform::tapByKey(*this);
    else
        takeMobileMinibar();
}

void VSObjectObj::keyHeard(platform::KeyEvent& event)
{
    const bool isEnter = event.code == platform::key::enter, isSpace = event.code == platform::key::space;
    const bool hasToolbar = getMiniToolbar() && !infoAs<SubmitVSAssemblyInfo>();
    if (event.target == this && ((isEnter && hasToolbar) || ((isEnter || isSpace) && answersTaps())))
        return event.take(*this);

    // Ctrl+S reaches the pane by itself, unless the view floats above the pane or fills the screen.
    EVPane* pane = getVSContext();
    if (pane && pane->isPreviewPane() && event.ctrl && event.code == 'S' && !isInside(pane))
        pane->send(event.copy());
}

void VSObjectObj::focusHeard(platform::FocusEvent& event)
{
    if (getAssemblyInfo() && event.target == focusPart())
        provideAccessibility();
}

// ---- The toolbar at the bottom of the screen.

ObjectToolbar* VSObjectObj::getMiniToolbar() const
{
    return getVSContext() ? getVSContext()->getMiniToolbar() : nullptr;
}

void VSObjectObj::showMobileMinibarClick(PointerEvent&)
{
    takeMobileMinibar();
}

void VSObjectObj::takeMobileMinibar()
{
    ObjectToolbar* toolbar = getMiniToolbar();
    if (!toolbar)
        return;
    // The tap has just selected this view. Hiding the toolbar deselects the one that it was bound to.
    if (isSelected() && toolbar->parentObj() != this)
        toolbar->hide();
    toolbar->setParentObj(this);
    refreshMobileActions();
    showMobileMinibar();
}

void VSObjectObj::refreshMobileActions()
{
    ObjectToolbar* toolbar = getMiniToolbar();
    if (!toolbar || toolbar->parentObj() != this)
        return;
    Actions actions = getMobileActions();
    std::erase(actions, nullptr);
    if (!isMaxMode()) {
        toolbar->setActions(actions, true);
        return;
    }
    const Ref<Event> offer = make<Event>(ObjectToolbar::SHOW_MAXMODE_MINITOOLBAR);
    offer->data = recordOf({{u"mactions", make<ListObject<Ref<AnalyzerAction>>>(std::move(actions))}});
    send(offer);
}

void VSObjectObj::showMobileMinibar()
{
    ObjectToolbar* toolbar = getMiniToolbar();
    if (!toolbar || !toolbar->getActions())
        return;
    if (toolbar->getActions()->empty() && !toolbar->getStatus().isFilled())
        toolbar->hide();
    else
        toolbar->show();
}

Actions VSObjectObj::checkActionVisible(const Actions& actions) const
{
    const Ref<VSAssemblyInfo>& info = getAssemblyInfo();
    Actions offered = actions;
    std::erase_if(offered, [&](const Ref<AnalyzerAction>& action) {
        return !action || !info || !(info->isActionVisible(action->getFullLabel()) || isPermitted(EDIT));
    });
    return offered;
}

Ref<AnalyzerAction> VSObjectObj::createMultiSelectAction(bool isOn)
{
    const Ref<AnalyzerAction> action = ActionCatalog::make(u"MobileMultiSelectionAction", this);
    if (action)
        action->setSelected(isOn);
    return action;
}

}  // namespace fl
