#pragma once

#include "fl/widget/base/OwnControl.h"
#include "platform/control/list/ComboBox.h"

#include <functional>

namespace platform {
class ListRow;
class TextInput;
}  // namespace platform

namespace fl {

class IChoiceCallout;

// A choice from a list or, on a touch screen, from the wheel of a callout. Items are texts or records with
// `label` and `data`.
class ComboBox2 : public OwnControl<platform::ComboBox>
{
    CLASS_NAME(ComboBox2, platform::ComboBox, "quorvane.fl.widget.ComboBox2")
public:
    explicit ComboBox2(bool mouseConsumed = false, bool keysConsumed = false);

    // Chooses the first item where nothing is chosen and nothing was ever typed.
    void setItems(const Ref<ValueList>& items) override;
    // -1 leaves in the field what the user has once typed there.
    void setSelectedIndex(int index) override;
    void itemsChanged() override;
    void setEnabled(bool enabled) override;

    // Stands in the field until the next choice. Where nothing is chosen it is a text of the user's own.
    void setText(const Text& text);
    // What the user typed last.
    const Text& typedText() const { return typedText_; }
    void setTypedText(const Text& text);
    // Off, what is typed is taken over silently, and a `textInput` tells the whole text.
    void setTextChangeOn(bool on) { textChangeOn_ = on; }
    bool isTextChangeOn() const { return textChangeOn_; }
    // For owners: typing clears it, and closing the list sets it again.
    void setInputFireEvent(bool fires) { inputFireEvent_ = fires; }
    bool isInputFireEvent() const { return inputFireEvent_; }

    // Runs for a row of the list whenever it shows another item.
    void setRendererFunc(std::function<void(platform::ListRow&)> function);
    // The list is as wide as its widest item needs, but no wider than this.
    void setDropDownMaxWidth(double width);
    platform::TextInput* textField() const;
    // Always this tip. None gives the chosen text where it doesn't fit.
    void setVariableTip(const Text& tip);

    // Opens the list.
    void actionPerformed(Event* event = nullptr) override;
    // No key leaves a text that is being typed.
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
