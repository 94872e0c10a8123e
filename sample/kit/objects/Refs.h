#pragma once

#include "sample/kit/sheet/Object.h"
#include "sample/kit/wire/Element.h"

namespace sample {

// The client's references to columns. A function is part of the field's name, as in "Sum(Units)" or
// "Year(Day)". A field without a name is a place that the author hasn't filled yet, and gives an element
// without a name.

Element columnRefOf(const Field& field);
// The reference to a dimension includes the groups that the object has made of its values.
Element dimensionRefOf(const Object& object, const Field& field);
// The data type is that of its column.
Element measureRefOf(const Field& field, const Word& dataType = "double");

// The name of the field that a reference leads to.
QString nameIn(const Element& ref);
// The field's name for a column with a function, which is given by the client's word. Throws for an unknown
// function.
QString summaryName(const QString& column, const QString& formula);
// Splits such a name into the column and the client's word for the function.
std::pair<QString, QString> columnAndFormula(const QString& name);
// Finds the column of that name, or applies the function in the name to a column. Throws when there is no
// such column.
Field fieldNamed(const QString& name, const Fields& columns);

}  // namespace sample
