#pragma once

#include "sample/kit/objects/Block.h"

namespace sample {

// One measure by the levels of the rows and of the columns that are drilled open, with totals.
class Crosstab
{
public:
    Crosstab(const Sheet& sheet, const Object& object);

    // Those with the rows' headers, then those with numbers.
    Fields columns() const;
    Cells cells() const;
    Element binding() const;

private:
    // The headers on one side.
    struct Side
    {
        Word key;
        Fields levels;
        // One for each row or column; the empty one at the end is the total.
        Points points = {};
    };

    void readValues(const Fields& groups);
    void collect(Side& side) const;
    // The name of what sums a side up; alone, a column of numbers is called by its measure.
    QString totalOf(const Side& side) const;
    Cell headerOf(const Side& side, qsizetype place, qsizetype level) const;

    const Sheet& sheet_;
    const Object& object_;
    Field measure_;
    Side rows_;
    Side columns_;
    QHash<Point, QVariant> values_;
};

// Takes the orders of the headers from the binding that a client sends. False when they are as before.
bool applyCrosstabOrder(Object& crosstab, const Element& binding);

// What a header of that level offers: "+" opens the next one, "-" closes those below.
QString drillOf(const Object& object, const Word& key, qsizetype level);
// In a crosstab or a chart. Throws for a field that is no level.
void drill(Object& object, const QString& field, bool isDown);

}  // namespace sample
