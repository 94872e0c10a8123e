/*
 * Turns a plain description of a chart into the byte block that ChartArea parses, and can parse it
 * back at once. A test fills in a Tree; bytes() hands it to a new Writer, and read() feeds the
 * result to ChartArea::parseData(). Texts that areas refer to are gathered in a palette on the way
 * and go out in front as a table. The block has no field names, so leaving out or moving one write
 * shifts what follows.
 */
#pragma once

#include "fl/graph/VSChartInitializer.h"
#include "fl/graph/region/ChartArea.h"

#include <QDataStream>
#include <QIODevice>

// Trees of chart areas as a server writes them.
namespace trees {

using platform::Rect;
using Qt::StringLiterals::operator""_s;

struct Bar
{
    // In the coordinates of the plot's content, from 0 to Tree::whole, not in those of the chart.
    Rect box;
    int row = 0;
    int z = 1;
    QString link = {};
    QString customTip = {};
    // What its tip tells: without a region, only the custom text.
    QString region = u"<East>"_s;
    int sales = 12;
    bool isPoint = false;
    // The half of the box below its diagonal.
    bool isTriangle = false;
};

// A chart of 400 by 300 whose measure is "Sales": a left axis, a plot at (100, 0), and below it an axis of
// the dimension "Region". All labels and entries of the legend are 20 high.
struct Tree
{
    platform::Size size{400, 300};
    Rect content{0, 0, 400, 300};
    // The box that the plot takes up on the chart. Its content is as large as `whole`, by which
    // bars, cells and tiles are laid out.
    Rect plot{100, 0, 200, 280};
    platform::Size whole{200, 280};
    // The number of cells along each side of the plot.
    int cells = 1;
    std::vector<Bar> bars;
    // The labels of the x axis. Each is 50 wide.
    QStringList labels{u"East"_s, u"West"_s};
    QString drillOp;
    double leftAxisWidth = 40;
    QString sortOp = u"none"_s;
    std::vector<double> facets;
    Rect legend;
    // This alone decides whether there is a legend: with 0 the box above isn't written.
    int legendItems = 0;
    bool isScripted = false;
    // The title of the x axis, which is cut short, and the box of all four corners. Both may be missing.
    Rect title;
    Rect corner;

    QByteArray bytes() const;
    fl::Ref<fl::ChartArea> read() const;
};

inline fl::Ref<fl::ChartArea> read(const QByteArray& block)
{
    static const bool isReady = (fl::VSChartInitializer::init(), true);
    const auto area = fl::make<fl::ChartArea>();
    fl::ByteReader reader(block);
    return isReady && area->parseData(reader) ? area : nullptr;
}

class Writer
{
public:
    explicit Writer(const Tree& tree) : tree_(tree) {}

