/*
 * Answers where an object lies on the pane, how large it is, whether it shows and what may be done
 * with it, from its info, its pane and whatever holds it. Containers and embedded viewsheets are
 * looked up by name through the pane at each call, and many questions are passed outwards to them,
 * so the nesting limit in getContainer() is what ends those recursions. layoutVSObject() takes the
 * computed place and size, limits them and moves the view. The pane is held weakly and clear()
 * drops it together with the info, so either can be missing.
 */
#include "fl/gui/vs/object/base/VSObject.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/data/vs/DataVSAssemblyInfo.h"
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/pane/DataTipView.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/MaxModeInfo.h"
#include "fl/gui/vs/pane/MaxModes.h"
#include "platform/control/window/Callout.h"

namespace fl {

using platform::Callout;

namespace {

// How deep containers may be nested. No real sheet comes near it.
constexpr int kMostContainers = 32;
// Limits for positions and sizes. Anything beyond them is a mistake of the server.
constexpr double kMostPixels = 30'000;
constexpr double kMostCells = 1e6;

double within(double number, double least, double most)
{
    // NaN is tested first because std::clamp would hand it back, and converting NaN to int in
    // cellIndex() is undefined.
    return std::isnan(number) ? 0 : std::clamp(number, least, most);
}

int cellIndex(double number)
{
    // The limits keep the number within the range of int. The fraction is cut off towards zero, so
    // 2.9 gives 2 and -2.9 gives -2.
    return int(within(number, -kMostCells, kMostCells));
}

// Where the name of the viewsheet around an object ends; -1 for an object of the sheet itself.
qsizetype lastDot(const Text& name)
{
    const qsizetype dot = name.string().lastIndexOf(u'.');
    // For "Dash1.Chart1" this is 5. A name whose only dot is its first character has no viewsheet
    // in front of it and gives -1.
    return dot > 0 ? dot : -1;
}

// The grid of an embedded viewsheet. Rows and columns that its info doesn't list have the default size.
struct EmbeddedGrid
{
    // Only a reference, so the grid must not be used longer than the info of the embedded
    // viewsheet lives.
    const ViewsheetVSAssemblyInfo& info;

    double width(double from, double to) const
    {
        return sum(info.getColWidths(), from, to, SGrid::DEFAULT_COL_WIDTH);
    }
    double height(double from, double to) const
    {
        return sum(info.getRowHeights(), from, to, SGrid::DEFAULT_ROW_HEIGHT);
    }

