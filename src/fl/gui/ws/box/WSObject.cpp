/*
 * Shows one object of a worksheet as a box on the grid, and turns what the user does with it into
 * selections and asset events for the pane. A new pane, info or name only marks the box as
 * changed; commitProperties() later brings place, size, title, message and frame up to date in one
 * pass. Pixels are derived from the info's cells through the pane's column and row edges, so
 * geometry needs both an info and a pane. The pane is a weak reference that clear() drops, while
 * the info stays.
 */
#include "fl/gui/ws/box/WSObject.h"

#include "fl/control/ws/event/AssemblyEvents.h"
#include "fl/data/ws/MirrorAssemblyInfos.h"
#include "fl/dnd/WorksheetTransferables.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/box/WSResizeBox.h"
#include "fl/gui/ws/box/WSTitlePane.h"
#include "fl/util/EventQueue.h"
#include "fl/widget/text/UITextField2.h"
#include "fl/widget/tools/DisplayTools.h"
#include "platform/control/DragManager.h"
#include "platform/control/FocusRing.h"
#include "platform/control/pane/Scroller.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr int kMostColumns = 100'000;
constexpr int kMostRows = 2000;

// Cuts off the fraction and keeps the result from 0 to most: 3.7 gives 3, -2 gives 0, and 5000
// with a limit of 2000 gives 2000. NaN fails the comparison and gives 0. The limit is applied
// before the cast, because casting a double that is too large for an int is undefined.
int within(double number, int most)
{
    return number > 0 ? int(std::min<double>(number, most)) : 0;
}

// A null info gives null, so this can be asked before an info is set. The raw pointer holds no
// reference; use it at once and don't store it.
const MirrorAssemblyImpl* outerMirrorOf(const Ref<WSAssemblyInfo>& info)
{
    const auto* mirror = dynamic_cast<const MirrorAssemblyInfo*>(info.get());
    return mirror && mirror->getImpl()->isOuterMirror() ? mirror->getImpl().get() : nullptr;
}

}  // namespace

WSObject::WSObject()
{
    setCanFocus(true);
    platform::FocusRing::showOnKeyFocus(*this);
}

// The title and the menu exist from here on, and clear(), getTitlePane() and the layout methods
// use the title without a test.
void WSObject::constructed()
{
    AbstractGridObject::constructed();
    outline_->setVisible(false);
    // The outline covers the whole box, so it must let presses through to what lies below.
    outline_->setTakesPointer(false);
    addChild(outline_);
    title_ = make<WSTitlePane>(*this);
    addChild(title_);
    listen(on::focusIn, Handler(this, &WSObject::focusGained));
    listen(on::press, Handler(this, &WSObject::pressed));
    listen(on::tap, Handler(this, &WSObject::tapped));
    listen(on::enter, Handler(this, &WSObject::thisRollOver));
    listen(on::leave, Handler(this, &WSObject::thisRollOut));
    listen(on::dragEnter, Handler(this, &WSObject::dragEnter));
    listen(on::dragDrop, Handler(this, &WSObject::drop));
    setContextMenu(make<ContextMenu>());
    getContextMenu()->listen(ContextMenu::MENU_SELECT, Handler(this, &WSObject::menuOpened));
}

// The pane is dropped last, so it can still be reached through getContext() while the toolbar and
// the base class are cleared.
void WSObject::clear()
{
    title_->clearToolbar();
    AbstractGridObject::clear();
    pane_ = nullptr;
}

// ---- What it shows.

WSPane* WSObject::getContext() const
{
    return pane_.get();
}

GridContext* WSObject::getGridContext() const
{
    return pane_.get();
}

void WSObject::setContext(WSPane* pane)
{
    pane_ = pane;
    refresh();
}

AssemblyInfo* WSObject::getAssemblyInfo0() const
{
    return info_.get();
}

void WSObject::setAssemblyInfo(const Ref<WSAssemblyInfo>& info)
{
    info_ = info;
    refresh();
}

// Several calls before the next commitProperties() lead to a single update. Without the flag that
// method would return after its base class's part.
void WSObject::refresh()
{
    isInfoChanged_ = true;
    requestProperties();
    requestLayout();
}

Text WSObject::getName() const
{
    return info_ ? info_->getName() : Text();
}

// Changes the info object itself, so other holders of the same info see the new name. The flag
// makes the next title repaint a full one.
void WSObject::setName(const Text& name)
{
    info_->setName(name);
    isTitleChanged_ = true;
    refresh();
}

// Needs an info, unlike getName(), which answers with an empty text when there is none. The same
// holds for the iconized, primary, editable and status getters below.
Text WSObject::getDescription() const
{
    return info_->getDescription();
}

