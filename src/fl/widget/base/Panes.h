#pragma once

#include "fl/widget/keys/MnemonicManagerImpl.h"

namespace platform {
class Component;
class DisplayObject;
}  // namespace platform

namespace fl {

class ContextMenu;

// A pane that a window hosts. The window fetches the texts of `getIDs` from the server's catalogue before it
// calls `localize`.
class IContainer2
{
public:
    // The pane takes this tab index and gives the following ones to its controls; NaN while it has none.
    virtual void setFocusIndex(double index) = 0;
    virtual double getFocusIndex() const = 0;
    virtual List<Text> getIDs() const = 0;
    virtual void localize() = 0;
    virtual bool mouseIn() const = 0;

protected:
    ~IContainer2() = default;
};

class IStylePane : public virtual IContainer2
{
public:
    // The pane decides which of its controls has the focus first.
    virtual void initFocus() = 0;

protected:
    ~IStylePane() = default;
};

class IDesignPane : public virtual IStylePane
{
public:
    // From the model into the controls, and back. False when the pane refuses what was entered.
    virtual void populate() = 0;
    virtual bool update() = 0;

protected:
    ~IDesignPane() = default;
};

// The root of a desktop application or of a dialog module. The touch client's is none: who looks for it there
// finds nothing and does nothing.
class IApplication2 : public virtual IDesignPane, public virtual IMnemonicManager
{
public:
    virtual ContextMenu* getContextMenu() const = 0;
    // Whether a press shows where the focus is.
    virtual bool mouseFocusIndicator() const = 0;
    virtual void setMouseFocusIndicator(bool shows) = 0;
    // The window or pop-up that has the keys, or none.
    virtual platform::Component* activedWindow() const = 0;
    virtual void setActivedWindow(platform::Component* window) = 0;
    // The texts of the catalogue are there.
    virtual void catalogOver() = 0;
    virtual bool hasFocus() const = 0;
    // The remote window that hosts it, or none.
    virtual platform::DisplayObject* window() const = 0;
    // No first focus for anything inside.
    virtual void hideFocus(bool hides) = 0;

protected:
    ~IApplication2() = default;
};

}  // namespace fl
