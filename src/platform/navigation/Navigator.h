#pragma once

#include "platform/navigation/Screen.h"
#include "platform/navigation/Transition.h"

namespace platform {

// A stack of screens, the last one shown. Each call only asks: the steps run after the current handler or
// pass, in order. Those that wait together are applied to the stack one by one, and only the screen that ends
// on top is made.
class Navigator : public Component
{
    CLASS_NAME(Navigator, Component, "quorvane.Navigator")
public:
    void push(ClassToken screen, const Ref<Record>& data = {}, Transition transition = {});
    void pop(Transition transition = {Transition::Kind::slide, Transition::Way::right});
    // Nothing unless it is on top.
    void popScreen(Screen& screen, Transition transition = {Transition::Kind::slide, Transition::Way::right});
    // The topmost screen of that class, with all above it.
    void popThrough(ClassToken screen, Transition transition = {Transition::Kind::slide, Transition::Way::right});
    // Leaves the first screen.
    void popToFirst(Transition transition = {Transition::Kind::slide, Transition::Way::right});
    void popAll(Transition transition = {Transition::Kind::slide, Transition::Way::right});
    // The first screen when there is none.
    void replace(ClassToken screen, const Ref<Record>& data = {}, Transition transition = {});
    // It becomes the only one.
    void replaceAll(ClassToken screen, const Ref<Record>& data = {}, Transition transition = {});

    Screen* active() const { return active_.get(); }
    bool canGoBack() const { return stack_.size() > 1; }
    int depth() const { return int(stack_.size()); }

    // Shared by the screens, above them; a screen can switch it off.
    void setActionBar(const Ref<Component>& bar);
    Component* actionBar() const { return bar_.get(); }

    void updateDisplayList(double width, double height) override;

protected:
    void constructed() override;

private:
    friend class Screen;

    struct Entry
    {
        ClassToken type;
        Ref<Record> data;
        Ref<Screen> screen;  // while it is shown or kept
    };
    struct Step
    {
        std::function<void()> run;
        Transition transition;
    };

    void ask(Transition transition, std::function<void()> run);
    void runSteps();
    void removeTop(Screen::Leaving kind);
    void cover();
    void add(ClassToken screen, const Ref<Record>& data);
    Ref<Screen> showTop();
    void arrange();
    // Tells the action bar: `activeChange` when another screen or title is shown.
    void screenChanged(const Screen& screen);
    void transitionEnded();

    // Holds the active screen and the bar.
    const Ref<Component> shown_ = make<Component>();
    std::vector<Entry> stack_;
    Ref<Screen> active_;
    Value returned_;
    std::vector<Step> steps_;
    bool isRunning_ = false;
    Ref<TransitionCover> cover_;
    Ref<Component> bar_;
};

}  // namespace platform
