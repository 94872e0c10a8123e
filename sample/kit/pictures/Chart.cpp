/*
 * Lays out a chart of bars, lines or points in pixels, so that others can work from finished
 * boxes. The constructor runs the steps in a fixed order: it reads rows into marks, takes room for
 * the title and the legend, places axes and marks, and adds the labels last. Each step relies on
 * members that earlier ones filled, such as the series, the places along the x axis and the ticks.
 * The functions after the class work out the size and scale for a layout, turn selected keys into
 * points and find the next sorting.
 */
#include "sample/kit/pictures/Chart.h"

#include "sample/kit/objects/Charts.h"
#include "sample/kit/pictures/Painting.h"
#include "sample/kit/wire/Event.h"
#include "sample/kit/wire/Fault.h"

#include <QFontMetricsF>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The position in this list becomes the Chart::Type, so the list and the enum must have the same
// order. An unknown type gives -1 and throws, as does an object that isn't a chart.
Chart::Type typeOf(const Object& object)
{
    const qsizetype type =
        QStringList{u"bars"_s, u"lines"_s, u"points"_s}.indexOf(object.get("type", "bars"));
    if (type < 0 || !object.is(Kind::Chart))
        throw Fault{u"%1 is no chart of bars, lines or points."_s.arg(object.name)};
    // The result is dropped. The field is asked for here because the layout of points can't do
    // without it.
    if (type == Chart::Points)
        object.field("across");
    return Chart::Type(type);
}

// A scale with round values that contains all data.
struct Scale
{
    // Takes the wanted number of steps and rounds their size up to 1, 2, 2.5, 5 or 10 times a
    // power of ten. From 0 to 870 in 5 steps, the rough step is 174 and the power 100, so the step
    // is 200 and the scale ends at 1000. If all values are equal, a span of 1 is assumed.
    Scale(double least, double most, double steps)
    {
        const double rough = (most > least ? most - least : 1) / std::max(steps, 1.5);
        const double power = std::pow(10, std::floor(std::log10(rough)));
        step = power * (rough > 5 * power     ? 10
                        : rough > 2.5 * power ? 5
                        : rough > 2 * power   ? 2.5
                        : rough > power       ? 2
                                              : 1);
        first = std::floor(least / step) * step;
        // At least one step lies between the ends, even if all data is a single round value.
        // Otherwise pixelOf() would divide by zero.
        last = std::max(std::ceil(most / step) * step, first + step);
    }

    // The pixels may run backwards: the vertical axis passes the lower edge as "from", which has
    // the larger y. Values outside the scale aren't clamped.
    double pixelOf(double value, double from, double to) const
    {
        return from + (to - from) * (value - first) / (last - first);
    }
    std::vector<Chart::Tick> ticks(const Field& field, double from, double to,
                                   const Format& format = {}) const
    {
        // Neighbours need as many digits as tell them apart.
        int digits = 3;
        // Only the last two ticks are compared, and the search ends at 12 digits even if they
        // still look alike.
        while (digits < 12 && field.showBriefly(last, digits) == field.showBriefly(last - step, digits))
            ++digits;
        std::vector<Chart::Tick> ticks;
        // Each value is computed from the first one, so rounding errors don't add up. The half
        // step keeps such an error from losing the last tick, and the limit of 100 bounds the
        // loop.
        for (int i = 0; first + i * step < last + step / 2 && i < 100; ++i)
            ticks.push_back(
                {format.show(first + i * step).value_or(field.showBriefly(first + i * step, digits)),
                 pixelOf(first + i * step, from, to)});
        return ticks;
    }

    double step, first, last;
};

}  // namespace

