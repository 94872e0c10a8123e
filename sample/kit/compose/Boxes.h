#pragma once

#include "sample/kit/compose/Worksheet.h"
#include "sample/kit/wire/Answer.h"

namespace sample {

// The commands that bring a client's worksheet up to date.

Element entryOf(const Worksheet& sheet);
// Opens it, still without its boxes.
void showGrid(Answer& answer, const Worksheet& sheet);
// The boxes that differ from what the client has, the one of that name in any case, and the undo points.
void showBoxes(Answer& answer, Database& data, Worksheet& sheet, const QString& name = {});
// Rows count from 1.
void showRows(Answer& answer, Database& data, const Worksheet& sheet, const Table& table, int start = 1);
void showRowCount(Answer& answer, Database& data, const Worksheet& sheet, const Table& table);
void showTableTree(Answer& answer, const Tables& tables);

}  // namespace sample
