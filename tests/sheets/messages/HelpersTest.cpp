/*
 * Exercises the VSUtil helpers, the transferables of drag and drop, the name dialog and the
 * toolbar, with recorders in place of the browser and the message dialogs. A test calls a helper
 * with hand-built data and then reads what reached the pane, the context or a recorder. Some
 * helpers answer later through an observer or a callback, so the tests play the server or the user
 * themselves. The server address, the session id and the toolbar setting live in ContextManager
 * beyond a single test and are reset after use.
 */
#include "fl/ContextManager.h"
#include "fl/control/Outcome.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/ConditionList.h"
#include "fl/data/HighlightGroup.h"
#include "fl/data/TableHighlightAttr.h"
#include "fl/data/TextHighlight.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/graph/VSChartRefs.h"
#include "fl/data/vs/selection/SelectionListVSAssemblyInfo.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/data/vs/table/VSCrosstabInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/dnd/FieldTransferables.h"
#include "fl/gui/action/ToolbarPane.h"
#include "fl/gui/dialog/InputNameDialog.h"
#include "fl/gui/vs/util/Bindings.h"
#include "fl/gui/vs/util/Bookmarks.h"
#include "fl/gui/vs/util/Formats.h"
#include "fl/gui/vs/util/Hyperlinks.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/util/Hyperlink.h"
#include "fl/util/ItemMap.h"
#include "fl/widget/window/WinManager.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/views/callout/HyperlinkMenuCallout.h"
#include "platform/store/SharedStore.h"
#include "tests/sheets/messages/Messages.h"
#include "tests/sheets/support/DialogRecorder.h"
#include "tests/sheets/support/RecordingPane.h"
#include "tests/support/Harness.h"
#include "tests/support/Recorders.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

// Keeps the event of a link to another sheet in place of opening it. The field opened stays null
// as long as no such link is followed.
class Context : public mobile::MobileExploreViewContext
{
public:
    void openLinkViewsheet(const Ref<AssetEntry>&, const Ref<AssetEvent>& event) override { opened = event; }

    Ref<AssetEvent> opened;
};

class HelpersTest : public testing::Test
{
protected:
    HelpersTest()
    {
        registerEverything();
        pane->setAnalyzerContext(context);
    }
    // Both values are static and would otherwise carry over into the next test.
    ~HelpersTest() override
    {
        ContextManager::setUri({});
        ContextManager::setSessionId({});
    }

    // The size of the screen, which the menu test counts on when it presses near the lower right
    // corner.
    platform::Harness harness{360, 640};
    DialogRecorder dialogs;
    const Ref<Context> context = make<Context>();
    const Ref<RecordingPane> pane = make<RecordingPane>();
};

// The path is T/c for all entries made here, so they differ by their properties alone.
Ref<AssetEntry> columnEntry(std::initializer_list<std::pair<Text, Text>> properties)
{
    const auto entry = make<AssetEntry>(AssetEntry::QUERY_SCOPE, AssetEntry::COLUMN, u"T/c");
    for (const auto& [key, value] : properties)
        entry->setObjProperty(key, value);
    return entry;
}

}  // namespace

