#include "fl/data/vs/BindingInfo.h"

#include "fl/data/DataRef.h"
#include "fl/data/XSchema.h"
#include "fl/util/Elements.h"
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

Text ListBindingInfo::getDataType() const
{
    return values_ ? values_->getDataType() : Text(XSchema::STRING);
}

void ListBindingInfo::describe(Fields& f)
{
    BindingInfo::describe(f);
    // The class of a column may stand on the element around it.
    const auto describeColumn = [&](XmlName name, Ref<DataRef>& column) {
        if (f.isReading())
            column = Ref<DataRef>(dynamic_cast<DataRef*>(Tool::parseXNode(f.xml(), name).get()));
        else
            f.wrapped(name, column);
    };
    describeColumn("labelColumn", labels_);
    describeColumn("valueColumn", values_);
}

Text ListBindingInfo::toText() const
{
    return u"ListBindingInfo: " + Tool::bracketed({table, labels_, values_});
}

}  // namespace fl
