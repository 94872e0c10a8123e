/*
 * Lays a text out once as a single line, at kUnits times its size, and keeps the first run of
 * glyphs.
 */
#include "bench/platform/BareText.h"

#include <QTextLayout>

BareText::BareText(const platform::Text& text, double fontSize)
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
