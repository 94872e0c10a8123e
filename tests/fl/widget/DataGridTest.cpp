/*
 * Shows a grid of three records between two buttons and checks how its columns share the width and
 * how an edit starts, moves on and ends. Keys, taps and the wheel go through the harness, and
 * edited() gives the outcome as one string that is empty when no cell is edited. The tests read
 * finished edits back from the same list of records that the grid was given.
 */
#include "fl/widget/list/DataGrid2.h"
#include "platform/control/button/Button.h"
#include "platform/control/input/EditEvent.h"
#include "platform/control/input/InPlaceEditor.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;

namespace on = platform::on;
namespace key = platform::key;

namespace {

using Cell = platform::DataGrid::Cell;

class DataGridTest : public testing::Test
{
protected:
    DataGridTest()
    {
        items = make<ValueList>();
        for (const int price : {10, 20, 30})
            items->add(recordOf({{u"name", u"Item " + platform::numberText(price)}, {u"price", price}}));
        // Name cannot be edited and Id is hidden, so edits take place in columns 2 and 3. A hidden
        // column still counts in the index.
        grid->setColumns({{.header = u"Name", .field = u"name", .width = 80, .isEditable = false},
                          {.header = u"Id", .field = u"id", .isVisible = false},
                          {.header = u"Price", .field = u"price"},
                          {.header = u"Note", .field = u"note"}});
        grid->setItems(items);
        grid->setExplicitSize(280, 80);
        harness.show(before);
        harness.show(grid, 0, 100);
        harness.show(after, 0, 300);
    }
    // The edited cell as "row,column".
    std::string edited() const
    {
        const std::optional<Cell> cell = grid->editedCell();
        return cell ? std::to_string(cell->rowIndex) + "," + std::to_string(cell->columnIndex) : "";
    }

    platform::Harness harness;
    const Ref<platform::Button> before = make<platform::Button>(u"Before");
    const Ref<platform::Button> after = make<platform::Button>(u"After");
    const Ref<DataGrid2> grid = make<DataGrid2>();
    Ref<ValueList> items;
};

}  // namespace

TEST_F(DataGridTest, ColumnsShareTheRoomThatOthersLeave)
{
    // Name keeps its 80 and the hidden Id gets nothing, hence 80 twice. The remaining 200 is split
    // evenly between Price and Note.
    EXPECT_EQ(grid->edges(), (std::vector<double>{0, 80, 80, 180, 280}));
    EXPECT_EQ(harness.find(QStringLiteral("20"))->localToStage({}).x, 80);
    EXPECT_EQ(grid->rows().y(), grid->styleNumber(u"headerHeight"));
    grid->setShowsHeaders(false);
    harness.settle();
    EXPECT_EQ(grid->rows().y(), 0);
    EXPECT_FALSE(harness.find(QStringLiteral("Price")));
}

TEST_F(DataGridTest, TabLeadsIntoTheFirstCellAndThroughAll)
{
    before->setFocus();
    harness.key(key::tab);
    EXPECT_EQ(edited(), "0,2");
    harness.type(QStringLiteral("11"));
    harness.key(key::tab);
    EXPECT_EQ(edited(), "0,3");
    // The record now holds the text that was typed, not a number as before.
    EXPECT_EQ(items->at(0).record()->get(u"price"), Value(u"11"));
    harness.key(key::tab);
    // Tab had gone on to the next row, and Shift+Tab returns to the end of row 0.
    harness.key(key::tab, {.shift = true});
    EXPECT_EQ(edited(), "0,3");

    after->setFocus();
    EXPECT_EQ(edited(), "");
    // Coming from behind, the edit starts in the last cell, and Tab leads out of the grid from
    // there.
    harness.key(key::tab, {.shift = true});
    EXPECT_EQ(edited(), "2,3");
    harness.key(key::tab);
    EXPECT_EQ(edited(), "");

    // No edit starts with a touch, nor where nothing can be edited.
    harness.tap(20, 130);
    EXPECT_EQ(edited(), "");
    grid->setColumns({{.field = u"name", .isEditable = false}});
    before->setFocus();
    harness.key(key::tab);
    EXPECT_EQ(edited(), "");
}

TEST_F(DataGridTest, ATapOnTheSelectedRowEditsItsCell)
{
    // The first tap just selects the row, though it hits a cell that can be edited. The second
    // hits Name, which cannot. The third finds the row selected and opens the price.
    harness.tap(100, 150);
    EXPECT_EQ(edited(), "");
    harness.tap(20, 150);
    EXPECT_EQ(edited(), "");
    harness.tap(100, 150);
    EXPECT_EQ(edited(), "1,2");
    EXPECT_EQ(grid->editor().text(), u"20");
    harness.type(QStringLiteral("25"));
    harness.key(key::escape);
    // Escape drops the 25, and the record keeps its number 20.
    EXPECT_EQ(items->at(1).record()->get(u"price"), Value(20));
}

TEST_F(DataGridTest, AWheelEndsTheEdit)
{
    before->setFocus();
    harness.key(key::tab);
    harness.type(QStringLiteral("12"));
    harness.wheel(100, 130, -3);
    EXPECT_EQ(edited(), "");
    // Unlike Escape, the wheel stores what was typed before it ends the edit.
    EXPECT_EQ(items->at(0).record()->get(u"price"), Value(u"12"));
    EXPECT_TRUE(grid->hasFocus());
    // Only the focus has moved: Shift+Tab edits the last cell again.
    after->setFocus();
    harness.key(key::tab, {.shift = true});
    EXPECT_EQ(edited(), "2,3");
}
