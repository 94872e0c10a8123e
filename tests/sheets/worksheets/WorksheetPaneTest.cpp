/*
 * Tests the worksheet pane against a scripted server: boxes are added, filled, tapped and dragged,
 * and the events sent are compared as text with their keys in order. Tests about loading decide
 * when an answer arrives, to check what happens when it comes late, belongs to former rows or
 * meets a closed pane. Positions on the grid are cells 70 wide and 18 high, from which the
 * expected coordinates follow. Gestures build on the state left by the ones before them, so their
 * order within a test matters.
 */
#include "fl/control/ws/SheetMessages.h"
#include "fl/control/ws/event/LoadTableDataEvent.h"
#include "fl/control/ws/event/AssemblyEvents.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/ws/ComposedTableAssemblyInfo.h"
#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/gui/ws/DependencyConnector.h"
#include "fl/gui/ws/WSGrid.h"
#include "fl/gui/ws/box/WSTitlePane.h"
#include "fl/gui/ws/table/HeaderCellComponent.h"
#include "fl/gui/ws/table/WSJoinTable.h"
#include "fl/gui/ws/table/WSPreviewTable.h"
#include "tests/sheets/support/Overtaken.h"
#include "tests/sheets/support/ScriptedWorksheet.h"

using namespace Qt::StringLiterals;

