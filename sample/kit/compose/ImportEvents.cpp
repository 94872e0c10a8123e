#include "sample/kit/compose/Editing.h"
#include "sample/kit/files/Import.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The format that fits all filled cells of a column. A number can't keep more than 15 digits, nor be as large
// as 1e309, so those that are longer or larger are texts.
QString formatOf(const QList<QStringList>& rows, qsizetype column)
{
    static const QRegularExpression number(u"^(-?(0|[1-9]\\d{0,14})(\\.\\d+)?([eE][-+]?\\d+)?%?)?$"_s);
    static const QRegularExpression date(u"^(\\d{4}-\\d\\d-\\d\\d)?$"_s);
    const auto areAll = [&](const QRegularExpression& form) {
        return std::ranges::all_of(rows, [&](const QStringList& row) {
            return form.match(row[column]).hasMatch() && std::isfinite(row[column].toDouble());
        });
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
    for (const Column& column : std::as_const(table.columns)) {
        for (QStringList& row : rows) {
            if (QString& cell = row[column.key]; column.format == u"number" && cell.endsWith(u'%'))
                cell = QVariant(cell.chopped(1).toDouble() / 100).toString();
        }
    }
    table.typed = rows;
}

}  // namespace

Handlers importHandlers()
{
    return {{u"ImportCSVOver"_s, editing<import>}};
}

}  // namespace sample
