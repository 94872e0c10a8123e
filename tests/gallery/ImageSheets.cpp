/*
 * Builds the gallery sheet for pictures, with one row of Image2 samples and one of ScaleBitmap
 * samples. Samples without a source share a small frame painted in memory, whose round corners
 * make distortion easy to see. imageSheets() hands out images() as a function and makes no widget
 * itself.
 */
#include "fl/widget/image/Image2.h"
#include "fl/widget/image/ScaleBitmap.h"
#include "tests/gallery/Gallery.h"

#include <QPainter>

namespace gallery {

namespace {

// A frame with round corners, as images behind objects are: 40 pixels wide and high.
QImage framed()
{
    QImage image(40, 40, QImage::Format_ARGB32_Premultiplied);
    // The pixels of a new QImage are not initialised, so without this the area outside the round
    // corners would hold garbage.
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(QColor(0x2A, 0x6C, 0xB0), 3));
    painter.setBrush(QColor(0xE2, 0xEC, 0xF7));
    // The pen is 3 wide and centred on the outline, so the stroke reaches from 0.5 to 39.5 and
    // stays within the 40 pixels.
    painter.drawRoundedRect(QRectF(2, 2, 36, 36), 10, 10);
    return image;
}

Ref<Component> image(const Value& source, bool keepsRatio, Size size = {100, 60})
{
    const Ref<fl::Image2> image = make<fl::Image2>();
    image->setSmooth(true);
    image->setKeepsRatio(keepsRatio);
    image->setExplicitSize(size.width, size.height);
    if (source)
        image->setSource(source);
    else
        image->setBitmap(framed());
    return image;
}

Ref<Component> scaled(bool keepsRatio, const std::optional<fl::Insets>& insets)
{
    const Ref<fl::ScaleBitmap> bitmap = make<fl::ScaleBitmap>(framed());
    bitmap->setFixedRatio(keepsRatio);
    bitmap->setScale9(insets);
    bitmap->update(100, 60);
    const Ref<fl::Image2> image = make<fl::Image2>();
    // The bitmap has already been brought to 100 by 60 by update(), so the image must not stretch
    // it a second time.
    image->setScalesContent(false);
    image->setExplicitSize(100, 60);
    image->setContent(bitmap);
    return image;
}

Ref<Page> images()
{
    const Ref<Page> page = make<Page>(Page::Zoom::byPage);
    page->addRow(u"Image2", {image({}, true, {40, 40}), image({}, true), image({}, false),
                             image(u":/icons/chart.svg", true), image(u":/icons/none.svg", true)});
    // The insets of 12 enclose the corners of the frame, which starts at 2 and has a radius of 10.
    page->addRow(u"ScaleBitmap",
                 {scaled(false, {}), scaled(true, {}), scaled(false, fl::Insets{12, 12, 12, 12})});
    return page;
}

}  // namespace

std::vector<Sheet> imageSheets()
{
    return {{u"Images", images}};
}

}  // namespace gallery
