#pragma once

#include "sample/kit/sheet/Listing.h"
#include "sample/kit/store/Source.h"

namespace sample {

struct Column
{
    QString name;
    QString format;
    // Its name in the data source, if that is where it comes from.
    QString origin = {};

    bool operator==(const Column&) const = default;
};

// One condition of a join: the places of its columns in the two tables.
struct Match
{
    enum Operation { Inner = 3, Left = 7, Right = 11, Full = 15 };

    qsizetype left = 0;
    qsizetype right = 0;
    Operation operation = Inner;

    bool operator==(const Match&) const = default;
};

// A box of a worksheet, as plain data.
struct Table
{
    enum Kind { Bound, Embedded, Joined };

    Kind kind = Bound;
    QString name = {};
    QList<Column> columns = {};
    QPoint cell = {};
    // In rows of the grid, with those of its title and its header.
    int height = 0;
    // What a bound one reads, what was typed into an embedded one, and the two that a join is made of.
    QString source = {};
    QList<QStringList> typed = {};
    QStringList parts = {};
    Match match = {};

    bool operator==(const Table&) const = default;
    // Throws when there is none.
    qsizetype indexOf(const QString& column) const;
};

using Tables = QList<Table>;

// Throws when there is none.
const Table& tableOf(const Tables& tables, const QString& name);
Listing listingOf(const Tables& tables, const Table& table);
// Copies the rows that it has now into a table of the database.
Source stored(Database& data, const Tables& tables, const Table& table, const QString& as);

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

    Table& table(const QString& name) { return tables[&tableOf(tables, name) - tables.constData()]; }
    // The name itself if no table has it, else with the first number that makes it so.
    QString freeName(const QString& name) const;
    // Makes the present an undo point unless it is one, and forgets what could be redone.
    void remember();
    // Back or forward; nothing happens beyond the ends.
    void step(int steps);
};

}  // namespace sample
