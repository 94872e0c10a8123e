#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/display/Component.h"

namespace fl {

// The message of an alert, beside its icon. In a wide alert its lines are longer. A long message scrolls.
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
    // The width of the icon and the gap after it.
    double besideText() const;

    Ref<platform::Icon> icon_;
    Ref<platform::TextField> text_;
    Ref<platform::Scroller> scroller_;
    // The width that the alert has given it; NaN before that.
    double givenWidth_ = kNaN;
    double textHeight_ = 0;
};

}  // namespace fl
