#include "platform/text/Emoji.h"

#include <algorithm>

#include <QTextBoundaryFinder>

namespace platform {

namespace {

constexpr QChar kAsText(u'\uFE0E');
constexpr QChar kAsEmoji(u'\uFE0F');
constexpr QChar kJoiner(u'\u200D');
constexpr QChar kKeycap(u'\u20E3');

// The first halves of all characters from U+1F000 to U+1FBFF.
bool beginsPicture(QChar c)
{
    return c >= QChar(0xD83C) && c <= QChar(0xD83E);
}

bool isEmoji(QStringView character)
{
    return character.contains(kAsEmoji) ||
           (std::ranges::any_of(character, beginsPicture) && !character.contains(kAsText));
}

// Whether the character may be a part of an emoji.
bool fits(QChar c)
{
    return c == kAsText || c == kAsEmoji || c == kJoiner || c == kKeycap ||
           !(c.isLetter() || c.isMark() || c.isSpace());
}

}  // namespace

Emoji::Emoji(QStringView text)
{
    if (std::ranges::none_of(text, [](QChar c) { return c == kAsEmoji || beginsPicture(c); }))
        return;
    // Each stretch without letters by itself, since the finder takes it for a part of the word before it.
    for (auto first = text.begin(); first != text.end();) {
        first = std::find_if(first, text.end(), fits);
        const auto last = std::find_if_not(first, text.end(), fits);
        const QStringView stretch(first, last);
        const int offset = int(first - text.begin());
        QTextBoundaryFinder characters(QTextBoundaryFinder::Grapheme, stretch.data(), stretch.size());
        for (qsizetype begin = 0, end = 0; (end = characters.toNextBoundary()) >= 0; begin = end) {
            if (isEmoji(stretch.sliced(begin, end - begin)))
                parts_.push_back({offset + int(begin), offset + int(end)});
        }
        first = last;
    }
}

const Emoji::Part* Emoji::around(int place) const
{
    const auto part = std::ranges::upper_bound(parts_, place, {}, &Part::end);
    return part != parts_.end() && part->begin < place ? &*part : nullptr;
}

int Emoji::before(int place) const
{
    const Part* part = around(place);
    return part ? part->begin : place;
}

int Emoji::after(int place) const
{
    const Part* part = around(place);
    return part ? part->end : place;
}

}  // namespace platform
