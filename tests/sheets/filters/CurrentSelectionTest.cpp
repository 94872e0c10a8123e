/*
 * Tests the container that gathers filters: how its members fold, scroll, are cleared, change
 * places and leave it as pop-up filters. The helpers build the container, its rows for filters
 * elsewhere and its members, and the fixture opens them in a scripted sheet. Taps and drags then
 * lead to events, which the tests read, while refreshes passed to run play the server's part.
 * Expected positions are multiples of 18, the height of a grid row in pixels.
 */
#include "fl/gui/vs/action/selection/AdhocFilterAction.h"
#include "fl/gui/vs/object/currentselection/VSCurrentSelectionObj.h"
#include "tests/sheets/filters/Filters.h"

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;

namespace {

const QString kApply = u"ApplySelectionListEvent"_s;
const QString kStatus = u"ChangeCSComponentStatusEvent"_s;
const QString kMove = u"UpdateCurrentSelectionEvent"_s;
const QString kLayout = u"VSLayoutEvent"_s;

Element container(const QStringList& members, double rows = 12)
{
    return filter("CurrentSelection", "Box", {0, 0, 4, rows})
        .set({{"viewerCreate", true}})
        .addList("assemblies", "assembly", members);
}

// The three lists run in parallel: Date goes with When and March, Out with Where and North; South.
// The names point to filters outside the container.
Element withRows(Element box)
{
    return box.set({{"showCurrent", true}})
        .addList("names", "name", {u"Date"_s, u"Out"_s})
        .addList("titles", "title", {u"When"_s, u"Where"_s})
        .addList("values", "value", {u"March"_s, u"North; South"_s});
}

// A height of one row means a folded member, for which showType becomes 1 and otherwise 0. Folded,
// it shows its chosen values, A and C, in the title.
Element member(const Word& name, double rows = 1)
{
    return list(name, values(u"A+ B C+"_s), {0, 1, 4, rows}).setDesigned({{"showType", int(rows == 1)}});
}

class CurrentSelectionTest : public testing::Test
{
protected:
    fl::VSCurrentSelectionObj& box() { return sheet.view<fl::VSCurrentSelectionObj>(u"Box"_s); }
    // Both points are relative to the container, so tests can count in rows from its top edge.
    void drag(platform::Point from, platform::Point to)
    {
        sheet.harness.drag(box().localToStage(from), box().localToStage(to));
        sheet.harness.release();
        sheet.step(600);
    }

    ScriptedSheet sheet;
};

}  // namespace

TEST_F(CurrentSelectionTest, ASliderThatLostTheFocusMarksNoneOfItsButtons)
{
    sheet.open({container({u"S"_s}), slider("S", 10, 2, 3, {0, 1, 4, 1}), list("Far", {}, {6, 0, 2, 6})});
    std::vector<QImage> looks;
    // The focus passes through the slider twice, the second time with an escape in between. Both
    // pictures must match, or a button has kept its mark.
    for (const bool entersTitle : {false, true}) {
        sheet.view(u"S"_s).setFocus();
        if (entersTitle)
            sheet.harness.key(platform::key::escape);
        sheet.view(u"Far"_s).setFocus();
        sheet.settle();
        looks.push_back(sheet.harness.picture(sheet.view(u"S"_s)));
    }
    EXPECT_EQ(looks[0], looks[1]);
}

TEST_F(CurrentSelectionTest, OpeningAChildFoldsTheTallestOthers)
{
    sheet.open({container({u"L1"_s, u"L2"_s, u"Lost"_s, u"S"_s}, 11), member("L1", 4), member("L2", 5),
                slider("S", 10, 2, 3, {0, 1, 4, 1})});
    // The title takes 1 row, L1 4 and L2 5, so S begins at row 10. Lost has no info of its own and
    // takes no room.
    EXPECT_EQ(sheet.view(u"S"_s).y(), 10 * 18);
    EXPECT_TRUE(sheet.shows(u"A, C"_s));
    EXPECT_TRUE(sheet.shows(u"2003..2006"_s));
    sheet.tap(sheet.view(u"S"_s), {30, 9});
    // Only L2 is folded to make room for S, as it is taller than L1 with 5 rows against 4.
    EXPECT_EQ(sheet.last(kStatus).text("children"), u"S/L2");
    EXPECT_EQ(sheet.last(kStatus).text("status"), u"true/false");

    // The member folds before the server has answered.
    sheet.tap(sheet.view(u"L1"_s), {30, 9});
    EXPECT_EQ(sheet.last(kStatus).text("children"), u"L1");
    EXPECT_EQ(sheet.view(u"L2"_s).y(), 2 * 18);
    sheet.harness.save(u"container"_s);
}

