/*
 * Turns clicks on a table or crosstab into events for the server: showing the rows behind cells,
 * sorting and drilling. The crosstab sorts edit the dimension headers of the view's own binding
 * and then post the whole assembly info, while a plain column sort sends just the column and the
 * state of the ctrl key. Showing details and drilling first go through `RowsWait`, so their second
 * halves run as callbacks and look up the pane again. Icons are worked out from the current order
 * when an action is constructed.
 */
#include "fl/gui/vs/action/table/TableViewActions.h"

#include "fl/ContextManager.h"
#include "fl/control/Observers.h"
#include "fl/control/vs/event/ChartEvents.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/data/vs/ViewsheetInfo.h"
#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSCrosstabInfo.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/gui/vs/RowsWait.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/crosstab/Crosstable.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/Names.h"
#include "fl/widget/button/TitleButton.h"
#include "fl/widget/window/AlertManager.h"

namespace fl {

namespace {

constexpr char16_t kSortLabel[] = u"Sort Column";
constexpr int kUp = XConstants::SORT_ASC;
constexpr int kDown = XConstants::SORT_DESC;
constexpr int kUpByValue = XConstants::SORT_VALUE_ASC;
constexpr int kDownByValue = XConstants::SORT_VALUE_DESC;

int orderOf(const VSDimensionRef& dimension)
{
    return platform::toInt32(dimension.getOrder());
}

bool isByValue(int order)
{
    return order == kUpByValue || order == kDownByValue;
}

// Tests bits rather than whole values, so an order that carries further flags beside `kUp` still
// gets the ascending icon. `kUp` wins if both bits are set; with neither, the icon is the neutral
// one.
Text sortIcon(int order)
{
    if (order & kUp)
        return u"sortAscendingIcon";
    return order & kDown ? Text(u"sortDescendingIcon") : Text(u"sortIcon");
}

// Null when there is no table or its info is not that of a crosstab, so callers must check. The
// sort actions change headers reached through this binding and rely on `sendInfo` posting the info
// that holds them.
Ref<VSCrosstabInfo> bindingOf(const BaseTable* crosstab)
{
    const auto* info = crosstab ? crosstab->infoAs<CrosstabVSAssemblyInfo>() : nullptr;
    return info ? info->getVSCrosstabInfo() : nullptr;
}

void sendInfo(const BaseTable& crosstab)
{
    crosstab.getVSContext()->fireAssetEvent(make<EditPropertyOverEvent>(crosstab.getAssemblyInfo()));
}

// The icon for the order of a dimension. If it is sorted by a measure that no longer exists, the icon is that
// of a plain order.
Text dimensionIcon(const BaseTable* crosstab, const VSDimensionRef& dimension)
{
    const int order = orderOf(dimension);
    const Text measure = dimension.getSortByColValue().orElse(dimension.getSortByColRValue());
    const Ref<VSCrosstabInfo> binding = bindingOf(crosstab);
    // A dynamic sort column can't be compared by name here, so it counts as present as soon as the
    // binding has at least one aggregate.
    const auto isMeant = [&](const Ref<VSAggregateRef>& ref) {
        return Tool::isDynamicValue(dimension.getSortByColValue()) || ref->getFullName() == measure;
    };
    // Without a binding there is nothing to check the measure against, and the order by value is
    // taken at its word.
    if (isByValue(order) && measure.isFilled() &&
        (!binding || std::ranges::any_of(*binding->getAggregates(), isMeant)))
        return order == kUpByValue ? Text(u"sortValueAscendingIcon") : Text(u"sortValueDescendingIcon");
    return sortIcon(order == kUp || order == kUpByValue ? kUp : kDown);
}

// The headers that a sort by measure applies to: the row headers, or the column headers if there
// are no rows. Without a binding the list is empty rather than null, so callers can loop over it
// directly.
VSCrosstabInfo::Headers sortedHeaders(const BaseTable* crosstab)
{
    const Ref<VSCrosstabInfo> binding = bindingOf(crosstab);
    if (!binding)
        return make<ListObject<Ref<VSDimensionRef>>>();
    return binding->getRowHeaders()->isEmpty() ? binding->getColHeaders() : binding->getRowHeaders();
}

// Searches from the last header to the first and gives the order of the first match. A header that
// names the measure but has a plain order doesn't count, which is what lets the cycle in
// `SortAggregateAction` start again.
int orderBy(const BaseTable* crosstab, const Text& measure)
{
    const VSCrosstabInfo::Headers headers = sortedHeaders(crosstab);
    for (int i = headers->size() - 1; i >= 0; --i) {
        if (isByValue(orderOf(*headers->at(i))) && headers->at(i)->getSortByColValue() == measure)
            return orderOf(*headers->at(i));
    }
    return XConstants::SORT_NONE;
}

}  // namespace

ShowDetailsAction::ShowDetailsAction(VSObject* table, const Value& format, const Value& column)
    : ActionOn(table, u"Show Details", {}, true), format_(format), column_(column)
{}

bool ShowDetailsAction::isEnabled() const
{
    const auto* info = subject() ? subject()->infoAs<DataVSAssemblyInfo>() : nullptr;
    return info && info->getSourceInfo() && !info->getSourceInfo()->isEmpty();
}

void ShowDetailsAction::setShowing(bool showing)
{
    isShowing_ = showing;
    setSelected0(showing);
}

// The cells whose rows are shown. An open detail pane remembers them when the table has lost its selection,
// unless they belong to another object.
Ref<ValueList> ShowDetailsAction::cellsToShow() const
{
    // A current selection is also handed to the open detail pane, which makes it the one to fall
    // back on when the table's selection is empty.
    const Ref<ValueList> cells = as<DetailSource>(subject())->getSelectedDataCells();
    const IRef<WSContext> details = subject()->getVSContext()->getDetailPane();
    if (details && cells->isEmpty())
        return details->getSelectedDataCells();
    if (details)
        details->setSelectedDataCells(cells);
    return cells;
}

void ShowDetailsAction::actionPerformed(Event*)
{
    EVPane* pane = as<DetailSource>(subject()) ? subject()->getVSContext() : nullptr;
    // The callback holds a `Ref` to this action, so the action outlives the wait even if its menu
    // or button is gone by then.
    if (pane)
        RowsWait::whenKnown(pane, {subject(), [self = Ref(this)] { self->showDetails(); }});
}

void ShowDetailsAction::showDetails()
{
    EVPane* pane = subject()->getVSContext();
    if (!pane)
        return;
    // Only a fresh request makes this object the one whose details are shown. A request with a
    // format or a column is for a pane that already shows them.
    if (!format_ && !column_)
        pane->setShowDetailObject(subject());

    QStringList places;
    const Ref<ValueList> cells = cellsToShow();
    // Builds places as column, "X", row: cells in row 5 at columns 2 and 3 give "2X5,3X5". Cells
    // without a known place are skipped, as are remembered cells of another table, whose places
    // would mean nothing here.
    for (int i = 0; cells && i < cells->size(); ++i) {
        const Ref<Record> cell = cells->at(i).record();
        const auto seen = cell ? cell->get(u"cell").object<SeenCell>() : nullptr;
        if (seen && seen->place && cell->get(u"table").text() == subject()->getName())
            places << (textOf(seen->place->col) + u"X" + textOf(seen->place->row)).string();
    }
    if (places.isEmpty())
        return;

    const auto event = make<ShowDetailEvent>(subject()->getName(), pane->getID());
    event->setValue(Text(places.join(u',')));
    event->putObject(u"fmt", format_);
    event->putObject(u"info", column_);
    EventQueueObserver::getObserver()->addEvent(pane, u"ShowDetailEvent", event);
    EventQueueObserver::getObserver()->fireEvent(pane, u"ShowDetailEvent");
}

SortVSColumnAction::SortVSColumnAction(BaseTable* table, const Ref<DataRef>& column, int order, int position)
    : ActionOn(table, kSortLabel, {}, false, {}, sortIcon(order)),
      column_(column),
      order_(order),
      position_(position)
{}

// True for either direction; the bit test matches the one in `sortIcon`, so this agrees with the
// icon shown.
bool SortVSColumnAction::isSorted() const
{
    return order_ & (kUp | kDown);
}

// Header icons are looked up as styles, under the icon's name with a suffix, such as
// "sortAscendingIconNormal".
void SortVSColumnAction::useHeaderIcon()
{
    setIconResource(getStyle(sortIcon(order_) + u"Normal"));
}

Text SortVSColumnAction::getID() const
{
    // The id includes the position, since a button shows that, too.
    return getLabel() + u" " + textOf(column_) + u" " + (subject() ? subject()->getName() : Text()) +
           (position_ >= 0 ? u" " + textOf(position_) : Text());
}

Ref<TitleButton> SortVSColumnAction::createTitleButton()
{
    const Ref<TitleButton> button = AnalyzerAction::createTitleButton();
    // Positions count from 0 but are shown from 1. The offset grows by 3 to the left per
    // character: position 0 shows "1" at -3, position 9 shows "10" at -6.
    if (position_ >= 0) {
        button->setSubscript(textOf(position_ + 1));
        button->setOffset(platform::Point{-3. * double(button->subscript().view().size()), 0});
    }
    return button;
}

void SortVSColumnAction::actionPerformed(Event* event)
{
    // The action can also run without a pointer event, which counts as ctrl not being held.
    const auto* press = as<platform::PointerEvent>(event);
    if (EVPane* pane = subject() ? subject()->getVSContext() : nullptr)
        pane->fireAssetEvent(make<SortVSColumnEvent>(subject()->getName(), column_, press && press->ctrl));
}

// The dimension is read at once for the icon, so it must not be null.
SortCrosstabAction::SortCrosstabAction(BaseTable* crosstab, const Ref<VSDimensionRef>& dimension)
    : ActionOn(crosstab, kSortLabel, {}, false, {}, dimensionIcon(crosstab, *dimension)),
      dimension_(dimension)
{}

Text SortCrosstabAction::getID() const
{
    return getLabel() + u" " + dimension_->getName();
}

void SortCrosstabAction::actionPerformed(Event*)
{
    const Ref<VSCrosstabInfo> binding = bindingOf(subject());
    if (!binding)
        return;
    for (const VSCrosstabInfo::Headers& headers : {binding->getRowHeaders(), binding->getColHeaders()}) {
        for (const Ref<VSDimensionRef>& header : *headers) {
            // Headers are matched by full name, on both axes, and every match is reversed. The new
            // order is always a plain one, so a header that was sorted by a measure goes back to
            // sorting by its own values.
            if (header->getFullName() == dimension_->getFullName())
                header->setOrder(orderOf(*header) & kUp ? kDown : kUp);
        }
    }
    sendInfo(*subject());
}

SortAggregateAction::SortAggregateAction(BaseTable* crosstab, const VSAggregateRef& measure)
    : ActionOn(crosstab, kSortLabel, {}, false, {},
               sortIcon(orderBy(crosstab, measure.getOriginalFullName()))),
      measure_(measure.getOriginalFullName())
{}

// A measure can only be sorted through a header's order, so a crosstab without headers, or a table
// without a binding, offers nothing to sort.
bool SortAggregateAction::isEnabled() const
{
    return !sortedHeaders(subject())->isEmpty();
}

Text SortAggregateAction::getID() const
{
    return getLabel() + (subject() ? subject()->getName() : Text()) + measure_;
}

void SortAggregateAction::actionPerformed(Event*)
{
    if (!isEnabled())
        return;
    const int order = orderBy(subject(), measure_);
    const VSCrosstabInfo::Headers headers = sortedHeaders(subject());
    for (const Ref<VSDimensionRef>& header : *headers) {
        // Cycles through ascending by value, descending by value and plain ascending. After the
        // plain step `orderBy` finds no order by value and gives `SORT_NONE`, so the next click
        // starts with ascending by value again. Each header of the axis gets the same order, even
        // if they differed before.
        header->setOrder(order == kUpByValue ? kDownByValue : order == kDownByValue ? kUp : kUpByValue);
        header->setSortByColValue(measure_);
    }
    sendInfo(*subject());
}

// Keeps the seen cell instead of the bare place, since `drill` runs later and has to ask whether
// the cell still has a place. The crosstab is used here already and must not be null.
CrosstabDrillAction::CrosstabDrillAction(Crosstable* crosstab, CellPlace place, const Ref<DataRef>& dimension,
                                         const Text& op)
    : ActionOn(crosstab, op == u"-" ? Text(u"Drill Up") : Text(u"Drill Down"), {}, false, {},
               op == u"-" ? Text(u"collapseIcon") : Text(u"expandIcon")),
      cell_(crosstab->see(place)),
      dimension_(dimension),
      op_(op)
{}

void CrosstabDrillAction::actionPerformed(Event*)
{
    const auto* dimension = as<VSDimensionRef>(dimension_);
    EVPane* pane = subject() ? subject()->getVSContext() : nullptr;
    if (!dimension || !pane)
        return;
    // A sheet that works on metadata has no live data to drill into, so outside a preview the user
    // gets a message instead of an event.
    if (!pane->isPreviewPane() && pane->getViewsheetInfo() && pane->getViewsheetInfo()->isMetadata())
        return AlertManager::alert(ContextManager::getString(u"vs.drill.live"), u"Info", u"info");

    RowsWait::whenKnown(pane, {subject(), [self = Ref(this)] { self->drill(); }});
}

void CrosstabDrillAction::drill()
{
    EVPane* pane = subject()->getVSContext();
    if (!pane || !cell_->place)
        return;
    const auto [row, col] = *cell_->place;
    // Cells in the header rows belong to the column dimensions. With two header rows, row 1 drills
    // along "x" and row 2 along "y".
    const bool isAcross = row < subject()->getHeaderRowCount();
    // Both indexes go back to the start before the event is sent, because the table that comes
    // back may have other rows and columns.
    subject()->resetDataIndex(0);
    subject()->resetColumnIndex(0);
    if (!isAcross)
        subject()->setDrill(true);
    pane->fireAssetEvent(make<DrillEvent>(subject()->getName(), isAcross ? u"x" : u"y",
                                          as<VSDimensionRef>(dimension_)->getFullName(), op_, row, col));
}

}  // namespace fl
