#pragma once

#include "sample/kit/sheet/Conditions.h"
#include "sample/kit/wire/Look.h"

namespace sample {

struct Cell
{
    QString text;
    Look look = {};
    Path path = {};
    // The data that it stands for.
    Point point = {};
    // Of a cell that shows one, for the formats of an author.
    std::optional<double> number = {};
    // What an editor starts from; none in a cell that can't be edited.
    std::optional<QString> value = {};
    // A label and what the client follows, for each.
    Pairs links = {};
    // The columns and rows from here to the end of a merged area.
    QSize span = {1, 1};
    // "+" drills down, "-" up.
    QString drill = {};
    // Those of the first cell count for its row.
    int lines = 1;
    // The client fetches it.
    bool isPicture = false;
};
using Cells = std::vector<std::vector<Cell>>;

// Some rows of a table, a crosstab or a freehand table. The first header row is row 0.
struct Block
{
    // Of the columns.
    QStringList names;
    Cells cells = {};
    qsizetype start = 0;
    // Of the whole table.
    qsizetype rowCount = 0;

    void write(Bytes& bytes, double scale) const;
};

Look headerLookOf(const Field& field);
Look cellLookOf(const Field& field);
Look totalLookOf(const Field& field);
// Rows of a form that are not saved yet.
Look editedLook(Look look = {});
Look addedLook(Look look = {});

}  // namespace sample