TEST_F(HelpersTest, LinksToTheWebAndToReportsOpenInTheBrowser)
{
    platform::BrowserRecorder browser;
    ContextManager::setSessionId(u"S1");
    // The field opened is null where nothing may open: a call with one argument, an unclosed
    // quote, an empty link. Quoted arguments are taken whole, so the comma and the brackets of
    // a(1),b stay in the address. An address that starts with www gets http in front, and
    // _DRILL_FROM_ becomes sheet/1.
    const struct
    {
        Text server, link, opened;
    } cases[] = {
        {u"http://h/s", uR"(f("www.example.com","_blank"))", u"http://www.example.com"},
        {u"http://h/s", uR"x(f("https://e.org/a(1),b?from=_DRILL_FROM_", "_blank"))x",
         u"https://e.org/a(1),b?from=sheet/1"},
        {u"http://h/s", uR"(f("mailto:a@b.c",""))", u"mailto:a@b.c"},
        {u"http://h/s", uR"(f("www.example.com"))", {}},
        {u"http://h/s", uR"(f("www.example.com)", {}},
        {u"http://h/s", u"", {}},
        {u"http://h/s", uR"(showReplet("w","Sales","r1",new Array("p","v,w"),"ds","t");)",
         u"http://h/s?op=FrameReplet&name=Sales&req=r1&drillfrom=ds&sessionid=S1&p=v,w"},
        {u"http://h/s?a=1&previousID=2", uR"(showReplet("w","Sales","r1","","t");)",
         u"http://h/s?a=1&op=FrameReplet&name=Sales&req=r1&sessionid=S1"},
    };
    for (const auto& [server, link, opened] : cases) {
        // The showReplet links are built on this address. With the query a=1&previousID=2 the
        // previousID is dropped and the new keys follow after an ampersand; without a query they
        // start with a question mark. The array of p and v,w becomes p=v,w, and the session id is
        // added too.
        ContextManager::setUri(server);
        // The rows share the recorder, and one that opens nothing must not see the address of the
        // row before.
        browser.opened.clear();
        VSUtil::showHyperlink(link, pane.get());
        EXPECT_EQ(browser.opened, opened ? std::vector{opened} : std::vector<Text>()) << link.utf8();
    }
}

TEST_F(HelpersTest, ALinkRefreshesItsOwnSheetAndOpensAnother)
{
    const auto follow = [&](const Text& path, const Text& rest) {
        // The link holds the full identifier of an entry, not just its path, followed by fields
        // that |~| divides.
        const Text id =
            make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::VIEWSHEET, path)->toIdentifier();
        VSUtil::showHyperlink(u"f(\"__HYPERLINK_BEGIN_" + id + rest + u"__HYPERLINK_END_\")", pane.get());
    };
    // The fields are two empty ones, mark, another empty one, and then names and values in turn.
    // The last, odd, has no partner and is dropped, which leaves p=1.
    follow(u"Sales/Q1", u"|~||~||~|mark|~||~|p|~|1|~|odd");
    ASSERT_EQ(pane->sent.size(), 1);
    // For the sheet that is already open the event carries the parameters alone, without the
    // bookmark of the link.
    EXPECT_EQ(keysOf(*pane->sent[0].event), "parameters=ItemMap");
    EXPECT_EQ(pane->sent[0].event->getObject(u"parameters").object<ItemMap>()->map.toText(), u"{p=1}");
    EXPECT_FALSE(context->opened);

    // For another sheet the third and fourth fields, mark and ann, become the name and the user of
    // the bookmark. The parameters are there although this link gives none.
    follow(u"Sales/Q2", u"|~||~||~|mark|~|ann");
    ASSERT_TRUE(context->opened);
    EXPECT_EQ(keysOf(*context->opened),
              "entry=AssetEntry viewer=true drillfrom=sheet/1 parameters=ItemMap bookmarkName=mark "
              "bookmarkUser=ann");
}

