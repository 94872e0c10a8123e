#include "platform/control/Progress.h"
#include "platform/control/button/CheckBox.h"
#include "platform/control/button/RadioButton.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Keyboard.h"
#include "platform/display/Skin.h"
#include "platform/display/Surface.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

class ButtonTest : public testing::Test
{
protected:
    // Notes the event, and whether a toggle was on when it came.
    void note(Component& control, std::initializer_list<Name> types)
    {
        for (const Name type : types) {
            control.listen(type, Handler(&control, type, [this, &control, type] {
                               const auto* toggle = dynamic_cast<ToggleButton*>(&control);
                               const bool isOn = toggle && toggle->isSelected();
                               log +=
                                   type.text().string() + (isOn ? QStringLiteral("! ") : QStringLiteral(" "));
                           }));
        }
    }
    QString taken() { return std::exchange(log, {}).trimmed(); }

    Harness h;
    QString log;
};

}  // namespace

TEST_F(ButtonTest, LooksPressedWhileTheFingerIsOnIt)
{
    const auto button = make<Button>(u"Apply");
    h.show(button, 100, 100);
    note(*button, {on::buttonDown, on::click});
    const auto state = [&] {
        h.settle();
        return button->skin()->state().text();
    };
    h.press(110, 110);
    EXPECT_EQ(state(), u"down");
    h.moveTo(50, 50);
    EXPECT_EQ(state(), u"up");
    h.moveTo(120, 110);
    EXPECT_EQ(state(), u"down");
    h.release();
    // A finger that was lifted is over nothing.
    EXPECT_EQ(state(), u"up");
    EXPECT_EQ(taken(), u"buttonDown click");
    h.hover(110, 110);
    EXPECT_EQ(state(), u"over");

    button->setEnabled(false);
    h.tap(*button);
    EXPECT_EQ(state(), u"disabled");
    EXPECT_EQ(taken(), u"");
}

TEST_F(ButtonTest, EnterAndSpacePressIt)
{
    const auto first = make<Button>(u"First"), second = make<Button>(u"Second");
    h.show(first);
    h.show(second, 200);
    note(*second, {on::click, on::tap});
    h.key(key::tab);
    h.key(key::tab);
    ASSERT_TRUE(second->hasFocus());
    h.key(key::enter);
    h.key(key::space);
    EXPECT_EQ(taken(), u"click tap click tap");

    // A press on one button and a release on another are no click.
    first->setFocus();
    Keyboard::press(key::enter, 0, {});
    second->setFocus();
    Keyboard::release(key::enter, 0, {});
    EXPECT_EQ(taken(), u"");
}

TEST_F(ButtonTest, HeldDownItRepeats)
{
    const auto button = make<Button>(u"+");
    button->setRepeats(true);
    h.show(button);
    note(*button, {on::buttonDown});
    h.press(10, 10);
    h.step(520);
    EXPECT_EQ(taken(), u"buttonDown buttonDown");
    h.step(110);
    EXPECT_EQ(taken(), u"buttonDown buttonDown");
    h.release();
    h.step(500);
    EXPECT_EQ(taken(), u"");

    // The button's window closes while a finger is on it.
    h.press(10, 10);
    h.application().removeChild(button.get());
    h.step(1000);
    EXPECT_EQ(taken(), u"buttonDown");
}

TEST_F(ButtonTest, TogglesHaveChangedWhenTheirHandlersRun)
{
    struct Case
    {
        Ref<ToggleButton> control;
        // The finger is lifted 15 px further on, which is a click but no tap.
        Text slid;
    };
    const Case cases[] = {{make<ToggleButton>(u"Bold"), u"change! click!"},
                          {make<ToggleSwitch>(), u"change! click!"},
                          {make<CheckBox>(u"Bold"), u"click"}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.control->name().utf8());
        h.show(c.control);
        note(*c.control, {on::tap, on::click, on::change});
        c.control->setSelected(true);
        c.control->setSelected(false);
        EXPECT_EQ(taken(), u"");
        h.tap(*c.control);
        EXPECT_EQ(taken(), u"change! tap! click!");
        h.tap(*c.control);
        EXPECT_EQ(taken(), u"change tap click");
        h.press(10, 20);
        h.release(25, 20);
        EXPECT_EQ(Text(taken()), c.slid);
        h.application().removeAllChildren();
    }
}

TEST_F(ButtonTest, AGroupHoldsOneChoice)
{
    const auto group = make<RadioGroup>();
    group->listen(on::change, Handler(group.get(), u"group", [this] { log += u"group "; }));
    std::vector<Ref<RadioButton>> buttons;
    for (const Text& label : {Text(u"A"), Text(u"B"), Text(u"C")}) {
        const auto button = make<RadioButton>(label);
        button->setValue(label);
        button->setGroup(group);
        h.show(button, 0, 50.0 * double(buttons.size()));
        note(*button, {on::tap, on::change});
        buttons.push_back(button);
    }
    group->setSelectedValue(u"C");
    buttons[0]->setSelected(true);
    EXPECT_EQ(group->selection(), buttons[0].get());
    EXPECT_FALSE(buttons[2]->isSelected());
    EXPECT_EQ(taken(), u"");

    h.tap(*buttons[1]);
    EXPECT_EQ(taken(), u"change! group tap!");
    h.tap(*buttons[1]);
    EXPECT_EQ(taken(), u"tap!");
    EXPECT_EQ(group->selectedValue(), Value(u"B"));
    group->setSelectedValue(u"D");
    EXPECT_EQ(group->selection(), nullptr);
}

TEST_F(ButtonTest, WhatAnOwnerDrawsStaysBelowTheMark)
{
    const auto box = make<CheckBox>(u"Total");
    box->setExplicitSize(100, 40);
    h.show(box);
    box->surface().fill(0xFF0000);
    box->surface().rect(0, 0, 100, 40);
    box->surface().endFill();
    for (int i = 0; i < 3; ++i) {
        h.tap(*box);
        box->requestLayout();
        h.settle();
    }
    EXPECT_EQ(h.picture().pixelColor(95, 5), QColor(255, 0, 0));
    EXPECT_NE(h.picture().pixelColor(4, 20), QColor(255, 0, 0));
}

TEST_F(ButtonTest, PicturesOfAStateTakeThePlaceOfTheBox)
{
    const auto button = make<Button>();
    button->setExplicitSize(40, 40);
    const auto picture = [](QRgb colour) {
        QImage image(4, 4, QImage::Format_ARGB32_Premultiplied);
        image.fill(colour);
        return make<Bitmap>(image);
    };
    button->setStyle(u"upSkin", picture(0xFF00FF00));
    button->setStyle(u"downSkin", picture(0xFF0000FF));
    h.show(button);
    EXPECT_EQ(h.picture().pixelColor(2, 2), QColor(0, 255, 0));
    h.press(10, 10);
    h.settle();
    EXPECT_EQ(h.picture().pixelColor(2, 2), QColor(0, 0, 255));
}

TEST_F(ButtonTest, ABusySpinnerCostsNoFrameWhileHidden)
{
    const auto pane = make<Container>();
    pane->addElement(make<BusySpinner>());
    h.show(pane);
    const auto framesIn = [this](double time) {
        const long before = Frames::counters().frames;
        h.step(time);
        return Frames::counters().frames - before;
    };
    EXPECT_GT(framesIn(1000), 20);
    pane->setVisible(false);
    h.settle();
    h.step(50);
    EXPECT_EQ(framesIn(1000), 0);
    pane->setVisible(true);
    EXPECT_GT(framesIn(1000), 20);
}
