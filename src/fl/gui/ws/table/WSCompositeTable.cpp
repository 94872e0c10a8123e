/*
 * Keeps one embedded table for each member of a composed table and passes data, columns, refreshes
 * and selection on to them. setAssemblyInfo makes the parts match the info, and the setters for a
 * single part find it by name. Most overrides run the base table's step and then repeat it for the
 * parts. Where the parts stand is left to the subclass, whose placeSubTables runs at the end of
 * resetContent and calls placeSubTable for the parts.
 */
#include "fl/gui/ws/table/WSCompositeTable.h"

#include "fl/data/ws/ComposedTableAssemblyInfo.h"

namespace fl {

ComposedTableAssemblyInfo& WSCompositeTable::composedInfo() const
{
    // The cast to a reference throws std::bad_cast for info of another kind; setAssemblyInfo keeps
    // such info out by returning early.
    return dynamic_cast<ComposedTableAssemblyInfo&>(tableInfo());
}

void WSCompositeTable::setAssemblyInfo(const Ref<WSAssemblyInfo>& info)
{
    if (!dynamic_cast<ComposedTableAssemblyInfo*>(info.get()))
        return;
    // The base must take the info first, because composedInfo below reads it back from the table.
    WSDataTable::setAssemblyInfo(info);
    std::vector<Ref<TableAssemblyInfo>> members;
    if (const auto& all = composedInfo().getTableAssemblyInfos())
        members = all->items();
    // Null members go before the comparison and the loop, since both dereference every entry.
    std::erase(members, nullptr);
    const auto isSame = [](const auto& member, const auto& table) {
        return member->getName() == table->getName();
    };
    // Parts are kept only if names and order both match. Going from A, B to B, A, or to A, B, C,
    // drops them all, and the loop below makes new ones; otherwise the existing parts just get
    // their new info.
    if (!std::equal(members.begin(), members.end(), subTables_.begin(), subTables_.end(), isSame))
        removeSubTables();
    for (std::size_t i = 0; i < members.size(); ++i) {
        if (i == subTables_.size()) {
            WSDataTable& table = *subTables_.emplace_back(make<WSDataTable>());
            table.setContext(getContext());
            table.setEmbedded(true);
            table.setParentTable(getName());
            addChild(subTables_.back());
        }
        subTables_[i]->setAssemblyInfo(members[i]);
    }
}

void WSCompositeTable::removeSubTables()
{
    // The list is emptied before the parts are cleared, so code that runs meanwhile and looks at
    // subTables_ finds none of those being taken down.
    for (const Ref<WSDataTable>& table : std::exchange(subTables_, {})) {
        table->clear();
        removeChild(table.get());
    }
}

void WSCompositeTable::clear()
{
    removeSubTables();
    WSDataTable::clear();
}

Ref<WSDataTable> WSCompositeTable::subTable(const Text& name) const
{
    const auto found = std::find_if(subTables_.begin(), subTables_.end(),
                                    [&](const auto& table) { return table->getName() == name; });
    return found == subTables_.end() ? nullptr : *found;
}

void WSCompositeTable::setSubTableData(const Text& name, const Ref<XEmbeddedTable>& block, int start, int num,
                                       bool completed, int mode)
{
    if (const Ref<WSDataTable> table = subTable(name); table && block)
        table->setData(block, start, num, completed, mode);
}

void WSCompositeTable::setSubTableColumnInfo(const Text& name, const Ref<ItemList>& columns)
{
    if (const Ref<WSDataTable> table = subTable(name); table && columns) {
        table->setColumnInfo(columns);
        refresh();
    }
}

void WSCompositeTable::refresh()
{
    WSDataTable::refresh();
    for (const Ref<WSDataTable>& table : subTables_)
        table->refresh();
}

void WSCompositeTable::layoutActions()
{
    WSDataTable::layoutActions();
    for (const Ref<WSDataTable>& table : subTables_)
        table->layoutActions();
}

void WSCompositeTable::refreshTitle(bool full)
{
    WSDataTable::refreshTitle(full);
    // setAssemblyInfo names the parent only when it makes a part, so the name is handed out again
    // here to follow a renamed box.
    for (const Ref<WSDataTable>& table : subTables_)
        table->setParentTable(getName());
}

void WSCompositeTable::resetContent()
{
    WSDataTable::resetContent();
    placeSubTables();
}

// The grid position counts from the sheet's origin, while the move is an offset within the box.
// For a box at column 3, row 5, a part at 1, 1 gets grid position 4, 6 and is moved by the size of
// the cells in between.
void WSCompositeTable::placeSubTable(WSDataTable& table, int col, int row, const Dimension& size)
{
    const Cells own = cells();
    table.setGridPosition({double(own.col + col), double(own.row + row)});
    table.setGridSize(size);
    table.move(getWidth(own.col, own.col + col), getHeight(own.row, own.row + row));
    table.refresh();
}

std::pair<int, int> WSCompositeTable::getContentPosition() const
{
    int cols = 0;
    for (const Ref<WSDataTable>& table : subTables_)
        cols += table->cells().cols;
    return {cols, 2};
}

bool WSCompositeTable::setSelected(bool selected, bool part, bool)
{
    // Deselecting the box deselects its parts too, but selecting it leaves their state as it was.
    for (const Ref<WSDataTable>& table : subTables_) {
        if (!selected)
            table->setSelected(false, part);
    }
    return WSDataTable::setSelected(selected, part);
}

bool WSCompositeTable::isColumnSelected() const
{
    return std::any_of(subTables_.begin(), subTables_.end(),
                       [](const auto& table) { return table->isColumnSelected(); });
}

}  // namespace fl
