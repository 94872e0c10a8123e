#include "fl/data/vs/FileFormatInfo.h"

#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

void FileFormatInfo::describe(Fields& f)
{
    f.element("fileFormatInfo");
    f.attribute("formatType", type_);
    f.attribute("includingCurrent", includesCurrent_);
    f.attribute("match", matchesLayout_);
    f.filled().list("bookmarks", "bookmark", bookmarks_);
}

Text FileFormatInfo::toText() const
{
    return Tool::bracketed({type_, includesCurrent_, matchesLayout_, bookmarks_});
}

}  // namespace fl
