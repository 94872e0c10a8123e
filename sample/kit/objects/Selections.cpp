/*
 * Turns the values of a column into the choices of a list, a tree or a range, and applies what the
 * client selects among them. The database is read into one basis per object, from which the
 * choices are built level by level, with their states and bars. A list or tree then goes through
 * the search and the paging before it is written as XML or in binary form. In the other direction,
 * a client's list becomes points that are kept in the object, so the next reading shows them as
 * selected. A calendar shares the frame of the others but keeps days instead of points.
 */
#include "sample/kit/objects/Selections.h"

#include "sample/kit/sheet/Listing.h"
#include "sample/kit/wire/Event.h"
#include "sample/kit/wire/Fault.h"

#include <QSet>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// Serves twice: as the number of top values in a page, and as the number of leaves above which a
// tree is sent with closed nodes.
constexpr qsizetype kPage = 100;
// These numbers are kept in the object and sent as "sortType", so a changed number would give
// stored orders another meaning.
enum Order { Ascending = 1, Descending = 2, ByMeasure = 18 };

// The look that an author's format starts from, and the one that is used when a level has no look
// of its own.
const Look kValue;

// A point that is shorter than `start` doesn't match, since mid() then returns fewer values. An
// empty `start` matches every point.
bool begins(const Point& point, const Point& start)
{
    return point.mid(0, start.size()) == start;
}

// Finds which points are among some others, or below one of them.
auto within(const Points& points)
{
    // The set belongs to the lambda, so the result can be used after `points` has changed or gone.
    // The point is a copy, because the search shortens it.
    return [known = QSet(points.begin(), points.end())](Point point) {
        // Climbs towards the top until a known point is found. With East known, East/Oslo is
        // shortened to East and found, while West/Rome ends up empty and gives false.
        while (!point.isEmpty() && !known.contains(point))
            point.removeLast();
        return !point.isEmpty();
    };
}

int orderOf(const Object& object)
{
    // A text that isn't a number gives 0, which neither reverses nor sorts by measure and so
    // leaves the values ascending.
    return object.keptText("order", int(Ascending)).toInt();
}

// The values of a list. For a large table, they may come from a smaller one, but then it isn't known which of
// them are excluded.
Rows rowsOf(const Sheet& sheet, const Object& object, const Fields& fields, qsizetype levels,
            const Condition& condition)
{
    // Works on a copy, so that the other table is used for this query alone.
    Object source = object;
    source.set("from", object.get("lookup", object.get("from")));
    return Listing{fields, select(sheet, source, fields, condition, levels), levels}.rows(sheet.data);
}

double largestMeasure(const std::vector<Choice>& choices)
{
    // For an empty list, max_element returns the end, which must not be dereferenced.
    return choices.empty() ? 0 : std::ranges::max_element(choices, {}, &Choice::measure)->measure;
}

// Puts a choice at its place in ascending order.
void insertSorted(std::vector<Choice>& choices, const Choice& choice, const Field& field)
{
    // Numbers are compared as numbers, since 10 would come before 9 as text.
    const auto isBehind = [&](const Choice& other) {
        return field.isNumber() ? other.value().toDouble() > choice.value().toDouble()
                                : other.value() > choice.value();
    };
    // The place is before the first greater value, so an equal one goes behind its equals. This
    // needs `choices` to be ascending still.
    choices.insert(std::ranges::find_if(choices, isBehind), choice);
}

// What is read once for all nodes of a list or tree.
struct Basis
{
    // By the points above them, the values of each level.
    QHash<Point, QVariantList> values = {};
    // By the points that no other selection excludes.
    QHash<Point, QVariant> measures = {};
    // These can be nodes on any level, since a node may stand for its whole branch.
    Points selected;
    // With everything above it.
    QSet<Point> leading = {};
    // What is selected but no longer among the data, since the object still filters by it.
    Points gone = {};
    // Tells whether selections elsewhere narrow the data. The object's own condition doesn't
    // count.
    bool isFiltered = false;
};

