/*
 * Searches texts with ECMA-262 patterns by rewriting them for `QRegularExpression`. `findPattern`
 * calls `compile` when the pattern changes; `compile` runs a `Translator`, which walks through the
 * pattern once and appends its counterpart to `out_`. Pattern and text must both have their
 * surrogates replaced in the same way, or they wouldn't meet. What the translator refuses and what
 * the engine refuses end alike, in a trace and an expression that matches everything.
 */
#include "platform/data/Pattern.h"

#include "platform/base/Guard.h"

#include <algorithm>
#include <stdexcept>

#include <QRegularExpression>

namespace platform {

namespace {

// Carries an error from the translator or the engine up to `compile`, which catches it.
class BadPattern : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// ECMA-262 searches UTF-16 units, Qt's engine whole characters. So each surrogate unit, in the pattern and in
// the text, becomes a character of its own from a private plane.
constexpr char32_t kFirstSurrogate = 0xD800;
constexpr char32_t kLastSurrogate = 0xDFFF;
// Added to a surrogate unit, this gives U+10D800 to U+10DFFF.
constexpr char32_t kPrivate = 0x100000;

QString withoutSurrogates(const QString& text)
{
    const auto isSurrogate = [](QChar c) { return c.isSurrogate(); };
    // Texts without surrogates are given back without being rebuilt.
    if (std::none_of(text.begin(), text.end(), isSurrogate))
        return text;

    QString units;
    for (const QChar c : text) {
        if (c.isSurrogate()) {
            // A pair turns into two characters: D83D DE00 becomes U+10D83D and U+10DE00, so "."
            // matches one half of it, as in ECMA-262.
            const char32_t character = kPrivate + c.unicode();
            units += QChar(QChar::highSurrogate(character));
            units += QChar(QChar::lowSurrogate(character));
        } else {
            units += c;
        }
    }
    return units;
}

// The characters that "\s" stands for, as the content of a character class.
constexpr QStringView kBlanks =
    uR"(\x{9}-\x{d}\x{20}\x{a0}\x{1680}\x{2000}-\x{200a}\x{2028}\x{2029}\x{202f}\x{205f}\x{3000}\x{feff})";
// The complement is written out so that it can stand among other members of a class, where a
// leading "^" would turn those around too. It has to change together with `kBlanks`.
constexpr QStringView kNoBlanks =
    uR"(\x{0}-\x{8}\x{e}-\x{1f}\x{21}-\x{9f}\x{a1}-\x{167f}\x{1681}-\x{1fff}\x{200b}-\x{2027}\x{202a}-\x{202e})"
    uR"(\x{2030}-\x{205e}\x{2060}-\x{2fff}\x{3001}-\x{fefe}\x{ff00}-\x{10ffff})";

// Translates an ECMA-262 pattern for Qt's engine. Whatever both read the same way is copied.
class Translator
{
public:
    // `pattern_` is only a view, so the pattern must outlive the translator. The groups are
    // counted ahead because a reference can stand before its group.
    explicit Translator(QStringView pattern) : pattern_(pattern), groups_(countGroups()) {}

    QString run()
    {
        while (place_ < pattern_.size())
            term();
        return out_;
    }

private:
    // Past the end this gives 0, so the other methods can look ahead without testing the length
    // first.
    char16_t at(qsizetype place) const { return place < pattern_.size() ? pattern_.at(place).unicode() : 0; }
    bool next(const char16_t* text) const { return pattern_.mid(place_).startsWith(QStringView(text)); }

    int countGroups() const
    {
        int count = 0;
        bool inClass = false;
        for (qsizetype i = 0; i < pattern_.size(); ++i) {
            const char16_t c = at(i);
            if (c == '\\')
                ++i;
            else if (c == '[' || c == ']')
                inClass = c == '[';
            else if (c == '(' && !inClass)
                count += at(i + 1) != '?' || (at(i + 2) == '<' && at(i + 3) != '=' && at(i + 3) != '!');
        }
        return count;
    }

    void term()
    {
        const char16_t c = at(place_);
        if (c == '*' || c == '+' || c == '?' || isRange())
            return quantifier();
        // This is set before the branches, since `group` takes it back: nothing can be repeated
        // right after an opening bracket. After a closing one it stays true, so that a whole group
        // can be repeated.
        canRepeat_ = true;
        if (c == '(')
            return group();
        if (c == '[')
            return characterClass();
        if (c == '\\')
            return escape();
        ++place_;
        // The four line ends of ECMA-262 are spelled out, as the engine's own "." follows its
        // newline setting.
        if (c == '.')
            out_ += uR"([^\n\r\x{2028}\x{2029}])";
        else if (c == '$')
            out_ += u"\\z";
        else if (c == '^' || c == '|' || c == ')')
            out_ += QChar(c);
        else
            out_ += literal(c);
        if (c == '^' || c == '$' || c == '|')
            canRepeat_ = false;
    }

