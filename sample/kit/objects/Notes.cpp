/*
 * Places annotations on the objects that they are about, and takes over what the client adds or
 * changes. The state lies in the anchor: its line and box find it through "note", and it finds its
 * owner through "on". Places are kept as shares of the owner's size; placesOf turns them into
 * pixels, and writeNote and changeNote do the reverse. A note on data keeps the point itself,
 * which rowOf looks up anew each time to decide whether the note shows and at which row.
 */
#include "sample/kit/objects/Notes.h"

#include "sample/kit/objects/Tables.h"
#include "sample/kit/sheet/Listing.h"
#include "sample/kit/wire/Coding.h"
#include "sample/kit/wire/Fault.h"

#include <QTextDocumentFragment>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The places of an annotation's parts, in pixels of the sheet.
struct Places
{
    QRect box;
    // Where the line begins at the box, and the point that it leads to.
    QPoint start;
    QPoint end;

    // The smallest rectangle around both ends. From (10, 20) to (40, 5) it begins at (10, 5) and
    // measures 31 by 16. The added 1 keeps a level or upright line from having no size.
    QRect line() const
    {
        const QPoint corner(std::min(start.x(), end.x()), std::min(start.y(), end.y()));
        return {corner, QSize(std::abs(start.x() - end.x()) + 1, std::abs(start.y() - end.y()) + 1)};
    }
};

// Reads numbers that are shares of the width and height of the annotated object, so that they fit any screen.
// The size of the box follows in units.
QList<double> numbersOf(const Object& note, const Word& key)
{
    // Numbers kept by changeNote come before those that the note was written with.
    QList<double> numbers;
    for (const QString& text : note.kept(key))
        numbers << text.toDouble();
    return numbers.isEmpty() ? note.numbers(key) : numbers;
}

Places placesOf(const Sheet& sheet, const Object& note)
{
    const QRect& owner = sheet.object(note.get("on")).box;
    // For an owner of 400 by 200 at (100, 50), the shares 0.5 and 0.25 give (300, 100). Shares
    // below 0 or above 1 lie outside the owner, which is allowed.
    const auto within = [&](const QList<double>& shares) {
        return owner.topLeft() +
               QPoint(qRound(shares.value(0) * owner.width()), qRound(shares.value(1) * owner.height()));
    };
    const QList<double> size = numbersOf(note, "box");
    const QRect box(within(size),
                    QSize(sheet.screen.pixels(size.value(2, 160)), sheet.screen.pixels(size.value(3, 48))));
    const QPoint end = within(numbersOf(note, "point"));
    // The line starts at the point of the box that is nearest to its end. If the box spans x from
    // 100 to 259 and the end is at 50, it starts at 100. The right edge of an empty QRect lies
    // left of its left edge, and std::clamp needs ordered bounds, hence std::max.
    return {box,
            {std::clamp(end.x(), box.left(), std::max(box.left(), box.right())),
             std::clamp(end.y(), box.top(), std::max(box.top(), box.bottom()))},
            end};
}

// The row of the data that an annotation is about, with the client's numbers. It is -1 for an annotation on
// the whole object, and none when that data isn't shown.
std::optional<int> rowOf(const Sheet& sheet, const Object& note)
{
    const Points data = keptPoints(note, "data");
    const Object& owner = sheet.object(note.get("on"));
    if (data.isEmpty())
        return -1;
    if (owner.is(Kind::Chart)) {
        // The point is compared and not a row number, since rows move when the data or its order
        // changes.
        const Listing listing = listingOf(sheet, owner);
        const Rows rows = listing.rows(sheet.data);
        for (int row = 0; row < rows.size(); ++row) {
            if (pointOf(listing.fields, rows[row], listing.groups) == data.front())
                return row;
        }
        return {};
    }
    // Only the first 1000 rows are searched. A note on a later row counts as not shown.
    constexpr int kRowsToSearch = 1000;
    const Cells cells = blockOf(sheet, owner, 0, kRowsToSearch).cells;
    const int column = note.keptText("column").toInt();
    for (int row = 0; row < std::ssize(cells); ++row) {
        // A row may have fewer cells than the column needs. The entries of a point may come in any
        // order.
        if (column < std::ssize(cells[row]) &&
            std::ranges::is_permutation(cells[row][column].point, data.front()))
            return row;
    }
    return {};
}

