#include "fl/data/ws/AggregateRef.h"

#include "fl/data/ws/ColumnRef.h"
#include "fl/util/Fields.h"

namespace fl {

using Z = ZandleConstants;

void AggregateRef::setPercentage(bool percentage)
{
    percentage_ = percentage;
    if (!percentage)
        percentageOption_ = Z::PERCENTAGE_NONE;
    else if (percentageOption_ == Z::PERCENTAGE_NONE)
        percentageOption_ = Z::PERCENTAGE_OF_GRANDTOTAL;
}

void AggregateRef::setPercentageOption(int option)
{
    percentageOption_ = option;
    percentage_ = option != Z::PERCENTAGE_NONE;
}

Text AggregateRef::getDataType() const
{
    const bool isOwnType = formula_ && formula_->getDataType() && as<ColumnRef>(ref_);
    return isOwnType ? formula_->getDataType() : WrapperRef::getDataType();
}

Text AggregateRef::joined(const Text& formula, Text (DataRef::*textOf)() const) const
{
    const bool isTwoColumns = formula_->isTwoColumns() && secondary_;
    const Text second = isTwoColumns ? u", " + ((*secondary_).*textOf)() : Text();
    return formula + u"(" + ((*ref_).*textOf)() + second + u")";
}

Text AggregateRef::toView() const
{
    if (ref_ && formula_)
        return joined(formula_->getLabel(), &DataRef::toView);
    trace(u"null aggregate ref or null formula found");
    return u"";
}

Text AggregateRef::toString() const
{
    if (ref_ && formula_)
        return joined(formula_->getFormulaName(), &DataRef::toString);
    if (const auto* column = as<ColumnRef>(ref_); column && column->isCalculated())
        return column->toString();
    trace(u"null aggregate ref or null formula found");
    return u"";
}

bool AggregateRef::equalsAggregate(const Value& other) const
{
    const auto aggregate = other.object<AggregateRef>();
    return aggregate && looseEquals(ref_, aggregate) && looseEquals(formula_, aggregate->formula_) &&
           looseEquals(secondary_, aggregate->secondary_);
}

bool AggregateRef::equalsContent(const Value& other) const
{
    const auto aggregate = other.object<AggregateRef>();
    return aggregate && looseEquals(ref_, aggregate->ref_) &&
           looseEquals(secondary_, aggregate->secondary_) && looseEquals(formula_, aggregate->formula_) &&
           percentage_ == aggregate->percentage_ && percentageOption_ == aggregate->percentageOption_;
}

void AggregateRef::clear()
{
    WrapperRef::clear();
    formula_.reset();
    percentage_ = false;
    percentageOption_ = Z::PERCENTAGE_NONE;
}

void AggregateRef::describe(Fields& f)
{
    f.required("invalid aggregate ref found").element("dataRef");
    f.attribute("percentage", percentage_);
    f.attribute("percentageOption", percentageOption_);
    describeRef(f, "invalid dataRef found", "null aggregate ref found");
    f.strict().wrapped("secondaryColumn", secondary_);

    Text formula = AggregateFormula::getIdentifier(formula_);
    f.child("formula", formula);
    // Copies carry this flag as a child, elements of the server perhaps as an attribute.
    f.filled().child("userCreate", userCreate_);
    if (f.isReading()) {
        formula_ = AggregateFormula::getFormula(formula);
        userCreate_ |= f.xml().attributeBytes("userCreate") == "true";
    }
}

bool AggregateRef::parseData(ByteReader& bytes)
{
    clear();
    percentage_ = bytes.readFlag();
    percentageOption_ = bytes.readInt32();
    ref_ = XMLTool::readObject<DataRef>(bytes);
    // A flag is true when what would follow it is absent.
    secondary_ = bytes.readFlag() ? Ref<DataRef>() : XMLTool::readObject<DataRef>(bytes);
    formula_ = AggregateFormula::getFormula(bytes.readText());
    return true;
}

}  // namespace fl
