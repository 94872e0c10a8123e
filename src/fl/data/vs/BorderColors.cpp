/*
 * Converts four border colours to and from a comma-separated pattern, in the order top, bottom,
 * left, right. The text of toString puts left before bottom, so it can't serve as a pattern.
 */
#include "fl/data/vs/BorderColors.h"

namespace fl {

using platform::numberText;

BorderColors BorderColors::parsePattern(const Text& pattern)
{
    const QString& text = pattern.string();
    const auto colour = [&](int n) {
        const QString part = text.section(u',', n, n);
        // Missing parts at the end become NaN: "1,2" has one comma, so parts 2 and 3 are not
        // there.
        const bool isThere = n <= text.count(u',');
        return isThere ? platform::readWhole(Text(part)) : kNaN;
    };
    return {colour(0), colour(1), colour(2), colour(3)};
}

Text BorderColors::getPattern() const
{
    const auto part = [](double colour) { return std::isnan(colour) ? Text(u"null") : numberText(colour); };
    return part(topColor) + u"," + part(bottomColor) + u"," + part(leftColor) + u"," + part(rightColor);
}

Text BorderColors::toString() const
{
    return u"BorderColors:[" + numberText(topColor) + u"," + numberText(leftColor) + u"," +
           numberText(bottomColor) + u"," + numberText(rightColor) + u"]";
}

}  // namespace fl