TEST_F(CurrentSelectionTest, WhatOverflowsIsCutAndScrolled)
{
    sheet.open({container({u"L1"_s, u"L2"_s}, 7), member("L1", 4), member("L2", 4)});
    const fl::VSObject& last = sheet.view(u"L2"_s);
    // The title and L1 fill 5 of the 7 rows, which leaves 2 for L2, plus one pixel. All members
    // need 9 rows, so the drag scrolls by 2: L2 moves from row 5 to 3 and L1 loses its upper 2
    // rows.
    EXPECT_EQ(last.scrollWindow().value().height, 2 * 18 + 1);
    drag({288, 40}, {288, 200});
    EXPECT_EQ(last.y(), 3 * 18);
    EXPECT_FALSE(last.scrollWindow());
    EXPECT_EQ(sheet.view(u"L1"_s).scrollWindow().value().y, 2 * 18);
    sheet.run({refresh(container({u"L1"_s, u"L2"_s}, 12))});
    // With 12 rows everything fits and the scrolling is undone.
    EXPECT_EQ(last.y(), 5 * 18);
}

TEST_F(CurrentSelectionTest, ClearsOneRowOrAll)
{
    Element disabled = member("L2").add(element("enabled", {{"enabled", false}})).set({{"enabled", false}});
    sheet.open({withRows(container({u"L1"_s, u"L2"_s})), member("L1"), disabled,
                calendar("Date", {u"m2024-2"_s}, {5, 0, 4, 10}),
                list("Out", values(u"North+ South+"_s), {10, 0, 2, 4})});
    ASSERT_FALSE(sheet.view(u"L2"_s).isEnabled());
    sheet.harness.save(u"container-rows"_s);
    sheet.tap(u"North, South"_s);
    sheet.tap(u"Clear All Selections"_s);
    // L2 is disabled, so clearing all passes it over. Date and Out lie outside the container but
    // have rows in it and are cleared too.
    EXPECT_EQ(sheet.last(kApply).text("objectId"), u"L1::Date::Out");

    sheet.tap(u"When"_s);
    EXPECT_EQ(actionsOf(sheet.pane()), u"Clear");
    // The answer to what was cleared before comes.
    sheet.run({refresh(withRows(container({u"L1"_s, u"L2"_s})))});
    EXPECT_EQ(actionsOf(sheet.pane()), u"Clear");
    sheet.tap(u"Clear"_s);
    // A calendar is cleared by sending its info without dates, not by the event for lists.
    EXPECT_EQ(sheet.last(u"ApplyVSAssemblyInfoEvent"_s).object("info").child(u"dates").texts(),
              QStringList());
    sheet.run({refresh(container({u"L1"_s, u"L2"_s}))});
    EXPECT_EQ(actionsOf(sheet.pane()), u"");
}

TEST_F(CurrentSelectionTest, ToClearAllAsksAboutAFormAndTakesBackWhatWaitsForApply)
{
    addChangedForm(sheet);
    sheet.open({container({u"L1"_s}), member("L1", 5).setDesigned({{"submitOnChange", false}})});
    sheet.tap(u"B"_s);
    // The tap on B waits for Apply and has made the rows A+ B+ C+. No leaves them so and sends
    // nothing. Yes drops the waiting mark and sends one event that clears.
    for (const auto& [answer, rows, count] : {std::tuple{"No", "A+ B+ C+", 0u}, {"Yes", "A+ B C+", 1u}}) {
        sheet.tap(box(), {20, 9});
        sheet.tap(u"Clear All Selections"_s);
        EXPECT_TRUE(sheet.sent(kApply).empty());
        sheet.tap(Word(answer));
        EXPECT_EQ(rowsOf(sheet.view(u"L1"_s)), Word(rows));
        EXPECT_EQ(sheet.sent(kApply).size(), count);
    }
}

