#pragma once

namespace platform {
class Component;
class KeyEvent;
}  // namespace platform

namespace fl {

// What Enter and Escape do in a window: mostly OK and Cancel. Both end there, whatever it does with them.
class DialogKeys
{
protected:
    ~DialogKeys() = default;

    virtual void entered(platform::KeyEvent& event) {}
    virtual void escaped(platform::KeyEvent& event) {}

    // From the window's constructor.
    void serveDialogKeys(platform::Component& window);
};

}  // namespace fl
