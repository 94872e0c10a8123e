/*
 * Lays out a container that stacks its children below a title and below the rows for outer
 * selections. A new info goes through processInfoChanged to layout0, which sets the scroll bar,
 * places the children, records boundaries_ and finally fills the rows. Children, boundaries and
 * rows are all shifted by the value of the scroll bar, so the bar has to be settled before the
 * rest. The recorded boundaries then serve the gestures as places for drops and edges for
 * resizing. Opening a child also ends in layout0, and may name other children to be closed through
 * an event.
 */
#include "fl/gui/vs/object/currentselection/VSCurrentSelectionObj.h"

#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/gui/vs/action/selection/SelectionActions.h"
#include "fl/gui/vs/object/base/ObjectToolbar.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/EventQueue.h"
#include "fl/util/Texts.h"
#include "fl/widget/base/SwipeScroll.h"
#include "platform/control/DragManager.h"
#include "platform/control/Icon.h"
#include "platform/control/pane/ScrollBar.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

// Both marks grow with markScaleOf, so this is the size at scale 1.
constexpr double kTriggerSize = 9;
constexpr double kRestingOpacity = 0.35;

// The height that stays of a child once it is closed, which dropDownChanged uses to see how much
// room closing gives. A child of another kind counts as 0.
double titleRowHeightOf(const VSObject& child)
{
    const auto* slider = as<const VSTimeSlider>(&child);
    const auto* list = as<const VSComposite>(&child);
    return slider ? slider->getTitleRowHeight() : list ? list->getTitleRowHeight() : 0;
}

}  // namespace

VSCurrentSelectionObj::VSCurrentSelectionObj() = default;

void VSCurrentSelectionObj::createChildren()
{
    VSCompositeObj::createChildren();
    outContainer_ = make<platform::Component>();
    outContainer_->setClips(true);
    addChild(outContainer_);
    listen(on::wheel, Handler(this, &VSCurrentSelectionObj::wheel));
    listen(on::press, Handler(this, &VSCurrentSelectionObj::startResize));
    swipe_ = make<SwipeScroll>(*this);
    // The move listener sits on the stage and not on this view, so it has to be taken off when the
    // view leaves.
    listen(on::removedFromStage, Handler(this, u"removed", [this] { trackPointer(false); }));
}

void VSCurrentSelectionObj::clear()
{
    trackPointer(false);
    if (outContainer_)
        outContainer_->removeAllChildren();
    // Must go together with the cells in outContainer_: resetOutSelection creates new rows from
    // the size of this vector upwards.
    outsels_.clear();
    components_.clear();
    boundaries_.clear();
    VSCompositeObj::clear();
}

// Needs an info of this kind. layout0, supportsDnd and getClearableNames test getAssemblyInfo
// before they come here.
CurrentSelectionVSAssemblyInfo& VSCurrentSelectionObj::getCSInfo() const
{
    return *Ref(infoAs<CurrentSelectionVSAssemblyInfo>());
}

// NaN stands for a ratio that was not set. The title column then gets its initial width, but at
// most half of the view: at scale 1, a width of 400 gives 100 / 400 = 0.25, and a width of 150
// gives 0.5. The test for NaN comes first because std::clamp would let it through.
double VSCurrentSelectionObj::getTitleRatio() const
{
    const double ratio = getCSInfo().getTitleRatio();
    return std::isnan(ratio) ? std::min(TITLE_MAX_WIDTH * markScaleOf(*this) / getPixelSize().width, 0.5)
                             : std::clamp(ratio, 0.0, 1.0);
}

