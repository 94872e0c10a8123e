#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

class DataRef;

// What is being dragged. A target decides by its class whether it takes it.
class Transferable : public Object
{
    CLASS_NAME(Transferable, Object, "quorvane.fl.dnd.Transferable")
public:
    // The formats of a drag: the payload itself, and what some sources add.
    static constexpr char16_t FORMAT[] = u"transferable";
    static constexpr char16_t SELECTED_ENTRY[] = u"selectedEntry";
    // "false" when it comes from a table's cell. Anything else counts as coming from a tree.
    static constexpr char16_t FROM_TREE[] = u"FROMTREE";
    static constexpr char16_t FROM_ASSEMBLY[] = u"FROMASSEMBLY";
    static constexpr char16_t SQL_SERVER[] = u"sqlServer";

    // The payload of the current drag, or null.
    static Ref<Transferable> dragged();
};

// One dragged column.
class DataColumn
{
public:
    DataColumn(const Text& table, const Ref<DataRef>& column, int level = -1)
        : table_(table), column_(column), level_(level)
    {}

    const Text& getTable() const { return table_; }
    const Ref<DataRef>& getDataRef() const { return column_; }
    // The level in a hierarchy; -1 outside one.
    int getLevel() const { return level_; }
    // Whether it comes from an embedded table.
    bool isEmbedded() const { return embedded_; }
    void setEmbedded(bool embedded) { embedded_ = embedded; }
    bool isExpression() const { return expression_; }
    void setExpression(bool expression) { expression_ = expression; }

private:
    Text table_;
    Ref<DataRef> column_;
    int level_;
    bool embedded_ = false;
    bool expression_ = false;
};

using DataColumns = std::vector<DataColumn>;

// A payload that can be reduced to columns, so that whatever binds data takes columns from any source.
class DataColumnTransferable
{
public:
    virtual DataColumns getDataColumns() const = 0;
    virtual Text getTable() const = 0;

protected:
    ~DataColumnTransferable() = default;
};

// Marks a payload whose aggregate is computed from an expression.
class ExpressionTransferable
{
protected:
    ~ExpressionTransferable() = default;
};

}  // namespace fl
