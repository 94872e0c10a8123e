#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "fl/widget/keys/MnemonicManagerImpl.h"

namespace fl {

class ContextMenu;

// A pane inside a window. The window fetches the texts of `getIDs` from the server's catalogue and then calls
// `localize`.
class IContainer2
{
public:
    // The pane takes this tab index, and its controls take those that follow. NaN while it has none.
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
    // Gives the focus to the control that should have it first.
    virtual void initFocus() = 0;

protected:
    ~IStylePane() = default;
};

class IDesignPane : public virtual IStylePane
{
public:
    // `populate` fills the controls from the model, `update` does the reverse. `update` gives false when the
    // pane refuses what was entered.
    virtual void populate() = 0;
    virtual bool update() = 0;

protected:
    ~IDesignPane() = default;
};

// The root of a desktop application or of a dialog. The touch client's root isn't one, so code that looks for
// it there finds nothing and does nothing.
class IApplication2 : public virtual IDesignPane, public virtual IMnemonicManager
{
public:
    virtual ContextMenu* getContextMenu() const = 0;
    // Whether a press shows where the focus is.
    virtual bool mouseFocusIndicator() const = 0;
    virtual void setMouseFocusIndicator(bool shows) = 0;
    // The window or pop-up that the keys go to, or null.
    virtual platform::Component* activedWindow() const = 0;
    virtual void setActivedWindow(platform::Component* window) = 0;
    // Called when the texts of the catalogue have arrived.
    virtual void catalogOver() = 0;
    virtual bool hasFocus() const = 0;
    // The remote window that it lies in, or null.
    virtual platform::DisplayObject* window() const = 0;
    // Whether it gives no control inside it a first focus.
    virtual void hideFocus(bool hides) = 0;

protected:
    ~IApplication2() = default;
};

}  // namespace fl
