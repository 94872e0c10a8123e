#pragma once

#include "platform/base/Text.h"

#include <QGlyphRun>
#include <QPainter>
#include <QTextLayout>

// A text as a painter draws it that knows its glyphs already. Glyphs are laid out this many times larger than
// they show, as all texts are.
class BareText
{
public:
    static constexpr double kUnits = 16;

    BareText(const platform::Text& text, double fontSize)
    {
        QFont font;
        font.setPixelSize(int(fontSize * kUnits));
        font.setHintingPreference(QFont::PreferNoHinting);
        font.setStyleStrategy(QFont::NoSubpixelAntialias);
        QTextLayout layout(text.string(), font);
        layout.beginLayout();
        layout.createLine();
        layout.endLayout();
        glyphs_ = layout.glyphRuns().front();
    }

    // With a painter whose scale is 1 / `kUnits`.
    void paint(QPainter& painter, double x, double y) const
    {
        painter.drawGlyphRun(QPointF(x, y) * kUnits, glyphs_);
    }

private:
    QGlyphRun glyphs_;
};
