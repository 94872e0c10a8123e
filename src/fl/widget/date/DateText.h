#pragma once

#include "fl/util/ZandleDates.h"

#include <optional>

#include <QDate>

namespace platform {
class TextField;
class TextInputEvent;
}  // namespace platform

namespace fl {

// A date as the user types it: "2024-3-15".
namespace DateText {

inline const Text PLACEHOLDER = u"yyyy-MM-dd";

// What the field would hold after an input.
Text after(const platform::TextField& field, const platform::TextInputEvent& input);
// Whether it may stand there while it is typed: the year has up to four digits, and what follows it is no
// month or day that can't be.
bool isPossible(const Text& text);
// The day that three parts make, for a calendar to follow: a missing part counts as 0, and what is out of
// range rolls over. None with fewer parts.
std::optional<QDate> dayOf(const Text& text);
// Whether it is a whole day of a calendar, in a year that `valueOf` keeps.
bool isDay(const Text& text);
// The value: none without three filled parts; the year is held between 1900 and 9000.
std::optional<ZandleDate> valueOf(const Text& text);

}  // namespace DateText

}  // namespace fl
