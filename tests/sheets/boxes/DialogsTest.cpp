/*
 * Checks which dialog a worksheet command, double click or call opens, which properties it
 * receives, and what an edit or a drop sends back. Commands are built as XML elements and run
 * through the Composer, whose record of sent events is read afterwards. Where a dialog's own
 * content does not matter, its module is first registered with an empty application, so that only
 * the window's source and properties are compared, as text. A test closes its window before it
 * expects the next one, because the lookup returns a single window.
 */
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/ws/RangeRefs.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/ws/table/ExpressionEditing.h"
#include "fl/gui/ws/table/WSJoinTable.h"
#include "fl/gui/ws/table/WSPreviewTable.h"
#include "fl/util/Boxed.h"
#include "fl/widget/base/Application2.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/control/DragManager.h"
#include "tests/sheets/boxes/Composer.h"

using namespace Qt::StringLiterals;

namespace fl {
namespace {

using sample::Element;

class Blank : public Application2
{
    CLASS_NAME(Blank, Application2, "test.Blank")
};

// A list as "[a,b]", and any other object by its class.
QString describe(const Value& value)
{
    // Lists are tried first, as they are objects too and would otherwise show only their class.
    // The recursion gives a nested list its own brackets, and an empty list reads as "[]".
    if (const auto list = value.object<ValueList>()) {
        QStringList items;
        for (const Value& item : *list)
            items << describe(item);
        return u'[' + items.join(u',') + u']';
    }
    // Objects are reduced to their bare class name, so the expected strings check the kind of an
    // object but not its contents. Values without an object, such as true or null, go through
    // textOf.
    return value.object() ? Text::fromUtf8(value.object()->classInfo().bareName()).string()
                          : textOf(value).string();
}

// GoogleTest builds a new fixture for each test, so no boxes or open windows carry over through
// ws.
class WorksheetDialogsTest : public testing::Test
{
protected:
    static void lend(const QString& module)
    {
        DialogModules::add(Text(u"/quorvane/fl/gui/ws/dialog/"_s + module), Blank::kClass);
    }
    static Element command(const char* name, sample::Words texts = {}, const QByteArray& contents = {})
    {
        Element made = sample::baseCommand(name, texts);
        // A second command is built just to take its first child, the __ID__ entry for ws1, so
        // that callers need not name the worksheet among their texts.
        made.add(sample::baseCommand(name, {{"__ID__", "ws1"}}).firstChild());
        // The fragment may have several top elements or none, so it is parsed inside one outer
        // element and only the children are added.
        for (const Element& child : Element::parse("<all>" + contents + "</all>").children)
            made.add(child);
        return made;
    }
    // The command is taken by value, so one base such as rangeColumn can get a different info in
    // each case and still be used without any later.
    static Element with(Element command, const char* key, const Element& object)
    {
        sample::put(command, key, object);
        return command;
    }
    // The column goes through its own writeXML and is parsed back, which keeps the command in the
    // form the program itself writes.
    static Element columnOf(const Ref<DataRef>& ref)
    {
        return Element::parse(make<ColumnInfo>(make<ColumnRef>(ref))->writeXML(Xml("root")).write());
    }
    RemoteWindow* window() { return ws.harness.find<RemoteWindow>(); }
    // Checks the window's properties, each given as "name=value".
    void expectProperties(const QString& wanted)
    {
        // A failed assertion leaves only this helper, not the test that called it; callers that go
        // on to use the window must check it again.
        ASSERT_TRUE(window()) << qPrintable(wanted);
        // Pairs are split at spaces, so an expected value cannot contain one; lists are therefore
        // written with bare commas, as in "names=[A,Gone]".
        for (const QString& pair : wanted.split(u' ')) {
            const QString name = pair.section(u'=', 0, 0);
            EXPECT_EQ((name + u'=' + describe(window()->getProperty(Text(name)))).toStdString(),
                      pair.toStdString());
        }
    }

