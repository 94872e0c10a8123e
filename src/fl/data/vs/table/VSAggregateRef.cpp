/*
 * Works out a measure's formula, second column and types from the stored names, compares two
 * measures, and lists the fields that make up its XML. The formula and the second column come from
 * the design values; the runtime values appear only in describe, which serves both reading and
 * writing.
 */
#include "fl/data/vs/table/VSAggregateRef.h"

#include "fl/data/AttributeRef.h"
#include "fl/data/graph/Calculators.h"
#include "fl/data/ws/AggregateFormula.h"
#include "fl/util/Fields.h"
#include "fl/util/XSchema.h"

namespace fl {

Ref<AggregateFormula> VSAggregateRef::getFormula() const
{
    return AggregateFormula::getFormula(formula_.design);
}

void VSAggregateRef::setFormula(const Ref<AggregateFormula>& formula)
{
    // Only the name is kept, so getFormula looks the formula up anew on each call. A null formula
    // clears the name.
    formula_.design = formula ? formula->getName() : Text();
}

bool VSAggregateRef::isAggregated() const
{
    const Text& formula = formula_.design;
    // The filled test has to come first, as at(0) needs a character. "Sum" counts as aggregated;
    // "None", "$(Choice)" and "=x" do not.
    return formula.isFilled() && !(formula == u"None") && formula.at(0) != u'$' && formula.at(0) != u'=';
}

Ref<DataRef> VSAggregateRef::getSecondaryColumn() const
{
    return secondary_.design ? make<AttributeRef>(Text(), secondary_.design) : nullptr;
}

Text VSAggregateRef::getDataType() const
{
    return aggDtype_.orElse(XSchema::STRING);
}

Text VSAggregateRef::getOriginalDataType() const
{
    return dtype_.orElse(XSchema::STRING);
}

bool VSAggregateRef::equals(const Value& other) const
{
    const auto ref = other.object<VSAggregateRef>();
    // A sum and an average of one column are equal here if their ref types match. equalsContent
    // tells them apart by the formula, but does not look at the ref type.
    return ref && column_.design == ref->column_.design && refType_ == ref->refType_;
}

bool VSAggregateRef::equalsContent(const Value& other) const
{
    const auto ref = other.object<VSAggregateRef>();
    return ref && column_.design == ref->column_.design && secondary_.design == ref->secondary_.design &&
           formula_.design == ref->formula_.design && percentage_.design == ref->percentage_.design &&
           looseEquals(calculator_, ref->calculator_);
}

void VSAggregateRef::describe(Fields& f)
{
    const auto both = [&](const char* design, const char* runtime, Designed<Text>& value) {
        f.child(design, value.design);
        f.child(runtime, value.runtime);
    };

    f.element("dataRef");
    f.kept().attribute("refType", refType_);
    // Reading must always ask for the attribute, since the id held before says nothing about the
    // element.
    if (f.isReading() || runtimeId_ != -1)
        f.kept().attribute("runtimeID", runtimeId_);

    AbstractDataRef::describe(f);
    both("refValue", "refRValue", column_);
    both("secondaryValue", "secondaryRValue", secondary_);
    both("formulaValue", "formulaRValue", formula_);
    both("percentageValue", "percentageRValue", percentage_);
    f.child("dtype", dtype_);
    f.child("caption", caption_);
    f.child("aggregateDtype", aggDtype_);
    f.wrapped("ref", ref_);
    f.byClass().wrapped("calculator", calculator_);
    f.child("fullName", fullName_);
    f.child("oriFullName", oriFullName_);
    f.child("oriView", oriView_);
}

}  // namespace fl
