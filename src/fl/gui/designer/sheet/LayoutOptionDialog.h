#pragma once

#include "fl/widget/window/TitleWindow2.h"

#include <array>

namespace fl {

class Button2;
class EVPane;
class Label2;
class RadioButton2;
class VSObject;

class LayoutOptionEvent : public Event
{
    CLASS_NAME(LayoutOptionEvent, Event, "quorvane.fl.gui.vs.dialog.LayoutOptionEvent")
public:
    inline static const Name OK = u"OK";
    inline static const Name CANCEL = u"Cancel";

    using Event::Event;
};

// Asks where something is to go that has landed on another object, the target. What was moved is an entry of
// a tree or a view. The dialog only tells the choice; who opened it sends the event.
class LayoutOptionDialog : public TitleWindow2
{
    CLASS_NAME(LayoutOptionDialog, TitleWindow2, "quorvane.fl.gui.vs.dialog.LayoutOptionDialog")
public:
    static constexpr char16_t RIGHT[] = u"right";
    static constexpr char16_t DOWN[] = u"down";
    static constexpr char16_t MOVE[] = u"move";
    static constexpr char16_t GROUP[] = u"group";
    static constexpr char16_t COLOCATE[] = u"colocate";

    LayoutOptionDialog();

    // From now on it also asks for views that are moved onto others.
    static void install();
    static Ref<LayoutOptionDialog> createDialog(EVPane& pane, const Object& moved, const VSObject& target,
                                                bool tabSupported, const Text& title = {},
                                                platform::DisplayObject* parent = nullptr);
    // Whether the two can stand in one selection container.
    static bool supportGroup(const Object& moved, const VSObject& target);

    Text getOption() const;
    // Called once: with the option after OK, with none when it was left in another way.
    void whenLeft(const Callback<Text>& answered);

    void setLayoutObjects(const Object& moved, const VSObject& target);
    EVPane* getContext() const;
    void setContext(EVPane* pane);
    bool isTabSupported() const { return supported_; }
    void setTabSupported(bool supported) { supported_ = supported; }

    List<Text> getIDs() const override;
    void localize() override;
    void initFocus() override;
    void setFocusIndex(double index) override;

protected:
    void createChildren() override;
    void entered(platform::KeyEvent&) override { leave(LayoutOptionEvent::OK); }
    void escaped(platform::KeyEvent&) override { leave(LayoutOptionEvent::CANCEL); }

private:
    enum Choice { right, down, move, group, colocate };

    void offerChoices();
    Choice chosen() const;
    void leave(Name how);

    const Ref<Label2> titleLB_;
    std::array<Ref<RadioButton2>, 5> choices_;
    const Ref<Button2> okBtn_;
    const Ref<Button2> cancelBtn_;

    Weak<EVPane> context_;
    bool supported_ = false;
    bool groupSupported_ = false;
    bool floatable_ = true;
    bool supportMoveHere_ = false;
};

}  // namespace fl
