/*
 * Lets the values of a condition be sub-queries or expressions, and adds a condition that ranks by
 * the first or last N. When written, a special value sets a flag on its `condition_data` element,
 * and reading picks the class by that flag. Plain values go to `Condition` both ways. Checking a
 * condition goes on into the sub-queries among its values.
 */
#include "fl/data/ws/AssetConditions.h"

#include "fl/ContextManager.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/UserVariable.h"
#include "fl/util/Fields.h"
#include "fl/util/XSchema.h"

namespace fl {

bool SubQueryValue::checkValidity(const Ref<ColumnSelection>& ofQuery,
                                  const Ref<ColumnSelection>& ofTable) const
{
    // A missing column or a missing selection passes, so a call without arguments tests only
    // whether the value is complete.
    const auto isIn = [](const Ref<DataRef>& column, const Ref<ColumnSelection>& columns) {
        return !column || !columns || columns->containsAttribute(column);
    };
    // The main and the sub column must be both set or both unset. The main one is looked up in the
    // table, the other two in the query.
    return query_ && column_ && bool(mainColumn_) == bool(subColumn_) && isIn(column_, ofQuery) &&
           isIn(subColumn_, ofQuery) && isIn(mainColumn_, ofTable);
}

bool SubQueryValue::equals(const Value& other) const
{
    const auto value = other.object<SubQueryValue>();
    return value && query_ == value->query_ && looseEquals(column_, value->column_) &&
           looseEquals(mainColumn_, value->mainColumn_) && looseEquals(subColumn_, value->subColumn_);
}

void SubQueryValue::describe(Fields& f)
{
    f.plainElement("subQueryValue");
    f.emptyAsText().child("query", query_);
    // A column that names no class is skipped.
    const auto column = [&f](Ref<DataRef>& ref) {
        if (f.isWriting() || f.xml().child("dataRef").hasAttribute("class"))
            f.strict().object("dataRef", ref);
    };
    // All three columns use the tag `dataRef`. The first stands directly in the element and the
    // others inside `mainRef` and `subRef`, which is what tells them apart when reading.
    column(column_);
    if (f.isReading() || mainColumn_)
        f.within("mainRef", [&] { column(mainColumn_); });
    if (f.isReading() || subColumn_)
        f.within("subRef", [&] { column(subColumn_); });
}

bool ExpressionValue::equals(const Value& other) const
{
    const auto value = other.object<ExpressionValue>();
    return value && expression_ == value->expression_ && type_ == value->type_;
}

void ExpressionValue::describe(Fields& f)
{
    f.plainElement("expressionValue");
    f.child("type", type_);
    f.emptyAsText().child("expression", expression_);
}

Ref<SubQueryValue> AssetCondition::getSubQueryValue() const
{
    // With two or more values the result is empty, even if one of them is a sub-query.
    return getValueCount() == 1 ? getValue(0).object<SubQueryValue>() : Ref<SubQueryValue>();
}

bool AssetCondition::checkValidity() const
{
    // The sub-queries are checked without column selections, so only their completeness counts
    // here. Other values pass.
    return isValid() && std::all_of(getValues()->begin(), getValues()->end(), [](const Value& value) {
               const auto query = value.object<SubQueryValue>();
               return !query || query->checkValidity();
           });
}

void AssetCondition::writeConditionValue(Xml parent, const Value& value) const
{
    const auto query = value.object<SubQueryValue>();
    const auto expression = value.object<ExpressionValue>();
    if (!query && !expression)
        return Condition::writeConditionValue(parent, value);
    Xml element = parent.append("condition_data");
    // The flag must match the one that `parseConditionValue` looks for, and the names of the child
    // elements there must match those that the two `describe` methods write.
    element.setAttribute(query ? "subQuery" : "expression", true);
    as<XMLSerializable>(value.object())->writeXML(element);
}

Value AssetCondition::parseConditionValue(const Xml& element) const
{
    const auto read = [&](const Ref<XMLCloneable>& value, const char* name) {
        value->parseXML(element.child(name));
        return Value(value);
    };
    if (element.attributeBytes("subQuery") == "true")
        return read(make<SubQueryValue>(), "subQueryValue");
    if (element.attributeBytes("expression") == "true")
        return read(make<ExpressionValue>(), "expressionValue");
    return Condition::parseConditionValue(element);
}

RankingCondition::RankingCondition()
{
    type_ = XSchema::INTEGER;
    operation_ = TOP_N;
}

bool RankingCondition::setN(const Value& n)
{
    Value accepted = n;
    // A text that names a variable is kept as a text. Any other text becomes a number: "10 rows"
    // gives 10, while "abc" gives NaN, so the call returns false and the old N stays.
    if (n.isText() && !Condition::isVariable(n))
        accepted = platform::readInt(n.text());
    const bool isAccepted = Condition::isVariable(accepted) || !std::isnan(accepted.number());
    if (isAccepted)
        n_ = accepted;
    return isAccepted;
}

void RankingCondition::setOperation(int operation)
{
    // This only reports: the operation is stored in either case.
    if (operation != TOP_N && operation != BOTTOM_N)
        trace(u"Only topn or bottomn is allowed!");
    AbstractCondition::setOperation(operation);
}

bool RankingCondition::equals(const Value& other) const
{
    const auto ranking = other.object<RankingCondition>();
    return ranking && AbstractCondition::equals(other) && looseEquals(n_, ranking->n_) &&
           looseEquals(group_, ranking->group_);
}

Text RankingCondition::toText() const
{
    // Each key is translated by itself and then put in brackets. In English, the top 5 reads "
    // [is] [top] [5]", and with a group State " [is] [top] [5][of][State]".
    const auto bracketed = [](const Text& key) { return u"[" + ContextManager::getString(key) + u"]"; };
    const Text text = u" " + bracketed(negated_ ? Text(u"is not") : Text(u"is")) + u" " +
                      bracketed(operation_ == TOP_N ? Text(u"top") : Text(u"bottom")) + u" [" + textOf(n_) +
                      u"]";
    return group_ ? text + bracketed(u"of") + u"[" + group_->toString() + u"]" : text;
}

void RankingCondition::describeCondition(Fields& f)
{
    AbstractCondition::describeCondition(f);
    if (f.isWriting()) {
        Xml row = f.xml();
        Xml element = row.append("condition_data");
        // A variable writes itself into the element, and any other N becomes its text. Reading
        // goes the same way: it looks for a variable first and takes the text as a number only if
        // there is none.
        if (!Condition::writeVariable(element, n_))
            element.appendText(textOf(n_));
    } else if (f.isReading()) {
        const Xml element = f.xml().child("condition_data");
        const Ref<UserVariable> variable = Condition::readVariable(element, type_);
        n_ = variable ? Value(variable) : Value(platform::readInt(element.textBytes()));
    }
    f.wrapped("group", group_);
}

}  // namespace fl
