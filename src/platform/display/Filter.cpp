#include "platform/display/Filter.h"

#include "platform/data/Numbers.h"

#include <cmath>
#include <cstdint>
#include <vector>

#include <QPainter>

namespace platform {

namespace {

using Plane = std::vector<std::uint8_t>;

// Averages each pixel with those around it, over `blur` pixels and the pixel itself. For a fraction of a
// pixel, the outermost two count by that fraction. The result has columns as rows, so that a second call
// blurs the other way and turns it back.
template <int Channels>
void blurAcross(const std::uint8_t* from, std::uint8_t* to, int width, int height, double blur)
{
    const int reach = int(blur / 2);
    const int part = int(std::lround((blur / 2 - reach) * 256));
    const std::uint64_t whole = std::uint64_t(2 * reach + 1) * 256 + 2 * part;
    const std::uint64_t share = (std::uint64_t(1) << 32) / whole + 1;

    for (int y = 0; y < height; ++y) {
        const std::uint8_t* const row = from + std::size_t(y) * width * Channels;
        for (int channel = 0; channel < Channels; ++channel) {
            const auto at = [&](int x) -> std::uint32_t {
                return x >= 0 && x < width ? row[std::size_t(x) * Channels + channel] : 0;
            };
            std::uint32_t sum = 0;
            for (int x = -reach - 1; x < reach; ++x)
                sum += at(x);
            for (int x = 0; x < width; ++x) {
                sum += at(x + reach);
                sum -= at(x - reach - 1);
                const std::uint64_t all =
                    sum * 256 + (at(x - reach - 1) + at(x + reach + 1)) * part + whole / 2;
                to[(std::size_t(x) * height + y) * Channels + channel] = std::uint8_t(all * share >> 32);
            }
        }
    }
}

template <int Channels>
void blurPlane(Plane& plane, int width, int height, double x, double y, int passes)
{
    Plane turned(plane.size());
    for (int pass = 0; pass < passes; ++pass) {
        blurAcross<Channels>(plane.data(), turned.data(), width, height, std::max(0.0, x));
        blurAcross<Channels>(turned.data(), plane.data(), height, width, std::max(0.0, y));
    }
}

Plane alphaOf(const QImage& image)
{
    Plane plane;
    plane.reserve(std::size_t(image.width()) * image.height());
    for (int y = 0; y < image.height(); ++y) {
        const auto* row = reinterpret_cast<const QRgb*>(image.constScanLine(y));
        for (int x = 0; x < image.width(); ++x)
            plane.push_back(std::uint8_t(qAlpha(row[x])));
    }
    return plane;
}

// Fills an image with the colour, in the strength that `strengthAt` gives for each pixel (0 to 255).
template <class F>
QImage tinted(const QSize& size, std::uint32_t colour, double alpha, F&& strengthAt)
{
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    QRgb shades[256];
    for (int strength = 0; strength < 256; ++strength)
        shades[strength] = qPremultiply((QRgb(std::lround(strength * alpha)) << 24) | (colour & 0xFFFFFF));
    for (int y = 0; y < size.height(); ++y) {
        auto* row = reinterpret_cast<QRgb*>(image.scanLine(y));
        for (int x = 0; x < size.width(); ++x)
            row[x] = shades[strengthAt(x, y)];
    }
    return image;
}

QPoint offset(double distance, double angle)
{
    const double radians = angle * M_PI / 180;
    return {int(nearest(std::cos(radians) * distance)), int(nearest(std::sin(radians) * distance))};
}

void apply(QImage& image, const ColourMatrix& matrix)
{
    float factors[20];
    std::copy(matrix.values.begin(), matrix.values.end(), factors);
    for (int y = 0; y < image.height(); ++y) {
        auto* row = reinterpret_cast<QRgb*>(image.scanLine(y));
        for (int x = 0; x < image.width(); ++x) {
            const QRgb pixel = qUnpremultiply(row[x]);
            const float red = float(qRed(pixel)), green = float(qGreen(pixel)), blue = float(qBlue(pixel)),
                        alpha = float(qAlpha(pixel));
            int channels[4];
            for (int i = 0; i < 4; ++i) {
                const float* f = factors + 5 * i;
                const float sum = f[0] * red + f[1] * green + f[2] * blue + f[3] * alpha + f[4];
                channels[i] = int(std::clamp(sum, 0.0f, 255.0f) + 0.5f);
            }
            row[x] = qPremultiply(qRgba(channels[0], channels[1], channels[2], channels[3]));
        }
    }
}

void apply(QImage& image, const DropShadow& shadow)
{
    const int width = image.width(), height = image.height();
    Plane plane = alphaOf(image);
    blurPlane<1>(plane, width, height, shadow.blurX, shadow.blurY, shadow.passes);
    const QImage below = tinted(image.size(), shadow.colour, shadow.alpha,
                                [&](int x, int y) { return plane[std::size_t(y) * width + x]; });
    QPainter painter(&image);
    painter.setCompositionMode(QPainter::CompositionMode_DestinationOver);
    painter.drawImage(offset(shadow.distance, shadow.angle), below);
}

void apply(QImage& image, const Blur& blur)
{
    const int width = image.width(), height = image.height();
    const std::size_t rowBytes = std::size_t(width) * 4;
    Plane plane(rowBytes * height);
    for (int y = 0; y < height; ++y)
        std::copy_n(image.constScanLine(y), rowBytes, plane.data() + y * rowBytes);
    blurPlane<4>(plane, width, height, blur.x, blur.y, blur.passes);
    for (int y = 0; y < height; ++y)
        std::copy_n(plane.data() + y * rowBytes, rowBytes, image.scanLine(y));
}

// The bevel lies inside the picture. It is light where the edge faces the light, and dark on the far side.
void apply(QImage& image, const Bevel& bevel)
{
    const int width = image.width(), height = image.height();
    Plane plane = alphaOf(image);
    blurPlane<1>(plane, width, height, bevel.blurX, bevel.blurY, 1);
    const QPoint way = offset(bevel.distance, bevel.angle);
    const auto slope = [&](int x, int y) {
        const auto at = [&](int x, int y) {
            return x >= 0 && y >= 0 && x < width && y < height ? int(plane[std::size_t(y) * width + x]) : 0;
        };
        return at(x + way.x(), y + way.y()) - at(x - way.x(), y - way.y());
    };
    const QImage light = tinted(image.size(), bevel.highlightColour, bevel.highlightAlpha,
                                [&](int x, int y) { return std::max(0, slope(x, y)); });
    const QImage shade = tinted(image.size(), bevel.shadowColour, bevel.shadowAlpha,
                                [&](int x, int y) { return std::max(0, -slope(x, y)); });
    QPainter painter(&image);
    painter.setCompositionMode(QPainter::CompositionMode_SourceAtop);
    painter.drawImage(0, 0, light);
    painter.drawImage(0, 0, shade);
}

double blurReach(double x, double y, int passes)
{
    return std::max(0.0, std::ceil(std::max(x, y) / 2) * passes);
}

}  // namespace

ColourMatrix ColourMatrix::grey()
{
    return {{0.3086, 0.6094, 0.082, 0, 0, 0.3086, 0.6094, 0.082, 0,   0,  //
             0.3086, 0.6094, 0.082, 0, 0, 0,      0,      0,     0.7, 0}};
}

void applyTo(QImage& image, const Filter& filter)
{
    if (image.isNull())
        return;
    image.convertTo(QImage::Format_ARGB32_Premultiplied);
    std::visit([&](const auto& kind) { apply(image, kind); }, filter);
}

double reach(const Filter& filter)
{
    if (const auto* shadow = std::get_if<DropShadow>(&filter))
        return std::abs(shadow->distance) + 1 + blurReach(shadow->blurX, shadow->blurY, shadow->passes);
    if (const auto* blur = std::get_if<Blur>(&filter))
        return blurReach(blur->x, blur->y, blur->passes);
    return 0;
}

Filter scaled(Filter filter, double scale)
{
    if (auto* shadow = std::get_if<DropShadow>(&filter)) {
        shadow->distance *= scale, shadow->blurX *= scale, shadow->blurY *= scale;
    } else if (auto* blur = std::get_if<Blur>(&filter)) {
        blur->x *= scale, blur->y *= scale;
    } else if (auto* bevel = std::get_if<Bevel>(&filter)) {
        bevel->distance *= scale, bevel->blurX *= scale, bevel->blurY *= scale;
    }
    return filter;
}

}  // namespace platform
