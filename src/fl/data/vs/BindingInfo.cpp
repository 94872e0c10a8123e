/*
 * Maps the bindings of a viewsheet object to XML and to a readable text. The scalar and list
 * bindings both let the base write or read the table first, then add their own columns.
 */
#include "fl/data/vs/BindingInfo.h"

#include "fl/data/DataRef.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"
#include "fl/util/XSchema.h"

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
    // The second column, the column type and the view are left out of this text.
    return u"ScalarBindingInfo: " + Tool::bracketed({table, column_, aggregate_, scale_});
}

Text ListBindingInfo::getDataType() const
{
    // Without a value column the type falls back to string.
    return values_ ? values_->getDataType() : Text(XSchema::STRING);
}

void ListBindingInfo::describe(Fields& f)
{
    BindingInfo::describe(f);
    f.wrapped("labelColumn", labels_);
    f.wrapped("valueColumn", values_);
}

Text ListBindingInfo::toText() const
{
    return u"ListBindingInfo: " + Tool::bracketed({table, labels_, values_});
}

}  // namespace fl
