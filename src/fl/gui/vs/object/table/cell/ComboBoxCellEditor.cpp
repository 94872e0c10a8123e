#include "fl/gui/vs/object/table/cell/ComboBoxCellEditor.h"

namespace fl {

ComboBoxCellEditor::ComboBoxCellEditor()
{
    setStyle(u"backgroundColor", 0xFFFFFF);
    listen(on::change, Handler(this, &ComboBoxCellEditor::dataChanged));
    listen(on::focusOut, Handler(this, &ComboBoxCellEditor::focusLeft));
    listen(on::keyFocusChange, Handler(this, &ComboBoxCellEditor::focusLeft));
}

Value ComboBoxCellEditor::getValue() const
{
    const Ref<Record> item = selectedItem().record();
    return item ? item->get(u"data") : typedText();
}

void ComboBoxCellEditor::setValue(const Value& value)
{
    oldValue_ = value ? textOf(value) : Text();
    const auto found = std::ranges::find_if(
        *items(), [&](const Value& item) { return item.record()->get(u"label").text() == oldValue_; });
    setSelectedIndex(found == items()->end() ? std::max(selectedIndex(), 0) : int(found - items()->begin()));
    startIndex_ = selectedIndex();
}

void ComboBoxCellEditor::report(bool navigate, bool right)
{
    const Ref<Record> item = selectedItem().record();
    if (isVisible())
        report_.tell(oldValue_, item ? item->get(u"label").text().orElse(u"") : u"", navigate, right);
}

void ComboBoxCellEditor::stopEditing(bool navigate, bool right)
{
    const Ref<ComboBox2> kept(this);
    report(navigate, right);
    if (report_.autoHide)
        hideCellEditor();
}

void ComboBoxCellEditor::focusLeft(platform::FocusEvent& event)
{
    const bool isTab = event.keyCode == platform::key::tab;
    stopEditing(isTab, isTab);
}

}  // namespace fl