namespace fl {

using platform::Point;
namespace key = platform::key;

namespace {

// The stage point x units from the left edge of a header and 9 down, which is the middle of a row
// 18 high.
Point inHeader(const WSDataTable& table, std::size_t column, double x)
{
    return table.getHeaders().at(column)->localToStage({x, 9});
}

}  // namespace

TEST(WorksheetPaneTest, ItsServerClassAndModeChooseTheViewOfAnObject)
{
    ScriptedWorksheet ws;
    const auto viewOf = [&](const Ref<WSAssemblyInfo>& info, int mode) {
        // Earlier boxes go first, so that the lookup by name finds the one just added. A result of
        // "" means that no box was made.
        ws.sheet->removeObjects();
        ws.sheet->addObject(info, mode);
        const Ref<WSObject> box = ws.sheet->getObject(u"T");
        return box ? box->classInfo().bareName() : "";
    };
    // Starts as a hierarchical join that isn't collapsed; the checks below change one property at
    // a time. Design mode shows its sub-tables, runtime mode a preview, and a collapsed join falls
    // back to a plain table.
    const auto join =
        ws.tableInfo<CompositeTableAssemblyInfo>(u"T", {1, 1}, 3, u"x.RelationalJoinTableAssembly");
    join->setHierarchical(true);
    EXPECT_EQ(viewOf(join, AssetConstants::DESIGN_MODE), "WSJoinTable");
    EXPECT_EQ(viewOf(join, AssetConstants::RUNTIME_MODE), "WSPreviewTable");
    join->setIconized(true);
    EXPECT_EQ(viewOf(join, AssetConstants::DESIGN_MODE), "WSDataTable");
    join->setClassName(u"x.Unknown");
    EXPECT_EQ(viewOf(join, AssetConstants::DESIGN_MODE), "");
    // The list has a single entry, so the cases before this one left no trace.
    EXPECT_EQ(ws.takeTraces(), std::vector<Text>{u"Unsupported class found: x.Unknown"});

    // An info with a huge size and place does no harm.
    const auto huge = ws.tableInfo(u"T", {kNaN, 1e9});
    huge->setSize({1e9, 1e9});
    viewOf(huge, AssetConstants::DESIGN_MODE);
    // There are no expectations from here on: filling the huge table, a sub-table it lacks or a
    // name not on the sheet, and removing that name, just have to return.
    ws.fill(u"T");
    ws.fill(u"T/S");
    ws.fill(u"Gone");
    ws.sheet->removeObject(u"Gone", false);
}

TEST(WorksheetPaneTest, TheCountIsAskedForUntilItIsFinal)
{
    ScriptedWorksheet ws;
    WSDataTable& table = ws.addTable(u"T", {1, 1});
    const auto count = [&](int rows, bool isFinal) {
        return sample::baseCommand("LoadTableDataCount", {{"__ID__", "ws1"},
                                                          {"name", "T"},
                                                          {"count", rows},
                                                          {"completed", isFinal},
                                                          {"exceeded", "Too many"}});
    };
    ws.answer(u"LoadTableDataCountEvent"_s, {count(250, true)});
    // A count that isn't final makes the table ask again after a while. The prepared answer of 250
    // is final, so one request is all that follows.
    ws.run({count(200, false)});
    ws.step(2000);
    EXPECT_EQ(ws.sent(u"LoadTableDataCountEvent"_s).size(), 1u);
    EXPECT_TRUE(table.getStatus().view().endsWith(u": 1-4, 250 record(s), Too many"));

    ws.run({count(300, false)});
    // The count of 300 has set up another request. Closing the pane before time moves on has to
    // cancel it, which is why the number of requests stays at one.
    ws.context->closePane(u"ws1");
    ws.step(2000);
    EXPECT_EQ(ws.sent(u"LoadTableDataCountEvent"_s).size(), 1u);
}

TEST(WorksheetPaneTest, TheCountOfFormerRowsSaysNothingOfTheseRows)
{
    mobile::Overtaken<ScriptedWorksheet> ws;
    WSDataTable& table = ws.addTable(u"T", {1, 1});
    int counts = 0;
    // The first request is answered with 400 rows and later ones with 200, so the final count
    // tells which answer was kept.
    ws.on(u"LoadTableDataCountEvent"_s, [&](const mobile::script::Sent&, sample::Answer& answer) {
        answer.add(sample::baseCommand(
            "LoadTableDataCount",
            {{"__ID__", "ws1"}, {"name", "T"}, {"count", ++counts == 1 ? 400 : 200}, {"completed", true}}));
    });
    // Has to come before the first fill, whose request for a count is the one to be overtaken.
    ws.delay("LoadTableDataCountEvent");
    for (int edit = 0; edit < 2; ++edit) {
        ScriptedWorksheet::fill(*ws.sheet, u"T", 3, 100, {}, false);
        ws.settle();
    }
    // The delayed answer comes in after the second fill; taking it would turn the count back to
    // 400.
    ws.arrive();
    EXPECT_EQ(table.getRowCount(), 200);
}

TEST(WorksheetPaneTest, RowsFromBeforeAChangeAreAskedForAgain)
{
    ScriptedWorksheet ws;
    ws.addTable(u"T", {1, 1});
    ws.answer(u"LoadTableDataEvent"_s,
              {sample::baseCommand(
                  "LoadTableData",
                  {{"__ID__", "ws1"}, {"name", "T"}, {"start", 1}, {"num", 4}, {"completed", true}})});
    // Holds back the answer, so that the change below happens while the rows are still on their
    // way.
    ws.hold(u"LoadTableDataEvent"_s);
    ws.sheet->fireAssetEvent(make<LoadTableDataEvent>(u"T"));
    ws.sheet->fireAssetEvent(make<SetPrimaryAssemblyEvent>(u"T"));
    ws.settle();
    ws.release();
    ws.settle();
    // The first request was overtaken by the change, and the second one fetches the rows as they
    // are now.
    EXPECT_EQ(ws.sent(u"LoadTableDataEvent"_s).size(), 2u);
}

TEST(WorksheetPaneTest, BoxesAreSelectedMovedCopiedAndCollapsed)
{
    ScriptedWorksheet ws;
    WSDataTable& a = ws.addTable(u"A", {1, 1});
    WSDataTable& b = ws.addTable(u"B", {6, 1});
    ws.tap(b, {100, 60});
    // Adds to the selection instead of replacing it. B was selected first, and the move event
    // names the boxes in that order.
    ws.sheet->setSelectedObject(Ref<GridObject>(&a), true);
    ws.harness.key(key::left);
    ws.settle();
    EXPECT_EQ(ws.keysOf(u"MoveAssemblyEvent"_s), u"name=B/A x=-1 y=0");

    ws.sheet->cutObjects();
    ws.sheet->pasteObjects(Position(2, 20));
    ws.settle();
    EXPECT_EQ(ws.keysOf(u"CopyAssemblyEvent"_s), u"name=A/B x=2 y=20 cut=true sourceID=ws1");
    // Cut boxes can be pasted once; afterwards there is nothing left to paste.
    EXPECT_FALSE(ws.sheet->supportsPaste());

    // Separates the coming double tap from earlier taps.
    ws.harness.step(1000);
    for (int tap = 0; tap < 2; ++tap)
        ws.tap(a, {60, 9});
    EXPECT_EQ(ws.keysOf(u"IconizeAssemblyEvent"_s), u"name=A iconized=true");

    ws.sheet->renameObject(u"A", u"Z");
    // The box was added first but is found at the end of the list here, so a position in this list
    // doesn't tell the order of adding.
    EXPECT_EQ(ws.sheet->getObjects().back()->getName(), u"Z");
}

TEST(WorksheetPaneTest, ColumnsAreSelectedRenamedResizedMovedJoinedAndDraggedOut)
{
    ScriptedWorksheet ws;
    WSDataTable& a = ws.addTable(u"A", {1, 1}, 6);
    WSDataTable& b = ws.addTable(u"B", {1, 12});
    // Joins the headers in the order of selection, which shows the starting column of a range
    // first.
    const auto selected = [&] {
        QString names;
        const List<Ref<ColumnInfo>> columns = a.getSelectedColumns();
        for (const Ref<ColumnInfo>& column : *columns)
            names += column->getHeader().string();
        return names;
    };
    a.selectColumn(2);
    a.selectColumn(5, WSDataTable::Choice::range);
    EXPECT_EQ(selected(), u"c2c3c4c5");
    // A range starts from the last plain selection, column 2, and replaces the former range. So 2
    // to 5 gives way to 2, 0, 1: the start first, then the others in ascending order.
    a.selectColumn(0, WSDataTable::Choice::range);
    EXPECT_EQ(selected(), u"c2c0c1");

    // Dropping on the left part of column 2 places the column in front of it. With column 0 taken
    // out, that is index 1.
    ws.drag(inHeader(a, 0, 12), inHeader(a, 2, 12));
    EXPECT_EQ(ws.keysOf(u"SetColumnIndexEvent"_s), u"tname=A oindex=0 index=1");
    ws.drag(inHeader(a, 1, 12), inHeader(b, 0, 12));
    EXPECT_EQ(ws.keysOf(u"JoinTableEvent"_s), u"lname=A rname=B");
    // An empty spot of the grid: past the offsets of 40 and 18, the point lies 20 units into
    // column 8 and 4 units into row 20.
    ws.drag(inHeader(b, 1, 12), {40 + 8 * 70 + 20, 18 + 20 * 18 + 4});
    EXPECT_EQ(ws.keysOf(u"DragColumnsEvent"_s), u"tname=B x=8 y=20");
    // Starting at 69 of 70 grabs the right edge. It is dropped at 2 * 70 + 40 = 180, or 2.57
    // columns, which is sent as 3 whole ones.
    ws.drag(inHeader(b, 0, 69), inHeader(b, 2, 40));
    EXPECT_EQ(ws.keysOf(u"ResizeColumnEvent"_s), u"tname=B width=3");

    ws.harness.step(1000);
    for (int tap = 0; tap < 2; ++tap)
        ws.tap(*b.getHeaders().back(), {12, 9});
    ws.harness.type(u" Sum "_s);
    // Tab commits the name without the spaces around it and moves the focus on.
    ws.harness.key(key::tab);
    ws.settle();
    EXPECT_EQ(ws.keysOf(u"RenameColumnEvent"_s), u"tname=B alias=Sum IsPreviewTable=false");
    // The focus goes on to the first header, where Escape sends nothing.
    EXPECT_TRUE(b.getHeaders().front()->hasFocus());
    ws.harness.type(u"x"_s);
    ws.harness.key(key::escape);
    ws.settle();
    EXPECT_FALSE(ws.shows(u"x"_s));
    // A name that is emptied before Escape isn't sent either, nor is one that stays the same.
    for (const auto& keys : {std::vector<int>{key::del, key::escape}, {key::enter}}) {
        ws.harness.step(1000);
        for (int tap = 0; tap < 2; ++tap)
            ws.tap(*b.getHeaders().front(), {12, 9});
        for (const int code : keys)
            ws.harness.key(code);
        ws.settle();
        EXPECT_FALSE(ws.shows(u"designer.property.emptyNullError"_s));
    }
    // Still the one rename from the Tab above, so neither Escape nor an unchanged name sent
    // another.
    EXPECT_EQ(ws.sent(u"RenameColumnEvent"_s).size(), 1u);
    ws.harness.save(u"worksheet-tables"_s);
}

TEST(WorksheetPaneTest, AConnectorShowsWithItsBoxAndIsDraggedToAnotherOne)
{
    ScriptedWorksheet ws;
    // Holds the place of A, its width in columns, the place of B and the expected path. In the
    // first case A ends at (1 + 2) * 70 = 210 and its title is centred at 2 * 18 + 9 = 45. The
    // line bends at 315, half a column before B at 350, as it bends half a column outside B in the
    // other cases.
    const std::tuple<Position, int, Position, std::array<Point, 4>> cases[] = {
        {{1, 2}, 2, {5, 2}, {{{210, 45}, {315, 45}, {315, 45}, {350, 45}}}},
        {{3, 1}, 1, {0, 4}, {{{210, 27}, {105, 27}, {105, 81}, {70, 81}}}},
        {{0, 1}, 1, {0, 4}, {{{70, 27}, {105, 27}, {105, 81}, {70, 81}}}},
        {{2, 1}, 3, {3, 14}, {{{140, 27}, {175, 27}, {175, 261}, {210, 261}}}},
    };
    for (const auto& [from, columns, to, path] : cases) {
        ws.sheet->removeObjects();
        ws.addTable(u"A", from, columns);
        ws.addTable(u"B", to, 1);
        // Makes A depend on B, which creates the connector; its path stays empty until one of its
        // boxes is selected.
        ws.sheet->refreshObject({}, listOf<Value>({u"B"}), u"A");
        ws.settle();
        EXPECT_FALSE(ws.sheet->connectors().at(0)->path());
        ws.sheet->setSelectedObject(ws.sheet->getObject(u"B"), false);
        ws.settle();
        EXPECT_TRUE(ws.sheet->connectors().at(0)->path() == path) << from.x;
    }
    const WSDataTable& other = ws.addTable(u"C", {8, 14});
    // Relies on the last case above, whose line runs down at x = 175 from 27 to 261. The press at
    // 178 is 3 units beside it and still catches it.
    ws.drag(ws.sheet->getGrid()->componentsPane().localToStage({178, 200}), other.localToStage({100, 60}));
    EXPECT_EQ(ws.keysOf(u"ChangeDependencyEvent"_s), u"source=A target=B newtarget=C");
}

TEST(WorksheetPaneTest, AJoinShowsItsTablesAndALineForEachCondition)
{
    ScriptedWorksheet ws;
    const auto join =
        ws.tableInfo<CompositeTableAssemblyInfo>(u"J", {1, 1}, 6, u"x.RelationalJoinTableAssembly");
    join->setHierarchical(true);
    join->setSize({6, 8});
    join->setTableAssemblyInfos(
        listOf<Ref<TableAssemblyInfo>>({ws.tableInfo(u"A", {}), ws.tableInfo(u"B", {})}));
    const auto conditions = make<TableAssemblyOperator>();
    // The numbers are column positions in A and B. The condition on column 7 of A gets no line,
    // which is why two connectors are expected for three conditions.
    for (const auto& [left, right, operation] : {std::tuple(0, 0, Operator::LEFT_JOIN),
                                                 {2, 1, Operator::LESS_EQUAL_JOIN},
                                                 {7, 1, Operator::INNER_JOIN}}) {
        const auto condition = make<Operator>();
        condition->setOperation(operation);
        condition->setLeftAttribute(ws.column(u"A", left));
        condition->setRightAttribute(ws.column(u"B", right));
        conditions->addOperator(condition);
    }
    join->setOperator(u"A", u"B", conditions);
    ws.sheet->addObject(join, AssetConstants::DESIGN_MODE);
    // A sub-table is addressed by the name of its join, a slash and its own name.
    ws.fill(u"J/A");
    ws.fill(u"J/B");
    auto& box = dynamic_cast<WSJoinTable&>(*ws.sheet->getObject(u"J"));
    ASSERT_EQ(box.connectors().size(), 2u);
    EXPECT_EQ(box.connectors()[1].level, 2);
    // B starts at column 3 of the box, and the middle of its column 1 is 3 + 1 + 0.5 = 4.5 columns
    // from the left.
    EXPECT_EQ(box.connectors()[1].x2, 4.5 * 70);
    // The six columns are shared evenly, so B begins at 3 * 70 = 210. Of the eight rows, 6 are
    // left for the sub-table, which starts below the title.
    EXPECT_EQ(box.getSubTables()[1]->bounds(), (platform::Rect{210, 18, 210, 6 * 18}));
    // A tap on the mark of a condition's line selects the whole box.
    ws.tap(box, {box.connectors()[0].mark(), box.connectors()[0].y});
    EXPECT_TRUE(box.isSelected());
    ws.harness.save(u"worksheet-join"_s);

    // Dropping the title of B on the left part of A's title asks for B to be placed before A.
    ws.drag(box.getSubTables()[1]->localToStage({80, 9}), box.getSubTables()[0]->localToStage({30, 9}));
    EXPECT_EQ(ws.keysOf(u"MoveSubTableEvent"_s), u"table=A from=J/B parent=J before=true");
    // One tap near the left end of the title is enough here, while the plain table above was
    // collapsed by a double tap further right. The event also names the parent, as the table is
    // part of a join.
    ws.tap(*box.getSubTables()[0], {10, 9});
    EXPECT_EQ(ws.keysOf(u"IconizeAssemblyEvent"_s), u"name=A parent=J iconized=true");
}

}  // namespace fl
