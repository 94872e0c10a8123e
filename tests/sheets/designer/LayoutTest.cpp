/*
 * Checks the editor for print and device layouts, from the frames it draws to its history of
 * edits. Most tests share a fixture that opens a sheet, hands it a set of layouts and switches to
 * the printed page; they then act by mouse and key on the canvas and read the result back from the
 * current layout. Edits stay in that layout and its history, while the server can replace or take
 * away the layouts at any moment. Positions are canvas pixels, so the expected rectangles follow
 * from the places set in the fixture.
 */
#include "fl/data/vs/output/ImageVSAssemblyInfo.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/data/vs/vslayout/PrintInfo.h"
#include "fl/data/vs/vslayout/VSAssemblyLayout.h"
#include "fl/gui/designer/layout/LayoutCanvas.h"
#include "fl/gui/designer/layout/LayoutFrames.h"
#include "fl/gui/designer/layout/LayoutHistory.h"
#include "fl/gui/designer/layout/LayoutObject.h"
#include "fl/gui/designer/layout/LayoutPane.h"
#include "tests/sheets/designer/Designer.h"

namespace fl {
namespace {

namespace key = platform::key;

// A page of 8.5 by 11 inches with the same margin on all four sides. At 72 to the inch and the
// default margin, 6.5 by 9 inches remain, the 468 by 648 that the frames are checked against.
Ref<PrintLayout> letter(double margin = 1)
{
    const auto page =
        make<PrintLayout>(make<PrintInfo>(u"Letter", Dimension(8.5, 11), margin, margin, margin, margin));
    page->setID(LayoutInfo::PRINT_LAYOUT_ID);
    return page;
}

TEST(LayoutFrames, OfScreensAndPages)
{
    // The largest frame of each shape that fits into 782 by 582. The first takes everything; 582 *
    // 9 / 16 = 327.375 and 582 * 3 / 4 = 436.5 are bound by the height, 782 * 9 / 16 = 439.875 by
    // the width, and 582 * 4 / 3 = 776 by the height again.
    const Dimension screens[] = {{782, 582}, {327.375, 582}, {436.5, 582}, {782, 439.875}, {776, 582}};
    for (int guides = 0; guides < 5; ++guides)
        EXPECT_EQ(deviceFrame(guides, {782, 582}), screens[guides]) << guides;

    const Ref<PrintLayout> page = letter();
    const auto frames = [&](int region) { return pageFrames(*page, region, LayoutCanvas::kHeight); };
    EXPECT_EQ(frames(LayoutPane::PRINT_CONTENT).size(), 8u);
    // Pages are stacked without gaps, so the eighth begins at seven page heights.
    EXPECT_EQ(frames(LayoutPane::PRINT_CONTENT).back(), (Rect{0, 7 * 648, 468, 648}));
    EXPECT_THAT(frames(LayoutPane::PRINT_HEADER), ElementsAre(Rect{0, 0, 468, 36}));
    EXPECT_THAT(frames(LayoutPane::PRINT_FOOTER), ElementsAre(Rect{0, 0, 468, 54}));
    page->setHorizontalScreen(true);
    // Turned on its side, a page is only 468 high, and more of them fit the same canvas: 11 * 468
    // = 5148, against 8 * 648 = 5184.
    EXPECT_EQ(frames(LayoutPane::PRINT_CONTENT).size(), 11u);
    EXPECT_EQ(frames(LayoutPane::PRINT_CONTENT).front(), (Rect{0, 0, 648, 468}));
    // Margins of 6 inches on both sides use up more than the 8.5 of the page, and there is no
    // frame at all.
    EXPECT_THAT(pageFrames(*letter(6), LayoutPane::PRINT_CONTENT, LayoutCanvas::kHeight), IsEmpty());
}

// A sheet with a page that is being edited, and that holds three of its objects.
struct LayoutEditor : testing::Test, Designer
{
    LayoutEditor()
        : Designer(
              {text("A"), text("B"), text("C"), infoAt("Image", "Logo", {300, 10, 80, 60}),
               infoAt("Tab", "Tabs", {0, 200, 200, 24}).addList("assemblies", "assembly", {u"T1"_s, u"T2"_s}),
               text("T1", {0, 224, 300, 150}), text("T2", {0, 224, 180, 200})})
    {
        // The page holds A, B and C at 120 by 80 each. Logo and Tabs are on the sheet but in no
        // layout, which the tree test relies on.
        const auto layouts = make<LayoutInfo>();
        layouts->setPrintLayout(letter());
        for (const auto& [name, corner] :
             {std::pair(Text(u"A"), Position(10, 10)), {u"B", {50, 130}}, {u"C", {250, 10}}})
            layouts->getPrintLayout()->addVSAssemblyLayout(
                make<VSAssemblyLayout>(name, corner, Dimension(120, 80)));
        const auto phone = make<ViewsheetLayout>();
        phone->setID(u"L1");
        phone->setName(u"Phone");
        // A reaches furthest right, to 100 + 400 = 500, so it is the edge that meets the frame
        // when this layout is fitted. "Gone" names an object that the sheet does not have.
        phone->addVSAssemblyLayout(make<VSAssemblyLayout>(u"A", Position(100, 40), Dimension(400, 100)));
        phone->addVSAssemblyLayout(make<VSAssemblyLayout>(u"Gone", Position(10, 240), Dimension(200, 200)));
        layouts->addViewsheetLayout(phone);
        // The layouts must have arrived before one can be chosen by its name.
        pane().setLayoutInfo(layouts);
        rest();
        choose(u"Master"_s, u"Print Layout"_s);
    }

