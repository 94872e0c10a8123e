/*
 * Turns doubles into 32-bit integers and texts, reads numbers out of texts, and compares values
 * loosely. The readers for `Text` reduce it to ASCII and pass it to their `std::string_view`
 * twins, which strip blanks, find how many characters belong to the number, and give NaN when that
 * doesn't suit them. `looseEquals` builds on `readWhole` and calls itself for the members of
 * lists. Nothing is kept between calls.
 */
#include "platform/data/Numbers.h"

#include <cctype>
#include <cmath>

#include <QLocale>

namespace platform {

std::int32_t toInt32(double number)
{
    // NaN fails this comparison and goes on to the next test. -2147483648 goes on as well, and the
    // last line gives it unchanged.
    if (std::fabs(number) < 2147483648.0)
        return std::int32_t(number);
    if (!std::isfinite(number))
        return 0;
    // The remainder fits into 64 bits, and the unsigned step does the wrapping: 3000000000 becomes
    // -1294967296, and -4294967297 leaves the remainder -1 and ends as -1.
    return std::int32_t(std::uint32_t(std::int64_t(std::fmod(std::trunc(number), 4294967296.0))));
}

std::uint32_t rgb24(double colour)
{
    // Negative numbers wrap before they are masked: -1 gives 0xFFFFFF.
    return std::uint32_t(toInt32(colour)) & 0xFFFFFF;
}

double nearest(double number)
{
    // Adding 0.5 first would round 0.49999999999999994 up.
    const double below = std::floor(number);
    // -2.5 lies 0.5 above -3, so it becomes -2. For NaN the comparison is false and `below` is NaN
    // too.
    return number - below >= 0.5 ? below + 1 : below;
}

double away(double number)
{
    return number < 0 ? std::floor(number) : std::ceil(number);
}

namespace {

bool isBlank(char c)
{
    // The range runs from tab to carriage return. Unlike `std::isspace`, this doesn't depend on
    // the C locale.
    return c == ' ' || (c >= '\t' && c <= '\r');
}

bool isDigit(char c)
{
    return c >= '0' && c <= '9';
}

// The result points into the caller's characters and is valid only as long as they are.
std::string_view withoutBlanks(std::string_view text)
{
    while (!text.empty() && isBlank(text.front()))
        text.remove_prefix(1);
    while (!text.empty() && isBlank(text.back()))
        text.remove_suffix(1);
    return text;
}

// The part of a text that may be a number: everything up to the first character that no number contains.
std::string asciiOf(const Text& text)
{
    std::string ascii;
    // `trimmed` also removes blanks beyond ASCII, which `withoutBlanks` doesn't know, so it has to
    // come before the cut.
    for (const QChar c : text.view().trimmed()) {
        if (c.unicode() >= 0x80) {
            // The mark keeps a trace of what was cut off: "5é" becomes "5?", which `readInt` takes
            // as 5 but `readWhole` refuses.
            ascii += '?';
            break;
        }
        ascii += char(c.unicode());
    }
    return ascii;
}

std::size_t countDigits(std::string_view text, std::size_t from)
{
    // `from` may be the end of the text, which gives 0.
    std::size_t end = from;
    while (end < text.size() && isDigit(text[end]))
        ++end;
    return end - from;
}

bool isHex(std::string_view text)
{
    // "0x" alone doesn't count as hexadecimal, so `readInt` reads just its 0.
    return text.size() > 2 && text[0] == '0' && (text[1] == 'x' || text[1] == 'X') && std::isxdigit(text[2]);
}

// `used` gets the number of characters that belong to the number.
double readHex(std::string_view text, std::size_t& used)
{
    double number = 0;
    for (used = 2; used < text.size() && std::isxdigit(text[used]); ++used) {
        const char c = text[used];
        // `c | 0x20` makes a letter small, so F and f both give 15, and "0x1F" is 1 * 16 + 15 =
        // 31. A double can't overflow here as an integer would.
        number = number * 16 + (isDigit(c) ? c - '0' : (c | 0x20) - 'a' + 10);
    }
    return number;
}

// The length of the decimal number that the text starts with, without its sign; 0 when there is none.
std::size_t decimalLength(std::string_view text)
{
    const std::size_t whole = countDigits(text, 0);
    std::size_t length = whole;
    if (length < text.size() && text[length] == '.') {
        const std::size_t fraction = countDigits(text, length + 1);
        // A point needs a digit on at least one side: "5." and ".5" are numbers, "." isn't.
        if (whole + fraction == 0)
            return 0;
        length += 1 + fraction;
    }
    if (length > 0 && length < text.size() && (text[length] == 'e' || text[length] == 'E')) {
        std::size_t exponent = length + 1;
        if (exponent < text.size() && (text[exponent] == '+' || text[exponent] == '-'))
            ++exponent;
        // An "e" without digits after it is left out: "2e+" has length 1, "2e+3" has length 4.
        if (const std::size_t digits = countDigits(text, exponent))
            length = exponent + digits;
    }
    return length;
}

// The C locale reads a point as the decimal sign whatever the user's language is. Callers pass
// only the characters they have measured, without the sign.
double convert(std::string_view decimal)
{
    // Gives infinity for what is too large, and 0 for what is too small.
    return QLocale::c().toDouble(QString::fromLatin1(decimal.data(), qsizetype(decimal.size())));
}

// Takes a sign off the text and gives it as a factor.
double takeSign(std::string_view& text)
{
    const char first = text.empty() ? ' ' : text.front();
    if (first == '-' || first == '+')
        text.remove_prefix(1);
    return first == '-' ? -1 : 1;
}

}  // namespace

double readInt(std::string_view utf8)
{
    std::string_view text = withoutBlanks(utf8);
    const double sign = takeSign(text);
    std::size_t length = 0;
    // The sign is already off, so "-0x10" is -16 here.
    if (isHex(text))
        return sign * readHex(text, length);
    length = countDigits(text, 0);
    return length ? sign * convert(text.substr(0, length)) : kNaN;
}

double readInt(const Text& text)
{
    // The temporary string lives until the call returns, so the view of it stays valid.
    return readInt(asciiOf(text));
}

double readReal(std::string_view utf8)
{
    std::string_view text = withoutBlanks(utf8);
    const double sign = takeSign(text);
    const std::size_t length = decimalLength(text);
    return length ? sign * convert(text.substr(0, length)) : kNaN;
}

double readReal(const Text& text)
{
    return readReal(asciiOf(text));
}

double readWhole(const Text& text)
{
    return readWhole(std::string_view(asciiOf(text)));
}

double readWhole(std::string_view utf8)
{
    std::string_view rest = withoutBlanks(utf8);
    if (rest.empty())
        return 0;

    std::size_t length = 0;
    // This comes before the sign is taken, so "-0x10" is NaN here: after the sign, only the 0 of
    // "0x10" would count as decimal.
    if (isHex(rest)) {
        const double number = readHex(rest, length);
        return length == rest.size() ? number : kNaN;
    }
    const double sign = takeSign(rest);
    length = decimalLength(rest);
    return length && length == rest.size() ? sign * convert(rest) : kNaN;
}

Text numberText(double number)
{
    if (std::isnan(number))
        return u"NaN";
    if (std::isinf(number))
        return number < 0 ? Text(u"-Infinity") : Text(u"Infinity");
    const double size = std::fabs(number);
    // Zero is named apart because it lies below 1e-6 but needs no exponent.
    const bool isPlain = size == 0 || (size >= 1e-6 && size < 1e21);
    // Adding 0 takes the sign off a zero. Qt writes an exponent with two digits, even if one is enough.
    return Text(QString::number(number + 0, isPlain ? 'f' : 'e', QLocale::FloatingPointShortest)
                    .replace(QStringLiteral("e-0"), QStringLiteral("e-")));
}

int decimalsOf(double number)
{
    // Whole numbers, NaN and infinity have no point in their text and give 0.
    const QString text = numberText(number).string();
    const qsizetype point = text.indexOf(u'.');
    return point < 0 ? 0 : int(text.size() - point - 1);
}

Text fixedText(double number, int decimals)
{
    return std::isfinite(number) ? Text(QString::number(number, 'f', decimals)) : numberText(number);
}

namespace {

// The first rule of equality, on values of any two kinds.
bool areSimilar(const Value& a, const Value& b)
{
    if (a.isNone() || b.isNone())
        return a.isNone() && b.isNone();
    // A flag becomes a number and the rules start again, so true equals "1" by way of 1. Two flags
    // skip this and are compared at the end.
    if (a.isFlag() != b.isFlag())
        return a.isFlag() ? areSimilar(double(a.flag()), b) : areSimilar(a, double(b.flag()));
    if (a.isNumber() && b.isText())
        return a.number() == readWhole(b.text());
    if (a.isText() && b.isNumber())
        return readWhole(a.text()) == b.number();
    const auto isPlain = [](const Value& value) { return value.isText() || value.isNumber(); };
    // Something that is neither text nor number is compared by its text. Against a number, that
    // text is then read as one in the second round.
    if (isPlain(a) != isPlain(b))
        return isPlain(a) ? areSimilar(a, textOf(b)) : areSimilar(textOf(a), b);
    return a == b;
}

bool haveEqualMembers(const AnyList& a, const AnyList& b)
{
    if (a.size() != b.size())
        return false;
    for (int i = 0; i < a.size(); ++i) {
        // Members follow the full rules, so NaN equals NaN in lists and nested lists are compared
        // in depth.
        if (!looseEquals(a.valueAt(i), b.valueAt(i)))
            return false;
    }
    return true;
}

}  // namespace

bool looseEquals(const Value& a, const Value& b)
{
    if (areSimilar(a, b))
        return true;
    if (a.isNone() || b.isNone())
        return false;
    // Numbers that are equal have been dealt with above, so only a pair of NaN is left to accept.
    if (a.isNumber())
        return std::isnan(a.number()) && b.isNumber() && std::isnan(b.number());
    if (const auto list = a.object<AnyList>()) {
        const auto other = b.object<AnyList>();
        return other && haveEqualMembers(*list, *other);
    }
    // Only `a` is asked, so the order of the arguments can matter.
    const auto* own = as<HasEquals>(a.object());
    return own && own->equals(b);
}

}  // namespace platform
