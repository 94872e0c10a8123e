#include "fl/control/Framing.h"

#include <QtEndian>

namespace fl {

namespace {

constexpr qsizetype kChunk = 30000;
// This many units fit a chunk whatever they are, at three bytes each.
constexpr qsizetype kSureChunk = 65535 / 3;

template <class T>
void append(QByteArray& bytes, T number)
{
    char buffer[sizeof(T)];
    qToBigEndian(number, buffer);
    bytes.append(buffer, sizeof(T));
}

// The result never ends between the halves of a surrogate pair.
QStringView firstUnits(QStringView text, qsizetype count)
{
    if (count < text.size() && text[count - 1].isHighSurrogate())
        --count;
    return text.left(count);
}

}  // namespace

QByteArray frameMessage(const QByteArray& utf8)
{
    const QString text = QString::fromUtf8(utf8);
    QByteArray chunks;
    qint32 count = 0;
    for (QStringView rest = text; !rest.isEmpty(); ++count) {
        QStringView chunk = firstUnits(rest, kChunk);
        QByteArray bytes = chunk.toUtf8();
        if (bytes.size() > 65535) {
            chunk = firstUnits(rest, kSureChunk);
            bytes = chunk.toUtf8();
        }
        append(chunks, quint16(bytes.size()));
        chunks += bytes;
        rest = rest.mid(chunk.size());
    }
    QByteArray framed;
    append(framed, qint32(text.size()));
    append(framed, count);
    return framed + chunks;
}

}  // namespace fl
