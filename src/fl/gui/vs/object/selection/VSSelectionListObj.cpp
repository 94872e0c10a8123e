/*
 * Shows selection values as rows of cells under a title, either in place or as a drop-down. A new
 * info passes through processInfoChanged(), which gives its values the unapplied states, and
 * resetContent(), which builds the row model. resetDropDown() then places the pane, fits the
 * number of cells to it and has paintData() hand them their values. Scrolling needs only that last
 * step, since cells stay in place and their values move. The user's unapplied changes are found by
 * comparing the values with snapshot_ and are carried in stateMap_.
 */
#include "fl/gui/vs/object/selection/VSSelectionListObj.h"

#include "fl/ContextManager.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/data/vs/selection/SelectionListVSAssemblyInfo.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/action/selection/SelectionActions.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/object/selection/SelectionListCell.h"
#include "fl/gui/vs/object/selection/SelectionScroll.h"
#include "fl/gui/vs/object/selection/SelectionSearch.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Formats.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/control/DragManager.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::toInt32;

namespace {

// Wraps the map in an Object, so that unapplied() can hand it out and restoreUnapplied() can take
// it back without the caller knowing its type.
struct UnappliedStates : Object
{
    StateMap map;
};

constexpr std::size_t kMostTitleValues = 30;
// Limits that hold whatever sizes the server names.
constexpr double kMostRowsInSight = 400;
constexpr double kMostColumns = 100;
// The number of rows that fit when the list isn't on a sheet.
constexpr double kSheetRows = 40;
// How far the handle of a selected cell extends beyond the right edge.
constexpr double kHandleReach = 9;

// The share of a row that goes to the measure, from the longest label and the longest measure
// label. Lengths of 12 and 8 give 8 / 20 = 0.4. The share is at least 0.25, also for an empty
// list, where the inner maximum prevents a division by zero.
double measureRatioOf(const SelectionValues& values)
{
    qsizetype label = 0;
    qsizetype measure = 0;
    for (const Ref<SelectionValue>& value : values) {
        label = std::max(label, value->getLabel().length());
        measure = std::max(measure, value->getMeasureLabel().length());
    }
    return std::max(0.25, double(measure) / double(std::max(label + measure, qsizetype(1))));
}

}  // namespace

VSSelectionListObj::VSSelectionListObj() : search_(make<SelectionSearch>(*this))
{
    setCanFocus(true);
}

VSSelectionListObj::~VSSelectionListObj() = default;

void VSSelectionListObj::createChildren()
{
    VSCompositeObj::createChildren();
    datapane_ = make<UIComponent2>(false, false, true);
    datapane_->setClips(true);
    datapane_->setHitWhole(true);
    datapane_->setTakesRoom(false);
    addChild(datapane_);
    // The scroll needs the pane, and the wheel handler below needs the scroll, so the order of
    // these steps matters. After scrolling, painting the data again is enough.
    scroll_ = make<SelectionScroll>(*datapane_, Callback<>(this, &VSSelectionListObj::paintData));

    if (VSUtil::isRuntime(getAssemblyInfo().get(), getVSContext()))
        listen(on::keyDown, Handler(this, &VSSelectionListObj::keyPressed));
    listen(on::keyDown, Handler(this, &VSSelectionListObj::modifierPressed));
    listen(on::focusIn, Handler(this, &VSSelectionListObj::focusGained));
    listen(on::focusOut, Handler(this, &VSSelectionListObj::focusLeft));
    listen(on::wheel, Handler(scroll_.get(), &SelectionScroll::wheel));
    listen(on::press, Handler(this, &VSSelectionListObj::pressed));
    listen(on::move, Handler(this, &VSSelectionListObj::moved));
    titleCell().listen(on::press, Handler(this, &VSSelectionListObj::titlePressed));
    titleCell().listen(on::tap, Handler(this, &VSSelectionListObj::titleTapped));
}

