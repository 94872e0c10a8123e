#include "sample/kit/objects/Notes.h"

#include "sample/kit/wire/Event.h"

namespace sample {

namespace {

// In pixels of the sheet.
struct Places
{
    QRect box;
    // Where the line leaves the box, and what it points to.
    QPoint start;
    QPoint end;

    QRect line() const
    {
        const QPoint corner(std::min(start.x(), end.x()), std::min(start.y(), end.y()));
        return {corner, QSize(std::abs(start.x() - end.x()) + 1, std::abs(start.y() - end.y()) + 1)};
    }
};

// Both are written as shares of the owner's width and height, so that they fit any screen; the box's own size
// follows in units.
QList<double> numbersOf(const Object& note, const Word& key)
{
    QList<double> numbers;
    for (const QString& text : note.kept(key))
        numbers << text.toDouble();
    return numbers.isEmpty() ? note.numbers(key) : numbers;
}

Places placesOf(const Sheet& sheet, const Object& note)
{
    const QRect& owner = sheet.object(note.get("on")).box;
    const auto within = [&](const QList<double>& shares) {
        return owner.topLeft() +
               QPoint(qRound(shares.value(0) * owner.width()), qRound(shares.value(1) * owner.height()));
    };
    const QList<double> size = numbersOf(note, "box");
    const QRect box(within(size),
                    QSize(sheet.screen.pixels(size.value(2, 160)), sheet.screen.pixels(size.value(3, 48))));
    const QPoint end = within(numbersOf(note, "point"));
    return {box,
            {std::clamp(end.x(), box.left(), std::max(box.left(), box.right())),
             std::clamp(end.y(), box.top(), std::max(box.top(), box.bottom()))},
            end};
}

const Object& noteOf(const Info& info)
{
    return info.sheet.object(info.object.get("note"));
}

bool isBehindATab(const Sheet& sheet, const Object& object)
{
    if (object.get("in").isEmpty())
        return false;
    const Object& parent = sheet.object(object.get("in"));
    const auto own = [](const Object& each) { return each.name.section(u'.', -1); };
    return parent.is("tabs") && parent.keptText("tab", own(*sheet.childrenOf(parent).front())) != own(object);
}

// Without the layout's places, which would pin them.
void showWithNotes(Info& info, const QRect& box)
{
    const Object& note = info.object.is("note") ? info.object : noteOf(info);
    const bool isShown = (info.sheet.showsNotes || info.object.is("note")) &&
                         !isBehindATab(info.sheet, info.sheet.object(note.get("on")));
    info.place(box);
    for (Element& child : info.children) {
        if (child.name == u"visible")
            child.set({{"value", isShown}});
    }
}

}  // namespace

void describeNote(Info& info)
{
    const QRect line = placesOf(info.sheet, info.object).line();
    const QPoint offset = line.topLeft() - info.sheet.object(info.object.get("on")).box.topLeft();
    showWithNotes(info, line);
    info.set({{"line", info.object.name + Word("Line")},
              {"rectangle", info.object.name + Word("Box")},
              {"type", 1},
              {"row", -1},
              {"col", -1},
              {"available", true},
              {"relativeOffX", offset.x()},
              {"relativeOffY", offset.y()}});
    info.dress({});
}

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
    info.set({{"content", noteOf(info).get("text").toHtmlEscaped()}});
    info.dress({.size = 12, .ink = colour::kWarning, .ground = 0xFFF8E6, .wraps = true});
}

void moveNote(Sheet& sheet, const Object& part, const Element& info)
{
    const auto number = [&](QStringView name) {
        return double(std::clamp(wholeNumber(info.attribute(name)), -100'000, 100'000));
    };
    Object& note = sheet.object(part.get("note"));
    const QRect& owner = sheet.object(note.get("on")).box;
    QPointF place(number(u"x") * kColumnWidth + number(u"pixelOffX"),
                  number(u"y") * kRowHeight + number(u"pixelOffY"));
    if (part.is("noteline"))
        place += QPointF(number(u"endPosX"), number(u"endPosY"));
    QStringList numbers = {Word((place.x() - owner.x()) / owner.width()),
                           Word((place.y() - owner.y()) / owner.height())};
    if (part.is("notebox"))
        numbers << Word(number(u"pixelWidth") / sheet.screen.scale)
                << Word(number(u"pixelHeight") / sheet.screen.scale);
    note.keep(part.is("notebox") ? "box" : "point", numbers);
}

}  // namespace sample
