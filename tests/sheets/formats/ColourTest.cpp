/*
 * Checks the conversion between RGB and HSB, then works the colour palette and the picker by mouse
 * and keys on a small viewsheet. The constructor leaves A selected and the palette open, so a
 * Colours test can choose at once. Choices are read from the messages sent, as decimal text;
 * widgets and painted pixels show what the user sees. Taking the texts uses them up, so a later
 * look at the messages tells only of newer ones.
 */
#include "fl/gui/designer/colour/ColorEditor.h"
#include "fl/gui/designer/colour/ColorPickerWindow.h"
#include "fl/widget/number/NumericStepper2.h"
#include "fl/widget/text/TextInput2.h"
#include "platform/store/SharedStore.h"
#include "tests/sheets/formats/Formatter.h"

namespace fl {
namespace {

TEST(ColorHSB, ThereAndBack)
{
    // HSB is kept in whole numbers, so the way back may miss the start. 0xFF0001 has a hue of
    // 359.8, rounded to 360, and returns as pure red. 0x7F336699 loses its top byte, and its
    // saturation of 66.7 becomes 67: 153 * 0.33 is 50.49, so red returns as 0x32 instead of 0x33.
    const std::tuple<std::uint32_t, ColorHSB, std::uint32_t> cases[] = {
        {0x00FF00, {120, 100, 100}, 0x00FF00}, {0xFF00FF, {300, 100, 100}, 0xFF00FF},
        {0x993300, {20, 100, 60}, 0x993300},   {0x808080, {0, 0, 50}, 0x808080},
        {0xFF0001, {360, 100, 100}, 0xFF0000}, {0x7F336699, {210, 67, 60}, 0x326699}};
    for (const auto& [rgb, hsb, back] : cases) {
        EXPECT_EQ(ColorHSB::rgb_to_hsb(rgb), hsb) << rgb;
        EXPECT_EQ(ColorHSB::hsb_to_rgb(hsb), back) << rgb;
    }
    // Brightness is not capped at 100: 101 percent of 255 rounds to 258, of which each channel
    // keeps the low byte, 2.
    EXPECT_EQ(ColorHSB::hsb_to_rgb({0, 0, 101}), 0x020202u);
}

// A red text is selected, and the palette of its colour is open.
struct Colours : testing::Test, Formatter
{
    Colours()
    {
        openViewsheet({formatted("A", 0, {.parts = Format::Ink, .ink = 0xFF0000}), formatted("B", 1)});
        select({u"A"_s});
        click(u"Font Color"_s);
    }

