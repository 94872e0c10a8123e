#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

// The catalogue keys of the names that entry fields for dates and times show. The keys are also the English
// names.
namespace DateNames {

const List<Text>& months();     // from January
const List<Text>& days();       // from Sunday, short
const List<Text>& meridians();  // morning, afternoon

// The names in the user's language.
std::vector<Text> localized(const List<Text>& keys);
List<Text> joined(std::initializer_list<List<Text>> keys);

}  // namespace DateNames

// What a screen reader says about an entry field, and about the part of it that has the focus.
struct EntryReading
{
    Text name = u"";
    Text description = u"";
    Text type = u"";
    Text value = u"";
};

}  // namespace fl