    void choose(const QString& from, const QString& to)
    {
        click(from);
        click(to);
    }
    LayoutPane& editor() { return *sheet().getLayoutPane(); }
    Point canvas(Point at) { return harness.find<LayoutCanvas>()->localToStage(at); }
    // An empty rectangle stands for an object that the current layout does not hold.
    Rect place(const Text& name)
    {
        const Ref<VSAssemblyLayout> entry = pane().getCurrentLayout()->getVSAssemblyLayout(name);
        return entry ? Rect{entry->getPosition().x, entry->getPosition().y, entry->getSize().width,
                            entry->getSize().height}
                     : Rect();
    }
    // Names come in the order that the editor gives, not in the order of the clicks. The star
    // marks the object selected first; an object selected alone has none.
    QString selected()
    {
        QString names;
        for (const Ref<LayoutObject>& object : editor().getSelectedObjects())
            names += object->getName().string() + (object->isFirstSelected() ? u"*"_s : QString());
        return names;
    }
    // The history begins with the untouched layout, which is no edit. Once the history is cleared
    // this would give -1, so such tests ask for its size directly.
    int edits() { return as<VSPane>(&pane())->layoutHistory().size() - 1; }
};

TEST_F(LayoutEditor, SelectsByClicksAndByABand)
{
    click(canvas({70, 170}));
    click(canvas({20, 20}), {.shift = true});
    click(canvas({300, 20}), {.ctrl = true});
    EXPECT_EQ(selected(), u"AB*C");
    harness.save(u"layout-page"_s);
    // On objects already selected the two keys differ: Shift leaves A selected, while Ctrl takes C
    // out again.
    click(canvas({20, 20}), {.shift = true});
    click(canvas({300, 20}), {.ctrl = true});
    EXPECT_EQ(selected(), u"AB*");
    click(canvas({20, 20}));
    EXPECT_EQ(selected(), u"A");

    // The band covers x from 160 to 249. A ends at 130 and C begins at 250, but B reaches to 170,
    // and touching it is enough.
    drag(canvas({249, 300}), canvas({160, 5}));
    EXPECT_EQ(selected(), u"B");
    click(canvas({400, 300}));
    EXPECT_EQ(selected(), u"");
    EXPECT_EQ(edits(), 0);
    EXPECT_FALSE(pane().isChanged());
}

TEST_F(LayoutEditor, MovesTheSelectionAsOneAndKeepsItOnTheCanvas)
{
    editor().setSelectedObjects({u"A", u"B"});
    // The pull is (-20, -5), which would take A to x -10. A drag stops at 1, so both objects go
    // only 9 to the left and keep their distance: A from 10 to 1, B from 50 to 41.
    drag(canvas({100, 170}), canvas({80, 165}));
    EXPECT_EQ(place(u"A"), (Rect{1, 5, 120, 80}));
    EXPECT_EQ(place(u"B"), (Rect{41, 125, 120, 80}));
    EXPECT_EQ(selected(), u"AB");
    EXPECT_EQ(edits(), 1);
    EXPECT_TRUE(pane().isChanged());

    // The press that selects an object drags it, too.
    drag(canvas({300, 50}), canvas({330, 250}));
    EXPECT_EQ(place(u"C"), (Rect{280, 210, 120, 80}));
    // The object on the canvas has to follow its entry in the layout, or the two would part after
    // a drag.
    EXPECT_EQ(editor().getObjects().back()->bounds(), place(u"C"));
    EXPECT_THAT(sentNames(), IsEmpty());
}

TEST_F(LayoutEditor, ResizesOneAndShiftsTheOthersOnce)
{
    editor().setSelectedObjects({u"A", u"B"});
    settle();
    // The press is 3 pixels outside A's left edge. Pulling by 20 widens A to 140 and puts it at
    // -10, so it is set back by 11 to 1. B shifts by the same 11, from 50 to 61, and must do so
    // only once.
    drag(canvas({7, 50}), canvas({-13, 50}));
    EXPECT_EQ(place(u"A"), (Rect{1, 10, 140, 80}));
    EXPECT_EQ(place(u"B"), (Rect{61, 130, 120, 80}));
    EXPECT_EQ(edits(), 1);
    // The corner goes far beyond B's top left. The size ends at 0 by 0 and never turns negative,
    // and the position stays.
    drag(canvas({184, 213}), canvas({20, 100}));
    EXPECT_EQ(place(u"B"), (Rect{61, 130, 0, 0}));
}

TEST_F(LayoutEditor, KeysMoveRemoveUndoAndRedo)
{
    click(canvas({20, 20}));
    // One press more than A has room for: it goes from 10 to 0 and stays there. Keys reach 0,
    // where a drag ends at 1.
    for (int i = 0; i < 11; ++i)
        key(key::left);
    key(key::down);
    EXPECT_EQ(place(u"A"), (Rect{0, 11, 120, 80}));
    key(key::del);
    EXPECT_EQ(editor().getObjects().size(), 2u);
    // The first undo brings A back, the second takes back the step down, so y is 10 while x keeps
    // its 0.
    key('Z', {.ctrl = true});
    key('Z', {.ctrl = true});
    EXPECT_EQ(place(u"A"), (Rect{0, 10, 120, 80}));
    key('Y', {.ctrl = true});
    EXPECT_EQ(place(u"A").y, 11);

    rightClick(canvas({300, 20}));
    click(u"Remove"_s);
    EXPECT_FALSE(pane().getLayoutInfo()->getPrintLayout()->containAssembly(u"C"));
}

TEST_F(LayoutEditor, GoesOnWithTheLayoutsThatTheServerSendsMeanwhile)
{
    // The pane gets an equal set of layouts made of new objects. The editor has to pick up the new
    // page, or the drag would change one that the pane no longer has.
    pane().setLayoutInfo(cloneOf(pane().getLayoutInfo()));
    settle();
    drag(canvas({300, 50}), canvas({330, 50}));
    EXPECT_EQ(pane().getLayoutInfo()->getPrintLayout()->getVSAssemblyLayout(u"C")->getPosition().x, 280);
}

TEST_F(LayoutEditor, GivesWayToTheSheetWhenTheServerTakesItsLayoutAway)
{
    key(key::down);
    // Without any layout the sheet itself must come back, and the history is emptied, its first
    // state included.
    pane().setLayoutInfo(make<LayoutInfo>());
    settle();
    EXPECT_TRUE(pane().isOnStage());
    EXPECT_FALSE(pane().getCurrentLayout());
    EXPECT_EQ(as<VSPane>(&pane())->layoutHistory().size(), 0);
}

TEST_F(LayoutEditor, GivesWayBehindAnotherTabToo)
{
    // Held here because pane() means the one in front, which is another after openViewsheet().
    const Ref<VSPane> behind(&sheet());
    openViewsheet({}, u"Sales/Q2"_s);
    behind->setLayoutInfo(make<LayoutInfo>());
    settle();
    analyzer().nextTab();
    rest();
    EXPECT_EQ(&pane(), behind.get());
    EXPECT_TRUE(behind->isOnStage() && behind->isVisible());
    EXPECT_TRUE(shows(u"Toolbox"_s));
}

TEST_F(LayoutEditor, TakesFromItsTreeWhatItLacks)
{
    // T1 and T2 are missing from the rows because Tabs holds them. A row is grey once the layout
    // has its object.
    EXPECT_EQ(rows().join(u','), u"Components,A,B,C,Logo,Tabs,ToolBox,Text,Image");
    EXPECT_EQ(row(u"A"_s).styleNumber(u"color"), 0x888888);
    click(onRow(u"B"_s));
    click(onRow(u"C"_s), {.ctrl = true});
    EXPECT_EQ(selected(), u"BC");
    // Neither drop is an edit: A is on the page already, and a new text has no place in the page's
    // content, only in a header or footer.
    dragRow(u"A"_s, canvas({100, 400}));
    dragRow(u"Text"_s, canvas({100, 400}));
    EXPECT_EQ(edits(), 0);

    click(onRow(u"Logo"_s));
    click(onRow(u"Tabs"_s), {.ctrl = true});
    // Both selected rows drop together. The first lands at the point with its own size, the next
    // 15 further right and down. Tabs takes the room of its members, too: 300 wide for T1, and 24
    // + 200 = 224 high for T2.
    dragRow(u"Logo"_s, canvas({100, 400}));
    EXPECT_EQ(place(u"Logo"), (Rect{100, 400, 80, 60}));
    EXPECT_EQ(place(u"Tabs"), (Rect{115, 415, 300, 224}));
    EXPECT_EQ(row(u"Logo"_s).styleNumber(u"color"), 0x888888);
}

TEST_F(LayoutEditor, HeadersAndFootersHoldTextsAndImagesOfTheirOwn)
{
    designer().setPrintRegion(LayoutPane::PRINT_HEADER);
    dragRow(u"Text"_s, canvas({10, 5}));
    dragRow(u"Text"_s, canvas({110, 5}));
    // New texts are numbered within their region and begin at 70 by 18.
    EXPECT_EQ(place(u"Header_Text2"), (Rect{110, 5, 70, 18}));
    key('Z', {.ctrl = true});
    EXPECT_EQ(editor().getObjects().size(), 1u);

    designer().setPrintRegion(LayoutPane::PRINT_FOOTER);
    dragRow(u"Image"_s, canvas({10, 5}));
    click(canvas({40, 20}));
    // The press is 3 pixels outside the corner at (80, 41), so the image was 70 by 36. Pulled by
    // (50, 24) it becomes 120 by 60, and its info must hold that size as well.
    drag(canvas({83, 44}), canvas({133, 68}));
    const Ref<VSAssemblyLayout> image = pane().getLayoutInfo()->getPrintLayout()->getFooterLayouts()->at(0);
    EXPECT_EQ(image->getName(), u"Footer_Image1");
    EXPECT_EQ(as<ImageVSAssemblyInfo>(image->getInfo())->getPixelSize(), Dimension(120, 60));
    rightClick(canvas({40, 20}));
    harness.save(u"layout-footer"_s);
}

TEST_F(LayoutEditor, FitsADeviceLayoutToItsFrameWithoutAnEdit)
{
    // Left on the footer on purpose: a device layout has only content, so choosing one has to
    // reset the region.
    designer().setPrintRegion(LayoutPane::PRINT_FOOTER);
    choose(u"Print Layout"_s, u"Phone"_s);
    EXPECT_EQ(editor().getPrintRegion(), LayoutPane::PRINT_CONTENT);
    // The layout is scaled until its furthest right edge meets the frame, here 9 to 16. Fitting
    // changes places, yet it must count neither as an edit nor as a change to the sheet.
    EXPECT_NEAR(place(u"A").right(), (editor().height() - 22 - 18) * 9 / 16, 1e-9);
    editor().setGuidesType(LayoutPane::GUIDES_4_3_PORTRAIT);
    settle();
    harness.save(u"layout-phone"_s);
    EXPECT_NEAR(place(u"A").right(), (editor().height() - 22 - 18) * 3 / 4, 1e-9);
    EXPECT_NEAR(sheet().getScaleWidth() / sheet().getScaleHeight(), 0.75, 1e-9);
    EXPECT_EQ(edits(), 0);
    EXPECT_FALSE(pane().isChanged());

    choose(u"Phone"_s, u"Master"_s);
    EXPECT_TRUE(pane().isOnStage());
    EXPECT_TRUE(shows(u"Master"_s));
}

TEST_F(LayoutEditor, FitsADeviceLayoutAfterAnUndoAndTheNextOneToo)
{
    const Ref<LayoutInfo> layouts = cloneOf(pane().getLayoutInfo());
    const auto tablet = make<ViewsheetLayout>();
    tablet->setID(u"L2");
    tablet->setName(u"Tablet");
    tablet->addVSAssemblyLayout(make<VSAssemblyLayout>(u"A", Position(0, 0), Dimension(2000, 100)));
    layouts->addViewsheetLayout(tablet);
    pane().setLayoutInfo(layouts);
    rest();
    choose(u"Print Layout"_s, u"Phone"_s);
    // Clicks relative to A's present place, since fitting has scaled it away from the (100, 40) it
    // was given.
    click(canvas({place(u"A").x + 20, place(u"A").y + 20}));
    key(key::down);
    EXPECT_EQ(edits(), 1);

    // The state that the undo brings back was stored for the narrower 9 to 16 frame, so it has to
    // be fitted anew. The tablet's layout, 2000 wide, is fitted to the same frame when it is
    // chosen next.
    editor().setGuidesType(LayoutPane::GUIDES_4_3_PORTRAIT);
    settle();
    const double frame = (editor().height() - 22 - 18) * 3 / 4;
    key('Z', {.ctrl = true});
    EXPECT_NEAR(place(u"A").right(), frame, 1e-9);
    choose(u"Phone"_s, u"Tablet"_s);
    EXPECT_NEAR(place(u"A").right(), frame, 1e-9);
}

TEST(LayoutHistoryTest, RemembersElevenStates)
{
    LayoutHistory history;
    // Twelve states go in with the ids 0 to 11. The oldest drops out, and 1 to 11 remain.
    for (int i = 0; i < 12; ++i) {
        const auto layout = make<ViewsheetLayout>();
        layout->setID(textOf(i));
        history.add(layout);
    }
    EXPECT_EQ(history.size(), 11);
    EXPECT_FALSE(history.step(1));
    // Steps back from 11 to 10, then to 9. Adding there discards 10 and 11, which leaves nine
    // states and the new one: ten in all, with the point at index 9.
    history.step(-1);
    EXPECT_EQ(history.step(-1)->getID(), u"9");
    history.add(make<ViewsheetLayout>());
    EXPECT_EQ(history.size(), 10);
    EXPECT_EQ(history.point(), 9);
}

}  // namespace
}  // namespace fl
