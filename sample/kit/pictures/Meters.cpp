/*
 * Draws a single value as one of four kinds of meter. The value, its share of the scale, the texts
 * and the colour are worked out once from the sheet, and the drawing functions use nothing else.
 * They all work in the same small fixed space, which the painter's transformation fits into the
 * wanted size, so their numbers are never pixels of the result. Each draws the pale, empty shape
 * first and the coloured part over it.
 */
#include "sample/kit/pictures/Meters.h"

#include "sample/kit/pictures/Painting.h"
#include "sample/kit/sheet/Conditions.h"
#include "sample/kit/wire/Look.h"

namespace sample {

namespace {

// Each meter is drawn at this size, and then scaled.
constexpr QSizeF kSize(160, 110);

// The share is limited to the scale, but the text isn't: a value of 120 on a scale up to 100 fills
// the meter and still reads 120.
struct Reading
{
    // Between 0 and 1.
    double share;
    QString text, least, most;
    QColor colour;
};

void writeEnd(QPainter& painter, const QRectF& box, Qt::Alignment side, const QString& text)
{
    write(painter, box, side, text, fontOf(11), colour::kQuiet);
}

void writeValue(QPainter& painter, const QRectF& box, Qt::Alignment side, const Reading& reading)
{
    write(painter, box, side, reading.text, fontOf(20, true), colour::kInk);
}

void fillRound(QPainter& painter, const QRectF& box, double radius, const QColor& colour)
{
    painter.setPen(Qt::NoPen);
    painter.setBrush(colour);
    painter.drawRoundedRect(box, radius, radius);
}

void paintGauge(QPainter& painter, const Reading& reading)
{
    const QRectF circle(16, 16, 128, 128);
    painter.setPen(QPen(colourOf(colour::kHairline), 14, Qt::SolidLine, Qt::RoundCap));
    // Qt counts angles in sixteenths of a degree, anticlockwise from the right. The arc begins at
    // 180 degrees on the left, and its negative span leads clockwise over the top; a share of 0.25
    // covers 45 degrees.
    painter.drawArc(circle, 180 * 16, -180 * 16);
    painter.setPen(QPen(reading.colour, 14, Qt::SolidLine, Qt::RoundCap));
    painter.drawArc(circle, 180 * 16, qRound(-180 * 16 * reading.share));
    writeValue(painter, {28, 54, 104, 30}, Qt::AlignHCenter, reading);
    writeEnd(painter, {0, 92, 32, 16}, Qt::AlignHCenter, reading.least);
    writeEnd(painter, {124, 92, 36, 16}, Qt::AlignHCenter, reading.most);
}

void paintThermometer(QPainter& painter, const Reading& reading)
{
    // The column always ends at 96, behind the bulb, and only its top moves: from 78 for a share
    // of 0, where the bulb is still joined, up to 6 for 1, the top of the tube.
    const double height = 72 * reading.share;
    fillRound(painter, {40, 6, 14, 90}, 7, colourOf(colour::kHairline));
    fillRound(painter, {40, 78 - height, 14, height + 18}, 7, reading.colour);
    fillRound(painter, {34, 80, 26, 26}, 13, reading.colour);
    writeEnd(painter, {0, 2, 32, 16}, Qt::AlignRight, reading.most);
    writeEnd(painter, {0, 68, 32, 16}, Qt::AlignRight, reading.least);
    writeValue(painter, {70, 40, 90, 30}, Qt::AlignLeft, reading);
}

void paintCylinder(QPainter& painter, const Reading& reading)
{
    // The side and the rounded foot are one colour, and the lighter lid is painted last to cover
    // the upper edge of the side. The filled body uses the same shape with a lower top: a share of
    // 0.5 puts it at 96 - 41 = 55, and 1 at 14, level with the empty one.
    const auto paintBody = [&](double top, const QColor& colour, int lighter) {
        painter.setPen(Qt::NoPen);
        painter.setBrush(colour);
        painter.drawRect(QRectF(12, top, 56, 96 - top));
        painter.drawEllipse(QPointF(40, 96), 28, 8);
        painter.setBrush(colour.lighter(lighter));
        painter.drawEllipse(QPointF(40, top), 28, 8);
    };
    paintBody(14, colourOf(colour::kHairline), 103);
    paintBody(96 - 82 * reading.share, reading.colour, 130);
    writeValue(painter, {80, 40, 80, 30}, Qt::AlignLeft, reading);
}

void paintScale(QPainter& painter, const Reading& reading)
{
    // The knob's centre moves from 12 to 148, 4 units within the track's ends, which matches their
    // rounding. The filled part ends at x + 4, hidden under the knob.
    const double x = 12 + 136 * reading.share;
    writeValue(painter, {0, 18, 160, 30}, Qt::AlignHCenter, reading);
    fillRound(painter, {8, 64, 144, 8}, 4, colourOf(colour::kHairline));
    fillRound(painter, {8, 64, x - 4, 8}, 4, reading.colour);
    fillRound(painter, {x - 9, 59, 18, 18}, 9, reading.colour);
    fillRound(painter, {x - 4, 64, 8, 8}, 4, Qt::white);
    writeEnd(painter, {8, 84, 60, 16}, Qt::AlignLeft, reading.least);
    writeEnd(painter, {92, 84, 60, 16}, Qt::AlignRight, reading.most);
}

Reading readingOf(const Sheet& sheet, const Object& meter)
{
    const Field field = meter.field("value");
    const QVariant value = valueOf(sheet, meter);
    const auto [least, most] = scaleOf(sheet, meter);
    // A value that just reaches the limit already counts as a warning.
    const bool warns = meter.has("warn") && value.toDouble() >= meter.numbers("warn").value(0);
    // On a scale from 20 to 80, a value of 35 gives (35 - 20) / 60 = 0.25. A scale without extent
    // gives 0 rather than a division by zero. In the author's text, every "{}" is replaced by the
    // formatted value.
    return {most > least ? std::clamp((value.toDouble() - least) / (most - least), 0.0, 1.0) : 0,
            meter.get("text", "{}").replace(QStringLiteral("{}"), field.fitted(value)),
            field.showBriefly(least), field.showBriefly(most), colourOf(warns ? 0xE3A63F : colour::kAccent)};
}

}  // namespace

void paintMeter(QPainter& painter, const Sheet& sheet, const Object& meter, QSizeF size)
{
    const Reading reading = readingOf(sheet, meter);
    // The smaller ratio keeps the proportions and fits both ways: in 320 by 110 the scale is 1,
    // and 80 remain free on either side. Moving before scaling keeps that offset in the caller's
    // units.
    const double scale = std::min(size.width() / kSize.width(), size.height() / kSize.height());
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate((size.width() - scale * kSize.width()) / 2,
                      (size.height() - scale * kSize.height()) / 2);
    painter.scale(scale, scale);
    if (meter.is(Kind::Gauge))
        paintGauge(painter, reading);
    else if (meter.is(Kind::Thermometer))
        paintThermometer(painter, reading);
    else if (meter.is(Kind::Cylinder))
        paintCylinder(painter, reading);
    else
        paintScale(painter, reading);
    painter.restore();
}

}  // namespace sample
