#include "fl/widget/button/TitleButton.h"
#include "fl/widget/window/TitleLines.h"
#include "platform/control/Icon.h"
#include "platform/text/TextField.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;

namespace on = platform::on;
namespace key = platform::key;

namespace {

class TitleButtonTest : public testing::Test
{
protected:
    Ref<TitleButton> add(int type, double x = 0)
    {
        const Ref<TitleButton> button = make<TitleButton>(type);
        button->setImageSize(type == TitleButton::BIG_BUTTON ? 34 : 22);
        button->setIcon(button->style(u"tableIcon"));
        button->listen(on::click, Handler(button.get(), u"count", [this] { ++clicks; }));
        harness.show(button, x);
        return button;
    }

    platform::Harness harness;
    int clicks = 0;
};

}  // namespace

TEST_F(TitleButtonTest, LongTitlesStandOnTwoLines)
{
    // Each character is 1 wide.
    const struct
    {
        Text title;
        double most;
        Text lines;
    } cases[] = {
        {u"New Table", 9, u"New Table"},
        {u"New Table", 8, u"New\nTable"},
        {u"a bb cc d", 6, u"a bb\ncc d"},
        {u"a  bb   ccc", 7, u"a bb\nccc"},
        // When nothing fits, the narrowest way is taken, and of two alike the one with more on the first
        // line.
        {u"aaa b ccc", 2, u"aaa b\nccc"},
        {u"Worksheet", 5, u"Works\nheet"},
        {u"Formula", 2, u"For\nmula"},
        {u"W", 0.5, u"W"},
        {u" ", 0.5, u" "},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(inTwoLines(c.title, c.most, [](const QString& text) { return double(text.size()); }),
                  c.lines);
    }
}

TEST_F(TitleButtonTest, OnlyBigButtonsShowTheirTitle)
{
    const Ref<TitleButton> big = add(TitleButton::BIG_BUTTON), small = add(TitleButton::SMALL_BUTTON, 200);
    for (const Ref<TitleButton>& button : {big, small})
        button->setTitle(u"Calculated Field");
    harness.settle();
    EXPECT_EQ(small->width(), 22);
    EXPECT_EQ(small->height(), 22);
    EXPECT_GT(big->height(), 34 + 20);
    EXPECT_LT(big->width(), 65 + 6);
    auto* label = harness.find<platform::TextField>();
    ASSERT_TRUE(label);
    EXPECT_EQ(label->lines().size(), 2u);
    big->setTitleVisible(false);
    harness.settle();
    EXPECT_EQ(big->height(), 34);
}

TEST_F(TitleButtonTest, AToggleChangesWithEachTapAndStaysWhenTheFingerSlidesOff)
{
    const Ref<TitleButton> button = add(TitleButton::SMALL_BUTTON);
    button->setSelected(true);
    EXPECT_FALSE(button->isSelected());
    button->setToggle(true);
    bool wasOn = false;
    button->listen(on::tap, Handler(button.get(), u"tap", [&] { wasOn = button->isSelected(); }));
    harness.tap(*button);
    EXPECT_TRUE(button->isSelected());
    EXPECT_TRUE(wasOn);
    EXPECT_EQ(clicks, 1);

    harness.press(10, 10);
    harness.moveTo(100, 10);
    harness.release();
    harness.press(10, 10);
    harness.cancel();
    EXPECT_TRUE(button->isSelected());
    button->setEnabled(false);
    harness.tap(*button);
    EXPECT_TRUE(button->isSelected());
    EXPECT_EQ(clicks, 1);

    button->setEnabled(true);
    button->setFocus();
    harness.key(key::space);
    EXPECT_FALSE(button->isSelected());
    EXPECT_EQ(clicks, 2);
    // The key was pressed elsewhere, so its release doesn't count for this button.
    platform::Keyboard::release(key::enter, u'\r', {});
    EXPECT_EQ(clicks, 2);

    // Its handlers hear no tap when the finger slides on it.
    harness.press(1, 10);
    harness.moveTo(20, 10);
    harness.release();
    EXPECT_FALSE(button->isSelected());
}

TEST_F(TitleButtonTest, AToggleChangesWithAClickThatSlipsOffAndBack)
{
    const Ref<TitleButton> button = add(TitleButton::SMALL_BUTTON);
    button->setToggle(true);
    harness.press(10, 10);
    for (const double x : {100, 10})
        harness.moveTo(x, 10);
    harness.release();
    EXPECT_EQ(clicks, 1);
    EXPECT_TRUE(button->isSelected());
}

TEST_F(TitleButtonTest, OneOfAGroupIsOn)
{
    const Ref<ButtonGroup> group = make<ButtonGroup>();
    std::vector<Ref<TitleButton>> buttons;
    for (int i = 0; i < 3; ++i) {
        buttons.push_back(add(TitleButton::SMALL_BUTTON, i * 30));
        buttons.back()->setToggle(true);
        buttons.back()->setSelected(true);
        buttons.back()->setGroup(group);
        EXPECT_FALSE(buttons.back()->isSelected());
    }
    harness.tap(*buttons[0]);
    harness.tap(*buttons[1]);
    EXPECT_FALSE(buttons[0]->isSelected());
    EXPECT_TRUE(buttons[1]->isSelected());
    buttons[1]->setSelected(false);
    EXPECT_FALSE(buttons[0]->isSelected() || buttons[2]->isSelected());

    group->addButton(buttons[0]);
    EXPECT_EQ(group->getAllButtonCount(), 3);
    EXPECT_EQ(group->getButton(2), IRef<IGroupButton>(buttons[2]));
    EXPECT_FALSE(group->getButton(3));
    group->removeButton(buttons[0]);
    EXPECT_FALSE(group->containsButton(buttons[0]));
}

TEST_F(TitleButtonTest, ADisabledButtonIsGreyOrHasAPictureForIt)
{
    const Ref<TitleButton> button = add(TitleButton::SMALL_BUTTON);
    auto* picture = harness.find<platform::Icon>();
    button->setEnabled(false);
    EXPECT_EQ(picture->filters(), std::vector<platform::Filter>{platform::ColourMatrix::grey()});
    button->setPictures({.icon = button->style(u"tableIcon"), .disabledIcon = button->style(u"chartIcon")});
    EXPECT_TRUE(picture->filters().empty());
    EXPECT_EQ(picture->source(), button->style(u"chartIcon"));
    button->setEnabled(true);
    EXPECT_EQ(picture->source(), button->style(u"tableIcon"));
}

TEST_F(TitleButtonTest, ASubscriptStandsInTheCorner)
{
    const Ref<TitleButton> button = add(TitleButton::SMALL_BUTTON);
    button->setSubscript(u"2");
    harness.settle();
    auto* label = dynamic_cast<platform::TextField*>(harness.find(QStringLiteral(u"2")));
    ASSERT_TRUE(label);
    EXPECT_EQ(label->x() + label->width(), 22);
    EXPECT_EQ(label->y() + label->height(), 22);
    EXPECT_EQ(label->width(), label->textWidth() + 5);
    button->setSubscript(u"");
    harness.settle();
    EXPECT_FALSE(harness.find(QStringLiteral(u"2")));
}
