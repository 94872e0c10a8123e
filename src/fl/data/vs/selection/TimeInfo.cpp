#include "fl/data/vs/selection/TimeInfo.h"

#include "fl/util/Fields.h"

namespace fl {

List<Ref<DataRef>> TimeInfo::getDataRefs() const
{
    return make<ListObject<Ref<DataRef>>>();
}

void TimeInfo::describe(Fields& f)
{
    f.element("timeInfo");
    f.attribute("length", length_);
}

List<Ref<DataRef>> SingleTimeInfo::getDataRefs() const
{
    return column_ ? listOf({column_}) : TimeInfo::getDataRefs();
}

void SingleTimeInfo::describe(Fields& f)
{
    TimeInfo::describe(f);
    f.attribute("rangeType", unit_);
    f.real().attribute("rangeSize", size_);
    f.real().attribute("maxSize", maxSize_);
    f.object("dataRef", column_);
}

void CompositeTimeInfo::describe(Fields& f)
{
    TimeInfo::describe(f);
    f.list("dataRefs", "dataRef", columns_);
}

}  // namespace fl
