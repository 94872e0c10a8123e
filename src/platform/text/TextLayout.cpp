#include "platform/text/TextLayout.h"

#include "platform/data/Numbers.h"
#include "platform/display/Canvas.h"
#include "platform/text/Emoji.h"
#include "platform/text/Fonts.h"
#include "platform/text/GlyphPairs.h"
#include "platform/text/KeptWithApplication.h"
#include "platform/text/LineParts.h"
#include "platform/text/Paragraphs.h"
#include "platform/text/WrittenNumbers.h"

#include <QFontMetricsF>
#include <QGlyphRun>
#include <QTextLayout>

namespace platform {

namespace {

// Fonts only have whole sizes. A text is laid out this many times larger and painted that much smaller, so it
// can have any size, and its glyphs stand where the font's design puts them.
constexpr double kUnits = 16;
constexpr double kDefaultSize = 12;
constexpr double kMaxSize = 1000;
constexpr double kTabStop = 40;
constexpr std::size_t kKeptFonts = 32;
constexpr int kLongestWord = 1000;
// All characters before this one are read from left to right.
constexpr QChar kFirstFromRight(0x590);
// Replaces a character without showing anything, so that indexes don't change.
constexpr QChar kSilent(0x2060);
constexpr QChar kAsEmoji(0xFE0F);
constexpr QChar kJoiner(0x200D);
// How many stretches of emoji get their own font, which costs as much as a hundred letters.
constexpr std::size_t kMostEmoji = 1000;
// Wider than any text; the layout's fixed-point numbers end here.
constexpr double kEndless = 8388607;

struct FontKey
{
    Text family;
    int units;
    bool isBold;
    bool isItalic;

