#pragma once

#include "fl/dnd/Transferable.h"
#include "fl/widget/base/DisplayNames.h"

namespace fl {

class AssetEntry;
class DataVSAssemblyInfo;
class ListBindingInfo;
class SelectionVSAssemblyInfo;

// Dragged entries of an asset tree.
class AssetTransferable : public Transferable, public DataColumnTransferable
{
    CLASS_NAME(AssetTransferable, Transferable, "quorvane.fl.dnd.AssetTransferable")
public:
    // Keeps the list itself, not a copy, and sorts it by the levels of its entries.
    explicit AssetTransferable(const List<Ref<AssetEntry>>& entries);

    const List<Ref<AssetEntry>>& getAssetEntries() const { return entries_; }
    DataColumns getDataColumns() const override;
    Text getTable() const override;

private:
    List<Ref<AssetEntry>> entries_;
};

// A selection that is dragged by its title in a current-selection container.
class VSSelectionTransferable : public Transferable, public DataColumnTransferable
{
    CLASS_NAME(VSSelectionTransferable, Transferable, "quorvane.fl.dnd.VSSelectionTransferable")
public:
    explicit VSSelectionTransferable(const Ref<platform::Component>& object);

    // The object view, or the row that stands for a selection outside the container.
    const Ref<platform::Component>& getObject() const { return object_; }
    DataColumns getDataColumns() const override;
    Text getTable() const override;

private:
    Ref<platform::Component> object_;
    Ref<SelectionVSAssemblyInfo> info_;
};

// The binding of check boxes or radio buttons. It comes down to the column of their labels.
class ListBindingTransferable : public Transferable, public DataColumnTransferable
{
    CLASS_NAME(ListBindingTransferable, Transferable, "quorvane.fl.dnd.ListBindingTransferable")
public:
    explicit ListBindingTransferable(const Ref<ListBindingInfo>& binding) : binding_(binding) {}

    const Ref<ListBindingInfo>& getListBindingInfo() const { return binding_; }
    DataColumns getDataColumns() const override;
    Text getTable() const override;

private:
    Ref<ListBindingInfo> binding_;
};

// A column of a table on a viewsheet.
class VSTableColumnTransferable : public Transferable, public DataColumnTransferable
{
    CLASS_NAME(VSTableColumnTransferable, Transferable, "quorvane.fl.dnd.VSTableColumnTransferable")
public:
    VSTableColumnTransferable(const Ref<DataVSAssemblyInfo>& table, const Ref<DataRef>& column)
        : table_(table), column_(column)
    {}

    DataColumns getDataColumns() const override;
    Text getTable() const override;

private:
    Ref<DataVSAssemblyInfo> table_;
    Ref<DataRef> column_;
};

class EmbeddedCellTransferable : public VSTableColumnTransferable
{
    CLASS_NAME(EmbeddedCellTransferable, VSTableColumnTransferable,
               "quorvane.fl.dnd.EmbeddedCellTransferable")
public:
    EmbeddedCellTransferable(const Ref<DataVSAssemblyInfo>& table, const Ref<DataRef>& column, int row,
                             const Text& value)
        : VSTableColumnTransferable(table, column), row_(row), value_(value)
    {}

    // The row, counted from 1.
    int getRow() const { return row_; }
    const Text& getValue() const { return value_; }
    DataColumns getDataColumns() const override;

private:
    int row_;
    Text value_;
};

class DefaultDataColumnTransferable : public Transferable, public DataColumnTransferable
{
    CLASS_NAME(DefaultDataColumnTransferable, Transferable, "quorvane.fl.dnd.DefaultDataColumnTransferable")
public:
    explicit DefaultDataColumnTransferable(const DataColumn& column) : column_(column) {}

    DataColumns getDataColumns() const override { return {column_}; }
    Text getTable() const override { return column_.getTable(); }

private:
    DataColumn column_;
};

}  // namespace fl
