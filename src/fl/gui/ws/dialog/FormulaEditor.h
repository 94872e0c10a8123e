#pragma once

#include "fl/control/Contexts.h"
#include "fl/widget/base/Application2.h"

namespace fl {


// Edits a formula as text. A tap on a field puts its name in. The properties of its window are those of the
// FormulaManager.
class FormulaEditor : public Application2, public WSObserver
{
    CLASS_NAME(FormulaEditor, Application2, "quorvane.fl.gui.ws.dialog.FormulaEditor")
public:
    List<Text> getIDs() const override;
    void localize() override;
    void populate() override;
    void initFocus() override;
    // The server agrees to what was finished.
    void notify(const Text& name, const Value& body) override;

protected:
    void createChildren() override;
    void closed() override;

private:
    Value property(const Text& name) const;
    Ref<platform::Button> addButton(platform::Container& row, void (FormulaEditor::*pressed)());
    void insertField();
    void finish();
    void cancel();

    Ref<platform::TextInput> name_;
    Ref<platform::ListBox> fields_;
    Ref<platform::TextArea> script_;
    Ref<platform::Button> ok_;
    Ref<platform::Button> cancel_;
};

}  // namespace fl
