/*
 * Events are built through their constructors and checked without a server or a pane. One test
 * compares their keys as text, another asks which objects an event changes, a third writes events
 * and their copies as XML and looks for a fragment, and the last walks the class registry and
 * makes messages by name. The first three are tables of an event and its expected outcome, with a
 * loop behind them that names the class of the event or prints its XML when a row fails.
 */
#include "fl/control/vs/event/BindingEvents.h"
#include "fl/control/vs/event/ChartBindingEvents.h"
#include "fl/control/vs/event/ChartEvents.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/control/vs/event/MultiEvent.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/control/vs/event/ParameterEvents.h"
#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/control/vs/event/TrapEvents.h"
#include "fl/control/ws/VariableValue.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/ConditionList.h"
#include "fl/data/RepositoryEntry.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/input/SubmitVSAssemblyInfo.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/data/ws/SourceInfo.h"
#include "tests/sheets/messages/Messages.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

// The key table passes an empty source and then Sales. The empty one leaves the prefix and source
// keys out, although the SourceInfo still names db.
Ref<ChartVSAssemblyInfo> chartOn(const Text& source)
{
    const auto chart = make<ChartVSAssemblyInfo>();
    chart->setSourceInfo(make<SourceInfo>(SourceInfo::ASSET, u"db", source));
    return chart;
}

}  // namespace

// Text that travels as content is written by its hexadecimal codes: the abc of the annotation
// becomes [61][62][63].
TEST(EventsTest, KeysTravelInTheirOrderAndForm)
{
    registerEverything();
    // Stands wherever a row needs some object. The expected texts show it by its class name, so
    // its content does not matter.
    const Value column = make<AttributeRef>();
    const List<Text> two = listOf<Text>({u"A", u"B"});
    // A key can be absent, empty or null, which are three different texts: no name for ZoomEvent
    // without arguments, name= for DrillEvent, name=null for GetIdentitiesModelEvent. Numbers not
    // given can come out as NaN, as in LoadTableLensEvent. The kind of edit decides the keys of
    // EditFormTableEvent: an add writes isAppend, a delete writes its rows, a plain edit writes
    // col and val. Separators depend on the event too: A:B for a writeback, A/B for a removal.
    const std::pair<Ref<AssetEvent>, std::string> cases[] = {
        {make<DrillEvent>(), "name= axisType= field= drillOp= row=0 col=0 checkTrap=true"},
        {make<BrushEvent>(u"C"), "name=C"},
        {make<ZoomEvent>(), ""},
        {make<ZoomEvent>(u"C"), "name=C exclude=false"},
        {make<GetChartAreaEvent>(u"C", Dimension(400, 300.5)), "name=C maxMode=false requiredSize=400X300.5"},
        {make<LoadTableLensEvent>(), "mode=NaN start=NaN num=NaN"},
        {make<SetColumnWidthsEvent>(u"T"), "name=T isShowData=false"},
        {make<SetColumnWidthsEvent>(u"T", listOf<double>({80, 1.5}), true),
         "name=T widths=80,1.5 isShowData=true"},
        {make<EditFormTableEvent>(u"T", FormEdit{.isAdd = true, .isEdit = true, .row = 2, .start = 0}),
         "name=T isAdd=true isAppend=false row=2 start=0"},
        {make<EditFormTableEvent>(
             u"T", FormEdit{.isDelete = true, .row = 3, .rows = listOf<int>({3, 5}), .start = 1}),
         "name=T isDelete=true row=3 rows=3,5 start=1"},
        {make<EditFormTableEvent>(u"T", FormEdit{.isEdit = true, .row = 1, .col = 2, .val = u"", .start = 0}),
         "name=T isEdit=true row=1 col=2 val= start=0"},
        {make<GetWritebackPendingEvent>(two), "assembly=A:B"},
        {make<EditEmbeddedTableEvent>(u"T", std::vector{column, column}, std::vector<Text>{{}, u"x"}),
         "tableName=T ref0=AttributeRef ref1=AttributeRef data1=x"},
        {make<DeleteVSColumnEvent>(u"T", std::vector{column}), "tableName=T column0=AttributeRef"},
        {make<GetTipViewEvent>(u"C", u"a", Position(5, 6)), "objName=C conds=a tipX=5 tipY=6"},
        {make<ApplySelectionListEvent>(u"A::B"), "objectId=A::B type=apply"},
        {make<ApplySelectionListEvent>(u"S", column, 0, ApplySelectionListEvent::REVERSE),
         "sList=AttributeRef objectId=S type=reverse length=0"},
        {make<SortSelectionEvent>(column, u"", false), "info=AttributeRef"},
        {make<GetSelectionNodesEvent>(u"S", listOf<Text>({u"0.2", u"3"})), "name=S ppaths=0.2,3"},
        {make<UpdateCurrentSelectionEvent>(), "name= index0=NaN index1=NaN swapOutSels=false"},
        {make<EditBookmarkEvent>(), "type=0 readOnly=true"},
        {make<EditBookmarkEvent>(u"edit", u"b", u"a", make<GetBookmarksEvent>(), u"ann", 2, false),
         "action=edit name=b oldName=a event=GetBookmarksEvent owner=ann type=2 readOnly=false"},
        {make<SaveScheduleEvent>(u"", column, column), "viewsheetAction=AttributeRef condition=AttributeRef"},
        {make<GetIdentitiesModelEvent>(), "name=null type=NaN"},
        {make<AddAnnotationEvent>(std::nullopt, Position(1, 2), 1, u"abc"),
         "ox=1 oy=2 type=1 content=[61][62][63] row=-1 col=-1"},
        {make<ImportXLSOverEvent>(u"s"), "vid=s type=xls"},
        {make<SaveViewsheetEvent>(u"S"), "name=S closeVS=false openVS=false alias="},
        {make<SetViewsheetInfoEvent>(), "reset=false"},
        {make<CollectConnectionParamsOverEvent>(), "recursive=false"},
        {make<RefreshChartTreeEvent>(chartOn(u""), true), "assemblyInfo=ChartVSAssemblyInfo"},
        {make<RefreshChartTreeEvent>(chartOn(u"Sales"), true),
         "assemblyInfo=ChartVSAssemblyInfo prefix=db source=Sales"},
        {make<ChangeGeographicEvent>(), "isDimension=false"},
        {make<MoveVSAssemblyEvent>(u"A/B"), "name=A/B x=0 y=0 pixel=false"},
        {make<ResizeLineVSAssemblyEvent>(u"L", Dimension(2, 3), std::nullopt, column),
         "tname=L width=2 height=3 info=AttributeRef"},
        {make<RemoveVSAssemblyEvent>(two, false), "names=A/B"},
        {cloneOf(make<RemoveVSAssemblyEvent>(two, false)), "names=A/B"},
        {cloneOf(make<RemoveVSAssemblyEvent>(two)), "names=A/B removeChildren=true"},
        {make<GroupVSAssemblyEvent>(), "names="},
        {make<NewTextEvent>(), "data=null span=1 x=0 y=0"},
        {make<GetVSTreeModelEvent>(), "showMeasures=false showDimensions=true onlyCube=false"},
        {make<GetColumnSelectionEvent>(Text(), false, true, false, u"A", true),
         "table=null measureOnly=false includeCalc=true includeAggregate=false excludeAggregateCalc=true "
         "assembly=A"},
        {make<RefreshRepositoryTreeEvent>(), "detailType= SingleMode=false"},
        {make<ModifyCalculateFieldEvent>(Text(), Value(), false, true, u"f"),
         "remove=false create=true checkTrap=false dimtype=null refname=f"},
        {make<ConvertTableRefEvent>(u"T", kNaN, u"r", Value(), make<AggregateInfo>()), "name=T convertRef=r"},
    };
    // Whole texts are compared, so a key in the wrong place fails as surely as a wrong value. The
    // two cloned removals check that a copy keeps the difference between removeChildren left out
    // and removeChildren=true.
    for (const auto& [event, keys] : cases)
        EXPECT_EQ(keysOf(*event), keys) << event->classInfo().bareName();
}