    // "{2}", "{2,}" or "{2,3}"; any other brace stands for itself.
    bool isRange() const
    {
        static const QRegularExpression range(QStringLiteral("\\A\\{[0-9]+(,[0-9]*)?\\}"));
        // The brace is tested first, so that the rest of the pattern is copied only where a range
        // can begin.
        return at(place_) == '{' && range.match(pattern_.mid(place_).toString()).hasMatch();
    }

    void quantifier()
    {
        if (!canRepeat_)
            throw BadPattern("nothing to repeat");
        // For a brace `isRange` has already made sure that the closing one exists.
        const qsizetype end = at(place_) == '{' ? pattern_.indexOf(u'}', place_) + 1 : place_ + 1;
        out_ += pattern_.mid(place_, end - place_);
        place_ = end;
        if (at(place_) == '?') {
            out_ += u'?';
            ++place_;
        }
        // A second quantifier is refused. Otherwise the engine would take "a*+" as a possessive
        // repetition, which ECMA-262 doesn't have.
        canRepeat_ = false;
    }

    void group()
    {
        canRepeat_ = false;
        qsizetype end = place_ + 1;
        // Longer openings are tested before the shorter ones they begin with: "(?<=" before "(?<",
        // and "(?" last.
        if (next(u"(?:") || next(u"(?=") || next(u"(?!"))
            end = place_ + 3;
        else if (next(u"(?<=") || next(u"(?<!"))
            end = place_ + 4;
        else if (next(u"(?<"))
            end = pattern_.indexOf(u'>', place_) + 1;
        else if (next(u"(?"))
            end = 0;
        if (end == 0)
            throw BadPattern("unknown kind of group");
        out_ += pattern_.mid(place_, end - place_);
        place_ = end;
    }

    void escape()
    {
        const char16_t c = at(place_ + 1);
        if (c == 'b' || c == 'B') {
            out_ += pattern_.mid(place_, 2);
            place_ += 2;
        } else if (c >= '1' && c <= '9' && backReference()) {
            return;
        } else if (c == 'k' && at(place_ + 2) == '<') {
            out_ += u"\\k";
            place_ += 2;
        } else if (const QStringView set = classEscape(); !set.isEmpty()) {
            out_ += u'[';
            out_ += set;
            out_ += u']';
        } else {
            out_ += literal(unit());
        }
    }

    // A reference to a group that didn't take part in the match matches the empty text.
    bool backReference()
    {
        qsizetype end = place_ + 1;
        while (at(end) >= '0' && at(end) <= '9')
            ++end;
        const QString number = pattern_.mid(place_ + 1, end - place_ - 1).toString();
        // `place_` hasn't moved yet, so the caller can try another reading: with one group, "\12"
        // is octal and means a line feed. The limit on digits comes before the conversion.
        if (number.size() > 3 || number.toInt() > groups_)
            return false;
        // The condition asks whether the group took part: "\1" becomes "(?(1)\g{1})", which is
        // empty if it didn't.
        out_ += QStringLiteral("(?(%1)\\g{%1})").arg(number);
        place_ = end;
        return true;
    }

    // "\d" and its kin as content of a character class, or "".
    QStringView classEscape()
    {
        const char16_t kind = at(place_) == '\\' ? at(place_ + 1) : 0;
        // An empty result leaves `place_` where it was, so callers can try this first and go on to
        // `unit`.
        if (kind == 0 || !QStringView(u"dDwWsS").contains(QChar(kind)))
            return {};
        place_ += 2;
        if (kind == 's')
            return kBlanks;
        return kind == 'S' ? kNoBlanks : pattern_.mid(place_ - 2, 2);
    }

    // One UTF-16 unit, written as itself or escaped.
    char16_t unit()
    {
        const char16_t c = at(place_++);
        if (c != '\\')
            return c;
        if (place_ == pattern_.size())
            throw BadPattern("nothing after the last backslash");
        const char16_t kind = at(place_++);
        switch (kind) {
            case 't':
                return '\t';
            case 'n':
                return '\n';
            case 'v':
                return '\v';
            case 'f':
                return '\f';
            case 'r':
                return '\r';
            case 'x':
                return hex(2, kind);
            case 'u':
                return hex(4, kind);
            case 'c':
                // The low five bits of the letter are the control character: "\cA" gives 1.
                if (const char16_t letter = at(place_) | 0x20; letter >= 'a' && letter <= 'z') {
                    ++place_;
                    return letter & 31;
                }
                // Without a letter the backslash stands for itself, and stepping back lets the "c"
                // be read as the next character.
                --place_;
                return '\\';
            default:
                return kind >= '0' && kind <= '7' ? octal(kind) : kind;
        }
    }

    char16_t hex(int digits, char16_t otherwise)
    {
        const QStringView text = pattern_.mid(place_, digits);
        const auto isHex = [](QChar c) { return c.unicode() < 128 && std::isxdigit(c.unicode()); };
        // With too few digits the escape is just its letter: "\xZZ" matches "xZZ".
        if (text.size() < digits || !std::all_of(text.begin(), text.end(), isHex))
            return otherwise;
        place_ += digits;
        return char16_t(text.toUShort(nullptr, 16));
    }

