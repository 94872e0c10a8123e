/*
 * Draws a chart that has already been laid out, using a QPainter. All positions come from the
 * Chart; the code here only rounds some of them to pixels and sizes strokes and dots by its scale.
 * The title comes first, then either a note that there is no data or the axes with the marks over
 * them, and the legend last, because it may lie on the plot. Marks and legend take their colours
 * from the same function, so a series looks alike in both. Pens, brushes and fonts are left
 * changed on the painter, so each step sets its own before it draws.
 */
#include "sample/kit/objects/Charts.h"
#include "sample/kit/pictures/Chart.h"
#include "sample/kit/pictures/Painting.h"
#include "sample/kit/wire/Look.h"

#include <QPainterPath>

namespace sample {

namespace {

// The colour of data that isn't brushed.
constexpr int kPale = 0xDCE2E8;

// The style of a text in the chart, including what an author has chosen for it.
struct Style
{
    Style(const Chart& chart, const Path& path)
    {
        // The default look of this text is combined with the author's format for the same path. A
        // font name with fewer than three parts gives no font, and then the chart's own font of
        // size 12 is used.
        const Format look = plainTextOf(chart.object, path).take(chart.object.formatOf(path));
        font = fontNamed(look.font, chart.scale).value_or(chart.font(12));
        ink = look.ink;
    }

