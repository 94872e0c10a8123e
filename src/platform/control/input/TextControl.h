#pragma once

#include "platform/display/SkinnedComponent.h"
#include "platform/text/TextField.h"

namespace platform {

// What text inputs and text areas share. The skin's part "textDisplay" takes the text, and "promptDisplay"
// shows the prompt while there is none. The text's own events (`textInput`, `change`, `enterKey`) bubble
// through the control.
class TextControl : public SkinnedComponent
{
    CLASS_NAME(TextControl, SkinnedComponent, "quorvane.TextControl")
public:
    // The field holds the text, its format and all its rules. Another skin brings another field, which takes
    // all of that over.
    TextField& field() const { return *field_; }

    const Text& text() const { return field_->text(); }
    virtual void setText(const Text& text) { field_->setText(text); }
    const Text& prompt() const { return prompt_; }
    void setPrompt(const Text& prompt);
    void setEnabled(bool enabled) override;

    Component* focusPart() override;

protected:
    explicit TextControl(bool isMultiline);

    Ref<Skin> makeSkin() const override;
    std::vector<Name> requiredParts() const override;
    void partAdded(Name name, DisplayObject& part) override;
    // "normal", "disabled", "normalWithPrompt" or "disabledWithPrompt".
    Name skinState() const override;
    // Called when a property of the field has changed.
    virtual void fieldChanged(PropertyEvent& event);

private:
    void showPrompt();

    Ref<TextField> field_;
    Text prompt_;
};

}  // namespace platform