// Makes two queries for each level: one under the conditions, which tells what is still possible
// and how large it is, and one without them, which gives the values to show. A value that is
// missing from the first is excluded.
Basis basisOf(const Sheet& sheet, const Object& object)
{
    const Fields all = object.fields("column");
    // The values of a lookup table can't be matched with the other selections, so no condition is
    // used and nothing counts as filtered.
    Condition around = object.has("lookup") ? Condition() : selectedAround(sheet, object);
    Basis basis{.selected = keptPoints(object, "selected"), .isFiltered = !around.isEmpty()};
    // Comes after `isFiltered` has been set, so that the object's own condition doesn't make its
    // values look filtered by others.
    if (object.has("measure") && !object.has("lookup"))
        around &= {object.get("where")};
    QSet<Point> known;
    // A node's measure comes from the query of its own level and isn't added up from its children.
    // With two columns, the first pass reads the first column and the second pass reads both.
    for (qsizetype depth = 0; depth < all.size(); ++depth) {
        const Fields levels = all.first(depth + 1);
        // Without a measure, the last item is the value itself. That does no harm, because then
        // only the presence of the key is used.
        for (const QVariantList& row :
             rowsOf(sheet, object, levels + object.fields("measure"), levels.size(), around))
            basis.measures[pointOf(levels, row, levels.size())] = row.back();
        for (const QVariantList& row : rowsOf(sheet, object, levels, levels.size(), {})) {
            // On the second level, a row with East and Oslo adds Oslo to the values below East. On
            // the first level, the key is the empty point.
            basis.values[pointOf(levels, row, depth)] << row.back();
            known << pointOf(levels, row, levels.size());
        }
    }
    // Starts with everything that the object filters by, including the ends of a range, and then
    // removes what the data still has. `known` holds the points of all levels, so a selected node
    // is recognised as well as a leaf.
    basis.gone = basis.selected;
    for (const QString& end : object.kept("range"))
        basis.gone << Point{{all.back().name, end}};
    basis.gone.removeIf([&](const Point& point) { return known.contains(point); });
    // Adds the point and each point above it, so that the way down to a selected leaf is marked
    // too.
    for (Point point : std::as_const(basis.selected)) {
        for (; !point.isEmpty(); point.removeLast())
            basis.leading << point;
    }
    return basis;
}

// Adds what is gone below `parent`.
void addGone(std::vector<Choice>& choices, const Object& object, const Field& level, const Point& parent,
             const Points& gone)
{
    // A missing point is cut to the level below `parent`, so a branch that is gone entirely
    // appears as one node without children. If East/Oslo and East/Bergen are both gone along with
    // East, the first adds East at the top and the second finds it there.
    for (const Point& point : gone) {
        const Point own = point.mid(0, parent.size() + 1);
        // A point that isn't deeper than `parent` has no value on this level. One that the data
        // still has on this level is left to the call for the level below.
        if (own.size() <= parent.size() || !begins(own, parent) ||
            std::ranges::find(choices, own, &Choice::point) != choices.end())
            continue;
        const QString value = own.back().value;
        insertSorted(choices,
                     {own, object.is(Kind::Range) ? level.fitted(value) : level.label(value),
                      Choice::Selected | Choice::Excluded},
                     level);
    }
}

// The values of the level below `parent`.
std::vector<Choice> choicesBelow(const Object& object, const Basis& basis, const Point& parent)
{
    // Needs a `parent` that is shorter than the list of columns, since its size is the index of
    // the level to read. The recursion keeps to this by stopping at the last column.
    const Fields levels = object.fields("column"), measures = object.fields("measure");
    const Field& level = levels[parent.size()];
    const bool isWithin = basis.selected.contains(parent);
    std::vector<Choice> choices;
    for (const QVariant& value : basis.values.value(parent)) {
        Choice choice{parent + Point{{level.name, value.toString()}},
                      object.is(Kind::Range) ? level.fitted(value) : level.label(value)};
        // The states are bits. A selected value that others exclude gets 1 + 4 = 5, and an
        // unselected one that they exclude gets 4.
        if (basis.leading.contains(choice.point))
            choice.state = Choice::Selected;
        // A value that is still possible counts as included if its parent is selected, or if
        // nothing is selected here while other selections filter. Otherwise it stays neutral, with
        // state 0.
        if (!basis.measures.contains(choice.point))
            choice.state |= Choice::Excluded;
        else if (!choice.state && (isWithin || (basis.selected.isEmpty() && basis.isFiltered)))
            choice.state = Choice::Included;
        // The label is made from the real figure here, because the measure becomes a share further
        // down.
        if (!measures.isEmpty() && basis.measures.contains(choice.point)) {
            choice.measure = basis.measures[choice.point].toDouble();
            choice.measureLabel = measures.front().show(choice.measure);
        }
        if (parent.size() + 1 < levels.size())
            choice.children = choicesBelow(object, basis, choice.point);
        choices.push_back(std::move(choice));
    }
    // Must come before the order is changed, because values are inserted at their ascending place.
    // It also comes before the shares, so that they cover the complete list.
    addGone(choices, object, level, parent, basis.gone);
    // Shares are taken among siblings: 50 beside 200 becomes 0.25 and 1. A negative measure gets
    // no bar. If none is above zero, all shares are 0, which also avoids a division by zero.
    const double largest = largestMeasure(choices);
    for (Choice& choice : choices)
        choice.measure = largest > 0 ? std::max(choice.measure / largest, 0.0) : 0;
    // The stable sort leaves equal measures in ascending order of their values. This includes
    // negative ones, which have become 0 by now.
    if (orderOf(object) == Descending)
        std::ranges::reverse(choices);
    else if (orderOf(object) == ByMeasure)
        std::ranges::stable_sort(choices, std::greater(), &Choice::measure);
    return choices;
}

