#pragma once

#include "sample/kit/compose/BoxRows.h"
#include "sample/kit/compose/Worksheet.h"

namespace sample {

// The permissions for every worksheet. They keep users from writing their own SQL.
constexpr char kNoQueries[] = "PhysicalTable;";

// The commands that bring a client's worksheet up to date.

Element entryOf(const Worksheet& sheet);
// A column as the client refers to it: by its name, or by how it is computed.
Element refOf(const Table& table, const Column& column);
// Opens a worksheet, still without its boxes. With `asksForFile`, the client begins with an upload.
void showGrid(Answer& answer, const Worksheet& sheet, bool asksForFile);
// Asks the client for a file with the rows of a table.
void askForFile(Answer& answer, const Worksheet& sheet, const QString& name);
// Sends the boxes that differ from what the client has, and the undo points. The box with the given name is
// sent in any case.
void showBoxes(Answer& answer, Worksheet& sheet, const QString& name = {});
BoxRows rowsOf(const Worksheet& sheet, const QString& name);
// Makes the client open the editor of a join.
void offerJoin(Answer& answer, const Worksheet& sheet, const QString& name);
void showTableTree(Answer& answer, const Tables& tables);

}  // namespace sample
