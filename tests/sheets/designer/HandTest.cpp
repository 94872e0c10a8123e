// Tests of every kind of object under an author's mouse.

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "fl/widget/menu/VSMenu.h"
#include "sample/kit/objects/Block.h"
#include "sample/kit/objects/Infos.h"
#include "tests/sheets/designer/Designer.h"

namespace fl {
namespace {

// The one object, "It", stands at pixel (140, 90) and is 210 by 108 large. A cell of the sheet is
// 70 by 18 pixels, so that is column 2, row 5, three columns wide and six rows high, which agrees
// with the width and height given beside it. The expected cells below follow from these numbers.
struct Hand : testing::TestWithParam<const char*>, Designer
{
    Hand()
        : Designer({withLook(infoAt(GetParam(), "It", {140, 90, 210, 108}).set({{"width", 3}, {"height", 6}}),
                             {})})
    {}

    VSObject& it() { return view(u"It"_s); }
    // Dereferenced without a check, so the object must have its box by now. The tests assert that
    // it is selected or that the box is visible before they come here.
    ResizeBox& box() { return *Ref(it().getResizeBox()); }
    // The one event that went out since the last call.
    Sent onlyEvent()
    {
        // The list is copied before forgetSent() empties the record, so front() can still be read.
        // With no event at all the caller gets an empty Sent, and its own checks then fail instead
        // of reading past the end.
        const std::vector<Sent> events = sent();
        EXPECT_EQ(events.size(), 1u) << qPrintable(sentNames().join(u' '));
        forgetSent();
        return events.empty() ? Sent() : events.front();
    }
};

TEST_P(Hand, SelectsMovesAndResizes)
{
    click(it().localToStage({it().width() / 2, as<VSOval>(&it()) ? it().height() / 2 : 8}));
    ASSERT_TRUE(it().isSelected());
    ASSERT_TRUE(it().isResizeBoxVisible());
    // Selecting is local to the pane; the server hears nothing of it.
    EXPECT_THAT(sentNames(), IsEmpty());
    harness.save(u"hand-"_s + Word(GetParam()));

    // The grip for moving lies outside the box, 5 pixels up and left of its corner. The drag of
    // (140, 36) is two columns and two rows.
    const Point handle = box().localToStage({-5, -5});
    drag(handle, handle + Point{140, 36});
    const Sent moved = onlyEvent();
    // A floatable sends the cell it arrives at, 2 + 2 = 4 and 5 + 2 = 7. Every other kind sends
    // its name and the distance in cells, 2 and 2.
    if (as<VSFloatable>(&it()))
        EXPECT_EQ(moved.object("info").attribute(u"x") + u',' + moved.object("info").attribute(u"y"), u"4,7");
    else
        EXPECT_TRUE(says(moved, {{"name", "It"}, {"x", 2}, {"y", 2}}));

    // Plays the server's answer to the move: 140 + 140 = 280 and 90 + 36 = 126. What was sent up
    // to here is then forgotten, because onlyEvent() below counts from the last time the record
    // was emptied.
    run({refresh(
        withLook(infoAt(GetParam(), "It", {280, 126, 210, 108}).set({{"width", 3}, {"height", 6}}), {}))});
    rest();
    forgetSent();
    ASSERT_TRUE(it().isResizeBoxVisible());
    // The selection outlives the refresh, and the box has to follow the object to its new place.
    EXPECT_EQ(box().getRegion(false), it().bounds());
    // The middle of the right edge is pulled by one column, so a floatable reports 210 + 70 = 280
    // pixels.
    const Point edge = box().localToStage({box().width(), box().height() / 2});
    drag(edge, edge + Point{70, 0});
    const Sent resized = onlyEvent();
    if (as<VSFloatable>(&it()))
        EXPECT_EQ(resized.object("info").attribute(u"pixelWidth"), u"280");
    else
        EXPECT_EQ(resized.name(), u"ResizeVSAssemblyEvent");

    // The object now covers columns 4 to 6 and rows 7 to 12, so cell (10, 30) is empty sheet.
    // Clicking there ends the selection, and the formats on offer go with it.
    click(inCell(10, 30));
    EXPECT_FALSE(it().isSelected());
    EXPECT_THAT(pane().formats().all(), IsEmpty());
    // A press on empty sheet draws a band, and this one runs across the whole object on its way to
    // cell (1, 1).
    drag(inCell(10, 30), inCell(1, 1));
    EXPECT_TRUE(it().isSelected());
}

TEST_P(Hand, CopiesAndDeletes)
{
    // The right button selects the object as well as opening its menu, so Copy has something to
    // work on.
    rightClick(it().localToStage({it().width() / 2, 8}));
    ASSERT_TRUE(it().isSelected());
    harness.save(u"menu-"_s + Word(GetParam()));
    click(u"Copy"_s);
    // The last cell clicked says where the copy goes, hence x 8 and y 20 in the event. The click
    // also ends the selection, which is why the object is caught with a band again before it is
    // deleted.
    click(inCell(8, 20));
    key('V', {.ctrl = true});
    EXPECT_TRUE(says(last(u"CopyVSAssemblyEvent"_s), {{"x", 8}, {"y", 20}}));

    // The author is asked before an input goes, as others may depend on it.
    drag(inCell(10, 30), inCell(1, 1));
    key(platform::key::del);
    EXPECT_EQ(sent().back().name(),
              as<VSInput>(&it()) ? u"GetDependingVSAssemblyEvent"_s : u"RemoveVSAssemblyEvent"_s);
    // Pressing the key only sends an event. The object goes when the server's command arrives, and
    // its resize box and formats must not stay behind.
    run({mobile::script::remove("It")});
    rest();
    EXPECT_EQ(harness.find<ResizeBox>(), nullptr);
    EXPECT_THAT(pane().formats().all(), IsEmpty());
}

// The generator at the end names each test after its kind. Test names may hold only letters,
// digits and underscores, so a new entry here has to keep to that, too.
INSTANTIATE_TEST_SUITE_P(Kinds, Hand,
                         testing::Values("Chart", "Table", "EmbeddedTable", "CalcTable", "Crosstab",
                                         "SelectionTree", "SelectionList", "TimeSlider", "Calendar",
                                         "CurrentSelection", "Text", "Image", "Gauge", "Thermometer",
                                         "SlidingScale", "Cylinder", "Slider", "Spinner", "CheckBox",
                                         "RadioButton", "ComboBox", "TextInput", "Submit", "Upload",
                                         "Rectangle", "Oval"),
                         [](const auto& kind) { return kind.param; });

TEST(HandOnHolders, KeysGroupWhatIsSelected)
{
    Designer designer({info("Text", "A", {2, 5, 2, 2}), info("Image", "B", {4, 7, 2, 2})});
    // With Ctrl the second click adds to the selection instead of replacing it. The event then
    // lists the names with a slash between them.
    designer.click(u"A"_s);
    designer.click(u"B"_s, {.ctrl = true});
    designer.key('G', {.ctrl = true});
    EXPECT_EQ(designer.last(u"GroupVSAssemblyEvent"_s).text("names"), u"A/B");
}

TEST(HandOnHolders, AGroupMovesAsOneAndGivesItsMembersToASecondClick)
{
    Designer designer({holder("GroupContainer", "Group", {u"A"_s, u"B"_s}, {2, 5, 4, 4}),
                       info("Text", "A", {2, 5, 2, 2}), info("Image", "B", {4, 7, 2, 2})});
    // The first click on a member selects the whole group; only a second one, with the group
    // already selected, gets through to the member.
    designer.click(u"A"_s);
    EXPECT_THAT(designer.pane().getSelectedViews(), ElementsAre(&designer.view(u"Group"_s)));
    const Point handle = designer.view(u"Group"_s).getResizeBox()->localToStage({-5, -5});
    // One column and one row, sent as the distance 1 and 1 in the group's name.
    designer.drag(handle, handle + Point{70, 18});
    EXPECT_TRUE(says(designer.last(u"MoveVSAssemblyEvent"_s), {{"name", "Group"}, {"x", 1}, {"y", 1}}));
    designer.click(u"A"_s);
    EXPECT_TRUE(designer.view(u"A"_s).isSelected());

    // A member takes its group along, and the other way round.
    designer.click(u"B"_s);
    for (const QString& held : {u"B"_s, u"Group"_s}) {
        // Forgotten before each drag, so that ElementsAre proves one move event per drag,
        // whichever resize box was gripped.
        designer.forgetSent();
        const Point grip = designer.view(held).getResizeBox()->localToStage({-5, -5});
        designer.drag(grip, grip + Point{70, 18});
        EXPECT_THAT(designer.sentNames(), ElementsAre(u"MoveVSAssemblyEvent"));
        EXPECT_TRUE(says(designer.last(u"MoveVSAssemblyEvent"_s), {{"name", "Group"}, {"x", 1}, {"y", 1}}));
    }
}

TEST(HandOnHolders, AMemberIsDraggedOutOfItsTab)
{
    Designer designer({holder("Tab", "Tabs", {u"A"_s, u"B"_s}, {2, 4, 3, 1}).addTexts({{"selected", "A"}}),
                       text("A", {140, 90, 210, 72}), text("B", {140, 90, 210, 72})});
    designer.click(u"A"_s);
    const Point handle = designer.view(u"A"_s).getResizeBox()->localToStage({-5, -5});
    // 350 pixels are five columns, which takes the text from column 2 to column 7.
    designer.drag(handle, handle + Point{350, 180});
    // Both steps travel in one event: event_0 takes the text out of the tab, and event_1 puts it
    // at its new place.
    const Sent both = designer.last(u"MultiEvent"_s);
    EXPECT_TRUE(says({both.object("event_0")}, {{"type", "MOVE_OUT_TAB"}, {"sourceObjName", "A"}}));
    EXPECT_EQ(Sent{both.object("event_1")}.object("info").attribute(u"x"), u"7");
}

TEST(HandOnHolders, WhatIsDraggedOntoATabLeavesItsFrontWhereItIs)
{
    Designer designer({holder("Tab", "Tabs", {u"A"_s, u"B"_s}, {2, 4, 3, 1}).addTexts({{"selected", "B"}}),
                       text("A", {140, 90, 210, 72}), text("B", {140, 90, 210, 72}),
                       text("C", {490, 90, 100, 36})});
    designer.click(u"C"_s);
    const Point handle = designer.view(u"C"_s).getResizeBox()->localToStage({-5, -5});
    // The grip goes from about (485, 85) to (155, 95) on the sheet, which is over the texts that
    // the tab holds. That brings up the question where to put it, and Cancel must leave the tab's
    // front, B, as it was.
    designer.drag(handle, handle + Point{-330, 10});
    designer.click(u"Cancel"_s);
    EXPECT_THAT(designer.sentNames(), IsEmpty());
    EXPECT_TRUE(designer.view(u"B"_s).isVisible());
}

TEST(HandOnHolders, AContainerKeepsNoMarkOfWhatWasDraggedOntoIt)
{
    Designer designer({info("CurrentSelection", "Stack", {2, 5, 4, 10}), text("C", {490, 90, 100, 36})});
    designer.click(u"C"_s);
    const auto look = [&] { return designer.harness.picture(designer.view(u"Stack"_s)); };
    // Compares pictures, as a mark drawn during the drag would show in no event. The drop takes C
    // to (210, 190), inside the container's 280 by 180 pixels from (140, 90).
    const QImage before = look();
    const Point handle = designer.view(u"C"_s).getResizeBox()->localToStage({-5, -5});
    designer.drag(handle, handle + Point{-280, 100});
    designer.click(u"Cancel"_s);
    EXPECT_EQ(look(), before);
}

TEST(HandOnHolders, AFilterLeavesItsContainerForTheSheetOrForGood)
{
    Designer designer({holder("CurrentSelection", "Stack", {u"List"_s}, {2, 4, 3, 12}),
                       info("SelectionList", "List", {2, 5, 3, 6}).addTexts({{"title", "Regions"}})});
    const Point title = designer.view(u"List"_s).localToStage({80, 8});
    // "off" is the distance in cells from the list's own place: from (2, 5) to (8, 7) is 6X2.
    // "movedP" names the container that it leaves.
    designer.drag(title, designer.inCell(8, 7));
    designer.harness.save(u"hand-stack"_s);
    EXPECT_TRUE(says(designer.last(u"VSLayoutEvent"_s),
                     {{"moved", "List"}, {"movedP", "Stack"}, {"option", "move"}, {"off", "6X2"}}));
    // No answer came from the server, so the list is still in its container and the same title can
    // be gripped again. This time the drag ends at a stage point, x 150, and not in a cell, and
    // the list is removed.
    designer.drag(title, {150, title.y});
    EXPECT_TRUE(says(designer.last(u"RemoveVSAssemblyEvent"_s), {{"names", "List"}}));
}

TEST(HandOnATable, BindsAColumnFromTheTreeAndGivesOneBack)
{
    Element columns = element("ColumnSelection");
    // One empty row is there from the start, since the loop fills cells[0]. The loop also adds
    // each name to the column selection, which keeps headers and bound columns in the same order.
    sample::Block block{.names = {u"Day"_s, u"Shop"_s}, .cells = {{}}};
    for (const QString& name : block.names) {
        columns.add(sample::columnRefOf({.name = name}));
        block.cells[0].push_back({name, sample::cellLookOf({}), {sample::Path::Header, name}});
    }
    sample::Bytes rows;
    block.write(rows, 1);
    Designer designer(
        {info("Table", "T", {1, 2, 4, 8})
             .add(columns)
             .add(element("sourceInfo", {{"type", 7}}).addTexts({{"prefix", ""}, {"source", "Orders"}}))});
    // Hands the table its rows the way the server does: the bytes of the block as upper-case hex
    // text, one row from row 0, with nothing more to come.
    designer.run(
        {command("LoadTableLens", {{"name", "T"}, {"mode", 1}, {"start", 0}, {"num", 1}, {"completed", true}})
             .addTexts({{"embedded", QString::fromLatin1(rows.data.toHex().toUpper())}})});
    designer.showShop();
    designer.forgetSent();
    // Counts the columns in the binding that the one event carries, and forgets the event so that
    // the next call again expects exactly one.
    const auto bound = [&] {
        EXPECT_EQ(designer.sent().size(), 1u) << qPrintable(designer.sentNames().join(u' '));
        const std::size_t count =
            designer.sent().at(0).object("info").child(u"ColumnSelection").children.size();
        designer.forgetSent();
        return count;
    };

    const Point header = designer.inCell(2, 3) + Point{40, 4};
    designer.harness.save(u"hand-table"_s);
    // Dragging a header out to stage x 150 gives the column back: of Day and Shop, one is left.
    // Amount, dropped on the table afterwards, makes two again.
    designer.drag(header, {150, header.y});
    EXPECT_EQ(bound(), 1u);
    designer.dragRow(u"Amount"_s, designer.inCell(4, 3));
    EXPECT_EQ(bound(), 2u);
}

TEST(HandOnALine, MovesItAndPullsAnEnd)
{
    Designer designer({withLook(infoAt("Line", "It", {140, 90, 140, 72}), {})
                           .set({{"startPosX", 0}, {"startPosY", 0}, {"endPosX", 140}, {"endPosY", 72}})});
    // The middle of the line: 140 + 70 and 90 + 36.
    designer.click(designer.at({210, 126}));
    ASSERT_TRUE(designer.view(u"It"_s).isSelected());
    designer.harness.save(u"hand-Line"_s);
    // Pulls the end at (280, 162) by one column, so endPosX goes from 140 to 210.
    designer.drag(designer.at({280, 162}), designer.at({350, 162}));
    ASSERT_EQ(designer.sent().size(), 1u);
    EXPECT_EQ(designer.sent().back().object("info").attribute(u"endPosX"), u"210");
    // The line now runs from (140, 90) to (350, 162), and (245, 126) is its new middle. The press
    // hits it only if the line was redrawn without waiting for the server. Moving by one column
    // gives x 3, up from 2.
    designer.drag(designer.at({245, 126}), designer.at({315, 126}));
    ASSERT_EQ(designer.sent().size(), 2u);
    EXPECT_EQ(designer.sent().back().object("info").attribute(u"x"), u"3");
}

}  // namespace
}  // namespace fl
