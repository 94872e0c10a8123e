#include "sample/kit/files/Print.h"

#include "sample/kit/objects/Selections.h"
#include "sample/kit/objects/Tables.h"
#include "sample/kit/pictures/Chart.h"
#include "sample/kit/pictures/Meters.h"
#include "sample/kit/pictures/Painting.h"
#include "sample/kit/wire/Event.h"

#include <memory>

#include <QBuffer>
#include <QPainter>
#include <QPdfWriter>
#include <QSvgRenderer>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// In points, like all lengths here.
constexpr double kInch = 72;
constexpr int kRow = 22;
constexpr qsizetype kMostRows = 1000;

struct Page
{
    QSizeF paper;
    QRectF header, body, footer;
};

// What an image of the page alone shows.
const QString kDrawing = u"grid.svg"_s;

double realIn(const Element& element, QStringView name, double least, double most)
{
    // In this order "NaN" gives the least.
    return std::min(std::max(least, element.attribute(name).toDouble()), most);
}

Page pageOf(const Element& layout)
{
    const Element& setup = layout.child(u"printInfo");
    const QString unit = setup.child(u"unit").text;
    const double point = unit == u"inches" ? kInch : unit == u"mm" ? kInch / 25.4 : 1;
    const auto length = [&](QStringView name) {
        return realIn(setup, name, 4 * kInch / point, 100 * kInch / point) * point;
    };
    const auto margin = [&](QStringView name) { return realIn(setup, name, 0, 1.5) * kInch; };
    QSizeF paper(length(u"width"), length(u"height"));
    if (layout.attribute(u"horizontalScreen") == u"true")
        paper.transpose();
    const double left = margin(u"marginLeft"), top = margin(u"marginTop");
    const double width = paper.width() - left - margin(u"marginRight");
    const double head = std::min(margin(u"headerFromEdge"), top), foot = margin(u"footerFromEdge");
    return {paper,
            {left, head, width, top - head},
            {left, top, width, paper.height() - top - margin(u"marginBottom")},
            {left, paper.height() - foot, width, foot}};
}

Format formatIn(const Element& info, Path::Type part = Path::Whole)
{
    for (const Element& format : info.child(u"formatInfo").children) {
        const Element& layers = format.child(u"VSCompositeFormat");
        if (format.child(u"tableDataPath").child(u"type").text == Word(int(part)))
            return Format::read(layers.child(u"defaultFormat").firstChild())
                .take(Format::read(layers.child(u"userFormat").firstChild()));
    }
    return {};
}

void paintText(QPainter& painter, const QRectF& box, const Format& format, const QString& text)
{
    if (format.ground)
        painter.fillRect(box, colourOf(*format.ground, format.alpha / 100.0));
    const QLineF sides[] = {{box.topLeft(), box.topRight()},
                            {box.topLeft(), box.bottomLeft()},
                            {box.bottomLeft(), box.bottomRight()},
                            {box.topRight(), box.bottomRight()}};
    for (std::size_t side = 0; side < std::size(sides); ++side) {
        painter.setPen({colourOf(wholeNumber(format.lineColours.section(u',', 0, 0))), 0.5});
        if (format.lines[side] != 0)
            painter.drawLine(sides[side]);
    }
    const auto across = format.align & Look::Right    ? Qt::AlignRight
                        : format.align & Look::Centre ? Qt::AlignHCenter
                                                      : Qt::AlignLeft;
    const auto down = format.align & Look::Middle ? Qt::AlignVCenter : Qt::AlignTop;
    const QFont font = fontNamed(format.font, 1).value_or(fontOf(14));
    const QRectF room = box.adjusted(4, 0, -4, 0);
    const bool isLine = !format.wraps && !text.contains(u'\n');
    painter.setFont(font);
    painter.setPen(colourOf(format.ink));
    painter.drawText(room, int(across | down) | (format.wraps ? Qt::TextWordWrap : 0),
                     isLine ? QFontMetricsF(font).elidedText(text, Qt::ElideRight, room.width() + 1) : text);
}

// What a selection or an input says on paper.
QString wordsOf(const Sheet& sheet, const Object& object)
{
    if (object.isSelection()) {
        const QString summary = summaryOf(object);
        return u"%1: %2"_s.arg(object.get("title", object.name), summary.isEmpty() ? u"all"_s : summary);
    }
    QStringList lines = object.kept("value");
    for (const Object* child : sheet.childrenOf(object))
        lines << wordsOf(sheet, *child);
    return lines.join(u'\n');
}

