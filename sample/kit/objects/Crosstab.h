#pragma once

#include "sample/kit/objects/Block.h"

namespace sample {

// Shows a measure, grouped by the open levels of the rows and columns, with totals.
class Crosstab
{
public:
    Crosstab(const Sheet& sheet, const Object& object);

    // The columns with the headers of the rows, followed by those with numbers.
    Fields columns() const;
    Cells cells() const;
    Element binding() const;

private:
    // The headers on one side.
    struct Side
    {
        Word key;
        Fields levels;
        // One for each row or column. The last one is empty and stands for the total.
        Points points = {};
    };

    void readValues(const Fields& groups);
    void collect(Side& side) const;
    void sort(Side& side) const;
    // The label of a total. When there is only a single column of numbers, that is the name of the measure.
    QString totalOf(const Side& side) const;
    Cell headerOf(const Side& side, qsizetype place, qsizetype level) const;

    const Sheet& sheet_;
    const Object& object_;
    Field measure_;
    Side rows_;
    Side columns_;
    QHash<Point, QVariant> values_;
    // What stands beside the total when there are too many cells to show.
    QString refusal_;
};

// Reads the sorting of the headers from a binding of the client. False when it hasn't changed.
bool applyCrosstabOrder(Object& crosstab, const Element& binding);

// What a header of that level offers: "+" opens the next level, "-" closes all levels below.
QString drillOf(const Object& object, const Word& key, qsizetype level);
// Opens or closes a level of a crosstab or a chart. Throws when the field isn't a level.
void drill(Object& object, const QString& field, bool isDown);

}  // namespace sample
