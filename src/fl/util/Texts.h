#pragma once

#include "fl/Platform.h"

// Helpers for texts and lists whose rules differ from the usual ones.
namespace fl::Tool {

template <class... Texts>
List<Text> textsOf(const Texts&... texts)
{
    return listOf<Text>({texts...});
}
// Splits a text at a separator and drops empty pieces. Null for a text of none, and for an empty separator.
List<Text> split(const Text& text, const Text& separator);
// Removes all characters of code 32 or less from both ends.
Text trimString(const Text& text);
// Replaces every occurrence of `from`. What was inserted isn't searched again.
Text replaceStr(const Text& text, const Text& from, const Text& to);

// The index of the first member that is loosely equal to the item; -1 when there is none.
template <class T>
int indexOf(const List<T>& list, const Value& item)
{
    if (!list || !item)
        return -1;
    for (int i = 0; i < list->size(); ++i) {
        if (looseEquals(list->at(i), item))
            return i;
    }
    return -1;
}
// The list itself, or a new one for none.
template <class T>
List<T> orEmpty(const List<T>& list)
{
    return list ? list : make<ListObject<T>>();
}
// Joins the members into one text; none when there is no list.
Text arrayToString(const Ref<ValueList>& list, const Text& separator = u",");
Text arrayToString(const List<Text>& list, const Text& separator = u",");
// None removes the key; a none key does nothing.
void putText(const Map<Text>& map, const Text& key, const Text& value);
// "{a=1, b=2}", or "" when there is no map.
Text mapToString(const Map<Text>& map);
// "[a, b]", for the texts that objects give of themselves.
Text bracketed(std::initializer_list<Value> values);
// The index of a number in an ascending list. When it is missing, -(index + 1) for the index at which it
// would stand.
int binarySearch(const std::vector<double>& numbers, double key);

// Splits a list such as  a,"b,c",d  at its commas. Quotes protect commas, and a backslash escapes a quote or
// another backslash.
List<Text> convertParameter(const Text& text);

// The last text that the user copied inside the application.
Text getClipStr();
void setClipStr(const Text& text);

}  // namespace fl::Tool
