#pragma once

#include "fl/util/ZandleDates.h"
#include "fl/widget/base/DisplayNames.h"

#include <optional>

#include <QDate>

namespace fl {

// A date as the user types it: "2024-3-15".
namespace DateText {

inline const Text PLACEHOLDER = u"yyyy-MM-dd";

// The text that the field will hold after an input.
Text after(const platform::TextField& field, const platform::TextInputEvent& input);
// Whether a text may stand in the field while a date is being typed: its year has at most four digits, and
// its month and day can exist.
bool isPossible(const Text& text);
// The day that the text stands for; invalid unless it is complete and exists, in a year that `valueOf`
// doesn't change.
QDate dayOf(const Text& text);
// The value of the text; nothing unless all three parts are filled. The year is moved into the range from
// 1900 to 9000.
std::optional<ZandleDate> valueOf(const Text& text);

}  // namespace DateText

}  // namespace fl
