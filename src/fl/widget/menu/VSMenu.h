#pragma once

#include "fl/widget/base/Groups.h"
#include "fl/widget/window/PopUpable.h"

#include <vector>

namespace fl {

// One choice of a menu. Other lists of choices use it as well.
struct MenuEntry
{
    // The part after a tab is shown at the right edge.
    Text label;
    Text tip;
    Callback<const Value&> action;
    Value args;
    Value iconRes;
    bool isExecutable = true;
    bool hasSeparator = false;  // above it
};

// One line of a menu.
class VSMenuItem : public HGroup2
{
    CLASS_NAME(VSMenuItem, HGroup2, "quorvane.fl.widget.VSMenuItem")
public:
    explicit VSMenuItem(const MenuEntry& entry = {}, const Value& icon = {});

    Text text() const;
    bool isSelected() const { return selected_; }
    void setSelected(bool selected);
    // When false, the item is grey and does nothing.
    bool getExecutable() const { return executable_; }
    void setExecutable(bool executable);
    // The item under the pointer, or the one that the arrow keys have moved to.
    bool isMarked() const { return marked_; }
    void setMarked(bool marked);
    // Runs its action and closes the menu.
    void choose();

protected:
    void createChildren() override;

private:
    void show();

    MenuEntry entry_;
    Value icon_;
    Ref<platform::Icon> mark_;
    Ref<platform::Label> text_;
    Ref<platform::Label> shortcut_;
    bool selected_;
    bool executable_;
    bool marked_ = false;
};

// A menu at the pointer. It closes after the chosen action has run, with Escape, or with a press outside.
// While it is open it has all keys, and the focus stays where it was. A menu that is higher than the window
// scrolls.
class VSMenu : public PopUpable
{
    CLASS_NAME(VSMenu, PopUpable, "quorvane.fl.widget.VSMenu")
public:
    VSMenu();

    // To be filled before the menu is shown for the first time.
    std::vector<MenuEntry> customItems;

    void popUp(platform::DisplayObject* parent = nullptr, bool modal = false) override;
    void close(bool commit = false, const Value& data = {}) override;
    // The first item with this text; null before the menu was shown.
    Ref<VSMenuItem> getMenuItem(const Text& text) const;

protected:
    virtual Ref<VSMenuItem> createMenuItem(const MenuEntry& entry) const;
    void createChildren() override;

private:
    void keyHeard(platform::KeyEvent& event);
    void moveMark(int code);
    void mark(const VSMenuItem* item);

    std::vector<Ref<VSMenuItem>> items_;
};

// The same, with an icon before each text.
class VSIconMenu : public VSMenu
{
    CLASS_NAME(VSIconMenu, VSMenu, "quorvane.fl.widget.VSIconMenu")
protected:
    Ref<VSMenuItem> createMenuItem(const MenuEntry& entry) const override;
};

}  // namespace fl
