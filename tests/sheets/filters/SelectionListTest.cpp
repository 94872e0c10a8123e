#include "fl/control/TimerContext.h"
#include "fl/gui/vs/action/sheet/SheetActions.h"
#include "fl/gui/vs/object/selection/VSSelectionTreeObj.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "mobile/MobileExploreViewContext.h"
#include "sample/kit/objects/Selections.h"
#include "tests/sheets/filters/Filters.h"
#include "tests/support/ModifierPresses.h"
#include "tests/support/RunUntil.h"

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;
namespace key = platform::key;

namespace {

const QString kApply = u"ApplySelectionListEvent"_s;
const QString kNodes = u"GetSelectionNodesEvent"_s;
const QString kSort = u"SortSelectionEvent"_s;

class SelectionListTest : public testing::Test
{
protected:
    fl::VSSelectionListObj& view() { return sheet.view<fl::VSSelectionListObj>(u"L"_s); }
    QString rows() { return rowsOf(view()); }
    QString applied() { return selectedIn(sheet.last(kApply)); }
    void tap(const char* text) { sheet.tap(QString::fromUtf8(text)); }
    void tapTitle() { sheet.tap(view(), {20, 9}); }
    void toggle(int row, int level = 0) { sheet.tap(view(), {8.0 * level + 8, 18.0 * row + 27}); }
    void scrollBy(int count)
    {
        sheet.harness.drag(view().localToStage({60, 100}), view().localToStage({60, 100 - 18.0 * count}));
        sheet.harness.release();
        sheet.settle();
    }
    // Opens a list of A and B, and searches it while answers wait.
    void searchWithoutAnswer(const QString& text)
    {
        sheet.open({list("L", values(u"A B"_s))});
        sheet.hold(kSort);
        tapTitle();
        tap("Search");
        sheet.harness.type(text);
    }
    // Lets the server answer with the children of each path.
    void serveNodes(std::map<QString, Element> nodes)
    {
        sheet.on(kNodes, [nodes](const Sent& event, sample::Answer& answer) {
            const QStringList paths = event.text("ppaths").split(u',');
            std::vector<Element> found;
            for (const QString& path : paths)
                found.push_back(nodes.at(path));
            Element command = sample::sheetCommand("GetSelectionNodes");
            sample::put(command, "paths", sample::textList(paths));
            sample::put(command, "nodes", sample::itemList(found));
            answer.add(command);
        });
    }

    ScriptedSheet sheet;
};

}  // namespace

TEST_F(SelectionListTest, ATapShowsAtOnceAndSendsWhatIsSelected)
{
    sheet.open({list("L", values(u"A+ B C- D"_s))});
    EXPECT_EQ(rows(), u"A+ B D Others...");
    sheet.hold(kApply);
    tap("B");
    EXPECT_EQ(rows(), u"A+ B+ D Others...");
    EXPECT_EQ(applied(), u"A B");
    EXPECT_THAT(sheet.last(kApply).keys(), testing::Not(testing::Contains(u"length"_s)));
    sheet.release();
    EXPECT_EQ(actionsOf(sheet.pane()), u"Search, Sort, Reverse, Clear");

    tap("Others...");
    EXPECT_EQ(rows(), u"A+ B+ C D");
    EXPECT_EQ(sheet.sent(kApply).size(), 1u);
    tap("Reverse");
    EXPECT_EQ(sheet.last(kApply).text("type"), u"reverse");
    tap("Clear");
    EXPECT_EQ(sheet.last(kApply).text("type"), u"apply");
    EXPECT_EQ(applied(), u"");
}

