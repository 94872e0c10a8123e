#pragma once

#include "sample/kit/sheet/Field.h"

namespace sample {

class Database;

// A table that worksheets and viewsheets can be built on.
struct Source
{
    // As authors see it.
    QString name;
    // In the database.
    QString table;
    Fields fields;
};

// The types that the table's file declares are the formats of the fields. None for what is no table.
Fields fieldsOf(Database& data, const QString& table);

}  // namespace sample