void VSCurrentSelectionObj::processInfoChanged()
{
    VSCompositeObj::processInfoChanged();
    const std::vector<Ref<VSObject>> children = getChildren();
    // The exchange stores the new children while the loop runs over the former ones. Those that
    // still exist but are no longer in the container lose their link to it; those already
    // destroyed are skipped by the weak reference.
    for (const Weak<VSObject>& former : std::exchange(components_, {children.begin(), children.end()})) {
        if (former && std::ranges::count(children, former.lock()) == 0)
            former->clearContainer();
    }
    for (const Ref<VSObject>& child : children) {
        if (as<CurrentSelectionComponent>(child))
            child->refresh();
    }
    // The first layout is done at once, so that nothing jumps. The second one waits until the children show
    // their new infos.
    layout0();
    layout();
    // The child was noted before it moved in. It is opened once an info has really put it here,
    // and dropDownChanged uses up the note.
    if (const Ref<VSObject> arrived = expandChild_.lock(); arrived && arrived->getContainer() == this)
        dropDownChanged(*arrived, true);
    // During a drag the grip has to survive a new info, or mouseUp would find nothing to resize.
    if (!resizing_)
        clearResizeMark();
}

// ---- The stack.

void VSCurrentSelectionObj::layout()
{
    // Waits in the event queue. Code that needs the new places at once calls layout0 itself, as
    // dropDownChanged does.
    EventQueue::getEventQueue().addEvent(u"layout", {this, &VSCurrentSelectionObj::layout0});
}

void VSCurrentSelectionObj::layout0()
{
    // A queued call can come when the view has no info or context.
    if (!getAssemblyInfo() || !getVSContext() || !outContainer_)
        return;
    const std::vector<Ref<VSObject>> children = getChildren();
    double contentHeight = outRowCount() * getDataRowHeight();
    for (const Ref<VSObject>& child : children)
        contentHeight += child->getPixelSize().height;
    // Has to come before the places are computed, since it may create the bar or lower its value.
    resetScrollBar(contentHeight);

    const double top = getTitleRowHeight();
    // Pins a place to the room below the title. The minimum is applied last, so a view lower than
    // its title yields its own height, where std::clamp would get an invalid range.
    const auto inSight = [&](double place) { return std::min(std::max(place, top), height()); };
    // The top of the first child, moved up by what has been scrolled.
    double next = top + outRowCount() * getDataRowHeight() - (vscroll_ ? vscroll_->value() : 0);
    boundaries_.clear();
    for (const Ref<VSObject>& child : children) {
        placeChild(*child);
        boundaries_.push_back(inSight(next));
        next += child->height();
    }
    // The lower end of the last child gets a boundary if it is above the bottom of the view, which
    // is added in any case. With a title of 20, a height of 200 and children of 30 and 50, the
    // boundaries are 20, 50, 100 and 200. With children of 100 and 150 they are 20, 120 and 200.
    // Without children the list stays empty.
    if (!children.empty() && next < height())
        boundaries_.push_back(inSight(next));
    if (!children.empty())
        boundaries_.push_back(height());
    resetOutSelection();
}

// Places a child, and cuts off what lies above or below the room for children.
void VSCurrentSelectionObj::placeChild(VSObject& child)
{
    child.setTopOffset(vscroll_ ? vscroll_->value() : 0);
    const platform::Rect own = getPixelBounds();
    const platform::Rect box = child.getPixelBounds();
    // For a view at y 100 with a title of 20 and a height of 200, a child at y 90 with a height of
    // 60 loses 30 at the top and nothing at the bottom. 30 are shown, so its window starts at 30
    // and is 31 high. A child with nothing left to show gets a window of height 0, without the
    // extra unit.
    const double cutTop = std::max(own.y + getTitleRowHeight() - box.y, 0.0);
    const double cutBottom = std::max(box.bottom() - own.bottom(), 0.0);
    const double shown = box.height - cutTop - cutBottom;
    if (cutTop > 0 || cutBottom > 0)
        child.setScrollWindow(platform::Rect{0, cutTop, box.width + 1, shown > 0 ? shown + 1 : 0});
    else
        child.setScrollWindow({});
    child.layoutVSObject();
}

void VSCurrentSelectionObj::moveChild(VSObject& child, const Position& position)
{
    // Keeps a child from being moved over the title; x is taken as given.
    child.move(position.x, std::max(position.y, getPixelPosition().y + getTitleRowHeight()));
}

