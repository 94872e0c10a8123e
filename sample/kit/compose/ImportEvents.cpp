#include "sample/kit/compose/Editing.h"
#include "sample/kit/compose/TableQuery.h"
#include "sample/kit/files/Import.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// Tables with more rows can't be edited by hand.
constexpr qsizetype kMostTypedRows = 1000;

// The format that fits all filled cells of a column.
QString formatOf(const QList<QStringList>& rows, qsizetype column)
{
    static const QRegularExpression number(u"^(-?(0|[1-9]\\d*)(\\.\\d+)?([eE][-+]?\\d+)?)?$"_s);
    static const QRegularExpression date(u"^(\\d{4}-\\d\\d-\\d\\d)?$"_s);
    const auto areAll = [&](const QRegularExpression& form) {
        return std::ranges::all_of(
            rows, [&](const QStringList& row) { return form.match(row[column]).hasMatch(); });
    };
    return areAll(number) ? u"number"_s : areAll(date) ? u"date"_s : u"text"_s;
}

void import(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("tableName"));
    if (isUsed(sheet.tables, table))
        throw Fault{u"Another table is made of %1."_s.arg(table.name)};
    QList<QStringList> rows = cellsOf(sheet.upload);
    const QStringList names = x.event.object("CSVInfo").attribute(u"firstRowAsHeader") == u"true"
                                  ? rows.takeFirst()
                                  : QStringList();
    if (rows.isEmpty())
        throw Fault{u"This file has names, but no rows."_s};

    table.kind = Table::Embedded;
    table.columns.clear();
    for (qsizetype column = 0; column < rows.front().size(); ++column)
        table.addColumn(names.value(column), formatOf(rows, column), {});
    table.typed = rows;
    if (rows.size() <= kMostTypedRows)
        return;
    table.source = u"upload%1"_s.arg(++x.store.tablesCopied);
    const Source source = stored(x.store.data, sheet.tables, table, table.source);
    table.kind = Table::Uploaded;
    table.typed.clear();
    for (qsizetype column = 0; column < table.columns.size(); ++column)
        table.columns[column].origins = {{table.source, source.fields[column].sql}};
}

}  // namespace

Handlers importHandlers()
{
    return {{u"ImportCSVOver"_s, editing<import>}};
}

}  // namespace sample
