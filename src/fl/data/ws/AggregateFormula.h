#pragma once

#include "fl/util/Comparable.h"

namespace fl {

class DataRef;

// How the values of a column are summarised. There is one object for each kind; none aggregates nothing.
class AggregateFormula final : public Object, public Comparable, public platform::HasText
{
    CLASS_NAME(AggregateFormula, Object, "quorvane.fl.data.ws.AggregateFormula")
public:
    // The kinds for the columns of tables, and those for the measures of cubes.
    static const List<Ref<AggregateFormula>>& getFormulas();
    static const List<Ref<AggregateFormula>>& getCubeFormulas();
    // The formulas for tables that have these names.
    static List<Ref<AggregateFormula>> named(std::initializer_list<Text> names);
    // Says outright that there is no aggregation. It is in no list, so no text gives it.
    static const Ref<AggregateFormula>& none();

    // Takes a name or a formula name; none for any other text.
    static Ref<AggregateFormula> getFormula(const Text& name);
    static Text getIdentifier(const Ref<AggregateFormula>& formula);
    // The sum of numbers, else the count.
    static Ref<AggregateFormula> getDefaultFormula(const Text& dataType);
    static Ref<AggregateFormula> getDefaultFormula(const Ref<DataRef>& ref);

    AggregateFormula(const Text& name, const Text& formulaName, const Text& dataType = {},
                     bool isTwoColumns = false);

    // What the server calls it: "COUNT ALL".
    const Text& getName() const { return name_; }
    // What it is called in expressions: "Count".
    const Text& getFormulaName() const { return formulaName_; }
    // The data type of the result; none when it is that of the column.
    const Text& getDataType() const { return dataType_; }
    // Whether it takes a secondary column.
    bool isTwoColumns() const { return isTwoColumns_; }
    // What the user reads.
    Text getLabel() const;

    Text toText() const override { return getLabel(); }
    bool equals(const Value& other) const override;
    double compareTo(const Value&) const override { return 0; }

private:
    Text name_;
    Text formulaName_;
    Text dataType_;
    bool isTwoColumns_;
};

}  // namespace fl
