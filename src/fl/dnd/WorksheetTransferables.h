#pragma once

#include "fl/dnd/Transferable.h"

namespace fl {

class ColumnInfo;

// A dragged object of a worksheet. The full name of a table inside another one is "parent/own".

class WSObjectTransferable : public Transferable
{
    CLASS_NAME(WSObjectTransferable, Transferable, "quorvane.fl.dnd.WSObjectTransferable")
public:
    explicit WSObjectTransferable(const Text& name) : name_(name) {}

    const Text& getWSObjectName() const { return name_; }

private:
    Text name_;
};

// The connector between two objects.
class DependencyTransferable : public Transferable
{
    CLASS_NAME(DependencyTransferable, Transferable, "quorvane.fl.dnd.DependencyTransferable")
public:
    DependencyTransferable(const Text& source, const Text& target) : source_(source), target_(target) {}

    const Text& getSource() const { return source_; }
    const Text& getTarget() const { return target_; }

private:
    Text source_;
    Text target_;
};

// Dragged column headers.
class TableColumnTransferable : public Transferable
{
    CLASS_NAME(TableColumnTransferable, Transferable, "quorvane.fl.dnd.TableColumnTransferable")
public:
    TableColumnTransferable(const Text& table, const List<Ref<ColumnInfo>>& columns)
        : table_(table), columns_(columns)
    {}

    const Text& getTable() const { return table_; }
    const List<Ref<ColumnInfo>>& getColumnInfos() const { return columns_; }

private:
    Text table_;
    List<Ref<ColumnInfo>> columns_;
};

}  // namespace fl