std::vector<Choice> allChoices(const Sheet& sheet, const Object& object)
{
    object.field("column");
    // The empty parent stands for the top, so the recursion begins with the first column.
    std::vector<Choice> choices = choicesBelow(object, basisOf(sheet, object), {});
    // A missing value has no place on a scale.
    if (object.is(Kind::Range))
        std::erase_if(choices, [](const Choice& choice) { return choice.value().isEmpty(); });
    return choices;
}

void keepMatches(std::vector<Choice>& choices, const QString& search)
{
    // Only the label is searched, since that is what the user sees.
    const auto matches = [&](const Choice& choice) {
        return choice.label.contains(search, Qt::CaseInsensitive);
    };
    // A node that matches keeps all of its children. Another node is searched further down and
    // stays if something is left: "os" reduces East with Oslo and Rome to East with Oslo.
    for (Choice& choice : choices) {
        if (!matches(choice))
            keepMatches(choice.children, search);
    }
    std::erase_if(choices, [&](const Choice& choice) { return !matches(choice) && choice.children.empty(); });
}

void closeNodes(std::vector<Choice>& choices)
{
    // Nodes that are selected or lead to a selection keep everything below them. The flag must be
    // set before the children are cleared, since the node would pass for a leaf without it.
    for (Choice& choice : choices) {
        choice.isClosed = !choice.children.empty() && !(choice.state & Choice::Selected);
        if (choice.isClosed)
            choice.children.clear();
    }
}

Points leavesOf(const std::vector<Choice>& choices)
{
    Points leaves;
    // A closed node has no children here and therefore counts as a leaf itself.
    for (const Choice& choice : choices)
        leaves << (choice.children.empty() ? Points{choice.point} : leavesOf(choice.children));
    return leaves;
}

// The points that a list of the client selects. A node without children stands for all of its children.
Points pointsOf(const Element& list, const Fields& levels, const Point& parent = {})
{
    Points points;
    for (const Element& value : list.child(u"selectionValues").children) {
        // The state is a set of bits, so a value with 5 is selected too. Levels below the last
        // column are ignored, as there is no field to name them by.
        if (parent.size() >= levels.size() || !(value.attribute(u"state").toInt() & Choice::Selected))
            continue;
        const Point point =
            parent + Point{{levels[parent.size()].name, unescaped(value.child(u"value2").text)}};
        const Points below = pointsOf(value.child(u"SelectionList"), levels, point);
        // Selected children replace their node: East with Oslo selected below it gives East/Oslo,
        // and East with none gives East.
        points << (below.isEmpty() ? Points{point} : below);
    }
    return points;
}

// The part of a list or tree that its values on a level are. Only the last level has no groups.
Path valuePath(const Object& object, qsizetype level)
{
    return level + 1 < object.all("column").size() ? Path{Path::GroupHeader, {}, int(level)}
                                                   : Path{Path::Detail};
}

Look lookOf(const Choices& choices, const ValueLooks& looks)
{
    // Values in one list are siblings, so the first tells the level of them all. Points with two
    // values are on level 1.
    const qsizetype level = choices.values.empty() ? 0 : choices.values.front().point.size() - 1;
    return looks.levels.value(level, kValue);
}

