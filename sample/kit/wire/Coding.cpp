#include "sample/kit/wire/Coding.h"

#include <zlib.h>

#include <QRegularExpression>
#include <QtEndian>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// With three bytes for each character, a piece is still short enough for its length.
constexpr qsizetype kPieceLength = 20'000;
constexpr qsizetype kMostUnpacked = 32 << 20;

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
    // Kept, since the room for the largest message takes longer to get than most messages to answer.
    static QByteArray plain(kMostUnpacked, Qt::Uninitialized);
    uLongf size = kMostUnpacked;
    const int result = uncompress(reinterpret_cast<Bytef*>(plain.data()), &size,
                                  reinterpret_cast<const Bytef*>(packed.constData()), uLong(packed.size()));
    return result == Z_OK ? plain.left(qsizetype(size)) : QByteArray();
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

QString printable(const QString& text)
{
    QString result;
    for (const QChar c : text)
        result += c.category() == QChar::Other_Control && c != u'\n'
                      ? u"\\x%1"_s.arg(int(c.unicode()), 2, 16, QChar(u'0'))
                      : QString(c);
    return result;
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
    static const QRegularExpression escape(u"\\[([0-9a-fA-F]{1,4})\\]"_s);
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
