/*
 * Turns a font into a text of dash-separated fields and back. Name, style words and size come
 * first, and two line style codes follow only if the style has a bit of ZANDLE_FONT_MASK. Reading
 * and writing go through one table of style words, so the two directions agree. A dash inside the
 * name is written as a slash, because a dash would end the field.
 */
#include "fl/util/ZandleFont.h"

#include "fl/ContextManager.h"

namespace fl {

using platform::numberText;
using platform::readInt;
using platform::toInt32;

namespace {

struct StyleWord
{
    int style;
    QStringView word;
};

// The order counts: getString writes the words in it. SMALLCAPS must come before ALLCAPS, because
// names looks only at the last ALLCAPS in the text.
constexpr StyleWord kStyleWords[] = {
    {ZandleFont::BOLD, u"BOLD"},
    {ZandleFont::ITALIC, u"ITALIC"},
    {ZandleFont::UNDERLINE, u"UNDERLINE"},
    {ZandleFont::STRIKETHROUGH, u"STRIKETHROUGH"},
    {ZandleFont::SUPERSCRIPT, u"SUPERSCRIPT"},
    {ZandleFont::SUBSCRIPT, u"SUBSCRIPT"},
    {ZandleFont::SHADOW, u"SHADOW"},
    {ZandleFont::SMALLCAPS, u"SMALLCAPS"},
    {ZandleFont::ALLCAPS, u"ALLCAPS"},
};

bool names(QStringView words, const StyleWord& style)
{
    if (style.style != ZandleFont::ALLCAPS)
        return words.contains(style.word);
    // The last one is searched for, since SMALLCAPS ends in the same letters as ALLCAPS.
    const qsizetype at = words.lastIndexOf(style.word);
    // In "SMALLCAPS" the match is at 2, after "SM", so it doesn't count. In "SMALLCAPSALLCAPS" the
    // last match is at 9, after "PS", so both styles are found.
    return at >= 0 && !words.left(at).endsWith(u"SM");
}

int readStyle(QStringView words)
{
    int style = ZandleFont::PLAIN;
    if (words == u"PLAIN")
        return style;
    for (const StyleWord& word : kStyleWords) {
        if (names(words, word))
            style |= word.style;
    }
    return style;
}

QString exchanged(QString text, char16_t from, char16_t to)
{
    return text.replace(from, to);
}

// Takes the part before the next "-" off the rest, together with the "-". A minus sign isn't a separator.
QStringView takeField(QStringView& rest, qsizetype from = 0)
{
    const qsizetype end = rest.indexOf(u'-', from);
    const QStringView field = end < 0 ? rest : rest.left(end);
    // Without a separator the field is all that was left, and further calls yield empty fields.
    rest = end < 0 ? QStringView() : rest.mid(end + 1);
    return field;
}

}  // namespace

std::optional<ZandleFont> ZandleFont::parseString(const Text& text)
{
    return text ? parse(text.view()) : std::optional<ZandleFont>();
}

ZandleFont ZandleFont::parse(QStringView rest)
{
    ZandleFont font(Text(exchanged(takeField(rest).toString(), u'/', u'-')));
    // Each takeField moves rest on, so the fields must be read in this order. The style also has
    // to be set before isExtended can tell whether more fields follow the size.
    font.style_ = readStyle(takeField(rest));
    font.size_ = readInt(Text(font.isExtended() ? takeField(rest) : rest));
    font.underline_ = font.strikeline_ = 0;
    if (font.isExtended()) {
        // The search starts at 1 to step over a minus sign: "-1-0" gives "-1" and leaves "0".
        font.underline_ = toInt32(readInt(Text(takeField(rest, 1))));
        font.strikeline_ = toInt32(readInt(Text(rest)));
    }
    return font;
}

Text ZandleFont::getString(bool localised) const
{
    const auto word = [&](QStringView word) {
        return localised ? ContextManager::getString(Text(word)).string() : word.toString();
    };
    QString text = exchanged(name_.string(), u'-', u'/') + u'-';
    if (style_ == PLAIN)
        text += word(u"PLAIN");
    for (const StyleWord& style : kStyleWords) {
        if (style_ & style.style)
            text += word(style.word);
    }
    text += u'-' + numberText(size_).string();
    if (isExtended())
        text += u'-' + numberText(underline_).string() + u'-' + numberText(strikeline_).string();
    return Text(std::move(text));
}

Text ZandleFont::getDescription() const
{
    // The dashes of the name come back, so "A/B-BOLD-11" becomes "A-B-BOLD-11", which parse would
    // split in the wrong place.
    return Text(exchanged(toString().string(), u'/', u'-'));
}

bool operator==(const ZandleFont& a, const ZandleFont& b)
{
    // Asking only a is enough, as the styles are already known to be equal here.
    return a.name_ == b.name_ && a.style_ == b.style_ && platform::sameNumber(a.size_, b.size_) &&
           (!a.isExtended() || (a.underline_ == b.underline_ && a.strikeline_ == b.strikeline_));
}

}  // namespace fl
