#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/data/vs/vslayout/PrintInfo.h"
#include "fl/data/vs/vslayout/VSAssemblyLayout.h"
#include "fl/gui/designer/action/DesignSheetActions.h"
#include "fl/gui/designer/layout/LayoutHistory.h"
#include "fl/gui/designer/layout/LayoutPane.h"
#include "fl/gui/designer/sheet/VSPane.h"
#include "fl/gui/designer/toolbar/ButtonMenu.h"
#include "tests/sheets/formats/Formatter.h"

namespace fl {
namespace {

const QStringList kNames = {u"A"_s, u"B"_s, u"C"_s};

struct Arranging : testing::Test, Formatter
{
    // The sheet has a page with these three on it, and a layout for phones.
    void addLayouts()
    {
        const auto layouts = make<LayoutInfo>();
        const auto page = make<PrintLayout>(make<PrintInfo>(u"Letter", Dimension(8.5, 11), 1, 1, 1, 1));
        page->setID(LayoutInfo::PRINT_LAYOUT_ID);
        for (int i = 0; i < 3; ++i) {
            page->addVSAssemblyLayout(make<VSAssemblyLayout>(
                Text(kNames[i]), Position(10 + 50 * i * i, 100 * i), Dimension(40, 40)));
        }
        layouts->setPrintLayout(page);
        const auto phone = make<ViewsheetLayout>();
        phone->setID(u"L1");
        phone->setName(u"Phone");
        layouts->addViewsheetLayout(phone);
        pane().setLayoutInfo(layouts);
        rest();
    }
    void pick(const QString& control, const QString& item)
    {
        click(control);
        click(item);
    }
    // The labels of the buttons are broken into lines.
    void align(const Text& command)
    {
        click(u"Align"_s);
        for (const Ref<AnalyzerAction>& each :
             dynamic_cast<ButtonMenuAction&>(action(u"Align")).menu().getActions()) {
            if (each->getLabel() == command)
                click(each->getComponent()->localToStage({20, 20}));
        }
    }
    LayoutPane& editor() { return *dynamic_cast<VSPane&>(pane()).getLayoutPane(); }
    // Selects objects without their containers.
    void selectAlone(const QStringList& names)
    {
        pane().clearSelectedObjects();
        for (const QString& name : names)
            view(name).setSelected(true, false, false);
    }
};

TEST_F(Arranging, TheTwelveCommands)
{
    // The object "A" is selected first.
    const Rect boxes[] = {{40, 10, 30, 25}, {10, 60, 100, 50}, {205, 200, 20, 20}};
    const struct
    {
        const char* command;
        double Rect::*changed;
        std::array<double, 3> values;
    } cases[] = {{"Align Top", &Rect::y, {10, 10, 10}},
                 {"Align Middle", &Rect::y, {10, 0, 12}},
                 {"Align Bottom", &Rect::y, {10, 0, 15}},
                 {"Align Left", &Rect::x, {40, 40, 40}},
                 {"Align Center", &Rect::x, {40, 5, 45}},
                 {"Align Right", &Rect::x, {40, 0, 50}},
                 {"Distribute Horizontally", &Rect::x, {142, 10, 205}},
                 {"Distribute Vertically", &Rect::y, {10, 92, 200}},
                 {"Resize Max Width", &Rect::width, {100, 100, 100}},
                 {"Resize Min Width", &Rect::width, {20, 20, 20}},
                 {"Resize Max Height", &Rect::height, {50, 50, 50}},
                 {"Resize Min Height", &Rect::height, {20, 20, 20}}};
    const std::vector<Element> infos = {text("A", boxes[0]), text("B", boxes[1]), text("C", boxes[2])};
    openViewsheet(infos);
    for (const auto& [command, changed, values] : cases) {
        SCOPED_TRACE(command);
        start(infos, kNames);
        align(Text(Word(command)));
        const bool resizes = changed == &Rect::width || changed == &Rect::height;
        std::size_t told = 0;
        for (int i = 0; i < 3; ++i) {
            Rect expected = boxes[i];
            expected.*changed = values[i];
            EXPECT_EQ(view(kNames[i]).getPixelBounds(), expected) << i;
            told += resizes || expected != boxes[i];
        }
        EXPECT_EQ(sent().size(), told);
        for (const Sent& event : sent())
            EXPECT_TRUE(says(event, {{resizes ? "move_resize" : "move_only", true}, {"checkTrap", false}}));
        EXPECT_FALSE(action(u"Align").isSelected());
    }
}

TEST_F(Arranging, AnUndoIsAwaitedFirst)
{
    openViewsheet({text("A", {40, 10, 30, 25}), text("B", {10, 60, 100, 50})});
    select({u"A"_s, u"B"_s});
    hold(u"VSUndoEvent"_s);
    answer(u"VSUndoEvent"_s, {refresh(text("A", {80, 10, 30, 25}))});
    pane().fireAssetEvent(make<VSUndoEvent>());
    settle();
    forgetSent();
    align(u"Align Left");
    EXPECT_THAT(sentNames(), IsEmpty());
    release();
    rest();
    EXPECT_EQ(view(u"B"_s).getPixelBounds().x, 80);
}

TEST_F(Arranging, ATableAmongThemIsRefused)
{
    DialogRecorder dialogs;
    openViewsheet({formatted("A", 0), formatted("B", 1), info("Table", "T", {1, 14, 4, 8})});
    selectAlone({u"A"_s, u"T"_s});
    EXPECT_FALSE(action(u"Align").isEnabled());
    selectAlone({u"A"_s, u"B"_s, u"T"_s});
    analyzer().resetActions();
    rest();
    align(u"Align Left");
    EXPECT_EQ(dialogs.said.size(), 1u);
    EXPECT_THAT(sentNames(), IsEmpty());
}

TEST_F(Arranging, APageIsAlignedInOneStepAndHasThreeRegions)
{
    openViewsheet({text("A"), text("B"), text("C")});
    addLayouts();
    EXPECT_FALSE(action(u"Guides").getComponent()->isVisible());
    pick(u"Master"_s, u"Print Layout"_s);
    editor().setSelectedObjects({u"A", u"B", u"C"});
    rest();
    EXPECT_FALSE(action(u"Guides").isEnabled());
    forgetSent();
    const int edits = as<VSPane>(&pane())->layoutHistory().size();
    align(u"Distribute Horizontally");
    EXPECT_EQ(pane().getCurrentLayout()->getVSAssemblyLayout(u"B")->getPosition().x, 110);
    EXPECT_EQ(as<VSPane>(&pane())->layoutHistory().size(), edits + 1);
    EXPECT_THAT(sentNames(), IsEmpty());

    click(u"Edit Content"_s);
    harness.save(u"formats-regions"_s);
    click(u"Edit Footer"_s);
    EXPECT_THAT(editor().getObjects(), IsEmpty());
    const auto reads = [&](const Text& label) {
        return harness.findWhere([&](platform::DisplayObject& object) { return object.shownText() == label; });
    };
    EXPECT_TRUE(reads(u"Edit Footer") && !reads(u"Edit Content"));

    // The exported file is opened once, and no file that nobody has asked for.
    const Element file = command("ExportVS", {{"url", "op=file"}});
    answer(u"ExportVSEvent"_s, {file, file});
    click(u"Preview"_s);
    EXPECT_THAT(sentNames(), ElementsAre(u"ExportVSEvent"));
    EXPECT_EQ(valuesOf(u"ExportVSEvent"_s, {"type", "previewPrintLayout"}), "desktop|true");
    run({file});
    // The browser doesn't know the session.
    EXPECT_THAT(browser.opened, ElementsAre(ContextManager::getUri() + u"?op=file&sessionid=1"));
}

TEST_F(Arranging, AScreenHasGuidesAndIsPreviewedWithItsLayout)
{
    openViewsheet({text("A"), text("B"), text("C")});
    addLayouts();
    click(u"Preview"_s);
    EXPECT_FALSE(last(u"PreviewViewsheetEvent"_s).keys().contains(u"layout"));
    pick(u"Master"_s, u"Phone"_s);
    click(u"Preview"_s);
    EXPECT_TRUE(last(u"PreviewViewsheetEvent"_s).keys().contains(u"layout"));

    pick(u"Guides"_s, ContextManager::getString(u"layout.vsLayout.guidesLandscape4_3").string());
    EXPECT_EQ(editor().guidesType(), 4);
    EXPECT_FALSE(action(u"Guides").isSelected());
    click(u"Guides"_s);
    click(Point{1300, 700});
    EXPECT_EQ(editor().guidesType(), 4);
    EXPECT_FALSE(action(u"Guides").isSelected());
}

TEST_F(Arranging, LayersAndLocks)
{
    openViewsheet({formatted("A", 0).set({{"zIndex", 1}}), formatted("B", 1).set({{"zIndex", 4}}),
                   infoAt("Image", "C", {400, 180, 80, 60}).set({{"zIndex", 7}})});
    choose(middleOf(u"B"_s), u"Bring to Front"_s);
    EXPECT_EQ(valuesOf(u"ChangeLayerIndexEvent"_s, {"names", "idxes"}), "B|8");
    choose(middleOf(u"B"_s), u"Send to Back"_s);
    EXPECT_EQ(valuesOf(u"ChangeLayerIndexEvent"_s, {"names", "idxes"}), "B|0");
    EXPECT_FALSE(ActionCatalog::make(u"ChangeLayerAction", &view(u"C"_s), {true})->isEnabled());
    EXPECT_FALSE(ActionCatalog::make(u"ChangeLayerAction", &view(u"A"_s), {false})->isEnabled());

    choose(middleOf(u"C"_s), u"Lock"_s);
    EXPECT_EQ(valuesOf(u"ChangeLockEvent"_s, {"name", "locked"}), "C|true");
    run({refresh(infoAt("Image", "C", {400, 180, 80, 60}).set({{"islocked", true}}))});
    choose(middleOf(u"C"_s), u"Unlock"_s);
    EXPECT_EQ(valuesOf(u"ChangeLockEvent"_s, {"name", "locked"}), "C|false");
}

TEST_F(Arranging, WhatCanBeGroupedAndWhatGoesWithARemoval)
{
    openViewsheet({container("Tab", "Tabs", {u"T1"_s, u"T2"_s}),
                   container("GroupContainer", "Group", {u"G1"_s, u"G2"_s}), text("A"), text("B"), text("T1"),
                   text("T2"), text("G1"), text("G2"),
                   container("CurrentSelection", "Stack", {u"S1"_s, u"S2"_s}), info("SelectionList", "S1"),
                   info("SelectionList", "S2")});
    const std::pair<QString, bool> groups[] = {{u"A B T1"_s, true}, {u"A Group"_s, true},
                                               {u"A"_s, false},     {u"T1 T2"_s, false},
                                               {u"G1 G2"_s, false}, {u"A B Stack"_s, false}};
    for (const auto& [names, can] : groups) {
        selectAlone(names.split(u' '));
        EXPECT_EQ(ActionCatalog::make(u"GroupComponentAction", &pane())->isEnabled(), can)
            << qPrintable(names);
    }

    selectAlone({u"G1"_s, u"A"_s});
    EXPECT_FALSE(ActionCatalog::make(u"UngroupAction", &pane())->isEnabled());
    selectAlone({u"Group"_s});
    perform(u"UngroupAction", u"Group"_s);
    EXPECT_EQ(valuesOf(u"RemoveVSAssemblyEvent"_s, {"names", "removeChildren"}), "Group|");
    EXPECT_THAT(pane().getSelectedViews(), testing::UnorderedElementsAre(&view(u"G1"_s), &view(u"G2"_s)));

    const std::pair<QString, std::string> removals[] = {
        {u"A B"_s, "A/B|true"},    {u"Tabs T1"_s, "T1|true"},  {u"Tabs T1 T2"_s, "Tabs/T1/T2|"},
        {u"Tabs"_s, "Tabs|"},      {u"Stack S1"_s, "S1|true"}, {u"Stack S1 S2"_s, "Stack/S1/S2|true"},
        {u"Stack"_s, "Stack|true"}};
    for (const auto& [names, sent] : removals) {
        selectAlone(names.split(u' '));
        perform(u"DeleteVSObjectAction", u"A"_s);
        EXPECT_EQ(valuesOf(u"RemoveVSAssemblyEvent"_s, {"names", "removeChildren"}), sent);
        EXPECT_THAT(pane().getSelectedViews(), IsEmpty());
    }
}

TEST_F(Arranging, AnInputThatOthersDependOnGoesOnlyAfterYes)
{
    DialogRecorder dialogs;
    openViewsheet({infoAt("ComboBox", "Pick", {70, 180, 120, 24}),
                   infoAt("Slider", "Slide", {70, 280, 120, 40}),
                   infoAt("Slider", "Other", {70, 380, 120, 40})});
    answer(u"GetDependingVSAssemblyEvent"_s,
           {command("GetDependingVSAssembly", {{"names", "Pick[Chart1,Table1]"}})});
    selectAlone({u"Pick"_s});
    for (const int answer : {Answer::NO, Answer::YES}) {
        EXPECT_THAT(sent(u"RemoveVSAssemblyEvent"_s), IsEmpty());
        key(key::del);
        dialogs.answer(answer);
        rest();
    }
    EXPECT_EQ(valuesOf(u"RemoveVSAssemblyEvent"_s, {"names"}), "Pick");

    answer(u"GetDependingVSAssemblyEvent"_s, {command("GetDependingVSAssembly")});
    selectAlone({u"Slide"_s});
    // Whatever follows while the server is asked comes after the removal, and changes nothing about it.
    hold(u"GetDependingVSAssemblyEvent"_s);
    forgetSent();
    key(key::del);
    selectAlone({u"Other"_s});
    key('I', {.ctrl = true});
    release();
    rest();
    EXPECT_EQ(sentNames().join(u' '), u"GetDependingVSAssemblyEvent RemoveVSAssemblyEvent ChangeFormatEvent");
    EXPECT_EQ(valuesOf(u"RemoveVSAssemblyEvent"_s, {"names"}), "Slide");
    EXPECT_EQ(dialogs.said.size(), 2u);
}

TEST_F(Arranging, TheGridsMenuShiftsObjects)
{
    const std::vector<Element> infos{info("Text", "A", {1, 3, 1, 1}), info("Text", "B", {4, 3, 1, 1}),
                                     info("Text", "C", {4, 8, 1, 1})};
    openViewsheet(infos);
    // Gives what was sent; then the server puts all objects back.
    const auto moved = [&] {
        const QString names = sent(u"ResizeViewsheetEvent"_s).empty() ? u""_s : u"grid "_s;
        const std::string values = valuesOf(u"MoveVSAssemblyEvent"_s, {"name", "x", "y"});
        run({refresh(infos[0]), refresh(infos[1]), refresh(infos[2])});
        forgetSent();
        return names.toStdString() + values;
    };
    const Point origin = inCell(0, 0);
    choose({origin.x - 25, inCell(0, 8).y}, u"Insert Row"_s);
    EXPECT_EQ(moved(), "grid C|0|1");
    choose({inCell(2, 0).x, origin.y - 12}, u"Delete Column"_s);
    EXPECT_EQ(moved(), "grid B/C|-1|0");

    lend(u"InsertCellDialog");
    lend(u"DeleteCellDialog");
    const struct
    {
        const char* item;
        int col;
        int row;
        Text answer;
        std::string moves;
    } cases[] = {{"Insert Cell(s)...", 2, 3, u"right", "B|1|0"},
                 {"Insert Cell(s)...", 4, 6, u"down", "C|0|1"},
                 {"Insert Cell(s)...", 2, 0, u"column", "grid B/C|1|0"},
                 {"Delete Cell(s)...", 0, 3, u"left", "A/B|-1|0"},
                 {"Delete Cell(s)...", 1, 1, u"up", "A|0|-1"},
                 {"Delete Cell(s)...", 0, 5, u"row", "grid C|0|-1"}};
    for (const auto& [item, col, row, answer, moves] : cases) {
        choose(inCell(col, row), Word(item));
        window().setProperty(u"action", answer);
        window().send(RemoteWindow::OK_CLICKED);
        window().popDown();
        rest();
        EXPECT_EQ(moved(), moves);
    }
}

TEST_F(Arranging, SavingAsksForANameOnlyWhereTheSheetCannotBeWritten)
{
    openViewsheet();
    pane().setEditable(true);
    click(u"Save"_s);
    EXPECT_EQ(valuesOf(u"SaveViewsheetEvent"_s, {"closeVS", "openVS"}), "false|false");
    EXPECT_THAT(last(u"SaveViewsheetEvent"_s).keys(), testing::IsSupersetOf({u"event"_s, u"alias"_s}));

    const auto flags = [&] {
        std::string all;
        for (const char16_t* name : {u"_closevs_", u"_openvs_", u"_saveAs_"})
            all += window().getProperty(Text(QStringView(name))).flag() ? 'x' : '-';
        window().popDown();
        return all;
    };
    click(u"Save As"_s);
    EXPECT_EQ(flags(), "xxx");
    pane().setEditable(false);
    click(u"Save"_s);
    EXPECT_EQ(flags(), "xx-");
    const auto beforeClosing = make<SaveVSAction>(&analyzer(), true);
    beforeClosing->setEvtFlag(false);
    beforeClosing->run();
    rest();
    EXPECT_EQ(flags(), "x--");
}

class EntryDialog : public StylePropertyDialog, public AssetEntryChooser
{
    CLASS_NAME(EntryDialog, StylePropertyDialog, "test.EntryDialog")
public:
    Ref<AssetEntry> getAssetEntry() const override
    {
        return make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::WORKSHEET, u"Shop");
    }
};

TEST_F(Arranging, ANewViewsheetWaitsForItsDialogAndNotForAFieldOfThat)
{
    lend(u"NewViewsheetDialog", EntryDialog::kClass);
    click(u"New Viewsheet"_s);
    harness.find<EntryDialog>()->send(make<Event>(platform::on::change, true));
    rest();
    EXPECT_THAT(sent(u"NewViewsheetEvent"_s), IsEmpty());
    window().send(platform::on::change);
    rest();
    EXPECT_EQ(sent(u"NewViewsheetEvent"_s).size(), 1u);
}

}  // namespace
}  // namespace fl
