#include "fl/data/ws/WrapperRef.h"

#include "fl/data/ws/ColumnRef.h"
#include "fl/util/Fields.h"
#include "fl/util/XSchema.h"

namespace fl {

Text WrapperRef::getDataType() const
{
    const auto* column = as<ColumnRef>(ref_);
    return column ? column->getDataType() : XSchema::STRING;
}

void WrapperRef::describeRef(Fields& f, const char* unread, const char* unwritten)
{
    if (f.isWriting() && !ref_)
        trace(Text::fromUtf8(unwritten));
    f.required(unread).object("dataRef", ref_);
}

}  // namespace fl
