/*
 * Tests the panes in which the fields of a table, crosstab or freehand table are edited, and the
 * calculated fields made from their tree. The fixture opens one sheet with five objects, an action
 * puts one of them into editing, and the pane is then fed a small field tree by hand. From there
 * the tests drag rows, use their context menus and answer questions, and check the events that
 * were sent. Several tests hold an answer back, change the sheet or the selection meanwhile, and
 * then release it, to see that the late answer lands where it was asked for.
 */
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/BindingFields.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/vs/table/CalculateRef.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/dnd/FieldTransferables.h"
#include "fl/gui/designer/binding/CalculationAction.h"
#include "fl/gui/designer/binding/CreateCalcDialog.h"
#include "fl/gui/designer/binding/PlainTableEditPane.h"
#include "fl/gui/designer/binding/TableEditPane.h"
#include "fl/gui/designer/tree/VSTree.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/ws/dialog/FormulaManager.h"
#include "fl/util/ItemList.h"
#include "platform/control/input/TextArea.h"
#include "tests/sheets/binding/Desk.h"

using namespace fl;

namespace {

using Node = Ref<AssetTreeNode>;
using Traits = std::vector<std::pair<Text, Text>>;

Node node(int type, const Text& path, const Traits& properties = {}, const std::vector<Node>& children = {})
{
    // The traits go to the entry, not to the tree node, because aggregateOf, CalcChange and the
    // actions are handed the entry alone.
    const auto made = make<AssetTreeNode>(make<AssetEntry>(AssetEntry::QUERY_SCOPE, type, path));
    for (const auto& [key, value] : properties)
        made->getEntry()->setObjProperty(key, value);
    for (const Node& child : children)
        made->addNode(child);
    return made;
}

Node column(const Text& name, Traits more = {}, const Text& table = u"Orders")
{
    // The fixed keys are appended after the caller's traits and so are set last. For example, City
    // with table Stores gets the path /baseWorksheet/Stores/City and names Stores as both its
    // assembly and its table.
    more.insert(more.end(), {{u"attribute", name}, {u"assembly", table}, {u"table", table}});
    return node(AssetEntry::COLUMN, u"/baseWorksheet/" + table + u"/" + name, more);
}

Ref<AssetTreeModel> shop()
{
    // The columns differ on purpose. Region and Year are offered as dimensions, while Amount and
    // Margin carry cube.column.type 1 and act as measures. Margin is also a calculated field, and
    // its script a/b is what the tests expect to find in a drag and in the formula editor.
    const Node orders = node(AssetEntry::TABLE, u"/baseWorksheet/Orders", {},
                             {column(u"Region", {{u"dtype", u"string"}}),
                              column(u"Year", {{u"dtype", u"integer"}, {u"caption", u"Order Year"}}),
                              column(u"Amount", {{u"dtype", u"double"}, {u"cube.column.type", u"1"}}),
                              column(u"Margin", {{u"isCalc", u"true"},
                                                 {u"basedOnDetail", u"false"},
                                                 {u"cube.column.type", u"1"},
                                                 {u"script", u"a/b"}})});
    // A second table, to which no object of the sheet is bound, so that a test can touch a field
    // outside the source of the edited object.
    const Node stores =
        node(AssetEntry::TABLE, u"/baseWorksheet/Stores", {}, {column(u"City", {}, u"Stores")});
    return make<AssetTreeModel>(node(AssetEntry::FOLDER, u"/", {}, {orders, stores}));
}

class EditPanes : public testing::Test, public Desk
{
protected:
    EditPanes()
    {
        // T alone lists a bound column, Region, which is why only that row gets a star in the
        // plain pane. U has the same source and no columns, and serves as the table that editing
        // moves to.
        openViewsheet(
            {boundInfo("Table", "T", {0, 1, 3, 6}, {u"Region"_s}), boundInfo("Table", "U", {4, 1, 3, 6}),
             boundInfo("Crosstab", "X", {0, 9, 4, 8})
                 .add(element("VSCrosstabInfo", {{"class", "quorvane.uql.viewsheet.VSCrosstabInfo"}})),
             boundInfo("CalcTable", "F", {5, 9, 4, 8}), info("Chart", "C", {0, 19, 4, 10})});
    }

    TableEditPane& editCrosstab()
    {
        perform(u"SwitchCrosstabPaneAction", u"X"_s);
        TableEditPane& fields = *Ref(harness.find<TableEditPane>());
        // The tree is handed to the pane directly as its data, so the rows a test clicks do not
        // depend on an answer from the server side. Tests that look for a row by its label need
        // this call first.
        fields.notify(u"data", shop());
        rest();
        return fields;
    }
    bool isEditing(const QString& name) const { return view<VSTableData>(name).isEditing(); }