// Notes which child is to open when it arrives. For another container that is its last child, and
// an empty container leaves the note as it was. A view that cannot be a component here clears the
// note, and one that is already inside changes nothing.
void VSCurrentSelectionObj::setExpandChild(VSObject& child)
{
    if (child.getContainer() == this)
        return;
    if (!as<VSCurrentSelection>(&child))
        expandChild_ = as<CurrentSelectionComponent>(&child) ? &child : nullptr;
    else if (const std::vector<Ref<VSObject>> held = child.getChildren(); !held.empty())
        expandChild_ = held.back();
}

void VSCurrentSelectionObj::dropDownChanged(VSObject& child, bool shown)
{
    // The note is read, and thereby cleared, just when a child opens. If setDropDownVisible below
    // leads back here, the call takes the normal path.
    const bool hasArrived = shown && std::exchange(expandChild_, nullptr) == &child;
    if (auto* component = as<CurrentSelectionComponent>(&child);
        component && hasArrived && child.getGridSize().height == 1)
        return component->setDropDownVisible(true);

    // Room left below the title and the rows once the heights of the children are taken off;
    // negative means that they do not fit. With 280 to share and children of 200 (just opened),
    // 120 and 60, it is -100. Closing the one of 120 down to a title of 20 gives back 100, so the
    // loop ends and the one of 60 stays open.
    double room = height() - getTitleRowHeight() - outRowCount() * getDataRowHeight();
    std::vector<Ref<VSObject>> open;
    for (const Ref<VSObject>& other : getChildren()) {
        room -= other->getPixelSize().height;
        const auto* component = as<CurrentSelectionComponent>(other);
        if (shown && other != &child && component && component->isDropDownVisible())
            open.push_back(other);
    }
    // Closes the tallest children first, until the rest fits.
    std::ranges::stable_sort(open, std::greater(), [](const Ref<VSObject>& each) { return each->height(); });
    Text names = child.getName();
    Text status = textOf(shown);
    // Nothing is closed here. Names and states are joined in the same order, separated by slashes,
    // and sent in one event. When a child closes, the list is empty and that child alone is
    // reported.
    for (auto other = open.begin(); other != open.end() && room < 0; ++other) {
        names = names + u"/" + (*other)->getName();
        status = status + u"/false";
        room += (*other)->height() - titleRowHeightOf(**other);
    }
    layout0();
    getVSContext()->fireAssetEvent(make<ChangeCSComponentStatusEvent>(names, status));
}

// ---- Scrolling.

void VSCurrentSelectionObj::resetScrollBar(double contentHeight)
{
    const double band = height() - getTitleRowHeight();
    const double hidden = contentHeight > band ? contentHeight - band : 0;
    // Created when first needed and then kept. If everything fits later, the maximum becomes 0 and
    // showScrollBar hides both the bar and the trigger.
    if (hidden > 0 && !vscroll_) {
        vscroll_ = make<platform::ScrollBar>();
        vscroll_->setStyleName(u"filterScrollBar");
        vscroll_->setOpacity(kRestingOpacity);
        // Scrolling repeats the whole layout, because the cut-off windows and boundaries_ depend
        // on the value, too.
        vscroll_->listen(on::change, Handler(this, &VSCurrentSelectionObj::layout0));
        vscroll_->listen(on::enter, Handler(this, u"entered", [this] { vscroll_->setOpacity(1); }));
        vscroll_->listen(on::leave,
                         Handler(this, u"left", [this] { vscroll_->setOpacity(kRestingOpacity); }));
        vscroll_->listen(on::click, Handler(this, u"kept", [](Event& event) { event.stop(); }));
        vscrollTrigger_ = make<platform::Icon>(style(u"vscrollTrigger"));
        addChild(vscrollTrigger_);
        addChild(vscroll_);
        swipe_->registerVScrollBar(vscroll_, 1 / platform::densityScale());
    }
    if (!vscroll_)
        return;
    // Children cover everything but the title, so the trigger stands there. The scroll bar stands beside the
    // container.
    const double scale = markScaleOf(*this);
    const double size = kTriggerSize * scale;
    // Leaves half its size free at the right: in a view of width 200 at scale 1, it reaches from
    // 186.5 to 195.5.
    vscrollTrigger_->move(width() - 1.5 * size, std::max((getTitleRowHeight() - size) / 2, 0.0));
    vscrollTrigger_->setActualSize(size, size);
    vscroll_->setScale(scale);
    vscroll_->move(width(), getTitleRowHeight());
    // Divided by the scale because the bar is itself scaled: a band of 280 at scale 2 needs a
    // length of 140.
    vscroll_->setActualSize(platform::ScrollBar::kThickness, band / scale);
    vscroll_->setPageSize(band);
    vscroll_->setMaximum(hidden);
    // When the content shrinks, the old value may lie beyond the end: 50 becomes 30 if 30 are
    // hidden now.
    vscroll_->setValue(std::min(vscroll_->value(), hidden));
    showScrollBar(true);
}