// Also writes the root of a tree, which is a choice with an empty point. It gets level -1 and the
// class of a node, even when it has no children.
Element valueElementOf(const Choice& choice, const ValueLooks& looks)
{
    Element value = element("VSValue", {{"class", !choice.isNode() && !choice.point.isEmpty()
                                                      ? "quorvane.uql.viewsheet.SelectionValue"
                                                      : "quorvane.uql.viewsheet.CompositeSelectionValue"},
                                        {"state", choice.state},
                                        {"level", choice.point.size() - 1},
                                        {"mvalue", choice.measure},
                                        {"format", 0}});
    value.addTexts({{"label2", escaped(choice.label)},
                    {"value2", escaped(choice.value())},
                    {"mlabel", choice.measureLabel}});
    // Goes back through toXml() for the next level. A closed node has the class of a node but no
    // list, which is how it differs from an opened one.
    if (!choice.children.empty())
        value.add(Choices{choice.children}.toXml(looks));
    return value;
}

// The fields have no names here, so their order carries the meaning. The caller passes `isNode`,
// because a root without children must be written as a node although isNode() denies it.
void writeValue(Bytes& bytes, const Choice& choice, bool isNode, const ValueLooks& looks)
{
    bytes.int32(choice.state).int32(choice.point.size() - 1).present().int32(0).float64(choice.measure);
    bytes.present().longText(choice.label).present().longText(choice.value());
    bytes.present().text(choice.measureLabel);
    if (isNode)
        Choices{choice.children}.write(bytes.flag(true), looks);
}

// In a container of selections, an object has a single row until it is opened.
void describeSelection(Info& info)
{
    const Object& object = info.object;
    info.addTexts({{"table", info.sourceOf()}})
        .set({{"sourceType", 7}, {"adhocFilter", object.isOn("popup")}});
    info.setDesigned({{"submitOnChange", !object.isOn("waits")}, {"singleSelection", object.isOn("single")}});
    // Being contained depends on the kind of the object that "in" names, so the name alone isn't
    // enough.
    const bool isContained = object.has("in") && info.sheet.object(object.get("in")).is(Kind::Filters);
    if (!isContained)
        return;
    // What the user has set comes before the author's number. A text that isn't a number becomes 0
    // and is raised to one row.
    const int rows = std::clamp(object.keptText("rows", object.get("rows", 3)).toInt(), 1, 100);
    const bool isOpen = object.keptText("open", object.isOn("open")) == u"true";
    // An open object with three rows is four row heights tall, and a closed one is a single row
    // height.
    info.place({object.box.topLeft(),
                QSize(object.box.width(), info.sheet.screen.pixels(kRowHeight) * (isOpen ? rows + 1 : 1))});
    // The container decides where the object is.
    info.set({{"pixelOffX", 0}, {"pixelOffY", 0}, {"listHeight", rows}})
        .setDesigned({{"showType", int(!isOpen)}});
}

void describeValues(Info& info)
{
    const Object& object = info.object;
    const bool hasMeasure = object.has("measure");
    // These defaults come first, because describeSelection() sets "listHeight" again for an object
    // in a container.
    info.set({{"listHeight", 5},
              {"barSize", info.sheet.screen.pixels(44)},
              {"textSize", info.sheet.screen.pixels(52)}});
    describeSelection(info);
    // Below a width of 200, the measure is shown as text without a bar.
    info.setDesigned({{"sortType", orderOf(object)},
                      {"showText", hasMeasure},
                      {"showBar", hasMeasure && object.box.width() >= info.sheet.screen.pixels(200)}});
    info.addTexts({{"search2", object.keptText("search")}});
    info.dressAsCard();
    const qsizetype levels = object.all("column").size();
    // Without a design, just the last level is dressed. For three levels, the loop then begins at
    // 2, which valuePath() turns into the detail part.
    for (qsizetype level = info.sheet.isDesigned ? 0 : levels - 1; level < levels; ++level)
        info.dress(kValue, valuePath(object, level));
    if (!hasMeasure)
        return;
    info.addTexts(
        {{"measure", object.field("measure").name}, {"measureValue", object.field("measure").name}});
    for (int level = 0; level < object.all("column").size(); ++level) {
        info.dress({.size = 12, .ink = colour::kQuiet, .align = Look::Left | Look::Middle},
                   {Path::Detail, u"Measure Text"_s, level});
        info.dress({.ink = 0xC5D9EE}, {Path::Detail, u"Measure Bar"_s, level});
    }
}

