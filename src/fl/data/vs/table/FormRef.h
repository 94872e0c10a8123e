#pragma once

#include "fl/data/ws/ColumnRef.h"

namespace fl {

class ColumnOption;

// A column of a form table, with the way in which its values are typed.
class FormRef : public ColumnRef
{
    CLASS_NAME(FormRef, ColumnRef, "quorvane.fl.data.vs.FormRef", "quorvane.uql.viewsheet.FormRef")
public:
    FormRef();
    // The ref itself when it is one; else a copy that takes any text.
    static Ref<FormRef> toFormRef(const Ref<ColumnRef>& ref);

    const Ref<ColumnOption>& getOption() const { return option_; }
    void setOption(const Ref<ColumnOption>& option) { option_ = option; }

    bool parseXML(const Xml& element) override;

protected:
    void describe(Fields& f) override;

private:
    Ref<ColumnOption> option_;
};

// A cell of an embedded table: the attribute of its column, and its row among the data rows.
class CellRef : public XMLCloneable, public AssetObject, public platform::HasEquals
{
    CLASS_NAME(CellRef, XMLCloneable, "quorvane.fl.data.vs.CellRef", "quorvane.uql.viewsheet.CellRef")
public:
    explicit CellRef(const Text& col = {}, double row = -1) : col_(col), row_(row) {}

    const Text& getCol() const { return col_; }
    double getRow() const { return row_; }
    void setRow(double row) { row_ = row; }

    bool equals(const Value& other) const override;

protected:
    void describe(Fields& f) override;

private:
    Text col_;
    double row_;
};

}  // namespace fl