void VSCurrentSelectionObj::showScrollBar(bool shows)
{
    if (!vscroll_)
        return;
    // Bar and trigger take turns, and neither shows when there is nothing to scroll.
    vscroll_->setVisible(vscroll_->maximum() > 0 && shows);
    vscrollTrigger_->setVisible(vscroll_->maximum() > 0 && !shows);
    resetTop();
}

void VSCurrentSelectionObj::resetTop()
{
    if (!vscroll_)
        return;
    GUITool::activate(*vscrollTrigger_);
    GUITool::activate(*vscroll_);
}

void VSCurrentSelectionObj::wheel(platform::PointerEvent& event)
{
    // Without a visible bar the event is not stopped, so that something further out can scroll.
    if (!vscroll_ || !vscroll_->isVisible())
        return;
    vscroll_->userMove(vscroll_->value() - event.delta);
    event.stop();
}

// Called for the children, too, since they pass their events on.
void VSCurrentSelectionObj::thisRollOver(platform::PointerEvent& event)
{
    if (platform::DragManager::isDragging())
        return;
    VSCompositeObj::thisRollOver(event);
    trackPointer(true);
    if (isEnabled())
        showScrollBar(true);
}

void VSCurrentSelectionObj::thisRollOut(platform::PointerEvent& event)
{
    VSCompositeObj::thisRollOut(event);
    // The bar stands at the right of the view, outside its width, so the pointer may leave the
    // view and still be on it. A pressed button means that a drag may be going on, which needs the
    // tracking.
    if (mouseIn() || event.buttonDown || (vscroll_ && platform::mouseIn(*vscroll_)))
        return;
    trackPointer(false);
    clearResizeMark();
    showScrollBar(false);
}

// ---- The selections outside.

int VSCurrentSelectionObj::outRowCount() const
{
    return getCSInfo().isShowCurrentSelection() ? Tool::orEmpty(getCSInfo().getOutSelectionTitles())->size()
                                                : 0;
}

Ref<VSObject> VSCurrentSelectionObj::outSelection(int index) const
{
    const List<Text> names = Tool::orEmpty(getCSInfo().getOutSelectionNames());
    // An index out of range gives an empty result. getMobileActions relies on this when the chosen
    // name is gone and its index is not found.
    return index >= 0 && index < names->size() ? getVSContext()->getObject(siblingName(names->at(index)))
                                               : Ref<VSObject>();
}