    char16_t octal(char16_t first)
    {
        int value = first - '0';
        // The test keeps the value within 255: "\377" is read whole, but "\400" stops at 32 and
        // leaves the last 0 as a character of its own.
        while (at(place_) >= '0' && at(place_) <= '7' && value * 8 + 7 <= 255)
            value = value * 8 + (at(place_++) - '0');
        return char16_t(value);
    }

    void characterClass()
    {
        ++place_;
        const bool isNegated = at(place_) == '^';
        place_ += isNegated;
        QString content;
        // A "]" right at the start ends the class, so "[]" and "[^]" are empty. Past the end `at`
        // gives 0, so the loop needs the test inside to stop.
        while (at(place_) != ']') {
            if (place_ >= pattern_.size())
                throw BadPattern("a class without an end");
            content += classMember();
        }
        ++place_;
        // The engine would take the "]" of an empty class as its first member. So "[]" becomes a
        // group that never matches, and "[^]" a class of all characters.
        if (content.isEmpty() && !isNegated)
            out_ += u"(?!)";
        else if (content.isEmpty())
            out_ += u"[\\x{0}-\\x{10ffff}]";
        else
            out_ += (isNegated ? QStringLiteral("[^%1]") : QStringLiteral("[%1]")).arg(content);
    }

    QString classMember()
    {
        if (const QStringView set = classEscape(); !set.isEmpty())
            return set.toString();
        const char16_t first = classUnit();
        // A hyphen before the closing bracket is left for the next round, which takes it as a
        // plain member, as in "[a-]".
        if (at(place_) != '-' || at(place_ + 1) == ']' || place_ + 1 >= pattern_.size())
            return literal(first);
        ++place_;
        // A set can't end a range, so "[a-\d]" holds the letter, the hyphen and the digits.
        if (const QStringView set = classEscape(); !set.isEmpty())
            return literal(first) + literal(u'-') + set.toString();
        const char16_t last = classUnit();
        // The units are compared before surrogates are moved, so the order is that of the pattern.
        if (last < first)
            throw BadPattern("a range out of order");
        return range(first, last);
    }

    char16_t classUnit()
    {
        // In a class "\b" means a backspace, while outside `escape` copies it as a word boundary.
        if (!next(u"\\b"))
            return unit();
        place_ += 2;
        return '\b';
    }

    static QString character(char32_t c) { return QStringLiteral("\\x{%1}").arg(uint(c), 0, 16); }

    static QString literal(char16_t c)
    {
        // Everything but ASCII letters and digits is written by its code, so no character can gain
        // a special meaning in the output: "-" becomes "\x{2d}".
        if (c < 128 && std::isalnum(c))
            return QChar(c);
        return character(QChar::isSurrogate(c) ? kPrivate + c : c);
    }

    // Splits a range around the surrogates, as only they are moved: D000 to E000 becomes
    // D000-D7FF, 10D800-10DFFF and E000-E000. Parts that the range doesn't touch come out empty.
    static QString range(char32_t first, char32_t last)
    {
        const auto part = [](char32_t from, char32_t to, char32_t offset = 0) {
            return from > to ? QString() : character(from + offset) + u'-' + character(to + offset);
        };
        return part(first, std::min(last, char32_t(kFirstSurrogate - 1))) +
               part(std::max(first, kFirstSurrogate), std::min(last, kLastSurrogate), kPrivate) +
               part(std::max(first, char32_t(kLastSurrogate + 1)), last);
    }

    // This must stay above `groups_`: members are set in the order of their declaration, and
    // `countGroups` reads the pattern.
    QStringView pattern_;
    int groups_;
    qsizetype place_ = 0;
    QString out_;
    bool canRepeat_ = false;
};

QRegularExpression compile(const Text& pattern)
{
    try {
        QRegularExpression expression(Translator(pattern.view()).run());
        // The translator doesn't check everything itself. Brackets that don't pair up, for
        // example, are found here by the engine.
        if (!expression.isValid())
            throw BadPattern(expression.errorString().toStdString());
        return expression;
    } catch (const BadPattern& error) {
        trace(u"invalid pattern: " + pattern + u", " + Text(QString::fromUtf8(error.what())));
        // A default expression has an empty pattern, which matches any text.
        return QRegularExpression();
    }
}

}  // namespace

bool findPattern(const Text& pattern, const Text& text)
{
    // The lines of a text are tested one after the other with the same pattern.
    static Text lastPattern;
    // Both statics change without a lock, so calls must come one at a time.
    static QRegularExpression expression;
    if (!(pattern == lastPattern)) {
        expression = compile(pattern);
        // A pattern that failed is remembered too, so it is traced once and not for each line.
        lastPattern = pattern;
    }
    return expression.match(withoutSurrogates(text.string())).hasMatch();
}

}  // namespace platform
