/*
 * Computes the rectangle of each object in pixels, in one of two ways. layOut lets objects flow
 * into a grid, and descends from parent to child by the names in "in"; it needs a screen whose
 * scale is already set. scaleToFit instead takes the places stored under "at", and sets the scale
 * itself. arranged prepares objects for such stored places: it rewrites "at", "hidden" and "in"
 * from the entries of a layout, and leaves the boxes alone.
 */
#include "sample/kit/sheet/Layout.h"

#include "sample/kit/wire/Event.h"

#include <array>

#include <QTransform>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

constexpr int kColumns = 12;
constexpr int kGap = 12;
constexpr int kNarrow = 700;

// fill passes over the other objects, so their boxes stay as they were.
bool takesRoom(const Object& object)
{
    return !object.is(Kind::Variable) && !object.isOfANote();
}

// Reads a line "at" with x, y, width and height. Negative places are counted from the far edge. So are the
// right and lower edges when the width or height isn't positive.
QRect placed(const Object& object, const QRect& room, const Screen& screen)
{
    // Missing numbers count as 0. At scale 1, "10 32 -10 -6" in a room of 300 by 200 gives x 10, y
    // 32, width -10 + 300 - 10 = 280 and height -6 + 200 - 32 = 162.
    const QList<double> at = object.numbers("at");
    const int x = screen.pixels(at.value(0)) + (at.value(0) < 0 ? room.width() : 0);
    const int y = screen.pixels(at.value(1)) + (at.value(1) < 0 ? room.height() : 0);
    const int width = screen.pixels(at.value(2)) + (at.value(2) <= 0 ? room.width() - x : 0);
    const int height = screen.pixels(at.value(3)) + (at.value(3) <= 0 ? room.height() - y : 0);
    return {room.x() + x, room.y() + y, std::max(width, 1), std::max(height, 1)};
}

// Keeps references to the arguments of layOut, so it must not outlive that call.
class Flow
{
public:
    Flow(Objects& objects, const Screen& screen, const std::function<int(const Object&, int)>& leastHeight)
        : objects_(objects), screen_(screen), leastHeight_(leastHeight)
    {}

    // Places the objects in `parent`. The result is the lower edge of those that flow.
    int fill(const Object& parent, const QRect& room)
    {
        // For each column, the y at which the next object may start.
        std::array<int, kColumns> tops;
        tops.fill(room.y());
        for (Object& object : objects_) {
            // Objects at the top have no "in", which matches the nameless parent that layOut
            // passes.
            if (object.get("in") != parent.name || !takesRoom(object))
                continue;
            // The members of tabs all get the same rectangle below the bar, one on top of the
            // other.
            if (parent.is(Kind::Tabs))
                place(object, room.adjusted(0, screen_.pixels(kTabBarHeight), 0, 0));
            else if (parent.is(Kind::Filters))
                place(object, room);
            else if (object.has("at"))
                place(object, placed(object, room, screen_));
            else
                flow(object, room, tops);
        }
        // flow leaves a gap below each object, and the last one isn't needed. If nothing flows,
        // the result lies above the room, so a group with only fixed members doesn't grow.
        return std::ranges::max(tops) - screen_.pixels(kGap);
    }

private:
    void place(Object& object, const QRect& box)
    {
        object.box = box;
        // The box has to be set before this, and the members follow from it. A sheet then takes
        // the height of its content. A group only grows, and is placed again, because members that
        // are measured from its lower edge have to move with it.
        const int height = fill(object, box) - box.y();
        if (object.is(Kind::Sheet))
            object.box.setHeight(height);
        else if (object.is(Kind::Group) && height > box.height())
            place(object, {box.topLeft(), QSize(box.width(), height)});
    }

    void flow(Object& object, const QRect& room, std::array<int, kColumns>& tops)
    {
        const QList<double> wide = object.numbers("size");
        // The width of the room counts, not that of the screen, so a narrow group uses "phone" as
        // well. Without that line, an object spans all twelve columns but keeps the height from
        // "size": "4 200" becomes 12 columns and 200 units.
        const QList<double> size = room.width() < screen_.pixels(kNarrow) ? object.numbers("phone") : wide;
        const int span = std::clamp(int(size.value(0, kColumns)), 1, kColumns);
        // An object that spans several columns can only start below the lowest edge in them. The
        // column plus the span must not exceed kColumns, which the loop below ensures.
        const auto topAt = [&](int column) { return *std::max_element(&tops[column], &tops[column] + span); };
        int first = 0;
        for (int column = 1; column + span <= kColumns; ++column) {
            // Because of rounding, heights that are meant to be equal may differ a little.
            if (topAt(column) < topAt(first) - 4)
                first = column;
        }
        const int gap = screen_.pixels(kGap);
        // Widths are differences of edges, so neighbours stay exactly one gap apart despite
        // rounding. In a room of 1176 with a gap of 12, an edge comes every 99 pixels, and four
        // columns are 396 - 12 = 384 wide.
        const auto edge = [&](int column) { return room.x() + (room.width() + gap) * column / kColumns; };
        const int width = edge(first + span) - edge(first) - gap;
        place(object, {edge(first), topAt(first), width,
                       std::max(screen_.pixels(size.value(1, wide.value(1, 8 * kRowHeight))),
                                leastHeight_(object, width))});
        // Reads the box again, since place may have changed the height.
        std::fill_n(&tops[first], span, object.box.y() + object.box.height() + gap);
    }

