/*
 * Moves, resizes and nests the objects of a viewsheet. Where an object belongs is kept twice, as
 * the name of its container under "in" and as its position in the list, where containers come
 * before their members. place() carries a change of a container down to its members, while
 * fitContainers() works from the members up and then gives those of tabs and selection containers
 * their room. Since objects are taken out of the list and put in again, references to them don't
 * outlast such a step, and names are passed instead.
 */
#include "sample/kit/design/Arranging.h"

#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// Takes an object out of the sheet, together with everything that it contains.
Objects takeFrom(Sheet& sheet, const QString& name)
{
    // Both lists keep the order, so a container stays ahead of its members in either.
    Objects taken, others;
    for (const Object& each : sheet.objects)
        (sheet.isWithin(each, name) ? taken : others).push_back(each);
    sheet.objects = std::move(others);
    return taken;
}

// Moves an object into a container. It comes right behind the present members, since containers are listed
// before their members.
void putInto(Sheet& sheet, const QString& name, const QString& container)
{
    // Has to come first, because the object can't be found in the sheet once it is taken out.
    sheet.object(name).set("in", container);
    const Objects moved = takeFrom(sheet, name);
    auto last = sheet.objects.begin();
    // Ends one behind the last object within the container, which counts itself. When B goes into
    // T, the list B, T, M, C becomes T, M, B, C. If T is empty, B comes right behind it.
    for (auto each = last; each != sheet.objects.end(); ++each)
        last = sheet.isWithin(*each, container) ? each + 1 : last;
    sheet.objects.insert(last, moved.begin(), moved.end());
}

}  // namespace

QPoint pixelsOf(int columns, int rows)
{
    constexpr int kMost = 1000;
    // The limit keeps the products small, whatever numbers a client sends.
    return {std::clamp(columns, -kMost, kMost) * kColumnWidth, std::clamp(rows, -kMost, kMost) * kRowHeight};
}

QPoint offsetOf(const Event& event)
{
    // Columns come before the X and rows after it: "3X-2" is three columns to the right and two
    // rows up.
    const QString text = event.text("off");
    return pixelsOf(wholeNumber(text.section(u'X', 0, 0)), wholeNumber(text.section(u'X', 1)));
}

// The corner is in pixels already; only the size is counted in cells.
QRect cellsAt(QPoint corner, int columns, int rows)
{
    const QPoint size = pixelsOf(columns, rows);
    return {corner, QSize(size.x(), size.y())};
}

QString numberedName(const Sheet& sheet, const Word& stem)
{
    // Takes the lowest free number: beside Tab1 and Tab3, the next is Tab2.
    for (int number = 1;; ++number) {
        if (const QString name = stem + QString::number(number);
            std::ranges::count(sheet.objects, name, &Object::name) == 0)
            return name;
    }
}

void place(Sheet& sheet, Object& object, const QRect& to)
{
    const QRect from = placeOf(object);
    setPlace(object, to);
    const QRect at = placeOf(object);
    // Multiplies before it divides, since these are whole numbers. When a width goes from 100 to
    // 150, a length of 30 becomes 45; dividing first would leave it at 30.
    const auto across = [&](int length) { return length * at.width() / from.width(); };
    const auto down = [&](int length) { return length * at.height() / from.height(); };
    for (const Object* member : sheet.childrenOf(object)) {
        // Measured from the old corner of the container. The call below does the same for the
        // members of this member, so nested containers follow.
        const QRect old = placeOf(*member).translated(-from.topLeft());
        place(sheet, sheet.object(member->name),
              {at.x() + across(old.x()), at.y() + down(old.y()), across(old.width()), down(old.height())});
    }
}

void moveBy(Sheet& sheet, const QStringList& names, QPoint offset)
{
    for (const QString& name : names) {
        Object& object = sheet.object(name);
        // An object whose container is named as well has moved with it already, and would
        // otherwise move twice.
        if (!names.contains(object.get("in")))
            place(sheet, object, placeOf(object).translated(offset));
    }
}

