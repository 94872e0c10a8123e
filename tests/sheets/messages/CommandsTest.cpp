/*
 * Commands are built from a name, a string of keys and a piece of XML, then run against a pane and
 * a context that record instead of act, and the record is compared as text. Data commands are read
 * through getData(), grid commands run on the pane, and others are executed on the context. The
 * fixture is also the installed Alerts, so a question that a command puts to the user ends up as a
 * stored callback, which the test answers itself. The pane's record grows until a test empties it,
 * so loops take it out with std::exchange after a round.
 */
#include "fl/ContextManager.h"
#include "fl/control/Alerts.h"
#include "fl/control/vs/command/BindingCommands.h"
#include "fl/control/vs/command/TrapCommands.h"
#include "fl/control/vs/event/ChartEvents.h"
#include "fl/control/vs/event/ParameterEvents.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/control/ws/VariableValue.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/ViewsheetInfo.h"
#include "fl/gui/vs/command/ChartCommands.h"
#include "fl/util/ChartConfig.h"
#include "mobile/MobileExploreViewContext.h"
#include "tests/sheets/messages/Messages.h"
#include "tests/sheets/support/RecordingPane.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

#include <QDataStream>
#include <QIODevice>

using namespace fl;

namespace {

// A pane that writes down what commands ask of it.
class AskedPane : public RecordingPane
{
public:
    void removeObject(const Text& name) override { note(u"remove", {name}); }
    void renameObject(const Text& from, const Text& to) override { note(u"rename", {from, to}); }
    void setPending(const Text& name) override { note(u"pending", {name}); }
    void setCancelled(const Text& name) override { note(u"cancelled", {name}); }
    void refreshObject(const Ref<VSAssemblyInfo>& info) override { note(u"refresh", {info}); }
    void resetDataIndex(const Text& name, int row, int col) override { note(u"index", {name, row, col}); }
    void setTableLensCount(const Text& name, int count, bool changed) override
    {
        note(u"count", {name, count, changed});
    }
    void loadTableLens(const Text& name, int, int, int, bool, const Ref<XEmbeddedTable>&) override
    {
        note(u"rows", {name});
    }
    void resizeDetailPane(const Text& type, const Ref<ValueList>& lengths) override
    {
        note(u"detail", {type, lengths});
    }
    void resizeGrid(const Text& type, const Ref<ValueList>& nodes, double length) override
    {
        note(u"grid", {type, nodes, length});
    }
    // Hands out the same object on each call, so a variable disabled through info is seen by the
    // next command.
    Ref<ViewsheetInfo> getViewsheetInfo() const override { return info; }
    // Notes how many variables are asked for, not which, and opens no window: the result is a null
    // reference.
    Ref<RemoteWindow> showVariableInputDialog(const Ref<ValueList>& variables, const Text& name,
                                              bool recursive, const Ref<AssetEvent>&, const Ref<ValueList>&,
                                              bool) override
    {
        note(u"ask", {variables->size(), name, recursive});
        return {};
    }

    void run(const Ref<AssetCommand>& command) { as<GridCommand>(command)->execute(*this); }

    std::string asked;
    const Ref<ViewsheetInfo> info = make<ViewsheetInfo>();

private:
    // Appends the word and its arguments as a list, so removeObject with A leaves remove[A]. A
    // missing text shows as a dash.
    void note(const Text& what, std::initializer_list<Value> with)
    {
        asked += what.utf8() + shown(listOf(with));
    }
};

// Keeps the events it is given to fire and knows a single pane, which it creates itself.
class Context : public mobile::MobileExploreViewContext
{
public:
    void fireAssetEvent(const Ref<AssetEvent>& event, const Observer&) override { sent.push_back(event); }
    IRef<GridContext> getContext(const Text& id) const override
    {
        return id == pane->getID() ? pane : nullptr;
    }
    IRef<VSContext> getCurrentVSContext() const override { return pane; }
    void closePane(const Text& id, const Ref<AssetEntry>&, bool) override { closed = id; }

    const Ref<AskedPane> pane = make<AskedPane>();
    std::vector<Ref<AssetEvent>> sent;
    Text closed;
};

class CommandsTest : public testing::Test, public Alerts
{
protected:
    CommandsTest()
    {
        registerEverything();
        pane.setAnalyzerContext(context);
        pane.info->setDisableParameterSheet(false);
        install(this);
    }
    // The fixture is about to be destroyed, so the Alerts found at the start must be put back, or
    // the installed one would be a dead object.
    ~CommandsTest() override { install(&before_); }

