#pragma once

#include <optional>
#include <unordered_map>

#include <QFont>
#include <QGlyphRun>

namespace platform {

// Lays out a line of Latin letters and digits without shaping it, which would cost more than painting it. The
// place of each character depends only on the one next to it, so each pair is shaped only once.
class GlyphPairs
{
public:
    struct Line
    {
        QGlyphRun glyphs;
        double width = 0;
        double height = 0;
        double ascent = 0;
    };

    explicit GlyphPairs(const QFont& font) : font_(font) {}

    const QFont& font() const { return font_; }
    // Whether a text is short and has only such characters.
    static bool suits(QStringView text);
    // None when two of the characters form a ligature, or when the font lacks one.
    std::optional<Line> layOut(QStringView text);

private:
    struct Glyph
    {
        quint32 index;
        // The way to the next glyph, or to the end of the line.
        double advance;
    };

    // The glyph of the first of two characters, or of the last one alone.
    const std::optional<Glyph>& glyphOf(QStringView pair);
    std::optional<Glyph> learn(QStringView pair);
    std::optional<Line> shape(QStringView text) const;

    QFont font_;
    // What all lines in this font share.
    std::optional<Line> pattern_;
    std::unordered_map<quint32, std::optional<Glyph>> known_;
};

}  // namespace platform
