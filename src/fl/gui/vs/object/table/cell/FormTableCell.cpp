/*
 * Edits a form cell with an editor chosen by the column's option. For most options the editor is
 * made in startEditing and hidden after the edit, but a check box is made by setColumnOption and
 * stays, as it is the content of the cell. Changes from either kind arrive in propertyChange,
 * which decides whether they count and then tells the form.
 */
#include "fl/gui/vs/object/table/cell/FormTableCell.h"

#include "fl/data/vs/input/ColumnOption.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/cell/editor/DateCellEditor.h"
#include "fl/gui/vs/object/table/VSTableObj.h"

namespace fl {

FormTableCell::FormTableCell(VSTableObj* table) : TableCell(table) {}

VSTableObj& FormTableCell::form() const
{
    return static_cast<VSTableObj&>(table());
}

CellEditor* FormTableCell::editor() const
{
    return editor_.get();
}

bool FormTableCell::isOption(const Text& type) const
{
    return option_ && option_->getType() == type;
}

void FormTableCell::setColumnOption(const Ref<ColumnOption>& option)
{
    option_ = option;
    // The exchange returns the old state, so the editor is made or removed just when the column
    // turns into a check box or stops being one, not with each painting.
    if (std::exchange(hasCheckBox_, isOption(ColumnOption::BOOLEAN)) != isOption(ColumnOption::BOOLEAN)) {
        hasCheckBox_ ? makeEditor() : removeEditor();
        setNeedContent(!hasCheckBox_);
    }
    if (hasCheckBox_) {
        editor_->setValue(form().getEditValue(place()));
        editor_->component().setEnabled(form().isInteractiveEnabled());
    }
}

void FormTableCell::setText(const Text& text, bool html)
{
    // Depends on the option, so setColumnOption has to come first. There is one asterisk for each
    // UTF-16 unit: "abc" gives "***".
    if (isOption(ColumnOption::PASSWORD))
        TableCell::setText(Text(QString(text.view().size(), u'*')));
    else
        TableCell::setText(text, html);
}

// ---- Its editor.

void FormTableCell::makeEditor()
{
    constexpr double kIconSize = 14;
    removeEditor();
    editor_ = CellEditor::getCellEditor(option_);
    editor_->setPropertyChangeListener({this, &FormTableCell::propertyChange});
    addEditor(editor_->component());
    if (auto* date = as<DateCellEditing>(&editor_->component()))
        date->setDimension(kIconSize * markScaleOf(table()), kIconSize * markScaleOf(table()));
}

void FormTableCell::removeEditor()
{
    if (!editor_)
        return;
    // The listener goes first, so that hiding the editor can't report a change to a cell that is
    // dropping it.
    editor_->setPropertyChangeListener({});
    editor_->hideCellEditor();
    removeChild(&std::exchange(editor_, {})->component());
}

void FormTableCell::update(double width, double height)
{
    TableCell::update(width, height);
    if (editor_) {
        editor_->component().move(1, 1);
        // Leaves a pixel free around a check box, but none below other editors: a cell of 100 by
        // 20 gives 98 by 18 or 98 by 19.
        editor_->component().setActualSize(std::max(width - 2, 0.),
                                           std::max(height - (hasCheckBox_ ? 2 : 1), 0.));
    }
}

bool FormTableCell::isEditing() const
{
    // Also true for a visible check box, which is why startEditing does nothing for it and
    // clearEditor tests for it separately.
    return editor_ && editor_->component().isVisible();
}

void FormTableCell::startEditing()
{
    if (!isEditable_ || isEditing())
        return;
    form().clearSelectedCells0();
    form().clearEditors();

    // The editor is created for each edit, since every info may bring new options for the column.
    makeEditor();
    editor_->setValue(form().getEditValue(place()));
    editor_->showCellEditor();
    editor_->requestFocus();
}

bool FormTableCell::validate()
{
    return !isEditing() || editor_->validate();
}

void FormTableCell::clearEditor(bool commit)
{
    if (hasCheckBox_ || !isEditing())
        return;
    if (commit)
        editor_->stopEditing();
    // Checked again, because the report caused by stopEditing can run code that clears this cell.
    if (editor_)
        editor_->hideCellEditor();
}

platform::TextControl* FormTableCell::openInput() const
{
    return editor_ && isEditing() && !hasCheckBox_ ? editor_->getTextInput() : nullptr;
}

void FormTableCell::propertyChange(const Text&, const Text& oldValue, const Text& newValue)
{
    // A choice may stand for the empty value.
    const Value chosen = editor_->getValue();
    // For a combo box newValue is the label, while the form also needs the value behind it. The
    // cell shows the first and formCellChanged gets both.
    const Text data = !isOption(ColumnOption::COMBOBOX) ? newValue : chosen ? textOf(chosen) : Text(u"");
    // When the touch has scrolled the table, it was meant for the row that was here before.
    const bool counts =
        !editor_->isUntouched() && data != oldValue && !(hasCheckBox_ && table().isScrolling());
    // A check box has already changed its look when it reports, so a touch that doesn't count has
    // to be undone with the old value.
    if (hasCheckBox_)
        editor_->setValue(counts ? newValue : oldValue);
    else
        editor_->hideCellEditor();
    if (!counts)
        return;
    setText(newValue);
    form().formCellChanged(place(), newValue, data);
}

void FormTableCell::clear()
{
    removeEditor();
    option_.reset();
    TableCell::clear();
}

}  // namespace fl
