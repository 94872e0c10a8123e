#include "sample/kit/compose/Editing.h"
#include "sample/kit/compose/Reading.h"
#include "sample/kit/files/Import.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

QStringList columnOf(const QList<QStringList>& rows, qsizetype column)
{
    QStringList cells;
    for (const QStringList& row : rows)
        cells << row[column];
    return cells;
}

// Numbers of a workbook, which have a point, and texts, which may have a comma.
std::optional<QStringList> numbersAmong(const QStringList& cells)
{
    QStringList numbers;
    for (const QString& cell : cells) {
        const auto number = numbersIn({cell}, haveDecimalCommas({cell}));
        if (!number)
            return {};
        numbers << *number;
    }
    return numbers;
}

void import(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("tableName"));
    if (isUsed(sheet.tables, table))
        throw Fault{u"Another table is made of %1."_s.arg(table.name)};
    QSet<qsizetype> numeric;
    QList<QStringList> rows = cellsOf(sheet.upload, &numeric);
    const QStringList names = x.event.object("CSVInfo").attribute(u"firstRowAsHeader") == u"true"
                                  ? rows.takeFirst()
                                  : QStringList();
    if (rows.isEmpty())
        throw Fault{u"This file has names, but no rows."_s};

    table.kind = Table::Embedded;
    table.columns.clear();
    QList<QStringList> columns;
    // All numbers that are written as texts are written alike.
    bool haveCommas = false;
    for (qsizetype column = 0; column < rows.front().size(); ++column) {
        columns << columnOf(rows, column);
        haveCommas = haveCommas || (!numeric.contains(column) && haveDecimalCommas(columns.back()));
    }
    for (const QStringList& cells : std::as_const(columns)) {
        // A column that is still empty takes any texts.
        const bool isEmpty = cells.count(u""_s) == cells.size();
        const auto numbers = isEmpty                                  ? std::nullopt
                             : numeric.contains(table.columns.size()) ? numbersAmong(cells)
                                                                      : numbersIn(cells, haveCommas),
                   dates = isEmpty || numbers ? std::nullopt : datesIn(cells);
        table.addColumn(names.value(table.columns.size()),
                        numbers ? u"number"_s
                        : dates ? u"date"_s
                                : u"text"_s,
                        {});
        const QStringList stored = numbers.value_or(dates.value_or(cells));
        for (qsizetype row = 0; row < rows.size(); ++row)
            rows[row][table.columns.back().key] = stored[row];
    }
    table.typed = rows;
}

}  // namespace

Handlers importHandlers()
{
    return {{u"ImportCSVOver"_s, editing<import>}};
}

}  // namespace sample