// The marks must be read first, since the legend needs the series and the axes need the places.
// The legend then decides how much room is left for the axes and the plot.
Chart::Chart(const Sheet& sheet, const Object& object, QSize size, double scale)
    : sheet(sheet),
      object(object),
      size(size),
      scale(scale),
      type(typeOf(object)),
      levels(levelsOf(object, "x")),
      measure(object.field("measure"))
{
    readMarks();
    const int margin = qRound(12 * scale);
    title = {margin, qRound(2 * scale), std::max(size.width() - 2 * margin, 1), qRound(34 * scale)};
    const QRect room = layOutLegend();
    // Axis 0 is the bottom one and 1 the left one. A kept size counts before scaling and is raised
    // to at least 12; without one, the usual size is taken. At scale 2, the usual 26 becomes 52,
    // but a chart 160 pixels high allows only 40.
    const auto sizeOfLabels = [&](qsizetype axis, double usual, int most) {
        const double dragged = object.kept("axes").value(axis).toDouble();
        return std::min(qRound((dragged > 0 ? std::max(dragged, 12.0) : usual) * scale), most);
    };
    labelHeight = sizeOfLabels(0, 26, size.height() / 4);
    const int below = labelHeight * int(type == Points ? 2 : levels.size());
    // May run twice, so layOutMarks() has to replace its earlier results rather than add to them.
    // QRect::right() and bottom() are the last pixel inside, hence the + 1 to get to the
    // neighbour.
    const auto placeAxis = [&](int width) {
        left = {room.x() + margin / 2, room.y(), width, std::max(room.height() - below - margin / 3, 1)};
        plot = {left.right() + 1, room.y(), std::max(room.right() - left.right() - margin, 1), left.height()};
        bottom = {plot.x(), plot.bottom() + 1, plot.width(), below};
        layOutMarks();
    };
    placeAxis(sizeOfLabels(1, 46, room.width() / 2));
    // The labels of similar values are long.
    const Path axis = axisPath(measure.name);
    const QFontMetricsF metrics(
        fontNamed(plainTextOf(object, axis).take(object.formatOf(axis)).font, scale).value_or(font(12)));
    double widest = 0;
    for (const Tick& tick : ticks)
        widest = std::max(widest, metrics.horizontalAdvance(tick.text) + 6 * scale);
    // A width that was set by hand is left alone. Otherwise the axis grows to fit its longest
    // tick, up to half the room. The height of the plot doesn't change, so the ticks stay the same
    // and one repetition is enough.
    if (widest > left.width() && !(object.kept("axes").value(1).toDouble() > 0))
        placeAxis(std::min(qCeil(widest), room.width() / 2));
    // This appends rows of labels and uses the final plot, so it must run once and after the axes
    // are settled.
    layOutLabels();
}

QFont Chart::font(int pixels, bool isBold) const
{
    return fontOf(pixels * scale, isBold);
}

// Fills the marks, the series and the places. In each row, the grouping fields come first, then
// the measure at listing.groups; the last column is used as the position across, which matters
// only for points.
void Chart::readMarks()
{
    const Listing listing = listingOf(sheet, object);
    // Colours depend on all series, so that they stay the same when some are filtered away.
    if (object.has("colour")) {
        const Fields colour = {object.field("colour")};
        for (const QVariantList& row :
             Listing{colour, select(sheet, object, colour, {}, 1), 1}.rows(sheet.data))
            series_ << row.front().toString();
    }
    QHash<Point, double> brushed;
    // Runs the same listing again with the brush as a further condition. The results are kept by
    // point, not by row number, because the narrower query may return fewer rows.
    if (const Condition brush = brushedAround(sheet, object); !brush.isEmpty()) {
        isBrushed = true;
        for (const QVariantList& row : sheet.data.run(
                 select(sheet, object, listing.fields, conditionOf(sheet, object) &= brush, listing.groups)))
            if (!row[listing.groups].isNull())
                brushed[pointOf(listing.fields, row, listing.groups)] = row[listing.groups].toDouble();
    }

    QHash<Point, double> totals;
    for (const QVariantList& row : listing.rows(sheet.data)) {
        Mark mark{pointOf(listing.fields, row, listing.groups),
                  {},
                  row[listing.groups].toDouble(),
                  row.back().toDouble()};
        for (qsizetype i = 0; i < row.size(); ++i)
            mark.tip << listing.fields[i].name << listing.fields[i].label(row[i]);
        // With a colour, the last value of the point is the series. Without one, or if the value
        // isn't found, indexOf() gives -1 and the mark goes to series 0.
        mark.series = std::max<qsizetype>(series_.indexOf(mark.point.back().value), 0);
        // A null measure was read as 0 above, so this flag is what tells a missing value from a
        // real zero.
        mark.isMissing = row[listing.groups].isNull();
        if (brushed.contains(mark.point))
            mark.brushed = brushed[mark.point];
        // A place is the point without its colour, so that all series of one x value share it.
        const Point place = mark.point.mid(0, levels.size());
        // Places keep the order of their first row. The test must come before the sum, which
        // inserts the key.
        if (!totals.contains(place))
            places_ << place;
        totals[place] += mark.value;
        marks.push_back(std::move(mark));
    }
    // Sorts by the total of all series at a place: in "Desc", a place with 30 and 20 comes before
    // one with 45. The sort is stable, so equal totals keep the order of the data.
    if (const QString order = object.keptText("order", object.get("order"));
        !order.isEmpty() && nextSortOf(object) != u"none")
        std::ranges::stable_sort(places_, {}, [&](const Point& place) {
            return order == u"Desc" ? -totals[place] : totals[place];
        });
    QHash<Point, qsizetype> indexes;
    for (const Point& place : places_)
        indexes.insert(place, indexes.size());
    // Marks get their place only now, since the sorting has changed the numbers.
    for (Mark& mark : marks)
        mark.place = indexes[mark.point.mid(0, levels.size())];
}