    friend bool operator==(const FontKey&, const FontKey&) = default;
};

QFont makeFont(const FontKey& key)
{
    QFont font(facesOf(key.family));
    font.setStyleHint(QFont::SansSerif);
    font.setPixelSize(key.units);
    font.setBold(key.isBold);
    font.setItalic(key.isItalic);
    font.setHintingPreference(QFont::PreferNoHinting);
    font.setStyleStrategy(QFont::NoSubpixelAntialias);
    return font;
}

// Copies of a font share its cached glyphs, and a screen uses few fonts. Valid until the next call.
GlyphPairs& faceOf(const TextFormat& format)
{
    auto& faces = keptWithApplication<std::vector<std::pair<FontKey, GlyphPairs>>>();

    const double size = format.size > 0 ? std::min(format.size, kMaxSize) : kDefaultSize;
    const FontKey key{format.family, std::max(1, int(nearest(size * kUnits))), format.bold.value_or(false),
                      format.italic.value_or(false)};
    for (auto& [known, face] : faces) {
        if (known == key)
            return face;
    }
    if (faces.size() == kKeptFonts)
        faces.erase(faces.begin());
    return faces.emplace_back(key, GlyphPairs(makeFont(key))).second;
}

QFont withStrokes(QFont font, const TextFormat& format)
{
    if (format.underline.value_or(false))
        font.setUnderline(true);
    if (format.strikeThrough.value_or(false))
        font.setStrikeOut(true);
    return font;
}

QColor colourOf(const TextFormat& format)
{
    return QColor::fromRgb(rgb24(format.colour));
}

// Replaces all line breaks by the one that Qt knows. Each character keeps its index: one of a CR LF pair gets
// no width.
QString withBreaks(const QString& text)
{
    if (!text.contains(u'\r') && !text.contains(u'\n'))
        return text;
    QString result = text;
    for (qsizetype i = 0; i < result.size(); ++i) {
        if (result[i] == u'\r' && i + 1 < result.size() && result[i + 1] == u'\n')
            result[i] = kSilent;
        else if (result[i] == u'\r' || result[i] == u'\n')
            result[i] = QChar::LineSeparator;
    }
    return result;
}

// Fonts of emoji may lack the character that asks for an emoji. Inside one it would then come from another
// font and take the emoji apart. A further joiner does no harm.
void joinEmoji(QString& text, const Emoji& emoji)
{
    for (const Emoji::Part& part : emoji.parts()) {
        for (int i = part.begin + 1; i + 1 < part.end; ++i) {
            if (text[i] == kAsEmoji)
                text[i] = kJoiner;
        }
    }
}

QList<QTextLayout::FormatRange> rangesOf(const FormattedText& content, const TextFormat& format,
                                         const Emoji& emoji, qsizetype length, const Paragraphs& paragraphs)
{
    QList<QTextLayout::FormatRange> ranges;
    const auto add = [&](int begin, int end, const QTextCharFormat& look) {
        const int from = paragraphs.toMarked(begin);
        ranges.append({from, paragraphs.toMarked(end) - from, look});
    };
    for (const TextRun& run : content.runs) {
        if (run.begin >= length)
            break;
        const TextFormat whole = run.format.over(format);
        QTextCharFormat look;
        look.setFont(withStrokes(faceOf(whole).font(), whole));
        look.setForeground(colourOf(whole));
        add(run.begin, run.end, look);
    }
    if (emojiFamily().isEmpty())
        return ranges;
    // Laid over those of the runs. Other fonts hold some emoji as plain signs, and one whose parts come from
    // several fonts falls apart.
    QTextCharFormat look;
    // Beside Indic letters Qt skips the first one, since it has no rules for their script.
    look.setFontFamilies({emojiFamily(), emojiFamily()});
    const std::vector<Emoji::Part>& parts = emoji.parts();
    for (std::size_t i = 0, stretches = 0; i < parts.size() && stretches < kMostEmoji; ++i, ++stretches) {
        const int begin = parts[i].begin;
        while (i + 1 < parts.size() && parts[i + 1].begin == parts[i].end)
            ++i;
        add(begin, parts[i].end, look);
    }
    return ranges;
}

// How far a line reaches from where its letters stand.
struct Reach
{
    double above = 0;
    double below = 0;
};

Reach reachOf(GlyphPairs& face)
{
    const auto line = face.layOut(u"0");
    return line ? Reach{line->ascent, line->height - line->ascent} : Reach();
}

// Letters of other fonts, which show other scripts, count only where they need more room than the text's own
// font has: they mustn't move the line.
Reach reachOf(const QTextLine& line, const QList<QGlyphRun>& glyphs, const Reach& font)
{
    const double baseline = line.ascent();
    const Reach all{baseline, line.height() - baseline};
    if (font.above == 0)
        return all;
    Reach needed = font;
    if (all.above > font.above || all.below > font.below) {
        for (const QGlyphRun& run : glyphs) {
            // Emoji are no higher than letters, and to measure one its picture would be decoded.
            if (run.rawFont().familyName() == emojiFamily())
                continue;
            const QRectF ink = run.boundingRect();
            needed.above = std::max(needed.above, std::min(baseline - ink.top(), all.above));
            needed.below = std::max(needed.below, std::min(ink.bottom() - baseline, all.below));
        }
    }
    return needed;
}

// A text with a very long word may be broken anywhere, since Qt would otherwise search for the end of that
// word again in each line.
QTextOption::WrapMode wrapModeFor(QStringView text)
{
    int word = 0;
    for (const QChar character : text) {
        word = character == u' ' || character == QChar::LineSeparator ? 0 : word + 1;
        if (word > kLongestWord)
            return QTextOption::WrapAnywhere;
    }
    return QTextOption::WrapAtWordBoundaryOrAnywhere;
}

// Fills the next line. A number that would be broken behind other letters begins a line of its own.
void fill(QTextLine& line, QStringView text, double width)
{
    line.setLineWidth(width);
    const int begin = line.textStart();
    const int end = begin + line.textLength();
    if (const int number = int(numberBegin(text, begin, end)); number > begin && number < end)
        line.setNumColumns(number - begin, width);
}

}  // namespace

// What is painted in one call: glyphs of one colour, with the lines under and through them.
struct TextLayout::Piece
{
    struct Stroke
    {
        double fromBaseline;
        double thickness;

        friend bool operator==(const Stroke&, const Stroke&) = default;
    };

    int line;
    QColor colour;
    double y = 0;  // where the places of the glyphs count from
    QList<QGlyphRun> glyphs = {};
    double begin = 0;
    double end = 0;
    std::vector<Stroke> strokes = {};

