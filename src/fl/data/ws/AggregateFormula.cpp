#include "fl/data/ws/AggregateFormula.h"

#include "fl/ContextManager.h"
#include "fl/XConstants.h"
#include "fl/data/DataRef.h"
#include "fl/util/XSchema.h"

namespace fl {

namespace {

using Formula = Ref<AggregateFormula>;

Formula number(const Text& name, const Text& formulaName)
{
    return make<AggregateFormula>(name, formulaName, XSchema::DOUBLE);
}

// A formula whose result has the column's data type.
Formula ofColumn(const Text& name, const Text& formulaName)
{
    return make<AggregateFormula>(name, formulaName);
}

Formula ofTwoColumns(const Text& name, const Text& formulaName)
{
    return make<AggregateFormula>(name, formulaName, Text(), true);
}

Formula find(const List<Formula>& formulas, const Text& name)
{
    for (const Formula& formula : *formulas) {
        if (formula->getName() == name || formula->getFormulaName() == name)
            return formula;
    }
    return {};
}

}  // namespace

AggregateFormula::AggregateFormula(const Text& name, const Text& formulaName, const Text& dataType,
                                   bool isTwoColumns)
    : name_(name), formulaName_(formulaName), dataType_(dataType), isTwoColumns_(isTwoColumns)
{}

const List<Formula>& AggregateFormula::getFormulas()
{
    using X = XConstants;
    static const List<Formula> formulas = listOf<Formula>({
        number(u"SUM", X::SUM_FORMULA),
        number(u"AVG", X::AVERAGE_FORMULA),
        ofColumn(u"MAX", X::MAX_FORMULA),
        ofColumn(u"MIN", X::MIN_FORMULA),
        ofColumn(u"MEDIAN", X::MEDIAN_FORMULA),
        ofColumn(u"MODE", X::MODE_FORMULA),
        ofTwoColumns(u"FIRST", X::FIRST_FORMULA),
        ofTwoColumns(u"LAST", X::LAST_FORMULA),
        number(u"COUNT ALL", X::COUNT_FORMULA),
        number(u"COUNT DISTINCT", X::DISTINCTCOUNT_FORMULA),
        ofTwoColumns(u"CORRELATION", X::CORRELATION_FORMULA),
        ofTwoColumns(u"COVARIANCE", X::COVARIANCE_FORMULA),
        ofColumn(u"VARIANCE", X::VARIANCE_FORMULA),
        ofColumn(u"STANDARD DEVIATION", X::STANDARDDEVIATION_FORMULA),
        ofColumn(u"POPULATION VARIANCE", X::POPULATIONVARIANCE_FORMULA),
        ofColumn(u"POPULATION STANDARD DEVIATION", X::POPULATIONSTANDARDDEVIATION_FORMULA),
        ofTwoColumns(u"WEIGHTED AVG", X::WEIGHTEDAVERAGE_FORMULA),
    });
    return formulas;
}

const List<Formula>& AggregateFormula::getCubeFormulas()
{
    static const List<Formula> formulas = [] {
        const auto list =
            named({u"SUM", u"AVG", u"MAX", u"MIN", u"MEDIAN", u"COUNT ALL", u"COUNT DISTINCT", u"VARIANCE",
                   u"STANDARD DEVIATION", u"POPULATION VARIANCE", u"POPULATION STANDARD DEVIATION"});
        list->add(number(u"Aggregate", u"Aggregate"));
        return list;
    }();
    return formulas;
}

List<Formula> AggregateFormula::named(std::initializer_list<Text> names)
{
    const auto list = make<ListObject<Formula>>();
    for (const Text& name : names)
        list->add(find(getFormulas(), name));
    return list;
}

const Formula& AggregateFormula::none()
{
    static const Formula formula = make<AggregateFormula>(u"None", XConstants::NONE_FORMULA, u"");
    return formula;
}

Formula AggregateFormula::getFormula(const Text& name)
{
    const Formula formula = find(getFormulas(), name);
    return formula ? formula : find(getCubeFormulas(), name);
}

Text AggregateFormula::getIdentifier(const Formula& formula)
{
    return formula ? formula->getName() : Text();
}

Formula AggregateFormula::getDefaultFormula(const Text& dataType)
{
    return getFormula(XSchema::isNumericType(dataType) ? Text(u"SUM") : Text(u"COUNT ALL"));
}

Formula AggregateFormula::getDefaultFormula(const Ref<DataRef>& ref)
{
    return getDefaultFormula(ref ? ref->getDataType() : Text());
}

Text AggregateFormula::getLabel() const
{
    return ContextManager::getString(formulaName_);
}

bool AggregateFormula::equals(const Value& other) const
{
    const auto formula = other.object<AggregateFormula>();
    return formula && formula->name_ == name_;
}

}  // namespace fl
