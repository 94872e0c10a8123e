#pragma once

#include "sample/kit/objects/Block.h"
#include "sample/kit/objects/Infos.h"
#include "sample/kit/sheet/Listing.h"

namespace sample {

constexpr int kBlockRows = 100;

// Describes a plain table, a form or an embedded table.
void describeTable(Info& info);
void describeCrosstab(Info& info);
void describeFreehand(Info& info);

// Some rows of a table of any kind.
Block blockOf(const Sheet& sheet, const Object& table, qsizetype start, qsizetype count = kBlockRows);
// Whether the header is above row 0 for the client, as in a plain table.
bool hasHeaderAbove(const Object& table);
// The data of a cell, which is given by the client's numbers.
Point pointAt(const Sheet& sheet, const Object& table, int row, int column);

// Reads the column widths, and the sorting of a crosstab, from an info of the client.
void applyTableInfo(Object& table, const Element& info);
// Puts the columns of a plain table into the order that they have there. Throws for other tables.
void moveColumns(Sheet& sheet, Object& table, const Element& info);
void sortTable(const Sheet& sheet, Object& table, const QString& column);

}  // namespace sample
