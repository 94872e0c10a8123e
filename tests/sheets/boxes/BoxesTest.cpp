/*
 * Works on a worksheet with pointer, keys and menus and checks what it asks of the server.
 * Composer places boxes at cells of the grid, given as column and row; gestures are made between
 * points on the stage, which shifted() moves by whole cells. Then taken() hands over the requests
 * since it was last asked, each as one line of text. Requests are only recorded, so a box stays as
 * it was until a test brings new data with fill() or refreshObject(), and points measured early
 * stay usable.
 */
#include "fl/data/ws/MirrorAssemblyInfos.h"
#include "fl/data/ws/RangeRefs.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/gui/designer/worksheet/AssemblyActions.h"
#include "fl/gui/designer/worksheet/CompositionUtil.h"
#include "fl/gui/designer/worksheet/JoinActions.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/gui/ws/DependencyConnector.h"
#include "fl/gui/ws/table/HeaderCellComponent.h"
#include "fl/gui/ws/table/WSConcatenatedTable.h"
#include "fl/gui/ws/table/WSMirrorTable.h"
#include "fl/util/Codings.h"
#include "fl/widget/menu/VSMenu.h"
#include "tests/sheets/boxes/Composer.h"
#include "tests/sheets/support/DialogRecorder.h"

using namespace Qt::StringLiterals;

