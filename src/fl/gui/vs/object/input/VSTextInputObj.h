#pragma once

#include "fl/gui/vs/object/base/VSFloatableObj.h"

namespace fl {

class CellEditor;

// A field for one value. It uses the editor for its option, like a cell in a form.
class VSTextInputObj : public VSFloatableObj, public virtual VSTextInput
{
    CLASS_NAME(VSTextInputObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSTextInputObj")
public:
    // Takes the focus and selects the text, so that typing replaces it.
    void setFocus() override;
    platform::Component* focusPart() override;
    bool isTyping() const override;
    std::vector<platform::Component*> getMoveObject() override { return {this}; }
    void clear() override;

protected:
    void processInfoChanged() override;
    void updateDisplayList(double width, double height) override;
    void provideAccessibility() override;

private:
    void makeEditor();
    void showValue();
    void showPrompt();
    void dressEditor();
    bool isDate() const;

    void propertyChange(const Text& event, const Text& oldValue, const Text& newValue);
    void focusGained(platform::FocusEvent& event);
    void keyReleased(platform::KeyEvent& event);

    IRef<CellEditor> editor_;
    // The type of the option for which the editor was created.
    Text type_;
    bool isMultiline_ = false;
};

}  // namespace fl
