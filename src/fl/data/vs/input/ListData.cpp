#include "fl/data/vs/input/ListData.h"

#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void ListData::setLabels(const List<Text>& labels)
{
    labels_ = Tool::orEmpty(labels);
}

void ListData::setValues(const List<Text>& values)
{
    values_ = Tool::orEmpty(values);
}

void ListData::describe(Fields& f)
{
    f.element("listData");
    f.child("dataType", dataType_);
    f.items("label", labels_);
    f.items("value", values_);
}

Text ListData::toText() const
{
    return u"ListData: [" + textOf(dataType_) + u", {" + Tool::arrayToString(labels_, u", ") + u"}, {" +
           Tool::arrayToString(values_, u", ") + u"}]";
}

}  // namespace fl