void VSSelectionListObj::clear()
{
    // Removing a cell may take the focus away. Without this step, focusLeft() could then run while
    // the list is half cleared.
    unlisten(on::focusOut, Handler(this, &VSSelectionListObj::focusLeft));
    if (datapane_)
        datapane_->removeAllChildren();
    cells_.clear();
    model_.clear();
    snapshot_.take({});
    VSCompositeObj::clear();
}

SelectionBaseVSAssemblyInfo& VSSelectionListObj::getInfo() const
{
    return *Ref(infoAs<SelectionBaseVSAssemblyInfo>());
}

// ---- A new info.

void VSSelectionListObj::setAssemblyInfo(const Ref<VSAssemblyInfo>& info)
{
    // Tells processInfoChanged() that the values are from another info and not just to be laid out
    // again. It is set before the base class takes the info, so that what this starts can already
    // see it.
    hasNewInfo_ = true;
    const SheetChanges* changes = getVSContext() ? getVSContext()->changes() : nullptr;
    isOfOtherState_ = changes && changes->awaitsState();
    VSCompositeObj::setAssemblyInfo(info);
}

void VSSelectionListObj::takeBack()
{
    // Goes back to the states that came with the last processed info. The snapshot is taken after
    // they are restored, so that the list then counts as unchanged.
    stateMap_.clear();
    confirmed_.restore();
    snapshot_.take(valuesOf(getSelectionList()));
    paintData();
}

Ref<Object> VSSelectionListObj::unapplied() const
{
    if (!changed_ || !getAssemblyInfo())
        return {};
    const auto states = make<UnappliedStates>();
    states->map = stateMap_;
    // While a new info waits to be processed, its values can't be compared with the snapshot,
    // which belongs to the previous ones. Only what was remembered earlier counts then. The work
    // is done on a copy, so stateMap_ stays as it is.
    if (!hasNewInfo_)
        states->map.remember(valuesOf(getSelectionList()), snapshot_, kinship());
    return states->map.isEmpty() ? Ref<Object>() : states;
}

void VSSelectionListObj::restoreUnapplied(const Ref<Object>& unapplied)
{
    if (const auto* states = as<UnappliedStates>(unapplied)) {
        stateMap_ = states->map;
        changed_ = true;
    }
}

void VSSelectionListObj::refresh()
{
    // Since hasNewInfo_ isn't set here, this lays out the list again without touching the
    // snapshots or restoring states, unless a new info is still waiting.
    if (isReady() && getAssemblyInfo() && getVSContext())
        processInfoChanged();
}

void VSSelectionListObj::processInfoChanged()
{
    // The names are kept across the rebuild and set again at the end, when the cells have their
    // values.
    const std::vector<Text> selectedCells = getSelectedCellNames();
    const bool isNew = std::exchange(hasNewInfo_, false);
    if (isNew) {
        // Both snapshots are taken before the states are restored, so they hold what came with the
        // info, and restored changes still count as changes. Missing values are forgotten last,
        // since restoring uses up the entries that it finds.
        snapshot_.take(valuesOf(getSelectionList()));
        confirmed_.take(valuesOf(getSelectionList()));
        restoreStates(valuesOf(getSelectionList()));
        stateMap_.forgetMissing(valuesOf(getSelectionList()), isPartOfValues());
        hidesExcluded_ = getInfo().getSortType() != XConstants::SORT_ASC &&
                         getInfo().getSortType() != XConstants::SORT_DESC;
        if (getInfo().getSearch2().isFilled())
            search_->setText(getInfo().getSearch2());
    }
    decideDropDown();
    VSCompositeObj::processInfoChanged();
    // The index is captured once, but the model is read at each call. The second call, after the
    // rebuild, thus tells which value now stands in the row that was first in sight.
    const auto topValue = [this, top = std::size_t(firstInSight())] {
        return top < model_.size() ? model_[top] : Ref<SelectionValue>();
    };
    const Ref<SelectionValue> top = topValue();
    // This must be read before resetContent(), because createCells() uses up the wanted row.
    const bool wasToldRow = wantedRow_.has_value();
    resetContent();
    // The list only scrolls back to its start when the first row now holds another value.
    if (isNew && !wasToldRow && top && !top->VSValue::equals(topValue())) {
        scroll_->setRow(0);
        paintData();
    }
    setSelectedCellNames(selectedCells);
}

