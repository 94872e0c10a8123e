/*
 * Converts the colours of four borders to and from the comma-separated text that formats carry,
 * and to a text for display.
 */
#include "fl/data/vs/format/BorderColors.h"

namespace fl {

using platform::numberText;

BorderColors BorderColors::parsePattern(const Text& pattern)
{
    const std::string utf8 = pattern.utf8();
    std::string_view rest = utf8;
    bool isMore = true;
    const auto next = [&] {
        // A side that the pattern doesn't reach stays unset: 0,255 gives top 0 and bottom 255, and
        // NaN for left and right.
        if (!isMore)
            return kNaN;
        const std::size_t comma = rest.find(',');
        const std::string_view part = rest.substr(0, comma);
        isMore = comma != rest.npos;
        if (isMore)
            rest.remove_prefix(comma + 1);
        return platform::readWhole(part);
    };
    BorderColors colours;
    for (double* side : {&colours.topColor, &colours.bottomColor, &colours.leftColor, &colours.rightColor})
        *side = next();
    return colours;
}

Text BorderColors::getPattern() const
{
    const auto part = [](double colour) { return std::isnan(colour) ? Text(u"null") : numberText(colour); };
    return part(topColor) + u"," + part(bottomColor) + u"," + part(leftColor) + u"," + part(rightColor);
}

Text BorderColors::toString() const
{
    // Left comes before bottom here, unlike in the pattern, so this text can't be parsed back.
    return u"BorderColors:[" + numberText(topColor) + u"," + numberText(leftColor) + u"," +
           numberText(bottomColor) + u"," + numberText(rightColor) + u"]";
}

}  // namespace fl
