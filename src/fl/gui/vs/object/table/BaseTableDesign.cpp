/*
 * Builds the menu entries for the table cell under the pointer, the formats offered for the
 * selected cells, and the marker and source check for columns dropped on the table. Most of it
 * turns a cell into its table data path, under which formats are looked up and menu actions find
 * their target. refreshFormatProviders() follows the selection: it withdraws the providers it
 * added before, then asks selectedCells() and formatFor() for new ones. A drop onto a table with
 * another source passes through confirmSource(), which calls setSource() only after the user has
 * agreed.
 */
#include "fl/ContextManager.h"
#include "fl/data/vs/HyperlinkEntry.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/data/vs/input/ColumnOption.h"
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/data/vs/table/FormRef.h"
#include "fl/data/vs/table/TableDataVSAssemblyInfo.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/dnd/Transferable.h"
#include "fl/gui/vs/action/table/TableMenuActions.h"
#include "fl/gui/vs/object/base/ObjectMenu.h"
#include "fl/gui/vs/object/table/BaseTable.h"
#include "fl/gui/vs/object/table/cell/TableCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "fl/util/Marks.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

// ---- Menus and status.

void BaseTable::createEditMenu(ObjectMenu& menu)
{
    VSCompositeObj::createEditMenu(menu);
    createTableMenu(menu);
}

void BaseTable::createTableMenu(ObjectMenu& menu)
{
    // The pointer is placed in the coordinates of cells_. Without a stage or a cell under the
    // pointer, not even the separator is added.
    if (const TableCell* cell = stage() ? cells_->cellAt(stage()->pointer().placeIn(*cells_)) : nullptr) {
        menu.addSeparator();
        addAttachments(menu, *cell);
        fillCellMenu(menu, *cell);
    }
}

void BaseTable::addAttachments(ObjectMenu& menu, const TableCell& cell)
{
    // Annotations count the header of a plain table as a row.
    const bool isPlain = as<VSTable>(this);
    const int row = cell.getTableDataRow(), col = cell.getTableDataCol();
    if (isPermitted(VIEW) && !isFloating()) {
        // isPlain counts as 1 in the row passed below: data row 3 of a plain table goes to the
        // annotation as row 4, that of other tables as 3.
        const Position at = cell.getAnnotationPosition();
        menu.add(u"EditAnnotationAction", {u"Annotate Cell", AnnotationVSAssemblyInfo::DATA, at.x, at.y,
                                           row + isPlain, col, Text(), getAggTip(cell), see(cell.place())});
    }
    // An embedded table gets at most the annotation entry, since all that follows is skipped.
    if (isEmbedded())
        return;
    const ActionCatalog::Arguments target{row, col, getTableDataPath(cell)};
    // Null for a field that is no FormRef, and such a field doesn't rule out the hyperlink entry.
    // Only a form option does.
    const auto* field = as<FormRef>(cell.getDataRef());
    if (isPermitted(EDIT) && !as<VSEmbeddedTable>(this) &&
        !(field && field->getOption() && field->getOption()->isForm()))
        menu.add(u"HyperlinkAction", target);
    menu.add(u"HighlightAction", target);
}

void BaseTable::addFilter(ObjectMenu& menu, const TableCell& cell, const Value& column)
{
    if (!column || !hasSource() || isFloating())
        return;
    const Ref<TableDataPath> path = getTableDataPath(cell);
    const Ref<FormatInfo>& formats = getAssemblyInfo()->getFormatInfo();
    // Stays null without a path or format info. The action then gets two empty texts, so the
    // number of its arguments doesn't change.
    const Ref<VSCompositeFormat> format = path && formats ? formats->getFormat(*path) : nullptr;
    const Position at = cell.getAnnotationPosition();
    menu.add(u"AdhocFilterAction", {at.x, at.y, column, format ? format->getFormat() : Text(),
                                    format ? format->getFormatExtent() : Text()});
}

void BaseTable::createOwnMenu(ObjectMenu& menu)
{
    if (isEmbedded())
        return;
    menu.addSeparator();
    menu.add(make<ConvertToCalcTableAction>(this));
}

Text BaseTable::getSelectionStatus() const
{
    QStringList entries;
    for (const TableCell* cell : selectedCells()) {
        // The row must be tested before the model is asked, because header cells can have negative
        // rows. Position takes the column first: row 2, column 1 is written as Position(1, 2),
        // followed by the labels of its links in brackets.
        const auto [row, col] = cell->place();
        if (row < 0 || !model_->loadedRow(row).hasHyperlinks(col))
            continue;
        QStringList labels;
        const List<Ref<HyperlinkEntry>> links = model_->getHyperlinks(row, col);
        for (const Ref<HyperlinkEntry>& link : *links)
            labels << link->label.string();
        entries
            << (u"cell_" + Position(col, row).toString() + u"[" + Text(labels.join(u", ")) + u"]").string();
    }
    return Text(entries.join(u", "));
}

// ---- Formats.