TEST_F(SelectionListTest, WhatIsTickedWithControlGoesOutWhenThatIsLetGo)
{
    sheet.open({list("L", values(u"A B C"_s))});
    const platform::ModifierKeys ctrl{.ctrl = true};
    const auto click = [&](const char* text, platform::ModifierKeys keys) {
        const platform::DisplayObject& row = partOf(sheet.harness, view(), QString::fromUtf8(text));
        const platform::Point at = row.localToStage({4, 9});
        platform::Pointer& mouse = sheet.harness.stage().pointer();
        mouse.moveTo(at, platform::Pointer::Source::mouse, keys);
        mouse.press(at, platform::Pointer::Source::mouse, keys);
        mouse.release(at, platform::Pointer::Source::mouse, keys);
        sheet.step(600);
    };
    // The list gets the focus by the first click, and never hears of the press of the key.
    platform::holdModifiers(ctrl);
    click("A", ctrl);
    click("B", ctrl);
    EXPECT_TRUE(sheet.sent(kApply).empty());
    platform::releaseModifiers(ctrl);
    sheet.settle();
    EXPECT_EQ(sheet.sent(kApply).size(), 1u);
    EXPECT_EQ(applied(), u"A B");

    // The key is let go while another window has the keyboard.
    platform::holdModifiers(ctrl);
    click("C", ctrl);
    platform::Keyboard::forgetHeldKeys();
    sheet.settle();
    EXPECT_EQ(applied(), u"A B C");
    click("A", {});
    EXPECT_EQ(applied(), u"B C");
}

TEST_F(SelectionListTest, AFingerTicksARowUnderTheScrollBar)
{
    sheet.open({list("L", values(u"A B C D E F G H I J K L M N O P Q R S T U V W X"_s))});
    sheet.tap(view(), {view().width() - 4, 18 * 2 + 27});
    EXPECT_EQ(applied(), u"C");
}

TEST_F(SelectionListTest, ASingleSelectionKeepsOneValue)
{
    sheet.open({list("L", values(u"A+ B"_s)).setDesigned({{"singleSelection", true}})});
    tap("B");
    tap("B");
    tap("B");
    EXPECT_EQ(sheet.sent(kApply).size(), 1u);
    EXPECT_EQ(applied(), u"B");
    EXPECT_EQ(actionsOf(sheet.pane()), u"Search, Sort");
}

TEST_F(SelectionListTest, TapsWaitForApplyAndOutliveASort)
{
    const auto waiting = [](const char* words) {
        return list("L", values(Word(words))).setDesigned({{"submitOnChange", false}});
    };
    sheet.open({waiting("A B C")});
    tap("C");
    tap("Sort");
    EXPECT_EQ(sheet.last(kSort).text("nextSort"), u"true");
    sheet.run({refresh(waiting("C B A"))});
    EXPECT_EQ(rows(), u"C+ B A");
    EXPECT_TRUE(sheet.sent(kApply).empty());
    tap("Apply");
    EXPECT_EQ(applied(), u"C");

    // A sort that got no answer brings no old taps back later.
    tap("A");
    tap("Sort");
    tap("Clear");
    sheet.run({refresh(waiting("C B A"))});
    EXPECT_EQ(rows(), u"C B A");
}

TEST_F(SelectionListTest, TapsWaitForApplyThroughASearch)
{
    const auto waiting = [](const char* words, const char* search) {
        return list("L", values(Word(words)))
            .setDesigned({{"submitOnChange", false}})
            .addTexts({{"search2", search}});
    };
    sheet.open({waiting("A+ B C D", "")});
    // A value that has left the data takes its tap along.
    tap("D");
    sheet.run({refresh(waiting("A+ B C", ""))});
    tap("B");
    tap("A");
    sheet.run({refresh(waiting("C", "c"))});
    tap("C");
    tap("Apply");
    EXPECT_EQ(applied(), u"C B");
    // What was cleared behind a search can't be sent before it shows again.
    sheet.run({refresh(waiting("A+ B+ C+", ""))});
    EXPECT_EQ(rows(), u"A B+ C+");
    tap("Apply");
    EXPECT_EQ(applied(), u"B C");
}