const Object& noteOf(const Info& info)
{
    return info.sheet.object(info.object.get("note"));
}

// Looks at the direct parent only. Tabs remember the last part of a name, so "Tabs1.Sales" is
// compared as "Sales". Until a tab is chosen, the first child counts as open.
bool isBehindATab(const Sheet& sheet, const Object& object)
{
    if (object.get("in").isEmpty())
        return false;
    const Object& parent = sheet.object(object.get("in"));
    const auto own = [](const Object& each) { return each.name.section(u'.', -1); };
    return parent.is(Kind::Tabs) &&
           parent.keptText("tab", own(*sheet.childrenOf(parent).front())) != own(object);
}

// Leaves out the places of the layout, which would keep the annotation from following its data.
void showWithNotes(Info& info, const QRect& box)
{
    const Object& note = info.object.is(Kind::Note) ? info.object : noteOf(info);
    // The test is whether rowOf found a row at all, so both 0 and -1 count as shown. It comes last
    // because it reads data, which isn't needed once another condition fails. The anchor itself
    // doesn't depend on showsNotes.
    const bool isShown = (info.sheet.showsNotes || info.object.is(Kind::Note)) &&
                         !isBehindATab(info.sheet, info.sheet.object(note.get("on"))) &&
                         rowOf(info.sheet, note);
    info.place(box);
    for (Element& child : info.children) {
        if (child.name == u"visible")
            child.set({{"value", isShown}});
    }
}

}  // namespace

void describeNote(Info& info)
{
    // The anchor covers the same rectangle as its line. Its offset is measured from the corner of
    // the owner.
    const QRect line = placesOf(info.sheet, info.object).line();
    const QPoint offset = line.topLeft() - info.sheet.object(info.object.get("on")).box.topLeft();
    showWithNotes(info, line);
    // The type is 1 for a note on the whole object and 2 for one on data. A lost row is sent as
    // -1, just like the whole object; showWithNotes hides the note in that case.
    info.set({{"line", info.object.name + Word("Line")},
              {"rectangle", info.object.name + Word("Box")},
              {"type", info.object.kept("data").isEmpty() ? 1 : 2},
              {"row", rowOf(info.sheet, info.object).value_or(-1)},
              {"col", info.object.keptText("column", -1)},
              {"available", true},
              {"relativeOffX", offset.x()},
              {"relativeOffY", offset.y()}});
    if (const QString measure = info.object.get("measure"); !measure.isEmpty())
        info.add(element("cellValue", {{"type", 2}})
                     .add(element("AnnotationCellValue").addTexts({{"measureName", measure}})));
    info.dress({});
}

// Both ends are given relative to the corner of the line's rectangle. For a line from (10, 20) to
// (40, 5) they are (0, 15) and (30, 0). changeNote adds the end back to the place.
void describeNoteLine(Info& info)
{
    const Places places = placesOf(info.sheet, noteOf(info));
    const QPoint start = places.start - places.line().topLeft();
    const QPoint end = places.end - places.line().topLeft();
    showWithNotes(info, places.line());
    info.setDesigned({{"lineStyle", kThinLine}, {"beginStyle", 0}, {"endStyle", 1}});
    info.set(
        {{"startPosX", start.x()}, {"startPosY", start.y()}, {"endPosX", end.x()}, {"endPosY", end.y()}});
    info.dress({.ink = colour::kWarning});
}

void describeNoteBox(Info& info)
{
    showWithNotes(info, placesOf(info.sheet, noteOf(info)).box);
    info.setDesigned({{"lineStyle", kThinLine}, {"roundCorner", info.sheet.screen.pixels(8)}});
    // The text is escaped before the line breaks are put in. The other way round, the breaks would
    // show up as text.
    info.set({{"content", noteOf(info).get("text").toHtmlEscaped().replace(u'\n', u"<br/>"_s)}});
    info.dress({.size = 12, .ink = colour::kWarning, .ground = 0xFFF8E6, .wraps = true});
}

