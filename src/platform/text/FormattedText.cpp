#include "platform/text/FormattedText.h"

namespace platform {

namespace {

// Splits the run that an index lies in.
void cutAt(std::vector<TextRun>& runs, int index)
{
    for (std::size_t i = 0; i < runs.size(); ++i) {
        if (runs[i].begin < index && index < runs[i].end) {
            TextRun rest = runs[i];
            rest.begin = runs[i].end = index;
            runs.insert(runs.begin() + std::ptrdiff_t(i) + 1, std::move(rest));
            return;
        }
    }
}

void joinEqual(std::vector<TextRun>& runs)
{
    std::vector<TextRun> joined;
    for (TextRun& run : runs) {
        if (run.begin >= run.end)
            continue;
        if (!joined.empty() && joined.back().end == run.begin && joined.back().format == run.format)
            joined.back().end = run.end;
        else
            joined.push_back(std::move(run));
    }
    runs = std::move(joined);
}

}  // namespace

void FormattedText::format(int begin, int end, const TextFormat& format)
{
    begin = std::max(begin, 0);
    end = std::min(end, int(text.length()));
    if (begin >= end)
        return;

    cutAt(runs, begin);
    cutAt(runs, end);
    std::vector<TextRun> result;
    int covered = begin;
    const auto fillUpTo = [&](int index) {
        if (covered < index)
            result.push_back({covered, index, format});
        covered = std::max(covered, index);
    };
    for (const TextRun& run : runs) {
        if (run.begin >= begin)
            fillUpTo(std::min(run.begin, end));
        if (run.begin >= begin && run.end <= end) {
            result.push_back({run.begin, run.end, format.over(run.format)});
            covered = run.end;
        } else {
            result.push_back(run);
        }
    }
    fillUpTo(end);
    runs = std::move(result);
    joinEqual(runs);
}

void FormattedText::replace(int begin, int end, QStringView with)
{
    QString changed = text.string();
    changed.replace(begin, end - begin, with.toString());
    text = Text(std::move(changed));

    const int newEnd = begin + int(with.size());
    const auto moved = [&](int index) { return index >= end ? index + newEnd - end : newEnd; };
    // The character whose run the new text joins.
    const int owner = begin < end ? begin : std::max(begin - 1, 0);
    for (TextRun& run : runs) {
        if (run.begin > owner)
            run.begin = moved(run.begin);
        if (run.end > owner)
            run.end = moved(run.end);
    }
    joinEqual(runs);
}

FormattedText FormattedText::part(int begin, int end) const
{
    FormattedText part{Text(text.view().mid(begin, end - begin)), {}};
    for (auto run = runFrom(begin); run != runs.end() && run->begin < end; ++run)
        part.runs.push_back(
            {std::max(run->begin, begin) - begin, std::min(run->end, end) - begin, run->format});
    return part;
}

std::vector<TextRun>::const_iterator FormattedText::runFrom(int index) const
{
    return std::upper_bound(runs.begin(), runs.end(), index,
                            [](int place, const TextRun& run) { return place < run.end; });
}

TextFormat FormattedText::formatAt(int index) const
{
    const auto run = runFrom(index);
    return run != runs.end() && run->begin <= index ? run->format : TextFormat();
}

}  // namespace platform
