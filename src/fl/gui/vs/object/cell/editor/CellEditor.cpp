/*
 * Chooses the editor that fits a column option, and supplies what the editors share: telling the
 * user of a refusal, calling the Enter listeners and reporting an edit. A host gets its editor
 * from the factory with the option already set; when an edit ends, the report passes the old and
 * the new value to the listener.
 */
#include "fl/gui/vs/object/cell/editor/CellEditor.h"

#include "fl/ZandleConstants.h"
#include "fl/data/vs/input/ColumnOption.h"
#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/cell/editor/ChoiceCellEditors.h"
#include "fl/gui/vs/object/cell/editor/TextCellEditor.h"
#include "fl/gui/vs/object/cell/editor/TouchInputs.h"
#include "fl/widget/window/AlertManager.h"

namespace fl {

namespace {

IRef<CellEditor> editorOf(const Text& type, bool multiline)
{
    if (type == ColumnOption::DATE)
        return TouchInputs::get().makeDateEditor();
    if (type == ColumnOption::COMBOBOX)
        return make<MobileComboBoxCellEditor>();
    if (type == ColumnOption::BOOLEAN)
        return make<BooleanCellEditor>();
    return make<TextCellEditor>(multiline);
}

}  // namespace

IRef<CellEditor> CellEditor::getCellEditor(const Ref<ColumnOption>& option, bool multiline)
{
    const IRef<CellEditor> editor = editorOf(option ? option->getType() : Text(), multiline);
    if (option)
        editor->setOption(option);
    return editor;
}

platform::Component& CellEditor::component()
{
    // A cross-cast, as this class doesn't derive from the component: a concrete editor must
    // inherit both, or this throws `std::bad_cast`.
    return dynamic_cast<platform::Component&>(*this);
}

void CellEditor::refuse(const Text& why, const Callback<>& then)
{
    // `then` runs in both cases, after the alert or at once, so callers can leave their cleanup to
    // it.
    if (component().isShown())
        AlertManager::alert(why, u"Error", u"error", nullptr, [then](int) { then(); });
    else
        then();
}

bool CellEditor::isInTextInput()
{
    return as<VSTextInput>(component().parent());
}

void EnterListeners::enterHeard() const
{
    if (!hearsEnter_)
        return;
    // Goes through a copy, so that a listener may add others without breaking the loop.
    for (const Callback<>& listener : std::vector(enterListeners_))
        listener();
}

void EditReport::tell(const Text& oldValue, const Text& newValue, bool navigate, bool right) const
{
    // `right` only matters with `navigate`; otherwise the plain event name is reported.
    const Text suffix = right ? Text(ZandleConstants::RIGHT_SUFFIX) : Text(ZandleConstants::NEXT_SUFFIX);
    listener(navigate ? event + u"_" + suffix : event, oldValue, newValue);
}

}  // namespace fl
