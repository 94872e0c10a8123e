/*
 * Replaces the content of one worksheet table with the rows of an uploaded file. The cells are
 * read, each column is judged to hold numbers, dates or texts, and the converted cells are written
 * over the read ones. If other tables are made of this one, its former columns come back and
 * takeRows fits the file into them. The handler runs inside editing, so a Fault thrown after the
 * table has been changed takes the change back.
 */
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
        // Each cell is judged alone, so 1.5 and 1,5 in one column both become 1.5. But 1,234 isn't
        // clear by itself, and then the whole column isn't taken as numbers.
        const auto number = numbersIn({cell}, haveDecimalCommas({cell}));
        if (!number)
            return {};
        numbers << *number;
    }
    return numbers;
}

// Other tables go on with the columns of one that they are made of, so a new file for it needs the same ones.
// What it holds as texts is given by column.
void takeRows(Table& table, const Table& file, const QList<QStringList>& texts)
{
    QStringList names;
    QList<QStringList> rows(file.typed.size());
    bool fits = table.kind == Table::Embedded;
    for (const Column& column : std::as_const(table.columns)) {
        if (column.isComputed)
            continue;
        names << column.name;
        const auto same = std::ranges::find(file.columns, column.name, &Column::name);
        // A column that the file lacks gives an empty list here. That makes fits false before same
        // is read, which points to no column then.
        const QStringList cells = same == file.columns.end() ? QStringList() : texts[same->key];
        // A text column takes the cells as they were written, so 12% stays 12%, although the
        // file's own column has it as 0.12.
        const bool isText = column.format == u"text" || cells.count(u""_s) == cells.size();
        fits = fits && !cells.isEmpty() && (isText || same->format == column.format);
        for (qsizetype row = 0; fits && row < rows.size(); ++row) {
            // The kept keys may leave gaps, for example at computed columns, so a row is widened
            // up to the key with empty texts.
            rows[row].resize(std::max<qsizetype>(rows[row].size(), column.key + 1), u""_s);
            rows[row][column.key] = isText ? cells[row] : file.typed[row][same->key];
        }
    }
    // Comparing the counts finds columns that the file has beyond those of the table.
    if (!fits || names.size() != file.columns.size())
        throw Fault{u"Another table is made of %1, so a file for it needs the same columns: %2."_s.arg(
            table.name, names.join(u", "_s))};
    table.typed = rows;
}

void import(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("tableName"));
    // The table is changed in place below, but takeRows needs its former columns.
    const Table before = table;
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
        // One clear column decides for the others: with 1,5 in one, 1.234 in another means 1234.
        haveCommas = haveCommas || (!numeric.contains(column) && haveDecimalCommas(columns.back()));
    }
    for (const QStringList& cells : std::as_const(columns)) {
        // A column that is still empty takes any texts.
        const bool isEmpty = cells.count(u""_s) == cells.size();
        // One column is added per turn, so their number so far is the index of this one.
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
    checkIsNotRotated(sheet.tables, table);
    if (isUsed(sheet.tables, table)) {
        // The list of columns still has the cells as written, since only rows has been
        // overwritten.
        const Table file = std::exchange(table, before);
        takeRows(table, file, columns);
    }
}

}  // namespace

Handlers importHandlers()
{
    return {{u"ImportCSVOver"_s, editing<import>}};
}

}  // namespace sample