void writeNote(Sheet& sheet, const Event& event)
{
    const Object& owner = sheet.object(event.text("baseAssembly"));
    // Takes the lowest free number: with Note1 and Note3 present, the new one is Note2.
    int number = 1;
    while (std::ranges::count(sheet.objects, u"Note%1"_s.arg(number), &Object::name) > 0)
        ++number;
    Object note{Kind::Note, u"Note%1"_s.arg(number)};
    note.set("on", owner.name);
    note.set("text", QTextDocumentFragment::fromHtml(unescaped(event.text("content"))).toPlainText());
    // The share is the distance from the owner's edge: x = 150 on an owner 200 wide that begins at
    // 100 gives 0.25.
    const double x = double(event.number("x") - owner.box.x()) / owner.box.width();
    const double y = double(event.number("y") - owner.box.y()) / owner.box.height();
    note.set("point", u"%1 %2"_s.arg(x).arg(y));
    // The box begins a little to the right of the point and below it. Its height is 48 units plus
    // 16 for each line break, so three lines get 80.
    note.set("box",
             u"%1 %2 160 %3"_s.arg(x + 0.05).arg(y + 0.1).arg(48 + 16 * note.get("text").count(u'\n')));
    if (const int row = event.number("row", -1), column = event.number("col", -1);
        owner.is(Kind::Chart) && row >= 0) {
        const Listing listing = listingOf(sheet, owner);
        // Reads just the row that was clicked. It may be gone if the data changed after the client
        // drew the chart.
        const Rows rows = listing.rows(sheet.data, row, 1);
        if (rows.isEmpty())
            throw Fault{u"%1 no longer shows that point."_s.arg(owner.name)};
        keepPoints(note, "data", {pointOf(listing.fields, rows.front(), listing.groups)});
        note.set("measure", event.text("measureName"));
    } else if (owner.isTable() && column >= 0) {
        // The row of the event includes a header above the data, so under a header row 3 becomes
        // row 2. The column is kept too, because rowOf compares only the cell in that column.
        keepPoints(note, "data", {pointAt(sheet, owner, row - hasHeaderAbove(owner), column)});
        note.keepText("column", column);
    }
    addNote(sheet.objects, note);
}

void removeNote(Sheet& sheet, const QString& name)
{
    // The name must be that of the anchor. A line or a box is refused, so no annotation loses just
    // one of its parts.
    if (!sheet.object(name).is(Kind::Note))
        throw Fault{u"%1 is no note."_s.arg(name)};
    std::erase_if(sheet.objects,
                  [&](const Object& each) { return each.name == name || each.get("note") == name; });
}

void changeNote(Sheet& sheet, const Object& part, const Element& info)
{
    // Numbers of the client are held between -100,000 and 100,000 before places are computed from
    // them.
    const auto number = [&](QStringView name) {
        return double(std::clamp(wholeNumber(info.attribute(name)), -100'000, 100'000));
    };
    Object& note = sheet.object(part.get("note"));
    const QRect& owner = sheet.object(note.get("on")).box;
    // The client gives a place as a cell of its grid plus pixels within that cell.
    QPointF place(number(u"x") * kColumnWidth + number(u"pixelOffX"),
                  number(u"y") * kRowHeight + number(u"pixelOffY"));
    if (part.is(Kind::NoteLine))
        place += QPointF(number(u"endPosX"), number(u"endPosY"));
    // Stored as shares of the owner, so that placesOf finds the same place again on another
    // screen.
    QStringList numbers = {Word((place.x() - owner.x()) / owner.width()),
                           Word((place.y() - owner.y()) / owner.height())};
    // The size goes back from pixels to units: 240 pixels at a scale of 1.5 are 160.
    if (part.is(Kind::NoteBox))
        numbers << Word(number(u"pixelWidth") / sheet.screen.scale)
                << Word(number(u"pixelHeight") / sheet.screen.scale);
    // Moving the line changes only the point, and moving the box only the box. The start of the
    // line is never stored, since placesOf derives it from the two.
    note.keep(part.is(Kind::NoteBox) ? "box" : "point", numbers);
    if (part.is(Kind::NoteBox))
        note.set("text", QTextDocumentFragment::fromHtml(info.attribute(u"content")).toPlainText());
}

}  // namespace sample
