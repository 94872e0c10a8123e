#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "fl/widget/base/IUIComponent2.h"
#include "platform/display/Component.h"

namespace fl {

class ContextMenu;

// What the templates below share, so that it is compiled only once.
namespace own {

void consumeMouse(platform::Component& component, bool consumes);
void consumeKeys(platform::Component& component, bool consumes);
// For a control that uses Enter and Escape itself: neither reaches what lies around it.
void keepDialogKeys(platform::Component& component);
void registerMnemonic(platform::Component& component);
void deregisterMnemonic(platform::Component& component);
bool holdsFocus(const platform::Component& component);
bool isUnderPointer(const platform::Component& component);
// Gives a part the text styles and the background of the whole, whatever the part's own class says.
void dressPart(platform::Component& part, platform::Component& whole);
// Supplies the system's own tip, unless somebody has set another.
void supplyTip(platform::Component& component, Event& event);
// Lets the second mouse button open the menu.
void attachMenu(platform::Component& component, const Ref<ContextMenu>& menu);

}  // namespace own

// Adds to a platform control what containers and tabs have: a letter that works while the control is on the
// stage, the system's tip, and a menu for the second mouse button.
template <class Base>
class MnemonicControl : public Base, public virtual IMnemonicComponent
{
public:
    using Base::Base;

    Text mnemonic() const override { return mnemonic_; }
    void setMnemonic(const Text& mnemonic) override
    {
        if (mnemonic_ == mnemonic)
            return;
        deregisterMnemonic();
        mnemonic_ = mnemonic;
        this->listen(platform::on::addedToStage, Handler(this, &MnemonicControl::registerMnemonic));
        this->listen(platform::on::removedFromStage, Handler(this, &MnemonicControl::deregisterMnemonic));
        registerMnemonic();
        mnemonicChanged();
    }
    // Takes the focus. Controls that do something else override it.
    void actionPerformed(Event* event = nullptr) override { this->setFocus(); }

    ContextMenu* getContextMenu() const { return contextMenu_.get(); }
    void setContextMenu(const Ref<ContextMenu>& menu)
    {
        contextMenu_ = menu;
        own::attachMenu(*this, menu);
    }

protected:
    // Overridden by controls whose letter is only shown.
    virtual void registerMnemonic() { own::registerMnemonic(*this); }
    virtual void deregisterMnemonic() { own::deregisterMnemonic(*this); }
    virtual void mnemonicChanged() {}

    void defaultAction(Event& event) override
    {
        Base::defaultAction(event);
        own::supplyTip(*this, event);
    }

private:
    Text mnemonic_;
    Ref<ContextMenu> contextMenu_;
};

// Adds to a platform control everything that the system's own controls share:
//
//     class Button2 : public OwnControl<platform::Button>
//
// The platform does the rest: guarded listeners that keep nobody alive (`listen`), taps that slip less than
// 10 px (`on::tap`), and disabled controls that pass the focus on.
template <class Base>
class OwnControl : public MnemonicControl<Base>, public virtual IUIComponent2
{
public:
    using MnemonicControl<Base>::MnemonicControl;

    bool isMouseEventConsumed() const override { return mouseConsumed_; }
    void setMouseEventConsumed(bool consumed) override
    {
        mouseConsumed_ = consumed;
        own::consumeMouse(*this, consumed);
    }
    bool isKeyboardEventConsumed() const override { return keysConsumed_; }
    void setKeyboardEventConsumed(bool consumed) override
    {
        keysConsumed_ = consumed;
        own::consumeKeys(*this, consumed);
    }

    bool mouseIn() const override { return own::isUnderPointer(*this); }
    bool hasFocus() const override { return own::holdsFocus(*this); }

    // Whether an owner passes its keys on to this control, which shows that without having the focus.
    bool explicitFocus() const { return explicitFocus_; }
    void setExplicitFocus(bool focus)
    {
        if (explicitFocus_ == focus)
            return;
        explicitFocus_ = focus;
        this->requestLayout();
    }

protected:
    // For constructors with these two arguments.
    void consume(bool mouse, bool keys)
    {
        if (mouse)
            setMouseEventConsumed(true);
        if (keys)
            setKeyboardEventConsumed(true);
    }

private:
    bool mouseConsumed_ = false;
    bool keysConsumed_ = false;
    bool explicitFocus_ = false;
};

}  // namespace fl
