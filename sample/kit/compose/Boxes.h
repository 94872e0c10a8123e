#pragma once

#include "sample/kit/compose/BoxRows.h"
#include "sample/kit/compose/Worksheet.h"

namespace sample {

// The permission of every worksheet: nobody may write SQL of their own here.
constexpr char kNoQueries[] = "PhysicalTable;";

// The commands that bring a client's worksheet up to date.

Element entryOf(const Worksheet& sheet);
// Opens it, still without its boxes.
void showGrid(Answer& answer, const Worksheet& sheet);
// The boxes that differ from what the client has, the one of that name in any case, and the undo points.
void showBoxes(Answer& answer, Worksheet& sheet, const QString& name = {});
BoxRows rowsOf(const Worksheet& sheet, const QString& name);
void showTableTree(Answer& answer, const Tables& tables);

}  // namespace sample