namespace fl {
namespace {

using platform::Point;
using testing::ElementsAre;
using testing::IsEmpty;
namespace key = platform::key;

// A table is three columns wide and six rows high here, so T covers columns 5 to 7 and rows 10 to
// 15. M meets its right side at column 8, its left side from column 2 (2 + 3 = 5), its top from
// row 4 (4 + 6 = 10) and its bottom from row 16. Of two tables, the left or upper one is named
// first.
TEST(BoxesTest, ABoxThatIsDroppedEdgeToEdgeIsComposedWithTheOther)
{
    Composer ws;
    ws.addTable(u"T", {5, 10});
    const WSObject& table = ws.addTable(u"M", {1, 1});
    const WSObject& condition = ws.add(ws.namedInfo<ConditionAssemblyInfo>(u"Big", u"Condition", {10, 1}));
    const struct
    {
        const WSObject& box;
        // The cell that the box is taken to. A move is sent as a distance: M from 1, 1 to 9, 10
        // gives x=8 y=9, and to 0, 0 gives -1 and -1. One column of space, as at 9, 10, or one row
        // of offset, as at 8, 11, is enough for a plain move.
        Position to;
        const char* event;
    } drops[] = {{table, {8, 10}, "MergeCross from=T to=M moved=M"},
                 {table, {2, 10}, "MergeCross from=M to=T moved=M"},
                 {table, {5, 4}, "ConcatenateTable left=M right=T op=1536"},
                 {table, {5, 16}, "ConcatenateTable left=T right=M op=1536"},
                 {table, {9, 10}, "MoveAssembly name=M x=8 y=9"},
                 {table, {8, 11}, "MoveAssembly name=M x=7 y=10"},
                 {table, {7, 1}, "MoveAssembly name=M x=6 y=0"},
                 {table, {0, 0}, "MoveAssembly name=M x=-1 y=-1"},
                 {condition, {4, 10}, "MergeCondition from=Big to=T"},
                 {condition, {5, 7}, "MoveAssembly name=Big x=-5 y=6"}};
    for (const auto& [box, to, event] : drops) {
        // Measured anew in each round and shifted by the difference between the target and the
        // present cell. As the last request was only recorded, each round starts from the same
        // place.
        const Point title = ws.titleOf(box);
        ws.drag(title, ws.shifted(title, int(to.x) - box.cells().col, int(to.y) - box.cells().row));
        EXPECT_THAT(ws.taken(), ElementsAre(event));
        // The resize box stands 3 pixels outside its box and has to be back there after each drop,
        // whatever the drop led to.
        EXPECT_EQ(box.getResizeBox()->x(), box.x() - 3);
    }
}

TEST(BoxesTest, TheNameOfABoxThatIsCutOffStaysBesideTheRowNumbers)
{
    Composer ws;
    const WSDataTable& table = ws.addTable(u"Orders", {1, 1});
    // Moves the left part of the box out of sight, and with it the place where its name would
    // stand.
    ws.worksheet().getScrollPane()->setHorizontalScrollPosition(100);
    ws.rest();
    const platform::DisplayObject* name = ws.harness.find(u"Orders"_s);
    // The same text could be found elsewhere on the screen, so it has to be the one inside the
    // box.
    ASSERT_TRUE(name && name->isInside(&table));
    // Asks what the pointer would meet at the left end of the name. If the name had slid beneath
    // the row numbers, that would be something outside the table.
    const auto* hit = ws.harness.stage().pointer().target(name->localToStage({1, 5}));
    EXPECT_TRUE(hit && hit->isInside(&table));
}

TEST(BoxesTest, ABoxStaysInTheHandWhileItsLastChangeIsAnswered)
{
    Composer ws;
    const WSObject& table = ws.addTable(u"T", {2, 2});
    const Point title = ws.titleOf(table);
    ws.hold(title, ws.shifted(title, 3, 4));
    // New data for T comes between press and release. If it ended the drag or changed where the
    // drag began, the 3 columns and 4 rows wouldn't come out below.
    ws.worksheet().refreshObject(ScriptedWorksheet::tableInfo(u"T", {2, 2}, 3), {}, u"T");
    ws.rest();
    ws.harness.stage().pointer().release(ws.shifted(title, 3, 4), Composer::kMouse);
    ws.rest();
    EXPECT_THAT(ws.taken(), ElementsAre("MoveAssembly name=T x=3 y=4"));
}

TEST(BoxesTest, TabLeadsThroughBoxesAndTheirColumnsToTheirMenus)
{
    Composer ws;
    const WSObject& orders = ws.addTable(u"Orders", {1, 1}, 2);
    ws.addTable(u"Staff", {6, 1}, 1);
    // Starts at an empty place 20 rows below the title, so that no box is selected when the first
    // Tab comes.
    ws.click(ws.shifted(ws.titleOf(orders), 0, 20));
    QStringList stops;
    // Ends after five stops, or after twenty tabs if they don't come. A tab that selects no box
    // adds no stop, so other controls on the way don't disturb the order.
    for (int i = 0; i < 20 && stops.size() < 5; ++i) {
        ws.key(key::tab);
        for (const Ref<WSObject>& box : ws.worksheet().getObjects()) {
            // The cast gives null for a box that isn't a table, so this relies on tables being the
            // only boxes in the sheet.
            const List<Ref<ColumnInfo>> columns = as<WSDataTable>(box)->getSelectedColumns();
            // A box counts as selected while one of its columns is. The header is added to tell
            // the two stops apart, as Orders and Orders c0.
            if (box->isSelected())
                stops << box->getName().string() +
                             (columns->isEmpty() ? u""_s : u' ' + columns->at(0)->getHeader().string());
        }
    }
    EXPECT_THAT(stops, ElementsAre(u"Orders", u"Orders c0", u"Orders c1", u"Staff", u"Staff c0"));

    // This is Shift+F10, the usual key for a context menu. It has to work from the column where
    // Tab has stopped.
    ws.key(key::f1 + 9, {.shift = true});
    ws.harness.save(u"column-menu-by-key"_s);
    EXPECT_TRUE(ws.harness.find<VSMenu>());
}

TEST(BoxesTest, EscapeLeavesNoCompositionStanding)
{
    Composer ws;
    const WSObject& other = ws.addTable(u"T", {5, 10});
    const WSObject& table = ws.addTable(u"M", {1, 1});
    // Seven columns and nine rows take M from 1, 1 to 8, 10, right beside T, so letting go there
    // would compose the two.
    const Point beside = ws.shifted(ws.titleOf(table), 7, 9);
    ws.hold(ws.titleOf(table), beside);
    EXPECT_TRUE(other.isMatched());
    ws.harness.save(u"boxes-matched"_s);
    ws.key(key::escape);
    // The button is let go at the matching place, but after Escape, so nothing may be sent. The
    // list is first read after the resize below and would show a request from here as well.
    ws.harness.stage().pointer().release(beside, ws.kMouse);
    ws.step(600);
    EXPECT_FALSE(other.isMatched());
    EXPECT_EQ(table.getResizeBox()->y(), table.y() - 3);

    // Three pixels outside the corner the resize box can be grabbed. A resize is sent as a move
    // and a size: from this corner the move is 0, 0, and 3 by 6 becomes 4 by 8.
    const Point corner = table.localToStage({table.width() + 3, table.height() + 3});
    ws.drag(corner, ws.shifted(corner, 1, 2));
    EXPECT_THAT(ws.taken(),
                ElementsAre("MoveAssembly name=M x=0 y=0", "ResizeAssembly tname=M width=4 height=8"));
    // Pushing the left edge in by one column moves the box one to the right and makes it 2 wide.
    // The height is 6 again, since the resize before was only recorded.
    const Point edge = table.localToStage({-3, 30});
    ws.drag(edge, ws.shifted(edge, 1, 0));
    EXPECT_THAT(ws.taken(),
                ElementsAre("MoveAssembly name=M x=1 y=0", "ResizeAssembly tname=M width=2 height=6"));
}

TEST(BoxesTest, ThoseInARubberBandMoveTogetherAndAreCopiedWithControl)
{
    Composer ws;
    const WSObject& a = ws.addTable(u"A", {1, 2});
    const WSObject& b = ws.addTable(u"B", {1, 10});
    ws.addTable(u"T", {8, 2});
    // The band begins outside A and ends within B, so it is enough that it touches a box. It
    // doesn't reach T, which starts at column 8.
    ws.drag(a.localToStage({-30, -10}), b.localToStage({60, 40}));
    ws.harness.save(u"boxes-selected"_s);
    ws.drag(ws.titleOf(a), ws.shifted(ws.titleOf(a), 4, 0));
    EXPECT_THAT(ws.taken(), ElementsAre("MoveAssembly name=A/B x=4 y=0"));
    // B wasn't the one under the pointer, yet its resize box has to be back in place too.
    EXPECT_EQ(b.getResizeBox()->x(), b.x() - 3);

    // A copy names a cell and not a distance: A at 1, 2 moved by 4, 0 gives 5, 2. Dragging B,
    // which stands at 1, 10, must give the same, so the cell doesn't depend on the box that was
    // grabbed.
    for (const WSObject* dragged : {&a, &b}) {
        ws.drag(a.localToStage({-30, -10}), b.localToStage({60, 40}));
        ws.drag(ws.titleOf(*dragged), ws.shifted(ws.titleOf(*dragged), 4, 0), {.ctrl = true});
        EXPECT_THAT(ws.taken(), ElementsAre("CopyAssembly name=A/B x=5 y=2 cut=false sourceID=ws1"));
    }
}

TEST(BoxesTest, SelectedTablesAreComposedInTheOrderOfTheirSelection)
{
    Composer ws;
    for (const auto& [name, row, columns] :
         {std::tuple(u"A", 1, 3), {u"B", 8, 3}, {u"C", 15, 3}, {u"Wide", 22, 4}})
        ws.addTable(Text(QStringView(name)), {1, double(row)}, columns);
    ws.add(ws.namedInfo(u"Rate", u"Variable", {7, 1}));
    // Control adds each click to the selection, so the order of the names is the order of
    // selecting. Clearing first keeps the previous selection out.
    const auto select = [&](const QStringList& names) {
        ws.worksheet().clearSelectedObjects();
        for (const QString& name : names)
            ws.click(name, {.ctrl = true});
    };
    AnalyzerContext* context = &ws.analyzer();

    select({u"C"_s, u"A"_s, u"B"_s});
    // Three selected tables give no tables for a join, while the concatenation below takes them
    // all.
    EXPECT_THAT(CompositionUtil::getJoinTables(ws.worksheet()), IsEmpty());
    make<UnionAction>(context)->run();
    ws.settle();
    QString names;
    const mobile::script::Sent event = ws.last(u"ConcatenateTableEvent"_s);
    // The names are encoded in the event, so their texts are strung together and decoded as one.
    // CAB is the order of selecting; the order of adding would give ABC.
    for (const auto& item : event.object("assemblies").children)
        names += item.text;
    EXPECT_EQ(Tool::byteDecode(Text(names)), u"CAB");
    EXPECT_THAT(ws.taken(), ElementsAre("ConcatenateTable op=1536"));

    select({u"A"_s, u"Wide"_s});
    // Three columns and four can't be united, so this sends nothing, and the one request in the
    // list is that of the merge join.
    make<UnionAction>(context)->actionPerformed();
    make<MergeJoinAction>(context)->run();
    ws.settle();
    EXPECT_THAT(ws.taken(), ElementsAre("MergejoinTable"));

    select({u"A"_s, u"Rate"_s});
    // A variable can't be joined with a table. The action is disabled for it, and a direct call of
    // mergeTables() has to throw.
    EXPECT_FALSE(make<InnerJoinAction>(context)->isEnabled());
    EXPECT_THROW(CompositionUtil::mergeTables(*context, Operator::LEFT_JOIN), std::invalid_argument);
}

TEST(BoxesTest, MenusOfBoxesColumnsAndTheGridSendWhatTheySay)
{
    Composer ws;
    WSDataTable& table = ws.addTable(u"T", {1, 1});
    table.tableInfo().setLiveData(true);
    const auto mirror = ws.namedInfo<MirrorVariableAssemblyInfo>(u"Rate", u"Variable", {6, 1});
    mirror->setImpl(make<MirrorAssemblyImpl>(make<AssetEntry>(), true));
    const Point variable = ws.titleOf(ws.add(mirror));
    const auto big = ws.namedInfo<ConditionAssemblyInfo>(u"Big", u"Condition", {8, 1});
    big->setAttachedSource(make<SourceInfo>(SourceInfo::QUERY, u"sales", u"orders"));
    // The status adds the attached source to the name, with its two parts joined by a dot.
    EXPECT_EQ(ws.add(big).getStatus(), u"Big[sales.orders]");
    const Point range = ws.titleOf(ws.add(ws.namedInfo(u"Spring", u"DateRange", {10, 1})));
    const Point grouping = ws.titleOf(ws.add(ws.namedInfo(u"Zones", u"NamedGroup", {12, 1})));
    // The points are measured once for all the choices. They stay right because no box moves or
    // goes, not even after Remove, which is only recorded like the others.
    const Point title = ws.titleOf(table), header = table.getHeaders()[1]->localToStage({10, 9});

    ws.rightClick(title);
    ws.harness.save(u"boxes-menu"_s);
    ws.key(key::escape);
    // Each choice must send exactly one request. Rotate, Mirror and Convert To Embedded Table name
    // the cell 2, 1, which is one column to the right of where T stands.
    const std::tuple<Point, const char*, const char*> choices[] = {
        {title, "Preview", "PreviewTable tname=T worksheetid=ws1"},
        {title, "Show Plan...", "ShowPlan tname=T"},
        {title, "Set As Primary", "SetPrimaryAssembly name=T"},
        {title, "Show Meta Data", "SetTableDataMode tname=T"},
        {title, "Rotate", "RotateTable name=T x=2 y=1"},
        {title, "Mirror", "MirrorAssembly name=T x=2 y=1"},
        {title, "Convert To Embedded Table", "ConvertEmbedded name=T x=2 y=1"},
        {header, "Delete Column(s)", "DeleteColumn tname=T"},
        {variable, "Properties...", "EditVariable variablename=Rate"},
        {variable, "Update Mirror", "UpdateMirror name=Rate"},
        {range, "Properties...", "EditDateRange name=Spring"},
        {grouping, "Properties...", "EditGrouping name=Zones"},
        {grouping, "Remove", "RemoveAssembly names=Zones"}};
    for (const auto& [at, item, event] : choices) {
        ws.choose(at, QString::fromUtf8(item));
        EXPECT_THAT(ws.taken(), ElementsAre(event));
    }

    ws.choose(range, u"Cut"_s);
    // The paste goes to the cell under the pointer: 1 + 2 and 1 + 12 give 3, 13. That Spring was
    // cut shows in cut=true, and no separate request removes it.
    ws.choose(ws.shifted(title, 2, 12), u"Paste"_s);
    EXPECT_THAT(ws.taken(), ElementsAre("CopyAssembly name=Spring x=3 y=13 cut=true sourceID=ws1"));

    // The last column of a table can't be deleted.
    for (int col = 0; col < 3; ++col)
        ws.click(ws.shifted(header, col - 1, 0), {.ctrl = true});
    // The point belongs to the second column, so the offsets -1, 0 and 1 above have selected all
    // three.
    ws.choose(header, u"Delete Column(s)"_s);
    EXPECT_THAT(ws.taken(), IsEmpty());
}

TEST(BoxesTest, TheDeleteKeyTakesTheSelectedColumnsAndOnlyWithoutThemTheBox)
{
    Composer ws;
    WSDataTable& table = ws.addTable(u"T", {1, 1}, 2);
    for (const Ref<HeaderCellComponent>& header : table.getHeaders()) {
        // In the second round the first column is still selected, as its deletion was only
        // recorded. Deleting both would leave no column, so the key must do nothing then, and it
        // mustn't remove the box in their place. Two presses thus give one request.
        ws.click(header->localToStage({10, 9}), {.ctrl = true});
        ws.key(key::del);
    }
    EXPECT_THAT(ws.taken(), ElementsAre("DeleteColumn tname=T"));
    // A click on the title takes the columns out of the selection and leaves the box, so Delete
    // now means the box.
    ws.click(ws.titleOf(table));
    ws.key(key::del);
    EXPECT_THAT(ws.taken(), ElementsAre("RemoveAssembly names=T"));
}

TEST(BoxesTest, ADeleteKeyThatIsHeldTakesTheColumnsAndNotTheBoxAsWell)
{
    Composer ws;
    WSDataTable& table = ws.addTable(u"T", {1, 1}, 2);
    ws.click(table.getHeaders()[0]->localToStage({10, 9}));
    for (int i = 0; i < 3; ++i) {
        // Pressed three times without a release, as a held key repeats. Only the first may act: a
        // repeat that found no column selected any more would take the box.
        platform::Keyboard::press(key::del, u'\0', {});
        ws.settle();
    }
    // Keyboard is reached through static functions, so a key that stays down could disturb the
    // next test.
    platform::Keyboard::release(key::del, u'\0', {});
    EXPECT_THAT(ws.taken(), ElementsAre("DeleteColumn tname=T"));
}

TEST(BoxesTest, AColumnStaysSelectedAndKeepsItsMenuAndItsNewNameWhenOthersGo)
{
    Composer ws;
    WSDataTable& table = ws.addTable(u"T", {1, 1}, 4);
    // Reads the selection as names, because the positions shift when columns go.
    const auto selected = [&] {
        std::vector<Text> names;
        const List<Ref<ColumnInfo>> columns = table.getSelectedColumns();
        for (const Ref<ColumnInfo>& column : *columns)
            names.push_back(column->getHeader());
        return names;
    };
    const platform::Point second = table.getHeaders()[1]->localToStage({10, 9});
    ws.click(second);
    // Two columns on from the second one, so c1 and c3 are selected.
    ws.click(ws.shifted(second, 2, 0), {.ctrl = true});
    // Three columns are left, beginning with c1, and each moves one place to the left. A selection
    // kept by position would now mean c2 and a place past the end.
    ws.fill(u"T", 3, 4, {1, 0});
    EXPECT_THAT(selected(), ElementsAre(u"c1", u"c3"));
    ws.fill(u"T", 2, 4, {2, 0});
    EXPECT_THAT(selected(), ElementsAre(u"c3"));

    // The second place holds c3 by now. The columns shift once more while its name is being
    // edited, and both the field and the typed name have to stay with c3.
    ws.doubleClick(second);
    ws.fill(u"T", 1, 4, {3, 0});
    ws.harness.type(u"Supplier"_s);
    ws.key(platform::key::enter);
    EXPECT_EQ(ws.last(u"RenameColumnEvent"_s).text("alias"), u"Supplier"_s);
    EXPECT_THAT(selected(), ElementsAre(u"c3"));

    // The next one comes into sight when a selected one goes.
    ws.fill(u"T", 5);
    ws.click(table.getHeaders()[0]->localToStage({10, 9}));
    EXPECT_THAT(selected(), ElementsAre(u"c0"));
    // Now c0 goes and c1 takes its place in front, but it mustn't take over the selection.
    ws.fill(u"T", 4, 4, {1, 0});
    EXPECT_THAT(selected(), IsEmpty());
}

TEST(BoxesTest, SeveralColumnsArriveTogetherAndInTheirOrder)
{
    Composer ws;
    WSDataTable& table = ws.addTable(u"T", {1, 1}, 6);
    const auto header = [&](int index, double x) {
        return table.getHeaders()[std::size_t(index)]->localToStage({x, 9});
    };
    ws.click(header(1, 20));
    // Columns 1 and 2 are dropped on the right part of column 4. First c1 goes from 1 to 4, which
    // gives c0 c2 c3 c4 c1 c5. That puts c2 at 1, so the second request has the same numbers and
    // leads to c0 c3 c4 c1 c2 c5.
    ws.drag(header(2, 20), header(4, 55), {.ctrl = true});
    EXPECT_THAT(ws.taken(), ElementsAre("SetColumnIndex tname=T oindex=1 index=4",
                                        "SetColumnIndex tname=T oindex=1 index=4"));

    // Another table is joined with the one that was grabbed.
    const WSDataTable& other = ws.addTable(u"U", {1, 10});
    // Both c1 and c2 are selected again, but c2 is under the pointer, so the join has to name c2.
    ws.click(header(1, 20));
    ws.drag(header(2, 20), other.getHeaders()[0]->localToStage({20, 9}), {.ctrl = true});
    EXPECT_THAT(ws.last(u"JoinTableEvent"_s).xml.toXml().toStdString(),
                testing::HasSubstr("attribute=\"c2\""));
}

TEST(BoxesTest, TheDialogsOfTheToolbarKeepWhatWasCopied)
{
    Composer ws;
    ws.click(ws.titleOf(ws.addTable(u"T", {1, 1})));
    ws.key('C', {.ctrl = true});
    // While the sheet can't be edited, Save opens the same dialog as Save As. Once it can be,
    // further down, Save sends its request at once.
    ws.worksheet().setEditable(false);
    const std::pair<QString, QString> dialogs[] = {{u"Save As"_s, u"Save Worksheet"_s},
                                                   {u"Save"_s, u"Save Worksheet"_s},
                                                   {u"Options"_s, u"Worksheet Options"_s}};
    for (const auto& [label, title] : dialogs) {
        ws.click(label);
        EXPECT_TRUE(ws.shows(title)) << qPrintable(label);
        ws.key(key::escape);
        // The dialog has taken the keys and given them back, and the copied table must still be
        // there to paste.
        EXPECT_TRUE(ws.worksheet().supportsPaste()) << qPrintable(label);
    }
    ws.worksheet().setEditable(true);
    ws.click(u"Save"_s);
    ws.click(u"New Worksheet"_s);
    EXPECT_EQ(ws.sent(u"SaveWorksheetEvent"_s).size() + ws.sent(u"NewWorksheetEvent"_s).size(), 2u);
    EXPECT_TRUE(ws.worksheet().supportsPaste());
}

TEST(BoxesTest, TheButtonOfARangeNamesTheColumnThatItComesFrom)
{
    Composer ws;
    WSDataTable& table = ws.addTable(u"T", {1, 1}, 1);
    for (const Text& source : {Text(u"Ordered"), Text(u"Shipped")}) {
        // The range is called Year in both rounds, and only the column beneath it differs. A hint
        // that was taken from the name, or made once and kept, would fail.
        const auto range = make<DateRangeRef>(u"Year", make<AttributeRef>(Text(), source));
        const auto columns = make<ColumnInfoItemList>();
        columns->addItem(make<ColumnInfo>(make<ColumnRef>(range), nullptr, nullptr, nullptr, u"T", u"Year"));
        table.setColumnInfo(columns);
        ws.settle();
        ws.click(table.getHeaders()[0]->localToStage({5, 9}));
        EXPECT_TRUE(ws.harness.findWhere([&](platform::DisplayObject& object) {
            return as<TitleButton>(&object) && as<TitleButton>(&object)->toolTip() == source;
        })) << qPrintable(source.string());
    }
}

TEST(BoxesTest, WhatOnlyAServersDialogCanDoSaysThatItIsNotAvailable)
{
    Composer ws;
    const WSDataTable& table = ws.addTable(u"T", {1, 1});
    // The dialog has nothing but its message to offer, so confirming it with Enter mustn't send a
    // request.
    ws.choose(ws.titleOf(table), u"Unpivot"_s);
    EXPECT_TRUE(ws.shows(u"Unpivot Data"_s) && ws.shows(u"This dialog is not available."_s));
    ws.key(key::enter);
    EXPECT_THAT(ws.taken(), IsEmpty());
}

TEST(BoxesTest, ButtonsOfATitleAskForDialogsAndANameWaitsForTheServer)
{
    Composer ws;
    // Bound to SQL, because Edit Query is among the buttons that are pressed below.
    auto& table = ws.add<WSDataTable>(ScriptedWorksheet::tableInfo<SQLBoundTableAssemblyInfo>(u"T", {1, 1}));
    ws.fill(u"T");
    // Hovers over the title first, so that the buttons are there, and then looks for one inside
    // this table by its hint. ASSERT_TRUE returns from the lambda alone: if a button is missing,
    // the test goes on with the next one.
    const auto press = [&](const Text& tip) {
        ws.harness.hover(ws.titleOf(table).x, ws.titleOf(table).y);
        ws.settle();
        const auto* button = ws.harness.findWhere([&](platform::DisplayObject& object) {
            return object.isInside(&table) && as<TitleButton>(&object) &&
                   as<TitleButton>(&object)->toolTip() == tip;
        });
        ASSERT_TRUE(button) << qPrintable(tip.string());
        ws.click(button->localToStage({8, 8}));
    };
    for (const Text& tip : std::vector<Text>{u"Define Condition", u"Group and Aggregate", u"Sort Column(s)",
                                             u"Edit Query", u"Change View (Default)"})
        press(tip);
    ws.harness.save(u"boxes-modes"_s);
    // The last button has only opened a list. Its entry is chosen here and gives the fifth
    // request.
    ws.click(u"Live Preview"_s);
    EXPECT_THAT(ws.taken(),
                ElementsAre("EditCondition name=T", "EditAggregate tname=T", "EditSortInfo tname=T",
                            "EditSQLQuery queryname=T", "LivePreview tname=T"));

    press(u"Create Expression");
    ws.harness.type(u"Total"_s);
    ws.harness.save(u"boxes-name"_s);
    ws.key(key::enter);
    EXPECT_THAT(ws.taken(), ElementsAre("NewExpression tname=T name=Total"));
    // The request is out but not answered, so the dialog stays, as the name might be refused. Once
    // an answer is set, the second Enter closes it.
    EXPECT_TRUE(ws.shows(u"Expression Name"_s));
    ws.answer(u"NewExpressionEvent"_s, {sample::baseCommand("Message", {{"message", ""}, {"level", 0}})});
    ws.key(key::enter);
    EXPECT_FALSE(ws.shows(u"Expression Name"_s));
}

TEST(BoxesTest, WhatIsDoneInsideAFramedBoxDoesNotMoveIt)
{
    Composer ws;
    WSDataTable& a = ws.addTable(u"A", {1, 11});
    WSDataTable& b = ws.addTable(u"B", {7, 20});
    const WSObject& big = ws.add(ws.namedInfo<ConditionAssemblyInfo>(u"Big", u"Condition", {7, 13}));
    ws.worksheet().refreshObject({}, listOf<Value>({u"Big", u"B"}), u"A");
    // Scrolls down, so that places in the grid and on the stage differ by more than a fixed offset
    // for the headings. The gestures below have to allow for that.
    ws.worksheet().getScrollPane()->setVerticalScrollPosition(100);
    ws.click(ws.titleOf(a));
    const auto header = [](const WSDataTable& table, std::size_t col, double x = 12) {
        return table.getHeaders()[col]->localToStage({x, 9});
    };

    ws.doubleClick(header(a, 0));
    ws.harness.save(u"boxes-renaming"_s);
    // Both keys belong to the field with the name. If the table took them, Delete would add a
    // request to the list below.
    for (const int code : {key::del, key::left})
        ws.key(code);
    ws.harness.type(u"Name"_s);
    ws.key(key::enter);
    EXPECT_THAT(ws.taken(), ElementsAre("RenameColumn tname=A alias=Name IsPreviewTable=false"));

    ws.drag(header(a, 1), header(b, 1, 35));
    // At x 69 the right edge of a header is grabbed. Both points are at the same place in
    // neighbouring columns, so the drag is one column long, and the width goes from 1 to 2.
    ws.drag(header(a, 0, 69), header(a, 1, 69));
    EXPECT_THAT(ws.taken(), ElementsAre("JoinTable lname=A rname=B", "ResizeColumn tname=A width=2"));

    // The icon drags the box away as a whole, whether it is selected or not.
    ws.worksheet().clearSelectedObjects();
    for (int round = 0; round < 2; ++round)
        ws.drag(a.localToStage({10, 9}), a.localToStage({10, 200}));
    // The two drags by the icon add nothing to the list below. Its entries come from the double
    // click on the title, the down key, which moves by one row, and the drag of the title by 1 and
    // 3.
    ws.doubleClick(ws.titleOf(a));
    ws.key(key::down);
    ws.drag(ws.titleOf(a), ws.shifted(ws.titleOf(a), 1, 3));
    EXPECT_THAT(ws.taken(), ElementsAre("IconizeAssembly name=A iconized=true", "MoveAssembly name=A x=0 y=1",
                                        "MoveAssembly name=A x=1 y=3"));

    // The type has to be set before the menu is opened, as the new range is made from a column of
    // dates.
    a.getColumnInfo()[2]->getColumnRef()->setDataType(XSchema::DATE);
    ws.choose(header(a, 2), u"New Range Column..."_s);
    ws.harness.type(u"Month"_s);
    ws.key(key::enter);
    // No answer is given to the request, so the dialog for the name is still there and has to be
    // closed.
    ws.key(key::escape);
    EXPECT_THAT(ws.taken(), ElementsAre("NewValueRange tname=A name=Month"));

    // Fifteen pixels to the left of Big the line from A can be hit. The two were linked by
    // refreshObject() above.
    const Point connector = big.localToStage({-15, 9});
    ws.click(connector);
    ws.harness.save(u"boxes-connector"_s);
    ws.choose(connector, u"Remove Link"_s);
    EXPECT_THAT(ws.taken(), ElementsAre("DeleteDependency src=A dest=Big"));
}

TEST(BoxesTest, AnOuterMirrorSwitchesItsUpdatesByItsOnlyButton)
{
    Composer ws;
    const auto mirror = ws.namedInfo<MirrorVariableAssemblyInfo>(u"Rate", u"Variable", {1, 1});
    mirror->setImpl(make<MirrorAssemblyImpl>(make<AssetEntry>(), true));
    mirror->setSize({2, 3});
    const WSObject& box = ws.add(mirror);
    // A variable that isn't a mirror has no actions at all, so the button below is there for the
    // mirroring.
    EXPECT_THAT(ws.add(ws.namedInfo(u"Plain", u"Variable", {4, 1})).getActions(), IsEmpty());
    for (const bool updates : {true, false}) {
        // The button says what a click will do and not how things stand: while updates are on, it
        // offers to disable them. The request reads the same in both rounds, so the hint is what
        // tells them apart.
        mirror->getImpl()->setAutoUpdate(updates);
        ws.worksheet().refreshObject(mirror, {});
        ws.harness.hover(ws.titleOf(box).x, ws.titleOf(box).y);
        ws.settle();
        ws.harness.save(u"boxes-mirror-%1"_s.arg(updates));
        const auto* button = as<TitleButton>(ws.harness.findWhere([&](platform::DisplayObject& object) {
            return object.isInside(&box) && as<TitleButton>(&object);
        }));
        ASSERT_TRUE(button);
        EXPECT_EQ(button->toolTip(), updates ? Text(u"Disable Auto Update") : Text(u"Enable Auto Update"));
        ws.click(button->localToStage({8, 8}));
        EXPECT_THAT(ws.taken(), ElementsAre("SetUpdateMode name=Rate"));
    }
}

TEST(BoxesTest, AConnectorGoesWithTheNameOfItsBox)
{
    Composer ws;
    const WSObject& a = ws.addTable(u"A", {1, 1});
    const WSObject& b = ws.addTable(u"B", {7, 1});
    ws.worksheet().refreshObject({}, listOf<Value>({u"B"}), u"A");
    ws.click(ws.titleOf(a));
    // The link was made with the name B, which no box has after this. The connector must then have
    // no path, and the click lands where its line would have ended.
    ws.worksheet().renameObject(u"B", u"Other");
    ws.click(b.localToStage({-15, 9}));
    EXPECT_FALSE(ws.worksheet().connectors().at(0)->path());
    EXPECT_TRUE(ws.shows(u"Other"_s));
}

TEST(BoxesTest, ThePrimaryOneIsRemovedOnlyAfterAQuestion)
{
    Composer ws;
    DialogRecorder dialogs;
    ws.addTable(u"A", {1, 1}).tableInfo().setPrimary(true);
    ws.addTable(u"B", {6, 1});
    // Selected in this order, the two are named as B/A in the request. The question comes because
    // of A, although B is selected as well.
    ws.click(u"B"_s);
    ws.click(u"A"_s, {.ctrl = true});
    // NO comes first. The single request in the end shows that it removed nothing and left the
    // selection as it was for the second try.
    for (const int answer : {Answer::NO, Answer::YES}) {
        ws.key(key::del);
        ASSERT_TRUE(dialogs.question);
        dialogs.answer(answer);
        ws.settle();
    }
    EXPECT_THAT(ws.taken(), ElementsAre("RemoveAssembly names=B/A"));
}

TEST(BoxesTest, AConcatenationSharesItsRowsAndItsLinksCanBeRemoved)
{
    Composer ws;
    DialogRecorder dialogs;
    // Size and parts are set on the info before a box is made from it. The parts get no position
    // of their own.
    const auto compose = [&](const auto& info, std::initializer_list<Text> parts, const Dimension& size) {
        info->setSize(size);
        info->setTableAssemblyInfos(make<ListObject<Ref<TableAssemblyInfo>>>());
        for (const Text& part : parts)
            info->getTableAssemblyInfos()->add(ScriptedWorksheet::tableInfo(part, {}));
        return info;
    };
    const auto info = compose(ScriptedWorksheet::tableInfo<CompositeTableAssemblyInfo>(
                                  u"U", {1, 1}, 0, u"x.ConcatenatedTableAssembly"),
                              {u"A", u"B", u"C", u"D"}, {4, 14});
    // The last two tables have no operator in their own order.
    for (const auto& [upper, lower, code] : {std::tuple<Text, Text, int>(u"A", u"B", Operator::UNION),
                                             {u"B", u"C", Operator::INTERSECT},
                                             {u"D", u"C", Operator::MINUS}}) {
        // An operator is stored for two names in a given order. For the last pair that is D, C, so
        // asking for C, D finds none.
        const auto operators = make<TableAssemblyOperator>();
        operators->addOperator(make<Operator>());
        operators->getOperator(0)->setOperation(code);
        info->setOperator(upper, lower, operators);
    }
    const auto& box = ws.add<WSConcatenatedTable>(info);
    const auto& mirror = ws.add<WSMirrorTable>(compose(
        ScriptedWorksheet::tableInfo<MirrorTableAssemblyInfo>(u"M", {7, 1}, 0, u"x.MirrorTableAssembly"),
        {u"A"}, {3, 8}));
    for (const Text& path : std::vector<Text>{u"U/A", u"U/B", u"U/C", u"U/D", u"M/A"})
        ws.fill(path);
    std::vector<int> shares;
    for (const auto& table : box.getSubTables())
        shares.push_back(table->cells().rows);
    // One of the 14 rows isn't shared out. The other 13 give three to each of the four tables, and
    // the one left over goes to the first. The mirror likewise has 8 - 1 = 7 rows of 18 pixels for
    // its only table.
    EXPECT_THAT(shares, ElementsAre(4, 3, 3, 3));
    EXPECT_EQ(mirror.getSubTables().at(0)->height(), 7 * 18);

    // A point on the line that leads from one part to the next, counted by the upper one: 1 is
    // between B and C. The second number moves it sideways, to try how near a click has to be.
    const auto link = [&](std::size_t index, double off) {
        return box.localToStage({35 + off, box.getSubTables()[index]->y() + 20});
    };
    ws.click(link(1, 5));
    ws.harness.save(u"boxes-composed"_s);
    // The first point is one pixel further off than the one that still hits, and the second lies
    // between C and D, which have no link. Neither may send a request, and Escape closes the menu
    // that was opened.
    for (const Point nothing : {link(1, 6), link(2, 0)}) {
        ws.choose(nothing, u"Remove Link"_s);
        ws.key(key::escape);
    }
    ws.choose(link(1, 5), u"Remove Link"_s);
    // This link is removed only after a question, while the one between B and C went at once. So
    // the list has a single request until YES is given.
    ws.choose(link(0, 0), u"Remove Link"_s);
    EXPECT_THAT(ws.taken(), ElementsAre("DeleteJoinConnector tname=U ltable=B rtable=C"));
    dialogs.answer(Answer::YES);
    ws.choose(ws.titleOf(*box.getSubTables()[2]), u"Remove"_s);
    EXPECT_THAT(ws.taken(), ElementsAre("DeleteJoinConnector tname=U ltable=A rtable=B",
                                        "DeleteSubTable tname=U subtable=C"));
}

}  // namespace
}  // namespace fl
