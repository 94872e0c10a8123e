/*
 * Drives the composer's asset tree with clicks, keys, drags and replaced models, then checks the
 * rows it shows and the events it sends. Each test builds its own Composer, which starts with the
 * sample repository opened, and finds rows by their label. Events pile up in the host's record as
 * the test goes on, so a check on sentNames() covers all that went before it, up to the last
 * forgetSent(); what openWorksheet() itself sends does not appear there. Tests that expect a
 * message create a DialogRecorder before the action that raises it.
 */
#include "fl/dnd/WorksheetTransferables.h"
#include "fl/gui/dialog/InputNameDialog.h"
#include "platform/control/DragManager.h"
#include "platform/display/Keyboard.h"
#include "tests/sheets/composer/Composer.h"

using namespace Qt::StringLiterals;

namespace fl {
namespace {

namespace key = platform::key;
using E = AssetEntry;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

// Relies on the function keys having consecutive codes.
constexpr int kF2 = key::f1 + 1;

// Looks a message up by its key, so that the expectations hold whatever the wording of the string
// is.
Text textFor(const Text& key)
{
    return ContextManager::getString(key);
}

// Numbers the sheets from 0: a count of 90 ends with "Week 89", and 91 adds "Week 90". Passed to
// repository(), they follow "Orders" and "Returns" in the folder "Sales".
Nodes manySheets(int count)
{
    Nodes sheets;
    for (int i = 0; i < count; ++i)
        sheets.push_back(node(E::WORKSHEET, u"Sales/Week " + textOf(i)));
    return sheets;
}

// Renames by way of F2, which opens the editor on the selected row; the typed text takes the place
// of the old name. The last key decides the outcome: Enter commits, Escape gives up.
void rename(Composer& composer, const QString& label, const QString& name, int last = key::enter)
{
    composer.click(composer.row(label));
    composer.key(kF2);
    composer.harness.type(name);
    composer.key(last);
}

TEST(AssetTreeTest, OnlyAFolderThatWasNeverFilledIsAskedFor)
{
    Composer composer;
    // "Sales" starts open and filled, so the first toggle closes it and the second opens it again
    // without asking the server.
    composer.toggle(u"Sales"_s);
    composer.toggle(u"Sales"_s);
    EXPECT_THAT(composer.sentNames(), IsEmpty());

    // "SalesOld" was built without children and so is not marked as requested. The event lists the
    // open folders along with the new one: the worksheet root, "Sales", "SalesOld" and the
    // viewsheet root. The empty user root is closed and stays out.
    composer.toggle(u"SalesOld"_s);
    EXPECT_THAT(Composer::paths(composer.last(u"RefreshTreeEvent"_s).xml),
                ElementsAre(u"/", u"Sales", u"SalesOld", u"/"));
}

TEST(AssetTreeTest, WhatIsOpenSelectedAndScrolledToOutlivesANewModel)
{
    Composer composer;
    composer.show(repository(manySheets(90)));
    composer.click(composer.row(u"Returns"_s));
    // Ninety extra sheets make the list long enough to be scrolled by 300.
    composer.rows().scroller().setPosition({0, 300});

    composer.show(repository(manySheets(91)));
    // "Week 90" exists in the second model alone, so its label proves that the new model is really
    // on show before the selection and the position are compared.
    EXPECT_THAT(composer.labels(), Contains(u"Week 90"));
    EXPECT_EQ(composer.tree().getSelectedNode()->getPath(), u"Sales/Returns");
    EXPECT_EQ(composer.rows().scroller().position().y, 300);

    const Ref<AssetTreeModel> saved = repository();
    // A model may bring its own selection, which wins over the one the tree had. The tree takes it
    // out of the model once it is applied, hence the empty getSelectedEntry() afterwards.
    saved->setSelectedEntry(Text(u"1^2^__NULL__^IceCubes"));
    composer.show(saved);
    EXPECT_EQ(composer.tree().getSelectedNode()->getPath(), u"IceCubes");
    EXPECT_FALSE(saved->getSelectedEntry());
    EXPECT_EQ(composer.rows().scroller().position().y, 0);
}

// The model is replaced between "Refun" and "ds". Were the editor closed or its text reset by the
// new rows, the name sent could not be "Refunds".
TEST(AssetTreeTest, ANameThatIsBeingTypedOutlivesANewModel)
{
    Composer composer;
    composer.click(composer.row(u"Returns"_s));
    composer.key(kF2);
    composer.harness.type(u"Refun"_s);
    composer.show(repository(manySheets(3)));
    composer.harness.type(u"ds"_s);
    composer.key(key::enter);
    EXPECT_EQ(composer.last(u"RenameAssetEvent"_s).text("name"), u"Refunds");
    EXPECT_THAT(composer.sent(u"OpenSheetEvent"_s), IsEmpty());
}

TEST(AssetTreeTest, SourcesAndCubesShowOnlyBesideAWorksheet)
{
    Composer composer;
    // Two folders share the name "Cubes" but differ in scope. The one in global scope is an
    // ordinary folder of worksheets and is shown from the start; the one in query scope belongs to
    // the sources and appears with the worksheet. The root's children are visible at once because
    // the constructor had already opened that root.
    composer.show(
        modelOf({node(E::FOLDER, u"/", {node(E::WORKSHEET, u"IceCubes"), node(E::FOLDER, u"Cubes")}),
                 node(E::FOLDER, u"/", {}, E::QUERY_SCOPE), node(E::FOLDER, u"Cubes", {}, E::QUERY_SCOPE)}));
    EXPECT_THAT(composer.labels(), ElementsAre(u"Global Worksheet", u"IceCubes", u"Cubes"));

    composer.openWorksheet();
    EXPECT_THAT(composer.labels(),
                ElementsAre(u"Global Worksheet", u"IceCubes", u"Cubes", u"Data Source", u"Cubes"));
}

TEST(AssetTreeTest, TheSourcesComeBackOpenAsFarAsTheyAreFilled)
{
    Composer composer;
    const QString first = composer.openWorksheet();
    // The rows of the sources exist only while a worksheet is in front, so the repository is shown
    // again here to open "Data Source" and "Shop" as well.
    composer.showRepository();
    composer.analyzer().closePane(Text(first));
    const QString second = composer.openWorksheet();
    EXPECT_THAT(composer.labels(), Contains(u"items"));

    composer.analyzer().closePane(Text(second));
    // This time the root of the sources has no children. It has to come back closed: the toggle
    // below then opens it and sends one request, whereas a toggle of an open row would close it
    // and send nothing.
    composer.show(modelOf({node(E::FOLDER, u"/", {}, E::QUERY_SCOPE)}));
    composer.openWorksheet();
    composer.toggle(u"Data Source"_s);
    EXPECT_THAT(composer.sentNames(), ElementsAre(u"RefreshTreeEvent"));
}

TEST(AssetTreeTest, TheIconGoesByTheEntryAndItsParent)
{
    // Each case puts one entry with one property under a parent made from the front of its path.
    // The pairs show what decides: a worksheet type that is no number falls back to the table
    // icon, a table looks different under "Cubes", and a refType of 6 gives a measure icon except
    // under "/baseWorksheet".
    const struct
    {
        int type;
        Text path, property, value;
        Name icon;
    } cases[] = {{E::WORKSHEET, u"a/b", u"worksheet.type", u"3", u"variableIcon"},
                 {E::WORKSHEET, u"a/b", u"worksheet.type", u"many", u"tableIcon"},
                 {E::VIEWSHEET_SNAPSHOT, u"a/b", u"x", u"", u"snapshotViewIcon"},
                 {E::DATA_SOURCE, u"a/b", u"datasource.type", u"", u"jdbcDataSource"},
                 {E::DATA_SOURCE, u"a/b", u"datasource.type", u"xmla", u"xmlaDataSource"},
                 {E::LOGIC_MODEL, u"a/b", u"x", u"", u"Folder3"},
                 {E::QUERY, u"a/b", u"x", u"", u"QueryIcon"},
                 {E::TABLE, u"Cubes/b", u"x", u"", u"CubeIcon"},
                 {E::TABLE, u"a/b", u"x", u"", u"QueryTable"},
                 {E::FOLDER, u"Dimension/b", u"user_defined_hier", u"true", u"DimensionIcon"},
                 {E::FOLDER, u"a/b", u"user_defined_hier", u"true", u"UserhierIcon"},
                 {E::COLUMN, u"a/b", u"refType", u"5", u"DimensionDetailIcon"},
                 {E::PHYSICAL_COLUMN, u"a/b", u"refType", u"6", u"MeasureIcon"},
                 {E::COLUMN, u"/baseWorksheet/b", u"refType", u"6", u"columnIcon"}};
    Composer composer;
    for (const auto& each : cases) {
        const Ref<AssetTreeNode> shown = node(each.type, each.path);
        shown->getEntry()->setObjProperty(each.property, each.value);
        // Drops the last section of the path: "Cubes/b" gives the parent "Cubes", and
        // "/baseWorksheet/b" gives "/baseWorksheet".
        const auto parent = node(E::FOLDER, Text(each.path.string().section(u'/', 0, -2)), {shown});
        composer.show(modelOf({node(E::FOLDER, u"/", {parent})}));
        // Three steps down from the root: the global folder, the parent, then the entry under
        // test.
        const Xml row = composer.rows().root().firstElement().firstElement().firstElement();
        const Value icon = composer.tree().style(each.icon);
        // The style must exist too; without that check two missing icons would compare as equal.
        EXPECT_TRUE(icon && icon == composer.rows().iconFunction()(row)) << each.icon.text().utf8();
    }
}

TEST(AssetTreeTest, APageForLayoutsHasNoWorksheetsAndChangesNothing)
{
    Composer composer({.parameters = {{u"LayoutMode", u"true"}}});
    EXPECT_THAT(composer.labels(), ElementsAre(u"Global Viewsheet", u"Boards", u"Overview"));
    // Double click, F2 and a drag would open, rename and move the viewsheet on an ordinary page.
    // Here none of them may start an edit or send an event.
    composer.doubleClick(composer.row(u"Overview"_s));
    composer.key(kF2);
    EXPECT_FALSE(composer.rows().isEditing());
    composer.drag(composer.row(u"Overview"_s), composer.row(u"Boards"_s));
    EXPECT_THAT(composer.sentNames(), IsEmpty());
}

TEST(AssetTreeTest, AFolderHoldsTheOpenSheetsOfItsOwnKindScopeAndPath)
{
    Composer composer;
    composer.openWorksheet(u"SalesOld/2019/Orders"_s);
    // The path has to match by whole sections: "Sales" is a prefix of the text
    // "SalesOld/2019/Orders" but not a folder above it. The next two cases have the right path
    // with another scope or another kind of folder, and the last is a worksheet, which holds
    // nothing.
    const struct
    {
        int scope, type;
        Text path;
        bool isOpen;
    } cases[] = {{1, E::WORKSHEET, u"SalesOld/2019/Orders", true},
                 {1, E::FOLDER, u"SalesOld", true},
                 {1, E::FOLDER, u"SalesOld/2019", true},
                 {1, E::FOLDER, u"Sales", false},
                 {4, E::FOLDER, u"SalesOld", false},
                 {1, E::REPOSITORY_FOLDER, u"SalesOld", false},
                 {1, E::WORKSHEET, u"SalesOld", false}};
    for (const auto& each : cases)
        EXPECT_EQ(composer.analyzer().isAssetTreeOpened(make<E>(each.scope, each.type, each.path)),
                  each.isOpen)
            << each.path.utf8();
}

TEST(AssetTreeTest, ASheetOpensByDoubleClickOrEnterOrComesToTheFront)
{
    Composer composer;
    const platform::Point row = composer.row(u"Overview"_s);
    // A single click selects and opens nothing, so the two events expected below come from the
    // quick double click and the slow one.
    composer.click(row);
    composer.doubleClick(row);
    // A slower one: the first click would rename the row while the second one is down.
    composer.harness.click(row.x, row.y);
    // The second press comes 180 after the first click and is held for another 70, so that the
    // delay before a rename runs out while the button is down.
    composer.step(180);
    composer.harness.stage().pointer().press(row, platform::Pointer::Source::mouse);
    composer.step(70);
    composer.harness.stage().pointer().release(row, platform::Pointer::Source::mouse);
    composer.rest();
    EXPECT_FALSE(composer.rows().isEditing());
    ASSERT_THAT(composer.sentNames(), ElementsAre(u"OpenViewsheetEvent", u"OpenViewsheetEvent"));
    EXPECT_EQ(composer.last(u"OpenViewsheetEvent"_s).text("viewer"), u"false");

    // "Orders" becomes ws1 and "IceCubes", opened after it, is in front. Enter on "Orders" and
    // "Returns" then has to treat them differently: the open sheet comes to the front, and only
    // "Returns" is asked of the server.
    composer.openWorksheet(u"Sales/Orders"_s);
    composer.openWorksheet(u"IceCubes"_s);
    composer.click(composer.row(u"Orders"_s));
    composer.click(composer.row(u"Returns"_s), {.ctrl = true});
    composer.key(key::enter);
    EXPECT_EQ(composer.analyzer().getCurrentContext()->getID(), u"ws1");
    ASSERT_EQ(composer.sent(u"OpenWorksheetEvent"_s).size(), 1u);
    EXPECT_THAT(Composer::paths(composer.last(u"OpenWorksheetEvent"_s).xml), ElementsAre(u"Sales/Returns"));
}

TEST(AssetTreeTest, TheMenuGoesByTheRowUnderThePointer)
{
    Composer composer;
    composer.openWorksheet();
    const std::pair<QString, QString> cases[] = {{u"Global Worksheet"_s, u"New Folder"_s},
                                                 {u"Sales"_s, u"New Folder,Rename,Remove"_s},
                                                 {u"Overview"_s, u"Open Sheet,Rename,Remove"_s},
                                                 {u"Returns"_s, u"Open Sheet,Rename,Remove,New Viewsheet"_s},
                                                 {u"Data Source"_s, u""_s}};
    for (const auto& [label, expected] : cases) {
        composer.rightClick(composer.row(label));
        QStringList captions;
        for (const Ref<ContextMenuItem>& item : composer.rows().getContextMenu()->customItems)
            captions << item->caption.string().section(u'\t', 0, 0);
        EXPECT_EQ(captions.join(u','), expected);
        if (label == u"Returns")
            composer.harness.save(u"composer-menu"_s);
        // A click on an empty spot dismisses the menu before the next row is tried.
        composer.click(platform::Point{900, 600});
    }
    // The menu is also followed through once: "Rename" has to open the same editor as F2, on the
    // row that was right-clicked.
    composer.rightClick(composer.row(u"Returns"_s));
    composer.click(u"Rename"_s);
    composer.harness.type(u"Refunds"_s);
    composer.key(key::enter);
    EXPECT_EQ(composer.last(u"RenameAssetEvent"_s).text("name"), u"Refunds");
}

TEST(AssetTreeTest, ANewNameOrAliasIsSentAndTheRowWaitsForTheServer)
{
    Composer composer;
    composer.click(composer.row(u"Returns"_s));
    // The second click on a row that is already selected starts the editing. The two are far
    // enough apart not to count as a double click, which would open the sheet.
    composer.click(composer.row(u"Returns"_s));
    ASSERT_TRUE(composer.rows().isEditing());
    composer.harness.save(u"composer-rename"_s);
    // The blanks around the name must not reach the server.
    composer.harness.type(u" Refunds "_s);
    composer.key(key::enter);
    ASSERT_THAT(composer.sentNames(), ElementsAre(u"RenameAssetEvent"));
    EXPECT_EQ(composer.last(u"RenameAssetEvent"_s).text("name"), u"Refunds");
    EXPECT_EQ(composer.last(u"RenameAssetEvent"_s).text("reAlias"), u"false");
    // The "event" object lists the open folders, so that the answer can fill them again. The label
    // stays "Returns" because the row changes with the server's next model, not with the key.
    EXPECT_THAT(Composer::paths(composer.last(u"RenameAssetEvent"_s).object("event")), Contains(u"Sales"));
    EXPECT_THAT(composer.labels(), Contains(u"Returns"));

    // "Budget" is the alias of the sheet whose path is "ws17", so the event has to ask for a new
    // alias and not for a new name.
    rename(composer, u"Budget"_s, u"Plan"_s);
    EXPECT_EQ(composer.last(u"RenameAssetEvent"_s).text("reAlias"), u"true");
}

TEST(AssetTreeTest, ARenameThatChangesNothingOrMayNotBeSendsNothing)
{
    Composer composer;
    composer.openWorksheet(u"Sales/Orders"_s);
    DialogRecorder dialogs;
    // Neither an unchanged name nor an edit ended by Escape is worth a message, let alone an
    // event.
    rename(composer, u"Budget"_s, u"Budget"_s);
    rename(composer, u"Returns"_s, u"Other"_s, key::escape);
    EXPECT_THAT(dialogs.said, IsEmpty());

    // "a.b" is refused for its character. "Sales" is refused although "Other" is a valid name,
    // because the open sheet "Sales/Orders" lies in it.
    rename(composer, u"SalesOld"_s, u"a.b"_s);
    rename(composer, u"Sales"_s, u"Other"_s);
    EXPECT_THAT(dialogs.said, ElementsAre(textFor(u"designer.property.anyCharError"),
                                          textFor(u"common.composition.tree.renameForbidden")));
    EXPECT_THAT(composer.sentNames(), IsEmpty());
}

TEST(AssetTreeTest, RemovingAsksFirstAndSparesWhatIsOpen)
{
    Composer composer;
    composer.openWorksheet(u"Sales/Orders"_s);
    DialogRecorder dialogs;
    // A root row cannot be removed, so Delete does not even ask.
    composer.click(composer.row(u"User Worksheet"_s));
    composer.key(key::del);
    EXPECT_THAT(dialogs.said, IsEmpty());

    // One open sheet blocks the whole selection: "Sales" holds "Orders", and "IceCubes" is not
    // removed on its own either.
    composer.click(composer.row(u"IceCubes"_s));
    composer.click(composer.row(u"Sales"_s), {.ctrl = true});
    composer.key(key::del);
    EXPECT_THAT(dialogs.said, ElementsAre(textFor(u"common.composition.tree.deleteForbidden")));

    composer.click(composer.row(u"Returns"_s));
    composer.key(key::del);
    EXPECT_EQ(dialogs.last(), textFor(u"common.composition.tree.deleteSelected"));
    dialogs.answer(Answer::NO);

    // "Returns" is still selected after the No, so three rows are chosen now. A folder among them
    // changes the question. After the Yes each removable entry gets an event of its own, and the
    // data source is left out without a message.
    composer.click(composer.row(u"Data Source"_s), {.ctrl = true});
    composer.click(composer.row(u"SalesOld"_s), {.ctrl = true});
    composer.key(key::del);
    EXPECT_EQ(dialogs.last(), textFor(u"common.composition.tree.removeFolder"));
    dialogs.answer(Answer::YES);
    composer.rest();
    QStringList removed;
    for (const auto& event : composer.sent(u"RemoveAssetEvent"_s))
        removed << Composer::paths(event.object("entry"));
    EXPECT_THAT(removed, testing::UnorderedElementsAre(u"Sales/Returns", u"SalesOld"));
}

TEST(AssetTreeTest, TheDialogOfANewFolderStaysUntilTheServerHasMadeIt)
{
    Composer composer;
    composer.rightClick(composer.row(u"SalesOld"_s));
    composer.click(u"New Folder"_s);
    composer.harness.type(u"Basi"_s);
    composer.harness.save(u"composer-folder"_s);
    // The letter of "Cancel" is still down when Tab leaves the field.
    platform::Keyboard::press('C', u'c', {});
    composer.harness.key(key::tab);
    platform::Keyboard::release('C', u'c', {});
    composer.key(key::enter);
    EXPECT_EQ(composer.last(u"AddFolderEvent"_s).text("name"), u"Basic");
    EXPECT_THAT(Composer::paths(composer.last(u"AddFolderEvent"_s).object("parent")),
                ElementsAre(u"SalesOld"));
    // No confirming answer was scripted for the first event, so the dialog must still be there,
    // ready for another attempt.
    ASSERT_TRUE(composer.harness.find<InputNameDialog>());

    // With an Ok scripted for the event, the second Enter sends it again and the dialog closes.
    composer.answer(u"AddFolderEvent"_s, {sample::message(sample::Level::Ok)});
    composer.key(key::enter);
    EXPECT_FALSE(composer.harness.find<InputNameDialog>());
}

TEST(AssetTreeTest, AnEntryMovesOnlyIntoAFolderOfItsKind)
{
    Composer composer;
    composer.openWorksheet(u"Sales/Orders"_s);
    DialogRecorder dialogs;
    // A viewsheet folder, a worksheet folder for a viewsheet, a plain sheet and a data source are
    // no targets and are passed over in silence. The last pair would fit, but "Orders" is open;
    // that is the one case that earns a message.
    for (const auto& [from, to] : {std::pair{u"Returns"_s, u"Boards"_s},
                                   {u"Overview"_s, u"SalesOld"_s},
                                   {u"Returns"_s, u"IceCubes"_s},
                                   {u"Returns"_s, u"Data Source"_s},
                                   {u"Orders"_s, u"SalesOld"_s}})
        composer.drag(composer.row(from), composer.row(to));
    EXPECT_THAT(composer.sentNames(), IsEmpty());
    EXPECT_THAT(dialogs.said, ElementsAre(textFor(u"common.composition.tree.changeFolderForbidden")));

    composer.drag(composer.row(u"Returns"_s), composer.row(u"SalesOld"_s));
    const auto moved = composer.last(u"ChangeAssetEvent"_s);
    EXPECT_THAT(Composer::paths(moved.xml), Contains(u"Sales/Returns"));
    EXPECT_THAT(Composer::paths(moved.object("parent")), ElementsAre(u"SalesOld"));
    // The target has to be among the folders to fill, although it began empty and closed;
    // otherwise the moved sheet would not show up in it.
    EXPECT_THAT(Composer::paths(moved.object("event")), Contains(u"SalesOld"));
}

TEST(AssetTreeTest, OneTableIsDraggedOntoTheWorksheetButNotTwo)
{
    Composer composer;
    composer.openWorksheet();
    // Opens the sources, which were not on show when the constructor ran; without this there is no
    // row "items".
    composer.showRepository();
    composer.drag(composer.row(u"items"_s), {700, 400});
    ASSERT_EQ(composer.sent().size(), 1u);
    EXPECT_THAT(Composer::paths(composer.sent().front().xml), ElementsAre(u"Shop/items"));

    // "items" is still selected from the first drag, so Ctrl adds "customers" to it. Dragging
    // either row now takes both, and the count of events must stay at 1.
    composer.click(composer.row(u"customers"_s), {.ctrl = true});
    composer.drag(composer.row(u"items"_s), {700, 400});
    EXPECT_EQ(composer.sent().size(), 1u);
}

TEST(AssetTreeTest, SeveralGoInTheOrderOfTheirSelectionUnlessEscapeCallsTheDragOff)
{
    Composer composer;
    // The rows are picked as Returns, IceCubes, Orders, while the tree lists Orders, Returns,
    // IceCubes. The order of the event at the end can therefore come from nothing but the order of
    // the clicks.
    composer.click(composer.row(u"Returns"_s));
    composer.click(composer.row(u"IceCubes"_s), {.ctrl = true});
    composer.click(composer.row(u"Orders"_s), {.ctrl = true});
    const platform::Point from = composer.row(u"IceCubes"_s), to = composer.row(u"SalesOld"_s);

    platform::Pointer& pointer = composer.harness.stage().pointer();
    pointer.press(from, platform::Pointer::Source::mouse);
    pointer.moveTo(to, platform::Pointer::Source::mouse);
    ASSERT_TRUE(platform::DragManager::isDragging());
    composer.key(key::escape);
    // The button is still down after Escape. Moving back and forth must not start the drag anew,
    // and the release over a valid folder must not drop anything.
    pointer.moveTo(from, platform::Pointer::Source::mouse);
    pointer.moveTo(to, platform::Pointer::Source::mouse);
    pointer.release(to, platform::Pointer::Source::mouse);
    composer.step(600);
    EXPECT_THAT(composer.sentNames(), IsEmpty());

    // The cancelled drag has to leave the selection as it was, since this one starts on a selected
    // row and takes all three.
    composer.drag(from, to);
    EXPECT_THAT(Composer::paths(composer.last(u"ChangeAssetEvent"_s).xml).join(u',').toStdString(),
                testing::HasSubstr("Sales/Returns,IceCubes,Sales/Orders"));
}

TEST(AssetTreeTest, ATableOfTheWorksheetIsSavedBesideTheSheetThatItIsDroppedOn)
{
    Composer composer;
    composer.openWorksheet();
    // Plays a drag that starts in the worksheet: the button goes down over the sheet, the drag is
    // started by hand with the table's name as its data, and the release falls on the row
    // "Returns".
    const auto drop = [&](const Text& table) {
        const platform::Point at = composer.row(u"Returns"_s);
        composer.harness.press(700, 400);
        platform::DragManager::start(
            *composer.host, recordOf({{Transferable::FORMAT, make<WSObjectTransferable>(table)}}), {});
        composer.harness.moveTo(at.x, at.y);
        composer.harness.release();
        composer.rest();
    };
    // A table inside another, named by a path with a slash, is not accepted, so no dialog asks for
    // a name.
    drop(u"Join1/Inner");
    EXPECT_FALSE(composer.harness.find<InputNameDialog>());

    drop(u"Join1");
    // Another sheet comes to the front while the dialog is up. The event still has to name ws1,
    // the sheet that the table was dragged from, and not the one in front at the time of Enter.
    composer.openWorksheet(u"IceCubes"_s);
    composer.harness.find<InputNameDialog>()->setText(u"Joined");
    composer.harness.find<InputNameDialog>()->initFocus();
    composer.key(key::enter);
    const auto added = composer.last(u"AddAssetEvent"_s);
    EXPECT_EQ(added.text("name"), u"Join1");
    EXPECT_EQ(added.text("wname"), u"Joined");
    EXPECT_EQ(added.text("__ID__"), u"ws1");
    // The drop was on a sheet, so the new one goes into the folder of that sheet.
    EXPECT_THAT(Composer::paths(added.object("parent")), ElementsAre(u"Sales"));
}

// The press is held 10 above the lower edge for 350, which is enough for three or four rows. The
// 500 after the release would add more if the scrolling went on, and the upper bound would catch
// it.
TEST(AssetTreeTest, APressHeldAtTheEdgeScrollsUntilTheRelease)
{
    Composer composer;
    composer.show(repository(manySheets(90)));
    const platform::Point edge = composer.tree().localToStage({100, composer.tree().height() - 10});
    composer.harness.press(edge.x, edge.y);
    composer.step(350);
    composer.harness.release();
    composer.step(500);
    EXPECT_GE(composer.rows().topIndex(), 3);
    EXPECT_LE(composer.rows().topIndex(), 4);
}

TEST(AssetTreeTest, RevealingWaitsForAnEntryButNotForEver)
{
    Composer composer;
    // Closes "Sales", so revealing also has to cope with a folder that is shut.
    composer.toggle(u"Sales"_s);
    // "Week 0" is not in the model yet. The selection has to be completed when the next model
    // brings it, together with "IceCubes", which was there all along.
    composer.side().setSelectedPath(
        {make<E>(1, E::WORKSHEET, u"Sales/Week 0"), make<E>(1, E::WORKSHEET, u"IceCubes")});
    composer.show(repository(manySheets(1)));
    composer.step(1000);
    EXPECT_EQ(composer.tree().getSelectedNodes().size(), 2u);

    composer.forgetSent();
    // This sheet never arrives. The tree asks twice and then gives up, however long the test
    // waits.
    composer.side().setSelectedPath({make<E>(1, E::WORKSHEET, u"SalesOld/Gone")});
    composer.step(10000);
    EXPECT_THAT(composer.sentNames(), ElementsAre(u"RefreshTreeEvent", u"RefreshTreeEvent"));
}

TEST(AssetTreeTest, ASearchFollowsTheRepositoryWhileItsResultShows)
{
    Composer composer;
    const auto search = [&](const QString& text) {
        composer.key('F', {.ctrl = true});
        composer.harness.type(text);
        composer.key(key::enter);
    };
    // A search text of nothing but blanks is no search; " ret " below is sent without its blanks.
    search(u"  "_s);
    EXPECT_THAT(composer.sentNames(), IsEmpty());

    search(u" ret "_s);
    EXPECT_EQ(composer.last(u"SearchTreeEvent"_s).text("searchString"), u"ret");
    EXPECT_EQ(composer.last(u"SearchTreeEvent"_s).text("queryDisable"), u"true");
    // An empty result is shown as a single row with a message, not as an empty tree.
    composer.designer().setSearchResult(modelOf({}));
    EXPECT_THAT(composer.labels(), ElementsAre(textFor(u"common.composition.searchFailed").string()));
    composer.designer().setSearchResult(
        modelOf({node(E::FOLDER, u"Sales", {node(E::WORKSHEET, u"Sales/Returns")})}));
    EXPECT_THAT(composer.labels(), ElementsAre(u"Sales", u"Returns"));

    // A new repository model makes the shown result out of date, so the search is sent a second
    // time, now with the folder that is open in the result.
    composer.show(repository());
    ASSERT_EQ(composer.sent(u"SearchTreeEvent"_s).size(), 2u);
    EXPECT_THAT(Composer::paths(composer.last(u"SearchTreeEvent"_s).xml), ElementsAre(u"Sales"));

    // A change here fills the folders that are open in the repository.
    DialogRecorder dialogs;
    composer.click(composer.row(u"Returns"_s));
    composer.key(key::del);
    dialogs.answer(Answer::YES);
    composer.rest();
    EXPECT_THAT(Composer::paths(composer.last(u"RemoveAssetEvent"_s).object("event")), Contains(u"/"));

    composer.forgetSent();
    // The button carries no name to search for, so it is found by its tool tip.
    const platform::DisplayObject* refresh = composer.harness.findWhere([](platform::DisplayObject& each) {
        return as<TitleButton>(&each) && as<TitleButton>(&each)->toolTip() == u"Refresh Tree";
    });
    composer.click(refresh->localToStage({5, 5}));
    // Refreshing has left the search: the new model is shown as the repository and, unlike above,
    // sends no further SearchTreeEvent.
    composer.show(repository());
    EXPECT_THAT(composer.sentNames(), ElementsAre(u"RefreshTreeEvent"));
    EXPECT_THAT(composer.labels(), Contains(u"IceCubes"));
}

}  // namespace
}  // namespace fl
