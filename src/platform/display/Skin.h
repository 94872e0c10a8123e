#pragma once

#include "platform/display/Container.h"

#include <functional>

namespace platform {

class SkinnedComponent;

// The states of anything that can be pressed, and groups of them.
namespace look {

inline const Name up = u"up", over = u"over", down = u"down", disabled = u"disabled";
inline const Name upAndSelected = u"upAndSelected", overAndSelected = u"overAndSelected",
                  downAndSelected = u"downAndSelected", disabledAndSelected = u"disabledAndSelected";

using States = std::vector<Name>;
inline const States overStates = {over, overAndSelected};
inline const States downStates = {down, downAndSelected};
inline const States disabledStates = {disabled, disabledAndSelected};
inline const States selectedStates = {upAndSelected, overAndSelected, downAndSelected, disabledAndSelected};

Name stateOf(bool isEnabled, bool isDown, bool isOver, bool isSelected = false);

}  // namespace look

// How a component looks: a child subtree with parts that the host knows by name. A skin makes its parts in
// `createChildren`, or later, or drops them again; it says once what differs between the host's states.
//
//     void ButtonSkin::createChildren()
//     {
//         addElement(label_);
//         setPart(u"labelDisplay", label_);
//         during(look::disabledStates, [this](bool on) { setOpacity(on ? 0.5 : 1); });
//     }
//
// Styles are those of the host.
class Skin : public Container
{
    CLASS_NAME(Skin, Container, "quorvane.Skin")
public:
    Skin();

    SkinnedComponent* host() const;
    DisplayObject* part(Name name) const;

    Name state() const { return state_; }
    void setState(Name state);
    bool isIn(const look::States& states) const;

    // Makes a skin from a style's value: a class, or the name of one that was registered. None gives null.
    static Ref<Skin> createFrom(const Value& skinClass);
    static void registerClass(const ClassInfo& skin);

protected:
    // Gives the host a part, or takes it away with null. A part may stand outside the skin.
    void setPart(Name name, const Ref<DisplayObject>& part);

    // Called with true when the skin comes into one of the states, with false when it has left them.
    void during(const look::States& states, std::function<void(bool isIn)> apply);
    // Shows the child, and gives it room, only in these states. With a name, it is also a part of the host
    // then.
    void showDuring(const look::States& states, const Ref<DisplayObject>& child, Name part = {});
    virtual void stateChanged() {}

    // Tints the children, which are drawn as if for the grey 0xCCCCCC, except those that keep their own
    // colours. NaN ends it.
    void setTint(double colour);
    void keepColours(const Ref<DisplayObject>& child);

    void childAdded(DisplayObject& child) override;

private:
    friend class SkinnedComponent;

    struct Part
    {
        Name name;
        Ref<DisplayObject> object;
    };
    struct StateRule
    {
        look::States states;
        std::function<void(bool)> apply;
        bool isIn = false;
    };

    void dropParts();
    void tint(DisplayObject& child);

    Weak<SkinnedComponent> host_;
    std::vector<Part> parts_;
    std::vector<StateRule> rules_;
    Name state_;
    double tint_ = kNaN;
    std::vector<Weak<DisplayObject>> untinted_;
};

}  // namespace platform
