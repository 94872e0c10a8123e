/*
 * Checks the grid beneath a sheet, from the arithmetic of cells to what a pointer does on it. The
 * first tests call the grid and its labels directly, the next drive a designer's sheet with mouse
 * and keys, and the last drops payloads on a pane of its own. Input goes through the harness, and
 * sent events are read after settle().
 */
#include "fl/control/ws/RedoUndoManager.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/AttributeRef.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/grid/GridLabels.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/action/sheet/SheetActions.h"
#include "platform/control/DragManager.h"
#include "platform/navigation/Navigator.h"
#include "tests/sheets/pane/Sheets.h"

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;
using fl::AssetEntry;
using fl::Position;
using fl::SGrid;

TEST(GridTest, FindsCells)
{
    const auto plain = make<SGrid>(nullptr, false), headed = make<SGrid>();
    EXPECT_EQ(plain->rows().total(), 576);
    // A column is 70 wide and a row 18 high. With an offset of 5, x = 65 comes to 70 and is still
    // in column 0, while 66 is in column 1.
    EXPECT_EQ(plain->locateCell(65, 0, 5, 5), Position(0, 0));
    EXPECT_EQ(plain->locateCell(66, 0, 5, 5), Position(1, 0));
    EXPECT_EQ(headed->locateCell(30, 40, 0, 0), std::nullopt);
    // With the headers allowed, x = 30 lies in the 40 of the row labels and gives -1, and y = 40
    // is 22 below the column labels, which is row 1.
    EXPECT_EQ(headed->locateCell(30, 40, 0, 0, true), Position(-1, 1));
    EXPECT_EQ(plain->locateCell(4300, 612, 0, 0), std::nullopt);
    EXPECT_EQ(plain->locateCell(4300, 612, 0, 0, false, false), Position(61, 34));
    // NaN and 1e300 fit no int, so they must be turned away before any conversion, even where
    // places outside the grid are allowed.
    EXPECT_EQ(plain->locateCell(kNaN, 1e300, 0, 0, false, false), std::nullopt);

    // Places beyond the end are counted from where the columns really end.
    plain->initGrid({}, listOf<double>({10, 10}));
    // Two columns of 10 end at 20. The other 80 are more than one default column of 70, so the
    // place is in column 2 + 1 = 3.
    EXPECT_EQ(plain->locateCell(100, 0, 0, 0, false, false), Position(3, 0));
}

TEST(GridTest, ResizesInTheListThatItWasGiven)
{
    const List<double> cols = listOf<double>({70, 70, kNaN, 70, -5});
    const auto grid = make<SGrid>(nullptr, false);
    grid->initGrid({}, cols);
    // Without a width, the list holds the widths of the columns from the first on, and 90.7
    // becomes 90. With a width, as in the next call, it holds indexes, and 17 and -1 are passed
    // over.
    grid->resizeCols(*listOf<Value>({u"80", 90.7}), kNaN);
    grid->resizeCols(*listOf<Value>({u"3", 17, -1}), 100);
    EXPECT_EQ(cols->items(), (std::vector<double>{80, 90, 0, 100, 0}));
    // 80 + 90 + 0 + 100 = 270. A start beyond the last column is the end of all columns.
    EXPECT_EQ(grid->cols().start(4), 270);
    EXPECT_EQ(grid->cols().start(99), 270);
    EXPECT_TRUE(std::isnan(grid->getColumnSize(5)));
}

TEST(GridTest, NamesColumns)
{
    for (const auto& [number, name] :
         {std::pair{26, u"Z"}, {27, u"AA"}, {52, u"AZ"}, {53, u"BA"}, {702, u"ZZ"}, {703, u"AAA"}})
        EXPECT_EQ(fl::HGridLabelPane::columnName(number - 1), QStringView(name));
}

namespace {

// The first cell begins at (40, 18).
class DesignGridTest : public testing::Test
{
protected:
    void SetUp() override
    {
        sheet.openDesign(
            {text("A", {70, 36, 70, 36}), text("B", {280, 36, 70, 36}), text("Far", {2100, 36, 70, 36})});
    }
    void click(double x, double y, platform::ModifierKeys keys = {})
    {
        platform::Pointer& pointer = h.stage().pointer();
        pointer.moveTo({x, y}, platform::Pointer::Source::mouse, keys);
        pointer.press({x, y}, platform::Pointer::Source::mouse, keys);
        pointer.release({x, y}, platform::Pointer::Source::mouse, keys);
        sheet.settle();
    }
    fl::GridScrollpane& view() { return *sheet.pane().getScrollPane(); }

