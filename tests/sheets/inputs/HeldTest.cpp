#include "fl/data/vs/VSAssemblyInfo.h"
#include "platform/control/window/PopUps.h"
#include "tests/sheets/inputs/Inputs.h"
#include "tests/sheets/support/Studio.h"

namespace mobile {
namespace {

Element radios(const QStringList& labels)
{
    return listInput("RadioButton", "In", {20, 20, 200, 90}, labels).addTexts({{"selectedObject", "a"}});
}

Element combo(const QStringList& labels)
{
    return listInput("ComboBox", "In", {20, 20, 200, 30}, labels).addTexts({{"selectedObject", "a"}});
}

Element number(const Word& kind, double value)
{
    return infoAt(kind, "In", {20, 20, 200, 40})
        .set({{"min", 0}, {"max", 10}, {"increment", 1}, {"value", value}})
        .addTexts({{"minValue", 0}, {"maxValue", 10}, {"incrementValue", 1}});
}

Element textToSubmit(const Word& value)
{
    return waiting(infoAt("TextInput", "In", {20, 20, 200, 30})
                       .set({{"dataType", "string"}})
                       .addTexts({{"value", value}}));
}

class HeldTest : public InputsTest
{
protected:
    void openWheel()
    {
        sheet.tap(u"In"_s);
        sheet.harness.step(500);
    }
};

}  // namespace

TEST_F(HeldTest, WhatTheUserWorksOnTakesNoInfoUntilHeHasDone)
{
    const auto pressText = [this](const QString& text) {
        const platform::Point at = sheet.harness.find(text)->localToStage({4, 4});
        sheet.harness.press(at.x, at.y);
    };
    const auto lift = [this] { sheet.harness.release(); };
    const struct
    {
        const char* what;
        Element before, after;
        std::function<void()> begin, end;
        const char* sent;
    } cases[] = {
        {"a radio button that would be another one", radios({u"A"_s, u"B"_s}),
         radios({u"A"_s, u"C"_s, u"B"_s}), [&] { pressText(u"B"_s); }, lift, "In=b"},
        {"a finger that rests on a slider", number("Slider", 2), number("Slider", 9),
         [&] {
             sheet.harness.drag({60, 88}, {120, 88});
         },
         lift, "In=5"},
        {"an open wheel", combo({u"A"_s, u"B"_s}), combo({u"A"_s, u"C"_s}), [&] { openWheel(); },
         [&] {
             sheet.harness.tapText(u"B"_s);
             sheet.harness.step(1000);
             sheet.harness.back();
         },
         "In=b"},
        {"a text that waits for a button", textToSubmit("a"), textToSubmit("b"),
         [&] {
             sheet.tap(sheet.view(u"In"_s), {8, 8});
             retype(u"new"_s);
         },
         [&] { sheet.harness.key(key::enter); }, ""},
    };
    sheet.open();
    for (const auto& c : cases) {
        sheet.run({remove("In"), add(c.before)});
        sheet.step(500);
        c.begin();
        sheet.run({refresh(c.after)});
        EXPECT_TRUE(sheet.sent(u"VSRefreshEvent"_s).empty()) << c.what;
        c.end();
        sheet.step(100);
        EXPECT_EQ(sheet.sent(u"VSRefreshEvent"_s).size(), 1u) << c.what;
        EXPECT_EQ(values(), c.sent) << c.what;
    }
}

// A refresh may begin with the grid, and bring all objects anew.
TEST_F(HeldTest, WhoTypesGoesOnWhenTheSameSheetComesAnew)
{
    const Element field = infoAt("TextInput", "In", {20, 20, 200, 30})
                              .set({{"dataType", "string"}})
                              .addTexts({{"value", "old"}});
    sheet.open({field});
    sheet.tap(sheet.view(u"In"_s), {8, 8});
    retype(u"Ring"_s);
    sheet.gridKeys = {{u"initing"_s, u"false"_s}};
    const Element grid = sheet.initGrid(QString::fromLatin1(kSheet), 0, u"Sales/Q1"_s);
    sheet.run({grid, add(field)});
    sheet.harness.type(u" twice"_s);
    sheet.harness.key(key::enter);
    EXPECT_EQ(values(), "In=Ring twice");

    // The objects may come with a later answer. A choice that is no longer among the data stays that choice.
    sheet.run({remove("In"), add(combo({u"A"_s, u"B"_s}))});
    sheet.run({grid});
    sheet.run({add(listInput("ComboBox", "In", {20, 20, 200, 30}, {u"B"_s, u"C"_s}))});
    sheet.step(500);
    EXPECT_EQ(values(), "");
}

TEST_F(HeldTest, AWheelClosesWithItsInputAndSendsNothing)
{
    sheet.open();
    for (const Element& input : {combo({u"A"_s, u"B"_s}), number("Spinner", 2)}) {
        const auto without = [&](const Word& right) {
            Element info = input;
            return refresh(info.add(element(right, {{"value", false}})));
        };
        for (const Element& answer : {without("enabled"), without("visible"), remove("In")}) {
            sheet.run({remove("In"), add(input)});
            sheet.step(500);
            openWheel();
            EXPECT_FALSE(platform::PopUps::all().empty());
            sheet.run({answer});
            EXPECT_TRUE(platform::PopUps::all().empty()) << qPrintable(sheet.harness.dump());
            EXPECT_EQ(values(), "");
        }
    }

    // An answer that is too old closes the wheel, but hides nothing.
    const Element input = combo({u"A"_s, u"B"_s});
    sheet.run({remove("In"), add(input)});
    sheet.step(500);
    sheet.hold(u"SetInputObjectValueEvent"_s);
    turnTo(u"In"_s, u"B"_s);
    sheet.harness.back();
    openWheel();
    sheet.run({refresh(Element(input).add(element("visible", {{"value", false}})))});
    EXPECT_TRUE(sheet.view(u"In"_s).isObjectVisible());
    sheet.release();
}

// The same with a mouse.
TEST(HeldOnADesktopTest, WhatTheUserWorksOnTakesNoInfoUntilHeHasDone)
{
    host::Studio studio({.kind = host::Host::Kind::viewer});
    platform::Pointer& mouse = studio.harness.stage().pointer();
    constexpr auto kMouse = platform::Pointer::Source::mouse;
    const auto placeIn = [&](double x, double y) { return studio.view(u"In"_s).localToStage({x, y}); };
    const auto press = [&](platform::Point at) {
        mouse.moveTo(at, kMouse);
        mouse.press(at, kMouse);
        studio.step(100);
    };
    const auto release = [&] {
        mouse.release(mouse.place(), kMouse);
        studio.rest();
    };
    const Element date = infoAt("TextInput", "In", {20, 20, 200, 30}).add(option("Date"));
    const struct
    {
        const char* what;
        Element before, after;
        std::function<void()> begin, end;
        const char* sent;
    } cases[] = {
        {"a radio button that would be another one", radios({u"A"_s, u"B"_s}),
         radios({u"A"_s, u"C"_s, u"B"_s}), [&] { press(studio.middleOf(u"B"_s)); }, release, "In=b"},
        {"a slider in the hand", number("Slider", 2), number("Slider", 9),
         [&] {
             press(placeIn(40, 20));
             mouse.moveTo(placeIn(100, 20), kMouse);
         },
         release, "In=5"},
        {"an open list", combo({u"A"_s, u"B"_s}), combo({u"A"_s, u"C"_s}),
         [&] { studio.click(placeIn(190, 15)); }, [&] { studio.click(u"B"_s); }, "In=b"},
        {"a typed choice, before a click on what lies below it",
         Element(combo({u"A"_s, u"B"_s})).set({{"textEditable", true}}),
         Element(combo({u"A"_s, u"C"_s})).set({{"textEditable", true}}),
         [&] {
             studio.click(placeIn(8, 8));
             studio.key('A', {.ctrl = true});
             studio.harness.type(u"B+"_s);
         },
         [&] { studio.click(placeIn(60, 45)); }, "In=B+"},
        {"an open calendar", Element(date).addTexts({{"value", "2024-03-05"}}),
         Element(date).addTexts({{"value", "2024-08-09"}}), [&] { studio.click(placeIn(190, 15)); },
         [&] {
             studio.click(u"17"_s);
             studio.click(placeIn(600, 400));
         },
         "In=2024-03-17"},
        {"a text that waits for a button", textToSubmit("a"), textToSubmit("b"),
         [&] {
             studio.click(placeIn(8, 8));
             studio.harness.type(u"new"_s);
         },
         [&] { studio.key(key::enter); }, ""},
    };
    studio.openViewsheet();
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        studio.run({remove("In"), add(c.before)});
        studio.step(500);
        studio.forgetSent();
        c.begin();
        studio.run({refresh(c.after)});
        studio.harness.save(u"held "_s + QString::fromLatin1(c.what));
        EXPECT_TRUE(studio.sent(u"VSRefreshEvent"_s).empty());
        c.end();
        studio.step(100);
        EXPECT_EQ(studio.sent(u"VSRefreshEvent"_s).size(), 1u);
        QStringList values;
        for (const Sent& event : studio.sent(u"SetInputObjectValueEvent"_s))
            values << assignment(event.xml);
        EXPECT_EQ(values.join(u' ').toStdString(), c.sent);
    }
}

