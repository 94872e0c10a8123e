/*
 * Turns a chart that is already laid out into the nested areas that let a client find its parts
 * and marks. The writer goes once over the bottom axis, legend, title, left axis and plot in a
 * fixed order, and its helpers append to one shared buffer. Texts inside areas are replaced by
 * indexes into a shared palette, which is complete only after the last area, so the head and the
 * palette are put in front at the end. The geometry comes from the chart in pixels of the whole
 * picture.
 */
#include "sample/kit/objects/Crosstab.h"
#include "sample/kit/objects/Links.h"
#include "sample/kit/pictures/Chart.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// These numbers go into the stream as they are, so changing one changes the format. The title is
// written with OnX too, because it stands in for a second x axis.
enum Drop { OnPlot = 1, OnX = 2, OnY = 3 };

// Writes the tree of areas. The place of each part is in pixels of the chart, and everything inside a part is
// in pixels of that part.
class TreeWriter
{
public:
    // Only a reference is kept, so the chart must outlive the writer.
    explicit TreeWriter(const Chart& chart) : chart_(chart) {}

    // The order of these calls is the format: a part is known by its position, and one that isn't
    // there still has to be marked as absent. Call this once per writer, because the buffer and
    // the palette aren't reset afterwards.
    QByteArray write()
    {
        const bool hasLegend = !chart_.legendItems.empty();
        writeBottomAxis();
        out_.flag(hasLegend).flag(false).flag(false);
        if (hasLegend)
            writeLegends();
        else
            out_.absent();
        // There is no top axis and no title for the lower one. The title of the chart takes the place of the
        // title for a second x axis.
        out_.absent(2);
        writeTitle();
        writeLeftAxis();
        // There is no right axis and no title on either side. Then come the content and the missing corners.
        out_.absent(3).present();
        // The union is the smallest box around both axes and the plot, so the title stays outside.
        writeRegion(chart_.left | chart_.plot | chart_.bottom);
        out_.absent(4);
        writeAxisValues();
        writePlot();

        // The list of texts comes before the areas, which refer to it.
        const QByteArray areas = std::exchange(out_.data, {});
        // The exchange has emptied the buffer, so the same helpers can now write what goes before
        // the areas.
        writeHead(QRect({}, chart_.size));
        out_.int32(palette_.size());
        for (const QString& text : palette_)
            out_.text(text);
        return out_.raw(areas).data;
    }

private:
    Bytes& writeClass(const char* name)
    {
        return out_.text(u"quorvane.report.composition.region."_s + Word(name));
    }

    void writeRegion(const QRectF& box)
    {
        out_.int32(1)
            .text("QRIR")
            .text("")
            .float32(box.x())
            .float32(box.y())
            .float32(box.width())
            .float32(box.height());
    }

    void writeHead(const QRectF& box)
    {
        writeRegion(box);
        out_.int32(0);
    }

    // Gives a text the next free index at its first use. With an empty palette, "Region", "East",
    // "East" becomes 0, 1, 1. No count is written, so callers put one in front where the number of
    // texts varies.
    void writeWords(const QStringList& texts)
    {
        for (const QString& text : texts) {
            if (!indexes_.contains(text)) {
                // The size has to be taken before the text is appended, as it is the position the
                // text will get.
                indexes_[text] = palette_.size();
                palette_ << text;
            }
            out_.int32(indexes_[text]);
        }
    }

    // Rounds up, rows before columns: a part exactly kTileSize high has one row of tiles, and one
    // pixel more makes it two.
    void writeTiles(const QRect& part)
    {
        out_.int32((part.height() - 1) / kTileSize + 1).int32((part.width() - 1) / kTileSize + 1);
    }
    void writeBounds(const QRect& part)
    {
        out_.float64(part.x()).float64(part.y()).float64(part.width()).float64(part.height());
    }

    void writeTitle()
    {
        out_.present();
        writeHead(chart_.title);
        out_.text("x2").int32(OnX).text(chart_.object.get("title", chart_.object.name)).flag(false);
        writeTiles(chart_.title);
    }

