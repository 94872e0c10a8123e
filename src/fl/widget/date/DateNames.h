#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

// Catalogue keys of what entry fields for dates and times show; they are also its English texts.
namespace DateNames {

const List<Text>& months();     // from January
const List<Text>& days();       // from Sunday, short
const List<Text>& meridians();  // morning, afternoon

// Their texts in the user's language.
std::vector<Text> localized(const List<Text>& keys);
List<Text> joined(std::initializer_list<List<Text>> keys);

}  // namespace DateNames

// What a screen reader says of an entry field, and of the part of it that has the focus.
struct EntryReading
{
    Text name = u"";
    Text description = u"";
    Text type = u"";
    Text value = u"";
};

}  // namespace fl