    static std::vector<Stroke> strokesOf(const QFont& font);
};

std::vector<TextLayout::Piece::Stroke> TextLayout::Piece::strokesOf(const QFont& font)
{
    std::vector<Stroke> strokes;
    if (font.underline())
        strokes.push_back({QFontMetricsF(font).underlinePos(), QFontMetricsF(font).lineWidth()});
    if (font.strikeOut())
        strokes.push_back({-QFontMetricsF(font).strikeOutPos(), QFontMetricsF(font).lineWidth()});
    return strokes;
}

struct TextLayout::Engine
{
    QString text;
    QFont font;
    Emoji emoji;
    // Qt's layout has marks for their directions in its text. All other indexes are without them.
    Paragraphs paragraphs;
    std::vector<Piece> pieces;
    // Whether the text was set from pairs, so that each character has one glyph.
    bool isPlain = false;
    // A plain line has none until somebody asks for positions in it.
    mutable std::optional<QTextLayout> shaped;

    Engine(QString text, const QFont& font) : text(std::move(text)), font(font) {}

    // Prepares the layout; the caller then makes its lines.
    QTextLayout& beginShaping(bool wraps) const;
    const QTextLayout& layout() const;
    QTextLine line(int number) const;

    // Takes all glyphs of a line at once, since taking some of them costs as much.
    // Sets the height of the line, too.
    void addPieces(Line& line, int number, const QColor& colour, bool hasRuns, const Reach& font);
    // Where the text of a line ends, without the break.
    int contentEnd(const Line& line) const;
    // Where the caret goes from here by one step of Qt's.
    int step(int index, int (QTextLayout::*next)(int, QTextLayout::CursorMode) const,
             QTextLayout::CursorMode mode = QTextLayout::SkipCharacters) const;
    // Whether this is between the CR and LF of a pair.
    bool isInsideBreak(int place) const;
};

QTextLayout& TextLayout::Engine::beginShaping(bool wraps) const
{
    QTextLayout& layout = shaped.emplace(paragraphs.marked(text), font);
    layout.setCacheEnabled(true);

    QTextOption option;
    option.setUseDesignMetrics(true);
    option.setTabStopDistance(kTabStop * kUnits);
    option.setWrapMode(wraps ? wrapModeFor(text) : QTextOption::NoWrap);
    // The last blanks of a wrapped line have no width; in other lines they count.
    if (!wraps)
        option.setFlags(QTextOption::IncludeTrailingSpaces);
    layout.setTextOption(option);
    return layout;
}

const QTextLayout& TextLayout::Engine::layout() const
{
    if (!shaped) {
        QTextLayout& layout = beginShaping(false);
        layout.beginLayout();
        layout.createLine().setLineWidth(kEndless);
        layout.endLayout();
    }
    return *shaped;
}

QTextLine TextLayout::Engine::line(int number) const
{
    const QTextLine line = layout().lineAt(number);
    if (paragraphs.haveOneDirection())
        return line;
    // Where two directions meet, the caret stands at the letters that run with their paragraph.
    const bool isTurned = paragraphs.isTurned(paragraphs.fromMarked(line.textStart()));
    QTextOption option = shaped->textOption();
    option.setTextDirection(text.isRightToLeft() != isTurned ? Qt::RightToLeft : Qt::LeftToRight);
    shaped->setTextOption(option);
    return line;
}

bool TextLayout::isPlain(const FormattedText& content, const TextFormat& format, double wrapWidth)
{
    return content.runs.empty() && std::isnan(wrapWidth) && !format.underline.value_or(false) &&
           !format.strikeThrough.value_or(false) && GlyphPairs::suits(content.text.view());
}

TextLayout::TextLayout(const FormattedText& content, const TextFormat& format, double wrapWidth, int longest)
{
    GlyphPairs& face = faceOf(format);
    engine_ = std::make_shared<Engine>(withBreaks(content.text.string().left(longest)),
                                       withStrokes(face.font(), format));
    if (const auto line = isPlain(content, format, wrapWidth) ? face.layOut(engine_->text) : std::nullopt) {
        width_ = line->width / kUnits;
        height_ = line->height / kUnits;
        lines_.push_back({0, int(engine_->text.size()), 0, 0, width_, height_, line->ascent / kUnits,
                          format.align.value_or(TextAlign::left)});
        engine_->pieces.push_back({0, colourOf(format), 0, {line->glyphs}});
        engine_->isPlain = true;
        return;
    }

    isFromRight_ = engine_->text.isRightToLeft();
    engine_->emoji = Emoji(engine_->text);
    joinEmoji(engine_->text, engine_->emoji);
    engine_->paragraphs = Paragraphs(engine_->text);
    const bool wraps = !std::isnan(wrapWidth);
    const Reach reach = content.runs.empty() ? reachOf(face) : Reach();
    QTextLayout& layout = engine_->beginShaping(wraps);
    layout.setFormats(rangesOf(content, format, engine_->emoji, engine_->text.size(), engine_->paragraphs));

    const QString shapedText = layout.text();
    layout.beginLayout();
    for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
        if (wraps)
            fill(line, shapedText, std::clamp(wrapWidth * kUnits, 0.0, kEndless));
        else
            line.setLineWidth(kEndless);
        const int begin = engine_->paragraphs.fromMarked(line.textStart());
        const int end = engine_->paragraphs.fromMarked(line.textStart() + line.textLength());
        const TextAlign align = content.formatAt(begin).over(format).align.value_or(TextAlign::left);
        lines_.push_back({begin, end, 0, 0, line.naturalTextWidth() / kUnits, 0, 0, align});
        width_ = std::max(width_, lines_.back().width);
    }
    layout.endLayout();