bool WSObject::isIconized() const
{
    return info_->isIconized();
}

bool WSObject::isPrimary() const
{
    return info_->isPrimary();
}

bool WSObject::isEditable() const
{
    return info_->isEditable();
}

bool WSObject::isOuterMirror() const
{
    return outerMirrorOf(info_);
}

bool WSObject::isInPreviewPane() const
{
    return pane_ && pane_->isPreviewPane();
}

// Not the opposite of isInPreviewPane(): without a pane, or in a pane of another type, both are
// false.
bool WSObject::isInComposer() const
{
    return pane_ && !pane_->isPreviewPane() && pane_->getType() == WSPane::WSMODE;
}

Text WSObject::getStatus() const
{
    return info_->toText();
}

void WSObject::fireAssetEvent(const Ref<AssetEvent>& event)
{
    if (pane_)
        pane_->fireAssetEvent(event);
}

// ---- Its place.

WSObject::Cells WSObject::cells() const
{
    const Position& position = info_->getPosition();
    const Dimension& size = info_->getSize();
    return {within(position.x, kMostColumns), within(position.y, kMostColumns),
            within(size.width, kMostColumns), within(size.height, kMostRows)};
}

// The edge of a column past the grid is the grid's last edge plus one default width for each
// column beyond. With 10 columns, getWidth(8, 13) is the true width of columns 8 and 9 plus three
// default widths. Needs a pane, as getHeight() does.
double WSObject::getWidth(int from, int to) const
{
    const auto edge = [&, last = pane_->getColCount()](int col) {
        return pane_->getCellX(std::min(col, last)) + std::max(0, col - last) * SGrid::DEFAULT_COL_WIDTH;
    };
    return edge(to) - edge(from);
}

double WSObject::getHeight(int from, int to) const
{
    const auto edge = [&, last = pane_->getRowCount()](int row) {
        return pane_->getCellY(std::min(row, last)) + std::max(0, row - last) * SGrid::DEFAULT_ROW_HEIGHT;
    };
    return edge(to) - edge(from);
}

platform::Rect WSObject::getGridBounds() const
{
    const auto [col, row, cols, rows] = cells();
    return {getWidth(0, col), getHeight(0, row), getWidth(col, col + cols), getHeight(row, row + rows)};
}

double WSObject::titleHeight() const
{
    return getHeight(cells().row, cells().row + 1);
}

// The edge of the grid's view and that of a scroller around it are compared on the stage, where
// both have the same coordinates, and the one further right counts. The result is negative when
// the box begins to the right of that edge: with no scaling, an edge at 100 and a box at 150 give
// -50.
double WSObject::visibleLeft() const
{
    GridScrollpane* view = pane_ ? pane_->getScrollPane() : nullptr;
    if (!view || !stage())
        return 0;
    const auto* around = platform::findAncestor<platform::Scroller>(view);
    const double left = view->localToStage({pane_->getOffset().x, 0}).x;
    return stageToLocal({around ? std::max(left, around->localToStage({}).x) : left, 0}).x;
}

// The mirror image of visibleLeft(), less the room of the scroll bar. The result exceeds width()
// when the box ends before the visible part does.
double WSObject::visibleRight() const
{
    GridScrollpane* view = pane_ ? pane_->getScrollPane() : nullptr;
    if (!view || !stage())
        return width();
    const double right = view->localToStage({view->width() - view->barRoom().width, 0}).x;
    // On a touch screen the pane is as wide as its sheet, and a scroller shows a part of it.
    const auto* around = platform::findAncestor<platform::Scroller>(view);
    return stageToLocal({around ? std::min(right, around->localToStage({around->width(), 0}).x) : right, 0})
        .x;
}

void WSObject::commitProperties()
{
    AbstractGridObject::commitProperties();
    if (!pane_ || !info_ || !isInfoChanged_)
        return;
    // While the box is held, the update waits. The changed flag stays set, and refresh() asks for
    // this method again once the box is let go.
    if (isHeld(*this))
        return stage()->pointer().whenLetGo(*this, Handler(this, &WSObject::refresh));
    isInfoChanged_ = false;
    // An embedded box isn't placed by its own cells.
    if (!isEmbedded_)
        move(getGridBounds().x, getGridBounds().y);
    // The size comes before the title and the message, since both are laid out from width() and
    // height().
    resetRealSize();
    // The flag is reset before the call, so a change made during the repaint isn't lost.
    refreshTitle(std::exchange(isTitleChanged_, false));
    resetContent();
    refreshResizeBox();
}

void WSObject::resetRealSize()
{
    setExplicitSize(getGridBounds().width, getGridBounds().height);
}

