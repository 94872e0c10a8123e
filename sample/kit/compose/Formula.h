#pragma once

#include "sample/kit/compose/Worksheet.h"
#include "sample/kit/store/Database.h"

namespace sample {

// The formula of a computed column. It may contain names of columns, numbers, + - * /, brackets, year(...)
// and floor(...). It is stored with the ids of the columns, so that renaming one doesn't change it.

// Reads a formula as it is typed. Throws when it contains anything else.
QString formulaOf(const Table& table, const QString& typed);
QString typedOf(const Table& table, const QString& formula);
// The formula in SQL, with its numbers as bound values. Throws when a column is computed from itself.
Query valueOf(const QList<Column>& columns, const QString& formula);

}  // namespace sample