TEST_F(CurrentSelectionTest, TitlesAreDraggedToReorderWhereThatIsAllowed)
{
    const QStringList names{u"L1"_s, u"L2"_s, u"L3"_s};
    // A press on a title folds it.
    const auto reset = [&](const Element& info) {
        sheet.run({refresh(member("L1", 2)), refresh(member("L2", 2)), refresh(member("L3")), refresh(info)});
    };
    const auto moved = [&] {
        const Sent event = sheet.last(kMove);
        return event.text("index0") + u' ' + event.text("index1") + u' ' + event.text("swapOutSels");
    };
    sheet.open({container(names), member("L1"), member("L2"), member("L3")});
    reset(container(names));
    // With 18 pixels to a row, y 27 is in the title of L1. L2 covers 54 to 90, and 73 is just past
    // its middle, so the place behind it is meant, index 2.
    drag({30, 27}, {30, 73});
    EXPECT_EQ(moved(), u"0 2 false");
    reset(withRows(container(names)));
    // Now the rows for Date and Out come first. Out covers 36 to 54, and 48 is past its middle,
    // which gives index 2 again, this time with swapOutSels true.
    drag({30, 27}, {30, 48});
    EXPECT_EQ(moved(), u"0 2 true");
    // A member refuses a row, but the container around it doesn't.
    sheet.forgetSent();
    reset(withRows(container(names)));
    drag({30, 27}, {30, 63});
    EXPECT_EQ(moved(), u"0 2 true");

    sheet.forgetSent();
    reset(container(names));
    // This drag ends on the title where it began, and the next one happens with viewerCreate off.
    // Neither may send a move.
    drag({30, 63}, {60, 55});
    reset(container(names).set({{"viewerCreate", false}}));
    drag({30, 27}, {30, 73});
    EXPECT_TRUE(sheet.sent(kMove).empty());

    sheet.forgetSent();
    // A sideways drag that starts here changes the ratio and leaves the order alone.
    drag({101, 27}, {141, 27});
    EXPECT_EQ(sheet.sentNames(), QStringList{u"EditPropertyOverEvent"_s});
    EXPECT_EQ(sheet.last(u"EditPropertyOverEvent"_s).object("info").attribute(u"ratio"), u"0.5");
}

TEST_F(CurrentSelectionTest, AFilterPopsUpAndGoesBackAtATapElsewhere)
{
    // The reference ties L1 to Region. Filtering by that column can take L1 out of the container,
    // while Store has no filter yet and needs a new one.
    const Element region =
        element("dataRef", {{"class", "quorvane.uql.erm.AttributeRef"}, {"attribute", "Region"}});
    sheet.open({container({u"L1"_s}), member("L1").add(region), infoAt("Text", "Chart", {400, 0, 200, 100})});
    const auto filterBy = [&](const Text& column) {
        make<fl::AdhocFilterAction>(&sheet.pane(), u"Chart", fl::Position(430, 40), column)->run();
        sheet.settle();
    };
    filterBy(u"Store");
    // The position 430, 40 is split into 6 columns of 70 and 2 rows of 18, with 10 and 4 pixels
    // left over. The rest goes into offsetPixel here, and the cell 6X2 into off below.
    EXPECT_EQ(sheet.last(u"AdhocFilterEvent"_s).text("offsetPixel"), u"10X4");
    filterBy(u"Region");
    EXPECT_EQ(sheet.last(kLayout).text("off"), u"6X2");

    sheet.run({refresh(container({})),
               refresh(list("L1", values(u"A B"_s), {6, 2, 2, 4}).set({{"adhocFilter", true}}))});
    sheet.step(300);
    sheet.forgetSent();
    sheet.tap(u"B"_s);
    EXPECT_EQ(sheet.sentNames(), QStringList{kApply});
    // A tap inside the filter only filters. This one lands elsewhere and sends the filter back to
    // its container with a single layout event.
    sheet.tap(sheet.view(u"Chart"_s), {190, 10});
    ASSERT_EQ(sheet.sent(kLayout).size(), 1u);
    EXPECT_EQ(sheet.last(kLayout).text("option"), u"group");
    EXPECT_EQ(sheet.last(kLayout).text("target"), u"Box");

    // The next filter opens as soon as this one is back in its container.
    sheet.forgetSent();
    sheet.answer(kLayout, {refresh(container({u"L1"_s})), refresh(member("L1").add(region))});
    // While the way back is held, the request for Store has to wait, so that only the layout event
    // is sent before the release.
    sheet.hold(kLayout);
    sheet.tap(sheet.view(u"Chart"_s), {190, 10});
    filterBy(u"Store");
    EXPECT_EQ(sheet.sentNames(), QStringList{kLayout});
    sheet.release();
    EXPECT_EQ(sheet.sent(u"AdhocFilterEvent"_s).size(), 1u);
}

}  // namespace mobile