void WSObject::refreshTitle(bool full)
{
    title_->setActualSize(width(), titleHeight());
    title_->setVisible(width() > 0 && height() > 0);
    // The toolbar is only hidden here; thisRollOver() shows it, under the opposite condition.
    if (isIconized() || isEmbedded_)
        title_->setToolbarVisible(false);
    title_->repaint(full);
}

void WSObject::resetContent()
{
    if (!content_) {
        content_ = make<UITextField2>();
        content_->setTakesPointer(false);
        // Index 1 instead of the end puts the message before the title in the order of children.
        addChild(content_, 1);
    }
    const Cells own = cells();
    const auto [col, row] = getContentPosition();
    // With the usual content position of {0, 1}, x is 0 and y is the height of the box's first
    // row, just below the title. A box one row high leaves a height of 0 for the message, and the
    // limits below keep the size from going negative.
    content_->move(getWidth(own.col, own.col + col), getHeight(own.row, own.row + row));
    content_->setActualSize(std::max(0.0, width() - content_->x()), std::max(0.0, height() - content_->y()));
    content_->setText(info_->getMessage());
}

void WSObject::updateDisplayList(double width, double height)
{
    AbstractGridObject::updateDisplayList(width, height);
    if (pane_ && width > 0) {
        EventQueue::getEventQueue().addEvent(
            u"size of " + textOf(getName()),
            {pane_.get(), [pane = pane_.get()] { pane->send(WSPane::SIZE_CHANGED); }}, 100);
    }
}

void WSObject::paint()
{
    // Cleared even if nothing is drawn afterwards, so a box without a pane, an info or a size
    // leaves no old picture behind.
    surface().clear();
    if (pane_ && info_ && width() > 0 && height() > 0)
        paintWSObject();
}

void WSObject::paintWSObject()
{
    title_->requestLayout();
    surface().lineStyle({.colour = platform::rgb24(styleNumber(u"borderColor")), .snapped = true});
    surface().fill(0xFFFFFF);
    surface().rect(0, 0, width(), height());
    surface().endFill();

    // The outline is drawn along with the box even while hidden, so setMatched() only has to
    // switch its visibility.
    outline_->surface().clear();
    outline_->surface().lineStyle({2, 0x0000FF, 0.8});
    outline_->surface().rect(0, 0, width() + 1, height() + 1);
}

// ---- What the user does.

bool WSObject::setSelected(bool selected, bool, bool)
{
    // Selections are counted, not timed, since several happen within one millisecond.
    static double moments = 0;
    // Leaving early also keeps the moment of a box that is already selected.
    if (selected == isSelected())
        return false;
    AbstractGridObject::setSelected(selected);
    // The counter is shared by all boxes. The first box selected gets 1 and the second 2;
    // selecting the first anew after it was deselected gives it 3. Deselecting leaves the number
    // as it is.
    if (selected)
        selectedMoment_ = ++moments;
    // The frame is made at the first selection, as most boxes are never selected.
    if (!getResizeBox() && isInComposer() && !isEmbedded_) {
        setResizeBox(make<WSResizeBox>(this));
        getResizeBox()->setContext(pane_.get());
    }
    if (getResizeBox()) {
        // The frame is kept when the box is deselected, so it is brought up to date before it
        // shows again.
        refreshResizeBox();
        getResizeBox()->setVisible(selected);
    }
    requestLayout();
    return true;
}

bool WSObject::isMatched() const
{
    return outline_->isVisible();
}

void WSObject::setMatched(bool matched)
{
    outline_->setVisible(matched);
    GUITool::activate(*outline_);
}

std::vector<platform::Component*> WSObject::getMoveObject()
{
    if (isEmbedded_)
        return {};
    return {title_.get()};
}

WSTitlePane& WSObject::getTitlePane() const
{
    return *title_;
}

void WSObject::addAction(Actions& actions, const Text& name, const std::vector<Value>& arguments)
{
    if (const Ref<AnalyzerAction> action = ActionCatalog::make(name, this, arguments))
        actions.push_back(action);
}

// The label says what a click will do, while the icon goes by the present state: a mirror that
// updates itself offers to disable that.
Ref<AnalyzerAction> WSObject::getAutoUpdateAction()
{
    const MirrorAssemblyImpl* mirror = outerMirrorOf(info_);
    if (!mirror)
        return {};
    return mirror->isAutoUpdate() ? ActionCatalog::make(u"SetUpdateModeAction", this,
                                                        {u"Disable Auto Update", u"autoUpdateIcon"})
                                  : ActionCatalog::make(u"SetUpdateModeAction", this,
                                                        {u"Enable Auto Update", u"autoUpdateDisableIcon"});
}