    ColorFieldPane& palette() { return *Ref(harness.find<ColorFieldPane>()); }
    bool isOpen() { return harness.find<ColorFieldPane>(); }
    Point swatch(int index)
    {
        // Cells stand 18 apart, eight to a row: swatch 13 is column 5 of row 1, at (102, 65).
        return palette().localToStage({12.0 + 18 * (index % 8), 47.0 + 18 * (index / 8)});
    }
    Text entry(const QString& name) { return dynamic_cast<TextInput2&>(*harness.find(name)).text(); }
    // Leaves the text unconfirmed; the test decides whether Enter, a button or a click elsewhere
    // ends the entry.
    void write(const QString& name, const QString& text)
    {
        click(name);
        key('A', {.ctrl = true});
        key(key::del);
        for (const QChar each : text)
            harness.type(each);
        rest();
    }
    QStringList takeTexts(QStringView property = u"foreground")
    {
        QStringList texts;
        for (const Element& layer : takeLayers())
            texts << layer.child(property).text;
        return texts;
    }
    Point on(const QString& canvas, Point at) { return harness.find(canvas)->localToStage(at); }
    QRgb pixel(const QString& canvas, Point at)
    {
        return harness.picture(*harness.find(canvas)).pixel(int(at.x), int(at.y)) & 0xFFFFFF;
    }
    double number(const QString& name) { return dynamic_cast<NumericStepper2&>(*harness.find(name)).value(); }
};

TEST_F(Colours, AChoiceRemembersWhatItReplaced)
{
    click(swatch(13));
    EXPECT_FALSE(isOpen());
    EXPECT_THAT(takeTexts(), ElementsAre(u"255"));
    // The store holds the red that gave way, not the new blue, and the click at (30, 18) brings it
    // back.
    EXPECT_EQ(ContextManager::getShared()->get(u"LC.fg").text(), u"16711680");

    click(u"Font Color"_s);
    click(palette().localToStage({30, 18}));
    EXPECT_THAT(takeTexts(), ElementsAre(u"16711680"));

    // The palette of the fill has paler colours. Its first cell stands for "no fill", which is not
    // remembered.
    click(u"Fill Color"_s);
    click(swatch(2));
    EXPECT_THAT(takeTexts(u"background"), ElementsAre(Word(0xEEEEEE)));
    EXPECT_TRUE(ContextManager::getShared()->get(u"LC.bg").isNone());
    click(u"Fill Color"_s);
    click(swatch(0));
    EXPECT_THAT(takeTexts(u"background"), ElementsAre(u""));
}

TEST_F(Colours, TheEntryTakesAnyNumber)
{
    // Digits are hexadecimal and the g is skipped, so 1g2 is 0x12. A minus sign counts: -F0F1 is
    // sent as -61681, and the entry then shows its low 24 bits, FF0F0F.
    const char* cases[][3] = {
        {"ff", "255", "0000FF"}, {"-F0F1", "-61681", "FF0F0F"}, {"1g2", "18", "000012"}};
    for (const auto& [typed, chosen, shown] : cases) {
        write(u"rgbInput"_s, Word(typed));
        EXPECT_THAT(sentNames(), IsEmpty());
        key(key::enter);
        EXPECT_THAT(takeTexts(), ElementsAre(Word(chosen)));
        click(u"Font Color"_s);
        EXPECT_EQ(entry(u"rgbInput"_s).string(), Word(shown));
    }
    write(u"rgbInput"_s, {});
    key(key::enter);
    EXPECT_THAT(takeTexts(), ElementsAre(u""));
}

TEST_F(Colours, KeysGoRoundTheSwatches)
{
    EXPECT_EQ(palette().activeField(), 16);
    // Five rows of eight make cells 0 to 39. Left from 0 wraps to 39, while up from 0 stays in its
    // column and lands on 32.
    const std::pair<int, int> steps[] = {{key::up, 8},  {key::up, 0},   {key::left, 39}, {key::right, 0},
                                         {key::up, 32}, {key::down, 0}, {key::right, 1}};
    for (const auto& [code, cell] : steps) {
        key(code);
        EXPECT_EQ(palette().activeField(), cell);
    }
    key(key::space);
    EXPECT_FALSE(isOpen());
    EXPECT_THAT(sentNames(), ElementsAre(u"ChangeFormatEvent"));
    EXPECT_THAT(takeTexts(), ElementsAre(u"0"));

    click(u"Font Color"_s);
    key(key::escape);
    EXPECT_FALSE(isOpen());
    EXPECT_THAT(sentNames(), IsEmpty());
}

TEST_F(Colours, APressOnAnotherObjectColoursTheOneThatWasSelected)
{
    write(u"rgbInput"_s, u"ff"_s);
    click(u"B"_s);
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(valuesOf(u"ChangeFormatEvent"_s, {"names"}), "A");
    EXPECT_THAT(takeTexts(), ElementsAre(u"255"));

    // Who has only looked has chosen nothing.
    select({u"A"_s, u"B"_s});
    click(u"Font Color"_s);
    ASSERT_TRUE(isOpen());
    click(u"A"_s);
    EXPECT_THAT(sentNames(), IsEmpty());

    // The object has no fill, so the field is empty, which is no colour to choose.
    click(u"Fill Color"_s);
    click(u"A"_s);
    EXPECT_THAT(sentNames(), IsEmpty());
}

TEST_F(Colours, ThePickerGivesItsColourOnlyWithOK)
{
    // Both ends drop the picker's colour but leave the palette open, so the next round can click
    // Color Picker straight away and finds FF0000 again.
    const std::function<void()> ends[] = {[&] { click(u"Cancel"_s); }, [&] { key(key::escape); }};
    for (const auto& end : ends) {
        click(u"Color Picker"_s);
        ASSERT_TRUE(palette().open());
        EXPECT_EQ(entry(u"hexrgb"_s), u"FF0000");
        write(u"hexrgb"_s, u"12g4"_s);
        EXPECT_EQ(entry(u"hexrgb"_s), u"124");
        EXPECT_EQ(number(u"tx_b"_s), 0x24);
        end();
        ASSERT_TRUE(isOpen());
        EXPECT_FALSE(palette().open());
        EXPECT_THAT(sentNames(), IsEmpty());
    }

    click(u"Color Picker"_s);
    write(u"hexrgb"_s, u"336699"_s);
    key(key::enter);
    EXPECT_FALSE(isOpen());
    EXPECT_THAT(takeTexts(), ElementsAre(Word(0x336699)));
}

TEST_F(Colours, ThePickersFieldAndBarSpanTheChosenModel)
{
    const QString field = u"ccc"_s, bar = u"ccb"_s;
    click(u"Color Picker"_s);
    // Red lies on the bar at first; in the field, blue grows to the right and green upwards. At
    // (16, 32) blue is 16 and green 255 - 32 = 223, or 0xDF.
    EXPECT_EQ(pixel(field, {16, 32}), 0xFFDF10u);
    EXPECT_EQ(pixel(bar, {5, 200}), 0x370000u);
    // A drag past the edge stops there, so x 400 counts as 255. Green ends at 255 - 55 = 200 and
    // red at 255 - 239 = 16, which makes 10C8FF.
    drag(on(field, {100, 100}), on(field, {400, 55}));
    drag(on(bar, {5, 5}), on(bar, {90, 239}));
    EXPECT_EQ(entry(u"hexrgb"_s), u"10C8FF");
    EXPECT_EQ(pixel(field, {16, 32}), 0x10DF10u);

    write(u"hexrgb"_s, u"FF0000"_s);
    click(u"rb_H"_s);
    EXPECT_EQ(harness.find(u"ccm"_s)->x(), 263);
    EXPECT_EQ(harness.find(u"ccm"_s)->y(), 8);
    // The bar now holds the hue, which falls towards the bottom: 360 * (255 - 170) / 255 is 120.
    drag(on(bar, {5, 170}), on(bar, {5, 170}));
    EXPECT_EQ(number(u"tx_H"_s), 120);
    EXPECT_EQ(pixel(field, {255, 0}), 0x00FF00u);

    write(u"tx_B"_s, u"50"_s);
    key(key::tab);
    harness.save(u"formats-picker"_s);
    EXPECT_EQ(entry(u"hexrgb"_s), u"008000");
    // A value that is still being typed counts, too.
    write(u"tx_r"_s, u"17"_s);
    click(u"OK"_s);
    EXPECT_THAT(takeTexts(), ElementsAre(Word(0x118000)));
}

}  // namespace
}  // namespace fl