    void writeLabel(const Chart::Label& label, bool isOuter)
    {
        const auto& [field, value] = label.point.back();
        QStringList links, linkLabels;
        for (const auto& [name, link] : linksOn(chart_.sheet, chart_.object, field, label.point.back())) {
            links << link;
            linkLabels << name;
        }
        writeClass("DimensionLabelArea");
        // The boxes of labels are in pixels of the picture, so the corner of the bottom axis is
        // taken off.
        writeHead(label.box.translated(-chart_.bottom.topLeft()));
        writeWords({field, label.text, value, label.text});
        // Only the links are counted, and as many labels follow them in the same order.
        out_.text("x").flag(isOuter).flag(!label.isDrawn).int32(links.size());
        writeWords(links + linkLabels);
        QStringList above;
        for (const auto& [name, of] : label.point.first(label.point.size() - 1))
            above << name << of;
        // The count is of texts, not of pairs: a label with two levels above it writes 4.
        out_.absent().flag(false).flag(true).int32(above.size());
        writeWords(above);
    }

    // One area covers the whole axis, since a scale has no labels that could be picked one by one.
    void writeMeasureLabels(const QRect& part, const QString& measure, const char* axis)
    {
        out_.int32(1);
        writeClass("MeasureLabelsArea");
        writeHead(QRect({}, part.size()));
        writeWords({measure});
        out_.text(axis).flag(false);
    }

    // Writes one row of labels for each level, from top to bottom.
    void writeLabelRows()
    {
        out_.int32(std::ssize(chart_.labels));
        int top = 0;
        // The outermost level comes first in the labels but lies lowest, so the rows are walked
        // backwards. With two levels of 26 pixels, the inner row is at 0 and the outer one at 26,
        // which is why a top above 0 marks an outer label.
        for (auto row = chart_.labels.rbegin(); row != chart_.labels.rend();
             ++row, top += chart_.labelHeight) {
            writeClass("SortedContainerArea");
            writeHead(QRect(0, top, chart_.bottom.width(), chart_.labelHeight));
            out_.int32(std::ssize(*row));
            for (const Chart::Label& label : *row)
                writeLabel(label, top > 0);
            out_.text("Horizontal").flag(false);
        }
    }

    void writeBottomAxis()
    {
        const bool isScale = chart_.type == Chart::Points;
        out_.present();
        writeHead(chart_.bottom);
        if (isScale)
            writeMeasureLabels(chart_.bottom, chart_.object.field("across").name, "x");
        else
            writeLabelRows();
        out_.text("Vertical").flag(false).int32(OnX).text("x").flag(false);
        writeTiles(chart_.bottom);
        // A chart of points has no rows of labels, so this writes 0 and the loop doesn't run.
        out_.int32(std::ssize(chart_.labels));
        for (qsizetype level = std::ssize(chart_.labels) - 1; level >= 0; --level)
            out_.int32(chart_.labelHeight)
                .text(chart_.levels[level].name)
                .text(drillOf(chart_.object, "x", level));
        out_.text("none").text("");
        writeBounds(chart_.bottom);
    }

    void writeLeftAxis()
    {
        out_.present();
        writeHead(chart_.left);
        writeMeasureLabels(chart_.left, chart_.measure.name, "y");
        out_.text("Horizontal").flag(false).int32(OnY).text("y").flag(false);
        writeTiles(chart_.left);
        out_.int32(1).int32(chart_.left.width()).text(chart_.measure.name).text("");
        out_.text(nextSortOf(chart_.object)).text(chart_.measure.name);
        writeBounds(chart_.left);
    }

    // Needs a chart with legend items, which exist only if there is a field for the colour.
    void writeLegends()
    {
        const QString field = chart_.object.field("colour").name;
        const QRect& box = chart_.legend;
        const QSize& least = chart_.leastLegend;
        out_.present();
        writeHead(box);
        // The height comes before the width here, but after it at the end of this part.
        out_.float64(least.height()).float64(least.width()).int32(1);

        writeClass("LegendArea");
        writeHead(box);
        writeWords({field});
        out_.text("Color").int32(0).flag(true).int32(1);

        writeClass("ListLegendContentArea");
        writeHead(QRect({}, box.size()));
        writeWords({field});
        writeTiles(box);
        // Unlike others, these flags mean "present": there is a field, but no background.
        out_.flag(true).text(field).int32(0).flag(false).flag(false).float64(1).float64(
            double(chart_.legendItems.size()));
        for (const Chart::Label& item : chart_.legendItems) {
            out_.present();
            writeClass("LegendItemArea");
            writeHead(item.box.translated(-box.topLeft()));
            // The value comes first and the field second, while a label on an axis starts with its
            // field.
            writeWords({item.point.back().value, field, item.text, item.text});
            out_.flag(true).int32(0).flag(false);
        }
        out_.float64(least.width()).float64(least.height()).flag(true).text(field).int32(0).flag(false);
    }