TEST_F(HelpersTest, TheMenuOfLinksOpensBesideTheFingerAndFollowsOne)
{
    // Supplies the callout that serves as the menu, so it has to come before the first
    // showHyperLinkMenu.
    mobile::HyperlinkMenuCallout::install();
    const auto anchor = make<platform::Component>();
    anchor->setExplicitSize(360, 640);
    anchor->setHitWhole(true);
    harness.show(anchor);
    int followed = -1;
    const auto open = [&](int links, double x, double y) {
        std::vector<HyperlinkItem> items;
        // The index is captured by value, since the callback runs after the loop has ended, and
        // followed by reference, so that the test sees the choice.
        for (int i = 0; i < links; ++i)
            items.push_back({u"Link " + textOf(i), [&followed, i] { followed = i; }});
        harness.press(x, y);
        // The menu opens while the finger is still down, and the finger is lifted only after that.
        VSUtil::showHyperLinkMenu(items, *anchor);
        harness.release();
        harness.settle();
        return harness.find<mobile::HyperlinkMenuCallout>()->bounds();
    };

    const platform::Rect two = open(2, 50, 60);
    // The finger went down at 50, 60, so the menu starts 10 to the right of it and 5 below.
    EXPECT_EQ(two.x, 60);
    EXPECT_EQ(two.y, 65);
    harness.save(QStringLiteral("link-menu"));
    // This point is left of the menu and above it, so the tap falls outside and closes it.
    harness.tap(5, 5);
    EXPECT_FALSE(harness.find<mobile::HyperlinkMenuCallout>());

    // In a corner the menu stays on the screen, under the finger, which must not choose by going up.
    const platform::Rect eight = open(8, 340, 620);
    // Six more links add just 120 in height, three rows of 40, so the menu stops growing before
    // all eight have a row.
    EXPECT_EQ(eight.height - two.height, 3 * 40);
    // Placed like the first menu, this one would start at 350 and have 10 left to the edge, so it
    // has to be moved.
    EXPECT_LE(eight.x + eight.width, 360);
    EXPECT_LE(eight.y + eight.height, 640);
    EXPECT_EQ(followed, -1);
    harness.tapText(QStringLiteral("Link 1"));
    EXPECT_EQ(followed, 1);
    EXPECT_FALSE(harness.find<mobile::HyperlinkMenuCallout>());
}

TEST_F(HelpersTest, NamesOfBookmarksMayBeMoments)
{
    // Colons pass as part of a time, with or without a date, and a letter may follow the time
    // directly. The same name with a space before the letter fails, as do a date with a dot behind
    // it, a name that starts with a dot, and an empty one.
    const std::pair<Text, bool> cases[] = {
        {VSUtil::getCurrentData(), true},
        {u"2024-03-07 09:05:00b", true},
        {u"09:05:00", true},
        {u"3 of Q&A", true},
        {u"2024-03-07 09:05:00 b", false},
        {u"2024-03-07.", false},
        {u".final", false},
        {u"", false},
    };
    for (const auto& [name, isValid] : cases) {
        EXPECT_EQ(VSUtil::isValidBookmarkName(name, *pane), isValid) << name.utf8();
    }
    // The empty name has to stay in the last row, since the last thing said is what is checked
    // here.
    EXPECT_EQ(dialogs.last(), u"viewer.viewsheet.bookmark.emptyName");
}

TEST_F(HelpersTest, AnnotationsCountAsSavedOnlyWhenTheSaveWentThrough)
{
    const auto bookmark = make<VSBookmarkInfo>(u"Q1", VSBookmarkInfo::PRIVATE, true, u"ann");
    // Marks the annotations as changed, saves, lets answer play the server and returns what is
    // left of the mark. The sent events are cleared after the answer has used them, so that
    // sent[0] is the event of the current round.
    const auto isChangedAfter = [&](const std::function<void()>& answer) {
        pane->setAnnotationChanged(true);
        VSUtil::saveBookmark(*bookmark, *pane);
        answer();
        pane->sent.clear();
        return pane->isAnnotationChanged();
    };
    // Ends the exchange through the Outcome that observes the sent event.
    const auto end = [&] { as<Outcome>(pane->sent[0].observer.object())->setAnswered(true); };
    EXPECT_FALSE(isChangedAfter(end));
    // Without an answer the mark must stay, as it is not known whether the save went through.
    EXPECT_TRUE(isChangedAfter([] {}));
    // The comma operator runs answerLevel first, so the error has arrived by the time the exchange
    // ends.
    EXPECT_TRUE(isChangedAfter([&] { pane->answerLevel(ZandleConstants::ERROR), end(); }));
}

