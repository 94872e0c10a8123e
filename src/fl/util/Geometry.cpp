/*
 * Turns sizes, points and edge values into texts and back. Each parser cuts the text at its
 * separator and reads the pieces by position; pieces beyond the expected ones are ignored.
 */
#include "fl/util/Geometry.h"

namespace fl {

using platform::numberText;
using platform::readInt;
using platform::readReal;
using platform::toInt32;

namespace {

// The n-th piece of a text between separators; empty when there is none.
Text piece(const Text& text, char16_t separator, int n)
{
    return Text(text.string().section(separator, n, n));
}

}  // namespace

Dimension Dimension::parse(const Text& text)
{
    // "8.5x11" gives 8.5 and 11.
    return {readReal(piece(text, u'x', 0)), readReal(piece(text, u'x', 1))};
}

Text Dimension::toString() const
{
    return numberText(width) + u"x" + numberText(height);
}

Position Position::parse(const Text& text)
{
    return {readReal(piece(text, u',', 0)), readReal(piece(text, u',', 1))};
}

Text Position::toString() const
{
    // This form can't be parsed back: the first piece of "Point[1,2]" would be "Point[1".
    return u"Point[" + numberText(x) + u"," + numberText(y) + u"]";
}

Insets::Insets(double top, double left, double bottom, double right)
    : top(toInt32(top)), left(toInt32(left)), bottom(toInt32(bottom)), right(toInt32(right))
{}

Insets Insets::parse(const Text& text)
{
    // The pieces pass through the constructor for doubles, so one that reads as NaN becomes 0.
    return {readInt(piece(text, u',', 0)), readInt(piece(text, u',', 1)), readInt(piece(text, u',', 2)),
            readInt(piece(text, u',', 3))};
}

Text Insets::toString() const
{
    return u"Insets[" + numberText(top) + u"," + numberText(left) + u"," + numberText(bottom) + u"," +
           numberText(right) + u"]";
}

}  // namespace fl