    // Adds up the sizes from `from` up to, but not including, `to`. All of them first count with
    // the usual size, then each listed one is corrected by its difference, so a long range costs
    // no more than the list. With a usual size of 20 and the list 30, 50, the range 1 to 4 gives 3
    // * 20 + (50 - 20) = 90. Indexes below 0 count with the usual size, and a range that ends
    // before it starts gives 0.
    static double sum(const List<double>& sizes, double from, double to, double usual)
    {
        const int first = cellIndex(from), end = cellIndex(to);
        double total = usual * std::max(0, end - first);
        for (int i = std::max(first, 0); sizes && i < std::min(end, sizes->size()); ++i)
            total += sizes->at(i) - usual;
        return total;
    }
};

// None for an object of the sheet itself. The callers then go on to measure with the grid of the
// pane.
std::optional<EmbeddedGrid> embeddedGridOf(const VSObject& view)
{
    const VSObject* parent = view.getParentVS();
    const auto* info = parent ? parent->infoAs<ViewsheetVSAssemblyInfo>() : nullptr;
    return info ? std::optional(EmbeddedGrid{*info}) : std::nullopt;
}

Position placeInEmbedded(const VSObject& view, const EmbeddedGrid& grid)
{
    const Position corner = view.getParentVS()->getPixelPosition();
    // The bounds are counted in cells. The corner of the embedded viewsheet shows the first
    // covered cell, so the columns and rows in front of it are taken off below.
    const Rect covered = grid.info.getAssemblyBounds().value_or(Rect());
    if (const std::optional<Position>& pixels = view.getAssemblyInfo()->getPixelPosition()) {
        return {corner.x + pixels->x - grid.width(0, covered.x),
                corner.y + pixels->y - grid.height(0, covered.y)};
    }
    const Position cell = view.getGridPosition();
    double down = grid.height(covered.y, cell.y);
    // A tab in the first covered row is moved down by what that row has beyond GRID_HEIGHT: a row
    // of 30 gives 30 - 18 = 12.
    if (down == 0 && as<const VSTab>(&view))
        down = grid.height(covered.y, covered.y + 1) - VSObject::GRID_HEIGHT;
    return {corner.x + grid.width(covered.x, cell.x), corner.y + down};
}

// The place of a view in a container that stacks its children: below the title, the selections made outside,
// and the children before it.
Position placeInStack(const VSObject& view, const VSCurrentSelection& container)
{
    Position place = container.view().getPixelPosition();
    place.y += container.getTitleRowHeight() - view.getTopOffset();
    const auto* info = container.view().infoAs<CurrentSelectionVSAssemblyInfo>();
    if (info && info->isShowCurrentSelection())
        place.y += info->getOutSelectionNames()->size() * container.getDataRowHeight();
    // Children are compared by name, so another view of the same object gets the same place. A
    // name that isn't among them ends up below the last child.
    for (const Ref<VSObject>& child : container.view().getChildren()) {
        if (child->getName() == view.getName())
            break;
        place.y += child->getPixelSize().height;
    }
    return place;
}

// Whether the nearest tab around a view shows it, or shows what the view lies in; none when there is no tab
// around it.
std::optional<bool> isVisibleInTab(const VSObject& view)
{
    const VSObject* container = view.getContainer();
    if (!container)
        return {};
    if (const auto* tab = as<const VSTab>(container))
        return tab->getSelected() == view.getName();
    // The container now stands for the view, since a tab's selection names what lies directly in
    // it. For a chart in a group in a tab, the selected name is compared with that of the group.
    return isVisibleInTab(*container);
}

}  // namespace

VSObject& VSCapability::view()
{
    // Goes across from the capability to the object that implements it. If the implementing class
    // isn't a VSObject, the cast throws std::bad_cast.
    return dynamic_cast<VSObject&>(*this);
}

const VSObject& VSCapability::view() const
{
    return dynamic_cast<const VSObject&>(*this);
}

// ---- Its pane and its model.

EVPane* VSObject::getVSContext() const
{
    return pane_.get();
}

GridContext* VSObject::getGridContext() const
{
    return pane_.get();
}

void VSObject::setVSContext(EVPane* pane)
{
    pane_ = pane;
}

AssemblyInfo* VSObject::getAssemblyInfo0() const
{
    return info_.get();
}

bool VSObject::canShow(const VSAssemblyInfo& info) const
{
    // A view without an info can show any kind. Afterwards the class name used by the server has
    // to stay the same.
    return !info_ || info_->classInfo().serverName() == info.classInfo().serverName();
}

Text VSObject::getName() const
{
    return info_ ? info_->getAbsoluteName().orElse(u"") : Text(u"");
}

void VSObject::setName(const Text& name)
{
    if (info_)
        info_->setAbsoluteName(name);
}

Text VSObject::siblingName(const Text& name) const
{
    const Text own = getName();
    // Adding 1 keeps the dot, so "Table2" next to "Dash1.Chart1" becomes "Dash1.Table2". Without a
    // dot the sum is -1 + 1 = 0, and nothing is put in front.
    return name.isFilled() ? Text(own.view().first(lastDot(own) + 1)) + name : Text();
}

Ref<VSCompositeFormat> VSObject::getFormat() const
{
    return info_ ? info_->getFormat() : Ref<VSCompositeFormat>();
}

double VSObject::getZIndex() const
{
    return info_ ? info_->getZIndex() : 0;
}

void VSObject::setZIndex(double index)
{
    if (info_)
        info_->setZIndex(index);
}

// The event is dropped silently when there is no pane or the object is off the sheet. The test is
// isOnSheet() rather than isObjectVisible(), so that changes made in a tab that is no longer
// selected are still sent.
void VSObject::fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer)
{
    if (pane_ && isOnSheet())
        pane_->fireAssetEvent(event, observer);
}

// Goes straight to the pane, past the test in fireAssetEvent(), so that a hidden object can be
// removed as well.
void VSObject::removeSelf()
{
    if (pane_)
        pane_->fireAssetEvent(make<RemoveVSAssemblyEvent>(listOf<Text>({getName()})));
}

