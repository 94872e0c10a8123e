/*
 * Lets the user edit the text of a data cell in place. startEditing opens a ValueEditor over the
 * cell, and the text it reports arrives in propertyChange, which closes the editor, converts the
 * text to the column's data type and hands the result to the table. The editor is made at the
 * first edit and then reused until clear.
 */
#include "fl/gui/vs/object/table/cell/EmbeddedTableCell.h"

#include "fl/ContextManager.h"
#include "fl/data/DataRef.h"
#include "fl/data/vs/input/ColumnOption.h"
#include "fl/data/vs/table/TableDataVSAssemblyInfo.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/vs/object/cell/editor/ValueEditor.h"
#include "fl/gui/vs/object/table/VSEmbeddedTableObj.h"
#include "fl/util/TypedValue.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/AlertManager.h"

namespace fl {

EmbeddedTableCell::EmbeddedTableCell(VSEmbeddedTableObj* table) : TableCell(table) {}

VSEmbeddedTableObj& EmbeddedTableCell::embedded() const
{
    return static_cast<VSEmbeddedTableObj&>(table());
}

bool EmbeddedTableCell::isEditing() const
{
    return editor_ && editor_->isVisible();
}

void EmbeddedTableCell::startEditing()
{
    if (isEditing() || (isUseHtmlText() && table().isPermitted(GridObject::VIEW)))
        return;
    table().clearSelectedCells0();
    // This runs before the editor is shown, since it could otherwise close the one that is being
    // opened.
    embedded().clearEditors();

    if (!editor_) {
        editor_ = make<ValueEditor>();
        editor_->setPropertyChangeListener({this, &EmbeddedTableCell::propertyChange});
        addEditor(*editor_);
    }
    editor_->setVisible(true);
    editor_->showEditor(getText().orElse(u""));
    editor_->requestFocus();
}

void EmbeddedTableCell::update(double width, double height)
{
    TableCell::update(width, height);
    if (editor_)
        editor_->setActualSize(width, height);
}

void EmbeddedTableCell::clearEditor(bool commit)
{
    if (!isEditing())
        return;
    // With a commit the editor isn't hidden here. propertyChange does that when the editor reports
    // its text.
    if (commit)
        return editor_->stopEditing();
    editor_->hideEditor();
    editor_->setVisible(false);
}

platform::TextControl* EmbeddedTableCell::openInput() const
{
    return isEditing() ? editor_->textTF.get() : nullptr;
}

void EmbeddedTableCell::propertyChange(const Text&, const Text& oldValue, const Text& newValue)
{
    // Closing comes first, so the editor is gone in each case below, also when the text is
    // unchanged or rejected.
    clearEditor(false);
    if (oldValue == newValue || !getDataRef())
        return;
    // A null result means that the text doesn't fit the data type. The user is told, and the cell
    // keeps its old text.
    const Text value = typedValue(newValue, getDataRef()->getDataType());
    if (!value)
        return AlertManager::alert(ContextManager::getString(ColumnOption::DEF_ERROR_MESSSAGE));
    setText(value, isUseHtmlText());
    embedded().cellChanged(getDataRef()->getAttribute(), place().row, value);
}

Ref<Transferable> EmbeddedTableCell::getDragObject() const
{
    if (!getDataRef())
        return {};
    return make<EmbeddedCellTransferable>(table().tableInfo(), getDataRef(), place().row + 1, getText());
}

void EmbeddedTableCell::clear()
{
    // Without its listener, the old editor can't report to this cell any more.
    if (editor_)
        std::exchange(editor_, {})->setPropertyChangeListener({});
    TableCell::clear();
}

}  // namespace fl