    // Good for one call per Writer, as bytes and palette are kept afterwards and would run into a
    // second block.
    QByteArray chart()
    {
        // The palette comes first, but is known last.
        axis(true);
        flags({tree_.legendItems > 0, tree_.isScripted, false});
        legends();
        // The second flag says that the title is missing. It is written either way, as the first
        // part of the `if` runs before the test; the corners and the legend work alike.
        if (flags({true, tree_.title.isEmpty()}); !tree_.title.isEmpty())
            head(tree_.title).text(u"x"_s).ints({2}).text(u"Sales <all>"_s).flags({true}).ints({1, 1});
        flags({true});
        axis(false);
        flags({true, true, true, false});
        region(tree_.content);
        for (int i = 0; i < 4; ++i) {
            if (flags({tree_.corner.isEmpty()}); !tree_.corner.isEmpty())
                head(tree_.corner);
        }
        ints({0});
        plot();
        // Takes the parts out and starts again with an empty buffer, since the palette is complete
        // only now. For the default tree it holds East, Region, West and Sales, so the label West
        // refers to 2.
        const QByteArray parts = std::exchange(bytes_, {});
        head({0, 0, tree_.size.width, tree_.size.height}).ints({int(palette_.size())});
        for (const QString& entry : palette_)
            text(entry);
        return bytes_ + parts;
    }

private:
    template <class T>
    Writer& put(std::initializer_list<T> values)
    {
        QDataStream stream(&bytes_, QIODevice::Append);
        // The precision holds for floats and doubles alike, so without this a float would take
        // eight bytes. An int takes four and a flag one.
        stream.setFloatingPointPrecision(sizeof(T) == 4 ? QDataStream::SinglePrecision
                                                        : QDataStream::DoublePrecision);
        for (const T value : values)
            stream << value;
        return *this;
    }
    Writer& ints(std::initializer_list<int> values) { return put(values); }
    Writer& reals(std::initializer_list<double> values) { return put(values); }
    Writer& flags(std::initializer_list<bool> values) { return put(values); }
    Writer& text(const QString& value)
    {
        // The length counts UTF-8 bytes, not characters, and has 16 bits: "é" counts as 2, and
        // 65535 is the limit.
        put({quint16(value.toUtf8().size())});
        bytes_ += value.toUtf8();
        return *this;
    }
    Writer& named(const QString& area) { return text(u"quorvane.report.composition.region."_s + area); }
    Writer& region(const Rect& box)
    {
        return ints({1}).text(u"QRIR"_s).text(u""_s).put(
            {float(box.x), float(box.y), float(box.width), float(box.height)});
    }
    Writer& head(const Rect& box, int z = 0) { return region(box).ints({z}); }
    // A closed path from the top left down, along the bottom and back. A box at (10, 20) of 30 by
    // 40 gives x as 10,10,40,10 and y as 20,60,60,20. These are ASCII, so the number of characters
    // is also that of the bytes.
    Writer& triangle(const Rect& box, int z)
    {
        ints({1}).text(u"QRIP"_s).text(u""_s);
        for (const QString& list :
             {u"%1,%1,%2,%1"_s.arg(box.x).arg(box.right()), u"%1,%2,%2,%1"_s.arg(box.y).arg(box.bottom())}) {
            ints({int(list.size())});
            bytes_ += list.toUtf8();
        }
        return ints({4, z});
    }
    Writer& tiles(double width, double height)
    {
        // Rows come before columns. Adding 1023 rounds up: 1024 gives 2047 / 1024 = 1, and 1025
        // gives 2048 / 1024 = 2.
        return ints({int(height + 1023) / 1024, int(width + 1023) / 1024});
    }
    // Adds an unknown text at the end, so equal texts share one entry and places given out earlier
    // stay valid.
    int index(const QString& entry)
    {
        if (!palette_.contains(entry))
            palette_ << entry;
        return int(palette_.indexOf(entry));
    }

    void axis(bool isBottom)
    {
        const Rect& plot = tree_.plot;
        const Rect box = isBottom
                             ? Rect{plot.x, plot.bottom(), plot.width, 20}
                             : Rect{plot.x - tree_.leftAxisWidth, plot.y, tree_.leftAxisWidth, plot.height};
        const QString type = isBottom ? u"x"_s : u"y"_s;
        // The bottom axis gets the width of the whole plot content here, while the box at the end
        // of this method has just the visible width.
        flags({false}).head(isBottom ? Rect{box.x, box.y, tree_.whole.width, 20} : box);
        if (isBottom) {
            ints({int(tree_.labels.size())});
            for (int i = 0; i < tree_.labels.size(); ++i) {
                const int value = index(tree_.labels[i]);
                named(u"DimensionLabelArea"_s)
                    .head({i * 50.0, 0, 49, 20})
                    .ints({index(u"Region"_s), value, value, value});
                text(type).flags({false, false}).ints({0}).flags({true, false, true}).ints({0});
            }
        } else {
            ints({1})
                .named(u"MeasureLabelsArea"_s)
                .head({0, 0, box.width, box.height})
                .ints({index(u"Sales"_s)});
            text(type).flags({false});
        }
        text(isBottom ? u"Horizontal"_s : u"Vertical"_s)
            .flags({false})
            .ints({isBottom ? 2 : 3})
            .text(type)
            .flags({false});
        ints({1, 1, 1, isBottom ? 20 : int(box.width)}).text(isBottom ? u"Region"_s : u"Sales"_s);
        text(isBottom ? tree_.drillOp : u""_s).text(isBottom ? u"none"_s : tree_.sortOp).text(u"Region"_s);
        reals({box.x, box.y, box.width, box.height});
    }