// ---- The title.

bool VSSelectionListObj::isTitleVisible() const
{
    if (!infoAs<SelectionBaseVSAssemblyInfo>())
        return true;
    // In a container, or as a drop-down that can't be edited, the title shows even if the info
    // hides it. A tap on it is what opens the list.
    return isInCurrentSelection() || (isDropDown() && !isPermitted(EDIT)) || getInfo().isTitleVisible();
}

Text VSSelectionListObj::getTitleText(bool evaluated) const
{
    const Text title = VSCompositeObj::getTitleText(evaluated).orElse(u"");
    const bool isMarked = evaluated && floats() &&
                          std::ranges::any_of(valuesOf(getSelectionList()),
                                              [](const auto& value) { return value->isSelected(); });
    return isMarked ? title + u"*" : title;
}

std::vector<Text> VSSelectionListObj::getDataArray() const
{
    std::vector<Text> labels;
    if (!isInteractiveEnabled(false, false))
        return labels;
    for (const Ref<SelectionValue>& value : valuesOf(getSelectionList())) {
        // Collects values that are selected or included, but not excluded. The 30th label is
        // followed by dots and ends the search, so the result has at most 31 entries.
        if (!value->isExcluded() && (value->isSelected() || value->isIncluded()))
            labels.push_back(value->getLabel());
        if (labels.size() == kMostTitleValues) {
            labels.push_back(u"...");
            break;
        }
    }
    return labels;
}

void VSSelectionListObj::resetTitle()
{
    VSCompositeObj::resetTitle();
    VSTitleCell& title = titleCell();
    const VSCurrentSelection* container = currentSelectionOf(*this);
    // Only a title in a container also shows the chosen labels and uses the container's ratio for
    // its parts. Elsewhere it gets no labels and NaN as the ratio.
    title.resetCompPos(container, 1, 0, container ? getDataArray() : std::vector<Text>(),
                       container ? container->getTitleRatio() : kNaN);
    title.addTitleDragListener(isEnabled() ? getContainer() : nullptr, this);
    if (isDropDown() && isEnabled())
        title.showDropDownAction(checkActionVisible({make<DropDownAction>(this, !dropVisible_)}));
    else
        title.setActions({});
}

void VSSelectionListObj::titlePressed(platform::PointerEvent& event)
{
    const VSCurrentSelection* container = currentSelectionOf(*this);
    if (container && !container->isResize())
        selectTitle(event);
}

void VSSelectionListObj::titleTapped()
{
    if (isDropDown() && isEnabled() && !titleCell().isEditing())
        make<DropDownAction>(this, !dropVisible_)->run();
}

// ---- The rows.

Ref<SelectionValue> VSSelectionListObj::makeExtraRow(const Text& label) const
{
    const Ref<VSCompositeFormat> detail =
        getInfo().getFormatInfo()->getFormat(*make<TableDataPath>(-1, TableDataPath::DETAIL));
    // The format is cloned, since setting the grey text colour on the info's own format would
    // change the ordinary rows too.
    const Ref<VSCompositeFormat> format =
        detail ? Ref(as<VSCompositeFormat>(detail->clone())) : make<VSCompositeFormat>();
    format->getUserDefinedFormat()->setForegroundValue(u"0x505050");
    const Ref<SelectionValue> row = make<SelectionValue>(label);
    row->setFormat(format);
    return row;
}

Ref<SelectionValue> VSSelectionListObj::makeOthersRow() const
{
    const Ref<SelectionValue> row = makeExtraRow(ContextManager::getString(u"Others") + u"...");
    row->isOthers = true;
    return row;
}

