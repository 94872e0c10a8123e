#pragma once

#include <vector>

#include <QColor>
#include <QFont>
#include <QRectF>

class QTextLayout;
class QTextLine;

namespace platform {

// A part of a line that looks the same throughout. Its font says whether it is underlined or struck through.
struct LinePart
{
    double begin;
    double end;
    QColor colour;
    QFont font;
};

// The parts of a line, from left to right. Qt's text layout gives the glyphs of a line without their colours;
// those it tells only to the device that it paints on.
std::vector<LinePart> partsOf(const QTextLine& line, const QColor& colour);

// The boxes that a part of a text covers, on the lines between two heights. Where text runs in both
// directions, neighbouring letters may stand far apart. These places, too, are told only to the device that
// is painted on.
std::vector<QRectF> boxesOf(const QTextLayout& layout, int begin, int end, double top, double bottom);

}  // namespace platform