TEST_F(SelectionListTest, AnUndoTakesATickBackWhileAnotherOneWaits)
{
    const auto waiting = [](const char* words) {
        return list("L", values(Word(words))).setDesigned({{"submitOnChange", false}});
    };
    sheet.open({waiting("A+ B C")});
    tap("B");
    sheet.answer(u"VSUndoEvent"_s, {refresh(waiting("A B C"))});
    make<fl::VSPreviousAction>(sheet.context.get())->actionPerformed();
    sheet.step(100);
    EXPECT_EQ(rows(), u"A B+ C");
    tap("Apply");
    EXPECT_EQ(applied(), u"B");
}

// In a tree of columns, what lies above a value is selected with it.
TEST_F(SelectionListTest, AnUndoLeavesATickOfATreeItsParents)
{
    const auto waiting = [](int mode, int state) {
        return tree("L", {node("Cove", {value("Bay", state, 1), value("Ash", 0, 1)}, state)})
            .set({{"mode", mode}})
            .setDesigned({{"submitOnChange", false}})
            .addTexts({{"expandAll", true}});
    };
    sheet.open({waiting(1, 1)});
    for (const auto& [mode, selected] : {std::pair{1, "Cove(Ash)"}, {2, "Ash"}}) {
        sheet.run({refresh(waiting(mode, 1))});
        tap("Ash");
        sheet.answer(u"VSUndoEvent"_s, {refresh(waiting(mode, 0))});
        make<fl::VSPreviousAction>(sheet.context.get())->actionPerformed();
        sheet.step(100);
        tap("Apply");
        EXPECT_EQ(applied(), Word(selected));
    }
}

TEST_F(SelectionListTest, ASingleChoiceBehindASearchTakesThePlaceOfTheAppliedOne)
{
    const auto single = [](const char* words, const char* search) {
        return list("L", values(Word(words)))
            .setDesigned({{"singleSelection", true}, {"submitOnChange", false}})
            .addTexts({{"search2", search}});
    };
    sheet.open({single("Ashby+ Cove", "")});
    sheet.run({refresh(single("Cove", "co"))});
    tap("Cove");
    sheet.run({refresh(single("Ashby+ Cove", ""))});
    EXPECT_EQ(rows(), u"Ashby Cove+");
    tap("Apply");
    EXPECT_EQ(applied(), u"Cove");

    // Nothing is left to wait after a search in which the choice was applied.
    tap("Ashby");
    sheet.run({refresh(single("Ashby", "as"))});
    tap("Apply");
    sheet.run({refresh(single("Ashby+ Cove", ""))});
    EXPECT_EQ(rows(), u"Ashby+ Cove");
}

TEST_F(SelectionListTest, NamesakesAreToldApart)
{
    const auto smith = [](const Word& number, bool isNode) {
        Element value =
            element("VSValue", {{"class", isNode ? "quorvane.uql.viewsheet.CompositeSelectionValue"
                                                 : "quorvane.uql.viewsheet.SelectionValue"}})
                .addTexts({{"label2", "Smith"}, {"value2", number}});
        return isNode ? value.add(selectionList({script::value(u"In "_s + number, 0, 1)})) : value;
    };
    const Element info =
        list("L", {smith("17", false), smith("42", false)}).setDesigned({{"submitOnChange", false}});
    sheet.open({info});
    toggle(1);
    sheet.run({refresh(info)});
    EXPECT_EQ(rows(), u"Smith Smith+");

    sheet.open({tree("L", {smith("17", true), smith("42", true), node("", {script::value("Blank", 0, 1)})})});
    for (const auto& [row, selected] : {std::pair{1, "Smith(In 42)"}, {2, "Smith(In 42) (Blank)"}}) {
        sheet.tap(sheet.view(u"L"_s), {60, 18.0 * row + 27});
        tap("Select Subtree");
        EXPECT_EQ(applied(), Word(selected));
    }
}

