#include "fl/data/vs/graph/VSSelection.h"

#include "fl/data/graph/ChartFields.h"
#include "fl/data/vs/selection/SelectionValue.h"
#include "fl/util/Texts.h"

namespace fl {

bool VSFieldValue::equals(const Value& other) const
{
    const auto field = other.object<VSFieldValue>();
    return field && name_ == field->name_ && looseEquals(value_, field->value_);
}

void VSFieldValue::describe(Fields& f)
{
    f.element("VSFieldValue");
    f.always().attribute("fieldName", name_);
    f.kept().object("VSValue", value_);
}

void VSPoint::removeValue(const Ref<VSFieldValue>& value)
{
    if (const int place = values_->indexOf(value); place >= 0)
        values_->removeAt(place);
}

bool VSPoint::equals(const Value& other) const
{
    const auto point = other.object<VSPoint>();
    return point && looseEquals(values_, point->values_);
}

void VSPoint::describe(Fields& f)
{
    f.element("VSPoint");
    describeAppended(f, "VSFieldValue", values_);
}

void VSSelection::removePoint(const Ref<VSPoint>& point)
{
    if (const int place = Tool::indexOf(points_, point); place >= 0)
        points_->removeAt(place);
}

bool VSSelection::equals(const Value& other) const
{
    const auto selection = other.object<VSSelection>();
    return selection && looseEquals(points_, selection->points_);
}

void VSSelection::describe(Fields& f)
{
    f.element("VSSelection");
    f.attribute("rangeSelection", range_);
    describeAppended(f, "VSPoint", points_);
}

}  // namespace fl
