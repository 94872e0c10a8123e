#pragma once

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/util/XSchema.h"

namespace fl {

// Takes a value from the user. The server writes it into a cell of an embedded table, or into a variable.
class InputVSAssemblyInfo : public VSAssemblyInfo
{
    CLASS_NAME(InputVSAssemblyInfo, VSAssemblyInfo, "quorvane.fl.data.vs.InputVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.InputVSAssemblyInfo")
public:
    // The table, or the variable, which needs no row and no column.
    const Text& getTableName() const { return table_; }
    void setTableName(const Text& name) { table_ = name; }
    bool isVariable() const { return isVariable_; }
    void setVariable(bool flag) { isVariable_ = flag; }
    const Text& getRowValue() const { return row_; }
    void setRowValue(const Text& row) { row_ = row; }
    const Text& getColumnValue() const { return column_; }
    void setColumnValue(const Text& column) { column_ = column; }
    // A name of `XSchema`.
    const Text& getDataType() const { return dataType_; }
    void setDataType(const Text& type) { dataType_ = type; }

    // Whether the server is told at once, and not with the next click on a submit button.
    bool isSubmitOnChange() const { return submits_.runtime; }
    void setSubmitOnChange(bool flag) { submits_.runtime = flag; }
    bool getSubmitOnChangeValue() const { return submits_.design; }
    void setSubmitOnChangeValue(bool flag) { submits_.design = flag; }

    // What the user has entered, as the server is told it: the ticked values, or one value.
    virtual Ref<ValueList> getEntered() const { return make<ValueList>(); }
    virtual void setEntered(const ValueList& values);
    // Takes over the value of a cell that the author dropped on it.
    virtual void setDefaultValue(const Value&) {}
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Text table_;
    Text dataType_ = XSchema::STRING;
    Text row_;
    Text column_;
    bool isVariable_ = false;
    Designed<bool> submits_{true, true};
};

}  // namespace fl
