#pragma once

#include "sample/kit/sheet/Listing.h"

#include <QFont>

class QPainter;

namespace sample {

// A chart, laid out for one size. Its picture and the tree of what a finger can hit are both made from this.
// All places are in pixels of the whole chart.
struct Chart
{
    enum Type { Bars, Lines, Points };

    // A bar, a piece of a stack, or a point; its index is its row for the client.
    struct Mark
    {
        Point point;
        // Names and values by turns.
        QStringList tip;
        double value = 0;
        double across = 0;
        qsizetype place = 0;
        qsizetype series = 0;
        // Of its value, while anything is brushed; none when nothing of it is.
        std::optional<double> brushed = {};
        // Without a size for a point.
        QRectF box = {};
        // Where a line of the brushed values passes it.
        double brushedY = 0;
    };

    // On an axis, or in the legend.
    struct Label
    {
        QString text;
        QRectF box;
        Point point = {};
        // Where there is no room for all, some are left out of the picture.
        bool isDrawn = true;
    };

    // A value on a scale, and its pixel.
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
    // A row for each level, from the outermost on.
    std::vector<std::vector<Label>> labels;
    std::vector<Label> legendItems;
    std::vector<Tick> ticks;
    std::vector<Tick> ticksAcross;
    int labelHeight = 0;
    QRect title, legend, left, bottom, plot;
    // With all its names.
    QSize leastLegend;

private:
    void readMarks();
    // Gives the room that the legend leaves to the other parts.
    QRect layOutLegend();
    void layOutLabels();
    void layOutMarks();

    // The values of the levels, from left to right.
    sample::Points places_;
    QStringList series_;
};

// Reads "640X480".
QSize sizeOf(const QString& text, QSize otherwise);
// The size that a client asks for tells its zoom, unless it is that of another shape: a chart that fills the
// screen.
double scaleFor(const Sheet& sheet, const Object& object, QSize size);
// The data behind the keys that a client sends for what is selected in a chart.
Points pointsOf(const Sheet& sheet, const Object& chart, const QString& keys);
// What a client is offered as the next order of the bars: "Desc", "Asc", then empty; "none" when they can't
// be sorted.
QString nextSortOf(const Object& chart);

void paint(QPainter& painter, const Chart& chart);
QByteArray areaTreeOf(const Chart& chart);
// Where the part lies that a client asks a picture of; empty for one that there isn't.
QRect partOf(const Chart& chart, const QString& name);

constexpr int kTileSize = 1024;

}  // namespace sample
