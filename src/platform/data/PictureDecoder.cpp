#include "platform/data/PictureDecoder.h"

#include "platform/data/PictureMemory.h"

#include <cmath>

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

// The size to decode at: the whole one, or as much as there is memory for.
QSize sizeFor(QSize whole)
{
    constexpr double kPixelBytes = 4;
    const double part = double(PictureMemory::allowance()) / (kPixelBytes * whole.width() * whole.height());
    return part >= 1 ? whole : (QSizeF(whole) * std::sqrt(part)).toSize().expandedTo({1, 1});
}

QImage finished(QImage picture, QSize whole)
{
    if (picture.isNull())
        return picture;
    // These formats are painted fastest.
    picture.convertTo(picture.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    picture.setDevicePixelRatio(double(picture.width()) / whole.width());
    return PictureMemory::counted(std::move(picture));
}

// Qt would open files that a drawing refers to, and follow deep nesting until the stack is full.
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
    QImage picture(sizeFor(drawing.defaultSize()), QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    drawing.render(&painter);
    painter.end();
    return finished(std::move(picture), drawing.defaultSize());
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
    // The size is read before any memory is allocated for the picture.
    const QSize whole = reader.size();
    if (!isReasonable(whole))
        return {};
    if (const QSize size = sizeFor(whole); size != whole)
        reader.setScaledSize(size);
    return finished(reader.read(), whole);
}

}  // namespace platform
