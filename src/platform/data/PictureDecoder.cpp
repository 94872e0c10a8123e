#include "platform/data/PictureDecoder.h"

#include <QBuffer>
#include <QImageReader>
#include <QPainter>
#include <QSvgRenderer>
#include <QXmlStreamReader>

namespace platform {

namespace {

constexpr qint64 kMostPixels = 64 << 20;
constexpr int kMostLevels = 200;

bool isReasonable(QSize size)
{
    return !size.isEmpty() && qint64(size.width()) * size.height() <= kMostPixels;
}

// Qt would open the files that a drawing names, and follow its levels down to the end of the stack.
bool isHarmless(const QByteArray& drawing)
{
    QXmlStreamReader xml(drawing);
    int level = 0;
    while (!xml.atEnd()) {
        const auto token = xml.readNext();
        if (token == QXmlStreamReader::EndElement)
            --level;
        if (token != QXmlStreamReader::StartElement)
            continue;
        if (++level > kMostLevels)
            return false;
        if (xml.name() != u"image")
            continue;
        for (const QXmlStreamAttribute& attribute : xml.attributes()) {
            if (attribute.name() == u"href" && !attribute.value().startsWith(u"data:"))
                return false;
        }
    }
    return !xml.hasError();
}

QImage paintDrawing(const QByteArray& bytes)
{
    if (!isHarmless(bytes))
        return {};
    QSvgRenderer drawing(bytes);
    if (!drawing.isValid() || !isReasonable(drawing.defaultSize()))
        return {};
    QImage picture(drawing.defaultSize(), QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    drawing.render(&painter);
    return picture;
}

}  // namespace

QImage decodePicture(const QByteArray& bytes)
{
    if (bytes.left(100).trimmed().startsWith('<'))
        return paintDrawing(bytes);

    QBuffer buffer;
    buffer.setData(bytes);
    QImageReader reader(&buffer);
    const QByteArray format = reader.format();
    if (format != "png" && format != "jpeg" && format != "gif")
        return {};
    // Read before any memory is taken for the picture itself.
    if (!isReasonable(reader.size()))
        return {};
    QImage picture = reader.read();
    // What is painted fastest.
    picture.convertTo(picture.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    return picture;
}

}  // namespace platform
