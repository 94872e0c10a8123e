#pragma once

#include "platform/display/Canvas.h"
#include "platform/display/DisplayObject.h"
#include "platform/display/Surface.h"

#include <QImage>

namespace platform {

// Draws on a surface and gives back what it paints, with one letter for each pixel.
class SurfacePicture
{
public:
    using Rows = std::vector<std::string>;

    Rows painted(int width, int height, const Matrix& toDevice = {}) const
    {
        const QImage image = paintedImage(width, height, toDevice);
        Rows rows;
        for (int y = 0; y < height; ++y) {
            std::string& row = rows.emplace_back();
            for (int x = 0; x < width; ++x)
                row += letter(image.pixel(x, y));
        }
        return rows;
    }

    QImage paintedImage(int width, int height, const Matrix& toDevice = {}) const
    {
        QImage image(width, height, QImage::Format_RGB32);
        image.fill(Qt::white);
        Canvas canvas(image);
        canvas.enter(toDevice);
        surface.paint(canvas);
        return image;
    }

    static char letter(QRgb colour)
    {
        switch (colour & 0xFFFFFF) {
            case 0xFFFFFF:
                return '.';
            case 0x000000:
                return '#';
            case 0xFF0000:
                return 'r';
            case 0x0000FF:
                return 'b';
            default:
                return '?';
        }
    }

    const Ref<DisplayObject> owner = make<DisplayObject>();
    Surface& surface = owner->surface();
};

}  // namespace platform