void VSCurrentSelectionObj::resetOutSelection()
{
    const CurrentSelectionVSAssemblyInfo& info = getCSInfo();
    const List<Text> values = Tool::orEmpty(info.getOutSelectionValues());
    // Takes the shorter of the two lists, so that at(i) is valid for titles and values alike.
    const int count = std::min(outRowCount(), values->size());
    outContainer_->move(0, getTitleRowHeight());
    outContainer_->setActualSize(width(), std::max(height() - getTitleRowHeight(), 0.0));
    // Rows are added when there are too few and are otherwise reused; surplus ones are hidden. The
    // index a handler captures therefore stays that of its row until clear drops them all.
    for (int i = int(outsels_.size()); i < count; ++i) {
        const Ref<VSTitleCell>& row = outsels_.emplace_back(make<VSTitleCell>());
        row->listen(on::press, Handler(this, u"row", [this, i](Event& event) { rowPressed(i, event); }));
        outContainer_->addChild(row);
    }

    for (int i = 0; i < int(outsels_.size()); ++i) {
        VSTitleCell& row = *outsels_[std::size_t(i)];
        row.setVisible(i < count);
        row.addTitleDragListener(i < count && isEnabled() ? this : nullptr, &row);
        if (i >= count)
            continue;
        // Relative to outContainer_, which begins below the title and clips what is scrolled out.
        // At a row height of 18 and scrolled by 10, row 2 stands at 26.
        row.move(0, i * getDataRowHeight() - (vscroll_ ? vscroll_->value() : 0));
        row.setActualSize(width(), getDataRowHeight());
        row.setText(info.getOutSelectionTitles()->at(i));
        row.setFormat(getFormat());
        row.resetCompPos(true, 1, 0, Tool::orEmpty(Tool::split(values->at(i), u"; "))->items(),
                         getTitleRatio());
    }
}

// The button for a row stays that when an answer comes, and goes with the row.
Actions VSCurrentSelectionObj::getMobileActions()
{
    return chosenRow_ ? getClearAction(Tool::orEmpty(getCSInfo().getOutSelectionNames())->indexOf(chosenRow_))
                      : VSCompositeObj::getMobileActions();
}

Actions VSCurrentSelectionObj::getClearAction(int index)
{
    const Ref<VSObject> filter = outSelection(index);
    // Both the filter and this container must be interactive, otherwise there is no button.
    if (!filter || !filter->isInteractiveEnabled() || !isInteractiveEnabled())
        return {};
    return checkActionVisible({make<ClearSelectionAction>(this, index)});
}

void VSCurrentSelectionObj::rowPressed(int index, Event& event)
{
    ObjectToolbar* toolbar = getMiniToolbar();
    // Without the toolbar on this container, or over a grip, the press goes on to startResize. A
    // press stopped here does not get there, which is why chosenRow_ survives it.
    if (!toolbar || toolbar->parentObj() != this || isResize())
        return;
    event.stop();
    // Set before the refresh, since getMobileActions reads it. The name is kept and not the index,
    // as an answer may reorder the rows.
    chosenRow_ = getCSInfo().getOutSelectionNames()->at(index);
    refreshMobileActions();
    showMobileMinibar();
}

void VSCurrentSelectionObj::clearChildSelection(int index)
{
    if (const Ref<VSObject> filter = getAssemblyInfo() ? outSelection(index) : nullptr)
        ClearSelectionAction::clearFilter(*filter);
}

std::vector<Text> VSCurrentSelectionObj::getClearableNames() const
{
    std::vector<Text> names;
    if (!getAssemblyInfo() || !isInteractiveEnabled())
        return names;
    const auto add = [&](const Text& name) {
        const Ref<VSObject> filter = getVSContext()->getObject(name);
        // A name without a view is kept; a view that is there but not interactive is left out. A
        // name that is both member and outer selection is listed once.
        if ((!filter || filter->isInteractiveEnabled()) && std::ranges::count(names, name) == 0)
            names.push_back(name);
    };
    const List<Text> members = getCSInfo().getAbsoluteAssemblies();
    for (const Text& name : *members)
        add(name);
    if (const List<Text>& outside = getCSInfo().getOutSelectionNames();
        outside && getCSInfo().isShowCurrentSelection()) {
        for (const Text& name : *outside)
            add(siblingName(name));
    }
    return names;
}

Actions VSCurrentSelectionObj::getActions()
{
    return isInteractiveEnabled() ? Actions{make<ClearCurrentSelectionAction>(this)} : Actions();
}

}  // namespace fl