Ref<VSCompositeFormat> BaseTable::formatFor(const TableCell& cell) const
{
    const Ref<TableDataPath> path = getTableDataPath(cell);
    const Ref<FormatInfo>& formats = getAssemblyInfo()->getFormatInfo();
    // A clone, because the default format and the borders set below must not end up in the format
    // info of the table.
    Ref<VSCompositeFormat> format = path && formats ? cloneOf(formats->getFormat(*path)) : nullptr;
    if (!format) {
        format = make<VSCompositeFormat>();
        format->setDefaultFormat(VSFormat::getDefaultFormat(getAssemblyInfo()));
    }
    if (!format->getBorders()) {
        constexpr int kThin = ZandleConstants::THIN_LINE;
        // Without borders of its own, the format takes those of the cell. An in-place table, or a
        // cell without a format, gets a thin line on all four sides instead.
        const bool takesOwn = !isInPlace() && cell.getFormat();
        format->getDefaultFormat()->setBorders(takesOwn ? cell.getFormat()->getBorders()
                                                        : Insets(kThin, kThin, kThin, kThin));
    }
    return format;
}

// Adds one format provider for each part of the table that contains a selected cell.
void BaseTable::refreshFormatProviders()
{
    // While a format is being painted, the present providers stay as they are.
    EVPane* pane = getVSContext();
    if (!pane || isPaintFormat())
        return;
    // The exchange empties the list before the loop, so the search for duplicates below sees only
    // the ids added in this call.
    for (const Text& id : std::exchange(formatProviders_, {}))
        pane->formats().remove(id);
    // Comes after the removal on purpose: a table in an unselected group container loses its old
    // providers and gets no new ones.
    if (isInGroupContainer() && !getContainer()->isSelected())
        return;

    for (const TableCell* cell : selectedCells()) {
        const Ref<TableDataPath> path = getTableDataPath(*cell);
        // The name of the table keeps the ids of several tables in one pane apart. Cells with the
        // same path text share an id, so ten selected cells of one path give one provider, made
        // from the first in the order of selectedCells().
        const Text id =
            (isInPlace() ? u"crosstabCell_" : Text(u"tableCell_")) + textOf(path) + u"_" + getName();
        if (!path || std::ranges::find(formatProviders_, id) != formatProviders_.end())
            continue;
        const Ref<FormatProvider> provider =
            getVSObject().makeFormatProvider(id, formatFor(*cell), path, textOf(path));
        provider->defaultFormat = VSFormat::getDefaultFormat(getAssemblyInfo());
        provider->presenterEnabled = true;
        if (tableInfo()->getTableStyle())
            provider->cellFormat = cell->getFormat();
        pane->formats().add(provider);
        // Remembered so that the next call can remove the provider again.
        formatProviders_.push_back(id);
    }
}

// ---- Drops.

platform::Surface& BaseTable::dropMarker()
{
    // Created at the first drop and kept. It must not take the pointer, or it would catch the
    // events meant for the cells beneath it.
    if (!dropMarker_) {
        dropMarker_ = make<platform::Shape>();
        dropMarker_->setTakesPointer(false);
        addChild(dropMarker_);
    }
    return dropMarker_->surface();
}

void BaseTable::drawDropBox(const platform::Rect& box, std::uint32_t colour, double alpha)
{
    // The surface isn't cleared here, so removing an earlier box is up to the caller.
    platform::Surface& surface = dropMarker();
    surface.lineStyle({.width = 2, .colour = marks::kTarget});
    surface.fill(colour, alpha);
    surface.rect(box.x, box.y, box.width, box.height);
    surface.endFill();
}

bool BaseTable::hasSource() const
{
    const Ref<SourceInfo> source = tableInfo() ? tableInfo()->getSourceInfo() : nullptr;
    return source && source->getSource().isFilled();
}

void BaseTable::setSource(const Text& table, const Text& prefix)
{
    // Needs a table info, which callers have to check first. The whole source info is replaced,
    // not only its table.
    tableInfo()->setSourceInfo(make<SourceInfo>(SourceInfo::ASSET, prefix, table));
}

void BaseTable::confirmSource(const DataColumnTransferable& payload, const Callback<bool>& confirmed)
{
    // The callback gets false if the source is left alone, because there is none yet or it is
    // already this table. It gets true once the source has been replaced. If the user declines, it
    // isn't called at all.
    const Text table = payload.getTable();
    if (!hasSource() || tableInfo()->getSourceInfo()->getSource() == table)
        return confirmed(false);

    // Table and callback are captured by value, since the answer can come after this method has
    // returned. By then the table info may be gone, too, hence the second test.
    const auto answered = [this, table, confirmed](int answer) {
        if (answer != Answer::YES || !tableInfo())
            return;
        // The source has to be set before the callback runs, so that the callback already finds
        // the new one.
        setSource(table, {});
        confirmed(true);
    };
    AlertManager::confirm(ContextManager::getString(u"viewer.viewsheet.chart.sourceChanged"), false,
                          {this, answered});
}

}  // namespace fl