    const double leading = std::isnan(format.leading) ? 0 : format.leading;
    double y = 0;
    for (std::size_t i = 0; i < lines_.size(); ++i) {
        lines_[i].y = y;
        engine_->addPieces(lines_[i], int(i), colourOf(format), !content.runs.empty(), reach);
        height_ = y + lines_[i].height;
        y = height_ + leading;
    }
}

void TextLayout::Engine::addPieces(Line& line, int number, const QColor& colour, bool hasRuns,
                                   const Reach& font)
{
    QTextLine source = this->line(number);
    const int begin = paragraphs.toMarked(line.begin);
    const int length = paragraphs.toMarked(contentEnd(line)) - begin;
    QList<QGlyphRun> glyphs = length > 0 ? source.glyphRuns(begin, length) : QList<QGlyphRun>();
    const Reach reach = reachOf(source, glyphs, font);
    line.ascent = reach.above / kUnits;
    line.height = (reach.above + reach.below) / kUnits;
    source.setPosition({0, line.y * kUnits + reach.above - source.ascent()});
    if (glyphs.isEmpty())
        return;

    const std::vector<LinePart> parts =
        hasRuns ? partsOf(source, colour)
                : std::vector{LinePart{0, source.naturalTextWidth(), colour, this->font}};
    auto next = glyphs.begin();
    for (const LinePart& part : parts) {
        std::vector<Piece::Stroke> strokes = Piece::strokesOf(part.font);
        const bool goesOn = !pieces.empty() && pieces.back().line == number &&
                            pieces.back().colour == part.colour && pieces.back().strokes == strokes;
        if (!goesOn)
            pieces.push_back({number, part.colour, source.y(), {}, part.begin, part.end, std::move(strokes)});
        Piece& piece = pieces.back();
        piece.end = part.end;
        const bool isLast = &part == &parts.back();
        for (; next != glyphs.end() && (isLast || next->boundingRect().center().x() < part.end); ++next) {
            // Otherwise the painter would draw lines of its own.
            next->setUnderline(false);
            next->setStrikeOut(false);
            piece.glyphs.append(*next);
        }
    }
}

int TextLayout::Engine::contentEnd(const Line& line) const
{
    int end = line.end;
    if (end > line.begin && text[end - 1] == QChar::LineSeparator)
        --end;
    if (end > line.begin && end < line.end && text[end - 1] == kSilent)
        --end;
    return end;
}

int TextLayout::Engine::step(int index, int (QTextLayout::*next)(int, QTextLayout::CursorMode) const,
                             QTextLayout::CursorMode mode) const
{
    // A step may only pass a mark.
    int from = paragraphs.toMarked(index), to = (layout().*next)(from, mode);
    while (to != from && paragraphs.fromMarked(to) == index)
        to = (layout().*next)(from = to, mode);
    return paragraphs.fromMarked(to);
}

