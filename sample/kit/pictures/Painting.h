#pragma once

#include <optional>

#include <QPainter>

namespace sample {

inline QFont fontOf(double pixels, bool isBold = false)
{
    QFont font(QStringLiteral("Roboto"));
    font.setStyleHint(QFont::SansSerif);
    // Letters keep their distances at any scale.
    font.setHintingPreference(QFont::PreferNoHinting);
    font.setPixelSize(std::max(qRound(pixels), 1));
    font.setBold(isBold);
    return font;
}

// One that an author has chosen: "SansSerif-BOLDITALIC-12"
inline std::optional<QFont> fontNamed(const QString& text, double scale)
{
    const QStringList words = text.split(u'-');
    if (words.size() < 3)
        return {};
    QFont font = fontOf(std::clamp(words[2].toInt(), 6, 72) * scale, words[1].contains(u"BOLD"));
    font.setItalic(words[1].contains(u"ITALIC"));
    font.setUnderline(words[1].contains(u"UNDERLINE"));
    return font;
}

inline QColor colourOf(int rgb, double opacity = 1)
{
    QColor colour{QRgb(rgb)};
    colour.setAlphaF(float(opacity));
    return colour;
}

// Draws a single line of text, which is cut off when it doesn't fit.
inline void write(QPainter& painter, const QRectF& box, Qt::Alignment side, const QString& text,
                  const QFont& font, int ink)
{
    painter.setFont(font);
    painter.setPen(colourOf(ink));
    painter.drawText(box, int(side | Qt::AlignVCenter),
                     QFontMetricsF(font).elidedText(text, Qt::ElideRight, box.width() + 1));
}

}  // namespace sample