TEST_F(HelpersTest, EveryWayOutOfTheFormDataQuestionButYesIsNo)
{
    std::vector<int> answers;
    const auto ask = [&](bool changed) {
        VSUtil::abandonFormData(changed, [&](int answer) { answers.push_back(answer); });
    };
    // Nothing has changed, so there is nothing to ask: the answer is YES and no dialog appears.
    ask(false);
    EXPECT_TRUE(dialogs.said.empty());
    ask(true);
    dialogs.answer(Answer::YES);
    ask(true);
    dialogs.answer(Answer::CANCEL);
    ask(true);
    // Drops the callback without calling it, like a dialog that goes away unanswered. The step
    // gives the resulting NO, the fourth answer, time to arrive.
    dialogs.question = {};
    harness.step(100);
    EXPECT_EQ(answers, (std::vector{Answer::YES, Answer::YES, Answer::NO, Answer::NO}));
}

TEST_F(HelpersTest, ColoursAndTextsOfTheDesigner)
{
    // Scaling would leave a channel of 0 at 0, so black is lifted to a middle grey instead.
    EXPECT_EQ(VSUtil::brighter(0), 0x808080);
    EXPECT_EQ(VSUtil::brighter(1), 4);
    // Red is already full and the zeros beside it stay, so the lift that black gets does not apply
    // here.
    EXPECT_EQ(VSUtil::brighter(0xFF0000), 0xFF0000);
    // 0x80 is 128, and seven tenths of it is 89.6, cut to 89, which is 0x59.
    EXPECT_EQ(VSUtil::darker(0x808080), 0x595959);

    EXPECT_TRUE(VSUtil::isCubeMeasure(u"6") && VSUtil::isAggrCalcType(u"33"));
    EXPECT_FALSE(VSUtil::isCubeMeasure(u"4") || VSUtil::isAggrCalcType(u"x"));
    EXPECT_TRUE(VSUtil::isVariableValue(u"$(a)") && VSUtil::isExpressionValue(u"=\"a\""));
    // The early closing bracket makes $(a)b) no variable, and an equals sign alone does not make
    // =a an expression.
    EXPECT_FALSE(VSUtil::isVariableValue(u"$(a)b)") || VSUtil::isVariableValue({}) ||
                 VSUtil::isExpressionValue(u"=a"));

    // The first colon alone becomes a dot, and the assembly is then not put in front. Without a
    // colon the name gets a prefix, and the assembly goes before the entity: T.a, not e.a.
    EXPECT_EQ(VSUtil::getFieldName(columnEntry({{u"attribute", u"a:b:c"}, {u"assembly", u"T"}})), u"a.b:c");
    EXPECT_EQ(VSUtil::getFieldName(columnEntry({{u"attribute", u"a"}, {u"entity", u"e"}})), u"e.a");
    EXPECT_EQ(
        VSUtil::getFieldName(columnEntry({{u"attribute", u"a"}, {u"entity", u"e"}, {u"assembly", u"T"}})),
        u"T.a");

    const auto conditions = make<ConditionList>();
    // An empty list of conditions is valid. A condition without a field is not, and it is reported
    // through a dialog.
    EXPECT_TRUE(VSUtil::isConditionValid(conditions));
    const auto item = make<ConditionItem>();
    item->attr = {};
    conditions->append(item);
    EXPECT_FALSE(VSUtil::isConditionValid(conditions));
    EXPECT_EQ(dialogs.last(), u"common.composition.condition.emptyField");
}

