#include "sample/kit/wire/Coding.h"

#include <QRegularExpression>
#include <QtEndian>

namespace sample {

namespace {

// With three bytes for each character, a piece is still short enough for its length.
constexpr qsizetype kPieceLength = 20'000;

template <class Number>
QByteArray bigEndian(Number number)
{
    QByteArray bytes(sizeof(number), '\0');
    qToBigEndian(number, bytes.data());
    return bytes;
}

}  // namespace

QByteArray packed(const QByteArray& plain)
{
    // Qt adds the original size in front, which isn't part of the compressed data.
    return qCompress(plain).mid(4);
}

QByteArray unpacked(const QByteArray& packed)
{
    const bool isPacked =
        packed.size() > 2 && packed[0] == 0x78 && qFromBigEndian<quint16>(packed.constData()) % 31 == 0;
    return isPacked ? qUncompress(QByteArray(4, '\0') + packed) : QByteArray();
}

QByteArray documentOf(const QByteArray& message)
{
    QByteArray document;
    for (qsizetype at = 8; at + 2 <= message.size();) {
        const auto length = qFromBigEndian<quint16>(message.constData() + at);
        document += message.mid(at + 2, length);
        at += 2 + length;
    }
    return document;
}

QByteArray inPieces(const QString& document)
{
    QByteArray pieces;
    qint32 count = 0;
    for (qsizetype at = 0; at < document.size(); ++count) {
        qsizetype end = std::min(at + kPieceLength, document.size());
        if (end < document.size() && document[end].isLowSurrogate())
            --end;
        pieces += piece(document.mid(at, end - at));
        at = end;
    }
    return bigEndian(count) + pieces;
}

QByteArray piece(const QString& text)
{
    const QByteArray utf8 = text.toUtf8();
    return bigEndian(quint16(utf8.size())) + utf8;
}

QString escaped(const QString& text)
{
    QString result;
    for (const QChar c : text) {
        if (c.unicode() >= 128 || QStringView(u"[/'+=%&?#").contains(c))
            result += u'[' + QString::number(c.unicode(), 16) + u']';
        else
            result += c;
    }
    return result;
}

QString unescaped(const QString& text)
{
    static const QRegularExpression escape(QStringLiteral("\\[([0-9a-fA-F]{1,4})\\]"));
    QString result;
    qsizetype at = 0;
    for (auto matches = escape.globalMatch(text); matches.hasNext();) {
        const QRegularExpressionMatch match = matches.next();
        result += QStringView(text).mid(at, match.capturedStart() - at);
        result += QChar(match.capturedView(1).toUShort(nullptr, 16));
        at = match.capturedEnd();
    }
    return result + text.mid(at);
}

}  // namespace sample