QString calendarDay(const QVariant& day)
{
    // Months count from zero here, and nothing is padded: the 5th of March 2024 becomes
    // "2024-2-5". The callers deal with a null day beforehand.
    const QDate date = QDate::fromString(day.toString(), Qt::ISODate);
    return u"%1-%2-%3"_s.arg(date.year()).arg(date.month() - 1).arg(date.day());
}

}  // namespace

ValueLooks looksOf(const Sheet& sheet, const Object& object)
{
    // Without a design, the levels stay empty, and lookOf() falls back to the plain look.
    ValueLooks looks{{}, sheet.screen.scale};
    for (qsizetype level = 0; sheet.isDesigned && level < object.all("column").size(); ++level)
        looks.levels << object.formatted(kValue, valuePath(object, level));
    return looks;
}

Element Choices::toXml(const ValueLooks& looks) const
{
    // The measures are shares, so the scale runs from 0 to 1. One format serves the whole list,
    // and its index 0 is the "format" that the values carry.
    Element members = element("selectionValues");
    for (const Choice& choice : values)
        members.add(valueElementOf(choice, looks));
    return element("SelectionList",
                   {{"class", "quorvane.uql.viewsheet.SelectionList"}, {"mmin", 0}, {"mmax", 1}})
        .add(std::move(members))
        .add(element("cellFormat", {{"index", 0}}).add(lookOf(*this, looks).toXml(looks.scale)))
        .addTexts({{"loaded", loaded}, {"omitted", omitted}});
}

void Choices::write(Bytes& bytes, const ValueLooks& looks) const
{
    // Gives the same scale as the XML, followed by the number of values.
    bytes.float64(0).float64(1).int32(std::ssize(values));
    // The letter and the last part of writeValue() depend on the same isNode(). They must agree,
    // since a list follows for a node alone.
    for (const Choice& choice : values)
        writeValue(bytes.text(choice.isNode() ? "c" : "s"), choice, choice.isNode(), looks);
    // The counts are written while the arguments are evaluated, so they come before the look.
    lookOf(*this, looks).write(bytes.int32(loaded).int32(omitted).int32(1).int32(0), looks.scale);
}

Choices shownChoices(const Sheet& sheet, const Object& object, qsizetype start)
{
    std::vector<Choice> all = allChoices(sheet, object);
    // The search comes before the paging, so that pages and counts refer to the matches. A tree
    // that is being searched isn't closed, as its matches could then be hidden.
    keepMatches(all, object.keptText("search"));
    if (object.is(Kind::Tree) && object.keptText("search").isEmpty() && leavesOf(all).size() > kPage)
        closeNodes(all);
    const qsizetype count = std::ssize(all);
    // Keeps the start within the list, which the second clamp needs too, as its lower bound may
    // not exceed its upper one.
    start = std::clamp<qsizetype>(start, 0, count);
    // Of 250 values, the first page ends at 100 and omits 150, and the page from 100 ends at 200
    // and omits 50. From the start, the kept number is used instead, so a list that was scrolled
    // is sent again at its full length. Only top values are counted.
    const qsizetype wanted = object.is(Kind::Tree) ? count
                             : start > 0           ? start + kPage
                                                   : object.keptText("loaded", kPage).toInt();
    const qsizetype end = std::clamp(wanted, start, count);
    return {{all.begin() + start, all.begin() + end}, end, count - end};
}

Element nodeAt(const Sheet& sheet, const Object& tree, const QString& path)
{
    // Starts from a root that holds the complete tree, without search or closed nodes. Closing
    // nodes doesn't move their siblings, so the positions still fit what the client has.
    Choice node{.children = allChoices(sheet, tree)};
    for (const QString& place : path.split(u'.')) {
        const int index = wholeNumber(place, -1);
        if (index < 0 || index >= std::ssize(node.children))
            throw Fault{u"%1 has no such node."_s.arg(tree.name)};
        // The child lies inside `node`, so it is copied before the assignment destroys its old
        // owner.
        node = Choice(node.children[index]);
    }
    return valueElementOf(node, looksOf(sheet, tree));
}

