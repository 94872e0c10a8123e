#pragma once

#include "mobile/Platform.h"
#include "mobile/components/Selector.h"
#include "platform/display/FocusManager.h"

namespace platform {
class Icon;
class Label;
class PointerEvent;
class TextInput;
}  // namespace platform

namespace mobile {

// A row of a form. It names something and may explain it on a second line. At its right it shows a value, a
// sign that it leads on, a switch or a text; or it takes a text. A row can be tapped, and a row that toggles
// changes its mark with each release.
//
// Styles: the paddings, `labelAlign`, `topRadius` and `bottomRadius` (pixels at the lowest density),
// `backgroundColor`, `backgroundAlpha`, `lineColor`, `decoratorIcon`, `textClearIcon`, `textAlign` (of what
// is typed) and `textColor`.
class StyleLabel : public platform::Component, public platform::FocusedByKeys
{
    CLASS_NAME(StyleLabel, platform::Component, "quorvane.mobile.components.StyleLabel")
public:
    enum class Part { none, toggleSwitch, textInput, label };

    explicit StyleLabel(const Text& label = {}, bool supportSelect = false, bool selected = false);

    Text label() const;
    void setLabel(const Text& label);
    Name labelStyleName() const;
    void setLabelStyleName(Name name);
    Text message() const;
    void setMessage(const Text& message);
    Text value() const;
    void setValue(const Text& value);

    // What else the row contains. It can be set only once.
    void setComponent(Part part);
    Component* component() const { return component_.get(); }
    platform::TextInput* textInput() const;
    // The text of the input or label that the row contains; none for other rows.
    Text text() const;
    void setText(const Text& text);
    const Text& textPrompt() const { return textPrompt_; }
    void setTextPrompt(const Text& prompt);
    bool displayAsPassword() const;
    void setDisplayAsPassword(bool masked);

    // The state of the mark or the switch. Setting the value that was set last changes nothing, even if the
    // user has changed it since.
    bool supportSelect() const { return bool(selector_); }
    void setSupportSelect(bool supports);
    bool isSelected() const;
    void setSelected(bool selected);
    bool isToggle() const { return toggle_; }
    void setToggle(bool toggle);
    // In a row that has something at its right, the mark stands at the left.
    Selector::Side selectAlignment() const { return selectAlignment_; }
    void setSelectAlignment(Selector::Side side);

    // The sign which shows that the row leads on.
    void setDecorator(bool decorator);
    platform::Icon* getDecorator() const;
    bool isUnderlined() const { return underlined_; }
    void setUnderlined(bool underlined);
    bool isDisabled() const { return disabled_; }
    void setDisable(bool disabled);

    // Makes these rows one block, with lines between them and round corners at the top and bottom.
    static void join(const std::vector<StyleLabel*>& rows);

protected:
    void measure() override;
    void updateDisplayList(double width, double height) override;
    void styleChanged(Name key) override;
    void listenerAdded(Name type) override;

private:
    platform::Label& display(Ref<platform::Label>& label, Name styleName);
    void makeTextInput();
    void showSelected();
    void disabledChanged();

    void pressed();
    void released();
    void letGo();

    void focusIn();
    void focusOut();
    void textChanged();
    void clearPressed(platform::PointerEvent& event);
    void pressedAnywhere();
    void alignInput(bool isEdited);
    void showClearIcon(bool shows);

    void drawGround(double width, double height);

    Ref<platform::Label> label_;
    Ref<platform::Label> message_;
    Ref<platform::Label> value_;
    Ref<platform::Component> component_;
    Ref<platform::Icon> decorator_;
    Ref<platform::Icon> clearIcon_;
    Ref<Selector> selector_;
    Ref<Timer> clearDelay_;
    // Kept for a component that is made later. What the user enters is only in that component.
    Text text_;
    Text textPrompt_;
    Selector::Side selectAlignment_ = Selector::Side::left;
    bool displayAsPassword_ = false;
    bool selected_ = false;
    bool toggle_ = false;
    bool underlined_ = false;
    bool disabled_ = false;
    bool pressed_ = false;
};

}  // namespace mobile