    Composer ws;
};

TEST_F(WorksheetDialogsTest, EachCommandHandsItsDialogWhatThatEdits)
{
    // Only A is on the worksheet. In the join case the other table, Gone, has no box, so its entry
    // in rcolumns is null while A yields a ColumnSelection.
    ws.addTable(u"A", {1, 1});
    const auto attribute = make<AttributeRef>(u"A", u"c0");
    const Element rangeColumn = command("EditRangeColumn", {{"tname", "A"}});
    const Element join = with(command("EditJoinType", {{"tname", "J"}}, "<operators><join/></operators>"),
                              "tables", sample::itemList({sample::textList({u"A"_s, u"Gone"_s})}));
    // Each case holds the command, the module it must open and the window's properties. Some pairs
    // differ in one detail: the type of range in info picks the numeric or the date dialog, and
    // mvForceAppendUpdates reaches the dialog as true only when the condition belongs to a table.
    const std::tuple<Element, const char*, const char*> cases[] = {
        {command("EditVariable", {{"name", "V"}}, "<variable/>"), "VariableAssemblyDialog",
         "variableName=V oldVar=AssetVariable context=WSPane"},
        {command("EditSQLQuery", {{"name", "Q"}, {"sqlEdited", true}},
                 "<dataSources><source name='D' fullOuterJoin='true'/></dataSources>"),
         "SQLQueryDialog", "queryname=Q sqlEdited=true dataSources=[D] fullOuterJoins=Map"},
        {command("EditSQLQuery"), "SQLQueryDialog", "queryname=null dataSources=[] fullOuterJoins=null"},
        {command("EditSortInfo", {{"tname", "A"}}), "SortColumnDialog", "name0=A selectedColumns=null"},
        {command("EditAggregate", {{"tname", "A"}}), "AggregateDialog", "tableName=A groupMap=SimpleMap"},
        {with(rangeColumn, "info", columnOf(make<NumericRangeRef>(u"R", attribute))),
         "NumericRangeOptionDialog", "name0=A column=ColumnRef"},
        {with(rangeColumn, "info", columnOf(make<DateRangeRef>(u"R", attribute))), "DateRangeOptionDialog",
         "name=A column=ColumnRef"},
        {command("EditDateRange", {{"name", "R"}}), "DateRangeDialog", "name=R"},
        {with(command("EditGrouping", {{"name", "G"}}), "variables", sample::textList({u"V"_s})),
         "GroupingDialog", "name=G vars=[V]"},
        {with(join, "alltables", sample::textList({u"A"_s, u"Gone"_s})), "InnerJoinDialog",
         "tname=J names=[A,Gone] ltables=[A] rtables=[Gone] lcolumns=[ColumnSelection] rcolumns=[null] "
         "isSupportAdd=true"},
        {command("ShowPlan", {{"tname", "A"}}), "QueryPlanDialog", "name=A context=null"},
        {command("EditCondition", {{"tableName", "A"}}, "<mvForceAppendUpdates>true</mvForceAppendUpdates>"),
         "AssemblyConditionDialog", "tableName=A mvforceappend=true sourceInfo=SourceInfo"},
        {command("EditCondition", {{"conditionName", "C"}},
                 "<mvForceAppendUpdates>true</mvForceAppendUpdates>"),
         "AssemblyConditionDialog", "tableName=null conditionName=C mvforceappend=false"}};
    for (const auto& [sent, module, properties] : cases) {
        lend(QString::fromUtf8(module));
        ws.run({sent});
        ws.rest();
        expectProperties(QString::fromUtf8(properties));
        ASSERT_TRUE(window());
        EXPECT_THAT(window()->source().string().toStdString(), testing::EndsWith(module));
        // Without this the next case could find the old window and compare the wrong properties.
        window()->popDown();
    }

    // None of these has enough to edit: a plain attribute is not a range, the join names no
    // tables, and the last command carries no info. No window may open.
    ws.run({with(rangeColumn, "info", columnOf(attribute)), command("EditJoinType"), rangeColumn});
    ws.rest();
    EXPECT_FALSE(window());

    ws.run({command("EditSQLQuery", {},
                    "<joins><join><table1 val='A'/><operator>=*</operator></join></joins>")});
    // The operator "=*" is split up: comparison keeps "=", and the asterisk on the right sets all2
    // but not all1.
    const auto row = unboxed<JoinItem>(window()->getProperty(u"joins").object<ValueList>()->at(0));
    EXPECT_TRUE(row && row->table1 == u"A" && row->comparison == u"=" && !row->all1 && row->all2);
    window()->popDown();
}

TEST_F(WorksheetDialogsTest, ParametersAreAskedForWithTheNameOfTheWorksheet)
{
    lend(u"VariableInputDialog"_s);
    ws.worksheet().showVariableInputDialog(make<ValueList>(), {}, false, true, false);
    ws.rest();
    EXPECT_TRUE(ws.shows(u"Enter Parameters - Orders"_s));
}

TEST_F(WorksheetDialogsTest, TheFormulaEditorServesOneColumnAfterTheOther)
{
    WSDataTable& table = ws.addTable(u"A", {1, 1});
    ws.answer(u"CheckMergeableEvent"_s, {command("CheckMergeable", {{"data", "query_mergeable^false"}})});
    ws.answer(u"EditExpressionOverEvent"_s, {sample::message(sample::Level::Ok)});
    // Holds both editings until the test ends, since the second one has to wait while the first is
    // being served.
    std::vector<Ref<ExpressionEditing>> edits;
    for (const Text& name : {Text(u"First"), Text(u"Second")}) {
        const auto expression = make<ExpressionRef>(Text(), name);
        expression->setExpression(u"of" + name);
        edits.push_back(make<ExpressionEditing>(table));
        // Each column is begun twice, as by a repeated press, yet two OKs must be enough to leave
        // no window open.
        for (int press = 0; press < 2; ++press)
            edits.back()->begin(make<ColumnInfo>(make<ColumnRef>(expression)));
    }
    for (const QString& name : {u"First"_s, u"Second"_s}) {
        ws.rest();
        // The typed text lands behind the existing expression, so "ofFirst" is sent as
        // "ofFirst+1". Finding the name in the event also proves that First is served before
        // Second.
        ws.harness.type(u"+1"_s);
        ws.harness.tapText(u"OK"_s);
        ws.rest();
        EXPECT_TRUE(ws.last(u"EditExpressionOverEvent"_s).xml.toXml().contains(u"of%1+1"_s.arg(name)));
    }
    EXPECT_FALSE(window());
}

TEST_F(WorksheetDialogsTest, ADoubleClickOnTheLineOfAJoinEditsItsCondition)
{
    lend(u"InnerJoinDialog"_s);
    const auto info = ScriptedWorksheet::tableInfo<CompositeTableAssemblyInfo>(
        u"J", {1, 1}, 6, u"x.RelationalJoinTableAssembly");
    info->setTableAssemblyInfos(listOf<Ref<TableAssemblyInfo>>(
        {ScriptedWorksheet::tableInfo(u"A", {}), ScriptedWorksheet::tableInfo(u"B", {})}));
    const auto conditions = make<TableAssemblyOperator>();
    const auto condition = make<Operator>();
    condition->setOperation(Operator::FULL_JOIN);
    condition->setLeftAttribute(ScriptedWorksheet::column(u"A", 1));
    condition->setRightAttribute(ScriptedWorksheet::column(u"B", 0));
    conditions->addOperator(condition);
    // Joins column 1 of A to column 0 of B; this pair is what the box draws as its connector.
    info->setOperator(u"A", u"B", conditions);
    auto& box = ws.add<WSJoinTable>(info);
    ws.fill(u"J/A");
    ws.fill(u"J/B");

    const WSJoinTable::Connector line = box.connectors().at(0);
    // A double click near the start of the line must do nothing; only the one at the line's mark,
    // further down, opens the dialog.
    ws.doubleClick(box.localToStage({line.x1 + 5, line.y + 4}));
    EXPECT_FALSE(window());
    ws.step(600);
    ws.doubleClick(box.localToStage({line.mark(), line.y + 4}));
    // Here the operators come from the join's own info and isSupportAdd is false, whereas the
    // EditJoinType command above gives true.
    expectProperties(
        u"tname=J names=[A,B] ltables=[A] rtables=[B] operators=[Operator] isSupportAdd=false"_s);
    window()->popDown();
    ws.settle();
    ws.harness.save(u"boxes-join"_s);

    // Without lines between columns the tables take the last row too.
    for (const auto& [operation, lines] : {std::pair(Operator::CROSS_JOIN, 1u), {Operator::MERGE_JOIN, 0u}}) {
        // The info still refers to this same condition, so changing it in place and refreshing the
        // box is enough; no new operator has to be set.
        condition->setOperation(operation);
        ws.worksheet().refreshObject(info, {});
        ws.settle();
        EXPECT_EQ(box.connectors().size(), lines);
        EXPECT_EQ(box.getSubTables()[0]->cells().rows, 5);
        ws.harness.save(u"boxes-join-%1"_s.arg(operation));
    }
}

TEST_F(WorksheetDialogsTest, TheFormatDialogChangesTheColumnOfItsTable)
{
    lend(u"DetailPaneFormatDialog"_s);
    WSPane& pane = ws.worksheet();
    // Added directly rather than through ws.add, which uses design mode; the cast below throws
    // unless the box is a WSPreviewTable.
    pane.addObject(ScriptedWorksheet::tableInfo(u"T", {0, 0}), AssetConstants::RUNTIME_MODE);
    ws.fill(u"T");
    auto& table = dynamic_cast<WSPreviewTable&>(*pane.getTable(u"T"));
    table.setVSAssembly(u"Chart1");
    const Ref<ColumnInfo> column = table.getColumnInfo()[1];
    // The column has no format until the dialog is shown; the later setWrappingValue call relies
    // on showFormatDialog having created one.
    EXPECT_FALSE(pane.getCurrentFormat(column));

    int changes = 0;
    pane.listen(WSPane::CHANGE_FORMAT, Handler(&pane, u"count", [&] { ++changes; }));
    pane.showFormatDialog(column, &table);
    ws.rest();
    expectProperties(u"__context__=WSPane __info__=ColumnInfo context=null"_s);
    // The edit is made on the format object itself, as the dialog would do, and must raise
    // CHANGE_FORMAT exactly once and store the format under the column's name.
    pane.getCurrentFormat(column)->setWrappingValue(true);
    ws.rest();
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(pane.getProvider()->get(u"vsName").text(), u"Chart1");
    EXPECT_TRUE(table.tableInfo().getFormatMap().get(column->getName()).object<VSCompositeFormat>());
    window()->popDown();
}

TEST_F(WorksheetDialogsTest, OnlyAWorksheetIsDroppedOnABoxAndNoViewsheetAnywhere)
{
    const WSObject& box = ws.add(ws.namedInfo(u"Rate", u"Variable", {1, 1}));
    // The box starts at cell 1,1. With cells 70 wide and 18 high, the point 20,25 lies in its
    // first column and second row, hence x=1 y=2; three columns further on gives x=4 y=2.
    const platform::Point onBox = box.localToStage({20, 25}), beside = ws.shifted(onBox, 3, 0);
    // An empty string means that the drop must send nothing.
    const std::tuple<int, platform::Point, const char*> drops[] = {
        {AssetEntry::QUERY, beside, "DragAsset x=4 y=2"},    {AssetEntry::QUERY, onBox, ""},
        {AssetEntry::WORKSHEET, onBox, "DragAsset x=1 y=2"}, {AssetEntry::VIEWSHEET, beside, ""},
        {AssetEntry::VIEWSHEET_SNAPSHOT, beside, ""},        {AssetEntry::COMPONENT, beside, ""}};
    platform::Pointer& pointer = ws.harness.stage().pointer();
    for (const auto& [type, at, event] : drops) {
        const auto entry = make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, type, u"Other");
        pointer.moveTo({100, 500}, ws.kMouse);
        pointer.press({100, 500}, ws.kMouse);
        platform::DragManager::start(
            *ws.host,
            recordOf({{Transferable::FORMAT, make<AssetTransferable>(listOf<Ref<AssetEntry>>({entry}))}}),
            QImage());
        // Stops one pixel short first, so that the next move is a real change of position over the
        // target before the release.
        pointer.moveTo({at.x - 1, at.y}, ws.kMouse);
        pointer.moveTo(at, ws.kMouse);
        pointer.release(at, ws.kMouse);
        ws.step(600);
        // Taking the events also clears them, so a drop is never judged by what an earlier one
        // sent.
        const std::vector<std::string> sent = ws.taken();
        EXPECT_EQ(sent.empty() ? "" : sent.front(), event) << type;
    }
}

}  // namespace
}  // namespace fl
