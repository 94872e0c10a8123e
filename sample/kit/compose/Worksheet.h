#pragma once

#include <QHash>
#include <QPoint>
#include <QStringList>

namespace sample {

// A column of a table that another one is made of, as that table's query names it.
struct Origin
{
    QString table;
    QString column;

    bool operator==(const Origin&) const = default;
};

struct Column
{
    QString name;
    QString format;
    // Stays, whatever the author does with the column.
    int key = 0;
    // One; in a stack of tables one for each of them.
    QList<Origin> origins = {};
    // In columns of the grid.
    int width = 1;
    bool isHidden = false;
    // Computed from other columns of its table; without a formula it is still empty.
    bool isComputed = false;
    QString formula = {};

    // In SQL, where no name that an author types may get.
    QString id() const { return QStringLiteral("c%1").arg(key); }
    bool operator==(const Column&) const = default;
};

// What links a part of a table with the next one.
struct Link
{
    // As the client numbers them.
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
    // Of a stack: whether equal rows count once.
    bool isDistinct = true;
    // Of a join: the columns that must be equal.
    Origin left = {};
    Origin right = {};

    bool isStack() const { return operation >= Union; }
    bool hasColumns() const { return operation < Merge; }
    bool operator==(const Link&) const = default;
};

// A box of a worksheet, as plain data.
struct Table
{
    enum Kind { Bound, Embedded, Joined, Stacked, Mirror, Rotated, Uploaded };
    // What the box shows: its rows, rows that only look like its own, or the tables that it is made of.
    enum View { Live, Plain, Parts };

    Kind kind = Bound;
    QString name = {};
    QList<Column> columns = {};
    QPoint cell = {};
    // In rows of the grid, with those of its title and its header.
    int height = 0;
    // The table of the database that a bound one or an uploaded one reads; the rows of an embedded one, whose
    // cells are found by the columns' keys.
    QString source = {};
    QList<QStringList> typed = {};
    // The tables that it is made of, with a link between each two.
    QStringList parts = {};
    QList<Link> links = {};
    // The key of a column, or -1.
    int sortedBy = -1;
    bool isDescending = false;
    bool isDistinct = false;
    View view = Live;
    // Only its title shows; the same for those of its parts.
    bool isIconized = false;
    QStringList iconizedParts = {};

    bool operator==(const Table&) const = default;
    // Throws when there is none.
    qsizetype indexOf(const QString& column) const;
    QList<Column> shownColumns() const;
    bool showsParts() const { return view == Parts && !isIconized; }
    int width() const;
    // Under the first free name, with the next key.
    void addColumn(const QString& name, const QString& format, const QList<Origin>& origins);
    // Takes the new names of tables by their old ones, its own and those of its parts.
    void rename(const QHash<QString, QString>& names);
};

using Tables = QList<Table>;

// Throws when there is none.
const Table& tableOf(const Tables& tables, const QString& name);
bool isUsed(const Tables& tables, const Table& table);
// Those of the names, and what they are made of: parts first.
Tables withParts(const Tables& tables, const QStringList& names);

// A worksheet that somebody has open.
struct Worksheet
{
    QString id;
    QString path;
    // Until it is first saved, its path is only a title.
    bool isNamed = false;
    Tables tables = {};

    // Earlier and later states of the tables; the one at `point` is the present.
    QList<Tables> history = {tables};
    qsizetype point = 0;
    // -1 when undoing and redoing no longer lead to it.
    qsizetype savedPoint = 0;
    // What the client has.
    Tables sent = {};
    // The last file that came for one of its tables.
    QByteArray upload = {};

    Table& table(const QString& name) { return tables[&tableOf(tables, name) - tables.constData()]; }
    // The name itself if no table has it, else with the first number that makes it so.
    QString freeName(const QString& name) const;
    // Throws when another table is made of one of them.
    void remove(const QStringList& names);
    // Where its cell is, or below that where other boxes stand in the way.
    void place(Table table);
    // Makes the present an undo point unless it is one, and forgets what could be redone.
    void remember();
    // Back or forward; nothing happens beyond the ends.
    void step(int steps);
};

}  // namespace sample