void writeChoices(Bytes& bytes, const Sheet& sheet, const Object& object)
{
    const Choices choices = shownChoices(sheet, object);
    // A tree is wrapped in a root and has no pages, so the counts of the page aren't needed. A
    // list is written directly.
    if (object.is(Kind::Tree))
        writeValue(bytes, {.children = choices.values}, true, looksOf(sheet, object));
    else
        choices.write(bytes, looksOf(sheet, object));
}

void describeList(Info& info)
{
    describeValues(info);
    info.set({{"ncolumn", info.object.get("across", 1)}}).add(columnRefOf(info.object.field("column")));
    info.add(shownChoices(info.sheet, info.object).toXml(looksOf(info.sheet, info.object)));
}

void describeTree(Info& info)
{
    describeValues(info);
    Element refs = element("dataRefs");
    for (const Field& level : info.object.fields("column"))
        refs.add(columnRefOf(level));
    info.set({{"mode", 1}}).add(refs);
    // Uses the same kind of root as the binary answer.
    info.add(valueElementOf({.children = shownChoices(info.sheet, info.object).values},
                            looksOf(info.sheet, info.object)));
}

void describeRange(Info& info)
{
    const Field field = info.object.field("column");
    const QStringList ends = info.object.kept("range");
    // Ends that have left the data are among the ticks again, since the basis adds them as gone.
    // The loop below can therefore find both.
    std::vector<Choice> ticks = allChoices(info.sheet, info.object);
    int selected = 0;
    bool isInside = false;
    // With ends 2 and 4 among the ticks 1 to 5, the ticks 2, 3 and 4 are selected. The last one is
    // counted before the range is left. Without ends, each tick enters the range anew. The states
    // from the basis are replaced.
    for (Choice& tick : ticks) {
        isInside = isInside || ends.isEmpty() || tick.value() == ends.front();
        tick.state = isInside ? Choice::Selected : 0;
        selected += isInside;
        isInside = isInside && !ends.isEmpty() && tick.value() != ends.back();
    }
    describeSelection(info);
    // Must be read after describeSelection(), which sets this attribute only for an object in a
    // container.
    const bool isContained = !info.attribute(u"listHeight").isEmpty();
    info.setDesigned({{"tickVisible", true},
                      {"minVisible", true},
                      {"maxVisible", true},
                      {"currentVisible", true},
                      {"upperInclusive", true}});
    // The length counts steps between ticks, so three selected ticks give 2. No ticks give 0.
    info.add(element("timeInfo", {{"class", "quorvane.uql.viewsheet.SingleTimeInfo"}})
                 .setDesigned({{"length", std::max(selected - 1, 0)},
                               {"rangeType", field.isNumber() ? 3 : 4},
                               {"rangeSize", 1},
                               {"maxSize", 0}})
                 .add(columnRefOf(field)));
    info.add(Choices{ticks}.toXml(looksOf(info.sheet, info.object)));
    if (isContained)
        info.dressAsCard();
    info.dress({.size = 12, .ink = colour::kQuiet});
}

void describeCalendar(Info& info)
{
    const Object& object = info.object;
    const QString column = object.field("column").sql;
    // An aggregate without groups returns one row even for an empty table, so there is a front
    // row, with nulls for its ends.
    const QVariantList ends =
        info.sheet.data
            .run(select(info.sheet, object, {{{}, u"MIN(%1)"_s.arg(column)}, {{}, u"MAX(%1)"_s.arg(column)}},
                        {}))
            .front();
    // Keeps the year and month of the last day, as in "2024-2", to open the calendar where the
    // data ends. Without data, that is the current month.
    const QString last =
        calendarDay(ends[1].isNull() ? QVariant(QDate::currentDate()) : ends[1]).section(u'-', 0, 1);
    describeSelection(info);
    info.setDesigned({{"type", 1},
                      {"mode", object.keptText("mode", 1)},
                      {"month", object.keptText("year", false)},
                      {"daySelection", true}});
    info.set({{"period", object.keptText("period", false)},
              {"currdate1", object.keptText("first", last)},
              {"currdate2", object.keptText("second", last)}});
    info.add(columnRefOf(object.field("column"))).addList("dates", "date", object.kept("dates"));
    // Both ends are null together, so one test is enough.
    if (!ends[0].isNull())
        info.add(element("range").addTexts({{"min", calendarDay(ends[0])}, {"max", calendarDay(ends[1])}}));
    info.dressAsCard();
    info.dress({.size = 13, .isBold = true, .align = Look::Centre | Look::Middle}, {Path::CalendarTitle});
    for (const Path::Type days : {Path::MonthCalendar, Path::YearCalendar})
        info.dress({.size = 13, .align = Look::Centre | Look::Middle}, {days});
}

