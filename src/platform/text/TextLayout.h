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
    // Twenty pages. Of what is only read, nobody misses the rest.
    static constexpr int kLongestText = 64 * 1024;

    // Without a width to wrap at, a line ends only where the text says so. What follows the first `longest`
    // characters isn't shown.
    explicit TextLayout(const FormattedText& content, const TextFormat& format, double wrapWidth = kNaN,
                        int longest = kLongestText);
    // The same for a text that may have been laid out lately: cells repeat their values, and a table that is
    // scrolled by a row hands each text on to another cell.
    static TextLayout recalled(const FormattedText& content, const TextFormat& format, double wrapWidth);

    // Of the text itself, without any margin.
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
    // The last place for the caret on a line.
    int lineEnd(int line) const;

    // Whether it begins at the right, as Hebrew and Arabic do.
    bool isFromRight() const { return isFromRight_; }
    // Places each line in a box of this width, by its own alignment. Of one that is wider, the beginning is
    // in the box.
    void alignIn(double width);
    // The last place up to which the first line, from its beginning, is no wider than this.
    int placeWithin(double width) const;

    // The character under a point; -1 where there is none.
    int characterAt(Point point) const;
    // The nearest place between two characters.
    int placeAt(Point point) const;
    // Where the caret stands before a character, without a width.
    Rect caret(int index) const;
    // The boxes that a part of the text covers: several on a line of mixed directions. Only of the lines that
    // reach into the band.
    std::vector<Rect> boxes(int begin, int end, double top = 0,
                            double bottom = std::numeric_limits<double>::infinity()) const;
    // The next place for the caret: combined characters are passed as one.
    int placeAfter(int index) const;
    int placeBefore(int index) const;
    int wordAfter(int index) const;
    int wordBefore(int index) const;

    // Only the lines that reach into the band from `top` to `bottom`.
    void paint(Canvas& canvas, Point at, double top = 0,
               double bottom = std::numeric_limits<double>::infinity()) const;

private:
    struct Piece;
    struct Engine;

    int lineAt(double y) const;
    void paintStrokes(Canvas& canvas, Point at, const Piece& piece, const Line& line) const;

    // Copies share it; it never changes.
    std::shared_ptr<Engine> engine_;
    std::vector<Line> lines_;
    double width_ = 0;
    double height_ = 0;
    bool isFromRight_ = false;
};

// The size of a text without a display object and without margins.
Size measureText(const Text& text, const TextFormat& format, double wrapWidth = kNaN);

// The beginning of the first line that fits a width, ended by "..." when anything is left out.
FormattedText shortened(const FormattedText& content, const TextFormat& format, double width);
// The same for a content that is laid out whole already.
FormattedText shortened(const FormattedText& content, const TextFormat& format, double width,
                        const TextLayout& whole);

}  // namespace platform