// The token that beginAsking() hands out. It keeps the view alive, and its destructor cleans up
// when the last holder lets go: it tells the pane that the edit has ended and, if the pane no
// longer has this view under the name, clears the view. The name is stored separately because the
// view can't tell it any more once clear() has dropped the info.
class VSObject::Asking : public Object
{
public:
    explicit Asking(VSObject& view) : view_(&view), pane_(view.getVSContext()), name_(view.getName()) {}
    ~Asking() override
    {
        if (!pane_)
            return;
        pane_->editEnded();
        if (pane_->getBaseObject(name_) == view_)
            return;
        view_->clear();
        // The new view shows the change, too.
        if (!pane_->isChanging(name_))
            pane_->takeBack({name_});
    }

private:
    Ref<VSObject> view_;
    Weak<EVPane> pane_;
    Text name_;
};

std::vector<Ref<Callout>> VSObject::openLists() const
{
    std::vector<Ref<Callout>> lists;
    for (const Ref<platform::Component>& popUp : platform::PopUps::all()) {
        // Only pop-ups whose opener lies inside this object count, so the open list of another
        // object doesn't make this one look edited.
        auto* list = as<Callout>(popUp);
        if (list && list->opener() && list->opener()->isInside(this))
            lists.emplace_back(list);
    }
    return lists;
}

bool VSObject::isBeingEdited() const
{
    // What is dragged inside of it goes on with the new info.
    return isTyping() || (isHeld(*this) && !isDragging()) || !openLists().empty();
}

Ref<Object> VSObject::beginAsking()
{
    // Questions that overlap share one token, so the clean-up runs once, after the last of them.
    if (const Ref<Asking> earlier = asking_.lock())
        return earlier;
    const Ref<Asking> asking = make<Asking>(*this);
    // Held weakly, because the token owns the view. A strong reference back would keep both alive
    // for ever.
    asking_ = asking;
    return asking;
}

void VSObject::clear()
{
    // The base class goes first, while the pane and the info can still be reached.
    AbstractGridObject::clear();
    pane_ = nullptr;
    info_.reset();
}

// ---- What may be done with it.

bool VSObject::isPermitted(int kind) const
{
    // Without a pane every kind is permitted, even EDIT and VIEW together, which exclude each
    // other once there is a pane.
    if (!pane_)
        return true;
    switch (kind) {
        case EDIT:
            return !pane_->isPreviewPane() && !ContextManager::isLayoutMode();
        case LAYOUT:
            return !pane_->isPreviewPane();
        case VIEW:
            return pane_->isPreviewPane();
        default:
            return true;
    }
}

bool VSObject::isEnabled() const
{
    // A missing or disabled info counts only where editing isn't permitted. The container is asked
    // in either case.
    if (!(info_ && info_->isEnabled()) && !isPermitted(EDIT))
        return false;
    const VSObject* container = getContainer();
    return !container || container->isEnabled();
}

bool VSObject::isInteractiveEnabled(bool tipBlocks, bool popBlocks) const
{
    if (!info_ || !info_->isEnabled() || (isTipViewMode_ && tipBlocks) || (isPopComponentMode_ && popBlocks))
        return false;
    const VSObject* container = getContainer();
    // For the container, being a tip always blocks. A caller that lets this object through as a
    // tip also makes pop-ups block from the container on: (false, false) becomes (true, true),
    // while (true, false) is passed on unchanged.
    return !container || container->isInteractiveEnabled(true, popBlocks || !tipBlocks);
}

bool VSObject::isInfoEnabled() const
{
    if (!info_ || !info_->isEnabled())
        return false;
    const VSObject* container = getContainer();
    return !container || container->isInfoEnabled();
}

bool VSObject::isEditable() const
{
    return info_ && info_->isEditable();
}

bool VSObject::isLockedObj() const
{
    const auto* lockable = as<const VSLockable>(this);
    return lockable && lockable->islocked();
}

bool VSObject::hasFormTable() const
{
    return pane_ && pane_->hasFormTable();
}

// ---- What holds it.

