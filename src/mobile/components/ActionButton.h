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
    // Its picture. A release there runs the action, if it may run now, and goes no further.
    virtual Ref<ImageButton> createImageButton() = 0;
    // A key of the catalogue.
    virtual Text getLabel() const = 0;
    // One that stays on until the next tap.
    virtual bool toggle() const = 0;
    virtual bool isSelected() const = 0;
    virtual void actionPerformed(Event* event = nullptr) = 0;

protected:
    ~IButtonAction() = default;
};

// An action on the toolbar of an object: its picture, maybe with its name, below a light that shows while a
// finger is on it or the action is on.
class ActionButton : public platform::Container, public platform::FocusedByKeys
{
    CLASS_NAME(ActionButton, platform::Container, "quorvane.mobile.components.ActionButton")
public:
    ActionButton() = default;
    explicit ActionButton(const IRef<IButtonAction>& action, bool showLabel = false, Name labelStyle = {});

    // What its label would need to show whole.
    double labelWidth() const;

    // Lets go of the action; the button answers no more.
    void dispose();

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    void pressed();
    void released(platform::PointerEvent& event);
    void letGo();
    // A toggle action shows its state, any other the finger.
    void showGlass(bool isPressed);

    IRef<IButtonAction> action_;
    Ref<platform::Label> label_;
    Ref<platform::Shape> glass_;
};

}  // namespace mobile
