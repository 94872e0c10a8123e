#include "platform/control/input/DateWheels.h"
#include "platform/control/input/MonthCalendar.h"
#include "platform/control/input/NumericStepper.h"
#include "platform/control/input/TextArea.h"
#include "platform/control/input/TextInput.h"
#include "platform/control/list/ComboBox.h"
#include "platform/control/list/ListBox.h"
#include "platform/control/pane/Accordion.h"
#include "platform/control/pane/DividedBox.h"
#include "platform/control/pane/TabBar.h"
#include "platform/control/window/PopUps.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

template <class T>
Ref<Component> withItems()
{
    const auto control = make<T>();
    control->setItems(listOf<Value>({u"a", u"b", u"c"}));
    return control;
}

template <class T>
Ref<Component> withElements()
{
    const auto control = make<T>();
    control->addElement(make<TextInput>());
    control->addElement(make<TextInput>());
    return control;
}

}  // namespace

// The server may close a screen at any moment, and so may a handler. So each control leaves during each kind
// of event while the user continues, and must work when it is back.
TEST(LeavingTest, AControlMayGoInTheMiddleOfItsEvents)
{
    const std::function<Ref<Component>()> controls[] = {
        withItems<ComboBox>,  withItems<ListBox>,       withItems<TabBar>, withElements<Accordion>,
        make<NumericStepper>, make<MonthCalendar>,      make<DateWheels>,  make<TextInput>,
        make<TextArea>,       withElements<DividedBox>,
    };
    for (const auto& makeControl : controls) {
        for (const Name type : {on::press, on::release, on::tap, on::focusOut, on::changing, on::change,
                                on::open, on::close, on::buttonDown}) {
            Harness h;
            const Ref<Component> control = makeControl();
            SCOPED_TRACE(control->name().utf8() + " " + type.text().utf8());
            control->listen(
                type, Handler(&h.stage(), u"leave", [&] { h.application().removeChild(control.get()); }));
            h.show(control);
            h.tap(*control);
            h.drag({20, 10}, {60, 40}, 2);
            h.release();
            for (const int code : {key::down, key::enter, key::escape, key::tab})
                h.key(code);
            h.step(1500);
            h.show(control);
            // Wheels that were turned to 31 February still have to find another day.
            h.step(1500);
            EXPECT_TRUE(h.traces().empty());
            EXPECT_TRUE(PopUps::all().empty());
            EXPECT_FALSE(h.stage().hasListener(on::frame));
        }
    }
}

// Whoever hears an event first may take the control away.
TEST(LeavingTest, AControlMayBeGoneWhenItHearsAnEvent)
{
    Harness h;
    const Ref<Component> list = withItems<ListBox>();
    h.show(list);
    h.stage().listen(on::release,
                     Handler(&h.stage(), u"leave", [&] { h.application().removeChild(list.get()); }),
                     {.capture = true});
    bool isHeard = false;
    list->listen(on::release, Handler(list.get(), u"note", [&] { isHeard = true; }));
    h.tap(*list);
    EXPECT_TRUE(isHeard);
}
