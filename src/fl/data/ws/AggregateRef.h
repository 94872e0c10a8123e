#pragma once

#include "fl/ZandleConstants.h"
#include "fl/data/ws/AggregateFormula.h"
#include "fl/data/ws/WrapperRef.h"

namespace fl {

// A column that a table summarises.
class AggregateRef : public WrapperRef
{
    CLASS_NAME(AggregateRef, WrapperRef, "quorvane.fl.data.ws.AggregateRef",
               "quorvane.uql.asset.AggregateRef")
public:
    explicit AggregateRef(const Ref<DataRef>& ref = {}, const Ref<AggregateFormula>& formula = {})
        : WrapperRef(ref), formula_(formula)
    {}

    const Ref<AggregateFormula>& getFormula() const { return formula_; }
    void setFormula(const Ref<AggregateFormula>& formula) { formula_ = formula; }
    // The second column, for a formula of two.
    const Ref<DataRef>& getSecondaryColumn() const { return secondary_; }
    void setSecondaryColumn(const Ref<DataRef>& ref) { secondary_ = ref; }

    // Whether the value is shown as a percentage, and of what: a PERCENTAGE option of `ZandleConstants`. Each
    // setter keeps the other value in step.
    bool isPercentage() const { return percentage_; }
    void setPercentage(bool percentage);
    int getPercentageOption() const { return percentageOption_; }
    void setPercentageOption(int option);
    bool isUserCreate() const { return userCreate_; }
    void setUserCreate(bool userCreate) { userCreate_ = userCreate; }

    // The type of the result, where the aggregated ref is a table's column.
    Text getDataType() const override;
    // Such as "Sum(Sales)", in the user's language.
    Text toView() const override;
    Text toString() const override;

    // `equals` compares only the columns, `equalsAggregate` also how they are summarised, and `equalsContent`
    // besides how they are shown.
    bool equalsAggregate(const Value& other) const;
    bool equalsContent(const Value& other) const;

    void clear() override;
    bool parseData(ByteReader& bytes) override;

protected:
    void describe(Fields& f) override;

private:
    Text joined(const Text& formula, Text (DataRef::*textOf)() const) const;

    Ref<AggregateFormula> formula_;
    bool percentage_ = false;
    std::int32_t percentageOption_ = ZandleConstants::PERCENTAGE_NONE;
    Ref<DataRef> secondary_;
    bool userCreate_ = false;
};

}  // namespace fl