    // Neither question is answered here. The callback waits in question until the test calls it
    // with an Answer.
    void confirm(const Text&, const Callback<int>& answered, double) override { question = answered; }
    void trap(const Text&, const Callback<int>& answered) override { question = answered; }

    // Declared first, so it is built before the context and its pane and destroyed after them.
    platform::Harness harness;
    const Ref<Context> context = make<Context>();
    AskedPane& pane = *context->pane;
    Callback<int> question;

private:
    // Read while the members are initialised, which is before the constructor body installs the
    // fixture. Read any later, it would be the fixture itself.
    Alerts& before_ = Alerts::get();
};

// Names and aliases differ in case, so the expected [A,B] tells that a variable is shown by its
// alias.
const QByteArray kTwoVariables =
    R"(<infos><variableInfo name="a" alias="A"/><variableInfo name="b" alias="B"/></infos>)";

}  // namespace

TEST_F(CommandsTest, DataHasTheShapeThatItsObserverExpects)
{
    // The field more is the XML inside the command, and data is the text of its result: square
    // brackets for a list, braces for named fields, a dash for no value. The row with
    // names=A[B,C]//D[E]/F/A[G] expects {A=G, D=E, F=}: the empty part between the slashes is
    // dropped, the second A replaces the first, and F without brackets gets an empty entry. A
    // column selection comes bare when dataChanged is missing and inside a list when the key is
    // there.
    const struct
    {
        QByteArray name, keys, more;
        std::string data;
    } cases[] = {
        {"CheckFormDataCommand", "changed=dataNoChanged action=a", "", "[dataNoChanged,a,-,-]"},
        {"GetBookmarksCommand", "taskName=t", "", "[-,-,getBookmarks,t]"},
        {"CheckDateFormatCommand", "result=true", "", "[true,-]"},
        {"VSCalcTableTrapCommand", "containsTrap=true warning=x", "", "{warning=true items=- info=-}"},
        {"VSCrosstabTrapCommand", "containsTrap=true", "", "{warning=- items=- info=-}"},
        {"VSConditionTrapCommand", "", "", "{grayedFields=[] oconds=- isClose=false}"},
        {"GetColumnSelectionCommand", "selection=s", "", "s"},
        {"GetColumnSelectionCommand", "selection=s dataChanged=false", "", "[s,false]"},
        {"GetChartColumnsCommand", "", "", "[[],-]"},
        {"GetCrosstabTreeModelCommand", "", R"(<Measures><dataRef attribute="a"/></Measures>)",
         "[[],[AttributeRef]]"},
        {"GetDependingVSAssemblyCommand", "names=A[B,C]//D[E]/F/A[G]", "", "{A=G, D=E, F=}"},
        {"GetReportParametersCommand", "", "<para>p</para><para>q</para>", "[[p,q]]"},
        {"SetHyperLinkInfoCommand", "",
         R"(<entry class="quorvane.vrel.ViewsheetEntry"/><field>f</field><field><dataRef class="quorvane.uql.erm.AttributeRef"/></field>)",
         "[[ViewsheetEntry],[f,AttributeRef]]"},
        {"SetDevicesCommand", "", "", "{devices=[] readOnly=false}"},
        {"SetDevicesCommand", "readOnly=true", "<devices><deviceInfo/></devices>",
         "{devices=[DeviceInfo] readOnly=true}"},
        {"CollectConnectionParamsCommand", "", kTwoVariables, "[A,B]"},
        {"RefreshAggregateInfoCommand", "ainfo=text", "", "-"},
        {"LoadInfoDictionaryCommand", "Text=t Image=i", "", "{Text=t Image=i}"},
        {"SetChartAreaCommand", "", "<legendsSize>4x3</legendsSize>", "[ChartArea,Boxed]"},
    };
    for (const auto& [name, keys, more, data] : cases)
        EXPECT_EQ(shown(as<DataCommand>(commandOf(name, keys, more))->getData()), data) << name.toStdString();
}

