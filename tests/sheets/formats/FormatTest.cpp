/*
 * Works the formatting tools of the viewsheet designer as a user would, and checks the messages
 * that go out, the state that the tools show and the objects after the answer. Most tests lay out
 * objects with given formats through start(), make a change by click or key, and read the formats
 * sent with take() or takeLayers(). Answers of the server are scripted with on(), fail(), hold()
 * and lose(), which are set before the message in question goes out. Tests about undo also have
 * the answers report undo points, since the designer learns from them whether there is a step to
 * take back.
 */
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/designer/format/BorderSelection.h"
#include "fl/gui/designer/format/FontActions.h"
#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/menu/VSMenu.h"
#include "platform/control/Cursors.h"
#include "platform/store/SharedStore.h"
#include "tests/sheets/formats/Formatter.h"

namespace fl {
namespace {

using platform::Cursors;
using testing::Each;

// A format carries its font as the text of ZandleFont, such as Arial-BOLD-10, so the tests can
// compare fonts as plain strings.
Format font(const ZandleFont& font)
{
    return {.parts = Format::Font, .font = font.toString().string()};
}

struct Formats : testing::Test, Formatter
{
    Formats() { openViewsheet({formatted("A", 0), formatted("B", 1), formatted("C", 2)}); }
    // The font list is held by ContextManager and not by the fixture. Without this, the fonts set
    // in RecentFontsStandAboveTheOthers would reach later tests.
    ~Formats() override { ContextManager::setFonts({}); }

