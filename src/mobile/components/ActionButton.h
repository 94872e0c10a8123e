#pragma once

#include "mobile/Platform.h"
#include "platform/display/Container.h"
#include "platform/display/FocusManager.h"

namespace platform {
class Label;
class PointerEvent;
}  // namespace platform

namespace mobile {

class ImageButton;

// An action as its button sees it.
class IButtonAction
{
public:
    // Makes its picture. A release on it runs the action, if it is enabled, and goes no further.
    virtual Ref<ImageButton> createImageButton() = 0;
    // The catalogue key of its name.
    virtual Text getLabel() const = 0;
    // Whether it stays on until the next tap.
    virtual bool toggle() const = 0;
    virtual bool isSelected() const = 0;
    virtual void actionPerformed(Event* event = nullptr) = 0;

protected:
    ~IButtonAction() = default;
};

// An action on the toolbar of an object: its picture, perhaps with its name. It lights up while a finger is
// on it or the action is on.
class ActionButton : public platform::Container, public platform::FocusedByKeys
{
    CLASS_NAME(ActionButton, platform::Container, "quorvane.mobile.components.ActionButton")
public:
    ActionButton() = default;
    explicit ActionButton(const IRef<IButtonAction>& action, bool showLabel = false, Name labelStyle = {});

    // The width that its label needs to show in full.
    double labelWidth() const;

    // Lets go of the action. The button does nothing from then on.
    void dispose();

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    void pressed();
    void released(platform::PointerEvent& event);
    void letGo();
    // Lights the button up: for a toggle action while that is on, for any other while it is pressed.
    void showGlass(bool isPressed);

    IRef<IButtonAction> action_;
    Ref<platform::Label> label_;
    Ref<platform::Shape> glass_;
};

}  // namespace mobile
