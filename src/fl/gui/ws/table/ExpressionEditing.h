#pragma once

#include "fl/control/Contexts.h"

namespace fl {

class FormulaField;
class WSDataTable;
class WSPane;

// Asks the server to give a column of the table another name. What is sent for the column until the answer is
// there waits, and names it as it is called then.
void renameColumn(WSDataTable& table, const Ref<ColumnInfo>& column, const Text& name,
                  const Observer& observer = {});

// Edits the expression of a column: asks the server whether it can be SQL, opens the formula editor, and
// sends what comes of that. The editor closes once the server has taken it.
class ExpressionEditing : public Object, public WSObserver
{
    CLASS_NAME(ExpressionEditing, Object, "quorvane.fl.gui.ws.ExpressionEditing")
public:
    explicit ExpressionEditing(WSDataTable& table);

    void begin(const Ref<ColumnInfo>& column);
    // Whether the column was made for it just now.
    void setNew(bool isNew) { isNew_ = isNew; }
    void notify(const Text& name, const Value& body) override;

private:
    void open(bool isMergeable);
    // The editor hears what the server says of it.
    void finish(const FormulaField& field, const Observer& editor);
    // None once the box is gone.
    WSPane* pane() const;

    Weak<WSDataTable> table_;
    Ref<ColumnInfo> column_;
    // The one that is on its way.
    Weak<Object> question_;
    bool isNew_ = false;
};

}  // namespace fl