TEST_F(HelpersTest, FieldsLeaveACrosstabByTheirFullNamesRowsFirst)
{
    const auto named = [](auto field, const QByteArray& name) {
        field->parseXML(Xml::parse("<dataRef><fullName>" + name + "</fullName></dataRef>"));
        return field;
    };
    const auto crosstab = make<VSCrosstabInfo>();
    const auto row = named(make<VSDimensionRef>(), "Region");
    const auto sum = named(make<VSAggregateRef>(), "Sum(Units)");
    crosstab->setRowHeaders(listOf({row}));
    // The same name stands in the rows and in the columns, which shows where the search begins.
    crosstab->setColHeaders(listOf({named(make<VSDimensionRef>(), "Region")}));
    crosstab->setAggregates(listOf({sum}));

    EXPECT_EQ(VSUtil::extractDimension(u"Region", *crosstab), row);
    // The column header of that name is still there: one call takes out one field.
    EXPECT_EQ(crosstab->getColHeaders()->size(), 1);
    // The brackets around the field do not count, so Sum([Units]) finds Sum(Units).
    EXPECT_EQ(VSUtil::extractAggregate(u"Sum([Units])", *crosstab), sum);
    // The first call took the aggregate out of the crosstab, so the second finds none.
    EXPECT_FALSE(VSUtil::extractAggregate(u"Sum([Units])", *crosstab));

    // The XML above gave no column value, and the conversion to a chart field has to carry it
    // over.
    row->setColumnValue(u"Region");
    const Ref<DataRef> forChart = VSUtil::convertRefForTransferable(row);
    ASSERT_TRUE(as<VSChartDimensionRef>(forChart));
    EXPECT_EQ(as<VSChartDimensionRef>(forChart)->getColumnValue(), u"Region");
}

TEST_F(HelpersTest, OnlyTheNamedFieldsOfATreeAreGrey)
{
    const Ref<AssetEntry> units = columnEntry({{u"attribute", u"Units"}, {u"assembly", u"T"}});
    const auto table =
        make<AssetTreeNode>(make<AssetEntry>(AssetEntry::QUERY_SCOPE, AssetEntry::FOLDER, u"T"));
    table->addNode(make<AssetTreeNode>(columnEntry({{u"attribute", u"Day"}, {u"assembly", u"T"}})));
    table->addNode(make<AssetTreeNode>(units));
    const auto tree = make<AssetTreeModel>();
    tree->setRoot(make<AssetTreeNode>());
    tree->getRoot()->addNode(table);
    // The second field is called T, as the folder is, and the folder must not turn grey for it.
    // The result holds identifiers, not nodes.
    EXPECT_EQ(VSUtil::getGrayedOutFields(
                  *tree, {make<AttributeRef>(u"T", u"Units"), make<AttributeRef>(Text(), u"T")}),
              std::vector{units->toIdentifier()});
}

TEST_F(HelpersTest, FormatsLinksAndHighlightsFollowARenamedColumn)
{
    // Makes a new instance each time, so the highlight's column cannot change merely by being the
    // one in the selection.
    const auto column = [] { return make<ColumnRef>(make<AttributeRef>(Text(), u"Units")); };
    const auto table = make<TableVSAssemblyInfo>();
    const auto units = column();
    // The alias is the old name that gets replaced in the format path and the link: Sold, not
    // Units.
    units->setAlias(u"Sold");
    table->setColumnSelection(make<ColumnSelection>());
    table->getColumnSelection()->addAttribute(units);

    const auto path = make<TableDataPath>();
    // Units is in the path as well, to check that the alias is replaced and the name of the field
    // stays.
    path->path = listOf<Text>({u"Sold", u"Units"});
    table->setFormatInfo(make<FormatInfo>());
    table->getFormatInfo()->setFormat(path, make<VSCompositeFormat>());
    table->setHyperlink(make<Hyperlink>());
    table->getHyperlink()->paraArray = {{u"p", u"Sold", u"Sold", {}}, {u"q", u"Day", u"Day", {}}};
    const auto item = make<ConditionItem>();
    // Has no alias and shares just the field Units with the renamed column. It receives the new
    // name as its alias.
    const auto tested = column();
    item->attr = tested;
    const auto highlight = make<TextHighlight>();
    highlight->conditions->append(item);
    const auto group = make<HighlightGroup>();
    group->addHighlight(u"few", highlight);
    table->setHighlightAttr(make<TableHighlightAttr>());
    table->getHighlightAttr()->setHighlight(make<TableDataPath>(), group);

    // The 0 is the index of the renamed column in the selection, which still has the old alias at
    // this point.
    VSUtil::syncTableVSAssemblyInfo(*table, 0, u"Pieces");
    EXPECT_EQ(shown(path->path), "[Pieces,Units]");
    EXPECT_EQ(table->getHyperlink()->paraArray[0].data, u"Pieces");
    EXPECT_EQ(table->getHyperlink()->paraArray[1].data, u"Day");
    EXPECT_EQ(tested->getAlias(), u"Pieces");
}