// Another tab is in front of it, or its container speaks for it.
bool isCovered(const Sheet& sheet, const Object& object)
{
    if (!object.has("in"))
        return false;
    const Object& holder = sheet.object(object.get("in"));
    const QString front = holder.keptText("tab", sheet.childrenOf(holder).front()->name);
    return holder.is(Kind::Filters) || (holder.is(Kind::Tabs) && front != object.name) ||
           isCovered(sheet, holder);
}

// All pages of one sheet below each other.
class Canvas
{
public:
    Canvas(const Sheet& sheet, double pageHeight, const QString& drawings)
        : sheet_(sheet), pageHeight_(int(pageHeight)), drawings_(drawings)
    {
        std::vector<const Object*> shown;
        for (const Object& object : sheet_.objects) {
            if (!sheet_.isHidden(object) && !isCovered(sheet_, object))
                shown.push_back(&object);
        }
        std::ranges::stable_sort(shown, {}, [](const Object* object) { return object->box.top(); });
        for (const Object* object : shown)
            add(*object);
        std::ranges::stable_sort(strips_, {}, &Strip::layer);
    }

    int pageCount() const { return std::max(1, (height_ + pageHeight_ - 1) / pageHeight_); }
    void paint(QPainter& painter, const QRectF& region, int page = 0) const
    {
        painter.save();
        painter.setClipRect(region);
        painter.translate(region.x(), region.y() - page * pageHeight_);
        for (const Strip& strip : strips_) {
            if (strip.box.bottom() > page * pageHeight_ && strip.box.top() < (page + 1) * pageHeight_)
                strip.paint(painter, strip.box);
        }
        painter.restore();
    }

private:
    using Paint = std::function<void(QPainter&, const QRectF&)>;
    struct Strip
    {
        const Object* layer;
        QRectF box;
        Paint paint;
    };

    static int endOf(const QRect& box) { return box.y() + box.height(); }

    void add(const Object& object)
    {
        // What has grown above it moves it down.
        int moved = 0;
        for (const auto& [end, by] : grown_)
            moved = end <= object.box.y() ? std::max(moved, by) : moved;
        const QRect box = object.box.translated(0, moved);
        const int end = object.isTable() ? addRows(object, box) : addPicture(object, box);
        grown_.emplace_back(endOf(object.box), end - endOf(object.box));
        height_ = std::max(height_, end);
    }

    // What would lie on two pages begins the next one.
    int put(const Object& object, QRect box, const Paint& paint)
    {
        const int left = pageHeight_ - box.y() % pageHeight_;
        if (box.height() > left && box.height() <= pageHeight_)
            box.translate(0, left);
        strips_.push_back({&object, box, paint});
        return endOf(box);
    }

    int addPicture(const Object& object, const QRect& box)
    {
        const Element info = infoOf(sheet_, object);
        return put(object, box, [=, this, &object](QPainter& painter, const QRectF& place) {
            painter.save();
            painter.translate(place.topLeft());
            paintObject(painter, object, {{}, place.size()}, info, formatIn(info));
            painter.restore();
        });
    }

    void paintObject(QPainter& painter, const Object& object, const QRectF& box, const Element& info,
                     const Format& format) const
    {
        if (object.is(Kind::Chart))
            return sample::paint(painter, Chart(sheet_, object, box.size().toSize(), 1));
        if (object.isMeter())
            return paintMeter(painter, sheet_, object, box.size());
        if (object.is(Kind::Image)) {
            QSvgRenderer drawing(drawings_ + u'/' + object.get("picture"));
            drawing.setAspectRatioMode(Qt::KeepAspectRatio);
            return drawing.render(&painter, box);
        }
        if (object.is(Kind::Oval, Kind::Line)) {
            painter.setPen(colourOf(format.ink));
            painter.setBrush(colourOf(format.ground.value_or(colour::kPaper)));
            const auto at = [&](QStringView name) { return wholeNumber(info.attribute(name)); };
            return object.is(Kind::Oval)
                       ? painter.drawEllipse(box)
                       : painter.drawLine(at(u"startPosX"), at(u"startPosY"), at(u"endPosX"), at(u"endPosY"));
        }
        if (!object.is(Kind::Tabs, Kind::Submit, Kind::Upload))
            paintText(painter, box, format,
                      object.is(Kind::Text) ? info.child(u"textValue").text : wordsOf(sheet_, object));
    }