TEST_F(SelectionListTest, ADeclinedQuestionShowsWhatTheServerFiltersBy)
{
    addChangedForm(sheet);
    sheet.open({list("L", values(u"A+ B C"_s))});
    for (const char* change : {"B", "Clear", "Reverse"}) {
        tap(change);
        tap("No");
        EXPECT_EQ(rows(), u"A+ B C") << change;
        sheet.tap(view(), {20, 9});
    }
    EXPECT_TRUE(sheet.sent(kApply).empty());
    tap("C");
    tap("Yes");
    EXPECT_EQ(applied(), u"A C");
    EXPECT_EQ(sheet.last(kApply).text("type"), u"apply");
    tap("B");
    tap("No");
    EXPECT_EQ(rows(), u"A+ B C+");
}

TEST_F(SelectionListTest, TheAnswerToAnEarlierTapUndoesNoLaterOne)
{
    sheet.open({list("L", values(u"A B C"_s))});
    sheet.hold(kApply);
    sheet.answer(kApply, {refresh(list("L", values(u"A+ B C"_s)))});
    tap("A");
    sheet.answer(kApply, {refresh(list("L", values(u"A+ B+ C"_s)))});
    tap("B");
    EXPECT_EQ(rows(), u"A+ B+ C");
    // Its answer knows nothing of the second tap, which goes out then.
    sheet.release();
    EXPECT_EQ(rows(), u"A+ B+ C");
    EXPECT_EQ(applied(), u"A B");
}

TEST_F(SelectionListTest, ASearchGoesOutOnceTheTypingRests)
{
    sheet.open({list("L", values(u"A B"_s))});
    tapTitle();
    tap("Search");
    EXPECT_TRUE(platform::Keyboard::receiver()->inputAnswer(Qt::ImHints).toInt() & Qt::ImhNoPredictiveText);
    sheet.harness.type(u"no"_s);
    sheet.step(400);
    sheet.harness.type(u"r"_s);
    sheet.step(400);
    EXPECT_TRUE(sheet.sent(kSort).empty());
    sheet.step(100);
    EXPECT_EQ(sheet.last(kSort).text("search"), u"nor");

    // The answer leaves alone what was typed meanwhile.
    sheet.harness.type(u"t"_s);
    sheet.run({refresh(list("L", values(u"A"_s)).addTexts({{"search2", "nor"}}))});
    EXPECT_TRUE(sheet.shows(u"nort"_s));
    tap("Search");
    sheet.step(500);
    EXPECT_EQ(sheet.sent(kSort).size(), 2u);
    EXPECT_THAT(sheet.last(kSort).keys(), testing::Not(testing::AnyOf(testing::Contains(u"search"_s),
                                                                      testing::Contains(u"nextSort"_s))));
}