TEST_F(HelpersTest, ObjectsWithoutASourceShareNone)
{
    const auto table = make<TableVSAssemblyInfo>();
    const auto list = make<SelectionListVSAssemblyInfo>();
    // Two missing sources do not count as the same source.
    EXPECT_FALSE(VSUtil::sameSource(table.get(), list.get()));
    // The table has its source in a SourceInfo and the list has a table name, and the two are
    // compared as Orders.
    table->setSourceInfo(make<SourceInfo>(SourceInfo::ASSET, Text(), u"Orders"));
    list->setTableName(u"Orders");
    EXPECT_TRUE(VSUtil::sameSource(table.get(), list.get()));
    EXPECT_EQ(VSUtil::getSourceInfo(list.get())->getSource(), u"Orders");
}

TEST_F(HelpersTest, DraggedEntriesBecomeColumnsByTheirLevels)
{
    const auto entry = [](const Text& name, const Text& level, const Text& type, const Text& formula,
                          const Text& sqlServer = {}) {
        return columnEntry({{u"assembly", u"T"},
                            {u"attribute", name},
                            {u"level_number", level},
                            {u"refType", type},
                            {u"formula", formula},
                            {u"sqlServer", sqlServer}});
    };
    // The levels are out of order, and the last entry has a level but no attribute, so it must
    // give no column.
    const auto entries =
        listOf({entry(u"cube", u"1", u"6", u"Sum", u"true"), entry(u"plain", {}, u"2", u"None"),
                entry(u"sum", u"0", u"2", u"Sum"), entry({}, u"2", {}, {})});
    const auto said = make<ValueList>();
    for (const DataColumn& column : make<AssetTransferable>(entries)->getDataColumns())
        said->add(listOf<Value>(
            {column.getDataRef()->getName(), column.getLevel(), column.getDataRef()->getDefaultFormula()}));
    // The columns are sorted by level, where a missing level is -1 and comes first. The None of
    // plain comes out as no formula, while cube has its Sum turned into None.
    EXPECT_EQ(shown(said), "[[plain,-1,-],[sum,0,Sum],[cube,1,None]]");
    // The list passed in is reordered too, so a caller cannot rely on its old order afterwards.
    EXPECT_EQ(entries->at(0)->getObjProperty(u"attribute"), u"plain");
}

TEST_F(HelpersTest, DraggedFieldsThatAreVariablesGiveNoColumn)
{
    const auto dimension = [](const Text& column) {
        const auto field = make<VSChartDimensionRef>();
        field->setColumnValue(column);
        field->setRefType(AbstractDataRef::CUBE_DIMENSION);
        field->setColumnLevel(2);
        return field;
    };
    // The numbers are the columns expected of the chart and of the crosstab. They differ for a
    // lone dollar sign, which the chart takes as a column and the crosstab does not.
    for (const auto& [column, ofChart, ofCrosstab] :
         {std::tuple{Text(u"a"), 1, 1}, {u"$", 1, 0}, {u"$(v)", 0, 0}, {u"", 0, 0}}) {
        EXPECT_EQ(make<ChartDimensionTransferable>(u"T", 0, dimension(column))->getDataColumns().size(),
                  ofChart);
        EXPECT_EQ(make<DimensionTransferable>(dimension(column), make<SourceInfo>(7, u"", u"T"), nullptr)
                      ->getDataColumns()
                      .size(),
                  ofCrosstab);
    }

    const auto measure = make<VSChartAggregateRef>();
    measure->setColumnValue(u"m");
    // The dimension goes in first, but the measure comes out first. The dimension keeps its level
    // 2.
    const DataColumns columns =
        make<ChartFieldsTransferable>(u"T", 0, std::vector<Ref<DataRef>>{dimension(u"d"), measure})
            ->getDataColumns();
    ASSERT_EQ(columns.size(), 2);
    EXPECT_EQ(columns[0].getDataRef()->getName(), u"m");
    EXPECT_EQ(columns[1].getLevel(), 2);
}

