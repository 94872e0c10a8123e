#include "platform/text/Paragraphs.h"

#include <algorithm>

namespace platform {

namespace {

// All characters before this one are read from left to right.
constexpr QChar kFirstFromRight(0x590);
constexpr QChar kFromLeft(0x2066);
constexpr QChar kFromRight(0x2067);
constexpr QChar kEnd(0x2069);

bool isBreak(QChar c)
{
    return c == QChar::LineSeparator || c == u'\r' || c == u'\n';
}

bool hasLetters(QStringView text)
{
    return std::ranges::any_of(text, [](QChar c) { return c.direction() == QChar::DirL; });
}

}  // namespace

bool runsFromRight(QStringView text, qsizetype place)
{
    const auto at = text.begin() + std::min(place, text.size());
    const auto begin =
        std::find_if(std::reverse_iterator(at), std::reverse_iterator(text.begin()), isBreak).base();
    const QStringView paragraph(begin, std::find_if(at, text.end(), isBreak));
    return paragraph.isRightToLeft() || (!hasLetters(paragraph) && text.isRightToLeft());
}

Paragraphs::Paragraphs(QStringView text)
{
    if (!text.contains(QChar::LineSeparator) ||
        std::ranges::all_of(text, [](QChar c) { return c < kFirstFromRight || c == QChar::LineSeparator; }))
        return;
    const bool isFromRight = text.isRightToLeft();
    for (qsizetype begin = 0, end = 0; begin < text.size(); begin = end + 1) {
        end = text.indexOf(QChar::LineSeparator, begin);
        end = end < 0 ? text.size() : end;
        const QStringView paragraph = text.sliced(begin, end - begin);
        if (paragraph.isRightToLeft() == isFromRight || (isFromRight && !hasLetters(paragraph)))
            continue;
        add(begin, isFromRight ? kFromLeft : kFromRight);
        add(end, kEnd);
    }
}

void Paragraphs::add(qsizetype place, QChar mark)
{
    marks_.push_back({int(place), int(place) + int(marks_.size()), mark});
}

QString Paragraphs::marked(const QString& text) const
{
    if (marks_.empty())
        return text;
    QString result;
    result.reserve(text.size() + qsizetype(marks_.size()));
    int done = 0;
    for (const Mark& mark : marks_) {
        result += QStringView(text).sliced(done, mark.place - done);
        result += mark.mark;
        done = mark.place;
    }
    result += QStringView(text).sliced(done);
    return result;
}

bool Paragraphs::isTurned(int index) const
{
    return (toMarked(index) - index) % 2 != 0;
}

int Paragraphs::toMarked(int index) const
{
    // The ends of a paragraph lie inside its marks.
    const auto next = std::ranges::partition_point(marks_, [&](const Mark& mark) {
        return mark.mark == kEnd ? mark.place < index : mark.place <= index;
    });
    return index + int(next - marks_.begin());
}

int Paragraphs::fromMarked(int index) const
{
    const auto next = std::ranges::lower_bound(marks_, index, {}, &Mark::markedPlace);
    return index - int(next - marks_.begin());
}

}  // namespace platform