    void writeAxisValues()
    {
        // The count precedes the values but is known only after the loop, hence a buffer of its
        // own. These texts are written out, not taken from the palette.
        Bytes values;
        int count = 0;
        for (const std::vector<Chart::Label>& row : chart_.labels) {
            for (const Chart::Label& label : row) {
                values.text(label.point.back().field).text(label.text).text(label.point.back().value);
                ++count;
            }
        }
        out_.int32(count).raw(values.data);
    }

    // The area in which a mark can be hit. For points it is larger than the dot, since a finger is.
    QRectF reachOf(const Chart::Mark& mark) const
    {
        // Marks of lines and points have a box without extent, so the reach alone makes the area:
        // at scale 2, a point gets 24 by 24 pixels. Bars are hit exactly where they are drawn.
        const double reach = chart_.scale * (chart_.type == Chart::Bars     ? 0
                                             : chart_.type == Chart::Points ? 6
                                                                            : 10);
        return mark.box.adjusted(-reach, -reach, reach, reach).translated(-chart_.plot.topLeft());
    }

    // The index is the position in the chart's marks. The strips refer to marks by the same
    // number, so both must go through the marks in the same order.
    void writeMark(qsizetype index)
    {
        const Chart::Mark& mark = chart_.marks[index];
        const QRectF box = reachOf(mark);
        // This is true for lines too. Their boxes have the same four numbers as a region, but with
        // 64 bits each.
        const bool isPoint = chart_.type != Chart::Bars;
        out_.text("QGRV");
        if (isPoint)
            out_.int32(1)
                .text("QRIE")
                .text("")
                .float64(box.x())
                .float64(box.y())
                .float64(box.width())
                .float64(box.height());
        else
            writeRegion(box);
        out_.int32(1);
        writeWords({chart_.measure.name});
        out_.int32(1).int32(index);
        // One link, with its label; a chart that isn't grouped has nothing to send along.
        const Pairs links = linksOn(chart_.sheet, chart_.object, chart_.measure.name,
                                    mark.point.value(chart_.levels.size() - 1));
        if (links.empty())
            out_.absent(2);
        else
            out_.present().text(links.front().second).present().text(links.front().first);
        out_.int32(0).int32(0);
        out_.present().flag(false).int32(mark.tip.size());
        writeWords(mark.tip);
        out_.flag(false).flag(isPoint).int32(-1);
    }

    // Divides the plot into strips and lists the marks in each of them, so that the client doesn't have to
    // search them all.
    void writeStrips()
    {
        constexpr int kStrips = 16;
        out_.int32(1).int32(kStrips);
        const double width = chart_.plot.width() / double(kStrips);
        for (int strip = 0; strip < kStrips; ++strip) {
            const QRectF box(strip * width, 0, width, chart_.plot.height());
            Bytes indexes;
            for (qsizetype i = 0; i < std::ssize(chart_.marks); ++i) {
                // A mark belongs to each strip that it touches, with a pixel to spare. In a plot
                // 800 wide, strips are 50 wide, and a reach from 95 to 105 is listed in the second
                // and third.
                if (const QRectF reach = reachOf(chart_.marks[i]);
                    reach.right() >= box.left() - 1 && reach.left() <= box.right() + 1)
                    indexes.int32(i);
            }
            writeHead(box);
            // Each index takes 4 bytes, so the length of the buffer gives the count.
            out_.int32(indexes.data.size() / 4).raw(indexes.data);
        }
    }

    void writePlot()
    {
        out_.present();
        writeTiles(chart_.plot);
        writeHead(chart_.plot);
        out_.int32(std::ssize(chart_.marks));
        for (qsizetype index = 0; index < std::ssize(chart_.marks); ++index)
            writeMark(index);
        writeStrips();
        writeBounds(chart_.plot);
        out_.int32(0).int32(0).int32(OnPlot).int32(0);
    }

    const Chart& chart_;
    Bytes out_;
    // The palette lists the texts by index and the hash finds the index of a text, so the two must
    // grow together.
    QStringList palette_;
    QHash<QString, qsizetype> indexes_;
};

}  // namespace

// Each call makes a new writer, so that indexes start at 0 and fit the palette in the same result.
QByteArray areaTreeOf(const Chart& chart)
{
    return TreeWriter(chart).write();
}

}  // namespace sample
