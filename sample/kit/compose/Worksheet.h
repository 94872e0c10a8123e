#pragma once

#include <QHash>
#include <QPoint>
#include <QStringList>

namespace sample {

// A column of another table, from which a column of this one takes its values. It is named as in that table's
// query.
struct Origin
{
    QString table;
    QString column;

    bool operator==(const Origin&) const = default;
};

// Tells a table or column from all others, also after a renaming and its undo.
int nextSerial();

struct Column
{
    QString name;
    QString format;
    // Identifies the column, and never changes, whatever the author does with it.
    int key = 0;
    // One origin; in a stack, one for each of its tables.
    QList<Origin> origins = {};
    // In columns of the grid.
    int width = 1;
    bool isHidden = false;
    // Whether the column is computed from others of its table. While it has no formula, it is empty.
    bool isComputed = false;
    QString formula = {};
    int serial = nextSerial();

    // The name of the column in SQL, where names typed by authors must not be used.
    QString id() const { return QStringLiteral("c%1").arg(key); }
    bool operator==(const Column&) const = default;
};

// The link between a part of a table and the next one.
struct Link
{
    // The numbers are those of the client.
    enum Operation {
        Inner = 3,
        Left = 7,
        Right = 11,
        Full = 15,
        Merge = 129,
        Cross = 257,
        Union = 1536,
        Intersect = 2560,
        Minus = 4608
    };

    Operation operation = Inner;
    // For a stack: whether equal rows are counted once.
    bool isDistinct = true;
    // For a join: the columns that must be equal.
    Origin left = {};
    Origin right = {};

    bool hasColumns() const { return operation < Merge; }
    bool operator==(const Link&) const = default;
};

// A table on a worksheet, as plain data.
struct Table
{
    enum Kind { Bound, Embedded, Joined, Stacked, Mirror, Rotated };
    // What the box of the table shows: its rows, sample rows that only show its structure, or its parts.
    enum View { Live, Plain, Parts };

    Kind kind = Bound;
    QString name = {};
    QList<Column> columns = {};
    QPoint cell = {};
    // In rows of the grid, including the title and the header.
    int height = 0;
    // For a bound table, the table of the database that it reads. For an embedded one, the rows themselves;
    // their cells are found by the keys of the columns.
    QString source = {};
    QList<QStringList> typed = {};
    // The tables that this one is made of, with a link between each pair of neighbours.
    QStringList parts = {};
    QList<Link> links = {};
    // The key of the sorted column, or -1.
    int sortedBy = -1;
    bool isDescending = false;
    bool isDistinct = false;
    View view = Live;
    // Whether only the title shows, for the table itself and for its parts.
    bool isIconized = false;
    QStringList iconizedParts = {};
    int serial = nextSerial();

    bool operator==(const Table&) const = default;
    // Throws when there is no such column.
    qsizetype indexOf(const QString& column) const;
    QList<Column> shownColumns() const;
    bool showsParts() const { return view == Parts && !isIconized; }
    int width() const;
    // Adds a column with the next key. What can't stand in a name is left out of the text; if the name is
    // taken, it gets a number.
    void addColumn(const QString& text, const QString& format, const QList<Origin>& origins);
    // Renames the table and its parts. The map leads from old names to new ones.
    void rename(const QHash<QString, QString>& names);
};

using Tables = QList<Table>;

// Throws when there is no such table.
const Table& tableOf(const Tables& tables, const QString& name);
bool isUsed(const Tables& tables, const Table& table);
// Throws when the rows of this one are the columns of another table, which is named after them.
void checkIsNotRotated(const Tables& tables, const Table& table);
// The tables of these names and everything that they are made of. Parts come first.
Tables withParts(const Tables& tables, const QStringList& names);

// A worksheet that a user has open.
struct Worksheet
{
    QString id;
    QString path;
    // What this author knows to be saved under its path. Until it is saved for the first time, the path is
    // only a title.
    QByteArray saved = {};
    Tables tables = {};

    // Earlier and later states of the tables. The one at `point` is the present one.
    QList<Tables> history = {tables};
    qsizetype point = 0;
    // The undo point that was saved last; -1 when it can no longer be reached.
    qsizetype savedPoint = 0;
    // The tables as the client knows them.
    Tables sent = {};
    // The file that was uploaded last for one of its tables.
    QByteArray upload = {};

    bool isNamed() const { return !saved.isEmpty(); }
    Table& table(const QString& name) { return tables[&tableOf(tables, name) - tables.constData()]; }
    // The given name, with a number if there already is a table of that name.
    QString freeName(const QString& name) const;
    // Throws when another table is made of one of these.
    void remove(const QStringList& names);
    // Adds a table at its cell, or further down when other boxes are in the way.
    void place(Table table);
    // Adds an undo point if something has changed, which ends redoing.
    void remember();
    // Undoes or redoes a number of steps, as far as there are any.
    void step(int steps);
};

}  // namespace sample