void applySelection(const Sheet& sheet, Object& object, const Element& list, bool reverses)
{
    if (!object.isSelection())
        throw Fault{u"Nothing can be selected in %1."_s.arg(object.name)};
    // A calendar uses this call just to clear its days. New ones arrive through applyCalendar().
    if (object.is(Kind::Calendar)) {
        object.keep("dates", {});
        return;
    }
    Points points = pointsOf(list, object.fields("column"));
    // Includes selected values that are gone from the data, so they can stay selected.
    Points leaves = leavesOf(allChoices(sheet, object));
    if (object.is(Kind::Range)) {
        // Drops ticks that the object doesn't have, before the first and the last are taken as
        // ends.
        points.removeIf(std::not_fn(within(leaves)));
        // None and all both mean no filter and are stored as an empty range. Otherwise two ends
        // are stored, so the client has to send its ticks in order.
        const bool isAll = points.isEmpty() || points.size() == leaves.size();
        object.keep("range", isAll ? QStringList()
                                   : QStringList{points.front().back().value, points.back().back().value});
        return;
    }
    // The client doesn't know the values that a search or a later page hides. They stay selected until it
    // sends no list at all.
    if (!list.name.isEmpty() && !object.isOn("single")) {
        // Both tests read the old selection, so they must be made before it is replaced at the
        // end.
        const auto wasSelected = within(keptPoints(object, "selected"));
        const auto isShown = within(leavesOf(shownChoices(sheet, object).values));
        // If Oslo and Rome were selected and a search shows Oslo alone, Rome is added to whatever
        // the client sends. With a single selection this is skipped, as the new value replaces the
        // old one.
        std::ranges::copy_if(leaves, std::back_inserter(points),
                             [&](const Point& leaf) { return wasSelected(leaf) && !isShown(leaf); });
    }
    // Comes after the hidden values were added, so these are reversed as well. A selected node
    // covers its leaves, and the result consists of leaves.
    if (reverses) {
        leaves.removeIf(within(points));
        points = leaves;
    }
    keepPoints(object, "selected", points);
}

void applyCalendar(Object& calendar, const Element& info)
{
    QStringList dates = info.child(u"dates").texts();
    // Qt treats a null string as equal to an empty one, so this removes empty entries.
    dates.removeAll(QString());
    for (const QString& token : dates)
        daysOf(token);
    calendar.keep("dates", dates);
    // The object's own keys come first, then the client's attributes. The month that is shown is
    // kept under "year".
    const Pairs keys = {{u"mode"_s, u"modeValue"_s},
                        {u"year"_s, u"monthValue"_s},
                        {u"period"_s, u"period"_s},
                        {u"first"_s, u"currdate1"_s},
                        {u"second"_s, u"currdate2"_s}};
    for (const auto& [key, attribute] : keys) {
        // An attribute that wasn't sent leaves the earlier value in place, whereas the days are
        // replaced as a whole.
        if (!info.attribute(attribute).isEmpty())
            calendar.keepText(key, info.attribute(attribute));
    }
}

void sortNext(Object& object)
{
    const int order = orderOf(object);
    // Goes from 1 to 2 to 18 and back to 1, or between 1 and 2 without a measure. An unknown
    // number starts again at 1.
    object.keepText("order", int(order == Ascending                             ? Descending
                                 : order == Descending && object.has("measure") ? ByMeasure
                                                                                : Ascending));
}

QString summaryOf(const Object& object)
{
    const Field field = object.field("column");
    QStringList words;
    for (const Point& point : keptPoints(object, "selected"))
        words << object.fields("column").value(point.size() - 1).label(point.back().value);
    for (const auto& [first, last] : periodsOf(object)) {
        // A period of one day is written as a single date.
        words << first.toString(Qt::ISODate) +
                     (first == last ? QString() : u" – "_s + last.toString(Qt::ISODate));
    }
    // A range that isn't empty has two ends, as applySelection() stores them.
    if (const QStringList ends = object.kept("range"); !ends.isEmpty())
        words << field.fitted(ends[0]) + u" – "_s + field.fitted(ends[1]);
    return words.join(u", "_s);
}

}  // namespace sample
