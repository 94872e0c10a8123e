#pragma once

#include "fl/widget/base/OwnControl.h"
#include "platform/control/list/ComboBox.h"

#include <functional>

namespace fl {

class IChoiceCallout;

// A choice from a list or, on a touch screen, from a wheel in a callout. Items are texts, or records with
// `label` and `data`.
class ComboBox2 : public OwnControl<platform::ComboBox>
{
    CLASS_NAME(ComboBox2, platform::ComboBox, "quorvane.fl.widget.ComboBox2")
public:
    explicit ComboBox2(bool mouseConsumed = false, bool keysConsumed = false);

    // Also selects the first item, unless something is selected or the user has ever typed.
    void setItems(const Ref<ValueList>& items) override;
    // -1 keeps the text in the field if the user has ever typed there.
    void setSelectedIndex(int index) override;
    void itemsChanged() override;
    void setEnabled(bool enabled) override;

    // Sets the text in the field until the next choice. When no item is selected, it counts as a text of the
    // user's own.
    void setText(const Text& text);
    // What the user typed last.
    const Text& typedText() const { return typedText_; }
    void setTypedText(const Text& text);
    // When off, what is typed is taken over at once without `change`, and a `textInput` with the whole text
    // is sent.
    void setTextChangeOn(bool on) { textChangeOn_ = on; }
    bool isTextChangeOn() const { return textChangeOn_; }
    // A flag that owners read: typing clears it, and closing the list sets it again.
    void setInputFireEvent(bool fires) { inputFireEvent_ = fires; }
    bool isInputFireEvent() const { return inputFireEvent_; }

    // Called for a row of the list each time it shows another item.
    void setRendererFunc(std::function<void(platform::ListRow&)> function);
    // The list is as wide as its widest item needs, up to this width.
    void setDropDownMaxWidth(double width);
    platform::TextInput* textField() const;
    // Sets a fixed tip. With none, the tip is the chosen text when that doesn't fit.
    void setVariableTip(const Text& tip);

    // Opens the list.
    void actionPerformed(Event* event = nullptr) override;
    // While a text can be typed, all keys end here.
    bool isKeyboardEventConsumed() const override;
    bool mouseIn() const override;

protected:
    void propose(const Choice& choice) override;
    void finish(bool commits) override;
    void partAdded(Name name, platform::DisplayObject& part) override;
    Name skinState() const override;
    void measure() override;
    void updateDisplayList(double width, double height) override;
    void keyHeard(platform::KeyEvent& event) override;
    void textTyped() override;

private:
    IChoiceCallout* callout() const;
    void showInCallout();
    void turnTo(const Text& typed);
    void fieldChanged(platform::PropertyEvent& event);
    void wheelTurned(Event& event);
    void calloutTapped(platform::PointerEvent& event);
    void dimParts();
    void updateTip();

    std::function<void(platform::ListRow&)> rendererFunc_;
    double dropDownMaxWidth_ = kNaN;
    Text typedText_ = u"";
    Text variableTip_;
    bool hasEverTyped_ = false;
    bool textChangeOn_ = true;
    bool inputFireEvent_ = true;
};

}  // namespace fl