VSObject* VSObject::getContainer() const
{
    if (!pane_ || !info_)
        return nullptr;
    VSObject* container = pane_->getContainer(getName()).get();
    // Containers may hold each other in a ring. Rules that ask each container for its own would then never
    // end.
    int depth = 0;
    // With two containers in a ring, the walk goes back and forth until the 33rd step and then
    // gives null. A chain of up to 32 containers passes.
    for (VSObject* outer = container; outer; outer = pane_->getContainer(outer->getName()).get()) {
        if (++depth > kMostContainers)
            return nullptr;
    }
    return container;
}

bool VSObject::isInCurrentSelection() const
{
    return as<VSCurrentSelection>(getContainer());
}

bool VSObject::isInGroupContainer() const
{
    return as<VSGroupContainer>(getContainer());
}

void VSObject::clearContainer()
{
    setResizeBox({});
}

std::vector<Ref<VSObject>> VSObject::getChildren() const
{
    std::vector<Ref<VSObject>> children;
    const auto* info = infoAs<ContainerVSAssemblyInfo>();
    if (!info || !pane_)
        return children;
    const List<Text> names = info->getAbsoluteAssemblies();
    for (const Text& name : *names) {
        const Ref<VSObject> child = pane_->getObject(name);
        // Names without a view in the pane, the container's own name and repeated ones are left
        // out. The order of the info is kept, since placeInStack() adds up the heights in that
        // order.
        if (child && name != getName() &&
            std::find(children.begin(), children.end(), child) == children.end())
            children.push_back(child);
    }
    return children;
}

bool VSObject::isEmbedded() const
{
    // The flag alone isn't enough, because getParentVS() cuts the name at its last dot and needs
    // one to be there.
    return info_ && info_->isEmbedded() && lastDot(getName()) > 0;
}

VSObject* VSObject::getParentVS() const
{
    if (!pane_ || !isEmbedded())
        return nullptr;
    const Text name = getName();
    // Cuts off the last part only, so "Dash1.Inner.Chart1" leads to "Dash1.Inner", and that one to
    // "Dash1". The name gets shorter with each step, which ends the recursion through nested
    // viewsheets.
    VSObject* parent = pane_->getObject(Text(name.view().first(lastDot(name)))).get();
    return as<ViewsheetObject>(parent) ? parent : nullptr;
}

void VSObject::containerLayout()
{
    if (auto* container = as<VSCurrentSelection>(getContainer()))
        container->layout();
}

// ---- Its place.

std::optional<Position> VSObject::layoutPosition() const
{
    // In a current-selection container the place results from stacking, so the layout must not
    // replace it. The size in layoutSize() has no such exception.
    const bool holds = info_ && info_->getLayoutPosition() && isPermitted(VIEW) && !isInCurrentSelection();
    return holds ? info_->getLayoutPosition() : std::nullopt;
}

std::optional<Dimension> VSObject::layoutSize() const
{
    if (!info_ || !info_->getLayoutSize() || !isPermitted(VIEW))
        return {};
    const auto* filter = as<const AdhocFilter>(this);
    return filter && filter->isPopup() ? std::nullopt : info_->getLayoutSize();
}

// The first rule that applies gives the place, so their order matters. A floating view uses its
// own pixels, but gets that far only if it has a container, as isInContext() refuses the others.
// The embedded viewsheet comes before the plain pixels, because there they are counted inside that
// viewsheet and need its corner added. The grid cell is the last resort.
Position VSObject::getPixelPosition() const
{
    if (!pane_ || !info_ || !isInContext() || !shouldInLayout())
        return {};
    const std::optional<Position>& pixels = info_->getPixelPosition();
    if (pixels && isFloating())
        return *pixels;
    if (const std::optional<Position> place = layoutPosition())
        return *place;
    if (const auto* container = as<VSCurrentSelection>(getContainer()))
        return placeInStack(*this, *container);
    if (const std::optional<EmbeddedGrid> grid = embeddedGridOf(*this))
        return placeInEmbedded(*this, *grid);
    if (pixels)
        return *pixels;
    const Position cell = getGridPosition();
    return {pane_->getCellX(cellIndex(cell.x)), pane_->getCellY(cellIndex(cell.y))};
}

