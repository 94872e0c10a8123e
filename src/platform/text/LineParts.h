#pragma once

#include <vector>

#include <QColor>
#include <QFont>
#include <QRectF>

class QTextLayout;
class QTextLine;

namespace platform {

// A part of a line that looks alike throughout. Its font says whether lines run under or through it.
struct LinePart
{
    double begin;
    double end;
    QColor colour;
    QFont font;
};

// From left to right. The engine hands out the glyphs of a line without their colours, and names those only
// to what it paints on.
std::vector<LinePart> partsOf(const QTextLine& line, const QColor& colour);

// The boxes that a part of a text covers, on the lines between two heights. Where directions mix, letters
// that follow each other may stand far apart; the engine tells their places only to what it paints on, too.
std::vector<QRectF> boxesOf(const QTextLayout& layout, int begin, int end, double top, double bottom);

}  // namespace platform