SelectionValues VSSelectionListObj::makeListModel()
{
    const Ref<SelectionList> list = getSelectionList();
    const SelectionValues& values = valuesOf(list);
    if (getInfo().getMeasure().isFilled())
        measureRatio_ = measureRatioOf(values);

    SelectionValues rows;
    rows.reserve(values.size() + 2);
    // If excluded values are hidden, selected ones still stay. Of 10 values with 3 excluded, one
    // of them selected, 8 rows remain. A row for the others makes 9, and omitted values add one
    // more.
    std::ranges::copy_if(values, std::back_inserter(rows), [&](const Ref<SelectionValue>& value) {
        return !hidesExcluded_ || !value->isExcluded() || value->isSelected();
    });
    if (rows.size() < values.size())
        rows.push_back(makeOthersRow());
    if (list && list->getOmitted() > 0) {
        rows.push_back(
            makeExtraRow(ContextManager::getString(u"More") + u" (" + textOf(list->getOmitted()) + u")"));
        rows.back()->isMore = true;
    }
    return rows;
}

void VSSelectionListObj::resetContent()
{
    model_ = makeListModel();
    resetDropDown();
}

int VSSelectionListObj::getDataIndex() const
{
    return scroll_ ? scroll_->row() : 0;
}

int VSSelectionListObj::getColCount() const
{
    const double count =
        std::min(getGridSize().width, infoAs<SelectionListVSAssemblyInfo>()->getColumnCount());
    // The result lies between 1 and 100. A count below 1 or NaN fails the comparison and gives one
    // column.
    return count >= 1 ? toInt32(std::min(count, kMostColumns)) : 1;
}

// The number of whole rows. The small extra allows for rounding errors in scaled sheets.
int VSSelectionListObj::rowsInSight() const
{
    const double rows = datapane_->height() / getDataRowHeight() + 0.01;
    // With a row height of 0, the quotient above is infinite or NaN, so the height is tested
    // before the conversion. A pane of 59.9 with rows of 20 gives 2.995 + 0.01 and so 3 rows.
    return getDataRowHeight() > 0 && rows > 0 ? toInt32(std::min(rows, kMostRowsInSight)) : 0;
}

Ref<SelectionListCell> VSSelectionListObj::createComponent()
{
    return make<SelectionListCell>(*this);
}

void VSSelectionListObj::createCells()
{
    const int columns = getColCount();
    // Rounds up: 7 values in 3 columns need (7 + 2) / 3 = 3 rows.
    const int rows = (int(model_.size()) + columns - 1) / columns;
    const double rowHeight = getDataRowHeight();
    // A row that is cut off at the bottom also gets cells if at least 1 of its height shows. In a
    // pane of 50 with rows of 20, 2 rows fit and a third one shows by 10.
    const bool cutsRow = rowHeight > 0 && datapane_->height() - rowsInSight() * rowHeight >= 1;
    const std::size_t count =
        std::min(std::size_t((rowsInSight() + (cutsRow ? 1 : 0)) * columns), model_.size());
    while (cells_.size() > count) {
        // A drop-down closes when the cell that leaves has the focus, and comes here again.
        const Ref<SelectionListCell> cell = cells_.back();
        // The cell leaves the vector before it leaves the pane. If removing it leads back here,
        // that call finds only cells that still belong to the list.
        cells_.pop_back();
        datapane_->removeChild(cell.get());
    }
    while (cells_.size() < count)
        datapane_->addChild(cells_.emplace_back(createComponent()));

    const SelectionBaseVSAssemblyInfo& info = getInfo();
    const bool hasMeasure = info.getMeasure().isFilled();
    const double cellWidth = width() / columns;
    for (int i = 0; i < int(count); ++i) {
        SelectionListCell& cell = *cells_[std::size_t(i)];
        // Positions are cut to whole units from the exact width, so errors don't add up. A width
        // of 100 in 3 columns puts the cells at 0, 33 and 66.
        cell.move(std::trunc(i % columns * cellWidth), std::trunc(i / columns * rowHeight));
        cell.setActualSize(cellWidth, rowHeight);
        cell.setOuterBorders(outerBordersOf(i / columns, i % columns, rowsInSight() - 1));
        cell.setMeasureOptions(hasMeasure && info.isShowText(), hasMeasure && info.isShowBar(),
                               measureRatio_);
    }

    scroll_->reset(rows, rowsInSight(), rowHeight, markScaleOf(*this), getMiniToolbar() != nullptr);
    // The wanted row is set only after the reset, since the number of rows limits how far the list
    // can scroll. The exchange empties it, so it applies once.
    if (wantedRow_)
        scroll_->setRow(*std::exchange(wantedRow_, {}));
}

