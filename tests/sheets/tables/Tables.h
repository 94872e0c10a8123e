#pragma once

#include "fl/gui/vs/object/table/BaseTable.h"
#include "fl/gui/vs/object/table/cell/TableCell.h"
#include "sample/kit/objects/Block.h"
#include "tests/sheets/support/ScriptedSheet.h"

// What the tests of tables share: touching them, and tables that a scripted server fills.
namespace tables {

using namespace mobile;
using namespace mobile::script;
using namespace Qt::StringLiterals;
using fl::BaseTable;
using fl::CellPlace;
using fl::TableCell;
using platform::Harness;
using testing::IsEmpty;

// The table itself, or the grid of a crosstab.
BaseTable& gridOf(fl::VSObject& view);
// Throws when the cell is out of sight.
TableCell& cellAt(const BaseTable& table, CellPlace place);
// The texts in sight of one row, or of one column from its top.
QStringList rowTexts(const BaseTable& table, int row);
QStringList columnTexts(const BaseTable& table, int col);

// The same as one text: "A1|B1".
std::string rowText(const BaseTable& table, int row);
std::string columnText(const BaseTable& table, int col);

// The actions on the toolbar, and a tap on one of them.
std::string offered(const BaseTable& table);
void tapAction(Harness& harness, const QString& label);
// The event's values under these keys, in that form too.
std::string valuesOf(const Sent& event, std::initializer_list<const char*> keys);
// Swipes from the middle of the table.
void swipe(Harness& harness, const BaseTable& table, platform::Point way);

// A table with columns "A", "B" ... of 70 pixels, and rows of 18; the title takes one.
Element tableInfo(const Word& kind, int columns, const platform::Rect& cells = {0, 0, 4, 12},
                  const Word& name = "T");
// A form whose columns have these options: "Text", "Boolean" ...
Element formInfo(const std::vector<Element>& options, const Word& kind = "Table");
Element option(const Word& kind);
// Row 0 shows the names; the others "A1", "B1", "A2" ...
sample::Block blockOf(int columns, int start, int rows);
Element load(const sample::Block& block, bool completed = true, const Word& name = "T");
Element count(int rows, bool completed = true);
// Answers each request for rows of a table that has so many, the header included.
void serveRows(ScriptedSheet& sheet, int columns, int rows);

}  // namespace tables
