/*
 * Tries StyleLabel as a row that is toggled, typed into, switched and filled with several texts.
 * The rows stand on a stage 300 wide and 500 high, where simulated touches reach them by position.
 * Checks read the row's own state and the objects shown inside it. After a change of content a
 * test settles the harness before it measures, because positions and heights are compared.
 */
#include "mobile/components/StyleLabel.h"
#include "platform/control/Icon.h"
#include "platform/control/Label.h"
#include "platform/control/input/TextInput.h"
#include "platform/display/FocusManager.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace Qt::StringLiterals;
using namespace mobile;
using Part = StyleLabel::Part;

namespace {

class StyleLabelTest : public testing::Test
{
protected:
    Ref<StyleLabel> row(double y, const Text& label)
    {
        const Ref<StyleLabel> row = make<StyleLabel>(label);
        h.show(row, 0, y);
        return row;
    }
    // The x where the object showing this text ends. The text must be on the stage, as the result
    // of the search is used unchecked.
    double right(const char16_t* text)
    {
        const platform::DisplayObject& shown = *h.find(QString::fromUtf16(text));
        return shown.x() + shown.width();
    }

    platform::Harness h{300, 500};
};

}  // namespace

TEST_F(StyleLabelTest, AFingerTogglesWhereItIsLifted)
{
    // With rows at 0 and 100, a touch at y 10 meets the first and one at y 110 the second.
    const Ref<StyleLabel> first = row(0, u"First"), second = row(100, u"Second");
    int taps = 0;
    for (const Ref<StyleLabel>& each : {first, second}) {
        each->setSupportSelect(true);
        each->setToggle(true);
        each->listen(on::tap, Handler(each.get(), u"t", [&] { ++taps; }));
    }
    h.press(150, 10);
    // The row under the finger is dimmed to 0.3 until the touch ends.
    EXPECT_EQ(first->style(u"backgroundAlpha"), Value(0.3));
    // Lifted over the other row: that one toggles, the first only gets its full colour back.
    // Neither counts a tap, since press and release fell on different rows.
    h.release(150, 110);
    EXPECT_EQ(first->style(u"backgroundAlpha"), Value(1));
    EXPECT_FALSE(first->isSelected());
    EXPECT_TRUE(second->isSelected());
    EXPECT_EQ(taps, 0);
    h.tap(*second);
    EXPECT_FALSE(second->isSelected());
    EXPECT_EQ(taps, 1);

    // The system takes the touch away.
    h.press(150, 110);
    h.cancel();
    // A cancelled touch ends the dimming as a release does, but toggles nothing.
    EXPECT_FALSE(second->isSelected());
    EXPECT_EQ(second->style(u"backgroundAlpha"), Value(1));

    second->setDisable(true);
    h.press(150, 110);
    EXPECT_EQ(second->style(u"backgroundAlpha"), Value(1));
    h.release();
    EXPECT_FALSE(second->isSelected());
}

TEST_F(StyleLabelTest, ATextIsTypedClearedAndLeft)
{
    const Ref<StyleLabel> name = row(0, u"Name"), button = row(200, u"Save");
    name->setText(u"Ost");
    name->setDisplayAsPassword(true);
    // The text and the masking were set before the field existed and have to be carried over to
    // it. Masking changes the display only, so text() still gives "Ost".
    name->setComponent(Part::textInput);
    EXPECT_TRUE(name->textInput()->field().isMasked());
    EXPECT_EQ(name->text(), u"Ost");
    name->setText(u"");
    h.settle();
    // Finds the visible icon inside the row that clears the text, or null when none is shown. It
    // is searched anew at each call because it comes and goes with the text.
    const auto clear = [&] {
        return h.findWhere([&](platform::DisplayObject& object) {
            return object.isInside(name.get()) && dynamic_cast<platform::Icon*>(&object) && object.isShown();
        });
    };
    h.tap(150, 10);
    EXPECT_FALSE(clear());
    h.type(u"Nord"_s);
    h.settle();
    ASSERT_TRUE(clear());
    EXPECT_EQ(name->text(), u"Nord");
    // Measured while the icon takes up room. Once the text is cleared the icon goes and the field
    // grows.
    const double width = name->textInput()->width();

    h.step(100);
    h.tap(*clear());
    EXPECT_EQ(name->text(), u"");
    EXPECT_FALSE(clear());
    EXPECT_GT(name->textInput()->width(), width);
    EXPECT_TRUE(name->textInput()->field().hasFocus());

    h.tap(*button);
    EXPECT_FALSE(platform::FocusManager::focused());
}

TEST_F(StyleLabelTest, ASwitchAndTheRowAreOneState)
{
    const Ref<StyleLabel> match = row(0, u"Match layout");
    match->setSelected(true);
    // The switch is made after the row was selected and has to begin in that state.
    match->setComponent(Part::toggleSwitch);
    h.settle();
    EXPECT_TRUE(match->isSelected());
    h.tap(*match->component());
    EXPECT_FALSE(match->isSelected());
    // A row that is filled again with the value it began with keeps what the user has chosen.
    match->setSelected(true);
    // The last value set by code was true as well, so this call changes nothing and the user's
    // false stays. Only a different value, such as the false below, counts as new and clears the
    // way for true.
    EXPECT_FALSE(match->isSelected());
    match->setSelected(false);
    match->setSelected(true);
    EXPECT_TRUE(match->isSelected());
}

TEST_F(StyleLabelTest, TextsShareTheRow)
{
    const Ref<StyleLabel> period = row(0, u"Period");
    const double oneLine = period->height();
    period->setValue(u"Each week");
    period->setDecorator(true);
    period->setSupportSelect(true);
    period->setSelectAlignment(Selector::Side::right);
    h.settle();
    // The decorator takes the right end of the row, so the selector stays on the left although the
    // right was asked for.
    EXPECT_EQ(period->selectAlignment(), Selector::Side::left);
    EXPECT_LT(right(u"Period"), h.find(u"Each week"_s)->x());
    EXPECT_LT(right(u"Each week"), period->getDecorator()->x());

    period->setValue(u"On the last but one working day of each month in summer");
    h.settle();
    // Searched by its beginning, since the end of a text this long may not be shown.
    const auto* value = dynamic_cast<platform::Label*>(
        h.findWhere([](platform::DisplayObject& o) { return o.shownText().string().startsWith(u"On the"); }));
    EXPECT_TRUE(value->isCut());
    EXPECT_GE(value->x(), right(u"Period"));

    period->setMessage(u"Since March");
    h.settle();
    // The message needs room below the first line, so the row grows, and an empty message gives
    // back exactly the old height.
    EXPECT_GT(period->height(), oneLine);
    EXPECT_GE(h.find(u"Period"_s)->y(), 0);
    period->setMessage({});
    h.settle();
    EXPECT_EQ(period->height(), oneLine);
}
