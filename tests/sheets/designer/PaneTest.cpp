/*
 * Drives the designer's sheet and its component tree with a simulated author and checks which
 * events reach the server. The tests go from typed texts and drops, through the dialog that asks
 * where a dropped thing goes, to the pane's tabs, status line and layouts, and end with the tree.
 * Each builds its own Designer with the objects it needs, acts on it, and reads the record of sent
 * events. Nothing answers those events, so the state seen after an action is what the client does
 * by itself.
 */
#include "fl/ContextManager.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/data/vs/vslayout/VSAssemblyLayout.h"
#include "fl/gui/designer/sheet/LayoutOptionDialog.h"
#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/widget/button/RadioButton2.h"
#include "fl/widget/window/WinManager.h"
#include "tests/sheets/designer/Designer.h"

namespace fl {
namespace {

// The event that a drop from the component tree sends, whether onto a cell or an object.
const QString kDrop = u"DragVSAssetEvent"_s;

TEST(Texts, TypedIntoACellAreMadeWhateverComesNext)
{
    // Ways to leave a cell that is still being typed into. None of them presses Enter, so each
    // must finish the text by itself. The name only tells in a failure which one it was.
    const std::pair<const char*, std::function<void(Designer&)>> ways[] = {
        {"another object", [](Designer& designer) { designer.click(u"A"_s); }},
        {"the button Save", [](Designer& designer) { designer.click(u"Save"_s); }},
        {"its tab is closed", [](Designer& designer) {
             designer.designer().closeTab(false);
             designer.rest();
         }}};
    for (const auto& [name, leave] : ways) {
        // A fresh designer for each way, since the last one closes the tab. A stands in column 5,
        // row 2, clear of cell (4, 7).
        Designer designer({text("A", {350, 36, 100, 36})});
        designer.doubleClick(designer.inCell(4, 7));
        designer.harness.type(u"Hello"_s);
        leave(designer);
        ASSERT_FALSE(designer.sent().empty()) << name;
        // The text has to be the first event. Were it sent after the save, the saved sheet would
        // lack it.
        EXPECT_EQ(designer.sentNames().front(), u"NewTextEvent") << name;
        EXPECT_TRUE(says(designer.sent().front(), {{"data", "Hello"}, {"x", 4}, {"y", 7}})) << name;
    }

    Designer designer;
    designer.doubleClick(designer.inCell(4, 7));
    designer.harness.type(u"Hello"_s);
    // Escape is the one way out that drops the text, and the click that follows must not bring it
    // back.
    designer.key(platform::key::escape);
    designer.click(designer.inCell(8, 9));
    EXPECT_THAT(designer.sentNames(), IsEmpty());
}

TEST(Texts, AShortcutIsHeardRightAfterATitle)
{
    Designer designer({info("SelectionList", "L", {1, 2, 3, 6})
                           .add(element("titleInfo").addTexts({{"title", "Old"}, {"titleValue", "Old"}}))});
    designer.pane().setEditable(true);
    designer.doubleClick(designer.view(u"L"_s).localToStage({20, 9}));
    designer.harness.type(u"New"_s);
    // Both keys go straight to the harness, with a single rest() after them, so that the shortcut
    // comes before the pane has settled from closing the title's editor. The keyboard must be back
    // with the pane by then.
    designer.harness.key(platform::key::enter);
    designer.harness.key('S', {.ctrl = true});
    designer.rest();
    // The new title may send an event of its own, so the save only has to be among those sent.
    EXPECT_THAT(designer.sentNames(), testing::Contains(u"SaveViewsheetEvent"_s));
}

TEST(Drops, OnAnEmptyCellNameThatCell)
{
    Designer designer;
    designer.dragRow(u"Chart"_s, designer.inCell(4, 7));
    ASSERT_THAT(designer.sentNames(), ElementsAre(kDrop));
    // On empty sheet nobody is asked: option and target are empty, and the cell says it all.
    EXPECT_TRUE(says(designer.last(kDrop), {{"x", 4}, {"y", 7}, {"idx", 0}, {"option", ""}, {"target", ""}}));
    // The dropped entry travels inside the event, and its path tells the server what to make.
    EXPECT_THAT(designer.last(kDrop).xml.toXml().toStdString(), testing::HasSubstr("/dataview/102"));
}

TEST(Drops, OnAnObjectAskWhere)
{
    // Covers columns 2 to 4 and rows 5 to 9, so the drops on cell (3, 6) below fall on it.
    Designer designer({text("Title", {140, 90, 210, 90}).set({{"width", 3}, {"height", 5}})});
    designer.dragRow(u"Chart"_s, designer.inCell(3, 6));
    designer.harness.save(u"layout-option"_s);
    // Closing the window by its button and leaving it with Escape both call the drop off, and
    // nothing is sent.
    designer.harness.find<LayoutOptionDialog>()->send(platform::on::close);
    designer.rest();
    designer.dragRow(u"Chart"_s, designer.inCell(3, 6));
    designer.key(platform::key::escape);
    EXPECT_THAT(designer.sentNames(), IsEmpty());

    designer.dragRow(u"Chart"_s, designer.inCell(3, 6));
    // Enter takes what the dialog proposes. For a chart on a text that is to move it there, and
    // the place within the object goes along in pixels.
    designer.key(platform::key::enter);
    EXPECT_TRUE(
        says(designer.last(kDrop), {{"option", "move"}, {"target", "Title"}, {"pixelX", 10}, {"pixelY", 4}}));

    designer.dragRow(u"Chart"_s, designer.inCell(3, 6));
    designer.click(u"To the right"_s);
    designer.click(u"OK"_s);
    // Beside the object the place in pixels has no meaning, so it is left empty.
    EXPECT_TRUE(says(designer.last(kDrop), {{"option", "right"}, {"x", 3}, {"pixelX", ""}}));

    // A shape may lie over anything, so an oval asks nothing. Together with the two answered
    // dialogs that makes three drops; the two called off left no trace.
    designer.dragRow(u"Oval"_s, designer.inCell(3, 6));
    EXPECT_TRUE(says(designer.last(kDrop), {{"option", ""}}));
    EXPECT_EQ(designer.sent(kDrop).size(), 3u);
}

// A freehand table takes only fields, and hands everything else on to the sheet.
TEST(Drops, OnAFreehandTableAskWhereToo)
{
    Designer designer({infoAt("CalcTable", "It", {140, 90, 210, 108}).set({{"width", 3}, {"height", 6}})});
    designer.dragRow(u"Chart"_s, designer.inCell(3, 6));
    designer.key(platform::key::enter);
    EXPECT_TRUE(says(designer.last(kDrop), {{"option", "move"}, {"target", "It"}}));
}

TEST(Drops, OnWhatIsHeldMeanItsContainer)
{
    Designer designer({holder("GroupContainer", "Group", {u"A"_s}, {1, 2, 3, 4}),
                       info("Text", "A", {1, 2, 2, 2}), holder("Tab", "Tabs", {u"B"_s}, {6, 2, 3, 1}),
                       info("Text", "B", {6, 3, 3, 4})});
    // Both cells lie on a held text: column 1, row 3 on A and column 7, row 3 on B. The target
    // must still be the holder, not the text.
    for (const auto& [col, target] : {std::pair(1, "Group"), std::pair(7, "Tabs")}) {
        designer.dragRow(u"Chart"_s, designer.inCell(col, 3));
        designer.click(u"OK"_s);
        EXPECT_TRUE(says(designer.last(kDrop), {{"target", target}}));
    }
}

TEST(Drops, OfAColumnThatAViewTakesAreItsAlone)
{
    Designer designer({text("Title", {0, 90, 210, 90}).set({{"width", 3}, {"height", 5}})});
    designer.showShop();
    // A text takes a column as its binding. The sheet must not handle the same drop as well, or a
    // dialog would open on top of it.
    designer.dragRow(u"Amount"_s, designer.inCell(1, 6));
    EXPECT_THAT(designer.sentNames(), ElementsAre(u"EditPropertyOverEvent"));
    EXPECT_EQ(designer.harness.find<LayoutOptionDialog>(), nullptr);
}

TEST(Drops, OfAViewOnAnotherAskToo)
{
    Designer designer({text("A", {70, 36, 100, 36}), text("B", {350, 36, 200, 90})});
    designer.click(u"A"_s);
    const Point handle = designer.view(u"A"_s).getResizeBox()->localToStage({-5, -5});
    // Takes the grip from about (65, 31) to (365, 41), which is on B.
    designer.drag(handle, handle + Point{300, 10});
    designer.click(u"Into a shared tab"_s);
    // Choosing an option only marks it; the event waits for OK.
    EXPECT_THAT(designer.sentNames(), IsEmpty());
    designer.click(u"OK"_s);
    EXPECT_TRUE(
        says(designer.last(u"VSLayoutEvent"_s), {{"moved", "A"}, {"target", "B"}, {"option", "colocate"}}));
}

TEST(LayoutOptions, DependOnThePair)
{
    Designer designer({info("Table", "Table"), info("Text", "Text"), info("Image", "Image"),
                       info("SelectionList", "List"), info("SelectionTree", "Tree"),
                       info("CurrentSelection", "Stack"),
                       holder("Tab", "Tabs", {u"Stack"_s}, {6, 2, 3, 1}).addTexts({{"selected", "Stack"}})});
    // The three helpers make the things that can be dropped: a tool, a column of a given type, and
    // a view of the sheet. All come as plain objects, because the dialog decides by what they turn
    // out to be.
    const auto tool = [](const Text& path) {
        return Ref<Object>(treeNode(AssetEntry::COMPONENT, path)->getEntry());
    };
    const auto column = [](const Text& type) {
        return Ref<Object>(treeNode(AssetEntry::COLUMN, u"T/c", {{u"dtype", type}})->getEntry());
    };
    const auto view = [&](const Text& name) { return Ref<Object>(designer.pane().getObject(name)); };
    // One row for each pair. The type of a column matters: on a table an integer may take its
    // place, a string may only go beside it. So does the kind of view: a list may join the stack,
    // a tree may not.
    const struct
    {
        Ref<Object> moved;
        const char* target;
        // Whether a shared tab is possible is told to the dialog, not found out by it. Where it
        // is, "overlap" joins the offer.
        bool sharesTab;
        // Keys of the choices that are enabled, in the order in which the loop below asks for
        // them.
        const char* offered;
        // The option marked when the dialog opens. For a selection tool on a table it goes from
        // "right" to "colocate" as soon as a tab can be shared.
        Text proposed;
    } cases[] = {{tool(u"/selection/117"), "Table", false, "moveRight moveDown", u"right"},
                 {tool(u"/selection/117"), "Table", true, "moveRight moveDown overlap", u"colocate"},
                 {tool(u"/output/111"), "Table", false, "moveRight moveDown move", u"move"},
                 {tool(u"/input/130"), "Table", false, "moveRight moveDown move", u"move"},
                 {column(u"integer"), "Table", false, "moveRight moveDown move", u"move"},
                 {column(u"string"), "Table", false, "moveRight moveDown", u"right"},
                 {column(u"string"), "Text", false, "moveRight moveDown move", u"move"},
                 {view(u"Image"), "Text", true, "move overlap", u"move"},
                 {view(u"List"), "Stack", false, "moveRight moveDown group", u"group"},
                 {view(u"List"), "Tabs", false, "move group", u"group"},
                 {view(u"Tree"), "Stack", false, "moveRight moveDown", u"right"}};
    for (const auto& each : cases) {
        // Puts the index of the case into every failure message.
        SCOPED_TRACE(&each - cases);
        const auto dialog = LayoutOptionDialog::createDialog(
            designer.pane(), *each.moved, designer.view(Word(each.target)), each.sharesTab);
        designer.settle();
        QStringList offered;
        for (const QString& key : u"moveRight moveDown move group overlap"_s.split(u' ')) {
            // The search finds the label by its translated text, and the button around it knows
            // whether it can be chosen. A choice that is absent counts the same as one that is
            // disabled.
            const auto* choice = platform::findAncestor<RadioButton2>(
                designer.harness.find(ContextManager::getString(u"viewer.viewsheet." + Text(key)).string()));
            if (choice && choice->isEnabled())
                offered << key;
        }
        EXPECT_EQ(offered.join(u' '), Word(each.offered));
        EXPECT_EQ(dialog->getOption(), each.proposed);
        // Each dialog must go before the next opens, or the search would find the buttons of the
        // old one.
        WinManager::destroyWindow(dialog.get());
    }
}

TEST(DesignerPane, TheLastButOneLeavesATabAndTheLastShows)
{
    Designer designer({holder("Tab", "Tabs", {u"A"_s, u"B"_s}, {1, 2, 3, 1}).addTexts({{"selected", "A"}}),
                       info("Text", "A", {1, 3, 3, 4}), info("Text", "B", {1, 3, 3, 4})});
    ASSERT_FALSE(designer.view(u"B"_s).isVisible());
    // While the tab itself is selected its members stay in it, and moveOutTab() says so with
    // false. Once the selection is cleared the same call succeeds.
    designer.view(u"Tabs"_s).setSelected(true);
    EXPECT_FALSE(designer.pane().moveOutTab(&designer.view(u"A"_s)));
    designer.pane().clearSelectedObjects();
    EXPECT_TRUE(designer.pane().moveOutTab(&designer.view(u"A"_s)));
    designer.settle();
    // B is the only one left in the tab and has to show at once, without waiting for the server.
    EXPECT_TRUE(designer.view(u"B"_s).isVisible());
    EXPECT_TRUE(says(designer.last(u"ChangeVSTabEvent"_s),
                     {{"tabName", "Tabs"}, {"sourceObjName", "A"}, {"type", "MOVE_OUT_TAB"}}));
}

TEST(DesignerPane, ItsStatusNamesTheSelectionOrTheSource)
{
    Designer designer({text("A", {70, 36, 100, 36}), text("B", {350, 36, 100, 36})});
    const auto base = make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::WORKSHEET, u"Shop");
    designer.pane().setBaseEntry(base);
    designer.rest();
    // With nothing selected the status shows the source. The text to click is made by the same
    // call, so it cannot drift from what is shown.
    designer.click(base->getAssetDescription(true).string());
    EXPECT_THAT(designer.sentNames(), ElementsAre(u"OpenWorksheetEvent"));