    // Has to stand before h, which refers to its harness: members are made in the order in which
    // they stand.
    ScriptedSheet sheet{800, 400};
    platform::Harness& h = sheet.harness;
};

}  // namespace

TEST_F(DesignGridTest, AnEdgeOfTheHeaderResizesAllSelectedColumns)
{
    click(40 + 175, 9);
    click(40 + 35, 9, {.ctrl = true});
    // Columns 2 and 0 are selected, in that order. The drag begins 2 beyond the edge of column 0
    // and goes 30 to the right, so both get 70 + 30 = 100. The button stays down until the label
    // has been read.
    h.drag({40 + 72, 9}, {40 + 102, 9}, 3);
    EXPECT_TRUE(sheet.shows(u"Column: 100\nSheet: 100"_s));
    h.save(u"design-resize"_s);
    h.release();
    sheet.settle();
    const Sent resize = sheet.last(u"ResizeViewsheetEvent"_s);
    EXPECT_TRUE(says(resize, {{"type", "GRID_COLUMN_RESIZE"}, {"length", 100}, {"__ID__", kSheet}}));
    EXPECT_EQ(resize.xml.children.back().texts(), (QStringList{u"2"_s, u"0"_s}));

    // The lower edge of row 1 is dragged 35 up, which is more than its 18, and the height stops at
    // 0.
    h.drag({20, 18 + 36}, {20, 19}, 3);
    h.release();
    sheet.settle();
    EXPECT_TRUE(says(sheet.last(u"ResizeViewsheetEvent"_s), {{"type", "GRID_ROW_RESIZE"}, {"length", 0}}));
}

TEST_F(DesignGridTest, ATapSelectsACellAndADoubleTapBeginsAText)
{
    click(40 + 220, 18 + 150);
    EXPECT_EQ(sheet.pane().getSelectedPosition(), Position(3, 8));
    click(40 + 220, 18 + 150);
    h.type(u"A text that is longer than one column"_s);
    h.key(platform::key::enter);
    sheet.settle();
    const Sent typed = sheet.last(u"NewTextEvent"_s);
    EXPECT_TRUE(says(typed, {{"data", "A text that is longer than one column"}, {"x", 3}, {"y", 8}}));
    EXPECT_GE(typed.text("span").toInt(), 3);
}

TEST_F(DesignGridTest, ARubberBandSelectsAndArrowsMove)
{
    // The band covers 70 to 130 by 70 to 150 on the stage, and A stands at 110 to 180 by 54 to 90:
    // touching a view is enough to select it.
    h.drag({70, 150}, {130, 70}, 3);
    h.release();
    sheet.settle();
    ASSERT_EQ(sheet.pane().getSelectedViews().size(), 1u);
    h.save(u"design-selected"_s);

    sheet.pane().getGrid()->setFocus();
    h.key(platform::key::right, {.ctrl = true});
    sheet.settle();
    EXPECT_TRUE(
        says(sheet.last(u"MoveVSAssemblyEvent"_s), {{"name", "A"}, {"x", 1}, {"y", 0}, {"pixel", true}}));

    click(600, 300);
    EXPECT_TRUE(sheet.pane().getSelectedViews().empty());
}

