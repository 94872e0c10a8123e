/*
 * Describes cube measures, which are known by datasource, cube and name instead of entity and
 * attribute. The derived kind adds its expression to the same element.
 */
#include "fl/data/adhoc/MeasureRef.h"

#include "fl/util/Fields.h"

namespace fl {

// Type, order and visibility don't count, nor does the expression of a derived measure, which
// inherits this comparison.
bool MeasureRef::equals(const Value& other) const
{
    const auto measure = other.object<MeasureRef>();
    return measure && datasource_ == measure->datasource_ && cube_ == measure->cube_ &&
           name_ == measure->name_;
}

void MeasureRef::describe(Fields& f)
{
    f.required("field node is invalid: ").element("dataRef");
    f.unlessFalse().attribute("visible", visible_);
    f.always().attribute("dataType", dtype_);
    f.attribute("order", order_);
    f.kept().attribute("datasource", datasource_);
    f.kept().always().attribute("cube", cube_);
    f.kept().always().attribute("name", name_);
    f.kept().real().attribute("eightyTwenty", eightyTwenty);
}

void DerivedMeasureRef::describe(Fields& f)
{
    MeasureRef::describe(f);
    f.kept().always().attribute("expression", expression_);
}

}  // namespace fl