// Arranges the legend and returns the room that it leaves below the title. Without series there
// are no entries, and all of the room is returned.
QRect Chart::layOutLegend()
{
    QRect room(0, title.bottom() + 1, size.width(), std::max(size.height() - title.bottom() - 1, 1));
    if (series_.isEmpty())
        return room;
    const LegendPlace place = legendPlaceOf(object);
    const bool isBeside = place.side == LegendPlace::Left || place.side == LegendPlace::Right;
    const Field field = object.field("colour");
    const Format look = plainTextOf(object, legendPath()).take(object.formatOf(legendPath()));
    const QFontMetricsF metrics(fontNamed(look.font, scale).value_or(font(12)));
    const double height = 28 * scale, gap = 12 * scale;
    double widest = 0;
    for (const QString& value : series_) {
        const double width = metrics.horizontalAdvance(field.label(value)) + 30 * scale;
        legendItems.push_back({field.label(value), {0, 0, width, height}, {{field.name, value}}});
        widest = std::max(widest, width);
    }

    // The entries of the legend are arranged in rows. On the left and right sides, the rows are as narrow as
    // possible.
    const QSizeF wanted(place.size.width() * size.width(), place.size.height() * size.height());
    const double width =
        isBeside || place.side == LegendPlace::OnPlot ? std::max(wanted.width(), widest) : title.width();
    QPointF next;
    double right = 0;
    for (Label& item : legendItems) {
        // An entry may exceed the width by the gap before it moves to a new row. At scale 1 and a
        // width of 300, the third entry of 120 would end at 360, beyond 312, and wraps. The first
        // in a row never does, so an entry that is too wide can't cause an endless series of empty
        // rows.
        if (next.x() > 0 && next.x() + item.box.width() > width + gap)
            next = {0, next.y() + height};
        item.box.moveTopLeft(next);
        next.rx() += item.box.width();
        right = std::max(right, next.x());
    }
    const QSize most(isBeside ? title.width() / 2 : title.width(),
                     isBeside ? room.height() : std::max(room.height() / 2, qCeil(height)));
    // Many rows stand closer together.
    const double rows = next.y() / height + 1;
    // Ten rows in 200 pixels shrink from 28 to 20 each at scale 1, but never below the height of
    // the text. The inner minimum keeps the lower bound from exceeding the upper one, which
    // std::clamp requires.
    const double rowHeight = std::clamp(most.height() / rows, std::min(metrics.height(), height), height);
    for (Label& item : legendItems)
        item.box = {item.box.x(), item.box.y() / height * rowHeight, item.box.width(), rowHeight};
    leastLegend = QSize(qCeil(widest), qCeil(rows * rowHeight));
    // The limit is applied last, so it wins over the wanted size and the space that the rows need.
    const QSize box = QSize(qCeil(right), leastLegend.height()).expandedTo(wanted.toSize()).boundedTo(most);

    legend = {{title.x(), room.y()}, box};
    // The box starts at the top left of the room, which already suits the left and top sides. On
    // the plot, the minimum keeps its right and lower edges inside the picture.
    if (place.side == LegendPlace::Right)
        legend.moveRight(title.right());
    else if (place.side == LegendPlace::Bottom)
        legend.moveBottom(room.bottom() - title.x() / 3);
    else if (place.side == LegendPlace::OnPlot)
        legend.moveTo(std::min(qRound(place.corner.x() * size.width()), size.width() - box.width()),
                      std::min(qRound(place.corner.y() * size.height()), size.height() - box.height()));
    // On the plot, the legend has a frame.
    for (Label& item : legendItems)
        item.box.translate(legend.topLeft() + QPointF(place.side == LegendPlace::OnPlot ? gap / 2 : 0, 0));

    // A legend on the plot takes no room away, so none of these cases applies to it.
    if (place.side == LegendPlace::Top)
        room.setTop(legend.bottom() + 1);
    else if (place.side == LegendPlace::Bottom)
        room.setBottom(legend.top() - 1);
    else if (place.side == LegendPlace::Left)
        room.setLeft(legend.right() + 1);
    else if (place.side == LegendPlace::Right)
        room.setRight(legend.left() - 1);
    return room;
}