TEST(EventsTest, EachTellsWhichObjectsItChanges)
{
    registerEverything();
    const auto chart = make<ChartVSAssemblyInfo>();
    // ApplyVSAssemblyInfoEvent is given no name, so the C expected of it has to come from the info
    // it carries.
    chart->setAbsoluteName(u"C");
    const auto value = [](const Text& name) { return make<SetInputObjectValueEvent>(name); };
    // The names are compared in order. OnClickEvent tells its own name and then those of its
    // inputs, and MultiEvent tells the objects of the events within it. A joined name is split,
    // A::B for a selection and A/B for a status, while the dot in Sheet.I stays part of one name.
    // A rename tells the old name, and a change of tab tells the tab, not the child.
    const std::pair<Ref<ViewsheetEvent>, std::vector<Text>> cases[] = {
        {value(u"Sheet.I"), {u"Sheet.I"}},
        {make<OnClickEvent>(u"Go", 1, 2, listOf({value(u"I"), value(u"J")})), {u"Go", u"I", u"J"}},
        {make<MultiEvent>(std::vector<Ref<AssetEvent>>{value(u"I"), make<BrushEvent>(u"C")}), {u"I", u"C"}},
        {make<ApplySelectionListEvent>(u"A::B"), {u"A", u"B"}},
        {make<SortVSColumnEvent>(u"T"), {u"T"}},
        {make<ResizeVSAssemblyEvent>(u"T"), {u"T"}},
        {make<GroupVSAssemblyEvent>(listOf<Text>({u"A", u"B"})), {u"A", u"B"}},
        {make<ApplyVSAssemblyInfoEvent>(chart), {u"C"}},
        {make<ChangeMapTypeEvent>(u"C"), {u"C"}},
        {make<ChangeTabStateEvent>(u"Tab", u"Child"), {u"Tab"}},
        {make<ChangeCSComponentStatusEvent>(u"A/B", u"true/false"), {u"A", u"B"}},
        {make<ModifyAggregateFieldEvent>(u"source", Value(), Value(), u"C"), {u"C"}},
        {make<RenameVSAssemblyEvent>(u"A", u"B"), {u"A"}},
        // The names in these events are not those of objects.
        {make<EditBookmarkEvent>(u"goto", u"C"), {}},
        {make<SaveViewsheetEvent>(u"C"), {}},
    };
    for (const auto& [event, objects] : cases)
        EXPECT_EQ(event->changedObjects(), objects) << event->classInfo().bareName();
}

