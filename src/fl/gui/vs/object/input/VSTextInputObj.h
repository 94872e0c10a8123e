#pragma once

#include "fl/gui/vs/object/base/VSFloatableObj.h"

namespace fl {

class CellEditor;
class Label2;

// A field for one value. It hosts the editor that its option asks for, as a cell of a form does.
class VSTextInputObj : public VSFloatableObj, public virtual VSTextInput
{
    CLASS_NAME(VSTextInputObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSTextInputObj")
public:
    // Selects the text, so that a viewer types over what stands there.
    void setFocus() override;
    platform::Component* focusPart() override;
    bool isBeingEdited() const override;
    Ref<AnalyzerAction> createPropertyAction() override;
    std::vector<platform::Component*> getMoveObject() override { return {this}; }
    void clear() override;

protected:
    void processInfoChanged() override;
    void updateDisplayList(double width, double height) override;
    void provideAccessibility() override;

private:
    void makeEditor();
    void showValue();
    void showPlaceholder(bool shows);
    void dressEditor();
    bool isDate() const;

    void propertyChange(const Text& event, const Text& oldValue, const Text& newValue);
    void focusGained(platform::FocusEvent& event);
    void keyReleased(platform::KeyEvent& event);

    IRef<CellEditor> editor_;
    // The type of the option that the editor was made for.
    Text type_;
    bool isMultiline_ = false;
    Ref<Label2> placeholder_;
};

}  // namespace fl
