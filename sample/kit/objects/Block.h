#pragma once

#include "sample/kit/sheet/Conditions.h"
#include "sample/kit/wire/Look.h"

namespace sample {

struct Cell
{
    QString text;
    Look look = {};
    Path path = {};
    // The data that the cell represents.
    Point point = {};
    // The number in the cell, if there is one, to which an author's format can be applied.
    std::optional<double> number = {};
    // The text with which editing starts; none in a cell that can't be edited.
    std::optional<QString> value = {};
    // The links of the cell, each with its label.
    Pairs links = {};
    // How many columns and rows the rest of a merged cell covers, starting from here.
    QSize span = {1, 1};
    // "+" opens the next level, "-" closes it.
    QString drill = {};
    // The number of lines. Only that of the first cell in a row counts.
    int lines = 1;
    // Whether the client loads a picture for the cell.
    bool isPicture = false;
    bool isMarkup = false;
};
using Cells = std::vector<std::vector<Cell>>;

// Some rows of a table, a crosstab or a freehand table. Row 0 is the first header row.
struct Block
{
    // The names of the columns.
    QStringList names;
    Cells cells = {};
    qsizetype start = 0;
    // The number of rows in the whole table.
    qsizetype rowCount = 0;

    void write(Bytes& bytes, double scale) const;
};

Look headerLookOf(const Field& field);
Look cellLookOf(const Field& field);
Look totalLookOf(const Field& field);
// The looks of rows in a form that aren't saved yet.
Look editedLook(Look look = {});
Look addedLook(Look look = {});

}  // namespace sample
