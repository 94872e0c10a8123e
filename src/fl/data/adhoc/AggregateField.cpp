/*
 * An aggregate wraps a field and a formula, and nearly everything asked about the column is passed
 * on to the wrapped field. Getters answer with defaults while there is no field, whereas setters
 * make a plain one first. The formula is one text that is taken apart whenever its name, its
 * bracketed part or its second column is needed. For XML the field's values are first copied into
 * the inherited members, so that the base class can write them.
 */
#include "fl/data/adhoc/AggregateField.h"

#include "fl/ContextManager.h"
#include "fl/data/adhoc/MeasureRef.h"
#include "fl/data/adhoc/SummaryAttr.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

namespace {

// Compares the server's class name with those of the four kinds of field that an aggregate can
// wrap. An unknown name is traced and gives none, which makes the reading in describe() fail.
Ref<Object> newField(std::string_view serverName)
{
    for (const platform::ClassInfo* type :
         {&BaseField::kClass, &FormulaField::kClass, &MeasureRef::kClass, &DerivedMeasureRef::kClass}) {
        if (type->serverName() == serverName)
            return type->make();
    }
    trace(u"invalid field node found");
    return {};
}

}  // namespace

// Setters come through here, so a value set before there is a field isn't lost. The field made is
// a plain BaseField; a formula field has to be given by setFormulaField().
Field& AggregateField::ensureField()
{
    if (!field_)
        field_ = make<BaseField>();
    return *field_;
}

Text AggregateField::getDataType() const
{
    return field_ ? column()->getDataType() : XSchema::STRING;
}

Text AggregateField::getEntity() const
{
    return field_ ? column()->getEntity() : Text();
}

Text AggregateField::getAttribute() const
{
    return field_ ? column()->getAttribute() : Text();
}

void AggregateField::setDataType(const Text& type)
{
    ensureField().setDataType(type);
    fitFormula(type);
}

// Keeps the formula usable for the type. A SUM_FORMULA on a date column, for example, isn't in the
// list for dates and becomes COUNT_FORMULA, the second entry there. For numbers the second entry
// is SUM_FORMULA.
void AggregateField::fitFormula(const Text& type)
{
    const QStringView view = formula.view();
    const qsizetype bracket = view.indexOf(u'<');
    // Without a bracket or parenthesis the length is -1, for which left() gives the whole text.
    const Text name(view.left(bracket >= 0 ? bracket : view.indexOf(u'(')));
    const std::vector<Text> fitting = SummaryAttr::getFormulaList(type);
    // The first entry of the list is no formula.
    if (name.isFilled() && std::find(fitting.begin(), fitting.end(), name) == fitting.end())
        formula = Tool::replaceStr(formula, name, fitting.at(1));
}

void AggregateField::setSource(const Text& source)
{
    ensureField();
    // A field of another kind has no source to set and stays as it is.
    if (auto* field = as<SourceField>(field_.object()))
        field->setSource(source);
}

Ref<BaseField> AggregateField::getSecondaryField() const
{
    const QString& text = formula.string();
    const auto isNamed = [&](const char16_t* name) { return text.contains(QStringView(name)); };
    if (!isNamed(u"Correlation") && !isNamed(u"Covariance") && !isNamed(u"WeightedAverage") &&
        !isNamed(u"First") && !isNamed(u"Last"))
        return {};

    // In "Correlation(Orders.Quantity)" the parentheses are at 11 and 27, so the column is the 15
    // characters between them. Its last dot, at 6, parts "Orders" from "Quantity". Without a dot
    // the whole argument is the attribute and the entity is unset.
    const qsizetype open = text.indexOf(u'(');
    const qsizetype close = text.indexOf(u')');
    const QString column = open >= 0 && close > open ? text.mid(open + 1, close - open - 1) : QString();
    const qsizetype dot = column.lastIndexOf(u'.');
    return make<BaseField>(dot < 0 ? Text() : Text(column.left(dot)), Text(column.mid(dot + 1)));
}

Text AggregateField::shownFormula() const
{
    const QString& text = formula.string();
    const qsizetype open = text.indexOf(u'<');
    const qsizetype close = text.indexOf(u'>');
    return open > 0 && close > open ? Text(text.left(open) + text.mid(close + 1)) : formula;
}

Text AggregateField::toView() const
{
    if (!formula)
        return BaseField::toView();

    const QString shown = shownFormula().string();
    const qsizetype open = shown.indexOf(u'(');
    const Text name = ContextManager::getString(Text(shown.left(open)));
    // With the views "Price" and "Quantity", "Correlation(Orders.Quantity)" reads
    // "Correlation(Quantity)(Price)" where nothing is translated. The name is looked up apart from
    // the argument, since the argument is the user's own column.
    Text label;
    if (const Ref<BaseField> second = getSecondaryField())
        label = name + u"(" + secondView_.orElse(second->toString()) + u")";
    else
        label = ContextManager::getString(open > 0 ? name + Text(shown.mid(open)) : Text(shown));
    return label + u"(" + view_.orElse(field_ ? column()->toView() : getName()) + u")";
}

Text AggregateField::toString() const
{
    return formula ? ContextManager::getString(shownFormula()) + u"(" + getName() + u")" : getName();
}

bool AggregateField::equalsAggregate(const Value& other) const
{
    const auto aggregate = other.object<AggregateField>();
    return aggregate && equals(other) && platform::sameNumber(index, aggregate->index);
}

void AggregateField::clear()
{
    BaseField::clear();
    formula = u"Sum";
    index = -1;
    field_ = {};
}

Ref<Object> AggregateField::clone() const
{
    const Ref<Object> copy = BaseField::clone();
    // The index is no part of describe(), so it is carried over by hand.
    static_cast<AggregateField&>(*copy).index = index;
    return copy;
}

void AggregateField::describe(Fields& f)
{
    // The element repeats the column's own attributes.
    if (f.isWriting()) {
        entity_ = getEntity();
        attribute_ = getAttribute();
        visible_ = isVisible();
        dtype_ = getDataType();
        order_ = getOrder();
    }
    BaseField::describe(f);
    // This comes before the element's own formula is read, so it is the formula held until then
    // that is fitted to the type.
    if (f.isReading())
        fitFormula(dtype_);
    f.kept().attribute("formula", formula);
    f.received().kept().attribute("sview", secondView_);

    if (f.isWriting() && field_) {
        column()->writeXML(f.xml());
    } else if (f.isWriting()) {
        // An element without a field could not be read again.
        BaseField none;
        // An aggregate without a field counts as invisible, and its substitute says the same.
        none.setVisible(false);
        none.writeXML(f.xml());
    } else if (f.isReading()) {
        const Xml element = f.xml().child("dataRef");
        // The class decides which kind of field is made, and only then can that field read the
        // element. Either step failing fails the whole aggregate.
        field_ = newField(element.attributeBytes("class"));
        if (!field_ || !column()->parseXML(element))
            f.fail();
    }
}

}  // namespace fl
