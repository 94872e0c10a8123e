#pragma once

#include <optional>
#include <unordered_map>

#include <QFont>
#include <QGlyphRun>

namespace platform {

// Sets a line of Latin letters and figures without shaping it, which would cost more than to paint it: where
// each of them stands depends on its neighbour alone. Each pair is shaped once.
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
    // Whether it is short and has only such characters.
    static bool suits(QStringView text);
    // None where two of them join, or the font lacks one.
    std::optional<Line> set(QStringView text);

private:
    struct Glyph
    {
        quint32 index;
        // To the next one, or to the end of the line.
        double advance;
    };

    // Of the first of two characters, or of a last one.
    const std::optional<Glyph>& glyphOf(QStringView pair);
    std::optional<Glyph> learn(QStringView pair);
    std::optional<Line> shape(QStringView text) const;

    QFont font_;
    // What all its lines share.
    std::optional<Line> pattern_;
    std::unordered_map<quint32, std::optional<Glyph>> known_;
};

}  // namespace platform
