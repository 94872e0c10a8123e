/*
 * Checks that sheet messages turn into XML with the expected keys and elements, and that reading
 * that XML gives the same message again. Events are written, rebuilt from their server name,
 * parsed and written once more. Commands go the other way, from XML text to an object and back to
 * text. The classes have to be registered before a message is made by name or its nested parts are
 * parsed. A last check reads a command from raw bytes and looks at where the reader stops.
 */
#include "fl/Class2.h"
#include "fl/control/ws/SheetMessages.h"
#include "fl/control/ws/command/AnswerCommands.h"
#include "fl/control/ws/command/AssemblyCommands.h"
#include "fl/control/ws/command/DialogCommands.h"
#include "fl/control/ws/command/TableDataCommands.h"
#include "fl/control/ws/event/AssemblyEvents.h"
#include "fl/control/ws/event/ColumnEvents.h"
#include "fl/control/ws/event/DialogEvents.h"
#include "fl/control/ws/event/JoinEvents.h"
#include "fl/control/ws/event/TableDataEvents.h"
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/ConditionList.h"
#include "fl/data/DataClasses.h"
#include "fl/data/ws/AssetVariable.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "tests/support/Printers.h"

#include <gtest/gtest.h>

namespace fl {

namespace {

// A message as a text: its keys with their values, then the names of its own elements.
std::string formOf(const AssetContainer& message)
{
    std::string form;
    // A value that isn't text is shown as "*", which records that the key is there without tying
    // the test to its contents.
    for (const auto& [key, value] : message.map)
        form += key.utf8() + "=" + (value.isText() ? value.text().utf8() : "*") + " ";
    for (const Xml& child : elements(message.writeXML(Xml("root")))) {
        // The "pairEntry" elements are left out because the keys have been listed from the map
        // already. An event with the key name=A and an entries element gives "name=A <entries> ",
        // with the trailing space.
        if (child.name() != std::string_view("pairEntry"))
            form += "<" + std::string(child.name()) + "> ";
    }
    return form;
}

// The root element merely gives the message a place to be written to; both sides of a comparison
// are written in the same way.
QByteArray bytesOf(const AssetContainer& message)
{
    return message.writeXML(Xml("root")).write();
}

}  // namespace

TEST(WorksheetMessagesTest, EventsHaveTheirKeysInOrderAndComeBackWhole)
{
    // The loop below creates events by the name of their server class, which works for registered
    // classes.
    registerDataClasses();
    registerSheetMessages();
    registerComposerMessages();
    const auto column = make<ColumnRef>(make<AttributeRef>(u"T", u"a"));
    const auto info = make<ColumnInfo>(column);
    const auto infos = make<ColumnInfoItemList>();
    infos->addItem(info);
    const auto names = make<ItemList>();
    names->addItem(u"A");
    const auto operators = make<ItemList>();
    operators->addItem(make<Operator>());
    const auto entries = listOf<Ref<AssetEntry>>({make<AssetEntry>()});
    // The two flags at the end belong to the two sides of the join; the check of the SQL event at
    // the end of this test shows how they are written.
    const std::vector<JoinItem> joins = {{u"A", u"B", u"a", u"b", u"=", true, true},
                                         {u"A", u"B", u"c", u"d", u"<", false, true}};
    using Names = std::vector<Text>;

    // Pairs an event with its exact form, so a key in another place fails as much as a missing
    // one. Events made with few arguments pin down the defaults: an absent info leaves out its
    // key, an absent length is written as NaN, and the columns to drag keep their element even
    // when none are given.
    const std::pair<Ref<AssetEvent>, const char*> cases[] = {
        {make<SetColumnVisibleEvent>(u"T"), "tname=T showAll=false isDetailPane=false isShowDataPane=false "},
        {make<SetColumnVisibleEvent>(u"T", info, false, true, listOf<double>({70, 80.5}), true),
         "tname=T info=* showAll=false isDetailPane=true isShowDataPane=true colWidths=70,80.5 "},
        {make<CopyAssemblyEvent>(Names{u"A"}), "name=A x=0 y=0 "},
        {make<RemoveAssemblyEvent>(), ""},
        {make<RemoveAssemblyEvent>(Names{u"A", u"B"}), "names=A/B "},
        {make<UnpivotTableEvent>(u"T", Position(1, 2)), "name=T x=1 y=2 hcol=1 "},
        {make<ResizeWorksheetEvent>(), "length=NaN "},
        {make<ResizeWorksheetEvent>(u"GRID_ROW_RESIZE", listOf<Value>({2}), 120.5),
         "type=GRID_ROW_RESIZE length=120.5 <resizeNodes> "},
        {make<DragAssetEvent>(entries, Position(3, 4)), "x=3 y=4 <entries> "},
        {make<InsertColumnsEvent>(u"T", entries, -1), "name=T index=-1 <list> "},
        {make<DeleteColumnEvent>(u"T", infos), "tname=T <infos> "},
        {make<DragColumnsEvent>(u"T"), "tname=T x=0 y=0 <cinfos> "},
        {make<DragColumnsEvent>(u"T", infos), "tname=T x=0 y=0 <cinfos> "},
        {make<InsertDataEvent>(u"T", u"row", 2), "name=T type=row index=2 insert=true "},
        {make<ConcatenateTableEvent>(u"A", u"B"), "left=A right=B op=NaN "},
        {make<ConcatenateTableEvent>(u"A", u"B", 1536, names), "assemblies=* op=1536 "},
        {make<EditJoinTypeOverEvent>(), "editExisting=false <operator> <operatorOld> "},
        {make<EditJoinTypeOverEvent>(names, names, u"J", true, operators, operators),
         "tables1=* tables2=* joinTable=J editExisting=true <operator> <operatorOld> "},
        {make<EditSortInfoEvent>(u"T", listOf<Ref<ColumnInfo>>({info})), "tname=T <selectedColumns> "},
        {make<EditConditionOverEvent>(
             u"T", u"U", Value(),
             TableConditions{.topns = make<ConditionList>(), .mvForceAppendUpdates = true}),
         "name=T nname=U <topns> <mvForceAppendUpdates> "},
        {make<EditGroupingOverEvent>(u"G", u"H", u"string", Value(), column),
         "name=G nname=H dataType=string <attribute> "},
        {make<EditVariableOverEvent>(u"V", u"W", make<AssetVariable>()), "name=V nname=W <variablenode> "},
        {make<EditTablePropertyOverEvent>(u"U", names), "tableInfo=* nname=U "},
        {make<EditSQLQueryOverEvent>(u"Q", u"S", u"D", true, entries, Value(), joins, make<ConditionList>()),
         "queryname=Q sql=S dataSource=D sqlEdited=true <tables> <joins> <conditions> "},
        {make<SaveWorksheetEvent>(), "closeWS=false openWS=false reportSource=false "},
    };
    for (const auto& [event, form] : cases) {
        EXPECT_EQ(formOf(*event), form);
        // Gives null if the name isn't known or leads to something other than an event, hence the
        // assertion before the copy is used.
        const auto copy = Value(Class2::newInstance(event->classInfo().serverName())).object<AssetEvent>();
        ASSERT_TRUE(copy) << form;
        // Emptied first, so that defaults set by the constructor can't stand in for keys the
        // parser failed to read.
        copy->clear();
        EXPECT_TRUE(copy->parseXML(Xml::parse(bytesOf(*event))));
        // Comparing the written bytes covers keys, elements and their order at once, nested parts
        // included.
        EXPECT_EQ(bytesOf(*copy).toStdString(), bytesOf(*event).toStdString());
    }

    const auto sql = make<GetSQLStringEvent>(u"D", nullptr, nullptr, joins, make<ConditionList>());
    // Null tables and columns still have their keys, and show as "*" like other values that aren't
    // text.
    EXPECT_EQ(formOf(*sql), "dataSource=D tables=* columns=* <joins> <conditions> ");
    // The first join has the operator "=" and both flags set, which puts a star on either side.
    EXPECT_TRUE(bytesOf(*sql).contains("<operator>*=*</operator>"));
}

TEST(WorksheetMessagesTest, CommandsWriteWhatTheyRead)
{
    registerDataClasses();
    // These fragments come from the objects' own writers, so that they match byte for byte what a
    // command writes for the same parts.
    const QByteArray column = make<ColumnRef>(make<AttributeRef>(u"T", u"a"))->writeXML(Xml("root")).write();
    const QByteArray conditions = make<ConditionList>()->writeXML(Xml("root")).write();
    const QByteArray aliases = "<aliasMap><pair key=\"a\" value=\"b\"/></aliasMap>";
    // Each command is paired with the elements it should take in. They are compared as plain text,
    // so quoting and the order of attributes count.
    const std::pair<Ref<AssetCommand>, QByteArray> cases[] = {
        {make<RefreshWSObjectCommand>(),
         "<destinations><destination>A</destination><destination>B</destination></destinations>"},
        {make<ResizeGridCommand>(), "<resizeNodes><resizeNode>2</resizeNode></resizeNodes>"},
        {make<EditAggregateCommand>(), "<groupMap><pair><column>" + column +
                                           "</column><names><name group=\"g\"/></names></pair></groupMap>" +
                                           aliases},
        {make<EditSortInfoCommand>(), "<availableColumns>" + column + "</availableColumns>" + aliases},
        {make<EditGroupingCommand>(),
         "<dataRefs>" + column + "</dataRefs><theDataRef>" + column + "</theDataRef>"},
        {make<EditConditionCommand>(),
         "<postconds>" + conditions + "</postconds><mvForceAppendUpdates>true</mvForceAppendUpdates>"},
        {make<RefreshAttributesCommand>(), "<attributes>" + column + "</attributes>"},
        {make<ConditionTrapCommand>(), "<oconds>" + conditions + "</oconds>"},
    };
    for (const auto& [command, contents] : cases) {
        EXPECT_TRUE(command->parseXML(Xml::parse("<assetContainer>" + contents + "</assetContainer>")));
        // The command may write more around these elements, so they need only occur somewhere in
        // its output.
        EXPECT_TRUE(bytesOf(*command).contains(contents)) << bytesOf(*command).constData();
    }

    // The message has no keys and neither of its parts: the next command begins right behind the two flags.
    ByteReader bytes(QByteArray::fromHex("00000000 01 01 2A"));
    // The first four bytes are a count of zero keys and the two 01 bytes are the flags. A parser
    // that read one byte too few would leave the second flag, and the next read would give 1
    // instead of 42.
    EXPECT_TRUE(make<LoadTableDataCommand>()->parseData(bytes));
    EXPECT_EQ(bytes.readInt8(), 42);
}

}  // namespace fl