// An info shows in the next frame, and a key may come before that.
TEST(HeldOnADesktopTest, WhatIsTypedBeforeAnInfoShowsStays)
{
    host::Studio studio({.kind = host::Host::Kind::viewer});
    studio.openViewsheet({number("Spinner", 3)});
    studio.click(u"In"_s);
    studio.key('A', {.ctrl = true});
    const Ref<fl::Object> info = studio.view(u"In"_s).getAssemblyInfo()->clone();
    studio.pane().refreshObject(fl::as<fl::VSAssemblyInfo>(info));
    studio.harness.key('9');
    studio.key(key::enter);
    EXPECT_EQ(assignment(studio.last(u"SetInputObjectValueEvent"_s).xml), u"In=9"_s);
}

// The value of the next field may follow from the one before, and come when that is selected already.
TEST(HeldOnADesktopTest, ASelectedValueIsTypedOverAlsoWhenALongerOneComes)
{
    host::Studio studio({.kind = host::Host::Kind::viewer});
    const auto own = [](const Word& value) {
        return listInput("ComboBox", "In", {20, 20, 200, 30}, {u"A"_s})
            .set({{"textEditable", true}})
            .addTexts({{"selectedObject", value}});
    };
    const struct
    {
        Element before, after;
    } cases[] = {{number("Spinner", 3), number("Spinner", 10)}, {own("Vale"), own("Valencia")}};
    studio.openViewsheet();
    for (const auto& c : cases) {
        studio.run({remove("In"), add(c.before)});
        studio.step(500);
        studio.click(u"In"_s);
        studio.key('A', {.ctrl = true});
        studio.run({refresh(c.after)});
        studio.harness.type(u"7"_s);
        studio.key(key::enter);
        EXPECT_EQ(assignment(studio.last(u"SetInputObjectValueEvent"_s).xml), u"In=7"_s);
    }
}

