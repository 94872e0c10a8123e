/*
 * Maps a column, its date option and its value ranges to one element; the constructor makes the
 * range object, so there is one before anything is read.
 */
#include "fl/data/vs/ColumnSelectionInfo.h"

#include "fl/data/ws/RangeRefs.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

ColumnSelectionInfo::ColumnSelectionInfo() : ranges_(make<ValueRangeInfo>()) {}

void ColumnSelectionInfo::describe(Fields& f)
{
    f.element("ColumnSelectionInfo");
    f.attribute("dateOption", dateOption_);
    f.object("dataRef", column_);
    f.made().object("valueRangeInfo", ranges_);
}

Text ColumnSelectionInfo::toText() const
{
    return Tool::bracketed({column_, dateOption_, ranges_});
}

}  // namespace fl
