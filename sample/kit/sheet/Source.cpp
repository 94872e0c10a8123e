#include "sample/kit/sheet/Source.h"

#include "sample/kit/store/Database.h"

using namespace Qt::StringLiterals;

namespace sample {

Fields fieldsOf(Database& data, const QString& table)
{
    // Others are named as formats are.
    static const QHash<QString, QString> numbers = {
        {u"int"_s, u"integer"_s},    {u"bigint"_s, u"integer"_s},         {u"smallint"_s, u"integer"_s},
        {u"real"_s, u"number"_s},    {u"float"_s, u"number"_s},           {u"double"_s, u"number"_s},
        {u"numeric"_s, u"number"_s}, {u"double precision"_s, u"number"_s}};
    Fields fields;
    for (const QVariantList& column :
         data.run({u"SELECT name, lower(type) FROM pragma_table_info(?)"_s, {table}})) {
        const QString declared = column[1].toString(), type = declared.section(u'(', 0, 0).trimmed();
        // The format of that name has one decimal, but this type has as many as it says.
        const bool hasDecimals = type == u"decimal" && declared.contains(u'(');
        fields << Field{column[0].toString(), quoted(column[0].toString()),
                        hasDecimals ? u"number"_s : numbers.value(type, type)};
    }
    return fields;
}

}  // namespace sample