// A text, a number and a day do so, too.
TEST(HeldOnADesktopTest, WhatIsTypedAfterEnterReplacesTheValue)
{
    host::Studio studio({.kind = host::Host::Kind::viewer});
    const Element own = Element(combo({u"A"_s, u"Berg Foods"_s})).set({{"textEditable", true}});
    const struct
    {
        Element input;
        QString first;
        std::vector<int> keys;
        QString second;
        const char* sent;
    } cases[] = {
        {number("Spinner", 1), u"3"_s, {key::enter}, u"5"_s, "In=5"},
        {number("Spinner", 1), u"3"_s, {key::enter, key::up}, u"5"_s, "In=5"},
        {own, u"Bell"_s, {key::enter}, u"Mill"_s, "In=Mill"},
    };
    studio.openViewsheet();
    for (const auto& c : cases) {
        studio.run({remove("In"), add(c.input)});
        studio.step(500);
        studio.click(u"In"_s);
        studio.key('A', {.ctrl = true});
        studio.harness.type(c.first);
        for (const int key : c.keys)
            studio.key(key);
        studio.harness.type(c.second);
        studio.key(key::enter);
        EXPECT_EQ(assignment(studio.last(u"SetInputObjectValueEvent"_s).xml).toStdString(), c.sent);
    }

    // So does what is typed once the list has been opened, unless that was in the middle of typing.
    const auto pressArrow = [&] { studio.click(studio.view(u"In"_s).localToStage({190, 8})); };
    const auto pressDown = [&] { studio.key(key::down); };
    const std::pair<std::vector<std::function<void()>>, QString> ways[] = {
        {{pressArrow}, u"Vale"_s},
        {{pressArrow, [&] { studio.click(u"Berg Foods"_s); }}, u"Bell"_s},
        {{pressDown}, u"Mill"_s},
        {{pressDown, pressDown}, u"Packwell"_s},
    };
    for (const auto& [steps, typed] : ways) {
        studio.key(key::end);
        for (const auto& step : steps)
            step();
        studio.harness.type(typed);
        studio.key(key::enter);
        EXPECT_EQ(assignment(studio.last(u"SetInputObjectValueEvent"_s).xml), u"In="_s + typed);
    }
    studio.harness.type(u"Packwell"_s);
    pressArrow();
    studio.harness.type(u"s"_s);
    studio.key(key::enter);
    EXPECT_EQ(assignment(studio.last(u"SetInputObjectValueEvent"_s).xml), u"In=Packwells"_s);
}

// The list marks what may be meant, and a key that opens it takes that.
TEST(HeldOnADesktopTest, AKeyThatOpensTheListTakesWhatIsMarked)
{
    host::Studio studio({.kind = host::Host::Kind::viewer});
    const QStringList customers = {u"Anna"_s, u"Berg Foods"_s, u"Vale"_s};
    studio.openViewsheet({Element(combo(customers)).set({{"textEditable", true}})});
    studio.click(studio.view(u"In"_s).localToStage({8, 8}));
    // Who only looks at the list keeps his value.
    studio.key(key::down);
    studio.key(key::tab);
    EXPECT_TRUE(studio.sent(u"SetInputObjectValueEvent"_s).empty());

    studio.click(studio.view(u"In"_s).localToStage({8, 8}));
    // Who types on means another one.
    for (const auto& [rest, sent] :
         {std::pair(u""_s, u"In=berg foods"_s), std::pair(u"ll"_s, u"In=Bell"_s)}) {
        studio.key('A', {.ctrl = true});
        studio.harness.type(u"Be"_s);
        studio.key(key::down);
        studio.harness.type(rest);
        studio.key(key::enter);
        EXPECT_EQ(assignment(studio.last(u"SetInputObjectValueEvent"_s).xml), sent);
    }
}

}  // namespace mobile
