#pragma once

#include "fl/data/UserVariable.h"

namespace fl {

class DataRef;

// A variable of a worksheet, whose choices may come from a table.
class AssetVariable : public UserVariable
{
    CLASS_NAME(AssetVariable, UserVariable, "quorvane.fl.data.ws.AssetVariable",
               "quorvane.uql.asset.AssetVariable")
public:
    using UserVariable::UserVariable;

    // How the user is asked.
    int getDisplayStyle() const { return style_; }
    void setDisplayStyle(int style) { style_ = style; }
    // The table and its columns of values and labels.
    const Text& getTableName() const { return table_; }
    void setTableName(const Text& table) { table_ = table.isFilled() ? table : Text(); }
    const Ref<DataRef>& getValueAttribute() const { return valueColumn_; }
    void setValueAttribute(const Ref<DataRef>& column) { valueColumn_ = column; }
    const Ref<DataRef>& getLabelAttribute() const { return labelColumn_; }
    void setLabelAttribute(const Ref<DataRef>& column) { labelColumn_ = column; }

    // Compares also the style and the table, and wants the very same columns.
    bool equals(const Value& other) const override;
    // "name[List]"
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    std::int32_t style_ = NONE;
    Text table_;
    Ref<DataRef> valueColumn_;
    Ref<DataRef> labelColumn_;
};

}  // namespace fl