Insets VSSelectionListObj::outerBordersOf(int row, int column, int lastRow) const
{
    const Insets object = getFormat() ? getFormat()->getBorders().value_or(Insets()) : Insets();
    const Ref<VSCompositeFormat> title = row == 0 ? getTitleFormat() : Ref<VSCompositeFormat>();
    Insets outer;
    // The first row meets the bottom border of the title, if there is a title format. The other
    // sides take the object's border only where the cell lies at its edge.
    outer.top = title ? title->getBorders().value_or(Insets()).bottom : 0;
    outer.left = column == 0 ? object.left : 0;
    outer.right = column == getColCount() - 1 ? object.right : 0;
    outer.bottom = row == lastRow ? object.bottom : 0;
    return outer;
}

void VSSelectionListObj::paintData()
{
    if (!getAssemblyInfo())
        return;
    std::size_t index = std::size_t(firstInSight());
    for (const Ref<SelectionListCell>& cell : cells_) {
        // Cells beyond the end of the model get a null value, which also removes the value they
        // showed before.
        cell->setSelectionValue(index < model_.size() ? model_[index] : Ref<SelectionValue>());
        ++index;
    }
    showFocus();
}

// ---- The drop-down.

bool VSSelectionListObj::isDropDown() const
{
    return isInCurrentSelection() || getInfo().getShowType() == ViewsheetConstants::DROPDOWN_SHOW_TYPE;
}

double VSSelectionListObj::getListHeight() const
{
    return getInfo().getListHeight();
}

// Decides whether the list shows. A drop-down that is open on the sheet stays open when its values change.
void VSSelectionListObj::decideDropDown()
{
    // The exchange stores the present type and returns the previous one, so this is true once
    // after each change of type.
    const bool isOtherType = std::exchange(lastShowType_, getInfo().getShowType()) != getInfo().getShowType();
    if (isInCurrentSelection()) {
        // In a container, the height in the grid tells the state: one row is the title alone, more
        // means that the list is open.
        dropVisible_ = getGridSize().height > 1;
        containerLayout();
    } else if (!isDropDown() || isOtherType) {
        dropVisible_ = !isDropDown();
    }
}

void VSSelectionListObj::setDropDownVisible(bool visible)
{
    if (dropVisible_ == visible || !isReady() || !getAssemblyInfo() || !isDropDown())
        return;
    dropVisible_ = visible;
    VSCurrentSelection* container = currentSelectionOf(*this);
    if (container) {
        getInfo().setShowType(visible ? ViewsheetConstants::LIST_SHOW_TYPE
                                      : ViewsheetConstants::DROPDOWN_SHOW_TYPE);
        // Without this, decideDropDown() would take the type set here for a change that came from
        // outside.
        lastShowType_ = getInfo().getShowType();
        // One row is added for the title: a list height of 6 takes 7 rows when open and 1 when
        // closed.
        setGridSize({getGridSize().width, visible ? getListHeight() + 1 : 1});
        layoutVSObject();
    }
    paintObject();
    resetTitle();
    resetDropDown();
    if (container)
        container->dropDownChanged(*this, visible);
}

