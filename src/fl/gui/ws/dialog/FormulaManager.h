#pragma once

#include "fl/widget/base/DisplayNames.h"

namespace fl {

class ColumnSelection;
class FieldItemList;
class FormulaField;
class GridContext;
class RemoteWindow;

// What the formula editor works on, and whom it answers. Functions take the list of their arguments.
struct FormulaRequest
{
    Value validater;  // of names
    Ref<FieldItemList> availableFields;
    Ref<FormulaField> formula;
    // Gets the edited formula, an observer of the server's answer, and whether the formula is only to be
    // checked. When it gives false, the editor stays open.
    Ref<platform::Call> finish;
    bool hideReturnType = false;
    bool hideName = false;
    // Gets true when the expression is new again.
    Ref<platform::Call> cancel;
    Text name = u"FormulaEditor";  // of the dialog
    // Two flags. For a materialised view the first is set here, in the caller's own list.
    Ref<platform::ValueList> treeEnableMark;
    bool isCalc = false;
    Ref<platform::Call> changeAggregate;
    Ref<platform::Call> updateAggregates;
    Ref<platform::Call> check;
    bool aggregateOnly = false;
    Ref<ColumnSelection> columns;
    Ref<ColumnSelection> aggregates;
    bool isMV = false;
    bool sqlMergeable = true;
    bool isNewExpression = false;
    IRef<GridContext> context;
    bool createCalcField = false;
    // Whether the listener that takes the formula also closes the editor.
    bool isClosedByFinish = false;
    List<Text> variables;
    Text assemblyName;
    bool tableMergeable = true;
    Ref<platform::ValueList> availableCells;
};

// Opens the formula editor. Its window is kept, one for each name of a dialog.
struct FormulaManager
{
    static Ref<RemoteWindow> showFormulaWindow(platform::DisplayObject* parent,
                                               const FormulaRequest& request);
    // None before it was opened.
    static Ref<RemoteWindow> getWindow(const Text& name = u"FormulaEditor");
    static void closeWindow(const Text& name = u"FormulaEditor");
};

}  // namespace fl