TEST_F(DesignGridTest, ScrollsFromItsEdges)
{
    int scrolled = 0;
    sheet.pane().listen(u"ScrollPane", Handler(&sheet.pane(), u"count", [&] { ++scrolled; }));
    EXPECT_FALSE(sheet.shows(u"AA"_s));
    // Column AA has index 26 and begins at 26 * 70 = 1820, which is outside the view until it is
    // scrolled by 1400.
    view().setHorizontalScrollPosition(1400);
    sheet.settle();
    EXPECT_TRUE(sheet.shows(u"AA"_s));
    view().setVerticalScrollPosition(1e9);
    EXPECT_EQ(view().verticalScrollPosition(), view().maxScrollPosition().y);
    EXPECT_EQ(scrolled, 1);

    // A press in the band at the left edge scrolls at once, and again every 200 ms.
    h.press(45, 200);
    h.step(450);
    h.release();
    EXPECT_EQ(view().horizontalScrollPosition(), 1400 - 3 * 70);

    // A pointer that was pressed elsewhere scrolls, too, once it is near an edge.
    h.drag({400, 200}, {770, 200}, 2);
    h.step(850);
    h.release();
    EXPECT_EQ(view().horizontalScrollPosition(), 1400 - 3 * 70 + 2 * 20);
}

TEST_F(DesignGridTest, ZoomsInFifths)
{
    const auto in = make<fl::VSZoomAction>(sheet.pane().getGrid(), true);
    const auto out = make<fl::VSZoomAction>(sheet.pane().getGrid(), false);
    int steps = 0;
    for (; in->isEnabled(); ++steps)
        in->actionPerformed();
    EXPECT_EQ(steps, 5);
    // Nothing asks isEnabled() here, so a call at the lower end must change nothing. The scale is
    // compared exactly, and a sum of fifths that collects rounding errors would fail.
    for (int i = 0; i < 12; ++i)
        out->actionPerformed();
    EXPECT_EQ(sheet.pane().getGrid()->scaleX(), 0.2);
    EXPECT_FALSE(out->isEnabled());
}

TEST(GridDropTest, TakesWhatCanStandOnASheet)
{
    class Target : public fl::AbstractGridPane
    {
    public:
        // Keeps what the pane has accepted, so an empty list after a drop means that the payload
        // was refused.
        void dropTreeEntries(const std::vector<Ref<AssetEntry>>& entries, platform::DragEvent&) override
        {
            dropped = entries;
        }
        std::vector<Ref<AssetEntry>> dropped;
    };
    ScriptedSheet sheet;
    const auto pane = make<Target>();
    pane->setType(fl::AbstractGridPane::VSMODE);
    pane->setEntry(make<AssetEntry>(1, AssetEntry::VIEWSHEET, u"Self"));
    pane->setExplicitSize(600, 400);
    sheet.harness.show(pane, 100, 100);

    const auto drop = [&](const Ref<fl::Transferable>& payload) {
        pane->dropped.clear();
        sheet.harness.press(20, 20);
        platform::DragManager::start(*sheet.navigator, recordOf({{fl::Transferable::FORMAT, payload}}), {});
        sheet.harness.moveTo(300, 300);
        sheet.harness.moveTo(310, 300);
        sheet.harness.release();
        sheet.step(500);
        return !pane->dropped.empty();
    };
    const auto entries = [](int type, const Text& key = u"", const Text& value = {}) {
        const auto entry = make<AssetEntry>(1, type, u"Other");
        entry->setObjProperty(key, value);
        return make<fl::AssetTransferable>(listOf<Ref<AssetEntry>>({entry}));
    };
    EXPECT_TRUE(drop(entries(AssetEntry::TABLE)));
    EXPECT_FALSE(drop(entries(AssetEntry::TABLE, u"CUBE_TABLE", u"true")));
    EXPECT_FALSE(drop(entries(AssetEntry::FOLDER)));
    EXPECT_TRUE(drop(entries(AssetEntry::FOLDER, u"DIMENSION_FOLDER", u"true")));
    EXPECT_FALSE(drop(entries(AssetEntry::COLUMN, u"refType", u"6")));

    ASSERT_TRUE(drop(
        make<fl::DefaultDataColumnTransferable>(fl::DataColumn(u"T", make<fl::AttributeRef>(Text(), u"A")))));
    EXPECT_EQ(pane->dropped[0]->getPath(), u"T^null^A");
    EXPECT_EQ(pane->dropped[0]->getObjProperty(u"caption"), u"A");

    // A sheet cannot be dropped on itself, which shows by the entry that the pane was given above.
    EXPECT_FALSE(drop(make<fl::AssetTransferable>(listOf<Ref<AssetEntry>>({pane->getEntry()}))));
    EXPECT_TRUE(sheet.shows(u"MessageDialog"_s));
}

}  // namespace mobile
