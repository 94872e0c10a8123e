#pragma once

#include "sample/kit/compose/BoxRows.h"
#include "sample/kit/compose/Worksheet.h"

namespace sample {

// The permission of every worksheet: nobody may write SQL of their own here.
constexpr char kNoQueries[] = "PhysicalTable;";

// The commands that bring a client's worksheet up to date.

Element entryOf(const Worksheet& sheet);
// As the client names a column, or computes it.
Element refOf(const Table& table, const Column& column);
// Opens it, still without its boxes. With `asksForFile` the client begins with an upload.
void showGrid(Answer& answer, const Worksheet& sheet, bool asksForFile);
// Asks for a file that is to fill the table.
void askForFile(Answer& answer, const Worksheet& sheet, const QString& name);
// The boxes that differ from what the client has, the one of that name in any case, and the undo points.
void showBoxes(Answer& answer, Worksheet& sheet, const QString& name = {});
BoxRows rowsOf(const Worksheet& sheet, const QString& name);
// Has the client edit what joins its tables.
void offerJoin(Answer& answer, const Worksheet& sheet, const QString& name);
void showTableTree(Answer& answer, const Tables& tables);

}  // namespace sample
