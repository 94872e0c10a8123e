#pragma once

#include "sample/kit/sheet/Field.h"

namespace sample {

class Database;

// A table on which worksheets and viewsheets can be based.
struct Source
{
    // The name that authors see.
    QString name;
    // The name in the database.
    QString table;
    Fields fields;
};

// The fields of a table. Their formats are the types that are declared in the table's file. The result is
// empty when there is no such table.
Fields fieldsOf(Database& data, const QString& table);

}  // namespace sample
