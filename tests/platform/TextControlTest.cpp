#include "platform/control/Label.h"
#include "platform/control/input/TextArea.h"
#include "platform/control/input/TextInput.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Skin.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

class PlainSkin : public Skin
{
    CLASS_NAME(PlainSkin, Skin, "quorvane.test.PlainSkin")
protected:
    void createChildren() override
    {
        const auto text = make<TextField>();
        text->setConstraints({.left = 0, .top = 0, .right = 0, .bottom = 0});
        addElement(text);
        setPart(u"textDisplay", text);
    }
};

}  // namespace

TEST(TextControlTest, AnInputPromptsUntilItHasText)
{
    Harness harness;
    const auto input = make<TextInput>();
    input->setPrompt(u"Name");
    harness.show(input, 10, 10);
    EXPECT_EQ(input->measuredWidth(), 140);
    EXPECT_EQ(input->measuredHeight(), 22);
    input->setExplicitSize(140, 22);
    harness.settle();

    int changes = 0;
    input->listen(on::change, Handler(input.get(), u"change", [&] { ++changes; }));
    harness.tapText(QStringLiteral("Name"));
    EXPECT_TRUE(input->field().hasFocus());
    // A soft keyboard may compose a word for long before it commits.
    Keyboard::compose(u"A", 1);
    harness.settle();
    EXPECT_FALSE(harness.find(QStringLiteral("Name")));
    Keyboard::compose(u"", 0);
    harness.settle();
    EXPECT_TRUE(harness.find(QStringLiteral("Name")));
    harness.type(QStringLiteral("Ada"));
    EXPECT_FALSE(harness.find(QStringLiteral("Name")));
    EXPECT_EQ(input->text(), u"Ada");
    EXPECT_EQ(changes, 1);
    input->setText(u"");
    harness.settle();
    EXPECT_TRUE(harness.find(QStringLiteral("Name")));
    EXPECT_EQ(changes, 1);
}

TEST(TextControlTest, AComposedWordIsThereForWhoeverIsPressedNext)
{
    Harness harness;
    const auto input = make<TextInput>();
    harness.show(input);
    input->setFocus();
    const auto button = make<Component>();
    button->setExplicitSize(50, 50);
    button->setHitWhole(true);
    harness.show(button, 300, 0);
    Text sent;
    button->listen(on::press, Handler(button.get(), u"send", [&] { sent = input->text(); }));
    Keyboard::compose(u"typed", 5);
    harness.tap(*button);
    EXPECT_EQ(sent, u"typed");
    EXPECT_EQ(input->text(), u"typed");
}

TEST(TextControlTest, AComposedWordIsThereForAKeyThatEndsTheEdit)
{
    for (const int code : {key::tab, key::enter}) {
        Harness harness;
        const auto input = make<TextInput>();
        harness.show(input);
        input->setFocus();
        Text heard;
        input->listen(on::keyDown, Handler(input.get(), u"read", [&] { heard = input->text(); }));
        Keyboard::compose(u"typed", 5);
        harness.key(code);
        EXPECT_EQ(heard, u"typed");
        EXPECT_EQ(input->text(), u"typed");
    }
}

TEST(TextControlTest, TabStopsOnceAtEachAndSelectsTheText)
{
    Harness harness;
    const Ref<TextInput> inputs[] = {make<TextInput>(), make<TextInput>(), make<TextInput>()};
    for (int i = 0; i < 3; ++i) {
        inputs[i]->setText(u"text");
        harness.show(inputs[i], 0, i * 30);
    }
    inputs[2]->setTabIndex(1);
    inputs[0]->setTabIndex(2);
    inputs[2]->setFocus();
    harness.key(key::tab);
    EXPECT_TRUE(inputs[0]->field().hasFocus());
    EXPECT_EQ(inputs[0]->field().selectedText(), u"text");
    harness.key(key::tab);
    EXPECT_TRUE(inputs[1]->field().hasFocus());
    harness.key(key::tab, {.shift = true});
    EXPECT_TRUE(inputs[0]->field().hasFocus());

    inputs[0]->setEnabled(false);
    EXPECT_TRUE(inputs[1]->field().hasFocus());
    inputs[0]->setFocus();
    EXPECT_TRUE(inputs[1]->field().hasFocus());
}

TEST(TextControlTest, AnotherSkinTakesOverTextAndRules)
{
    Harness harness;
    const auto input = make<TextInput>();
    input->setText(u"12");
    input->field().setPermitted(u"0-9");
    input->field().setMasked(true);
    harness.show(input);
    Skin::registerClass(PlainSkin::kClass);
    input->setStyle(u"skinClass", u"PlainSkin");
    harness.settle();
    input->setFocus();
    input->field().select(1, 1);
    harness.type(QStringLiteral("x3"));
    EXPECT_EQ(input->text(), u"132");
    EXPECT_TRUE(input->field().isMasked());
    EXPECT_EQ(input->part(u"textDisplay"), &input->field());
}

TEST(TextControlTest, AnAreaScrollsWhatDoesNotFit)
{
    Harness harness;
    const auto area = make<TextArea>();
    area->setExplicitSize(200, 80);
    harness.show(area);
    auto* bar = harness.find<ScrollBar>();
    EXPECT_FALSE(bar);
    area->setText(u"1\r2\r3\r4\r5\r6\r7\r8");
    harness.settle();
    bar = harness.find<ScrollBar>();
    ASSERT_TRUE(bar);
    harness.wheel(20, 20, -3);
    EXPECT_EQ(area->field().scrollLine(), 3);
    EXPECT_EQ(bar->value(), 3);
    for (int i = 0; i < 10; ++i)
        harness.wheel(20, 20, 0.1);
    EXPECT_EQ(area->field().scrollLine(), 2);
    bar->userMove(1);
    EXPECT_EQ(area->field().scrollLine(), 1);
    area->setFocus();
    harness.key(key::end, {.ctrl = true});
    EXPECT_EQ(bar->value(), bar->maximum());
}

TEST(TextControlTest, ALabelShortensOrWraps)
{
    Harness harness;
    const auto label = make<Label>(u"some words that don't fit");
    label->setWidth(60);
    harness.show(label);
    EXPECT_TRUE(label->isCut());
    label->setWraps(true);
    harness.settle();
    EXPECT_FALSE(label->isCut());
    EXPECT_GT(label->lines().size(), 2u);
    EXPECT_DOUBLE_EQ(label->measuredHeight(), label->textHeight() + 4);
}

TEST(TextControlTest, ALabelKeepsItsHeightWithoutText)
{
    Harness harness;
    const auto label = make<Label>();
    label->setStyle(u"paddingLeft", 10);
    harness.show(label);
    const double height = label->measuredHeight();
    label->setText(u"Text");
    harness.settle();
    EXPECT_EQ(label->measuredHeight(), height);
    EXPECT_DOUBLE_EQ(label->measuredWidth(), measureText(u"Text", label->format()).width + 15);
}
