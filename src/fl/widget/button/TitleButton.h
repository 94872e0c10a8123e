#pragma once

#include "fl/widget/base/UIComponent2.h"
#include "fl/widget/button/ButtonGroup.h"

#include <optional>

namespace fl {

// The button of toolbars: a picture, and perhaps a title of at most two lines below it. Its users only listen
// for clicks.
//
// Its background depends on the pointer and on whether the button is on. The styles `upBG`, `overBG`,
// `downBG`, `selectedupBG`, `selectedoverBG` and `selecteddownBG` are colours, and `overAlpha` is their
// opacity under the pointer.
class TitleButton : public UIComponent2, public IGroupButton
{
    CLASS_NAME(TitleButton, UIComponent2, "quorvane.fl.widget.TitleButton")
public:
    static constexpr int BIG_BUTTON = 0;
    // Never shows its title.
    static constexpr int SMALL_BUTTON = 1;

    explicit TitleButton(int type = SMALL_BUTTON, bool mouseConsumed = false, bool keysConsumed = false,
                         bool transparent = false);

    int type() const { return type_; }
    void setType(int type);
    // The height of the room for the picture.
    double imageSize() const { return imageSize_; }
    void setImageSize(double size);
    const Text& title() const { return title_; }
    void setTitle(const Text& title);
    bool titleVisible() const { return titleVisible_; }
    void setTitleVisible(bool visible);

    // The pictures. The custom ones are addresses, and are used only where there is no `icon` or
    // `disabledIcon`. A disabled button without a picture for that is grey.
    struct Pictures
    {
        Value icon;
        Text customIcon;
        Value disabledIcon;
        Text customDisabledIcon;
    };
    const Pictures& pictures() const { return pictures_; }
    void setPictures(const Pictures& pictures);
    void setIcon(const Value& icon);
    // Shows a component instead of the picture. To be set before the button is shown.
    void setComponent(const Ref<platform::Component>& component) { component_ = component; }
    // Moves the picture or component from its usual place.
    void setOffset(std::optional<platform::Point> offset);
    // A few characters in the lower right corner.
    const Text& subscript() const { return subscript_; }
    void setSubscript(const Text& subscript);

    // Only a button that toggles can be on.
    bool isToggle() const { return toggle_; }
    void setToggle(bool toggle);
    bool isSelected() const { return selected_; }
    void setSelected(bool selected) override;
    ButtonGroup* group() const { return group_.get(); }
    void setGroup(const Ref<ButtonGroup>& group);

    void setEnabled(bool enabled) override;
    void actionPerformed(Event* event = nullptr) override;

    // Whether the tip stands right below the button.
    bool needAlignWithContent = false;

protected:
    void createChildren() override;
    void commitProperties() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;
    void paint() override;
    void defaultAction(Event& event) override;
    void provideAccessibility() override;

private:
    platform::Component& shownPart() const;
    bool showsTitle() const;
    void titleChanged();
    void showPicture();
    void showSubscript(double width, double height);
    void setPhase(Name phase);
    void releaseHeard();
    void keyPressed(platform::KeyEvent& event);
    void keyReleased(platform::KeyEvent& event);

    Ref<platform::Icon> picture_;
    Ref<platform::Component> component_;
    Ref<platform::TextField> label_;
    Ref<platform::TextField> subscriptLabel_;
    Ref<ButtonGroup> group_;
    Pictures pictures_;
    Text title_ = u"";
    Text subscript_;
    std::optional<platform::Point> offset_;
    Name phase_;
    double imageSize_ = -1;
    int type_;
    bool titleVisible_ = true;
    bool toggle_ = false;
    bool selected_ = false;
};

}  // namespace fl
