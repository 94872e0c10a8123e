// What an author does with a selection list.

#include "fl/ContextManager.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/data/vs/selection/SelectionListVSAssemblyInfo.h"
#include "fl/dnd/Transferable.h"
#include "fl/gui/vs/action/selection/SelectionActions.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/ObjectMenu.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/object/selection/SelectionListCell.h"
#include "fl/gui/vs/object/selection/VSSelectionListObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/Marks.h"
#include "fl/util/XSchema.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

// The path of a value: the names of all values above it, and its own.
Text nameOf(const SelectionValue& value)
{
    // The names are joined from the top of the tree down by recursion: "Boston" below "MA" below
    // "USA" gives "USA/MA/Boston". Equal names below different parents thus stay distinct.
    return value.parent ? nameOf(*value.parent.get()) + u"/" + value.getValue() : value.getValue();
}

}  // namespace

// ---- Formats.

void VSSelectionListObj::cellClickHandler(SelectionListCell& cell, const platform::PointerEvent& tap)
{
    if (!isPermitted(EDIT) || isEmbedded() || !isInteractive())
        return;
    // While a format is being painted, the tap only hands over the cell's path and the format
    // stored for it. The selection stays as it was.
    if (isPaintFormat()) {
        const Ref<TableDataPath> path = cell.getTableDataPath();
        return paintFormat(getInfo().getFormatInfo()->getFormat(*path), path);
    }
    // A plain tap starts a new selection, so the old one is cleared before the cell is selected
    // below. With Ctrl or Shift, the other cells stay selected.
    if (!tap.ctrl && !tap.shift) {
        // If the list is already selected, other selected objects stay so when one of its cells is
        // tapped.
        if (!isSelected())
            getVSContext()->clearSelectedObjects(this);
        getVSContext()->clearFormatProviders();
        clearSelectedCells();
    }
    // Only Ctrl toggles: a selected cell gives false || false and is deselected. Without Ctrl the
    // result is true, so Shift adds a cell but never removes one.
    cell.setSelected(!tap.ctrl || !cell.isSelected());
}

// Authors select the title here. For viewers, the base class handles it.
void VSSelectionListObj::selectTitle(const platform::PointerEvent& press)
{
    if (!isPermitted(EDIT) || isEmbedded())
        return;
    if (isPaintFormat())
        return paintFormat(getTitleFormat(), titlePath());
    if (!press.ctrl && !press.shift) {
        clearSelectedCells();
        getVSContext()->clearFormatProviders();
    }
    titleCell().setSelected(!press.ctrl || !isTitleSelected());
    // A title without a format of its own gets an empty one, so that the provider has a format to
    // work with.
    const Ref<VSCompositeFormat> format = getTitleFormat() ? getTitleFormat() : make<VSCompositeFormat>();
    offerFormatProvider(
        *this,
        makeFormatProvider(u"title_" + getName(), format, titlePath(), ContextManager::getString(u"Title")),
        isTitleSelected());
}

// Only visible rows have cells, so a cell that was scrolled out of sight isn't in the result.
std::vector<Ref<Object>> VSSelectionListObj::getSelectedCells() const
{
    std::vector<Ref<Object>> selected;
    for (const Ref<SelectionListCell>& cell : cells_) {
        if (cell->isSelected())
            selected.emplace_back(cell);
    }
    return selected;
}

// The base class can't reach the cells, which are private here, so they are deselected separately.
void VSSelectionListObj::clearSelectedCells()
{
    VSCompositeObj::clearSelectedCells();
    for (const Ref<SelectionListCell>& cell : cells_)
        cell->setSelected(false);
}

// Returns null for a part that isn't a cell of a list, such as the title.
Ref<TableDataPath> VSSelectionListObj::getTableDataPath(const Object& part) const
{
    const auto* cell = dynamic_cast<const SelectionListCell*>(&part);
    return cell ? cell->getTableDataPath() : Ref<TableDataPath>();
}

// Identifies the selected cells by the paths of their values, which still hold when the cells show
// other rows. Cells without a value are skipped.
std::vector<Text> VSSelectionListObj::getSelectedCellNames() const
{
    std::vector<Text> names;
    for (const Ref<SelectionListCell>& cell : cells_) {
        if (cell->isSelected() && cell->getSelectionValue())
            names.push_back(nameOf(*cell->getSelectionValue()));
    }
    return names;
}

