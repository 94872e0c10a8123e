#include "fl/widget/button/Button2.h"
#include "fl/widget/button/CheckBox2.h"
#include "fl/widget/button/RadioButton2.h"
#include "fl/widget/tools/GUITool.h"
#include "platform/control/Label.h"
#include "platform/display/Surface.h"
#include "tests/fl/widget/ControlWindow.h"

using namespace fl;

namespace on = platform::on;
namespace key = platform::key;

using ButtonsTest = ControlTest;

TEST_F(ButtonsTest, AFingerMayMissAButtonByItsMargins)
{
    const Ref<Button2> button = place(make<Button2>(), 100, 100);
    button->setWidth(50);
    button->setHitMargin(15, 15, 15, 15);
    GUITool::addArmEffect(*button);
    harness.settle();
    EXPECT_EQ(button->height(), 20);
    note(*button, on::tap, u't');

    harness.tap(100 - 14, 110);
    harness.tap(100 + 50 + 14, 100 + 20 + 14);
    EXPECT_EQ(logged(), u"tt");
    EXPECT_TRUE(button->isMouseInHitArea());
    harness.tap(100 + 50 + 15, 110);
    EXPECT_EQ(logged(), u"");
    EXPECT_FALSE(button->isMouseInHitArea());

    // A finger that slid hasn't tapped.
    harness.press(110, 110);
    harness.release(120, 110);
    EXPECT_EQ(logged(), u"");
}

TEST_F(ButtonsTest, EnterCountsWhereItWentDown)
{
    const Ref<Button2> first = place(make<Button2>(), 0, 0), second = place(make<Button2>(), 0, 40);
    note(*first, on::tap, u'1');
    note(*second, on::tap, u'2');
    first->setFocus();
    platform::Keyboard::press(key::enter, u'\r', {});
    second->setFocus();
    platform::Keyboard::release(key::enter, u'\r', {});
    EXPECT_EQ(logged(), u"");
    // The first button doesn't remember the press either.
    platform::Keyboard::press(key::tab, u'\t', {});
    first->setFocus();
    platform::Keyboard::release(key::enter, u'\r', {});
    EXPECT_EQ(logged(), u"");
    harness.key(key::enter);
    EXPECT_EQ(logged(), u"1");
}

TEST_F(ButtonsTest, LettersDoWhatATapDoes)
{
    const Ref<Button2> button = place(make<Button2>(), 0, 0);
    button->setLabel(u"Save");
    button->setMnemonic(u"x");
    EXPECT_EQ(button->label(), u"Save(X)");
    note(*button, on::tap, u't');

    const Ref<CheckBox2> box = place(make<CheckBox2>(), 0, 40);
    box->setMnemonic(u"c");
    note(*box, on::change, u'c');

    const Ref<platform::RadioGroup> group = make<platform::RadioGroup>();
    const Ref<RadioButton2> radio = place(make<RadioButton2>(), 0, 80);
    const Ref<RadioButton2> silent = place(make<RadioButton2>(false, false, false), 0, 120);
    for (const Ref<RadioButton2>& member : {radio, silent})
        member->setGroup(group);
    radio->setMnemonic(u"r");
    silent->setMnemonic(u"s");
    note(*group, on::change, u'g');

    window->setFocus();
    harness.key('X');
    EXPECT_EQ(logged(), u"t");
    EXPECT_TRUE(button->hasFocus());
    harness.key('C');
    EXPECT_TRUE(box->isSelected());
    harness.key('C');
    EXPECT_FALSE(box->isSelected());
    EXPECT_EQ(logged(), u"cc");
    for (const int letter : {'R', 'R', 'S'})
        harness.key(letter);
    EXPECT_EQ(group->selection(), radio.get());
    EXPECT_EQ(logged(), u"g");
}

TEST_F(ButtonsTest, WhatAnOwnerPaintsIntoACheckBoxStays)
{
    const Ref<CheckBox2> box = make<CheckBox2>();
    box->setLabel(u"Yes");
    box->setStyle(u"color", 0xFF0000);
    box->setExplicitSize(100, 20);
    place(box, 0, 0);
    box->surface().fill(0x00FF00);
    box->surface().rect(0, 0, 100, 20);
    harness.tap(*box);
    harness.settle();
    const QImage withoutFocus = harness.picture();
    box->setExplicitFocus(true);
    harness.settle();
    EXPECT_NE(harness.picture(), withoutFocus);
    for (const bool hasFocus : {true, false}) {
        box->setExplicitFocus(hasFocus);
        box->setCheckDisplayScale(2);
        harness.settle();
    }
    EXPECT_TRUE(box->isSelected());
    EXPECT_EQ(harness.picture().pixel(95, 10) & 0xFFFFFF, 0x00FF00u);
    EXPECT_EQ(harness.find<platform::Label>()->format().colour, 0xFF0000);
}

TEST_F(ButtonsTest, MarksGrowWithTheFontOfTheSheet)
{
    const Ref<CheckBox2> box = make<CheckBox2>();
    box->setLabel(u"Yes");
    place(box, 0, 0);
    const auto* label = harness.find<platform::Label>();
    const auto mark = [&] { return label->parent()->childAt(0)->width(); };
    const std::tuple<double, double, double> cases[] = {
        {0.5, 13, 18}, {1, 13, 18}, {1.5, 19, 27}, {2, 26, 36}};
    for (const auto& [scale, side, text] : cases) {
        box->setCheckDisplayScale(scale);
        harness.settle();
        EXPECT_EQ(mark(), side) << scale;
        EXPECT_EQ(label->x(), text) << scale;
    }
}

TEST_F(ButtonsTest, MarkupStandsUntilTheLabelIsSet)
{
    const Ref<Button2> button = make<Button2>();
    button->setHtmlText(u"<b>a</b> & b");
    place(button, 0, 0);
    const auto* label = harness.find<platform::Label>();
    EXPECT_EQ(label->text(), u"a & b");
    button->setLabel(u"<b>a</b>");
    EXPECT_EQ(label->text(), u"<b>a</b>");

    // A button keeps its first skin.
    button->setStyle(u"skinClass", u"None");
    EXPECT_EQ(harness.find<platform::Label>(), label);
}