    QFont font;
    int ink;
};

// The index of a series alone decides its colour: the first seven are fixed, later ones are
// calculated, so no list has to grow with the data.
int colourOfSeries(qsizetype series)
{
    static constexpr int colours[] = {colour::kAccent, 0x45A8A0, 0xE3A63F, 0xCB6552,
                                      0x8572BD,        0x7E9B4A, 0x8A98A5};
    constexpr qsizetype kOwn = std::size(colours);
    if (series < kOwn)
        return colours[series];
    // Each step leads to a hue that lies far from those before it.
    constexpr int kStep = 137;
    // Series 7 gets hue 7 * 137 % 360 = 239 and, being odd, the dark lightness 80; series 8 gets
    // hue 16 and the light 165. As 137 and 360 have no common factor, hues only repeat after 360
    // series. The mask removes the alpha bits, which leaves a plain number like those in the
    // table.
    return int(QColor::fromHsl(int(series * kStep % 360), 140, series % 2 ? 80 : 165).rgb() & 0xFFFFFF);
}

void paintAxes(QPainter& painter, const Chart& chart)
{
    const double unit = chart.scale;
    // Whole pixels keep the thin lines sharp, and there is at least one: a scale of 1 gives 1, a
    // scale of 3 gives 2.
    const double hair = std::max(std::floor(unit * 0.75), 1.0);
    const QRectF plot = chart.plot;
    const Style measure(chart, axisPath(chart.measure.name));
    for (const auto& [text, at] : chart.ticks) {
        // The line of the lowest tick would begin at the lower edge of the plot and so lie outside
        // it; it is moved up by its own thickness.
        const double y = std::min(std::round(at), plot.bottom() - hair);
        painter.fillRect(QRectF(plot.x(), y, plot.width(), hair), colourOf(colour::kHairline));
        // A text is centred on its tick, 7 units to each side, but the lowest one is raised to end
        // with the plot, so that it doesn't reach into the row of labels below.
        const double top = std::min(at - 7 * unit, plot.bottom() - 14 * unit);
        write(painter, {double(chart.left.x()), top, chart.left.width() - 6 * unit, 14 * unit},
              Qt::AlignRight, text, measure.font, measure.ink);
    }
    const QRectF row(chart.bottom.topLeft(), QSizeF(chart.bottom.width(), chart.labelHeight));
    for (const auto& [text, at] : chart.ticksAcross)
        write(painter, {at - 40 * unit, row.y(), 80 * unit, row.height()}, Qt::AlignHCenter, text,
              chart.font(11), colour::kQuiet);
    if (chart.type == Chart::Points) {
        const QString names =
            QStringLiteral("%1 by %2").arg(chart.measure.name, chart.object.field("across").name);
        write(painter, row.translated(0, row.height() - 4 * unit), Qt::AlignHCenter, names, chart.font(12),
              colour::kQuiet);
    }
    for (const std::vector<Chart::Label>& labels : chart.labels) {
        // Row and level are matched by the address of the row within the vector, so the loop must
        // go by reference, and there must be a level for each row. The last row is the innermost
        // one and gets no lines above its labels.
        const bool isOuter = &labels != &chart.labels.back();
        const Style style(chart, axisPath(chart.levels[&labels - &chart.labels.front()].name));
        const bool areAllDrawn = std::ranges::all_of(labels, &Chart::Label::isDrawn);
        for (const Chart::Label& label : labels) {
            if (isOuter)
                painter.fillRect(
                    QRectF(label.box.x() + 2 * unit, label.box.y(), label.box.width() - 4 * unit, hair),
                    colourOf(colour::kLine));
            // When all labels are drawn, each is narrowed by a unit on both sides, so that
            // neighbours don't touch. When some are left out, the others may spread 100 units to
            // each side over the free room instead of being cut off.
            const double more = areAllDrawn ? -unit : 100 * unit;
            if (label.isDrawn)
                write(painter, label.box.adjusted(-more, 0, more, 0), Qt::AlignHCenter, label.text,
                      style.font, style.ink);
        }
    }
    painter.fillRect(QRectF(row.x(), row.y(), row.width(), hair), colourOf(colour::kLine));
}

void paintLegend(QPainter& painter, const Chart& chart)
{
    const double unit = chart.scale;
    // A legend on the plot needs its own ground, or the data would show through. The frame is
    // drawn a unit further in, so that its stroke stays within the legend's place.
    if (legendPlaceOf(chart.object).side == LegendPlace::OnPlot) {
        painter.setPen(QPen(colourOf(colour::kLine), std::max(std::floor(unit), 1.0)));
        painter.setBrush(colourOf(colour::kPaper));
        painter.drawRect(QRectF(chart.legend).adjusted(unit, unit, -unit, -unit));
    }
    const Style style(chart, legendPath());
    painter.save();
    painter.setClipRect(chart.legend, Qt::IntersectClip);
    // Colours follow the position in the list, so the items must be in the order of the series:
    // the third item gets the colour of series 2.
    qsizetype series = 0;
    for (const Chart::Label& item : chart.legendItems) {
        painter.setPen(Qt::NoPen);
        painter.setBrush(colourOf(colourOfSeries(series++)));
        painter.drawRoundedRect(
            QRectF(item.box.x() + unit, item.box.center().y() - 5 * unit, 10 * unit, 10 * unit), 2 * unit,
            2 * unit);
        write(painter, item.box.adjusted(16 * unit, 0, 0, 0), Qt::AlignLeft, item.text, style.font,
              style.ink);
    }
    painter.restore();
}

void paintBars(QPainter& painter, const Chart& chart)
{
    for (const Chart::Mark& mark : chart.marks) {
        // Rounding the corners, rather than the size, lets stacked parts meet without a gap or a
        // blurred seam: an edge at 20.6 becomes 21 for both the part above and the part below.
        QRectF box(QPointF(mark.box.topLeft().toPoint()), QPointF(mark.box.bottomRight().toPoint()));
        box.setWidth(std::max(box.width(), 1.0));
        if (chart.isBrushed) {
            painter.fillRect(box, colourOf(kPale));
            // The whole bar is pale, and its lower part is coloured again by the brushed share.
            // With a value of 40 of which 10 are brushed, the lowest quarter is coloured. A value
            // of 0 has no share, which avoids a division by zero, and the limits keep the coloured
            // part within the bar.
            const double share =
                mark.value == 0 ? 0 : std::clamp(mark.brushed.value_or(0) / mark.value, 0.0, 1.0);
            box.setTop(box.bottom() - box.height() * share);
        }
        painter.fillRect(box, colourOf(colourOfSeries(mark.series)));
    }
}

int colourOfMark(const Chart& chart, const Chart::Mark& mark)
{
    // What counts is whether there is a brushed value, not how large it is: a brushed 0 still gets
    // the colour of its series.
    return chart.isBrushed && !mark.brushed ? kPale : colourOfSeries(mark.series);
}

// The line must have at least one point, as its ends are read for the filled area. The dots also
// make a series with a single point visible, for which there is no line to draw.
void paintLine(QPainter& painter, const Chart& chart, const QPolygonF& line, int colour, bool isFilled)
{
    if (isFilled) {
        // The bottom of a QRect is its last row of pixels, so one more reaches the real lower edge
        // of the plot.
        const double foot = chart.plot.bottom() + 1;
        painter.setPen(Qt::NoPen);
        // In a PDF, only plain colours can be transparent.
        painter.setBrush(colourOf(colour, 0.1));
        painter.drawPolygon(QPolygonF(line)
                            << QPointF(line.back().x(), foot) << QPointF(line.front().x(), foot));
    }
    painter.setPen(QPen(colourOf(colour), 2 * chart.scale, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.drawPolyline(line);
    painter.setPen(Qt::NoPen);
    painter.setBrush(colourOf(colour));
    for (const QPointF& point : line)
        painter.drawEllipse(point, 2.6 * chart.scale, 2.6 * chart.scale);
}

void paintLines(QPainter& painter, const Chart& chart)
{
    // Points are joined in the order of the marks, so those of a series must come from left to
    // right. A missing mark adds no point, and its neighbours are joined directly. The map also
    // fixes the order of painting: higher series lie over lower ones.
    QMap<qsizetype, QPolygonF> lines, brushed;
    for (const Chart::Mark& mark : chart.marks) {
        if (!mark.isMissing)
            lines[mark.series] << mark.box.center();
        if (mark.brushed)
            brushed[mark.series] << QPointF(mark.box.center().x(), mark.brushedY);
    }
    for (const auto& [series, line] : lines.asKeyValueRange())
        paintLine(painter, chart, line, chart.isBrushed ? kPale : colourOfSeries(series), lines.size() == 1);
    // Brushed lines come after all pale ones, so that no pale line covers them. Whether they are
    // filled depends on the number of whole lines, so both kinds look alike.
    for (const auto& [series, line] : brushed.asKeyValueRange())
        paintLine(painter, chart, line, colourOfSeries(series), lines.size() == 1);
}

void paintPoints(QPainter& painter, const Chart& chart)
{
    painter.setPen(Qt::NoPen);
    for (const Chart::Mark& mark : chart.marks) {
        if (mark.isMissing)
            continue;
        // Points are partly transparent, so that places where many of them overlap look denser.
        painter.setBrush(colourOf(colourOfMark(chart, mark), 0.65));
        painter.drawEllipse(mark.box.center(), 2.8 * chart.scale, 2.8 * chart.scale);
    }
}

void paintData(QPainter& painter, const Chart& chart)
{
    // The axes come first, so that the marks cover the grid lines.
    paintAxes(painter, chart);
    if (chart.type == Chart::Bars)
        paintBars(painter, chart);
    else if (chart.type == Chart::Lines)
        paintLines(painter, chart);
    else
        paintPoints(painter, chart);
}

}  // namespace

void paint(QPainter& painter, const Chart& chart)
{
    painter.setRenderHint(QPainter::Antialiasing);
    const Style title(chart, {Path::Title});
    write(painter, chart.title, Qt::AlignLeft, chart.object.get("title", chart.object.name), title.font,
          title.ink);
    if (chart.marks.empty())
        write(painter, chart.plot, Qt::AlignHCenter, QStringLiteral("No data"), chart.font(13),
              colour::kQuiet);
    else
        paintData(painter, chart);
    paintLegend(painter, chart);
}

}  // namespace sample
