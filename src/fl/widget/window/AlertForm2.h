#pragma once

#include "fl/Platform.h"
#include "platform/display/Component.h"

namespace platform {
class Icon;
class Scroller;
class TextField;
}  // namespace platform

namespace fl {

// The message of an alert, beside its icon. It breaks its lines late where the alert is wide anyway. A long
// one scrolls.
class AlertForm2 : public platform::Component
{
    CLASS_NAME(AlertForm2, platform::Component, "quorvane.fl.widget.AlertForm2")
public:
    explicit AlertForm2(const Text& message = {}, const Value& icon = {});

protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    // Of the icon and the gap behind it.
    double besideText() const;

    Ref<platform::Icon> icon_;
    Ref<platform::TextField> text_;
    Ref<platform::Scroller> scroller_;
    // What the alert has given; NaN before.
    double givenWidth_ = kNaN;
    double textHeight_ = 0;
};

}  // namespace fl