void Chart::layOutLabels()
{
    if (type == Points)
        return;
    const QFontMetricsF metrics(font(12));
    // The maximum avoids a division by zero if there are no rows.
    const double step = plot.width() / double(std::max<qsizetype>(places_.size(), 1));
    for (qsizetype level = 0; level < levels.size(); ++level) {
        std::vector<Label>& row = labels.emplace_back();
        const double y = bottom.y() + labelHeight * double(levels.size() - 1 - level);
        const Field& field = levels[level];
        const Format format = field.isNumber() ? object.formatOf(axisPath(field.name)) : Format();
        for (qsizetype place = 0; place < places_.size(); ++place) {
            const Point point = places_[place].mid(0, level + 1);
            // Neighbours with the same values down to this level share one label, which grows by a
            // step each time. With steps of 50, the places 2023/Jan, 2023/Feb and 2024/Jan give an
            // outer label 2023 of 100 pixels and 2024 of 50. The whole path is compared, so a Jan
            // next to the Jan of another year stays separate.
            if (row.empty() || row.back().point != point)
                row.push_back(
                    {format.show(point.back().value.toDouble()).value_or(field.label(point.back().value)),
                     {plot.x() + step * place, y, 0, double(labelHeight)},
                     point});
            row.back().box.setWidth(row.back().box.width() + step);
        }
        // A few long names are cut off. If there are many names or times, only some of them are drawn.
        if (row.size() <= 8 && type == Bars && QStringList{u""_s, u"text"_s}.contains(field.format))
            continue;
        double widest = 0;
        for (const Label& label : row)
            widest = std::max(widest, metrics.horizontalAdvance(label.text));
        // With 24 labels, the widest 36 pixels, a plot of 400 and scale 1, this is 50 * 24 / 400 =
        // 3, so every third label is due.
        const int stride = int(std::ceil((widest + 14 * scale) * double(row.size()) / plot.width()));
        double free = plot.x();
        int skip = 0;
        for (Label& label : row) {
            const double half = metrics.horizontalAdvance(label.text) / 2, middle = label.box.center().x();
            // The countdown comes first in the condition, so it runs for each label. If a due
            // label would overlap the last one or leave the plot, the next label is tried at once.
            label.isDrawn = --skip <= 0 && middle - half >= free && middle + half <= plot.right();
            if (label.isDrawn) {
                free = middle + half + 4 * scale;
                skip = stride;
            }
        }
    }
}

void Chart::layOutMarks()
{
    // Bars at the same place are stacked, those below zero downwards.
    std::vector<double> feet;
    // The key is the place and whether the value is negative, so that each place has two separate
    // stacks.
    QHash<std::pair<qsizetype, bool>, double> stacks;
    // Bars stand on zero, so their scale includes it. For others the range starts at the first
    // known value, so that zero doesn't stretch the scale.
    const auto known = std::ranges::find(marks, false, &Mark::isMissing);
    double least = type == Bars || known == marks.end() ? 0 : known->value, most = least;
    for (const Mark& mark : marks) {
        double& stack = stacks[{mark.place, mark.value < 0}];
        // The exchange returns the old top of the stack as the foot of this mark. Values 30, 20
        // and -5 at one place get the feet 0, 30 and 0. Missing marks get a foot too, as feet and
        // marks are later read with the same index.
        feet.push_back(type == Bars ? std::exchange(stack, stack + mark.value) : 0);
        if (mark.isMissing)
            continue;
        least = std::min(least, feet.back() + mark.value);
        most = std::max(most, feet.back() + mark.value);
        if (type == Lines && mark.brushed) {
            least = std::min(least, *mark.brushed);
            most = std::max(most, *mark.brushed);
        }
    }
    const double inset = 8 * scale;
    // Bars stand right on the edge of the plot. Lines and points keep a distance, so that their
    // lowest marks aren't cut off.
    const double foot = plot.bottom() + 1 - (type == Bars ? 0 : inset), head = plot.y() + inset;
    // Aims at one step for each 36 pixels of height before scaling.
    const Scale up(least, most, plot.height() / (36 * scale));
    // On an axis, amounts and shares are short.
    const Format format = object.formatOf(axisPath(measure.name));
    Field shown = measure;
    shown.format = format.kind == u"CurrencyFormat"  ? u"money"_s
                   : format.kind == u"PercentFormat" ? u"percent"_s
                                                     : measure.format;
    ticks = up.ticks(shown, foot, head, shown.format == measure.format ? format : Format());

    const auto byAcross = [](const Mark& a, const Mark& b) { return a.across < b.across; };
    const auto [first, last] = std::minmax_element(marks.begin(), marks.end(), byAcross);
    // For an empty range, minmax_element() returns the end, which must not be read, so a scale
    // from 0 to 1 is used.
    const Scale across(marks.empty() ? 0 : first->across, marks.empty() ? 1 : last->across,
                       plot.width() / (64 * scale));
    const double from = plot.x() + 2 * inset, to = plot.right() - 2 * inset;
    if (type == Points)
        ticksAcross = across.ticks(object.field("across"), from, to);

    const double step = plot.width() / double(std::max<qsizetype>(places_.size(), 1));
    const double width = type == Bars ? std::min(step * 0.68, 56 * scale) : 0;
    for (size_t i = 0; i < marks.size(); ++i) {
        Mark& mark = marks[i];
        const double x =
            type == Points ? across.pixelOf(mark.across, from, to) : plot.x() + step * (mark.place + 0.5);
        const double y = mark.isMissing ? foot : up.pixelOf(feet[i] + mark.value, foot, head);
        // A bar below zero has its value under its foot, which gives a negative height.
        // Normalizing swaps the edges.
        mark.box = QRectF(x - width / 2, y, width, type == Bars ? up.pixelOf(feet[i], foot, head) - y : 0)
                       .normalized();
        // Without a brushed value this is just the pixel of zero, so mark.brushed has to be
        // checked as well.
        mark.brushedY = up.pixelOf(mark.brushed.value_or(0), foot, head);
    }
}