void stack(Sheet& sheet, const QStringList& names, const QString& container, int row)
{
    if (!sheet.object(container).is(Kind::Filters))
        throw Fault{u"%1 is no container of selections."_s.arg(container)};
    QStringList order;
    for (const Object* child : sheet.childrenOf(sheet.object(container)))
        order << child->name;
    for (const QString& name : names) {
        if (const Object& object = sheet.object(name); !object.isSelection() || object.is(Kind::Calendar))
            throw Fault{u"%1 can't lie in a container of selections."_s.arg(name)};
        // Taken out first, so that a present member changes its place instead of being listed
        // twice. The row counts without it: in a, b, c, moving a to row 1 gives b, a, c. A
        // negative row means the end, and so does one that is too large.
        order.removeAll(name);
        order.insert(row < 0 ? order.size() : std::min<qsizetype>(row, order.size()), name);
        putInto(sheet, name, container);
    }
    sheet.object(container).keep("order", order);
}

void putBehindTabs(Sheet& sheet, const QStringList& names, const QString& target)
{
    QString tabs = target;
    if (const Object& other = sheet.object(target); !other.is(Kind::Tabs)) {
        tabs = numberedName(sheet, "Tab");
        // The new tabs take over the container of the target and stand just before it in the list.
        // Their box is higher by the bar. After the insertion, `other` must not be used any more.
        Object object{Kind::Tabs, tabs, {{u"in"_s, other.get("in")}}};
        setPlace(object, placeOf(other).adjusted(0, 0, 0, kTabBarHeight));
        sheet.objects.insert(std::ranges::find(sheet.objects, target, &Object::name), object);
        putInto(sheet, target, tabs);
    }
    for (const QString& name : names) {
        // Otherwise the tabs and the object would each lie inside the other.
        if (sheet.isWithin(sheet.object(tabs), name))
            throw Fault{u"%1 can't lie behind its own tabs."_s.arg(name)};
        putInto(sheet, name, tabs);
        sheet.object(tabs).keepText("tab", name);
    }
}

void takeOut(Object& object)
{
    // The object keeps its position in the list, and its former container isn't fitted here.
    object.set("in", {});
}

void popUp(Sheet& sheet, const QString& name, const Event& event, QPoint cell)
{
    // This rearranges the list, so the reference to the filter is fetched only afterwards.
    moveToLayer(sheet, name, int(sheet.objects.size()));
    Object& filter = sheet.object(name);
    const QString inCell = event.text("offsetPixel");
    takeOut(filter);
    filter.set("popup", "yes");
    setPlace(filter,
             {cell + QPoint(wholeNumber(inCell.section(u'X', 0, 0)), wholeNumber(inCell.section(u'X', 1))),
              placeOf(filter).size()});
}

void moveToLayer(Sheet& sheet, const QString& name, int layer)
{
    // Worked out while the object still has its old position in the list.
    const bool isUp = layer > &sheet.object(name) - sheet.objects.data() + 1;
    const Objects moved = takeFrom(sheet, name);
    const qsizetype place = layer - (isUp ? 1 + std::ssize(moved) : 0);
    sheet.objects.insert(sheet.objects.begin() + std::clamp<qsizetype>(place, 0, std::ssize(sheet.objects)),
                         moved.begin(), moved.end());
}

void fitContainers(Sheet& sheet)
{
    // Goes backwards, so that inner containers are settled before the outer ones that enclose
    // them. It also lets the loop erase an entry without passing over another.
    for (qsizetype i = std::ssize(sheet.objects) - 1; i >= 0; --i) {
        Object& holder = sheet.objects[i];
        if (!holder.is(Kind::Group, Kind::Tabs))
            continue;
        const std::vector<const Object*> members = sheet.childrenOf(holder);
        QRect all;
        for (const Object* member : members)
            all |= placeOf(*member);
        // Sets only the box of the group. place() would move and scale the members, which already
        // are where they belong.
        if (holder.is(Kind::Group))
            setPlace(holder, all);
        // A container with one member is dissolved: the member goes to the container around it, if
        // there is one, and the erasing below removes the holder. An empty one is just removed.
        if (members.size() == 1)
            sheet.object(members.front()->name).set("in", holder.get("in"));
        if (members.size() < 2)
            sheet.objects.erase(sheet.objects.begin() + i);
    }
    // Goes forwards, so that outer containers give their members room before these pass it on.
    // Every member gets the whole room, which in tabs starts below the bar.
    for (Object& holder : sheet.objects) {
        if (!holder.is(Kind::Tabs, Kind::Filters))
            continue;
        const QRect room = placeOf(holder).adjusted(0, holder.is(Kind::Tabs) ? kTabBarHeight : 0, 0, 0);
        for (const Object* member : sheet.childrenOf(holder))
            place(sheet, sheet.object(member->name), room);
    }
}

}  // namespace sample
