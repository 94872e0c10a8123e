/*
 * Checks and converts dates typed as year, month and day with dashes between them. Outside the
 * years 1900 to 9000 the two readers differ: `dayOf` gives an invalid day, while `valueOf` moves
 * the year to the nearer limit.
 */
#include "fl/widget/date/DateText.h"

#include "platform/app/Locale.h"
#include "platform/display/InputEvents.h"
#include "platform/text/TextField.h"

#include <algorithm>

namespace fl {

using platform::readInt;

namespace {

constexpr int kFirstYear = 1900;
constexpr int kLastYear = 9000;

bool isWithin(const QString& part, int first, int last)
{
    // NaN, which an empty part reads as, fails both comparisons.
    const double number = readInt(Text(part));
    return number >= first && number <= last;
}

}  // namespace

Text DateText::after(const platform::TextField& field, const platform::TextInputEvent& input)
{
    // A selection made backwards has its anchor after its active end: in "2024-3" with anchor 6
    // and active 5, typing "1" gives "2024-1".
    const int begin = std::min(input.anchor, input.active), end = std::max(input.anchor, input.active);
    return Text(QString(field.text().string()).replace(begin, end - begin, input.text.string()));
}

bool DateText::isPossible(const Text& text)
{
    const QStringList parts = text.string().split(u'-');
    if (parts.size() > 3 || parts[0].size() > 4)
        return false;
    if (parts.size() > 1 && parts[0].size() == 4 && !isWithin(parts[0], kFirstYear, kLastYear))
        return false;
    if (parts.size() > 1 && !parts[1].isEmpty() && !isWithin(parts[1], 1, 12))
        return false;
    return parts.size() < 3 || parts[2].isEmpty() || isWithin(parts[2], 1, 31);
}

QDate DateText::dayOf(const Text& text)
{
    const QDate day = QDate::fromString(text.string(), QStringLiteral("yyyy-M-d"));
    // An invalid day has the year 0, so it fails the range as well.
    return day.year() >= kFirstYear && day.year() <= kLastYear ? day : QDate();
}

std::optional<ZandleDate> DateText::valueOf(const Text& text)
{
    const std::optional<ZandleDate> date = ZandleDate::parseDateString(text);
    if (!date)
        return {};
    return ZandleDate(std::clamp(date->getFullYear(), kFirstYear, kLastYear), date->getMonth(),
                      date->getDay());
}

}  // namespace fl
