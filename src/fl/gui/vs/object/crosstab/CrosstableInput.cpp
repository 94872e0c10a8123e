/*
 * Handles what a user does with a crosstab at runtime: selecting, drilling, sorting, reading tips
 * and moving by keys. Selection state belongs to the host if there is one, so the calls go there.
 * Actions are built from the selected cells and the permissions in the info. Keys move a cursor by
 * looking up cells at pixel positions, and scroll the axis when the cursor is at the edge.
 */
#include "fl/ContextManager.h"
#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSCrosstabInfo.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/vs/action/table/TableMenuActions.h"
#include "fl/gui/vs/action/table/TableViewActions.h"
#include "fl/gui/vs/object/base/ObjectToolbar.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/object/crosstab/CrosstabCell.h"
#include "fl/gui/vs/object/crosstab/Crosstable.h"

#include <QRegularExpression>

namespace fl {

namespace {

// Turns "<b>Sum</b>" into "Sum". Plain text shouldn't come through here, since "a <b> c" would
// lose its middle; "<1000" stays, as no sign closes it.
Text withoutTags(const Text& markup)
{
    static const QRegularExpression tags(QStringLiteral("<[^>]*>"));
    return Text(QString(markup.string()).remove(tags));
}

}  // namespace

// ---- Selecting.

bool Crosstable::isRangeSelection() const
{
    return isMultiSelect() && isPermitted(VIEW) && !isAtResizePosition();
}

bool Crosstable::setSelected(bool selected, bool part, bool withContainer)
{
    // Set here as well as on roll over, so the drill signs also follow a selection that is made
    // without the pointer.
    setDrillOpVisible(selected);
    return host_ ? host_->setSelected(selected, part, withContainer)
                 : BaseTable::setSelected(selected, part, withContainer);
}

bool Crosstable::isSelected() const
{
    return host_ ? host_->isSelected() : BaseTable::isSelected();
}

// Inside another object, the grid leaves the tap to that.
void Crosstable::thisClicked(platform::PointerEvent& event)
{
    if (!host_)
        BaseTable::thisClicked(event);
}

// ---- Drilling.

void Crosstable::thisRollOver(platform::PointerEvent& event)
{
    BaseTable::thisRollOver(event);
    setDrillOpVisible(true);
}

void Crosstable::thisRollOut(platform::PointerEvent& event)
{
    BaseTable::thisRollOut(event);
    setDrillOpVisible(false);
}

void Crosstable::setDrillOpVisible(bool visible)
{
    const ObjectToolbar* toolbar = getMiniToolbar();
    // While the toolbar of this table is showing, the signs stay even if the pointer has left the
    // grid. The toolbar's parent must be the grid itself for this, which
    // VSCrosstabObj::refreshMobileActions() sees to.
    visible |= toolbar && toolbar->parentObj() == this && toolbar->isShowing();
    showsDrillOps_ = visible && isInteractiveEnabled(true, false);
    for (TableCell* cell : cells().inUse()) {
        if (auto* header = as<CrosstabCell>(cell))
            header->setDrillOpVisible(showsDrillOps_);
    }
}

// ---- Tips.

Text Crosstable::getCellTip(const TableCell& cell) const
{
    const Text tip = BaseTable::getCellTip(cell);
    // A tip of the table's own wins. In a data tip view the tip stays empty rather than falling
    // back to the aggregate.
    if (tip.isFilled() || isDataTipView())
        return withoutTags(tip);
    // Tips are read as markup, and a header may say "<1000". A number for the sign would be read too early.
    return Text(QString(getAggTip(cell).string()).replace(u'<', QStringLiteral("&lt;")));
}

// Builds one line for each row header and column header and a last one for the measure, such as
// "Region: East", "Year: 2020", "Sum(Sales): 500". It is empty for cells that don't hold a
// measure.
Text Crosstable::getAggTip(const TableCell& cell) const
{
    const auto* measure = as<VSAggregateRef>(cell.getDataRef());
    if (!measure || !binding() || !getModel())
        return {};
    const auto [row, col] = cell.place();
    const VSCrosstabInfo::Headers& rows = binding()->getRuntimeRowHeaders();
    const VSCrosstabInfo::Headers& columns = binding()->getRuntimeColHeaders();

    // Tags are cut only from cells marked as html, so that a plain text with angle brackets stays
    // whole.
    const auto textAt = [this](int row, int col) {
        const Text text = getModel()->getText(row, col);
        return getModel()->loadedRow(row).cell(col).html ? withoutTags(text) : text;
    };
    Text tip;
    // Row header i stands in model column i of the same row, moved right by isPeriod: if that is
    // 1, header 0 is read from column 1.
    for (int i = 0; i < rows->size(); ++i)
        tip = tip + rows->at(i)->toView() + u": " + textAt(row, i + binding()->isPeriod) + u"\n";
    // Column header i stands in model row i, above the cell.
    for (int i = 0; i < columns->size(); ++i)
        tip = tip + columns->at(i)->toView() + u": " + textAt(i, col) + u"\n";
    // A column value that starts with "=" is a script, for which the full name is shown instead of
    // the view.
    const bool isScript = measure->getColumnValue().view().startsWith(u'=');
    return tip + (isScript ? measure->getOriginalFullName() : measure->toOriginalView()) + u": " +
           textAt(row, col);
}

// ---- Actions.

bool Crosstable::mayBind() const
{
    // Viewers may bind too if the info allows ad hoc changes. The info must exist by then;
    // getActions() returns early without it.
    return isPermitted(EDIT) || (isPermitted(VIEW) && crosstabInfo()->isEnableAdhoc());
}

Actions Crosstable::getActions()
{
    const CrosstabVSAssemblyInfo* info = crosstabInfo();
    if (!info)
        return {};
    Actions actions;
    if (isInteractiveEnabled(false, false)) {
        // Details need a selection, and aren't offered for these two cube types.
        if (!selection().isEmpty() && info->getCubeType() != u"Essbase" && info->getCubeType() != u"SAP")
            actions.push_back(showDetailsAction());
        actions.push_back(make<ExportVSTableAction>(this));
    }
    if (isInteractiveEnabled()) {
        if (mayBind() && !info->getPixelPosition() && !isEmbedded())
            actions.push_back(ActionCatalog::make(u"SwitchCrosstabPaneAction", &getVSObject()));
        addDrillActions(actions);
        // Can add a null, since createSortAction() returns one when no selected cell can be
        // sorted.
        actions.push_back(createSortAction());
    }
    return checkActionVisible(actions);
}

Actions Crosstable::getMobileActions()
{
    Actions actions = BaseTable::getMobileActions();
    actions.push_back(createMultiSelectAction(isMultiSelect()));
    return actions;
}

void Crosstable::addDrillActions(Actions& actions)
{
    // No drilling in multi-select mode. The cast needs CrosstabCells; VSCalcTableObj makes plain
    // cells, but has its own getActions() that doesn't lead here.
    for (const TableCell* cell : isMultiSelect() ? std::vector<TableCell*>() : selectedCells()) {
        if (const auto* header = static_cast<const CrosstabCell*>(cell); header->canDrill())
            actions.push_back(header->createDrillAction());
    }
}

Ref<AnalyzerAction> Crosstable::createSortAction()
{
    const CrosstabVSAssemblyInfo& info = *crosstabInfo();
    const bool isOffered = info.isActionVisible(u"D_Sort Column");
    // The first selected cell that qualifies decides. A dimension qualifies if it has one of the
    // four orders below, a measure regardless of order; each also needs the action to be visible
    // or its own sort flag.
    for (const TableCell* cell : selectedCells()) {
        auto* dimension = as<VSDimensionRef>(cell->getDataRef());
        const double order = dimension ? dimension->getOrder() : XConstants::SORT_NONE;
        const bool isSorted = order == XConstants::SORT_ASC || order == XConstants::SORT_DESC ||
                              order == XConstants::SORT_VALUE_ASC || order == XConstants::SORT_VALUE_DESC;
        if (isSorted && (isOffered || info.isSortDimension()))
            return make<SortCrosstabAction>(this, dimension);
        if (const auto* measure = as<VSAggregateRef>(cell->getDataRef());
            measure && (isOffered || info.isSortAggregate()))
            return make<SortAggregateAction>(this, *measure);
    }
    return {};
}

// ---- Keys, and the screen reader.

// The next cell is the one that lies beside the present one, since cells can be merged. At the edge the
// cursor stays in place, and the table scrolls instead.
std::optional<CellPlace> Crosstable::placeAfter(int code)
{
    const bool isAcross = code == key::left || code == key::right;
    const bool isBack = code == key::left || code == key::up || code == key::pageUp;
    const int step = isBack ? -1 : 1;
    TableScroller::Axis& axis = isAcross ? scroller().horizontal : scroller().vertical;
    const TableCell* from = cursor() ? cells().find(*cursor()) : nullptr;
    // Without a cursor the box is empty and the point is (1, 1), so the search starts at the top
    // left cell.
    const platform::Rect box = from ? from->bounds() : platform::Rect();
    platform::Point at = {box.x + 1, box.y + 1};

    // Home, end and the page keys scroll the vertical axis and leave the point alone, so the
    // cursor lands on whatever is then shown there.
    if (code == key::home || code == key::end) {
        axis.moveTo(code == key::home ? 0 : axis.maximum());
    } else if (code == key::pageUp || code == key::pageDown) {
        axis.moveTo(axis.value() + step * axis.pageSize());
    } else {
        // The point lies 1 inside the cell. For a cell at x 100 that is 80 wide, right looks at
        // 181, just inside the neighbour at 180, and left looks at 99, just before the cell.
        platform::Point beside = at;
        (isAcross ? beside.x : beside.y) += isBack ? -2 : isAcross ? box.width : box.height;
        const TableCell* next = cells().cellAt(beside);
        // First means next to the headers, which don't scroll. Last means that the neighbour
        // touches or crosses the far edge, so scrolling one step brings it into full view instead
        // of moving onto a part of it.
        const bool isFirst = !next || (isAcross ? box.x == headerWidth() : box.y == headerHeight());
        const bool isLast = !next || (isAcross ? next->bounds().right() >= width() - 1
                                               : next->bounds().bottom() >= cells().height() - 1);
        if (isBack ? isFirst && axis.value() > 0 : isLast && !axis.isAtEnd())
            axis.moveTo(axis.value() + step);
        else if (next)
            at = {next->x() + 1, next->y() + 1};
        else if (code == key::up)
            return {};
    }
    // The cells must show the scrolled data before the lookup, or the place of the old content
    // would be returned.
    paintData();
    const TableCell* cell = cells().cellAt(at);
    return cell ? cell->place() : cursor();
}

Text Crosstable::getContentDescription() const
{
    Text text = u"";
    for (const TableCell* cell : cells().inUse())
        text = text + cell->getText() + u", ";
    return text;
}

void Crosstable::provideAccessibility()
{
    // Reads the title, the kind of table and the texts of the cells in use, not of the whole
    // model.
    if (isAccessibilityEnabled())
        screenRead(getTitleText(false) + u" " + ContextManager::getString(kindName()) + u". " +
                   getContentDescription());
}

}  // namespace fl