TEST_F(SelectionListTest, ASearchWithoutAnAnswerGoesAgain)
{
    searchWithoutAnswer(u"b"_s);
    sheet.step(130'000);
    sheet.release();
    EXPECT_EQ(sheet.sent(kSort).size(), 2u);
    EXPECT_FALSE(sheet.shows(u"No answer has come. It may have been done all the same."_s));
}

// The server would count the choice from the values that it has found meanwhile.
TEST_F(SelectionListTest, NothingIsChosenUntilASearchIsAnswered)
{
    // A server that has the times measured keeps the events alive.
    fl::TimerContext::setTurnOn(true);
    fl::TimerContext::getTimerContext().startTimeCase();
    searchWithoutAnswer(u"b"_s);
    sheet.step(500);
    tap("A");
    sheet.answer(kSort, {refresh(list("L", values(u"B"_s)).addTexts({{"search2", "b"}}))});
    sheet.release();
    EXPECT_TRUE(sheet.sent(kApply).empty());
    tap("B");
    EXPECT_EQ(applied(), u"B");
    fl::TimerContext::setTurnOn(false);
    fl::TimerContext::getTimerContext().disposeTimeCase();
}

TEST_F(SelectionListTest, MoreValuesFollowOnceAndTheRowsStay)
{
    sheet.open({list("L", values(7), {0, 0, 2, 6}, 2)});
    scrollBy(3);
    EXPECT_EQ(rows(), u"v3 v4 v5 v6 More (2)");
    sheet.on(u"GetSelectionMoreEvent"_s, [](const Sent&, sample::Answer& answer) {
        sample::Bytes page;
        sample::Choices{{{{{u"c"_s, u"x"_s}}, u"x"_s}, {{{u"c"_s, u"y"_s}}, u"y"_s}}, 9, 0}.write(page, {{}, 1});
        answer.add(sample::sheetCommand("GetSelectionMore"), page);
    });
    sheet.hold(u"GetSelectionMoreEvent"_s);
    tap("More (2)");
    tap("More (2)");
    sheet.release();
    EXPECT_EQ(sheet.last(u"GetSelectionMoreEvent"_s).text("start"), u"7");
    EXPECT_EQ(rows(), u"v3 v4 v5 v6 x");
    EXPECT_EQ(view().getSelectionList()->getSelectionValueCount(), 9);

    sheet.run({refresh(list("L", values(9)))});
    EXPECT_EQ(view().getDataIndex(), 3);
    sheet.run({refresh(list("L", values(9, 1)))});
    EXPECT_EQ(rows(), u"v1 v2 v3 v4 v5");
}

TEST_F(SelectionListTest, ARememberedRowIsKeptAsFarAsThereAreRows)
{
    sheet.open({list("L", values(20))});
    for (const auto& [count, row] : {std::pair{20, 7}, {9, 4}, {2, 0}, {0, 0}}) {
        view().resetDataIndex(7);
        sheet.run({refresh(list("L", values(count)))});
        EXPECT_EQ(view().getDataIndex(), row) << count;
    }
}

TEST_F(SelectionListTest, KeysMoveThroughColumnsAndSelect)
{
    sheet.open({list("L", values(25), {0, 0, 3, 5}).set({{"ncolumn", 4}})});
    tapTitle();
    sheet.harness.key(key::end);
    EXPECT_EQ(view().getDataIndex(), 5);
    sheet.harness.key(key::up);
    sheet.harness.key(key::right);
    sheet.harness.key(key::space);
    sheet.settle();
    EXPECT_EQ(applied(), u"v22");
}

TEST_F(SelectionListTest, ADropDownOpensOverItsNeighboursAndClosesAtATapElsewhere)
{
    const auto dropDown = [](const char* words, double row = 0) {
        return list("L", values(Word(words)), {0, row, 2, 1}).setDesigned({{"showType", 1}});
    };
    sheet.open({dropDown("A B"), list("Below", values(u"X Y Z"_s), {0, 1, 2, 6})});
    const int place = view().parent()->childIndex(&view());
    EXPECT_EQ(rows(), u"");
    sheet.tap(view(), {130, 9});
    sheet.tap(view(), {60, 45});
    EXPECT_EQ(applied(), u"B");
    sheet.run({refresh(dropDown("A B+"))});
    sheet.step(300);
    sheet.harness.save(u"list-drop-down"_s);
    EXPECT_TRUE(sheet.shows(u"L*"_s));
    sheet.tap(view(), {60, 27});
    EXPECT_EQ(applied(), u"A B");
    tap("Sort");
    EXPECT_TRUE(view().isDropDownVisible());

    sheet.tap(view(), {500, 300});
    EXPECT_FALSE(view().isDropDownVisible());
    EXPECT_EQ(view().parent()->childIndex(&view()), place);

    // A list at the bottom of the sheet opens upwards.
    sheet.run({refresh(dropDown("A B", 38))});
    view().setDropDownVisible(true);
    sheet.settle();
    EXPECT_EQ(partOf(sheet.harness, view(), u"A"_s).localToStage({}).y, view().localToStage({0, -4 * 18}).y);
}

TEST_F(SelectionListTest, AnOpenDropDownInAGroupStaysInFrontOfOtherGroups)
{
    const auto group = [](const char* name, int place, const char* child) {
        return info("GroupContainer", name, {0, double(place), 3, 8})
            .set({{"zIndex", place + 1}})
            .addList("assemblies", "assembly", {QString::fromLatin1(child)});
    };
    const Element dropDown = list("L", values(u"A B"_s), {0, 0, 2, 1}).setDesigned({{"showType", 1}});
    const Element below = list("Below", values(u"X Y Z"_s), {0, 1, 2, 6});
    sheet.open({group("G", 0, "L"), dropDown, group("H", 1, "Below"), below});
    sheet.tap(view(), {130, 9});
    sheet.run({refresh(dropDown), refresh(below)});
    sheet.step(300);
    sheet.tap(view(), {60, 45});
    EXPECT_EQ(applied(), u"B");
}

TEST_F(SelectionListTest, ADropDownOutlivesTheRowWithTheFocus)
{
    const auto dropDown = [](const char* words) {
        return list("L", values(Word(words)), {0, 0, 2, 1}).setDesigned({{"showType", 1}});
    };
    sheet.open({dropDown("A B C D")});
    tapTitle();
    const platform::Point last = partOf(sheet.harness, view(), u"D"_s).localToStage({40, 9});
    sheet.harness.tap(last.x, last.y);
    sheet.harness.tap(last.x, last.y);
    sheet.answer(kApply, {refresh(dropDown("A B"))});
    tap("Clear");
    view().setDropDownVisible(true);
    sheet.settle();
    EXPECT_EQ(rows(), u"A B");
}

TEST_F(SelectionListTest, OddInfosShowWhatTheyCan)
{
    sheet.open({list("L", {})});
    for (const Element& odd : {filter("SelectionList", "L", {0, 0, 2, 6}), list("L", values(3), {0, 0, 0, 0}),
                               list("L", values(3), {0, 0, 1e9, 1e9}).set({{"ncolumn", 1e9}}),
                               list("L", values(3))
                                   .set({{"ncolumn", "NaN"}, {"listHeight", -5}})
                                   .setDesigned({{"showType", 1}})}) {
        sheet.run({refresh(odd)});
        view().setDropDownVisible(true);
        view().clearSelection();
        sheet.settle();
    }
    sheet.run({refresh(list("L", values(u"A-"_s)))});
    EXPECT_EQ(rows(), u"Others...");
}

TEST_F(SelectionListTest, ATreeLoadsWhatIsOpenedAndKeepsItOpen)
{
    const Element closed = tree("L", {value("Gone", 4), node("A"), node("B")});
    sheet.open({closed});
    serveNodes({{u"1"_s, node("A", {value("A1", 0, 1), value("A2", 0, 1)})}, {u"2"_s, node("B")}});
    toggle(0);
    EXPECT_EQ(rows(), u"A A1 A2 B Others...");
    tap("A2");
    EXPECT_EQ(applied(), u"A(A2)");
    tap("A");
    EXPECT_EQ(rows(), u"A A1 A2 B Others...");

    // A node without children is asked for once in each info.
    toggle(3);
    toggle(3);
    toggle(3);
    EXPECT_EQ(sheet.sent(kNodes).size(), 2u);
    sheet.run({refresh(closed)});
    EXPECT_EQ(sheet.sent(kNodes).size(), 3u);
    EXPECT_EQ(sheet.last(kNodes).text("ppaths"), u"1,2");
}

TEST_F(SelectionListTest, ChildrenNeverComeUnderAnotherNode)
{
    sheet.open({tree("L", {node("A"), node("B")})});
    serveNodes({{u"0"_s, node("A", {value("A1", 0, 1)})}});
    sheet.hold(kNodes);
    toggle(0);
    sheet.run({refresh(tree("L", {node("B")}))});
    sheet.release();
    EXPECT_TRUE(fl::childrenOf(*view().getSelectionList()->getSelectionValue(0)).empty());
}

TEST_F(SelectionListTest, ASubtreeIsLoadedLevelByLevelAndAppliedOnce)
{
    sheet.open({tree("L", {node("A", {node("B", {}, 0, 1)})}).addTexts({{"expandAll", false}})});
    serveNodes({{u"0.0"_s, node("B", {node("C", {}, 0, 2)})}, {u"0.0.0"_s, node("C", {value("D", 0, 3)})}});
    toggle(0);
    tap("B");
    sheet.forgetSent();
    EXPECT_EQ(actionsOf(sheet.pane()), u"Search, Sort, Clear, Select Subtree, Clear Subtree");
    tap("Select Subtree");
    EXPECT_EQ(sheet.sentNames(), (QStringList{kNodes, kNodes, kApply}));
    EXPECT_EQ(applied(), u"A(B(C(D)))");
    tap("Clear Subtree");
    EXPECT_EQ(applied(), u"A");
    sheet.tap(view(), {50, 150});
    EXPECT_EQ(actionsOf(sheet.pane()), u"Search, Sort, Clear");
}

TEST_F(SelectionListTest, WhatLiesBelowANodeThatIsClearedIsntApplied)
{
    const Element closed = tree("L", {node("A"), node("B")}).setDesigned({{"submitOnChange", false}});
    sheet.open({closed});
    serveNodes({{u"0"_s, node("A", {value("A1", 0, 1)})}});
    toggle(0);
    tap("A1");
    toggle(0);
    sheet.run({refresh(closed)});
    EXPECT_EQ(rows(), u"A+ B");
    tap("A");
    EXPECT_EQ(rows(), u"A B");
    tap("Apply");
    EXPECT_EQ(applied(), u"");
}

TEST_F(SelectionListTest, InATreeOfIdsAValueIsTheSameEverywhere)
{
    sheet.open({tree("L", {node("A", {value("X", 0, 1)}), node("B", {value("X", 0, 1)})})
                    .set({{"mode", 2}})
                    .addTexts({{"expandAll", true}})});
    tap("X");
    EXPECT_EQ(rows(), u"A X+ B X+");
    tap("A");
    EXPECT_EQ(applied(), u"X A X");
    // Also where it doesn't show.
    toggle(2);
    tap("X");
    EXPECT_EQ(applied(), u"A");
}

TEST_F(SelectionListTest, EveryStateHasItsOwnMark)
{
    std::vector<Element> all;
    for (const auto& [label, state] :
         {std::pair{"Free", 0}, {"Selected", 1}, {"Included", 2}, {"Excluded", 4}, {"Both", 5}})
        all.push_back(
            value(label, state).set({{"mvalue", 0.3 * state - 0.5}}).addTexts({{"mlabel", 30 * state - 50}}));
    Element measured = list("L", all, {0, 0, 3, 8}, 12)
                           .setDesigned({{"sortType", 1}, {"showText", true}, {"showBar", true}});
    measured.set({{"barSize", -1}, {"textSize", -1}}).addTexts({{"measure", "Sum"}});
    std::ranges::find(measured.children, u"SelectionList"_s, &Element::name)
        ->set({{"mmin", -50}, {"mmax", 100}});
    sheet.open({measured});
    sheet.harness.save(u"list-states"_s);

    std::vector<QImage> marks;
    for (int row = 1; row <= 6; ++row) {
        const platform::Point corner = view().localToStage({0, 18.0 * row});
        const QImage mark = sheet.harness.picture()
                                .copy(int(corner.x), int(corner.y), 17, 18)
                                .convertToFormat(QImage::Format_Grayscale8);
        EXPECT_THAT(marks, testing::Not(testing::Contains(mark))) << row;
        marks.push_back(mark);
    }
}

TEST_F(SelectionListTest, AnAuthorSelectsCellsForTheirFormat)
{
    sheet.openDesign({list("L", values(u"A B"_s))});
    sheet.tap(view(), {60, 45});
    EXPECT_TRUE(sheet.sent(kApply).empty());
    sheet.run({refresh(list("L", values(u"B A"_s)))});
    ASSERT_EQ(view().getSelectedCells().size(), 1u);
    EXPECT_EQ(view().getSelectedCells().front().get(), partOf(sheet.harness, view(), u"B"_s).parent());
    EXPECT_THAT(sheet.pane().formats().all(), testing::SizeIs(testing::Ge(1u)));
    sheet.tap(view(), {9, 45});
    EXPECT_EQ(applied(), u"A");
}

}  // namespace mobile