bool TextLayout::Engine::isInsideBreak(int place) const
{
    return place > 0 && place < text.size() && text[place - 1] == kSilent &&
           text[place] == QChar::LineSeparator;
}

void TextLayout::alignIn(double width)
{
    for (Line& line : lines_) {
        const double room = width - line.width;
        if (room < 0)
            line.x = isFromRight_ != engine_->paragraphs.isTurned(line.begin) ? room : 0;
        else
            line.x = line.align == TextAlign::left ? 0 : line.align == TextAlign::right ? room : room / 2;
    }
}

int TextLayout::placeWithin(double width) const
{
    if (engine_->isPlain) {
        if (width_ <= width)
            return lines_.front().end;
        const QList<QPointF> places = engine_->pieces.front().glyphs.front().positions();
        const auto tooFar = std::ranges::upper_bound(places, std::max(width, 0.0) * kUnits, {}, &QPointF::x);
        return int(tooFar - places.begin()) - 1;
    }
    const QTextLine first = engine_->line(0);
    const bool isLatin = std::ranges::all_of(engine_->text, [](QChar c) { return c < kFirstFromRight; });
    const auto widthTo = [&](int place) {
        if (isLatin)
            return first.cursorToX(place) / kUnits;
        double sum = 0;
        for (const Rect& box : boxes(0, place, 0, height_ / double(lines_.size()) / 2))
            sum += box.width;
        return sum;
    };
    int fits = 0, tooFar = engine_->contentEnd(lines_.front()) + 1;
    while (tooFar - fits > 1) {
        const int middle = (fits + tooFar) / 2;
        (widthTo(middle) <= width ? fits : tooFar) = middle;
    }
    const bool isBetween = engine_->layout().isValidCursorPosition(engine_->paragraphs.toMarked(fits));
    return isBetween ? engine_->emoji.before(fits) : placeBefore(fits);
}

int TextLayout::linesWithin(double height) const
{
    const auto below = std::find_if(lines_.begin() + 1, lines_.end(),
                                    [&](const Line& line) { return line.y + line.ascent > height; });
    return int(below - lines_.begin());
}

int TextLayout::lineOf(int index) const
{
    const auto next = std::upper_bound(lines_.begin() + 1, lines_.end(), index,
                                       [](int place, const Line& line) { return place < line.begin; });
    return int(next - lines_.begin()) - 1;
}

int TextLayout::lineAt(double y) const
{
    const auto next = std::upper_bound(lines_.begin() + 1, lines_.end(), y,
                                       [](double place, const Line& line) { return place < line.y; });
    return int(next - lines_.begin()) - 1;
}

int TextLayout::characterAt(Point point) const
{
    const int number = lineAt(point.y);
    const Line& line = lines_[std::size_t(number)];
    const double x = point.x - line.x;
    if (point.y < line.y || point.y >= line.y + line.height || x < 0 || x >= line.width)
        return -1;
    const int index = engine_->paragraphs.fromMarked(
        engine_->line(number).xToCursor(x * kUnits, QTextLine::CursorOnCharacter));
    return index < engine_->contentEnd(line) ? index : -1;
}

int TextLayout::placeAt(Point point) const
{
    const int number = lineAt(point.y);
    const Line& line = lines_[std::size_t(number)];
    const int place =
        engine_->paragraphs.fromMarked(engine_->line(number).xToCursor((point.x - line.x) * kUnits));
    // In an empty line among Hebrew or Arabic ones, Qt finds the end of the line above.
    return std::max(std::min(engine_->emoji.before(place), lineEnd(number)), line.begin);
}

int TextLayout::lineEnd(int number) const
{
    const Line& line = lines_[std::size_t(number)];
    const int end = engine_->contentEnd(line);
    // The end of a wrapped line is also the beginning of the next one.
    const bool wrapped = end == line.end && number + 1 < int(lines_.size());
    return wrapped ? std::max(placeBefore(end), line.begin) : end;
}

