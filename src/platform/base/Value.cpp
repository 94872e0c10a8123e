/*
 * Finds the text of a value by trying one kind after another. Lists come back to textOf through
 * join for each member, so nesting leaves no trace: "a", none and a list of "b" and "c" give
 * "a,null,b,c".
 */
#include "platform/base/Value.h"

#include "platform/data/Numbers.h"

namespace platform {

namespace {

Text join(const AnyList& list)
{
    QString joined;
    for (int i = 0; i < list.size(); ++i) {
        if (i > 0)
            joined += u',';
        joined += textOf(list.valueAt(i)).string();
    }
    return Text(joined);
}

}  // namespace

Text textOf(const Value& value)
{
    if (value.isText())
        return value.text();
    if (value.isNumber())
        return numberText(value.number());
    if (value.isFlag())
        return value.flag() ? Text(u"true") : Text(u"false");
    if (const ClassInfo* info = value.token().info)
        return Text::fromUtf8(info->bareName());

    // None gets this far too, as an empty reference.
    const Ref<Object> object = value.object();
    if (!object)
        return u"null";
    // Asked before the list check, so a list with a text of its own is not joined.
    if (const auto* own = as<HasText>(object))
        return own->toText();
    if (const auto* list = as<AnyList>(object))
        return join(*list);
    return Text::fromUtf8(object->classInfo().bareName());
}

}  // namespace platform
