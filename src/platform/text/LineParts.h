#pragma once

#include <vector>

#include <QColor>
#include <QFont>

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

}  // namespace platform