    void legends()
    {
        if (flags({tree_.legendItems == 0}); tree_.legendItems == 0)
            return;
        const Rect& box = tree_.legend;
        const auto section = [&](const QString& kind, const Rect& place) {
            named(kind).head(place).ints({index(u"Kind"_s), 1, 1}).flags({true}).text(u"Kind"_s).ints({0});
            flags({false, false});
        };
        head(box).reals({10, 50}).ints({1});
        named(u"LegendArea"_s)
            .head(box)
            .ints({index(u"Kind"_s)})
            .text(u"Color"_s)
            .ints({0})
            .flags({true})
            .ints({2});
        section(u"LegendTitleArea"_s, {0, 0, box.width, 20});
        section(u"ListLegendContentArea"_s, {0, 20, box.width, 20.0 * tree_.legendItems});
        reals({double(tree_.legendItems), 1});
        for (int i = 0; i < tree_.legendItems; ++i) {
            const int value = index(u"K%1"_s.arg(i));
            // Entries lie below the title of 20, so the second one starts at 20 + 20 = 40.
            flags({false}).named(u"LegendItemArea"_s).head({0, 20.0 + 20 * i, box.width, 20});
            ints({value, index(u"Kind"_s), value, -1}).flags({true}).ints({0}).flags({false});
        }
        reals({10, 50}).flags({true}).text(u"Kind"_s).ints({0}).flags({false});
    }

    void plot()
    {
        const auto [width, height] = tree_.whole;
        const int cells = tree_.cells;
        std::vector<std::vector<int>> held(std::size_t(cells * cells));
        flags({false}).tiles(width, height).head({0, 0, width, height}).ints({int(tree_.bars.size())});
        for (std::size_t i = 0; i < tree_.bars.size(); ++i) {
            const Bar& bar = tree_.bars[i];
            text(u"QGRV"_s);
            (bar.isTriangle ? triangle(bar.box, bar.z) : head(bar.box, bar.z))
                .ints({index(u"Sales"_s), 1, bar.row})
                .flags({bar.link.isEmpty()});
            if (!bar.link.isEmpty())
                text(bar.link);
            // The last flag has the opposite sense of the link's: true means that a text follows.
            flags({true}).ints({0, 0}).flags({false, !bar.customTip.isEmpty()});
            if (!bar.customTip.isEmpty())
                text(bar.customTip);
            // Pairs of column and value, as in Region, West, Sales, 12. Without a region the count
            // is 0, and `sales` isn't written.
            if (bar.region.isEmpty())
                ints({0});
            else
                ints({4, index(u"Region"_s), index(bar.region), index(u"Sales"_s),
                      index(QString::number(bar.sales))});
            flags({bar.isPoint, bar.isPoint}).ints({-1});

            // Maps a place, which must not be negative, to a row or column. With 4 cells over 200,
            // a bar from 60 to 120 is held in columns 1 and 2. The far edge at 200 would give 4,
            // so it is kept at 3.
            const auto cell = [cells](double place, double extent) {
                return std::min(int(place * cells / extent), cells - 1);
            };
            for (int row = cell(bar.box.y, height); row <= cell(bar.box.bottom(), height); ++row) {
                for (int col = cell(bar.box.x, width); col <= cell(bar.box.right(), width); ++col)
                    held[std::size_t(row * cells + col)].push_back(int(i));
            }
        }
        ints({cells, cells});
        for (int i = 0; i < cells * cells; ++i) {
            // Cells go row by row: with 2 along each side, i = 3 is column 1 of row 1, at half the
            // width and half the height.
            head({i % cells * width / cells, i / cells * height / cells, width / cells, height / cells});
            ints({int(held[std::size_t(i)].size())});
            for (const int bar : held[std::size_t(i)])
                ints({bar});
        }
        reals({tree_.plot.x, tree_.plot.y, tree_.plot.width, tree_.plot.height})
            .ints({int(tree_.facets.size())});
        for (const double edge : tree_.facets)
            reals({edge});
        ints({0, 1, 0});
    }

    const Tree& tree_;
    QByteArray bytes_;
    QStringList palette_;
};

inline QByteArray Tree::bytes() const
{
    return Writer(*this).chart();
}

// Writes anew at each call, so an area that was read earlier doesn't follow later changes of the
// tree. The result is null when parsing fails.
inline fl::Ref<fl::ChartArea> Tree::read() const
{
    return trees::read(bytes());
}

}  // namespace trees
