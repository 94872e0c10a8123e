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
// The data of a cell, as the client counts it: only a plain table has its header above row 0.
Point pointAt(const Sheet& sheet, const Object& table, int row, int column);

// Takes the widths of the columns, and a crosstab's order, from the info that a client sends.
void applyTableInfo(Object& table, const Element& info);
void sortTable(const Sheet& sheet, Object& table, const QString& column);

Element dimensionRefOf(const Field& field);
Element measureRefOf(const Field& field);

}  // namespace sample
