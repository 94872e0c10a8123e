#include "fl/data/vs/BindingInfo.h"

#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void BindingInfo::describe(Fields& f)
{
    f.element("bindingInfo");
    f.child("table", table);
}

void ScalarBindingInfo::describe(Fields& f)
{
    BindingInfo::describe(f);
    f.child("aggregateValue", aggregate_);
    f.child("columnValue", column_);
    f.child("columnType", columnType_);
    f.child("column2Value", column2_);
    f.real().child("scale", scale_);
    f.received().child("view", view_);
}

Text ScalarBindingInfo::toText() const
{
    return u"ScalarBindingInfo: " + Tool::bracketed({table, column_, aggregate_, scale_});
}

}  // namespace fl