// An event that the user confirms goes out as a copy.
TEST(EventsTest, ListsBesideTheKeysAreWrittenAndCopied)
{
    registerEverything();
    const auto entry = make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::VIEWSHEET, u"Sales");
    // The null in the middle must survive as an empty element, or the values behind it would move
    // up a place.
    const auto input = make<SetInputObjectValueEvent>(u"I", listOf<Value>({7, Value(), u"a"}));
    // Nests an event that has a list of its own, so writing and copying have to go down into the
    // inputs as well.
    const auto click = make<OnClickEvent>(u"Go", 1, 2, listOf({input}));
    click->setUploadInfos(listOf<Ref<VSAssemblyInfo>>({make<UploadVSAssemblyInfo>()}));

    // The second part is a fragment, not the whole text. The one for the click pins an order: the
    // uploads follow the events. The one for the condition trap does the same for the source info,
    // which follows the nconds element.
    const std::pair<Ref<AssetEvent>, QByteArray> cases[] = {
        {input, "<values><value>7</value><value/><value>a</value></values>"},
        {click, "</assetContainer></events><uploadInfos>"},
        {make<CollectParametersOverEvent>(listOf<Ref<VariableValue>>({})), "<values/>"},
        {make<AdhocFilterEvent>(entry), "<entry><assetEntry"},
        {make<DragVSAssetEvent>(listOf({entry})), "<entries><assetEntry"},
        {make<CopyVSAssemblyEvent>(listOf<Text>({u"A"})),
         "<objects><object><name>A</name></object></objects>"},
        {make<ResizeViewsheetEvent>(u"t", listOf<Value>({18})),
         "<resizeNodes><resizeNode>18</resizeNode></resizeNodes>"},
        {make<VSConditionTrapEvent>(
             u"T", EditedConditions{{}, make<ConditionList>(), make<SourceInfo>(7, u"p", u"s")}),
         "</nconds><sourceInfo>"},
    };
    // Strips the CDATA marks and the space before a closing slash, so that the fragments can be
    // written as plain XML.
    const auto bytesOf = [](const Ref<AssetEvent>& event) {
        return event->writeXML(Xml("body"))
            .write()
            .replace("<![CDATA[", "")
            .replace("]]>", "")
            .replace(" />", "/>");
    };
    for (const auto& [event, part] : cases) {
        EXPECT_TRUE(bytesOf(event).contains(part)) << bytesOf(event).toStdString();
        // A copy that took over the keys alone would lose the list and fail here.
        EXPECT_TRUE(bytesOf(cloneOf(event)).contains(part)) << bytesOf(cloneOf(event)).toStdString();
    }
    // No list writes no values element, whereas the empty list in the table writes an empty one.
    EXPECT_FALSE(bytesOf(make<CollectParametersOverEvent>()).contains("<values"));
    // An object element without a name makes the parsing fail.
    EXPECT_FALSE(
        make<CopyVSAssemblyEvent>()->parseXML(Xml::parse(QByteArray("<a><objects><object/></objects></a>"))));
}

TEST(EventsTest, EveryRegisteredMessageIsMadeByItsOwnName)
{
    registerEverything();
    int messages = 0;
    // Walks whatever is registered, so a new message is checked without being listed here.
    for (const platform::ClassInfo* type : Class2::classes()) {
        if (!type->name.starts_with("quorvane.fl.control.vs."))
            continue;
        ++messages;
        EXPECT_TRUE(type->serverName().ends_with(type->bareName())) << type->name;
        // The way through the name has to lead back to the same ClassInfo, compared by address. If
        // two classes shared a server name, at least one of them would fail.
        const Ref<Object> made = Class2::newInstance(type->serverName());
        EXPECT_TRUE(made && &made->classInfo() == type) << type->name;
    }
    // Guards the loop, which would pass without checking anything if no registered name had the
    // prefix.
    EXPECT_GT(messages, 190);
    // A name need not have a class of its own. A PropertyDataCommand is made for this one, which
    // the loop above does not cover, as it goes by class.
    EXPECT_EQ(commandOf("GetPreviousURLCommand")->classInfo().bareName(), "PropertyDataCommand");
}