void WSObject::menuOpened()
{
    // Items are made anew at each opening; without this they would pile up.
    getContextMenu()->customItems.clear();
    if (!isInComposer())
        return;
    // Cut, copy and delete are made for the pane's context and not for this box, so the box has to
    // be selected first. One that is already selected leaves the selection alone, and the menu
    // then serves the whole group.
    if (!isSelected() && !isEmbedded_)
        pane_->setSelectedObject(Ref<GridObject>(this), false);
    fillMenu(*getContextMenu());
}

void WSObject::addItem(ContextMenu& menu, const Ref<AnalyzerAction>& action, bool separatorBefore)
{
    if (action)
        GUITool::createComponent(menu, action, action->isEnabled(), separatorBefore);
}

void WSObject::addDefaultItems(ContextMenu& menu)
{
    // Needs a pane, which menuOpened() has made sure of through isInComposer().
    AnalyzerContext* context = pane_->getAnalyzerContext().get();
    addItem(menu, ActionCatalog::make(u"SetPrimaryAction", this));
    if (isOuterMirror())
        addItem(menu, ActionCatalog::make(u"UpdateMirrorAction", this));
    addItem(menu, ActionCatalog::make(u"CutWSObjectAction", context), true);
    addItem(menu, ActionCatalog::make(u"CopyWSObjectAction", context));
    addItem(menu, ActionCatalog::make(u"DeleteObjectAction", context));
}

void WSObject::layoutActions()
{
    title_->requestLayout();
}

void WSObject::focusGained(platform::FocusEvent& event)
{
    // Focus by pointer is left out because presses select through clickWSObject(), and focus on a
    // child doesn't count as focus on the box.
    if (event.target.get() != this || !event.byKey || !isInComposer() || isEmbedded_)
        return;
    pane_->setSelectedObject(Ref<GridObject>(this), false);
    clickTitle();
}

void WSObject::pressed(PointerEvent& event)
{
    // A ctrl click is left to tapped(). Handled by both, it would select a box at the press and
    // take the selection back at the tap.
    if (event.ctrl)
        return;
    // Read before the click, because selecting the box can make the frame visible.
    const bool hadFrame = isResizeBoxVisible();
    clickWSObject(event);
    if (!hadFrame)
        dispatchMove(event);
}

void WSObject::tapped(PointerEvent& event)
{
    clickWSObject(event);
}

void WSObject::clickWSObject(PointerEvent& event)
{
    const bool hasKey = event.ctrl || event.shift;
    // A plain press on a selected box changes nothing, so a selected group stays together when it
    // is dragged. The last argument is false only for ctrl on a box that is selected already.
    if (pane_ && !isEmbedded_ && (hasKey || !isSelected()))
        pane_->setSelectedObject(Ref<GridObject>(this), hasKey && !isColumnSelected(),
                                 !event.ctrl || !isSelected());
}

void WSObject::doubleClickWSObject()
{
    if (!isInPreviewPane())
        iconize(!isIconized());
}

void WSObject::iconize(bool iconized)
{
    if (isEmbedded_)
        return;
    // The info isn't changed here. The flag waits for the next update, which then repaints the
    // title in full.
    fireAssetEvent(make<IconizeAssemblyEvent>(getName(), Text(), iconized));
    isTitleChanged_ = true;
}

void WSObject::thisRollOver(PointerEvent&)
{
    if (!isIconized() && !isEmbedded_)
        title_->setToolbarVisible(true);
}

void WSObject::thisRollOut(PointerEvent&)
{
    title_->setToolbarVisible(false);
}

// A connector can lead to another box of the same kind.
void WSObject::dragEnter(PointerEvent&)
{
    const auto* dragged = dynamic_cast<const DependencyTransferable*>(Transferable::dragged().get());
    if (!pane_ || isInPreviewPane())
        return;
    // Refuses other kinds of drags, and connectors that already start or end here: leading one
    // back to its source would tie the box to itself, and to its present target would change
    // nothing.
    if (!dragged || dragged->getSource() == getDependencyName() ||
        dragged->getTarget() == getDependencyName())
        return DragManager::setAction(platform::DragAction::none);
    const Ref<WSObject> before = pane_->getObject(dragged->getTarget());
    if (!before || before->getType() != getType())
        return;
    DragManager::accept(*this);
    DragManager::setAction(platform::DragAction::copy);
}

void WSObject::drop(PointerEvent& event)
{
    const auto* dragged = dynamic_cast<const DependencyTransferable*>(Transferable::dragged().get());
    if (!dragged)
        return;
    // Stopped only once it is known to be a connector, so other drops still reach the containers
    // around the box.
    event.stop();
    fireAssetEvent(
        make<ChangeDependencyEvent>(dragged->getSource(), dragged->getTarget(), getDependencyName()));
}

}  // namespace fl
