#pragma once

#include "platform/base/Text.h"
#include "platform/base/Value.h"

#include <cstdint>
#include <string_view>

namespace platform {

// Numbers are doubles, and an unset one is NaN. Casting NaN to an integer is undefined, so every conversion
// goes through one of these.
std::int32_t toInt32(double number);  // cuts towards zero, wraps to 32 bits, 0 for NaN and infinity
std::uint32_t rgb24(double colour);   // only to paint a colour

double nearest(double number);  // half up
double away(double number);     // away from zero

// Reads leading blanks, a sign and decimal digits (hexadecimal after 0x), and stops at the first character
// that doesn't fit. Without a digit it is NaN.
double readInt(std::string_view utf8);
double readInt(const Text& text);
// The longest leading decimal number with fraction and exponent: "12px" is 12, "" is NaN.
double readReal(std::string_view utf8);
double readReal(const Text& text);
// The whole text, blanks at both ends allowed: "" is 0, "5x" is NaN. Only for loose equality and validity
// tests.
double readWhole(std::string_view utf8);
double readWhole(const Text& text);

// The shortest text that reads back to the same number; an exponent only below 1e-6 and from 1e21 on.
Text numberText(double number);
// How many decimals `numberText` gives: 2 for 0.25.
int decimalsOf(double number);
// The number with exactly this many decimals: 0.5 with 2 is "0.50".
Text fixedText(double number, int decimals);

// Equal, or both unset.
constexpr bool sameNumber(double a, double b)
{
    return a == b || (a != a && b != b);
}

// Loose equality of the system: a text and a number are equal when the text reads as that number, a flag
// counts as 0 or 1, NaN equals NaN, lists compare member by member, `a` may have its own `equals`.
bool looseEquals(const Value& a, const Value& b);

// An object's own idea of equality, asked by `looseEquals`.
class HasEquals
{
public:
    virtual bool equals(const Value& other) const = 0;

protected:
    ~HasEquals() = default;
};

}  // namespace platform
