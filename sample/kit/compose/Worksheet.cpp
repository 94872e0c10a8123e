/*
 * Keeps the tables of a worksheet as plain values that refer to each other by name, and finds,
 * names, places and removes them. A lookup by name throws a Fault when nothing fits, so callers
 * need no check for null. Undo works on whole copies of the table list: after a change, remember()
 * adds the present list to the history, and step() copies an earlier or later one back over it.
 */
#include "sample/kit/compose/Worksheet.h"

#include "sample/kit/wire/Fault.h"

#include <QRect>
#include <QRegularExpression>

#include <atomic>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

constexpr qsizetype kLongestName = 100;

QRect cellsOf(const Table& table)
{
    return {table.cell, QSize(table.width(), table.height)};
}

}  // namespace

int nextSerial()
{
    // Atomic, so that two threads never draw the same number. Copies of a table or column keep the
    // serial of their model.
    static std::atomic<int> last = 0;
    return ++last;
}

qsizetype Table::indexOf(const QString& column) const
{
    const auto found = std::ranges::find(columns, column, &Column::name);
    if (found == columns.end())
        throw Fault{u"%1 has no column \"%2\"."_s.arg(name, column)};
    return found - columns.begin();
}

QList<Column> Table::shownColumns() const
{
    QList<Column> shown = columns;
    shown.removeIf([](const Column& column) { return column.isHidden; });
    return shown;
}

// Hidden columns count too, as the box of the table has them.
int Table::width() const
{
    int width = 0;
    for (const Column& column : columns)
        width += column.width;
    return width;
}

void Table::addColumn(const QString& text, const QString& format, const QList<Origin>& origins)
{
    // The text may come from a cell or a file. In a field's line a bar ends the name, and SQL follows.
    static const QRegularExpression unfit(u"^\\.|[/|^]"_s);
    // The text is cut last, so that characters and spaces that go anyway don't use up the length:
    // ".a/b" becomes "ab".
    const QString fit = QString(text).remove(unfit).simplified().left(kLongestName);
    const QString wanted = fit.isEmpty() ? u"Column%1"_s.arg(columns.size() + 1) : fit;
    // Case is ignored here, so "total" is taken once there is a "Total", and becomes "total2".
    const auto isTaken = [&](const QString& name) {
        return std::ranges::any_of(columns, [&](const Column& column) {
            return column.name.compare(name, Qt::CaseInsensitive) == 0;
        });
    };
    Column column{wanted, format, 0, origins};
    for (int number = 2; isTaken(column.name); ++number)
        column.name = wanted + QString::number(number);
    // One above the highest key, not the number of columns: when only the keys 0 and 2 are left,
    // the count would give 2 again, while this gives 3.
    for (const Column& other : std::as_const(columns))
        column.key = std::max(column.key, other.key + 1);
    columns << column;
}

void Table::rename(const QHash<QString, QString>& names)
{
    // A name that isn't in the map stays as it is. Each name is looked up just once, so a map can
    // even swap two names.
    const auto take = [&](QString& old) { old = names.value(old, old); };
    take(name);
    for (QString& part : parts)
        take(part);
    for (Column& column : columns) {
        for (Origin& origin : column.origins)
            take(origin.table);
    }
    for (Link& link : links) {
        take(link.left.table);
        take(link.right.table);
    }
}

const Table& tableOf(const Tables& tables, const QString& name)
{
    const auto found = std::ranges::find(tables, name, &Table::name);
    if (found == tables.end())
        throw Fault{u"The worksheet has no table \"%1\"."_s.arg(name)};
    return *found;
}

bool isUsed(const Tables& tables, const Table& table)
{
    return std::ranges::any_of(tables, [&](const Table& other) { return other.parts.contains(table.name); });
}

// Goes up from the table to those made of it, and on from there. If A is part of a join J and J is
// rotated into R, a check of A throws with the names of J and R.
void checkIsNotRotated(const Tables& tables, const Table& table)
{
    for (const Table& other : tables) {
        if (!other.parts.contains(table.name))
            continue;
        if (other.kind == Table::Rotated)
            throw Fault{u"The rows of %1 are the columns of %2, so they stay where they are."_s.arg(
                table.name, other.name)};
        checkIsNotRotated(tables, other);
    }
}

Tables withParts(const Tables& tables, const QStringList& names)
{
    Tables all;
    for (const QString& name : names) {
        const Table& table = tableOf(tables, name);
        const Tables needed = withParts(tables, table.parts);
        for (const Table& each : needed + Tables{table}) {
            // A part that two tables share is added once, at its first place, which is still ahead
            // of both. For a join J of A and B the result is A, B, J.
            if (!all.contains(each))
                all << each;
        }
    }
    return all;
}

QString Worksheet::freeName(const QString& name) const
{
    QString free = name;
    for (int number = 2; std::ranges::count(tables, free, &Table::name) > 0; ++number)
        free = name + QString::number(number);
    return free;
}

void Worksheet::remove(const QStringList& names)
{
    // Taken out before the check, so that a table can go together with those made of it. Only the
    // tables that stay can object, and by then the list is already shorter.
    tables.removeIf([&](const Table& table) { return names.contains(table.name); });
    for (const Table& table : std::as_const(tables)) {
        for (const QString& part : table.parts) {
            if (names.contains(part))
                throw Fault{u"%1 can't be removed: %2 is made of it."_s.arg(part, table.name)};
        }
    }
}

void Worksheet::place(Table table)
{
    const auto standsInTheWay = [&](const Table& other) { return cellsOf(other).intersects(cellsOf(table)); };
    // Searches again after each move, because the new cell may lie on another box. The cell only
    // moves down, so this ends. The bottom is the last row of a box: one in rows 1 to 8 sends the
    // table to row 11, with two rows left free.
    for (auto other = std::ranges::find_if(tables, standsInTheWay); other != tables.end();
         other = std::ranges::find_if(tables, standsInTheWay))
        table.cell.setY(cellsOf(*other).bottom() + 3);
    tables << table;
}

void Worksheet::remember()
{
    if (tables == history[point])
        return;
    if (savedPoint > point)
        savedPoint = -1;
    // Drops the states that could be redone. With five states and point 1, the first two stay, the
    // new one becomes the third and point is 2.
    history.resize(++point);
    history << tables;
}

void Worksheet::step(int steps)
{
    point = std::clamp<qsizetype>(point + steps, 0, history.size() - 1);
    tables = history[point];
}

}  // namespace sample