Rect TextLayout::caret(int index) const
{
    const int number = lineOf(index);
    const Line& line = lines_[std::size_t(number)];
    return {line.x + engine_->line(number).cursorToX(engine_->paragraphs.toMarked(index)) / kUnits, line.y, 0,
            line.height};
}

std::vector<Rect> TextLayout::boxes(int begin, int end, double top, double bottom) const
{
    std::vector<Rect> boxes;
    const double last = std::min(bottom, height_);
    for (const QRectF& box : boxesOf(engine_->layout(), engine_->paragraphs.toMarked(begin),
                                     engine_->paragraphs.toMarked(end), top * kUnits, last * kUnits)) {
        const Line& line = lines_[std::size_t(lineAt(box.center().y() / kUnits))];
        boxes.push_back({line.x + box.x() / kUnits, line.y, box.width() / kUnits, line.height});
    }
    return boxes;
}

int TextLayout::placeAfter(int index) const
{
    const int place = engine_->emoji.after(engine_->step(index, &QTextLayout::nextCursorPosition));
    return engine_->isInsideBreak(place) ? place + 1 : place;
}

int TextLayout::placeBefore(int index) const
{
    if (engine_->isPlain)
        return std::max(index - 1, 0);
    const int place = engine_->emoji.before(engine_->step(index, &QTextLayout::previousCursorPosition));
    return engine_->isInsideBreak(place) ? place - 1 : place;
}

int TextLayout::wordAfter(int index) const
{
    return engine_->emoji.after(
        engine_->step(index, &QTextLayout::nextCursorPosition, QTextLayout::SkipWords));
}

int TextLayout::wordBefore(int index) const
{
    return engine_->emoji.before(
        engine_->step(index, &QTextLayout::previousCursorPosition, QTextLayout::SkipWords));
}

void TextLayout::paint(Canvas& canvas, Point at, double top, double bottom) const
{
    // All texts of one scale use the same transformation, since changing it costs as much as painting some
    // glyphs. Their positions are added to the glyphs.
    const Matrix& toDevice = canvas.toDevice();
    const Matrix scale(toDevice.m11() / kUnits, toDevice.m12() / kUnits, toDevice.m21() / kUnits,
                       toDevice.m22() / kUnits, 0, 0);
    if (scale.determinant() == 0)
        return;
    const Point corner = mapped(scale.inverted(), mapped(toDevice, at));
    for (const Piece& piece : engine_->pieces) {
        const Line& line = lines_[std::size_t(piece.line)];
        if (line.y + line.height <= top)
            continue;
        // Apart from the first line, one whose upper part alone would show is left out.
        if (line.y >= bottom || (line.y > std::max(top, 0.0) && line.y + line.ascent > bottom))
            break;
        QPainter& painter = canvas.painter(scale);
        painter.setPen(piece.colour);
        for (const QGlyphRun& glyphs : piece.glyphs)
            painter.drawGlyphRun({corner.x + line.x * kUnits, corner.y + piece.y}, glyphs);
        if (!piece.strokes.empty())
            paintStrokes(canvas, at, piece, line);
    }
}

// Paints the lines under and through a text on whole pixels, at least one pixel thick. Their distance from
// the glyphs, which also stand on whole pixels, is fixed.
void TextLayout::paintStrokes(Canvas& canvas, Point at, const Piece& piece, const Line& line) const
{
    const Matrix& toDevice = canvas.toDevice();
    const double scale = toDevice.m22() / kUnits;
    const double baseline = nearest(toDevice.dy() + (at.y + line.y + line.ascent) * toDevice.m22());
    for (const Piece::Stroke& stroke : piece.strokes) {
        const double y = baseline + nearest(stroke.fromBaseline * scale);
        const double thickness = std::max(1.0, nearest(stroke.thickness * scale));
        canvas.fill(Rect{at.x + line.x + piece.begin / kUnits, (y - toDevice.dy()) / toDevice.m22(),
                         (piece.end - piece.begin) / kUnits, thickness / toDevice.m22()},
                    piece.colour.rgb());
    }
}

Size measureText(const Text& text, const TextFormat& format, double wrapWidth)
{
    const TextLayout layout({text, {}}, format, wrapWidth);
    return {layout.width(), layout.height()};
}

}  // namespace platform