void VSSelectionListObj::setSelectedCellNames(const std::vector<Text>& names)
{
    // An empty list of names leaves the selection alone; it doesn't deselect anything.
    if (names.empty())
        return;
    const auto isNamed = [&](const SelectionListCell& cell) {
        return cell.getSelectionValue() && std::ranges::count(names, nameOf(*cell.getSelectionValue())) > 0;
    };
    // All cells share one format provider. Cells are deselected first, since that removes the provider.
    for (const bool selects : {false, true}) {
        // With the name "A" and the cells A and B, the first pass deselects B and the second
        // selects A. Cells without a value count as not named, so they are deselected.
        for (const Ref<SelectionListCell>& cell : cells_) {
            if (isNamed(*cell) == selects)
                cell->setSelected(selects);
        }
    }
}

void VSSelectionListObj::drawResizeBorders(int columns)
{
    // The pane is drawn anew before the frames are added. For 0 columns the loop doesn't run, and
    // this call is all that happens.
    drawDataPane();
    platform::Surface& surface = datapane_->surface();
    // The lower limit of 1 avoids a division by zero when the preview ends.
    const double width = datapane_->width() / std::max(columns, 1);
    for (int i = 0; i < columns; ++i) {
        surface.lineStyle({.width = 1.5, .colour = marks::kRange, .alpha = 0.8});
        surface.fill(marks::kRange, 0.2);
        // Each frame is inset by 2 on both sides. A pane 300 wide with 3 columns has 100 for each:
        // the second frame goes from 102 to 198, which leaves a gap of 4 to its neighbours.
        surface.rect(width * i + 2, 0, width - 4, datapane_->height());
        surface.endFill();
    }
}

// ---- Binding.

void VSSelectionListObj::sendInfo(bool checkTrap)
{
    // Sends the info as it is now, so changes must be made to it before this call.
    fireAssetEvent(make<EditPropertyOverEvent>(getAssemblyInfo(), getVSContext(), checkTrap));
}

bool VSSelectionListObj::isDragAccepted(const Ref<Transferable>& payload)
{
    return VSCompositeObj::isDragAccepted(payload) && !columnsOf(payload).empty();
}

void VSSelectionListObj::drop(const Ref<Transferable>& payload, bool)
{
    const DataColumns columns = columnsOf(payload);
    // The check for no columns comes first, since `front` below needs at least one. If the
    // container takes the drop, the list keeps its binding.
    if (columns.empty() || dropOnContainer(*this, payload))
        return;
    // A list shows one column, so further columns of the payload are ignored.
    const DataColumn column = columns.front();
    const auto& bound = *infoAs<SelectionListVSAssemblyInfo>();
    // Dropping the column that is already bound neither asks nor sends anything.
    if (column.getTable() == bound.getTableName() && looseEquals(column.getDataRef(), bound.getDataRef()))
        return;

    // The column is captured by value because the answer to the question may come after this
    // method has returned. For the same reason the info is fetched again inside, as a new one may
    // have replaced it by then.
    const auto bind = [this, column] {
        auto& info = *Ref(infoAs<SelectionListVSAssemblyInfo>());
        info.setTitleValue(titleOf(column.getDataRef()));
        info.setTableName(column.getTable());
        info.setDataRef(column.getDataRef());
        sendInfo(true);
    };
    confirmBinding(XSchema::isDateType(column.getDataRef()->getDataType()), {this, bind});
}

// Asks before binding a list to a date, since a calendar or a slider suits dates better.
void VSSelectionListObj::confirmBinding(bool hasDate, Callback<> bind)
{
    if (!hasDate)
        return bind();
    // Any answer but YES leaves the binding unchanged, since nothing is written to the info before
    // `bind` runs.
    AlertManager::confirm(ContextManager::getString(u"dateBindingSuggestion"), false, [bind](int answer) {
        if (answer == Answer::YES)
            bind();
    });
}

// ---- Moving, and menus.

std::vector<platform::Component*> VSSelectionListObj::getMoveObject()
{
    // Inside a current-selection container the list offers nothing to be moved by.
    return isInCurrentSelection() ? std::vector<platform::Component*>() : VSCompositeObj::getMoveObject();
}

// Inside a container, this short menu replaces that of the base class.
void VSSelectionListObj::createEditMenu(ObjectMenu& menu)
{
    if (!isInCurrentSelection())
        return VSCompositeObj::createEditMenu(menu);
    if (ConvertCSComponentAction::isConvertSupport(*this))
        menu.add(make<ConvertCSComponentAction>(this));
    menu.addSeparator();
    menu.add(u"DeleteVSObjectAction");
}

void VSSelectionListObj::createRuntimeMenu(ObjectMenu& menu)
{
    const VSCurrentSelection* container = currentSelectionOf(*this);
    // A list outside a container has none to be removed from, so nothing is added, not even the
    // separator.
    if (!container || !container->supportRemoveChild())
        return;
    menu.addSeparator();
    menu.add(u"DeleteVSObjectAction");
}

}  // namespace fl
