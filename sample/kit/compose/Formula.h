#pragma once

#include "sample/kit/compose/Worksheet.h"
#include "sample/kit/store/Database.h"

namespace sample {

// What a computed column is made of: names of columns, numbers, + - * / and brackets, year(...) and
// floor(...). It is kept with the ids of the columns, so that a new name changes nothing.

// Throws for anything else.
QString formulaOf(const Table& table, const QString& typed);
QString typedOf(const Table& table, const QString& formula);
// Its numbers are bound.
Query valueOf(const QString& formula);

}  // namespace sample
