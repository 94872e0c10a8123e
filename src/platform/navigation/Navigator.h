#pragma once

#include "platform/navigation/Screen.h"
#include "platform/navigation/Transition.h"

namespace platform {

// A stack of screens, of which the last one shows. Each call only asks for a step: the steps run in order,
// after the current handler or pass. Steps that wait together are applied to the stack one after the other,
// and only the screen that ends up on top is made.
class Navigator : public Component
{
    CLASS_NAME(Navigator, Component, "quorvane.Navigator")
public:
    void push(ClassToken screen, const Ref<Record>& data = {}, Transition transition = {});
    void pop(Transition transition = {Transition::Kind::slide, Transition::Way::right});
    // Does nothing unless this screen is on top.
    void popScreen(Screen& screen, Transition transition = {Transition::Kind::slide, Transition::Way::right});
    // Removes the topmost screen of that class and all screens above it. Does nothing when there is none.
    void popThrough(ClassToken screen,
                    Transition transition = {Transition::Kind::slide, Transition::Way::right});
    void popAll(Transition transition = {Transition::Kind::slide, Transition::Way::right});
    // Puts a screen in the place of the top one; on an empty stack it becomes the first.
    void replace(ClassToken screen, const Ref<Record>& data = {}, Transition transition = {});
    // Puts a screen in the place of all others.
    void replaceAll(ClassToken screen, const Ref<Record>& data = {}, Transition transition = {});

    // Lets go of the screens below the top one, even of kept ones. Each is made anew when it shows again.
    void releaseCovered();

    Screen* active() const { return active_.get(); }
    bool canGoBack() const { return stack_.size() > 1; }
    int depth() const { return int(stack_.size()); }

    // A bar above all screens, which they share. A screen can hide it.
    void setActionBar(const Ref<Component>& bar);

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
    // Sends the action bar `activeChange`, because another screen or another title shows.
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