TEST_F(HelpersTest, TheNameDialogTellsOnlyAValidNameAndClosesOnTheServersOk)
{
    const Ref<InputNameDialog> dialog = as<InputNameDialog>(
        WinManager::showWindow(&harness.application(), true, InputNameDialog::kClass, u"Group Name"));
    std::vector<Text> told;
    // A cancelled name is told with a word in front, so one list shows both what was told and in
    // which order.
    dialog->listen(InputNameEvent::NAME_OK, Handler(pane.get(), u"named", [&](Event& any) {
                       const auto& event = static_cast<InputNameEvent&>(any);
                       told.push_back(event.canceled ? u"cancel " + event.name : event.name);
                   }));
    harness.settle();
    // The name is empty, so Enter brings up a message and tells the listener nothing.
    harness.key(platform::key::enter);
    EXPECT_EQ(dialogs.said.size(), 1);
    dialog->setText(u" North ");
    // The name is told without its outer spaces and the dialog stays, so that Escape still reaches
    // it.
    harness.key(platform::key::enter);
    harness.key(platform::key::escape);
    EXPECT_EQ(told, (std::vector<Text>{u"North", u"cancel North"}));

    // A warning leaves the dialog open, as Enter and Escape did before, and the OK that follows
    // closes it.
    dialog->notify(ZandleConstants::LEVEL_MESSAGE, ZandleConstants::WARNING);
    EXPECT_TRUE(dialog->isOnStage());
    dialog->notify(ZandleConstants::LEVEL_MESSAGE, ZandleConstants::OK);
    EXPECT_FALSE(dialog->isOnStage());
}

TEST_F(HelpersTest, AToolbarFollowsItsContextAndTheSettingForTitles)
{
    // Supplies one button and a separator through addActions, and counts how often the toolbar is
    // told to clear.
    struct Toolbar : ToolbarPane
    {
        void addActions() override
        {
            button = addAction(make<AnalyzerAction>(u"Save"));
            addSeparator();
        }
        void clearTransaction(bool) override { ++clearings; }
        Ref<TitleButton> button;
        int clearings = 0;
    };
    // A parent that supplies the context: the toolbar is given none directly and has to find it
    // through the ContextHolder above it.
    struct Shell : platform::Container, ContextHolder
    {
        Ref<AnalyzerContext> context() const override { return held; }
        Ref<AnalyzerContext> held;
    };
    const auto toolbar = make<Toolbar>();
    const auto shell = make<Shell>();
    // Set before the toolbar is added and shown, so the context is there when the toolbar looks
    // for it.
    shell->held = context;
    shell->addElement(toolbar);
    harness.show(shell);

    // Sent on the context and not to the toolbar, so one clearing shows that the toolbar is
    // listening.
    context->send(ZandleConstants::HIDE_PANE);
    EXPECT_EQ(toolbar->clearings, 1);
    EXPECT_EQ(shown(toolbar->getIDs()), "[Save]");
    EXPECT_TRUE(toolbar->button->titleVisible());
    ContextManager::getShared()->put(ToolbarPane::TOOLBAR_TEXT, false);
    // The existing buttons take over the new setting in this call.
    toolbar->updateButtonText();
    EXPECT_FALSE(toolbar->button->titleVisible());
    // The store is shared and outlasts the test, so the setting is emptied again for those that
    // follow.
    ContextManager::getShared()->put(ToolbarPane::TOOLBAR_TEXT, {});
}