    int addRows(const Object& table, const QRect& box)
    {
        const Element info = infoOf(sheet_, table);
        int top = box.y();
        const auto addRow = [&](const Paint& paint) {
            top = put(table, {box.x(), top, box.width(), kRow}, paint);
        };
        const auto addLine = [&](const Format& format, const QString& text) {
            addRow([=](QPainter& painter, const QRectF& place) { paintText(painter, place, format, text); });
        };
        addLine(formatIn(info, Path::Title), table.get("title", table.name));
        const auto block = std::make_shared<const Block>(blockOf(sheet_, table, 0, kMostRows));
        QList<double> edges = {0};
        for (const Element& child : info.children) {
            if (child.name == u"colWidth")
                edges << edges.back() + child.attribute(u"width").toDouble();
        }
        // Columns that have no room on the screen have some on paper.
        const double scale = box.width() / std::max<double>(box.width(), edges.back());
        const auto addCells = [&](std::size_t row) {
            addRow([=](QPainter& painter, const QRectF& place) {
                const std::vector<Cell>& cells = block->cells[row];
                for (std::size_t column = 0; column < cells.size(); ++column) {
                    const Cell& cell = cells[column];
                    // The first cell of a merged area shows for all.
                    if (column > 0 && cells[column - 1].span.width() > 1)
                        continue;
                    const bool isBelow = row > 0 && block->cells[row - 1][column].span.height() > 1;
                    const double from = edges.value(column) * scale;
                    const double to = edges.value(column + cell.span.width(), edges.back()) * scale;
                    paintText(painter, {place.x() + from, place.y(), to - from, place.height()},
                              cell.look.whole(), isBelow ? QString() : cell.text);
                }
            });
        };
        const auto heads = std::size_t(std::ranges::count(
            block->cells, Path::Header, [](const std::vector<Cell>& row) { return row.front().path.type; }));
        for (std::size_t row = 0; row < block->cells.size(); ++row) {
            // Each page has the heads.
            const int left = pageHeight_ - top % pageHeight_;
            for (std::size_t head = 0; row >= heads && (left < kRow || left == pageHeight_) && head < heads;
                 ++head)
                addCells(head);
            addCells(row);
        }
        if (block->rowCount > kMostRows)
            addLine({.ink = colour::kQuiet},
                    u"The first %1 of %2 rows."_s.arg(kMostRows).arg(block->rowCount));
        return std::max(top, endOf(box));
    }

    const Sheet sheet_;
    const int pageHeight_;
    const QString drawings_;
    std::vector<Strip> strips_;
    // The lower edge of each object on the screen, and how far what stands below it moves.
    std::vector<std::pair<int, int>> grown_;
    int height_ = 0;
};

// Some texts and images are of the page alone.
Object ownObjectOf(const Element& entry)
{
    const Element& info = entry.child(u"assemblyInfo");
    const bool isText = info.attribute(u"class").endsWith(u".TextVSAssemblyInfo");
    Object object{isText ? Kind::Text : Kind::Image, entry.child(u"name").text};
    object.set(isText ? "text" : "picture", isText ? info.child(u"textValue").text : kDrawing);
    object.setFormat({Path::Whole}, formatIn(info));
    setPlace(object, placeOf(entry));
    return object;
}

// With the objects of one region at their places.
Sheet onPaper(Sheet sheet, const Element& layout, QStringView region)
{
    const std::vector<Element>& entries = layout.child(region).children;
    sheet.objects = arranged(sheet.objects, entries);
    for (const Element& entry : entries) {
        if (!entry.child(u"assemblyInfo").name.isEmpty())
            sheet.objects.push_back(ownObjectOf(entry));
    }
    sheet.screen = {std::numeric_limits<int>::max()};
    sheet.layOut();
    return sheet;
}

}  // namespace

bool isUsed(const Element& layout)
{
    return !layout.child(u"vsAssemblyLayouts").children.empty();
}

QByteArray printOf(const Views& views, const Element& layout, const QString& drawings)
{
    constexpr int kFineness = 10;
    const Page page = pageOf(layout);
    QBuffer file;
    file.open(QBuffer::WriteOnly);
    QPdfWriter writer(&file);
    writer.setResolution(int(kInch) * kFineness);
    writer.setPageSize(QPageSize(page.paper, QPageSize::Point));
    writer.setPageMargins({});
    QPainter painter(&writer);
    painter.scale(kFineness, kFineness);
    bool isFirst = true;
    for (const auto& [title, sheet] : views) {
        const Canvas header(onPaper(sheet, layout, u"headerLayouts"), page.header.height() + 1, drawings);
        const Canvas body(onPaper(sheet, layout, u"vsAssemblyLayouts"), page.body.height(), drawings);
        const Canvas footer(onPaper(sheet, layout, u"footerLayouts"), page.footer.height() + 1, drawings);
        for (int number = 0; number < body.pageCount(); ++number) {
            if (!std::exchange(isFirst, false))
                writer.newPage();
            header.paint(painter, page.header);
            body.paint(painter, page.body, number);
            footer.paint(painter, page.footer);
        }
    }
    painter.end();
    return file.data();
}

}  // namespace sample