    Objects& objects_;
    const Screen& screen_;
    const std::function<int(const Object&, int)>& leastHeight_;
};

// Its own, or that of the group that takes it along.
std::optional<QRect> placeIn(const std::vector<Element>& entries, const Objects& objects,
                             const Object& object)
{
    for (const Element& entry : entries) {
        if (entry.child(u"name").text == object.name)
            return placeOf(entry);
    }
    const auto group = std::ranges::find(objects, object.get("in"), &Object::name);
    const std::optional<QRect> to = group == objects.end() ? std::nullopt : placeIn(entries, objects, *group);
    if (!to)
        return {};
    // Both places are the ones before the change. If a group at 100 100 200 100 goes to 50 50 400
    // 100, its member at 150 120 50 20 goes to 150 70 100 20.
    const QRect from = placeOf(*group);
    return QTransform::fromScale(1.0 * to->width() / from.width(), 1.0 * to->height() / from.height())
        .mapRect(placeOf(object).translated(-from.topLeft()))
        .translated(to->topLeft());
}

}  // namespace

int layOut(Objects& objects, const Screen& screen, const std::function<int(const Object&, int)>& leastHeight)
{
    const int margin = screen.pixels(kGap);
    // The room has no height yet, as it only follows from the objects that flow.
    return Flow(objects, screen, leastHeight).fill({}, {margin, margin, screen.width - 2 * margin, 0}) +
           margin;
}

QRect placeOf(const Object& object)
{
    const QList<double> at = object.numbers("at");
    return {int(at.value(0)), int(at.value(1)), int(at.value(2)), int(at.value(3))};
}

void setPlace(Object& object, const QRect& place)
{
    // The least size is 1, since 0 would mean the far edge to placed. "-5 10 0 50" is stored as "0
    // 10 1 50".
    object.set("at", u"%1 %2 %3 %4"_s.arg(std::clamp(place.x(), 0, kFarthest))
                         .arg(std::clamp(place.y(), 0, kFarthest))
                         .arg(std::clamp(place.width(), 1, kFarthest))
                         .arg(std::clamp(place.height(), 1, kFarthest)));
}

int scaleToFit(Objects& objects, Screen& screen)
{
    QRect all(0, 0, 1, 1);
    for (const Object& object : objects) {
        if (!object.isOn("hidden"))
            all |= placeOf(object);
    }
    // With a density of 1, a sheet 2036 units wide on a screen of 1024 pixels gives 1024 / 2048 =
    // 0.5.
    const double across = std::min(screen.density, 1.0 * screen.width / (all.width() + kGap));
    const double scale = screen.isLaidOutFor ? screen.density : across;
    // The scale is chosen so that rows have whole pixels. Otherwise the last row of a list might not fit.
    screen.scale = std::max(std::floor(scale * kRowHeight), 1.0) / kRowHeight;
    for (Object& object : objects) {
        const QRect at = placeOf(object);
        // For a sheet laid out for the device, the scale stays near the density, and only x and
        // width shrink by this factor. Otherwise rounding the scale down can lift the quotient
        // above 1, which the limit prevents.
        const double narrower = std::min(across / screen.scale, 1.0);
        object.box = {screen.pixels(at.x() * narrower), screen.pixels(at.y()),
                      screen.pixels(at.width() * narrower), screen.pixels(at.height())};
    }
    return screen.pixels(all.height() + kGap);
}

QRect placeOf(const Element& entry)
{
    // The remainder keeps numbers below kFarthest: 20,500 becomes 500.
    const auto number = [&](QStringView name) { return wholeNumber(entry.attribute(name)) % kFarthest; };
    return {number(u"x"), number(u"y"), number(u"width"), number(u"height")};
}

Objects arranged(const Objects& objects, const std::vector<Element>& entries)
{
    Objects all = objects;
    for (Object& object : all) {
        // Searches the unchanged objects, not the copy. The copy's groups may already have their
        // new places, and members would then be scaled from the wrong rectangle.
        const std::optional<QRect> place = placeIn(entries, objects, object);
        object.set("hidden", place ? "" : "yes");
        if (place)
            setPlace(object, *place);
    }
    // An object with an entry of its own stays visible even if its group has none, and then leaves
    // the group. This needs a second pass, because the first one decides who is hidden.
    for (Object& object : all) {
        const auto holder = std::ranges::find(all, object.get("in"), &Object::name);
        if (!object.isOn("hidden") && holder != all.end() && holder->isOn("hidden"))
            object.set("in", {});
    }
    return all;
}

}  // namespace sample
