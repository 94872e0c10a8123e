#pragma once

#include "fl/Platform.h"

// Text and list helpers whose rules differ from the usual ones.
namespace fl::Tool {

// The pieces between separators without the empty ones. None for none or an empty separator.
List<Text> split(const Text& text, const Text& separator);
// Without the characters of code 32 or less at both ends.
Text trimString(const Text& text);
// Every occurrence replaced; what was put in is not searched again.
Text replaceStr(const Text& text, const Text& from, const Text& to);

// The first member that is loosely equal, -1 when there is none.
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
// None for none.
Text arrayToString(const Ref<ValueList>& list, const Text& separator = u",");
Text arrayToString(const List<Text>& list, const Text& separator = u",");
// None removes the key; a none key does nothing.
void putText(const Map<Text>& map, const Text& key, const Text& value);
// "{a=1, b=2}"; "" for none.
Text mapToString(const Map<Text>& map);
// "[a, b]", for what an object says of itself.
Text bracketed(std::initializer_list<Value> values);
// In ascending numbers; -(place + 1) for one that is missing and would stand at `place`.
int binarySearch(const std::vector<double>& numbers, double key);

// The values of a list such as  a,"b,c",d : quotes keep commas, a backslash escapes a quote or itself.
List<Text> convertParameter(const Text& text);

// The text that the user copied last, inside the application.
Text getClipStr();
void setClipStr(const Text& text);

}  // namespace fl::Tool
