#pragma once

#include <QPainter>

namespace sample {

inline QFont fontOf(double pixels, bool isBold = false)
{
    QFont font(QStringLiteral("Roboto"));
    font.setStyleHint(QFont::SansSerif);
    font.setPixelSize(std::max(qRound(pixels), 1));
    font.setBold(isBold);
    return font;
}

inline QColor colourOf(int rgb, double opacity = 1)
{
    QColor colour{QRgb(rgb)};
    colour.setAlphaF(float(opacity));
    return colour;
}

// One line, cut short where it doesn't fit.
inline void write(QPainter& painter, const QRectF& box, Qt::Alignment side, const QString& text,
                  const QFont& font, int ink)
{
    painter.setFont(font);
    painter.setPen(colourOf(ink));
    painter.drawText(box, int(side | Qt::AlignVCenter),
                     QFontMetricsF(font).elidedText(text, Qt::ElideRight, box.width() + 1));
}

}  // namespace sample
