#include "sample/kit/sheet/Source.h"

#include "sample/kit/store/Database.h"

using namespace Qt::StringLiterals;

namespace sample {

Fields fieldsOf(Database& data, const QString& table)
{
    Fields fields;
    for (const QVariantList& column :
         data.run({u"SELECT name, lower(type) FROM pragma_table_info(?)"_s, {table}}))
        fields << Field{column[0].toString(), quoted(column[0].toString()), column[1].toString()};
    return fields;
}

}  // namespace sample
