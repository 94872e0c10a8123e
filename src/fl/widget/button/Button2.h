#pragma once

#include "fl/widget/base/HitMargin.h"
#include "fl/widget/button/LabelledControl.h"
#include "platform/control/button/Button.h"

namespace fl {

// A push button, always 20 px high.
class Button2 : public HitMargin<MarkupControl<platform::Button>>
{
    CLASS_NAME(Button2, platform::Button, "quorvane.fl.widget.Button2")
public:
    using HitMargin::HitMargin;

    // Does what a click does, even while the button is disabled.
    void actionPerformed(Event* event = nullptr) override;

protected:
    void createChildren() override;
    void styleChanged(Name key) override;
    void measure() override;
    // Measures what the button shows, without the fixed height.
    void superMeasure() { HitMargin::measure(); }

private:
    Value skinClass_;
};

// A button that shows only its style `icon`.
class IconButton : public Button2
{
    CLASS_NAME(IconButton, Button2, "quorvane.fl.widget.IconButton")
public:
    using Button2::Button2;
};

// A plain area to press that shows only the pictures of its states.
class EmptyButton : public Button2
{
    CLASS_NAME(EmptyButton, Button2, "quorvane.fl.widget.EmptyButton")
public:
    using Button2::Button2;
};

// The heading of a section, as wide as its container. It takes neither the focus nor a letter.
class SeparatorBar : public Button2
{
    CLASS_NAME(SeparatorBar, Button2, "quorvane.fl.widget.SeparatorBar")
public:
    SeparatorBar()
    {
        setCanFocus(false);
        setPercentWidth(100);
    }

protected:
    void registerMnemonic() override {}
    void deregisterMnemonic() override {}
};

}  // namespace fl