    designer.click(u"A"_s);
    designer.click(u"B"_s, {.ctrl = true});
    // Selected names take the place of the source, in one line with commas.
    EXPECT_TRUE(designer.shows(u"A, B"_s));

    // The pane was given this very entry, so the property reaches it without being set again. It
    // comes before the click on A, which renews the status.
    base->setObjProperty(u"mv_background", u"true");
    designer.click(u"A"_s);
    designer.click(ContextManager::getString(u"vs.mv.prepare").string());
    EXPECT_TRUE(says(designer.last(u"CheckMVEvent"_s), {{"waitfor", false}}));
}

TEST(DesignerPane, ListsItsLayoutsAndKnowsWhichAreOutOfStep)
{
    Designer designer({text("A")});
    const auto layouts = make<LayoutInfo>();
    // Added out of order and with two names that differ only in case, to show how the list sorts
    // them. All three know just A, as the sheet does.
    for (const Text& name : {Text(u"beta"), Text(u"Alpha"), Text(u"alpha")}) {
        const auto layout = make<ViewsheetLayout>();
        layout->setName(name);
        layout->setID(name);
        layout->setObjectList({designer.view(u"A"_s).getAssemblyInfo()});
        layouts->addViewsheetLayout(layout);
    }
    layouts->setPrintLayout(make<PrintLayout>());
    // An entry for an object that the sheet lacks puts this layout out of step. The entry added to
    // "alpha" belongs to the layout itself and must not do so.
    layouts->findLayout(u"beta")->addVSAssemblyLayout(make<VSAssemblyLayout>(u"Gone"));
    layouts->findLayout(u"alpha")->addVSAssemblyLayout(
        make<VSEditableAssemblyLayout>(designer.view(u"A"_s).getAssemblyInfo(), u"Own"));
    designer.pane().setLayoutInfo(layouts);

    // The names in the order offered, with a mark after each layout that checkSync() finds out of
    // step.
    const auto told = [&] {
        QStringList names;
        const Ref<ValueList> items = designer.sheet().getLayoutNames();
        for (const Value& item : *items)
            names << platform::labelOf(item).string() +
                         (designer.sheet().checkSync(item.record()->get(u"value").text()) ? QString()
                                                                                          : u"!"_s);
        return names.join(u' ');
    };
    // The sheet itself comes first, then the page, then the others by name. The page is marked
    // because its list of objects is empty while the sheet has A.
    EXPECT_EQ(told(), u"Master Print Layout! Alpha alpha beta!");
    // No layout knows B, so now all of them are marked, and only Master, the sheet itself, is not.
    designer.run({add(text("B"))});
    EXPECT_EQ(told(), u"Master Print Layout! Alpha! alpha! beta!");
}

// ---- The component tree.

TEST(ComponentTree, ShowsTheToolboxWithAnIconForEachRow)
{
    Designer designer;
    // The toolbox, five folders and 23 tools. All 29 show without a click, so the folders are open
    // from the start.
    EXPECT_EQ(designer.rows().size(), 1 + 5 + 23);
    EXPECT_EQ(designer.rows().mid(0, 7).join(u','),
              u"Toolbox,Data View,Chart,Crosstab,Table,Freehand Table,Filter");
    designer.showShop();
    designer.harness.save(u"component-tree"_s);
    const AssetEntryTree& tree = designer.components().tree();
    // The function must give every row an icon, the rows of the data source included.
    for (int i = 0; i < designer.rows().size(); ++i)
        EXPECT_TRUE(tree.iconFunction()(tree.itemAt(i))) << qPrintable(designer.rows()[i]);

    // Filter is a folder, not a tool, so dragging it onto the sheet does nothing.
    designer.dragRow(u"Filter"_s, designer.inCell(4, 7));
    EXPECT_THAT(designer.sentNames(), IsEmpty());
}

TEST(ComponentTree, AsksOnceWhenASourceIsOpened)
{
    Designer designer;
    designer.components().setModel(shopModel());
    // The source is asked for once, however often it is opened while the answer is pending. Each
    // of the two events must therefore appear a single time.
    for (int i = 0; i < 3; ++i)
        designer.doubleClick(designer.onRow(u"Shop"_s));
    EXPECT_THAT(designer.sentNames(),
                ElementsAre(u"CollectConnectionParamsEvent", u"GetVSTreeGrayFieldsEvent"));
    // The new model builds the rows afresh, yet Shop stays open and shows Orders. Orders was never
    // opened, so its columns stay hidden.
    designer.components().setModel(shopModel());
    EXPECT_EQ(designer.rows().mid(0, 3).join(u','), u"Shop,Orders,Toolbox");
}

TEST(ComponentTree, OnlyColumnsGoTogetherAndOnlyTheyAreGrey)
{
    Designer designer;
    designer.showShop();
    // Grey is given by table and column, so of the two columns of Orders only Region changes
    // colour.
    designer.components().setGrayedOutFields(listOf<Value>({make<AttributeRef>(u"Orders", u"Region")}));
    designer.settle();
    EXPECT_EQ(designer.row(u"Region"_s).styleNumber(u"color"), 0x888888);
    EXPECT_EQ(designer.row(u"Amount"_s).styleNumber(u"color"), 0);

    designer.click(designer.onRow(u"Region"_s));
    designer.click(designer.onRow(u"Amount"_s), {.ctrl = true});
    designer.dragRow(u"Region"_s, designer.inCell(2, 2));
    // Dragging one of the selected columns takes the other along, in one event with two entries.
    EXPECT_EQ(designer.last(kDrop).xml.child(u"entries").children.size(), 2u);
    // A tool cannot join selected columns. Even with Ctrl the click starts a new selection, so one
    // node is selected and not three.
    designer.click(designer.onRow(u"Chart"_s), {.ctrl = true});
    EXPECT_EQ(designer.components().selectedNodes().size(), 1u);
}

TEST(ComponentTree, ForABindingPaneHasAllRowsOpenAndNoToolbox)
{
    Designer designer;
    // Set before the model, so that the rows are built for a binding pane. The columns then show
    // without a click, and the toolbox is left out.
    designer.components().setEditingMode(true);
    designer.components().setModel(shopModel());
    EXPECT_THAT(designer.rows(), ElementsAre(u"Shop", u"Orders", u"Region", u"Amount"));
    // With neither a source nor a toolbox there is nothing left to list.
    designer.components().setModel({});
    EXPECT_THAT(designer.rows(), IsEmpty());
}

}  // namespace
}  // namespace fl
