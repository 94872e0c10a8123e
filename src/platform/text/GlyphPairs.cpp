#include "platform/text/GlyphPairs.h"

#include <algorithm>

#include <QTextLayout>

namespace platform {

bool GlyphPairs::suits(QStringView text)
{
    constexpr qsizetype kLongest = 64;
    return !text.isEmpty() && text.size() <= kLongest && std::ranges::all_of(text, [](QChar character) {
        const char16_t code = character.unicode();
        return (code >= u' ' && code <= u'~') || (code >= u'À' && code <= u'ÿ') || code == u'£' ||
               code == u'€';
    });
}

std::optional<GlyphPairs::Line> GlyphPairs::layOut(QStringView text)
{
    if (!pattern_ && !(pattern_ = shape(u"0")))
        return {};
    Line line = {pattern_->glyphs, 0, pattern_->height, pattern_->ascent};
    const double baseline = line.glyphs.positions().constFirst().y();
    QList<quint32> indexes(text.size());
    QList<QPointF> positions(text.size());
    for (qsizetype i = 0; i < text.size(); ++i) {
        const std::optional<Glyph>& glyph = glyphOf(text.mid(i, 2));
        if (!glyph)
            return {};
        indexes[i] = glyph->index;
        positions[i] = {line.width, baseline};
        line.width += glyph->advance;
    }
    line.glyphs.setGlyphIndexes(indexes);
    line.glyphs.setPositions(positions);
    return line;
}

const std::optional<GlyphPairs::Glyph>& GlyphPairs::glyphOf(QStringView pair)
{
    const quint32 key = quint32(pair[0].unicode()) << 16 | (pair.size() > 1 ? pair[1].unicode() : 0);
    const auto found = known_.find(key);
    return found != known_.end() ? found->second : known_.emplace(key, learn(pair)).first->second;
}

std::optional<GlyphPairs::Glyph> GlyphPairs::learn(QStringView pair)
{
    const std::optional<Line> line = shape(pair);
    if (!line || line->glyphs.rawFont() != pattern_->glyphs.rawFont() ||
        line->glyphs.positions().constFirst() != pattern_->glyphs.positions().constFirst())
        return {};
    const QList<quint32> indexes = line->glyphs.glyphIndexes();
    if (pair.size() == 1)
        return Glyph{indexes[0], line->width};
    // The second character must look as it does alone.
    const std::optional<Glyph> second = glyphOf(pair.last(1));
    const double advance = line->glyphs.positions().at(1).x();
    if (!second || second->index != indexes[1] || advance + second->advance != line->width)
        return {};
    return Glyph{indexes[0], advance};
}

// Nothing unless each character has its own glyph, all from one font.
std::optional<GlyphPairs::Line> GlyphPairs::shape(QStringView text) const
{
    QTextOption option;
    option.setUseDesignMetrics(true);
    option.setWrapMode(QTextOption::NoWrap);
    option.setFlags(QTextOption::IncludeTrailingSpaces);
    QTextLayout layout(text.toString(), font_);
    layout.setTextOption(option);
    layout.setCacheEnabled(true);
    layout.beginLayout();
    const QTextLine line = layout.createLine();
    layout.endLayout();

    const QList<QGlyphRun> runs = line.glyphRuns();
    if (runs.size() != 1 || runs[0].glyphIndexes().size() != text.size())
        return {};
    return Line{runs[0], line.naturalTextWidth(), line.height(), line.ascent()};
}

}  // namespace platform