void VSSelectionListObj::resetDropDown()
{
    // The pane is placed first, since drawing uses its size and createCells() derives the number
    // of rows from its height. The values come after that, when the cells exist.
    datapane_->setVisible(dropVisible_);
    // While it floats and is open, the list is raised to the front. The function passed along
    // closes it.
    if (floats() && dropVisible_)
        front_.raise(*this, {this, [this] { setDropDownVisible(false); }});
    else
        front_.restore(*this);
    placeDataPane();
    drawDataPane();
    createCells();
    paintData();
    refreshResizeBox();
}

double VSSelectionListObj::sheetBottom() const
{
    const SGrid* grid = getVSContext()->getGrid();
    if (!grid || parent() != &grid->componentsPane())
        return kSheetRows * SGrid::DEFAULT_ROW_HEIGHT;
    // With the grid enabled, the sheet ends where its last row does. Otherwise, the larger of the
    // visible height and the sheet's own height counts.
    if (grid->gridEnabled())
        return getVSContext()->getCellY(getVSContext()->getRowCount());
    const double room = std::max(grid->height(), getVSContext()->height());
    // When several sheets share one page, a list may only extend a little below its own sheet.
    const bool isInDashboard = ContextManager::get(u"isDashboard").text() == u"true";
    return isInDashboard ? std::min(room, grid->height() + 3 * SGrid::DEFAULT_ROW_HEIGHT) : room;
}

void VSSelectionListObj::placeDataPane()
{
    const double titleHeight = getTitleRowHeight();
    double top = titleHeight;
    double extent = height() - titleHeight;
    if (floats()) {
        extent = dropVisible_ ? std::clamp(getListHeight(), 0.0, kMostRowsInSight) * getDataRowHeight() : 0;
        // When a list doesn't fit below its title, it opens on the side that has more room.
        const double above = y();
        const double below = sheetBottom() - y() - titleHeight;
        // With a title of 20 at y = 300, a list of 120 and a sheet that ends at 380, there is room
        // for 60 below and 300 above. The list opens upwards, and its top is at -120 from the
        // title.
        const bool opensUp = extent > below && above > below;
        extent = std::min(extent, opensUp ? above : below);
        top = opensUp ? -extent : titleHeight;
    }
    datapane_->move(0, top);
    // The extent is negative if the title ends below the sheet or is higher than the object. The
    // pane then gets a height of 0.
    datapane_->setActualSize(width(), extent > 0 ? extent : 0);
}

// Only a list that floats needs a background. Other lists stand on that of the object.
void VSSelectionListObj::drawDataPane()
{
    platform::Surface& surface = datapane_->surface();
    surface.clear();
    if (!floats() || !dropVisible_)
        return;
    const Ref<VSCompositeFormat> format = getFormat() ? getFormat() : make<VSCompositeFormat>();
    const double w = datapane_->width() - 1;
    const double h = datapane_->height() - 1;
    const bool hasColour = !std::isnan(format->getBackground());
    // The alpha is a percentage and only applies to a colour of the format's own. Without one, the
    // list is opaque white.
    GUITool::drawBackground(surface, 0, 0, w, h, hasColour ? format->getBackground() : 0xFFFFFF,
                            hasColour && !std::isnan(format->getAlpha()) ? format->getAlpha() / 100 : 1);
    // Without any border, a floating list couldn't be told from what it covers.
    constexpr int thin = ZandleConstants::THIN_LINE;
    const Insets borders = format->getBorders().value_or(Insets());
    VSUtil::drawBorders(surface, 0, 0, w, h, borders == Insets() ? Insets(thin, thin, thin, thin) : borders,
                        format->getBorderColors());
}

void VSSelectionListObj::drawBackground(double colour)
{
    // The object turns white along with its open list if its format has no background, so that
    // title and list match.
    const bool isBare = !getFormat() || std::isnan(getFormat()->getBackground());
    VSCompositeObj::drawBackground(dropVisible_ && isBare && floats() ? 0xFFFFFF : colour);
}