    // What a drag from a row of the tree carries.
    Ref<Transferable> dragOf(const QString& row)
    {
        // The move of 30 to the right while the button is down turns the press into a drag. The
        // payload has to be fetched before the release, since the drag is over after it. A row
        // that cannot be dragged gives null, as the table row Stores does.
        const platform::Point at = middleOf(row);
        harness.press(at.x, at.y);
        harness.moveTo(at.x + 30, at.y);
        const Ref<Transferable> payload = Transferable::dragged();
        harness.release();
        step(600);
        return payload;
    }

    // Notes the messages and questions that come up, and lets a test answer them. As a member it
    // is in place for the whole of each test.
    DialogRecorder said;
};

TEST(TreeFields, AMeasureGetsTheFormulaOfItsKind)
{
    // refType outweighs dtype: a double alone gives Sum, but with refType 1 it gives Count. With
    // refType 2 the entry's own formula is taken, and "None" comes out as "none". With refType 6
    // that formula is ignored and the result is "None". The two spellings are different expected
    // values, so they must not be unified here.
    const std::pair<Traits, Text> cases[] = {
        {{{u"dtype", u"double"}}, u"Sum"},
        {{}, u"Count"},
        {{{u"dtype", u"double"}, {u"refType", u"1"}}, u"Count"},
        {{{u"refType", u"2"}, {u"formula", u"Max"}}, u"Max"},
        {{{u"refType", u"2"}, {u"formula", u"None"}}, u"none"},
        {{{u"refType", u"32"}}, u"none"},
        {{{u"refType", u"6"}, {u"formula", u"Max"}}, u"None"},
    };
    for (const auto& [traits, formula] : cases)
        EXPECT_EQ(aggregateOf(*column(u"A", traits)->getEntry())->getFormulaValue(), formula);
    EXPECT_TRUE(isDimensionColumn(*column(u"A", {{u"refType", u"2"}})->getEntry()));
    // refType 1 decides even against cube.column.type 1, the mark that makes Amount a measure in
    // the sample tree.
    EXPECT_TRUE(
        isDimensionColumn(*column(u"A", {{u"refType", u"1"}, {u"cube.column.type", u"1"}})->getEntry()));
}

TEST(TreeFields, CalculatedFieldsAreAddedAndRenamed)
{
    // Each letter stands for one calculated field, and the result reads "removed>new table". From
    // "ab" to "cb", a is gone and c is new, which is a rename: "a>c Orders".
    const auto change = [](const QString& before, const QString& after) {
        const auto entries = [](const QString& names) {
            Entries all;
            for (const QChar name : names)
                all.push_back(column(Text(QString(name)))->getEntry());
            return all;
        };
        const CalcChange found(entries(before), entries(after));
        return u"%1>%2 %3"_s.arg(found.removedName.string(), found.newName.string(), found.table.string());
    };
    EXPECT_EQ(change(u""_s, u"a"_s), u"> Orders");
    EXPECT_EQ(change(u"ab"_s, u"cb"_s), u"a>c Orders");
    // Two fields are gone and one is new, so there is no single old name to pair with c, and the
    // removed name stays empty.
    EXPECT_EQ(change(u"ab"_s, u"c"_s), u">c Orders");
    // A field that only disappears is no rename and no addition, so even the table stays empty.
    EXPECT_EQ(change(u"ab"_s, u"b"_s), u"> ");
}

TEST_F(EditPanes, APlainTableMarksItsColumnsAndHandsThePaneOn)
{
    perform(u"SwitchCrosstabPaneAction", u"T"_s);
    EXPECT_EQ(last(u"SetWSTreeModelEvent"_s).text("assembly"), u"T");
    // The plain pane takes a list of the tree and an item list, whereas the crosstab pane is given
    // the tree alone.
    harness.find<PlainTableEditPane>()->notify(u"data", listOf<Value>({shop(), make<ItemList>()}));
    rest();
    harness.save(u"plain-pane"_s);
    EXPECT_TRUE(shows(u"Region *"_s));
    EXPECT_TRUE(shows(u"Amount"_s));

    // Editing U has to end the editing of T, since the two share one pane.
    perform(u"SwitchCrosstabPaneAction", u"U"_s);
    EXPECT_FALSE(isEditing(u"T"_s));
    EXPECT_TRUE(isEditing(u"U"_s));
    click(u"ExitEditing"_s);
    EXPECT_FALSE(isEditing(u"U"_s));
    EXPECT_FALSE(analyzer().isPlainTableEditPaneVisible());
}

TEST_F(EditPanes, APlainTableShowsItsFieldsAtTheFirstClickAndTakesThemWithIt)
{
    perform(u"SwitchCrosstabPaneAction", u"T"_s);
    perform(u"SwitchCrosstabPaneAction", u"X"_s);
    EXPECT_FALSE(analyzer().isPlainTableEditPaneVisible());
    // A single run must be enough to bring the pane back after the crosstab had taken its place.
    perform(u"SwitchCrosstabPaneAction", u"T"_s);
    EXPECT_TRUE(analyzer().isPlainTableEditPaneVisible());
    EXPECT_TRUE(isEditing(u"T"_s));

    // Removing the table being edited has to take its pane away too, or the pane would be left
    // without an object.
    run({mobile::script::remove("T")});
    EXPECT_FALSE(analyzer().isPlainTableEditPaneVisible());
}

TEST_F(EditPanes, AMissingEditorIsSaidAndLeavesNothingInEditing)
{
    // A bare component is registered where the action looks for the editor of a freehand table. It
    // is no edit pane, so the action has to report once and take back the editing state instead of
    // leaving F half open.
    DialogModules::add(u"/quorvane/fl/gui/vs/calcTable/CalcTableEditPane", platform::Component::kClass);
    perform(u"EditCalcTableAction", u"F"_s);
    EXPECT_EQ(said.said.size(), 1u);
    EXPECT_FALSE(isEditing(u"F"_s));
    EXPECT_FALSE(analyzer().isTableEditPaneVisible());
}

TEST_F(EditPanes, FieldsAreDraggedAsDimensionsAndMeasures)
{
    editCrosstab();
    harness.save(u"crosstab-pane"_s);
    EXPECT_EQ(last(u"RefreshTableTreeEvent"_s).text("name"), u"X");
    const Ref<DimensionTransferable> region = as<DimensionTransferable>(dragOf(u"Region"_s));
    ASSERT_TRUE(region);
    EXPECT_EQ(region->getTable(), u"Orders");
    EXPECT_EQ(region->getSourceInfo()->getObjProperty(u"fromWS"), u"true");
    // The cast itself is part of the check: a measure has to arrive as an aggregate, a dimension
    // as a DimensionTransferable, and a failed cast would give null.
    const Ref<AggregateTransferable> margin = as<AggregateTransferable>(dragOf(u"Margin"_s));
    ASSERT_TRUE(margin);
    EXPECT_EQ(margin->getCalcExpression(), u"a/b");
    EXPECT_FALSE(dragOf(u"Stores"_s));

    // The drop point is given in the crosstab's own coordinates and turned into stage coordinates,
    // so it stays inside X wherever the sheet places it.
    drag(middleOf(u"Region"_s), view(u"X"_s).localToStage({20, 100}));
    EXPECT_THAT(last(u"ApplyVSAssemblyInfoEvent"_s).object("info").toXml().toStdString(),
                testing::HasSubstr("Region"));

    click(u"ExitEditing"_s);
    EXPECT_FALSE(isEditing(u"X"_s));
    EXPECT_FALSE(analyzer().isTableEditPaneVisible());
}

TEST_F(EditPanes, TakeNothingBeforeAnUndoHasShownWhatItBrings)
{
    editCrosstab();
    // With the answer held, the sheet on screen is the one from before the undo, and an edit made
    // now would be based on an outdated state.
    hold(u"VSUndoEvent"_s);
    pane().fireAssetEvent(make<VSUndoEvent>());
    settle();
    // One attempt covers both ways to edit, a drop and the context menu. It clears the sent events
    // first, so each check sees only its own attempt. The same gestures run before and after the
    // release, which shows that the block was the pending undo and not the gestures.
    const auto edit = [&] {
        forgetSent();
        drag(middleOf(u"Region"_s), view(u"X"_s).localToStage({20, 100}));
        rightClick(middleOf(u"Amount"_s));
    };
    edit();
    EXPECT_THAT(sentNames(), IsEmpty());
    EXPECT_FALSE(shows(u"Convert To Dimension"_s));
    release();
    rest();
    edit();
    EXPECT_EQ(sentNames(), QStringList(u"ApplyVSAssemblyInfoEvent"_s));
    EXPECT_TRUE(shows(u"Convert To Dimension"_s));
}

TEST_F(EditPanes, AConversionAsksBeforeItChangesTheSource)
{
    CubeTree& tree = editCrosstab().tableTree();
    // Amount is in Orders, the source of the crosstab, so the conversion is sent without a
    // question.
    choose(middleOf(u"Amount"_s), u"Convert To Dimension"_s);
    EXPECT_EQ(valuesOf(u"ConvertTableRefEvent"_s, {"name", "convertType", "convertRef"}), "X|2|Amount");

    // The row of City lies below Stores and must be open before its position can be looked up.
    tree.setAllOpen(tree.root(), true);
    rest();
    for (const int reply : {Answer::NO, Answer::YES}) {
        forgetSent();
        choose(middleOf(u"City"_s), u"Convert To Measure"_s);
        said.answer(reply);
        rest();
        // NO must leave 0 events and YES exactly 1; the comparison turns into that number.
        EXPECT_EQ(sent(u"ConvertTableRefEvent"_s).size(), reply == Answer::YES);
    }
    EXPECT_EQ(last(u"ConvertTableRefEvent"_s).object("sinfo").child(u"source").text, u"Stores");
}

TEST_F(EditPanes, AConversionChangesTheFieldsOfItsOwnTable)
{
    TableEditPane& fields = editCrosstab();
    // The canned answer is a tree with nothing but a root, so it would empty the pane if it were
    // applied.
    Element converted = sample::sheetCommand("GetVSTreeModel", {{"__ID__", "vs1"}});
    sample::put(converted, "model", wireOf(*make<AssetTreeModel>(node(AssetEntry::FOLDER, u"/"))));
    answer(u"ConvertTableRefEvent"_s, {converted});
    hold(u"ConvertTableRefEvent"_s);
    choose(middleOf(u"Amount"_s), u"Convert To Dimension"_s);
    // The pane moves on to F while the answer for X is still held. The late tree belongs to X, so
    // the row Orders has to survive it.
    fields.setVSObject(&view(u"F"_s));
    release();
    rest();
    EXPECT_TRUE(shows(u"Orders"_s));
}

class CalculatedFields : public EditPanes
{
protected:
    // Sets the answer to the request for existing columns. Amount is always among them as an
    // ordinary column, and the given names are added as calculated ones. It has to run before the
    // menu item that sends the request.
    void serveFields(std::initializer_list<Text> names)
    {
        const auto selection = make<ColumnSelection>();
        selection->addAttribute(make<ColumnRef>(make<AttributeRef>(Text(), u"Amount")));
        for (const Text& name : names)
            selection->addAttribute(make<CalculateRef>(make<ExpressionRef>(Text(), name)));
        Element columns = sample::sheetCommand("GetColumnSelection");
        sample::put(columns, "selection",
                    wireOf(*selection).set({{"class", "quorvane.uql.ColumnSelection"}}));
        answer(u"GetColumnSelectionEvent"_s, {columns});
    }
    // Fixes the order in which the event is read. "Orders|false|true|false|null||X" therefore
    // means table Orders, not a removal, a creation, no trap check, dimtype null, no old name, and
    // assembly X.
    static constexpr auto kKeys = {"tname",   "remove",  "create",      "checkTrap",
                                   "dimtype", "refname", "assemblyName"};
};

TEST_F(CalculatedFields, ANewOneGetsAFreeNameAndAFormula)
{
    editCrosstab();
    // The proposal looks for the first free number by exact spelling, so calcfield2 does not block
    // CalcField2. The check on OK ignores case and refuses that very name as a duplicate.
    serveFields({u"CalcField1", u"CalcField3", u"calcfield2"});
    choose(middleOf(u"Orders"_s), u"New Calculated Field"_s);
    EXPECT_EQ(valuesOf(u"GetColumnSelectionEvent"_s, {"table", "includeCalc", "assembly"}), "Orders|true|X");
    const Ref<CreateCalcDialog> dialog = harness.find<CreateCalcDialog>();
    EXPECT_EQ(dialog->text(), u"CalcField2");
    harness.save(u"calc-name"_s);
    click(u"OK"_s);
    EXPECT_EQ(said.last(), u"Duplicate Name");

    dialog->setText(u" Net ");
    click(u"Detail"_s);
    // Enter confirms the name like the OK button, and the formula editor follows.
    key(platform::key::enter);
    EXPECT_FALSE(dialog->isOnStage());
    harness.find<platform::TextArea>()->setText(u"field['Amount'] * 2");
    harness.save(u"calc-formula"_s);
    click(u"OK"_s);
    EXPECT_EQ(valuesOf(u"ModifyCalculateFieldEvent"_s, kKeys), "Orders|false|true|false|null||X");
    EXPECT_THAT(last(u"ModifyCalculateFieldEvent"_s).object("cref").toXml().toStdString(),
                testing::AllOf(testing::HasSubstr("Net"), testing::HasSubstr("* 2"),
                               testing::Not(testing::HasSubstr("Detail=\"false\""))));
}

TEST_F(CalculatedFields, ANewOneBelongsToTheSheetOnWhichItWasAskedFor)
{
    editCrosstab();
    // The ID is kept now because pane() means the new sheet once Sales/Q2 is open.
    const QString sheet = pane().getID().string();
    serveFields({});
    hold(u"GetColumnSelectionEvent"_s);
    // Asked twice while the first answer is held. A single OK must then leave no name dialog
    // behind, so the second request may not open another.
    for (int time = 0; time < 2; ++time)
        choose(middleOf(u"Orders"_s), u"New Calculated Field"_s);
    openViewsheet({}, u"Sales/Q2"_s);
    release();
    click(u"OK"_s);
    EXPECT_FALSE(harness.find<CreateCalcDialog>());
    harness.find<platform::TextArea>()->setText(u"1");
    click(u"OK"_s);
    EXPECT_NE(pane().getID(), Text(sheet));
    // The field goes to the sheet where the menu was used, although another one is in front by
    // now.
    EXPECT_EQ(last(u"ModifyCalculateFieldEvent"_s).text("__ID__"), sheet);
}

TEST_F(CalculatedFields, OneIsEditedUnderItsOwnNameAndRemovedAfterAQuestion)
{
    editCrosstab();
    serveFields({u"Margin"});
    // The line is slow, so it is chosen again.
    hold(u"GetColumnSelectionEvent"_s);
    for (int time = 0; time < 2; ++time)
        choose(middleOf(u"Margin"_s), u"Edit"_s);
    release();
    rest();
    EXPECT_EQ(harness.find<platform::TextArea>()->text(), u"a/b");
    click(u"OK"_s);
    // One OK closes the only editor; the repeated choice must not have stacked a second one.
    EXPECT_FALSE(harness.find<RemoteWindow>());
    // An edit is told from a new field by create being false and refname holding the current name.
    EXPECT_EQ(valuesOf(u"ModifyCalculateFieldEvent"_s, kKeys), "Orders|false|false|false|null|Margin|X");

    choose(middleOf(u"Margin"_s), u"Remove"_s);
    said.answer(Answer::YES);
    rest();
    EXPECT_EQ(valuesOf(u"ModifyCalculateFieldEvent"_s, kKeys), "Orders|true|false|false|null|Margin|X");
    // A removal names the field by refname alone and sends no definition with it.
    EXPECT_FALSE(last(u"ModifyCalculateFieldEvent"_s).keys().contains(u"cref"));
}

TEST_F(CalculatedFields, TwoSheetsMayEditFieldsOfOneName)
{
    editCrosstab();
    serveFields({u"Margin"});
    hold(u"GetColumnSelectionEvent"_s);
    choose(middleOf(u"Margin"_s), u"Edit"_s);
    const Text first = pane().getID();
    openViewsheet({}, u"Sales/Q2"_s);
    // The field has the same name as the one on the first sheet but another script. A guard
    // against double opening that went by name alone would swallow this second request.
    const Node margin = column(u"Margin", {{u"script", u"c/d"}});
    make<CalculationAction>(true, CalculatedField{.context = &analyzer(), .entry = margin->getEntry()})
        ->run();
    release();
    // The editors are confirmed one after the other, the first sheet's before the second's, and
    // each has to write to its own sheet.
    for (const Text& sheet : {first, pane().getID()}) {
        rest();
        ASSERT_TRUE(harness.find<RemoteWindow>());
        click(u"OK"_s);
        EXPECT_EQ(last(u"ModifyCalculateFieldEvent"_s).text("__ID__"), sheet.string());
    }
}

TEST_F(CalculatedFields, AMeasureOfACubeHasItsOwnDialog)
{
    lend(u"CreateMeasureDialog");
    const Node measure = node(AssetEntry::COLUMN, u"Olap/Sales/Measures/Net",
                              {{u"cube.column.type", u"1"}, {u"sqlServer", u"true"}, {u"expression", u"x"}});
    make<CalculationAction>(true, CalculatedField{.context = &analyzer(), .entry = measure->getEntry()})
        ->run();
    rest();
    EXPECT_EQ(window().getProperty(u"__vsPath__"), u"___quorvane_cube_Olap/Sales/Measure");
    EXPECT_TRUE(window().getProperty(u"__calcRef__"));
    // The dialog reports back through the observer it was given as a property. This call plays
    // that part, and the window has to close on it.
    Observer(window().getProperty(u"__observer__").object())->notify(u"level", 0);
    EXPECT_FALSE(harness.find<RemoteWindow>());
}

}  // namespace
