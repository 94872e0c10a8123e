#pragma once

#include "platform/display/Geometry.h"
#include "platform/text/FormattedText.h"

#include <limits>
#include <memory>

namespace platform {

class Canvas;

// A text broken into lines and ready to be painted, with all that can be asked about it. Points are measured
// from the top left corner of the text; indexes are those of the text as it was given.
//
// LF, CR, and the pair CR LF each end a line.
class TextLayout
{
public:
    // About twenty pages. Nobody reads further in a text that can't be edited.
    static constexpr int kLongestText = 64 * 1024;

    // Without a width to wrap at, a line ends only at a line break. Nothing after the first `longest`
    // characters is shown.
    explicit TextLayout(const FormattedText& content, const TextFormat& format, double wrapWidth = kNaN,
                        int longest = kLongestText);
    // Whether it is one short line in one format, as most cells and labels are. Its layout isn't worth
    // keeping.
    static bool isPlain(const FormattedText& content, const TextFormat& format, double wrapWidth);

    // The size of the text itself, without any margin.
    double width() const { return width_; }
    double height() const { return height_; }

    struct Line
    {
        int begin;
        int end;  // past a break that ends it
        double x;
        double y;
        double width;
        double height;
        double ascent;
        TextAlign align;
    };
    const std::vector<Line>& lines() const { return lines_; }
    int lineOf(int index) const;
    // The last index on a line at which the caret can stand.
    int lineEnd(int line) const;

    // Whether the text runs from right to left, as Hebrew and Arabic do.
    bool isFromRight() const { return isFromRight_; }
    // Places each line in a box of this width, by its own alignment. A line wider than the box begins inside
    // it.
    void alignIn(double width);
    // How many characters of the first line fit into this width.
    int placeWithin(double width) const;
    // How many lines a room of this height shows. The first one always shows.
    int linesWithin(double height) const;

    // The index of the character under a point; -1 where there is none.
    int characterAt(Point point) const;
    // The index at which a caret would stand for a press at this point.
    int placeAt(Point point) const;
    // The line on which the caret stands before a character, as a box without a width.
    Rect caret(int index) const;
    // The boxes that a part of the text covers. A line that runs in both directions may give several. Lines
    // outside the band from `top` to `bottom` are left out.
    std::vector<Rect> boxes(int begin, int end, double top = 0,
                            double bottom = std::numeric_limits<double>::infinity()) const;
    // Where the caret goes next. Characters that combine into one are passed together.
    int placeAfter(int index) const;
    int placeBefore(int index) const;
    int wordAfter(int index) const;
    int wordBefore(int index) const;

    // Paints only the lines that reach into the band from `top` to `bottom`.
    void paint(Canvas& canvas, Point at, double top = 0,
               double bottom = std::numeric_limits<double>::infinity()) const;

private:
    struct Piece;
    struct Engine;

    int lineAt(double y) const;
    void paintStrokes(Canvas& canvas, Point at, const Piece& piece, const Line& line) const;

    // Shared by all copies, since it never changes.
    std::shared_ptr<Engine> engine_;
    std::vector<Line> lines_;
    double width_ = 0;
    double height_ = 0;
    bool isFromRight_ = false;
};

// The size of a text without a display object and without margins.
Size measureText(const Text& text, const TextFormat& format, double wrapWidth = kNaN);

}  // namespace platform