Dimension VSObject::getPixelSize() const
{
    if (!pane_ || !info_)
        return {};
    // In this mode getRequiredSize() returns the recorded size before it would ask getPixelSize(),
    // so the two don't call each other without end.
    if (isInMaxMode_)
        return VSObject::getRequiredSize();
    if (const std::optional<Dimension> size = layoutSize())
        return *size;

    const Position first = getGridPosition();
    const Dimension cells = getGridSize();
    const Position end(first.x + cells.width, first.y + cells.height);
    Dimension size;
    if (const std::optional<EmbeddedGrid> grid = embeddedGridOf(*this)) {
        size = {grid->width(first.x, end.x), grid->height(first.y, end.y)};
    } else {
        // The size is the distance between two cell edges: for 3 columns from column 2 on, the x
        // of column 5 less that of column 2.
        size = {pane_->getCellX(cellIndex(end.x)) - pane_->getCellX(cellIndex(first.x)),
                pane_->getCellY(cellIndex(end.y)) - pane_->getCellY(cellIndex(first.y))};
    }
    // In a stack the height follows the rows of the container: its row 1 once, and its row 2 for
    // each further row. With 20 and 18 pixels, an object of 4 rows gets 20 + 3 * 18 = 74.
    if (const VSObject* container = getContainer(); as<const VSCurrentSelection>(container))
        size.height = container->getRowHeight(1) + (cells.height - 1) * container->getRowHeight(2);
    return size;
}

Rect VSObject::getPixelBounds() const
{
    const Position place = getPixelPosition();
    const Dimension size = getPixelSize();
    return {place.x, place.y, size.width, size.height};
}

Dimension VSObject::getRequiredSize() const
{
    if (!pane_)
        return {};
    // The zoom isn't applied to a maximised copy. If its record has no size, the result is 0 by 0.
    if (isInMaxMode_)
        return pane_->maxModes().record(getName())->getSize().value_or(Dimension());
    const Dimension size = getPixelSize();
    if (isFloating())
        return size;
    // Fractions are cut off, so a width of 101 at a zoom of 1.25 gives 126 and not 126.25.
    return {std::trunc(size.width * pane_->zoomScale()), std::trunc(size.height * pane_->zoomScale())};
}

double VSObject::getRowHeight(int row) const
{
    const int index = cellIndex(getGridPosition().y + row);
    if (const std::optional<EmbeddedGrid> grid = embeddedGridOf(*this))
        return grid->height(index, index + 1);
    return pane_ ? pane_->getRowHeight(index) : 0;
}

double VSObject::getColWidth(int col) const
{
    const int index = cellIndex(getGridPosition().x + col);
    if (const std::optional<EmbeddedGrid> grid = embeddedGridOf(*this)) {
        const List<double>& widths = grid->info.getColWidths();
        // A column behind the end of the list gets the width of the last listed one: with 3
        // widths, index 7 becomes 2. An empty list gives index -1, for which the grid returns the
        // default width.
        const int listed = widths ? std::min(index, widths->size() - 1) : index;
        return grid->width(listed, listed + 1);
    }
    return pane_ ? pane_->getColWidth(index) : 0;
}

void VSObject::layoutVSObject()
{
    if (!pane_ || !info_)
        return;
    // Kept from before the changes, to tell at the end whether the view has moved.
    const Rect before = bounds();
    const Position wanted = getPixelPosition();
    const Position place(within(wanted.x, -kMostPixels, kMostPixels),
                         within(wanted.y, -kMostPixels, kMostPixels));
    const Dimension size = getPixelSize();
    // The new size has to be set before the scroll window is compared with the width below.
    setExplicitSize(within(size.width, 0, kMostPixels), within(size.height, 0, kMostPixels));
    setActualSize(explicitWidth(), explicitHeight());
    if (auto* tip = as<DataTipView>(parent()))
        tip->layout();

    if (auto* container = as<VSCurrentSelection>(getContainer())) {
        container->moveChild(*this, place);
        // Only the horizontal part follows the new width. The vertical part of the window is kept.
        if (const std::optional<Rect> window = scrollWindow(); window && window->width != width())
            setScrollWindow(Rect{0, window->y, width() + 1, window->height});
    } else {
        // For a view that takes no part in the layout, getPixelPosition() gives 0, 0. It keeps its
        // old place instead of jumping into the corner.
        if (shouldInLayout())
            move(place.x, place.y);
        // A window left over from a current-selection container would go on cutting off the view.
        if (scrollWindow())
            setScrollWindow({});
    }
    // Else a drag would end when rows come.
    if (!isHeld(*this))
        refreshResizeBox();
    // The event makes the grid measure all objects, so it is only sent when something has moved.
    if (bounds() != before || getDisplaySize() != Dimension(width(), height()))
        send(make<Event>(EVPane::LAYOUT_VS_OBJECT, true));
}

