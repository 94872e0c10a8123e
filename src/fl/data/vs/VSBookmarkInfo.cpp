/*
 * Compares bookmarks, describes their XML element and renders them as text, all from the same four
 * public fields.
 */
#include "fl/data/vs/VSBookmarkInfo.h"

#include "fl/util/Fields.h"

namespace fl {

bool VSBookmarkInfo::equals(const Value& other) const
{
    const auto info = other.object<VSBookmarkInfo>();
    // `readOnly` is left out, so bookmarks differing only there are equal. A NaN type makes even
    // an info compared with itself unequal.
    return info && info->name == name && info->type == type && info->owner == owner;
}

void VSBookmarkInfo::describe(Fields& f)
{
    f.element("bookmarkInfo", "classname");
    f.kept().always().child("name", name);
    f.kept().emptyAsText().child("type", type);
    f.kept().always().child("owner", owner);
    f.kept().emptyAsText().child("readOnly", readOnly);
}

Text VSBookmarkInfo::toText() const
{
    return u"BookmarkInfo[name: " + textOf(name) + u", type: " + textOf(type) + u", owner: " + textOf(owner) +
           u", readonly: " + textOf(readOnly) + u"]";
}

}  // namespace fl
