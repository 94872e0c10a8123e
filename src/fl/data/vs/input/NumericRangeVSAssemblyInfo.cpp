#include "fl/data/vs/input/NumericRangeVSAssemblyInfo.h"

#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void NumericRangeVSAssemblyInfo::setDefaultValue(const Value& value)
{
    const Text text = textOf(value);
    const double number = text.view().contains(u'.') ? platform::readReal(text) : platform::readInt(text);
    if (!std::isnan(number))
        value_ = number;
}

void NumericRangeVSAssemblyInfo::describe(Fields& f)
{
    InputVSAssemblyInfo::describe(f);
    f.kept().filled().real().attribute("value", value_);
    describePixels(f);
    f.filled().child("maxValue", maxValue_);
    f.filled().child("minValue", minValue_);
    f.filled().child("incrementValue", incrementValue_);

    f.received().real().attribute("max", max_);
    f.received().real().attribute("min", min_);
    f.received().real().attribute("increment", increment_);
    f.received().attribute("valueLabel", valueLabel_);
}

Text NumericRangeVSAssemblyInfo::toText() const
{
    return InputVSAssemblyInfo::toText() +
           Tool::bracketed({maxValue_, minValue_, incrementValue_, max_, min_, increment_, value_});
}

void SliderVSAssemblyInfo::describe(Fields& f)
{
    NumericRangeVSAssemblyInfo::describe(f);
    describeTicks(f);
    describeEnds(f);
    f.received().list("labels", "label", labels_);
}

Text SliderVSAssemblyInfo::toText() const
{
    return NumericRangeVSAssemblyInfo::toText() +
           Tool::bracketed({isTickVisible(), isLabelVisible(), isMinVisible(), isMaxVisible(),
                            isCurrentVisible(), labels_});
}

}  // namespace fl
