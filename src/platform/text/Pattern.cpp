#include "platform/text/Pattern.h"

#include <QRegularExpression>

namespace platform {

namespace {

const QString kBlanks = QStringLiteral(
    R"(\s\x{a0}\x{1680}\x{2000}-\x{200a}\x{2028}\x{2029}\x{202f}\x{205f}\x{3000}\x{feff})");

// Whether a text begins with an escape that stands for several characters.
bool isSet(QStringView text)
{
    return text.size() > 1 && text[0] == u'\\' && QStringView(u"dDsSwW").contains(text[1]);
}

// An escape, or a character that stands for itself.
QString translated(const QRegularExpressionMatch& part)
{
    const QString text = part.captured();
    if (part.hasCaptured(1))
        return QStringLiteral("\\x{%1}").arg(part.captured(1));
    if (text == u"\\v")
        return QStringLiteral("\\x0b");
    const bool isKnown = text.size() < 2 || !text[1].isLetter() || isSet(text) ||
                         QStringView(u"bBcfknrtx").contains(text[1]);
    return isKnown ? text : text.sliced(1);
}

}  // namespace

QRegularExpression expressionOf(const Text& pattern)
{
    static const QRegularExpression parts(QStringLiteral(R"(\\u([0-9A-Fa-f]{4})|\\?.)"),
                                          QRegularExpression::DotMatchesEverythingOption);
    QString result;
    // Where the brackets begin that are open; -1 for none.
    qsizetype begin = -1;
    bool isAfterSet = false;
    for (const QRegularExpressionMatch& part : parts.globalMatch(pattern.string())) {
        QString text = translated(part);
        if (begin < 0) {
            if (text == u"[")
                begin = result.size();
            else if (text == u"\\s" || text == u"\\S")
                text = (text == u"\\s" ? QStringLiteral("[") : QStringLiteral("[^")) + kBlanks + u']';
            else if (text == u"$")
                text = QStringLiteral("\\z");
        } else if (text == u"]") {
            // Brackets may be empty.
            const QString open = result.sliced(begin);
            if (open == u"[" || open == u"[^") {
                result.truncate(begin);
                text = open == u"[" ? QStringLiteral("(?!)") : QStringLiteral("[\\s\\S]");
            }
            begin = -1;
        } else if (text == u"[" ||
                   (text == u"-" && (isAfterSet || isSet(pattern.view().sliced(part.capturedEnd()))))) {
            text.prepend(u'\\');
        } else if (text == u"\\s") {
            text = kBlanks;
        }
        isAfterSet = isSet(part.capturedView());
        result += text;
    }
    return QRegularExpression(result);
}

}  // namespace platform