    // Leaves the size unconfirmed: the caller presses Enter, or goes on into the list with Down.
    void typeSize(const QString& size)
    {
        click(middleOf(u"Font Size"_s) - Point{10, 0});
        key('A', {.ctrl = true});
        key(key::del);
        harness.type(size);
        rest();
    }
    ComboBox2& box(const Text& label) { return dynamic_cast<ComboBox2&>(*action(label).getComponent()); }
};

TEST_F(Formats, AStyleStartsFromTheFirstFontAndIsOneStepToUndo)
{
    start({formatted("A", 0, font(ZandleFont(u"Verdana", 14))),
           formatted("B", 1, font(ZandleFont(u"Arial", 10)))},
          {u"A"_s, u"B"_s, u"C"_s});
    click(u"Italic"_s);
    const std::vector<Sent> changes = sent();
    ASSERT_EQ(changes.size(), 3u);
    EXPECT_NE(changes[0].text("lockID"), u"");
    // The three messages share the lock ID of the first, and only the last is undoable, which
    // makes them one step to undo. All of them carry the font of A, Verdana 14, so B loses its
    // Arial 10.
    for (std::size_t i = 0; i < 3; ++i)
        EXPECT_TRUE(says(changes[i], {{"undoable", i == 2}, {"lockID", changes[0].text("lockID")}}));
    EXPECT_THAT(take(&Format::font), Each(font(ZandleFont(u"Verdana", 14, ZandleFont::ITALIC)).font));
    EXPECT_TRUE(action(u"Italic").isSelected());
    EXPECT_FALSE(action(u"Bold").isSelected());
}

TEST_F(Formats, TheToolsAreLiveOnlyWhileSomethingIsSelected)
{
    const auto isLive = [&] { return action(u"Bold").getComponent()->isEnabled(); };
    EXPECT_FALSE(isLive());
    click(u"A"_s);
    EXPECT_TRUE(isLive());
    click(inCell(12, 30));
    EXPECT_FALSE(isLive());
}

TEST_F(Formats, TheScaleOfTheSheetStaysOutOfTheFont)
{
    // The last argument shows A at scale 2. The box must still say 10 and not 20, and the fonts
    // sent must keep that size, or every change would make the text grow.
    start({formatted("A", 0, font(ZandleFont(u"Arial", 10)), 2)}, {u"A"_s});
    EXPECT_EQ(box(u"Font Size").text(), u"10");
    key('B', {.ctrl = true});
    key('B', {.ctrl = true});
    EXPECT_THAT(take(&Format::font), ElementsAre(u"Arial-BOLD-10", u"Arial-PLAIN-10"));
}

TEST_F(Formats, AnUnderlineThatWasNoneBecomesAThinLine)
{
    // Each case holds the style, the underline before and the underline after. The click flips
    // just the UNDERLINE bit of the style. An underline of 0 becomes 4097 even when the click
    // takes the underline off, while -1 is left as it is.
    const int cases[][3] = {{ZandleFont::STRIKETHROUGH, 0, 4097},
                            {ZandleFont::UNDERLINE, 0, 4097},
                            {ZandleFont::STRIKETHROUGH, -1, -1}};
    for (const auto& [style, before, after] : cases) {
        start({formatted("A", 0, font(ZandleFont(u"Arial", 10, style, before)))}, {u"A"_s});
        click(u"Underline"_s);
        const ZandleFont now = *view(u"A"_s).getAssemblyInfo()->getFormat()->getFont();
        EXPECT_EQ(now.getStyle(), style ^ ZandleFont::UNDERLINE);
        EXPECT_EQ(now.getUnderlineStyle(), after);
    }
}

TEST_F(Formats, ASizeIsAppliedOnceByEnterOrByAChoice)
{
    DialogRecorder dialogs;
    select({u"A"_s});
    // Each case holds the typed text, the size sent and the number of alerts. Both 0 and 2000
    // raise an alert and become 11, but an empty box becomes 11 without one. The x in 1x8 is
    // skipped, which gives 18, whereas 12,5 loses what follows the comma.
    const std::tuple<QString, QString, std::size_t> cases[] = {
        {u"16"_s, u"16"_s, 0},  {u"0"_s, u"11"_s, 1},    {u"1638"_s, u"1638"_s, 0}, {u"2000"_s, u"11"_s, 1},
        {u"1x8"_s, u"18"_s, 0}, {u"12,5"_s, u"12"_s, 0}, {u""_s, u"11"_s, 0}};
    for (const auto& [typed, size, alerts] : cases) {
        SCOPED_TRACE(qPrintable(typed));
        typeSize(typed);
        EXPECT_THAT(sentNames(), IsEmpty());
        key(key::enter);
        EXPECT_THAT(take(&Format::font), ElementsAre(u"SansSerif-PLAIN-"_s + size));
        EXPECT_EQ(std::exchange(dialogs.said, {}).size(), alerts);
        EXPECT_FALSE(box(u"Font Size").isOpen());
    }

    typeSize(u"12"_s);
    // The first Down opens the list at the typed 12, and the second moves on to 14.
    key(key::down);
    harness.save(u"formats-sizes"_s);
    key(key::down);
    key(key::enter);
    EXPECT_THAT(take(&Format::font), ElementsAre(u"SansSerif-PLAIN-14"));
    click(middleOf(u"Font Size"_s) - Point{10, 0});
    key(key::down);
    click(u"24"_s);
    EXPECT_THAT(take(&Format::font), ElementsAre(u"SansSerif-PLAIN-24"));
}

TEST_F(Formats, ASizeIsWrittenOverTheOldOneAndTheNextKeysAreForTheSheet)
{
    start({formatted("A", 0, font(ZandleFont(u"Arial", 14)))}, {u"A"_s});
    click(middleOf(u"Font Size"_s) - Point{10, 0});
    // There is no Ctrl+A here, unlike in typeSize(): the click alone must have selected the old
    // 14, or the new digits would be added to it.
    harness.type(u"24"_s);
    key(key::enter);
    EXPECT_THAT(take(&Format::font), ElementsAre(u"Arial-PLAIN-24"));
    // The server takes the size back, as after an undo.
    run({refresh(formatted("A", 0, font(ZandleFont(u"Arial", 14))))});
    rest();
    EXPECT_EQ(box(u"Font Size").text(), u"14");
    // Delete removes the object only if the size box has let go of the keys; otherwise it would
    // merely edit the text.
    key(key::del);
    EXPECT_EQ(sent().back().name(), u"RemoveVSAssemblyEvent"_s);

    // A choice by mouse gives the keys back, too.
    select({u"B"_s});
    // Point 1 of 2 being current means that there is a step to undo, so Ctrl+Z has something to
    // send. The command removes an object that does not exist and so changes nothing on the sheet.
    on(u"ChangeFormatEvent"_s, [](const Sent&, sample::Answer& answer) {
        answer.add(mobile::script::remove("Nothing"));
        answer.setTexts({{u"point.count"_s, u"2"_s}, {u"point.current"_s, u"1"_s}});
    });
    click(middleOf(u"Font Size"_s) - Point{10, 0});
    key(key::down);
    click(u"24"_s);
    EXPECT_THAT(take(&Format::font), ElementsAre(u"SansSerif-PLAIN-24"));
    key('Z', {.ctrl = true});
    EXPECT_EQ(sentNames(), QStringList(u"VSUndoEvent"_s));

    select({u"B"_s});
    click(u"Font Color"_s);
    click(middleOf(u"rgbInput"_s) + Point{-60, 60});
    EXPECT_EQ(sentNames(), QStringList(u"ChangeFormatEvent"_s));
    key(key::del);
    EXPECT_EQ(sent().back().name(), u"RemoveVSAssemblyEvent"_s);
}

TEST_F(Formats, AButtonAndAFrameGoBackWithWhatTheServerRefuses)
{
    DialogRecorder dialogs;
    // After a refusal the sheet gets A back through this answer, which holds the object as it was
    // before the change.
    on(u"VSRefreshEvent"_s,
       [](const Sent&, sample::Answer& answer) { answer.add(refresh(formatted("A", 0))); });
    for (const QString& event : {u"ChangeFormatEvent"_s, u"EditPropertyOverEvent"_s})
        fail(event);
    // Measured from the corner of the object, so it tells whether the frame still fits the object,
    // not whether both have moved together. That is why place is compared as well.
    const auto frame = [&] {
        const Ref<ResizeBox> box = view(u"A"_s).getResizeBox();
        return box->localToStage({}) - view(u"A"_s).localToStage({});
    };
    select({u"A"_s});
    const Point before = frame(), place = view(u"A"_s).localToStage({});

    click(u"Italic"_s);
    rest();
    EXPECT_EQ(dialogs.said.size(), 1u);
    EXPECT_FALSE(action(u"Italic").isSelected());

    const Point edge = view(u"A"_s).localToStage({24, 0});
    drag(edge, edge + Point{70, 36});
    rest();
    EXPECT_EQ(dialogs.said.size(), 2u);
    EXPECT_EQ(view(u"A"_s).localToStage({}), place);
    EXPECT_EQ(frame(), before);
    harness.save(u"formats-refused"_s);
}

TEST_F(Formats, AnEditWaitsUntilAnUndoHasShownWhatItBrings)
{
    const auto answerWith = [&](const QString& event, int point, const Commands& commands) {
        // Captured by value, because the handler runs after answerWith() has returned, when the
        // list of commands passed to it is gone.
        on(event, [=](const Sent&, sample::Answer& answer) {
            for (const Element& command : commands)
                answer.add(command);
            answer.setTexts({{u"point.count"_s, u"2"_s}, {u"point.current"_s, Word(point)}});
        });
    };
    answerWith(u"ChangeFormatEvent"_s, 1, {mobile::script::remove("Nothing")});
    answerWith(u"VSUndoEvent"_s, 0, {refresh(formatted("A", 0, font(ZandleFont(u"Arial", 10))))});
    select({u"A"_s});
    click(u"Bold"_s);
    hold(u"VSUndoEvent"_s);
    key('Z', {.ctrl = true});
    forgetSent();

    const Point edge = view(u"A"_s).localToStage({24, 0});
    // The undo has been sent but not answered. The two style changes made now are kept for later,
    // while the drag and the right click come to nothing.
    key('I', {.ctrl = true});
    drag(edge, edge + Point{70, 36});
    click(u"Underline"_s);
    rightClick(edge + Point{0, 10});
    EXPECT_FALSE(harness.find<VSMenu>());
    EXPECT_THAT(sentNames(), IsEmpty());

    release();
    rest();
    EXPECT_THAT(sentNames(), ElementsAre(u"ChangeFormatEvent", u"ChangeFormatEvent"));
    // Both changes start from the Arial 10 that the undo brought, not from the bold font before
    // it, and the second builds on the first. The drag is not made up for, as no message for it
    // follows.
    EXPECT_THAT(take(&Format::font), ElementsAre(u"Arial-ITALIC-10", u"Arial-ITALICUNDERLINE-10-4097-0"));
    rightClick(edge + Point{0, 10});
    EXPECT_TRUE(harness.find<VSMenu>());
}

// However an undo ends, and whatever else comes to the front meanwhile, the sheet can be edited after it.
TEST_F(Formats, NoUndoLeavesASheetOutOfReach)
{
    const Ref<AssetEntry> first = analyzer().getCurrentContext()->getEntry();
    openViewsheet({formatted("D", 0)}, u"Sales/Q2"_s);
    const Ref<AssetEntry> second = analyzer().getCurrentContext()->getEntry();
    const auto toFront = [&](const Ref<AssetEntry>& sheet) {
        analyzer().setCurrentSheet(sheet);
        rest();
    };
    // An object is within reach if a shortcut changes it and a right click opens its menu. The
    // click on an empty cell leaves it again, so that the next case starts afresh.
    const auto expectReach = [&](const QString& object) {
        select({object});
        key('I', {.ctrl = true});
        EXPECT_THAT(sentNames(), testing::Contains(u"ChangeFormatEvent"));
        rightClick(middleOf(object));
        EXPECT_TRUE(harness.find<VSMenu>());
        click(inCell(12, 30));
    };
    const auto press = [&](const QString& button) {
        step(500);
        click(button);
    };
    // These lambdas hide the fixture's methods of the same name, so this-> is needed: without it
    // each would name itself inside its own initializer, which does not compile.
    const auto hold = [&] { this->hold(u"VSUndoEvent"_s); };
    const auto lose = [&] { this->lose(u"VSUndoEvent"_s); };
    struct Case
    {
        const char* what;
        // The first decides the fate of the undo before Ctrl+Z sends it, the second plays what
        // happens while it is under way.
        std::function<void()> before, after;
    };
    const Case cases[] = {
        {"it is answered", hold, [&] { release(); }},
        {"it is refused", [&] { fail(u"VSUndoEvent"_s); }, [&] { press(u"OK"_s); }},
        {"it is lost and given up", lose, [&] { press(u"No"_s); }},
        {"it is lost and sent again", lose, [&] { press(u"Yes"_s); }},
        {"another sheet is in front for a while", hold,
         [&] {
             toFront(second);
             expectReach(u"D"_s);
             toFront(first);
             release();
         }},
        {"another sheet is in front when it ends", hold,
         [&] {
             toFront(second);
             release();
             toFront(first);
         }},
        {"it is lost, and nobody asks",
         [&] {
             // The setting lives outside the fixture. It stays false for the case below as well,
             // until it is cleared after the loop.
             ContextManager::put(u"composer.comm.error", Text(u"false"));
             lose();
         },
         [] {}},
        // From here on, only the other sheet is open.
        {"its sheet is closed", hold,
         [&] {
             designer().closeTab();
             rest();
             release();
             press(u"No"_s);
         }},
    };
    int point = 0;
    on(u"ChangeFormatEvent"_s, [&point](const Sent&, sample::Answer& answer) {
        answer.add(mobile::script::remove("Nothing"));
        // Each change becomes the newest point: the first answer says count 2 and current 1, the
        // next 3 and 2. So every case has a step to undo, whatever the cases before it did.
        ++point;
        answer.setTexts(
            {{u"point.count"_s, QString::number(point + 1)}, {u"point.current"_s, QString::number(point)}});
    });
    toFront(first);
    for (const auto& [what, before, after] : cases) {
        SCOPED_TRACE(what);
        // Replaces what the last case set for the undo, such as a refusal, which would otherwise
        // apply to this one too.
        answer(u"VSUndoEvent"_s, {});
        select({u"A"_s});
        click(u"Bold"_s);
        before();
        key('Z', {.ctrl = true});
        after();
        rest();
        // Once the first sheet is closed, a single tab is left, and its object is D.
        expectReach(tabTitles().size() > 1 ? u"A"_s : u"D"_s);
    }
    ContextManager::put(u"composer.comm.error", {});
}

TEST_F(Formats, RecentFontsStandAboveTheOthers)
{
    ContextManager::setFonts(listOf<Text>({u"Arial", u"Tahoma", u"Times", u"Verdana"}));
    const auto names = [&] {
        QStringList all;
        for (const Value& item : *box(u"Font").items())
            all << item.text().string();
        // The bar marks the place where the recent fonts end and the full list begins.
        all.insert(dynamic_cast<FontAction&>(action(u"Font")).fontListIndex(), u"|"_s);
        return all.join(u' ');
    };
    select({u"A"_s});
    for (const QString& name : {u"Verdana"_s, u"Tahoma"_s}) {
        click(u"Font"_s);
        click(name);
        EXPECT_THAT(take(&Format::font), ElementsAre(name + u"-PLAIN-14"_s));
    }
    EXPECT_EQ(ContextManager::getShared()->get(u"lastFn").text(), u"Tahoma;Verdana");

    start({formatted("A", 0, font(ZandleFont(u"Times", 10)))}, {u"A"_s});
    // The font in use comes first, then the recent ones, latest first. Tahoma and Verdana are
    // missing below the bar because they are recent, but Times was never chosen from the list and
    // stays there, too. Further down, Verdana is both in use and recent, and stands above the bar
    // only once.
    EXPECT_EQ(names(), u"Times Tahoma Verdana | Arial Times");
    click(u"Font"_s);
    harness.save(u"formats-fonts"_s);
    key(key::escape);
    start({formatted("A", 0, font(ZandleFont(u"Verdana", 10)))}, {u"A"_s});
    EXPECT_EQ(names(), u"Verdana Tahoma | Arial Times");
}

TEST_F(Formats, NumberButtons)
{
    // Formats are written as their kind without "Format", and the pattern.
    const struct
    {
        const char* before;
        const char* button;
        // The formats sent, in order, parted by semicolons. An empty text is one format that
        // clears the old one, while nullptr means that nothing is sent. So "#,##0.00; " stands for
        // two: the pattern without its kind, then an empty format.
        const char* reported;
    } cases[] = {{"", "Currency Style", "Currency"},
                 {"", "Comma Style", "Decimal; Decimal #,##0"},
                 {"", "Increase Decimal", "Decimal ###0.0"},
                 {"", "Decrease Decimal", nullptr},
                 {"Currency", "Currency Style", ""},
                 {"Currency", "Increase Decimal", "Decimal ¤#.000"},
                 {"Currency", "Decrease Decimal", "Decimal; Decimal ¤#.0"},
                 {"Percent", "Increase Decimal", "Decimal 0.0%"},
                 {"Percent", "Decrease Decimal", nullptr},
                 {"Decimal", "Decrease Decimal", "Decimal ###0.0"},
                 {"Decimal null", "Increase Decimal", "Decimal ###0.0"},
                 {"Decimal ###0.00", "Percent Style", "Percent"},
                 {"Decimal ###0.00", "Comma Style", "Decimal ###0.00; Decimal #,##0.00"},
                 {"Decimal #,##0.00", "Comma Style", "#,##0.00; "},
                 {"Decimal #,##0", "Increase Decimal", "Decimal #,##0.0"},
                 {"Decimal #,##0", "Decrease Decimal", nullptr},
                 {"Decimal 0%", "Increase Decimal", "Decimal 0.0%"},
                 {"Decimal 0.0%", "Increase Decimal", "Decimal 0.00%"},
                 {"Decimal 0.0%", "Decrease Decimal", "Decimal 0%"},
                 {"Decimal 0.0", "Decrease Decimal", "Decimal 0"},
                 {"Decimal .00", "Decrease Decimal", nullptr},
                 {"Date MM/dd", "Increase Decimal", "Decimal ###0.0"}};
    for (const auto& [before, button, reported] : cases) {
        SCOPED_TRACE(std::string(before) + ": " + button);
        const QString kind = Word(before).section(u' ', 0, 0);
        // An empty kind must stay empty, as the suffix alone would make it a kind called Format.
        // The pattern is all that follows the first space.
        start({formatted("A", 0,
                         {.parts = Format::Number,
                          .kind = kind.isEmpty() ? kind : kind + u"Format"_s,
                          .pattern = Word(before).section(u' ', 1)})},
              {u"A"_s});
        click(Word(button));
        QStringList reports;
        for (const Element& layer : takeLayers()) {
            Format format = Format::read(layer);
            reports << (format.kind.remove(u"Format"_s) + u' ' + format.pattern).trimmed();
        }
        EXPECT_EQ(reports, reported ? Word(reported).split(u"; "_s) : QStringList());
    }
}

TEST_F(Formats, AlignmentKeepsTheVerticalOne)
{
    const auto aligned = [](const char* name, int column, int bits) {
        return formatted(name, column, {.parts = Format::Align, .align = bits});
    };
    // The bits 1, 2 and 4 are left, centre and right; 8 and 16 are vertical. So 9 becomes 8 + 2, a
    // second press on Center leaves just the 8, and 18 becomes 16 + 4. The 128 in 129 is not kept,
    // which leaves 4.
    const std::tuple<int, QString, int> cases[] = {
        {9, u"Center"_s, 10}, {10, u"Center"_s, 8}, {18, u"Align Right"_s, 20}, {129, u"Align Right"_s, 4}};
    for (const auto& [before, button, after] : cases) {
        start({aligned("A", 0, before)}, {u"A"_s});
        click(button);
        EXPECT_THAT(take(&Format::align), ElementsAre(after)) << before;
    }

    // Objects that differ light neither button, and both get a plain 2: the 8 of A and the 32 of B
    // do not survive a change to several objects at once.
    start({aligned("A", 0, 9), aligned("B", 1, 34)}, {u"A"_s, u"B"_s});
    EXPECT_FALSE(action(u"Align Left").isSelected() || action(u"Center").isSelected());
    click(u"Center"_s);
    EXPECT_THAT(take(&Format::align), ElementsAre(2, 2));
    // The buttons show the alignment that the server reports.
    start({aligned("A", 0, 2)}, {u"A"_s});
    click(u"Align Left"_s);
    run({refresh(aligned("A", 0, 1))});
    rest();
    EXPECT_TRUE(action(u"Align Left").isSelected());
    EXPECT_FALSE(action(u"Center").isSelected());
}

TEST_F(Formats, BordersGoOnAndOffSideBySide)
{
    using Lines = std::array<int, 4>;
    constexpr int kThin = sample::kThinLine;
    // The two backgrounds differ so that the Default step at the end can show that each object
    // keeps its own.
    start({formatted("A", 0, {.parts = Format::Ground, .ground = 1}),
           formatted("B", 1, {.parts = Format::Ground, .ground = 2})},
          {u"A"_s, u"B"_s});
    // Each step starts from the lines that the last one left. The second number is the left line
    // and the third the bottom one: Left Border after All Border takes only the left line away,
    // and the second Bottom Border switches off what the first switched on.
    const std::tuple<QString, Lines, Name> steps[] = {
        {u"All Border"_s, {kThin, kThin, kThin, kThin}, u"borderAllIcon"},
        {u"Left Border"_s, {kThin, 0, kThin, kThin}, u"borderTopIcon"},
        {u"No Border"_s, {}, u"borderNoneIcon"},
        {u"Bottom Border"_s, {0, 0, kThin, 0}, u"borderBottomIcon"},
        {u"Bottom Border"_s, {}, u"borderNoneIcon"}};
    for (const auto& [choice, lines, icon] : steps) {
        SCOPED_TRACE(qPrintable(choice));
        key('D', {.ctrl = true});
        click(choice);
        EXPECT_THAT(take(&Format::lines), ElementsAre(lines, lines));
        EXPECT_EQ(harness.find<BorderSelection>()->statusIcon(), icon);
        EXPECT_EQ(harness.find<BorderPane>(), nullptr);
    }

    click(u"Borders"_s);
    click(u"Borders"_s);
    EXPECT_EQ(harness.find<BorderPane>(), nullptr);
    click(u"Borders"_s);
    click(u"Default"_s);
    const std::vector<Element> layers = takeLayers();
    ASSERT_EQ(layers.size(), 2u);
    for (const int i : {0, 1}) {
        // An empty name stands for a child that is not there: the default is sent by leaving the
        // borders out.
        EXPECT_EQ(layers[i].child(u"borderValue").name, u"");
        EXPECT_EQ(Format::read(layers[i]).ground, i + 1);
    }
}

TEST_F(Formats, WhatEachKindOfObjectTakes)
{
    const Text labels[] = {u"Bold",       u"Center",  u"Comma Style",   u"Font Color",
                           u"Fill Color", u"Borders", u"Format Painter"};
    const auto enabled = [&] {
        // One letter for each label, in their order: x--xxxx for a chart means that Center and
        // Comma Style are off.
        std::string flags;
        for (const Text& label : labels)
            flags += action(label).getComponent()->isEnabled() ? 'x' : '-';
        return flags;
    };
    EXPECT_EQ(enabled(), "-------");
    const std::pair<Word, std::string> cases[] = {{"Text", "xxxxxxx"},      {"Chart", "x--xxxx"},
                                                  {"Image", "-xx-xxx"},     {"Rectangle", "---xx-x"},
                                                  {"TextInput", "xx-xxxx"}, {"GroupContainer", "----xxx"}};
    for (const auto& [kind, flags] : cases) {
        run({add(withLook(infoAt(kind, "It", {70, 300, 140, 72}), {}))});
        view(u"It"_s).setSelected(true);
        rest();
        EXPECT_EQ(enabled(), flags) << qPrintable(kind);
        run({mobile::script::remove("It")});
    }
}

TEST_F(Formats, ThePainterGivesOneFormatToAllThatIsClicked)
{
    start({formatted("A", 0, {.parts = Format::Ink, .ink = 0xFF0000})}, {u"A"_s});
    click(u"Format Painter"_s);
    click(u"B"_s);
    click(u"C"_s);
    // This tells of the last message, the one for C; the two inks below show that B was painted as
    // well.
    EXPECT_EQ(valuesOf(u"ChangeFormatEvent"_s, {"names"}), "C");
    EXPECT_THAT(take(&Format::ink), ElementsAre(0xFF0000, 0xFF0000));
    EXPECT_EQ(Cursors::look().picture, u":/icons/format-painter.svg");
    EXPECT_EQ(Cursors::look().image(2).size(), QSize(40, 40));

    // A second click on the tool puts the painter away and ends the selection, so the click on B
    // is an ordinary one and sends nothing.
    click(u"Format Painter"_s);
    EXPECT_EQ(Cursors::current(), 0);
    EXPECT_THAT(pane().getSelectedViews(), IsEmpty());
    EXPECT_THAT(pane().formats().all(), IsEmpty());
    click(u"B"_s);
    EXPECT_THAT(sentNames(), IsEmpty());

    // A dialog puts the painter away, and so does another sheet.
    lend(u"FormatDialog");
    click(u"Format Painter"_s);
    perform(u"OpenFormatDialogAction", u"B"_s);
    EXPECT_FALSE(designer().isPaintFormat());
    window().popDown();
    click(u"Format Painter"_s);
    ASSERT_TRUE(designer().isPaintFormat());
    openViewsheet({}, u"Sales/Q2"_s);
    EXPECT_FALSE(designer().isPaintFormat());
    EXPECT_EQ(Cursors::current(), 0);
}

TEST_F(Formats, ThePainterLeavesATableThatItOnlyPassesOver)
{
    run({add(withLook(info("Table", "T", {1, 14, 4, 8}), {}))});
    select({u"A"_s});
    click(u"Format Painter"_s);
    const Point inside = middleOf(u"T"_s);
    harness.hover(inside.x, inside.y);
    rest();
    EXPECT_THAT(sentNames(), IsEmpty());

    ASSERT_TRUE(view(u"T"_s).isResizeBoxVisible());
    const Point edge = view(u"T"_s).getResizeBox()->localToStage({-5, -5});
    // Start and end are the same, so this is a press on the frame, 5 outside the corner of its
    // box. It paints the table once, and the painter stays in hand.
    drag(edge, edge);
    EXPECT_THAT(sentNames(), ElementsAre(u"ChangeFormatEvent"));
    EXPECT_EQ(valuesOf(u"ChangeFormatEvent"_s, {"names"}), "T");
    EXPECT_EQ(Cursors::look().picture, u":/icons/format-painter.svg");
}

TEST_F(Formats, TheDialogOpensForTheObjectOfItsMenu)
{
    lend(u"FormatDialog");
    // B is not selected beforehand, so the action has to select it. The flag passed along arrives
    // in the dialog as isTitle.
    perform(u"OpenFormatDialogAction", u"B"_s, {true});
    EXPECT_THAT(pane().getSelectedViews(), ElementsAre(&view(u"B"_s)));
    EXPECT_EQ(window().getProperty(u"__info__").object<VSAssemblyInfo>()->getName(), u"B");
    EXPECT_EQ(window().getProperty(u"viewer"), Value(false));
    EXPECT_EQ(window().getProperty(u"isTitle"), Value(true));
}

TEST(DesignToolbar, ARestrictedPageBeginsWithSaveAndPreview)
{
    // The parameter has to be there when the page is built, so this test makes its own Formatter
    // instead of using the fixture.
    Formatter page({.parameters = {{u"SingleMode", u"true"}}});
    page.openViewsheet();
    // Looking up a tool that the toolbar does not have throws, which is how its absence is told.
    for (const Text& label :
         {Text(u"New Worksheet"), Text(u"New Viewsheet"), Text(u"Save As"), Text(u"Options")})
        EXPECT_THROW(page.action(label), std::runtime_error);
    EXPECT_LT(page.middleOf(u"Preview"_s).x, 100);
    page.rightClick(page.inCell(2, 2));
    EXPECT_TRUE(page.shows(u"Insert Cell(s)..."_s));
    EXPECT_FALSE(page.shows(u"Options..."_s));
}

}  // namespace
}  // namespace fl