// ---- The pointer.

void VSSelectionListObj::thisRollOver(platform::PointerEvent& event)
{
    if (platform::DragManager::isDragging())
        return;
    scroll_->setPointerOver(true);
    VSCompositeObj::thisRollOver(event);
    fireEventToContainer(event);
}

void VSSelectionListObj::thisRollOut(platform::PointerEvent& event)
{
    // The bar stays visible while a finger scrolls, even outside the list.
    if (!event.buttonDown || !datapane_->isVisible())
        scroll_->setPointerOver(false);
    VSCompositeObj::thisRollOut(event);
    fireEventToContainer(event);
}

void VSSelectionListObj::pressed(platform::PointerEvent& event)
{
    // A press in the search field stays with the field and isn't passed on to the container.
    if (!search_->mouseIn())
        fireEventToContainer(event);
}

void VSSelectionListObj::moved(platform::PointerEvent& event)
{
    if (event.buttonDown || platform::DragManager::isDragging() || !isEnabled())
        return;
    // The bar gives way if the pointer is in the last 9 units of a selected cell. In a cell 100
    // wide, that begins beyond x = 91.
    scroll_->pointerMoved(std::ranges::any_of(cells_, [&](const Ref<SelectionListCell>& cell) {
        return cell->isSelected() && cell->mouseIn() &&
               cell->stageToLocal(event.stage).x > cell->width() - kHandleReach;
    }));
}

Actions VSSelectionListObj::getActions()
{
    Actions actions;
    if (!getAssemblyInfo() || !isInteractive())
        return actions;
    // Reversing and clearing are left out for a single selection. Clearing is the one action here
    // that a closed list can still offer, while applying also requires that changes aren't
    // submitted at once.
    const bool isSingle = getInfo().isSingleSelection();
    if (dropVisible_) {
        actions.push_back(make<SearchSelectionAction>(this, search_->text().isFilled()));
        actions.push_back(make<SortSelectionAction>(this));
    }
    if (dropVisible_ && !isSingle && offersReverse())
        actions.push_back(make<ReverseSelectionAction>(this));
    if (!isSingle)
        actions.push_back(make<ClearSelectionAction>(this));
    if (dropVisible_ && !getInfo().isSubmitOnChange())
        actions.push_back(make<ApplySelectionListAction>(this));
    return actions;
}

// ---- Its place.

bool VSSelectionListObj::isAdhocFilter() const
{
    // The info may be of another kind, such as that of a tree, and then the cast gives null and
    // the answer is false.
    const auto* info = infoAs<SelectionListVSAssemblyInfo>();
    return info && info->isAdhocFilter();
}

Position VSSelectionListObj::getPixelPosition() const
{
    const Position place = VSCompositeObj::getPixelPosition();
    if (!getVSContext() || !getAssemblyInfo() || !isInContext() || isInCurrentSelection())
        return place;
    if (isPopup())
        return adhocFilterPosition(*this);
    // The offset in the info belongs to the place on the sheet, so it isn't added when a layout
    // sets the position.
    const Position offset = layoutPosition() ? Position() : getInfo().getPixelOffset().value_or(Position());
    return {place.x + offset.x, place.y + offset.y};
}

Dimension VSSelectionListObj::getPixelSize() const
{
    const std::optional<Dimension> size = layoutSize();
    if (!size || isInMaxMode())
        return VSCompositeObj::getPixelSize();
    // A closed list in a container is as high as its title, even if the layout gives it more. Its
    // width still comes from the layout.
    return isInCurrentSelection() && getGridSize().height <= 1 ? Dimension(size->width, getTitleRowHeight())
                                                               : *size;
}

double VSSelectionListObj::getZIndex() const
{
    // A raised list takes the z-index of popups, so that it stays above its neighbours while it is
    // open.
    return isPopup() || front_.isRaised() ? kPopupZIndex : VSCompositeObj::getZIndex();
}

}  // namespace fl
