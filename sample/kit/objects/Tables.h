#pragma once

#include "sample/kit/objects/Block.h"
#include "sample/kit/objects/Infos.h"
#include "sample/kit/sheet/Listing.h"

namespace sample {

constexpr int kBlockRows = 100;

// A plain table, a form or an embedded table.
void describeTable(Info& info);
void describeCrosstab(Info& info);
void describeFreehand(Info& info);

// Of any of them.
Block blockOf(const Sheet& sheet, const Object& table, qsizetype start, qsizetype count = kBlockRows);
// A plain table has its header above row 0, as the client counts.
bool hasHeaderAbove(const Object& table);
// The data of a cell, as the client counts it.
Point pointAt(const Sheet& sheet, const Object& table, int row, int column);

// Takes the widths of the columns, and a crosstab's order, from the info that a client sends.
void applyTableInfo(Object& table, const Element& info);
void sortTable(const Sheet& sheet, Object& table, const QString& column);

}  // namespace sample
