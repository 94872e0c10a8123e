#pragma once

#include "sample/kit/sheet/Listing.h"

#include <QFont>

class QPainter;

namespace sample {

// A chart that is laid out for a certain size. Its picture and the tree of areas that react to touches are
// both created from this. All places are in pixels of the whole chart.
struct Chart
{
    enum Type { Bars, Lines, Points };

    // A bar, a part of a stacked bar, or a point. Its index is the client's number for its row.
    struct Mark
    {
        Point point;
        // Names and values, in turns.
        QStringList tip;
        // 0 for a missing one, through which no line is drawn.
        double value = 0;
        double across = 0;
        qsizetype place = 0;
        qsizetype series = 0;
        // The part of the value that belongs to brushed data; none when there is no such data.
        std::optional<double> brushed = {};
        // The box has no size for a point.
        QRectF box = {};
        // The height at which the line of the brushed values passes.
        double brushedY = 0;
        bool isMissing = false;
    };

    // A label on an axis or in the legend.
    struct Label
    {
        QString text;
        QRectF box;
        Point point = {};
        // Some labels are left out of the picture when there is no room for all of them.
        bool isDrawn = true;
    };

    // A value on a scale, and its position in pixels.
    struct Tick
    {
        QString text;
        double at;
    };

    Chart(const Sheet& sheet, const Object& object, QSize size, double scale);

    QFont font(int size, bool isBold = false) const;

    const Sheet& sheet;
    const Object& object;
    const QSize size;
    const double scale;
    const Type type;
    const Fields levels;
    const Field measure;
    bool isBrushed = false;

    std::vector<Mark> marks;
    // One row for each level, beginning with the outermost one.
    std::vector<std::vector<Label>> labels;
    std::vector<Label> legendItems;
    std::vector<Tick> ticks;
    std::vector<Tick> ticksAcross;
    int labelHeight = 0;
    QRect title, legend, left, bottom, plot;
    // The size that the legend needs to show all names.
    QSize leastLegend;

private:
    void readMarks();
    // Places the legend, and returns the room that remains for the other parts.
    QRect layOutLegend();
    void layOutLabels();
    void layOutMarks();

    // The values of the levels, from left to right.
    sample::Points places_;
    QStringList series_;
};

// Reads a size such as "640X480".
QSize sizeOf(const QString& text, QSize otherwise);
// The zoom of the client, which follows from the size that it asks for. If that has other proportions, the
// chart fills the screen and isn't zoomed.
double scaleFor(const Sheet& sheet, const Object& object, QSize size);
// The data that is selected in a chart, from the keys that the client sends.
Points pointsOf(const Sheet& sheet, const Object& chart, const QString& keys);
// The order of the bars that the client offers next: "Desc", "Asc" or an empty text; "none" when they can't
// be sorted.
QString nextSortOf(const Object& chart);

void paint(QPainter& painter, const Chart& chart);
QByteArray areaTreeOf(const Chart& chart);
// The place of a part for which the client wants a picture; empty when there is no such part.
QRect partOf(const Chart& chart, const QString& name);

constexpr int kTileSize = 1024;

}  // namespace sample