// Reads a size such as "800X600". If either number isn't positive, the other size is used, and
// both are limited to 16 tiles each way.
QSize sizeOf(const QString& text, QSize otherwise)
{
    const QSize size(wholeNumber(text.section(u'X', 0, 0)), wholeNumber(text.section(u'X', 1)));
    return (size.isEmpty() ? otherwise : size).boundedTo({16 * kTileSize, 16 * kTileSize});
}

// An object of 400 by 300 drawn at 800 by 600 has zoom 2 and keeps its shape, so the screen's
// scale is doubled. At 800 by 900 the height is off by far more than the 8 pixels allowed, and the
// density is used instead.
double scaleFor(const Sheet& sheet, const Object& object, QSize size)
{
    const double zoom = size.width() / double(std::max(object.box.width(), 1));
    const bool isSameShape = std::abs(size.height() - zoom * object.box.height()) <= 4 + zoom * 2;
    return isSameShape ? sheet.screen.scale * zoom : sheet.screen.density;
}

// Keys are separated by two backquotes and come in two forms.
// "Region^VALUE:East^AND^Year^VALUE:2020" names the fields and values of one point, while a key
// with "^INDEX:" gives the number of a row in the listing.
Points pointsOf(const Sheet& sheet, const Object& chart, const QString& keys)
{
    const Listing listing = listingOf(sheet, chart);
    const Rows rows = listing.rows(sheet.data);
    Points points;
    for (const QString& key : keys.split(u"``"_s, Qt::SkipEmptyParts)) {
        if (key.contains(u"^VALUE:")) {
            Point& point = points.emplace_back();
            for (const QString& pair : key.split(u"^AND^"_s))
                point << FieldValue{pair.section(u"^VALUE:"_s, 0, 0), pair.section(u"^VALUE:"_s, 1)};
            continue;
        }
        // Text that isn't a number gives -1. An index is only valid while the listing has the same
        // rows, so one beyond the end throws.
        const int index = wholeNumber(key.section(u"^INDEX:"_s, 1), -1);
        if (index < 0 || index >= rows.size())
            throw Fault{u"%1 no longer shows what was selected."_s.arg(chart.name)};
        points << pointOf(listing.fields, rows[index], listing.groups);
    }
    // Checks the fields before the points are stored, since this throws for an unknown field.
    among(chart, points);
    return points;
}

// The sorting goes round from none set to "Desc", "Asc" and back to an empty text. "none" means
// that it can't be sorted: with several levels, ordering by totals could tear apart the groups
// that layOutLabels() merges.
QString nextSortOf(const Object& chart)
{
    if (typeOf(chart) != Chart::Bars || levelsOf(chart, "x").size() > 1)
        return u"none"_s;
    const QString order = chart.keptText("order", chart.get("order"));
    return order.isEmpty() ? u"Desc"_s : order == u"Desc" ? u"Asc"_s : QString();
}

// A name that isn't in the list gives a null rectangle, which callers have to expect.
QRect partOf(const Chart& chart, const QString& name)
{
    const QHash<QString, QRect> parts = {{u"plot_area"_s, chart.plot},
                                         {u"bottom_x_axis"_s, chart.bottom},
                                         {u"left_y_axis"_s, chart.left},
                                         {u"x2_title"_s, chart.title},
                                         {u"legend_content"_s, chart.legend}};
    return parts.value(name);
}

}  // namespace sample
