#include "fl/ZandleConstants.h"
#include "fl/util/ZandleFont.h"
#include "fl/widget/keys/MnemonicTextArea.h"
#include "fl/widget/number/NumericStepper2.h"
#include "fl/widget/text/FontViewer.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/text/UITextField2.h"
#include "platform/display/Surface.h"
#include "tests/fl/widget/ControlWindow.h"

using namespace fl;

namespace on = platform::on;
namespace key = platform::key;

using TextsTest = ControlTest;

TEST_F(TextsTest, ALabelShowsItsLetterAndDoesNotAnswerToIt)
{
    const Ref<Label2> label = place(make<Label2>(), 0, 0);
    label->setText(u"Name");
    EXPECT_EQ(label->text(), u"Name");
    const std::pair<Text, Text> cases[] = {
        {u"a", u"Name"}, {u"x", u"Name(X)"}, {u" ", u"Name"}, {u"ab", u"Name(AB)"}};
    for (const auto& [letter, shown] : cases) {
        label->setMnemonic(letter);
        EXPECT_EQ(label->text(), shown);
    }
    label->setMnemonic(u"a");
    label->setMnemonicUnderlined(false);
    EXPECT_EQ(label->text(), u"Name(A)");
    label->setText({});
    EXPECT_EQ(label->text(), u"");

    label->setText(u"Name");
    label->setCanFocus(true);
    window->setFocus();
    harness.key('A');
    EXPECT_FALSE(label->hasFocus());
}

TEST_F(TextsTest, ALineRunsThroughTheText)
{
    const Ref<Label2> label = make<Label2>();
    label->setWidth(200);
    label->setStyle(u"textAlign", u"right");
    label->setStyle(u"strikeThrough", ZandleConstants::THIN_LINE);
    place(label, 0, 0);
    EXPECT_TRUE(label->surface().isEmpty());
    label->setText(u"Gone");
    harness.settle();
    const platform::Rect line = label->surface().bounds();
    EXPECT_NEAR(line.right(), 198, 1);
    EXPECT_NEAR(line.width, label->textWidth(), 1.5);
    EXPECT_NEAR(line.y, label->height() / 2 + 1.5, 1.5);
}

TEST_F(TextsTest, ATextFieldTakesTextAtItsCaret)
{
    const Ref<UITextField2> field = make<UITextField2>();
    field->setEditable(true);
    field->setText(u"ab");
    field->setMnemonic(u"f");
    place(field, 0, 0);
    field->insertText(u"d");
    EXPECT_TRUE(field->hasFocus());
    field->select(2, 2);
    field->insertText(u"c");
    EXPECT_EQ(field->text(), u"abcd");
    EXPECT_EQ(field->caret(), 3);
    // Text is also inserted where the user left the field for the button that inserts.
    window->setFocus();
    field->insertText(u"-");
    EXPECT_EQ(field->text(), u"abc-d");

    window->setFocus();
    harness.key('F');
    EXPECT_EQ(field->selectedText(), field->text());
}

TEST_F(TextsTest, AFontShowsWithItsLine)
{
    const Ref<FontViewer> viewer = make<FontViewer>();
    viewer->setText(u"Sample");
    viewer->setExplicitSize(200, 50);
    viewer->setFont(ZandleFont(u"SansSerif", 20, ZandleFont::BOLD));
    place(viewer, 0, 0);
    auto* label = harness.find<Label2>();
    EXPECT_TRUE(label->surface().isEmpty());
    EXPECT_NEAR(label->x() + label->width() / 2, 100, 0.5);
    EXPECT_TRUE(*label->format().bold);

    // This line has no style of its own.
    viewer->setFont(ZandleFont(u"SansSerif", 20, ZandleFont::STRIKETHROUGH));
    harness.settle();
    EXPECT_EQ(label->surface().bounds().height, 1);
    EXPECT_NEAR(label->y() + label->surface().bounds().y, 24.5, 1);
}

TEST_F(TextsTest, AStepperRefusesWhatBeginsWithALetter)
{
    const Ref<NumericStepper2> stepper = make<NumericStepper2>();
    stepper->setMaximum(100);
    stepper->setTriggerPostEvent(true);
    place(stepper, 0, 0);
    note(*stepper, on::change, u'c');
    stepper->setFocus();
    stepper->actionPerformed();
    for (const char* text : {"a", "x1", "Z", "5", "1"})
        harness.type(QString::fromLatin1(text));
    harness.key(key::enter);
    EXPECT_EQ(stepper->value(), 51);
    EXPECT_EQ(logged(), u"c");

    // One change is told for the step, and one when the finger leaves, wherever that is.
    harness.press(stepper->width() - 5, 10);
    EXPECT_EQ(logged(), u"c");
    harness.release(stepper->width() + 300, 10);
    EXPECT_EQ(logged(), u"c");
    EXPECT_EQ(stepper->value(), 52);
}

TEST_F(TextsTest, KeysStayInATextAreaAndItsLetterIsLeftToOthers)
{
    const Ref<MnemonicTextArea> area = make<MnemonicTextArea>();
    area->setText(u"two\rlines");
    area->setMnemonic(u"t");
    place(area, 0, 0);
    for (const Name type : {on::keyDown, on::keyUp})
        note(*window, type, u'w');
    window->setFocus();
    harness.key('T');
    EXPECT_FALSE(area->hasFocus());
    area->actionPerformed();
    EXPECT_EQ(area->field().selectedText(), area->text());
    logged();
    harness.key(key::escape);
    EXPECT_EQ(logged(), u"");
    area->setEnabled(false);
    EXPECT_FALSE(area->hasFocus());
}