bool VSObject::isObjectVisible() const
{
    if (isFloating())
        return true;
    if (!info_)
        return false;
    const VSObject* container = getContainer();
    // A hidden container hides whatever is in it, through all levels, since each container asks
    // the one around it.
    if (container && !container->isObjectVisible())
        return false;
    // A tab shows its selected child, whatever the child's own info says.
    if (const std::optional<bool> inTab = container ? isVisibleInTab(*this) : std::nullopt)
        return *inTab && (info_->isVisible() || as<const VSTab>(container));
    // Only reached when there is no tab around the view. The embedded viewsheet has to be visible
    // too, and asks its own holder in turn.
    const VSObject* sheet = getParentVS();
    return info_->isVisible() && (!sheet || sheet->isObjectVisible());
}

bool VSObject::isOnSheet() const
{
    // The container comes first, and the embedded viewsheet is asked only when there is none. A
    // tab's selection isn't looked at, and a direct child of a tab counts even if its own info
    // hides it.
    const VSObject* holder = getContainer() ? getContainer() : getParentVS();
    return isFloating() ||
           (info_ && (info_->isVisible() || as<const VSTab>(holder)) && (!holder || holder->isOnSheet()));
}

// When the sheet is scaled to the screen, hidden objects are left out. Otherwise only a preview
// can leave one out, and there a data tip and a direct child of a tab stay in.
bool VSObject::shouldInLayout() const
{
    if (!pane_ || !info_)
        return true;
    if (pane_->isScaleToScreen() && !isObjectVisible())
        return false;
    return info_->isVisible2() || !pane_->isPreviewPane() || isTipViewMode_ || as<VSTab>(getContainer());
}

bool VSObject::isInContext() const
{
    // A floating view still counts if it has a container, so the children of a popped-up container
    // get their places.
    return !isInMaxMode_ && !(isFloating() && !getContainer());
}

void VSObject::setVisible(bool visible)
{
    // The maximised copy shows whatever the argument says. The view it was made from has only
    // isMaxMode_ set and stays hidden until that is reset.
    AbstractGridObject::setVisible(isInMaxMode_ || (visible && !isMaxMode_));
}

// ---- Its data tip.

bool VSObject::isDataTipView() const
{
    const auto* tip = infoAs<TipVSAssemblyInfo>();
    return tip && (tip->getTipOption() == DataVSAssemblyInfo::VIEWTIP_OPTION ||
                   tip->getTipOptionValue() == DataVSAssemblyInfo::VIEWTIP_OPTION);
}

// Empty without a pane, so hideDataTip() and getDataTip() may use the pane as soon as they have a
// name.
Text VSObject::getDataTipViewName() const
{
    const auto* tip = infoAs<TipVSAssemblyInfo>();
    return tip && pane_ ? siblingName(tip->getTipView()) : Text();
}

void VSObject::showDataTip(const Text& condition, const std::optional<Position>& point)
{
    // A floating view opens no tip of its own, so tips don't nest.
    if (!pane_ || !isDataTipView() || isFloating())
        return;
    pane_->tips().request(*this, getDataTipViewName(), condition,
                          point ? std::optional(platform::Point{point->x, point->y}) : std::nullopt);
}

void VSObject::hideDataTip(bool atOnce)
{
    // The tip option isn't tested here, so an open tip can still be closed after the option has
    // changed.
    if (const Text name = getDataTipViewName())
        pane_->tips().hide(name, atOnce);
}

Ref<DataTipView> VSObject::getDataTip() const
{
    const Text name = getDataTipViewName();
    return name ? pane_->tips().window(name) : Ref<DataTipView>();
}

}  // namespace fl
