#include "fl/util/Codings.h"

#include "platform/text/Markup.h"

using namespace Qt::StringLiterals;

namespace fl::Tool {

namespace {

// The server's marker for the text "0x0", which it writes with and without the "@".
const QStringView kZeroMarker = u"\\##@BUILD_IN_00xx00##//";
const QStringView kOtherZeroMarker = u"\\##BUILD_IN_00xx00##//";

bool isCoded(char16_t unit)
{
    return unit >= 128 || QStringView(u"[/'+=%&?#").contains(unit);
}

int hexDigit(QChar unit)
{
    const char16_t lower = unit.unicode() | 0x20;
    if (unit >= u'0' && unit <= u'9')
        return unit.unicode() - u'0';
    return lower >= u'a' && lower <= u'f' ? lower - u'a' + 10 : -1;
}

// The character code between brackets, read as far as it is valid.
char16_t codeOf(QStringView digits)
{
    digits = digits.mid(std::find_if_not(digits.begin(), digits.end(), [](QChar c) { return c.isSpace(); }) -
                        digits.begin());
    const bool negative = digits.startsWith(u'-');
    if (negative || digits.startsWith(u'+'))
        digits = digits.mid(1);
    if (digits.startsWith(u"0x", Qt::CaseInsensitive))
        digits = digits.mid(2);

    unsigned code = 0;
    for (const QChar digit : digits) {
        const int value = hexDigit(digit);
        if (value < 0)
            break;
        code = code * 16 + unsigned(value);
    }
    return char16_t(negative ? 0 - code : code);
}

// Whether this bracket belongs to a CDATA section, and so isn't an escape.
bool opensSection(QStringView text, qsizetype bracket)
{
    const QStringView opening = u"<![CDATA[";
    return (bracket >= 2 && text.mid(bracket - 2).startsWith(opening)) ||
           (bracket >= 8 && text.mid(bracket - 8).startsWith(opening));
}

}  // namespace

Text byteEncode(const Text& text, bool all)
{
    const QStringView view = text.view();
    if (!text ||
        (!all && std::none_of(view.begin(), view.end(), [](QChar c) { return isCoded(c.unicode()); })))
        return text;

    QString coded;
    coded.reserve(view.size() * (all ? 4 : 1));
    for (const QChar unit : view) {
        if (all || isCoded(unit.unicode()))
            coded += u'[' + QString::number(unit.unicode(), 16) + u']';
        else
            coded += unit;
    }
    return Text(coded);
}

Text byteDecode(const Text& text)
{
    const QStringView view = text.view();
    const qsizetype lastClosing = view.lastIndexOf(u']');
    if (lastClosing < 0 || !view.contains(u'['))
        return text;
    // "^[a,b]^" holds several values, and its own brackets aren't escapes.
    const bool isArray = view.startsWith(u"^[") && view.endsWith(u"]^");

    QString plain;
    plain.reserve(view.size());
    for (qsizetype i = 0; i < view.size(); ++i) {
        const bool mayOpen =
            view[i] == u'[' && i < lastClosing && !(isArray && i == 1) && !opensSection(view, i);
        const qsizetype closing = mayOpen ? view.indexOf(u']', i) : -1;
        if (closing <= i + 1) {
            plain += view[i];
            continue;
        }
        plain += QChar(codeOf(view.mid(i + 1, closing - i - 1)));
        i = closing;
    }
    return Text(plain);
}

Text encodeCDATA(const Text& text)
{
    if (!text)
        return text;
    QString coded = text.string();
    return Text(coded.replace(u"]]"_s, u"]] "_s).replace(u"0x0"_s, kZeroMarker.toString()));
}

Text decodeCDATA(const Text& text)
{
    if (!text)
        return text;
    QString plain = text.string();
    return Text(plain.replace(u"]] "_s, u"]]"_s)
                    .replace(kZeroMarker.toString(), u"0x0"_s)
                    .replace(kOtherZeroMarker.toString(), u"0x0"_s));
}

Text encodeNL(const Text& text)
{
    if (!text)
        return text;
    QString coded = text.string();
    return Text(coded.replace(u"\\"_s, u"\\\\"_s).replace(u"\r"_s, u"\\n"_s));
}

Text decodeNL(const Text& text)
{
    if (!text)
        return text;
    QString plain;
    qsizetype backslashes = 0;
    for (const QChar unit : text.view()) {
        if (unit == u'\\') {
            ++backslashes;
            continue;
        }
        const bool isBreak = unit == u'n' && backslashes % 2 == 1;
        plain += QString((isBreak ? backslashes : backslashes + 1) / 2, u'\\');
        plain += isBreak ? QChar(u'\r') : unit;
        backslashes = 0;
    }
    return Text(plain + QString((backslashes + 1) / 2, u'\\'));
}

Text escapeHtmlText(const Text& text)
{
    if (!text)
        return text;
    QString escaped = text.string();
    return Text(escaped.replace(u"<"_s, u"&#60;"_s).replace(u">"_s, u"&#62;"_s));
}

Text convertHTMLSymbol(const Text& text)
{
    return text.view().contains(u"&#")
               ? Text(platform::readReferences(text.view(), platform::References::decimal))
               : text;
}

Text toConstantInJavaScript(const Text& text, const Text& quote)
{
    if (!text)
        return text;
    QString escaped = text.string();
    return Text(escaped.replace(u"\\"_s, u"\\\\"_s).replace(quote.string(), u'\\' + quote.string()));
}

QByteArray decodeToByteArray(const Text& hex)
{
    const auto digit = [](QChar unit) { return unit.unicode() - (unit <= u'9' ? 48 : 55); };
    const QStringView view = hex.view();
    QByteArray bytes(view.size() / 2, Qt::Uninitialized);
    for (qsizetype i = 0; i < bytes.size(); ++i)
        bytes[i] = char(digit(view[2 * i]) * 16 + digit(view[2 * i + 1]));
    return bytes;
}

Text hashPassword(const Text& password, const QByteArray& mask)
{
    if (!password || mask.isEmpty())
        return password;
    QByteArray hidden;
    for (const QChar unit : password.view())
        hidden += char(unit.unicode() ^ mask[hidden.size() % mask.size()]);
    return Text(u"\\pwd"_s + QString::fromLatin1(hidden.toHex()));
}

Text unhashPassword(const Text& text, const QByteArray& mask)
{
    const QStringView marker = u"\\pwd";
    if (!text.view().startsWith(marker) || mask.isEmpty())
        return text;
    QByteArray plain = QByteArray::fromHex(text.view().mid(marker.size()).toLatin1());
    for (qsizetype i = 0; i < plain.size(); ++i)
        plain[i] = char(plain[i] ^ mask[i % mask.size()]);
    return Text(QString::fromLatin1(plain));
}

}  // namespace fl::Tool
