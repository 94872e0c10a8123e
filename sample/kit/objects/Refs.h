#pragma once

#include "sample/kit/sheet/Object.h"
#include "sample/kit/wire/Element.h"

namespace sample {

// The client's references to columns. What is made of a column stands in the field's name: "Sum(Units)",
// "Year(Day)". A field without a name is a place that an author has yet to fill, and gives a nameless
// element.

Element columnRefOf(const Field& field);
// With the groups that the object has of its values.
Element dimensionRefOf(const Object& object, const Field& field);
Element measureRefOf(const Field& field);

// The name of the field that a reference stands for.
QString nameIn(const Element& ref);
// That name for a column and one of the client's formulas. Throws for a formula that there isn't.
QString summaryName(const QString& column, const QString& formula);
// Takes such a name apart again: the column, and the client's word for what is made of it.
std::pair<QString, QString> columnAndFormula(const QString& name);
// Finds a name among the columns, or makes the field from one of them. Throws when there is none.
Field fieldNamed(const QString& name, const Fields& columns);

}  // namespace sample