TEST_F(CommandsTest, KeysReachThePane)
{
    // The field asked is the whole record that a row must leave. Gaps in the keys show the
    // defaults: ResetDataIndexCommand without a column asks for 0, ResizeVSGridCommand without a
    // length passes NaN, and the empty part of lengths=80,,120 is left out.
    // CollectConnectionParamsCommand passes no name on, even though its row gives name=n.
    const struct
    {
        QByteArray name, keys, more;
        std::string asked;
    } cases[] = {
        {"RemoveVSObjectCommand", "name=A", "", "remove[A]"},
        {"RenameVSObjectCommand", "oname=A nname=B", "", "rename[A,B]"},
        {"PendingCommand", "name=A", "", "pending[A]"},
        {"CancelledCommand", "name=A", "", "cancelled[A]"},
        {"ResetDataIndexCommand", "name=A oindex=40", "", "index[A,40,0]"},
        {"LoadTableLensCountCommand", "name=A count=7 changed=true", "", "count[A,7,true]"},
        {"ResizeDetailPaneCommand", "type=T lengths=80,,120", "", "detail[T,[80,120]]"},
        {"ResizeVSGridCommand", "resizeType=T", "<resizeNodes><resizeNode>3</resizeNode></resizeNodes>",
         "grid[T,[3],NaN]"},
        {"CollectParametersCommand", "name=n recursive=true", kTwoVariables, "ask[2,n,true]"},
        {"CollectConnectionParamsCommand", "name=n", kTwoVariables, "ask[2,-,false]"},
        // Commands that lack their main part, or name what isn't there, ask nothing.
        {"CollectConnectionParamsCommand", "isShowParamDialog=true", kTwoVariables, ""},
        {"RefreshVSObjectCommand", "", "", ""},
        {"AddVSObjectCommand", "", "", ""},
        {"LoadTableLensCommand", "name=A", "", ""},
        {"ShowDataTipCommand", "", "", ""},
        {"SetChartAreaCommand", "refresh=false", "", ""},
        {"EditTableCellsCommand", "name=A", R"(<cells><cell row="1" col="1"/></cells>)", ""},
        {"ChangeLockCommand", "name=A", "", ""},
        {"SetLayerIndexCommand", "names=A::B indexes=1::2", "", ""},
        {"VSChartTrapCommand", "", "", ""},
        {"RefreshChartTreeCommand", "", "", ""},
        {"RefreshVSDateRangeCommand", "", "", ""},
        {"SetVSEmbedCommand", "", "", ""},
    };
    for (const auto& [name, keys, more, asked] : cases) {
        // The rows share one pane, so the record is emptied after each run. Otherwise a row would
        // also be compared with the calls of those before it.
        pane.run(commandOf(name, keys, more));
        EXPECT_EQ(std::exchange(pane.asked, {}), asked) << name.toStdString();
    }
}

TEST_F(CommandsTest, ARefreshSaysWhetherAChartFetchesAgain)
{
    // An empty refresh fetches the area without forcing it, false does neither, and force does
    // both. Forcing is seen by a later data timestamp on the pane.
    for (const auto& [refresh, fetches, isForced] :
         {std::tuple{"", true, false}, {"false", false, false}, {"force", true, true}}) {
        // A fresh chart for each value, so that a flag set in one round cannot pass for the result
        // of the next.
        const auto chart = make<ChartVSAssemblyInfo>();
        const Ref<AssetCommand> command =
            commandOf("RefreshVSObjectCommand", QByteArray("refresh=") + refresh);
        // The chart goes in as an object beside the textual keys, and the test reads the flag off
        // this same instance after the run.
        command->putObject(u"info", chart);
        const double before = pane.getDataTimestamp();
        pane.run(command);
        EXPECT_EQ(chart->isGetArea(), fetches) << refresh;
        EXPECT_EQ(pane.getDataTimestamp() > before, isForced) << refresh;
    }
}

TEST_F(CommandsTest, VariablesThatTheSheetDisablesAreNotAsked)
{
    // One of the two variables is left, so the dialog is still asked for, with a count of 1.
    pane.info->addDisVariable(u"A");
    pane.run(commandOf("CollectParametersCommand", "", kTwoVariables));
    EXPECT_EQ(std::exchange(pane.asked, {}), "ask[1,-,false]");

    // Now both are disabled, as the first one stays so. With nothing to ask, no dialog opens and
    // the pane sends the CollectParametersOverEvent at once, with recursive=false although the
    // command says true.
    pane.info->addDisVariable(u"B");
    pane.run(commandOf("CollectParametersCommand", "name=n recursive=true", kTwoVariables));
    EXPECT_EQ(pane.asked, "");
    ASSERT_EQ(pane.sent.size(), 1);
    EXPECT_EQ(keysOf(*pane.sent[0].event), "recursive=false");
    // The list is present and empty, which is written differently from no list at all.
    EXPECT_TRUE(as<CollectParametersOverEvent>(pane.sent[0].event)->values->isEmpty());
}

