#include "platform/text/FittedText.h"

#include "platform/text/KeptWithApplication.h"
#include "platform/text/WrittenNumbers.h"

#include <unordered_map>

namespace platform {

namespace {

constexpr QStringView kDots = u"...";
// How many layouts are kept, which is more than a screen shows, and how long their texts may be.
constexpr std::size_t kKeptLayouts = 2000;
constexpr int kLongestKept = 64;

// Ends a line in dots, which stand for all up to `rest`, and gives the layout of that line.
TextLayout endInDots(FormattedText& text, int begin, int end, int rest, const TextFormat& format,
                     double width)
{
    const FormattedText line = text.part(begin, end);
    const TextLayout whole(line, format);
    // Only blanks behind it had no room.
    if (rest == end && whole.width() <= width)
        return whole;
    int kept = whole.placeWithin(width - measureText(Text(kDots), line.formatAt(0).over(format)).width);
    while (true) {
        FormattedText cut = line;
        cut.replace(kept, int(line.text.length()), kDots);
        TextLayout layout(cut, format);
        // Some letters are wider at the end of a word.
        if (kept == 0 || layout.width() <= width) {
            text.replace(begin + kept, rest, kDots);
            return layout;
        }
        kept = whole.placeBefore(kept);
    }
}

int withoutBlanks(QStringView text, int begin, int end)
{
    while (end > begin && text[end - 1].isSpace())
        --end;
    return end;
}

}  // namespace

FittedText::FittedText(const FormattedText& content, const TextFormat& format, const TextRoom& room)
    : room(room),
      layout(content, format, room.wraps ? room.width : kNaN),
      whole{layout.width(), layout.height()}
{
    FormattedText shown = content;
    const auto layOut = [&] { layout = TextLayout(shown, format, room.wraps ? room.width : kNaN); };
    for (int i = 0; room.wraps && i < layout.linesWithin(room.height); ++i) {
        const TextLayout::Line line = layout.lines()[std::size_t(i)];
        const int end = int(numberEnd(shown.text.view(), line.end));
        if (end == line.end)
            continue;
        endInDots(shown, line.begin, end, end, format, room.width);
        layOut();
    }

    const int last = layout.linesWithin(room.height) - 1;
    const int length = int(shown.text.length());
    // From the last line on, so that those before it keep their places.
    std::optional<TextLayout> first;  // of the lines that were cut
    for (int i = last; i >= 0; --i) {
        const TextLayout::Line& line = layout.lines()[std::size_t(i)];
        const int end = withoutBlanks(shown.text.view(), line.begin, line.end);
        const bool goesOn = i == last && withoutBlanks(shown.text.view(), line.end, length) > line.end;
        if (goesOn || line.width > room.width)
            first = endInDots(shown, line.begin, end, goesOn ? length : end, format, room.width);
    }
    text = shown.text;
    isCut = text != content.text;
    if (first && last == 0)
        layout = *first;
    else if (first)
        layOut();
}

FittedText FittedText::cached(const FormattedText& content, const TextFormat& format, const TextRoom& room)
{
    if (!content.runs.empty() || content.text.length() > kLongestKept ||
        TextLayout::isPlain(content, format, room.wraps ? room.width : kNaN))
        return FittedText(content, format, room);

    // Two generations of layouts. Those that nobody asks for while the newer generation fills up are dropped.
    using Kept = std::unordered_multimap<Text, std::pair<TextFormat, FittedText>>;
    auto& [newer, older] = keptWithApplication<std::pair<Kept, Kept>>();
    const auto findIn = [&](Kept& kept) {
        const auto [first, last] = kept.equal_range(content.text);
        const auto found = std::find_if(first, last, [&](const auto& entry) {
            return entry.second.second.room == room && entry.second.first == format;
        });
        return found == last ? kept.end() : found;
    };
    if (const auto found = findIn(newer); found != newer.end())
        return found->second.second;
    if (newer.size() >= kKeptLayouts)
        older = std::exchange(newer, {});
    if (const auto found = findIn(older); found != older.end())
        return newer.insert(older.extract(found))->second.second;
    return newer.emplace(content.text, std::pair(format, FittedText(content, format, room)))->second.second;
}

}  // namespace platform
