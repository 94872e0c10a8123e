#include "fl/data/ws/WorksheetInfo.h"

#include "fl/util/Fields.h"

namespace fl {

Text WorksheetInfo::toText() const
{
    return u"WorksheetInfo[" + platform::numberText(designMaxRows_) + u"]";
}

void WorksheetInfo::describe(Fields& f)
{
    f.element("worksheetInfo");
    f.attribute("inputmax", designMaxRows_);
}

}  // namespace fl