TEST_F(CommandsTest, ATrapThatIsNotAcceptedIsUndone)
{
    // YES has to come first: it sends the drill event, and the count of 1 after the other two
    // answers then shows that they sent nothing more.
    for (const int answer : {Answer::YES, Answer::NO, Answer::UNDO}) {
        const auto trap = make<VSTrapMessageCommand>();
        trap->putObject(u"__ID__", pane.getID());
        trap->addEvent(make<DrillEvent>(u"C"));
        trap->addCommand(commandOf("CancelledCommand", "name=C"));
        // Executing puts the question, and the fixture stores its callback. The next line plays
        // the user.
        trap->execute(*context);
        question(answer);
        EXPECT_EQ(std::exchange(pane.asked, {}), answer == Answer::YES ? "" : "cancelled[C]");
        EXPECT_EQ(context->sent.size(), 1);
    }
    // The event sent after YES carries the confirmed flag, which the test did not set itself.
    EXPECT_TRUE(context->sent[0]->getFlag(u"confirmed"));
}

TEST_F(CommandsTest, ACountThatOutlivesItsPaneDoesNothing)
{
    // The temporary is the one reference the test has, so the pane can be gone by the end of this
    // statement while work that the command put off is still due.
    make<AskedPane>()->run(commandOf("LoadTableLensCountCommand", "name=A count=7"));
    // Gives such work time to run. It must find its pane gone and leave no trace.
    harness.step(1'000);
    EXPECT_TRUE(harness.traces().empty());
}

TEST_F(CommandsTest, TheBinaryAreaCommandBringsTheFlagsOfItsChart)
{
    // The element has a class and no flags, so the zoomed state checked below has to come from the
    // booleans written ahead of it.
    const QByteArray info = R"(<assemblyInfo class="quorvane.uql.viewsheet.internal.ChartVSAssemblyInfo"/>)";
    QByteArray bytes;
    // QDataStream writes one byte for a bool and puts a four-byte length before a QByteArray. The
    // values carry no names, so one added or left out shifts everything behind it.
    QDataStream out(&bytes, QIODevice::WriteOnly);
    // The bytes hold no keys, two bytes that are no area, a content size, no legends, and the info: zoomed,
    // not brushed.
    out << qint32(0) << false << QByteArray("xy") << false << 400.0 << 300.0 << true << false << true << false
        << info;

    ByteReader reader(bytes);
    const auto command = make<SetChartAreaCommand>();
    command->parseData(reader);
    // Nothing may be left over: a remainder would mean that parseData and the order of writing
    // above disagree.
    EXPECT_EQ(reader.left(), 0);
    const Ref<ValueList> data = command->getData().list();
    // Asserted rather than expected, since the lines below index into the list. The first value is
    // false where the XML row for this command has a ChartArea.
    ASSERT_EQ(shown(data), "[false,Boxed,ChartVSAssemblyInfo]");
    EXPECT_EQ(textOf(data->at(1)), u"400x300");
    EXPECT_TRUE(data->at(2).object<ChartVSAssemblyInfo>()->isZoomed());
    EXPECT_FALSE(data->at(2).object<ChartVSAssemblyInfo>()->isBrushed());
    EXPECT_EQ(harness.traces().size(), 1);
}

TEST_F(CommandsTest, FaceListsHoldShapesAndTheNamesOfScripts)
{
    commandOf("LoadFaceIDsCommand", "shapes=a;b GLOBAL_CLASSES=g X_GLOBALCLASSES=c;d Y_CLASSES=e")
        ->execute(*context);
    // The new shapes come behind others in the list, so just the end is compared.
    EXPECT_TRUE(shown(ChartConfig::getShapes()).ends_with(",a,b]"));
    // GLOBAL_CLASSES ends in _CLASSES as Y_CLASSES does, yet it must land in the global lists and
    // not in the chart's.
    EXPECT_EQ(shown(ChartConfig::getGlobalAPIs(u"GLOBAL")), "[g]");
    EXPECT_EQ(shown(ChartConfig::getGlobalAPIs(u"X")), "[c,d]");
    EXPECT_EQ(shown(ChartConfig::getChartAPIs(u"Y")), "[e]");
}

TEST_F(CommandsTest, OnlyTheTopWorksheetsOfATreeBecomeFolders)
{
    const auto node = [](int type) {
        return make<AssetTreeNode>(make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, type));
    };
    // The two worksheets, one inside the other, differ in nothing but their depth.
    const auto root = node(AssetEntry::FOLDER), top = node(AssetEntry::WORKSHEET),
               inner = node(AssetEntry::WORKSHEET);
    root->addNode(top);
    top->addNode(inner);
    const auto command = make<GetVSTreeModelCommand>();
    command->putObject(u"model", make<AssetTreeModel>(root));
    // Called for its side effect: the entries of the model are changed in place, and the result is
    // not needed.
    command->getData();
    EXPECT_TRUE(top->getEntry()->isFolder());
    EXPECT_FALSE(inner->getEntry()->isFolder());
}
