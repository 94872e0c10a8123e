#pragma once

#include "sample/kit/compose/Worksheet.h"

namespace sample {

// What a computed column is made of: names of columns, numbers, + - * / and brackets, year(...) and
// floor(...). In SQL the columns go by their ids, so that a new name changes nothing. Throws for anything
// else.
QString formulaOf(const Table& table, const QString& typed);
QString typedOf(const Table& table, const QString& formula);

}  // namespace sample
