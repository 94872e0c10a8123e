/*
 * Finds a break by trying the possible ones and measuring both lines of each with the caller's
 * `widthOf`. `bestLines` does the search for words and for letters alike; only the cut differs.
 */
#include "fl/widget/window/TitleLines.h"

namespace fl {

namespace {

struct Lines
{
    QString first;
    QString second;
    // The width of the wider line.
    double width = std::numeric_limits<double>::infinity();
};

// The first break at which both lines fit, or else the one whose wider line is the narrowest.
template <class Cut>
Lines bestLines(int parts, double most, const WidthOf& widthOf, Cut cut)
{
    Lines best;
    // Starts with the longest first line and stops at the first fit. With one unit per letter and
    // `most` 7, "aaaa bb cc" breaks after "bb" at once.
    for (int k = parts - 1; k > 0 && best.width > most; --k) {
        Lines lines = cut(k);
        lines.width = std::max(widthOf(lines.first), widthOf(lines.second));
        if (lines.width < best.width)
            best = lines;
    }
    return best;
}

}  // namespace

Text inTwoLines(const Text& title, double most, const WidthOf& widthOf)
{
    const QString& text = title.string();
    const QStringList words = text.split(u' ', Qt::SkipEmptyParts);
    // Beyond this point there are at least two words or two letters, so `bestLines` has a break to
    // try.
    if (words.isEmpty() || (words.size() == 1 && words.front().size() < 2) || widthOf(text) <= most)
        return title;

    Lines lines;
    if (words.size() > 1) {
        lines = bestLines(int(words.size()), most, widthOf, [&](int k) {
            return Lines{words.mid(0, k).join(u' '), words.mid(k).join(u' ')};
        });
    } else {
        const QString& word = words.front();
        const auto cut = [&](int k) { return Lines{word.first(k), word.sliced(k)}; };
        lines = bestLines(int(word.size()), most, widthOf, cut);
        // No cut fits, so the number of letters decides instead of the width: 7 letters become 3
        // and 4.
        if (lines.width > most)
            lines = cut(int(word.size()) / 2);
    }
    return Text(lines.first + u'\n' + lines.second);
}

}  // namespace fl
