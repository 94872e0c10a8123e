#include "fl/data/ws/TableAssemblyOperator.h"

#include "fl/data/ColumnSelection.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"

namespace fl {

bool Operator::requiresColumn() const
{
    switch (platform::toInt32(operation_)) {
        case INNER_JOIN:
        case LEFT_JOIN:
        case RIGHT_JOIN:
        case NOT_EQUAL_JOIN:
        case GREATER_JOIN:
        case GREATER_EQUAL_JOIN:
        case LESS_JOIN:
        case LESS_EQUAL_JOIN:
            return true;
        default:
            return false;
    }
}

void Operator::checkValidity() const
{
    if (!requiresColumn())
        return;
    if (!leftColumn_)
        trace(u"Left column is null!");
    else if (!rightColumn_)
        trace(u"Right column is null!");
}

void Operator::describe(Fields& f)
{
    f.plainElement("operator");
    f.attribute("operation", operation_);
    f.attribute("distinct", distinct_);
    f.attribute("leftTable", leftTable_);
    f.attribute("rightTable", rightTable_);
    f.wrapped("leftColumn", leftColumn_);
    f.wrapped("rightColumn", rightColumn_);
}

Ref<Operator> TableAssemblyOperator::getOperator(int index) const
{
    return index >= 0 && index < getOperatorCount() ? operators_->at(index) : Ref<Operator>();
}

void TableAssemblyOperator::setOperator(int index, const Ref<Operator>& changed)
{
    if (index == getOperatorCount())
        operators_->add(changed);
    else
        operators_->at(index) = changed;
}

void TableAssemblyOperator::removeOperator(int index)
{
    if (getOperator(index))
        operators_->removeAt(index);
}

double TableAssemblyOperator::getKeyOperation() const
{
    for (const Ref<Operator>& held : *operators_) {
        if (held->isKey())
            return held->getOperation();
    }
    return Operator::JOIN;
}

bool TableAssemblyOperator::requiresColumn() const
{
    return std::any_of(operators_->begin(), operators_->end(),
                       [](const Ref<Operator>& held) { return held->requiresColumn(); });
}

void TableAssemblyOperator::checkValidity() const
{
    if (operators_->isEmpty())
        trace(u"No operator!");
    for (const Ref<Operator>& held : *operators_) {
        held->checkValidity();
        if (held->isExclusive() && getOperatorCount() != 1)
            trace(u"Exclusive operation should be alone!");
        if (held->isKey() && held->getOperation() != getKeyOperation())
            trace(u"Key operation should be the same!");
    }
}

bool TableAssemblyOperator::isAttributeValid(const ColumnSelection& left, const ColumnSelection& right) const
{
    const auto isIn = [](const Ref<DataRef>& column, const ColumnSelection& columns) {
        const bool isThere = !column || columns.containsAttribute(column);
        if (!isThere)
            trace(u"Column not found: " + column->toString());
        return isThere;
    };
    return std::all_of(operators_->begin(), operators_->end(), [&](const Ref<Operator>& held) {
        return isIn(held->getLeftAttribute(), left) && isIn(held->getRightAttribute(), right);
    });
}

void TableAssemblyOperator::describe(Fields& f)
{
    f.plainElement("tableAssemblyOperator");
    f.items("operator", operators_);
}

Text JoinItem::toString() const
{
    const auto mark = [](bool all) { return all ? Text(u"*") : Text(); };
    return table1 + u"." + column1 + u" " + mark(all1) + comparison + mark(all2) + u" " + table2 + u"." +
           column2;
}

}  // namespace fl
