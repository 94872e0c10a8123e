/*
 * Turns the fields of a crosstab into a grid of cells and keeps what users choose about its order
 * and depth. The constructor runs the queries: it fills one map of values by point, draws the
 * points of rows and columns from it and sorts them; columns(), cells() and binding() then work
 * from that state. A point holds one value per level, and the empty point, last on each side,
 * stands for the total. New orders and depths are stored in the object, so a Crosstab that already
 * exists doesn't show them.
 */
#include "sample/kit/objects/Crosstab.h"

#include "sample/kit/objects/Tables.h"
#include "sample/kit/sheet/Source.h"
#include "sample/kit/wire/Event.h"
#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// Totals count too: 999 rows and 99 columns make exactly 100,000 and pass, while 1,000 and 100
// make 1,001 times 101 and are refused.
constexpr qsizetype kMostCells = 100'000;
// These are flags that add up: 18 sorts by value, descending.
enum Order { Ascending = 1, Descending = 2, ByValue = 16 };

int orderOf(const Object& crosstab, const QString& level)
{
    return crosstab.keptText(u"order "_s + level, int(Ascending)).toInt();
}

}  // namespace

Crosstab::Crosstab(const Sheet& sheet, const Object& object)
    : sheet_(sheet),
      object_(object),
      measure_(object.field("measure")),
      rows_{"row", levelsOf(object, "row")},
      columns_{"column", levelsOf(object, "column")}
{
    // Totals are queried separately, since not every measure can be summed up.
    readValues({});
    // Outer levels are read as well as the innermost one, because sorting by value compares the
    // totals of whole groups. For a year and a month, that is first each year, then each month
    // within its year.
    for (Side* side : {&rows_, &columns_}) {
        for (qsizetype depth = 1; depth <= side->levels.size(); ++depth)
            readValues(side->levels.mid(0, depth));
        collect(*side);
    }
    // This has to come before the query that crosses rows with columns. After a refusal each side
    // has only its empty point, so the grand total is all that cells() shows beside the message.
    if (rows_.points.size() * columns_.points.size() > kMostCells) {
        refusal_ = u"%1 rows and %2 columns are too many to show. Filter them, or use other fields."_s
                       .arg(rows_.points.size() - 1)
                       .arg(columns_.points.size() - 1);
        rows_.points = columns_.points = {Point()};
    } else {
        sort(rows_);
        sort(columns_);
        readValues(rows_.levels + columns_.levels);
    }
}

void Crosstab::readValues(const Fields& groups)
{
    for (const QVariantList& row : sheet_.data.run(
             select(sheet_, object_, groups + Fields{measure_}, conditionOf(sheet_, object_), groups.size())))
        values_[pointOf(groups, row, groups.size())] = row.back();
}

void Crosstab::collect(Side& side) const
{
    side.points << Point();
    // The author hasn't added any levels yet.
    if (side.levels.front().name.isEmpty())
        return;
    // The map also holds points of outer levels, which the length rules out, and for the columns
    // those of the rows, which the field rules out. Inserting before the last point keeps the
    // total at the end.
    for (const Point& point : values_.keys()) {
        if (point.size() == side.levels.size() && point.back().field == side.levels.back().name)
            side.points.insert(side.points.size() - 1, point);
    }
}

void Crosstab::sort(Side& side) const
{
    QList<int> orders;
    for (const Field& level : side.levels)
        orders << orderOf(object_, level.name);
    std::ranges::sort(side.points.begin(), side.points.end() - 1, [&](const Point& a, const Point& b) {
        // Comparing at the first level that differs keeps the points of a group together, as
        // headerOf needs. Equal points have to return early, since there is no order at that
        // index.
        const qsizetype level = std::ranges::mismatch(a, b).in1 - a.begin();
        if (level == side.levels.size())
            return false;
        const int order = orders[level];
        // Empty values come before numbers and other text after them, so ascending gives "", "9",
        // "10", "x". The text itself comes last in the key, so that "1" and "1.0" still have a
        // fixed order.
        const auto keyOf = [&](const Point& point) {
            const QString& value = point[level].value;
            bool isNumber = false;
            const double number = value.toDouble(&isNumber);
            return std::tuple(order & ByValue ? values_[point.first(level + 1)].toDouble() : 0,
                              isNumber && std::isfinite(number) ? number
                              : value.isEmpty()                 ? -HUGE_VAL
                                                                : HUGE_VAL,
                              value);
        };
        return order & Descending ? keyOf(b) < keyOf(a) : keyOf(a) < keyOf(b);
    });
}

QString Crosstab::totalOf(const Side& side) const
{
    if (&side == &rows_ && !refusal_.isEmpty())
        return refusal_;
    return &side == &columns_ && side.levels.front().name.isEmpty() ? measure_.name : u"Total"_s;
}

Fields Crosstab::columns() const
{
    Fields columns = rows_.levels;
    for (const Point& point : columns_.points) {
        columns << measure_;
        columns.back().name = point.isEmpty() ? totalOf(columns_) : point.back().value;
    }
    return columns;
}

Cell Crosstab::headerOf(const Side& side, qsizetype place, qsizetype level) const
{
    const bool isOnTop = &side == &columns_;
    const Field& field = side.levels[level];
    // For the total this stays empty at each level, so its label stands at level 0 and the other
    // cells are blank.
    const Point point = side.points[place].mid(0, level + 1);
    if (point.isEmpty())
        return {level == 0 ? totalOf(side) : QString(),
                isOnTop ? headerLookOf(measure_) : totalLookOf(field),
                {Path::Total, field.name}};

    Cell cell{field.label(point.back().value),
              isOnTop ? headerLookOf(measure_) : cellLookOf(field),
              {Path::GroupHeader, field.name, int(level)},
              point};
    // The points of a group stand together.
    const auto end =
        std::partition_point(side.points.begin() + place, side.points.end(),
                             [&](const Point& other) { return other.mid(0, point.size()) == point; });
    // The span runs from this place to the end of the group: for the points A1, A2, A3, B1 the
    // outer cells get 3, 2, 1 and 1. The binary search works only on sorted points.
    const int span = int(end - side.points.begin() - place);
    cell.span = isOnTop ? QSize(span, 1) : QSize(1, span);
    if (isOnTop && level + 1 < side.levels.size())
        cell.look.align = Look::Centre | Look::Middle;
    cell.drill = drillOf(object_, side.key, level);
    return cell;
}

Cells Crosstab::cells() const
{
    Cells cells;
    for (qsizetype level = 0; level < columns_.levels.size(); ++level) {
        std::vector<Cell>& line = cells.emplace_back();
        for (const Field& field : rows_.levels)
            line.push_back({level + 1 == columns_.levels.size() ? field.name : QString(),
                            headerLookOf(field),
                            {Path::Header, field.name}});
        for (qsizetype place = 0; place < columns_.points.size(); ++place)
            line.push_back(headerOf(columns_, place, level));
    }
    for (qsizetype place = 0; place < rows_.points.size(); ++place) {
        std::vector<Cell>& line = cells.emplace_back();
        for (qsizetype level = 0; level < rows_.levels.size(); ++level)
            line.push_back(headerOf(rows_, place, level));
        for (const Point& column : columns_.points) {
            const bool isTotal = column.isEmpty() || rows_.points[place].isEmpty();
            // Rows come before columns, just as in the last query of the constructor, or nothing
            // would be found. An empty point adds nothing, so the total of a row is found under
            // the row's point alone.
            const Point point = rows_.points[place] + column;
            line.push_back({measure_.show(values_.value(point)),
                            isTotal ? totalLookOf(measure_) : cellLookOf(measure_),
                            {isTotal ? Path::Total : Path::Summary, measure_.name},
                            point});
            if (const QVariant value = values_.value(point); measure_.isNumber() && !value.isNull())
                line.back().number = value.toDouble();
        }
    }
    // The last line is now that of the total, and totalOf has put the message into its first cell,
    // which needs more room than a label.
    if (!refusal_.isEmpty()) {
        Cell& told = cells.back().front();
        told.look.wraps = true;
        told.lines = 2;
    }
    return cells;
}

Element Crosstab::binding() const
{
    Element binding = element("VSCrosstabInfo", {{"class", "quorvane.uql.viewsheet.VSCrosstabInfo"}});
    const Fields columns = fieldsOf(sheet_.data, object_.get("from"));
    // The source knows the column without the formula, so the name is split first. A column that
    // isn't found counts as a double.
    const qsizetype column = indexOf(columns, columnAndFormula(measure_.name).first);
    const QString dataType = column < 0 ? u"double"_s : columns[column].dataType();
    for (const QString& prefix : {QString(), u"runtime_"_s}) {
        binding.add(element(prefix + u"aggregates"_s).add(measureRefOf(measure_, dataType)));
        for (const Side* side : {&rows_, &columns_}) {
            Element refs = element(prefix + (side == &rows_ ? u"rowheaders"_s : u"colheaders"_s));
            for (const Field& level : side->levels) {
                refs.add(
                    dimensionRefOf(object_, level)
                        .set({{"order", orderOf(object_, level.name)}})
                        .addTexts({{"sortByColValue", measure_.name}, {"sortByColRValue", measure_.name}}));
            }
            binding.add(refs);
        }
    }
    return binding;
}

// Only orders that differ from the kept ones are stored, so the result tells whether the crosstab
// has to change. A level without a kept order counts as ascending.
bool applyCrosstabOrder(Object& crosstab, const Element& binding)
{
    bool isChanged = false;
    for (const QStringView side : {u"rowheaders", u"colheaders"}) {
        for (const Element& ref : binding.child(side).children) {
            const QString level = ref.child(u"groupValue").text;
            const int order = wholeNumber(ref.attribute(u"order"), Ascending);
            if (order == orderOf(crosstab, level))
                continue;
            crosstab.keepText(u"order "_s + level, order);
            isChanged = true;
        }
    }
    return isChanged;
}

// With two of three levels open, the first gets "-" and the second "+". With all three open each
// gets "-", and a single level with nothing below it gets neither.
QString drillOf(const Object& object, const Word& key, qsizetype level)
{
    const qsizetype open = levelsOf(object, key).size();
    if (level + 1 == open && open < object.all(key).size())
        return u"+"_s;
    return open > 1 ? u"-"_s : QString();
}

void drill(Object& object, const QString& field, bool isDown)
{
    // A field that is used in several places is drilled only in the first of these.
    for (const Word key : {"x", "row", "column"}) {
        const qsizetype level = indexOf(object.fields(key), field);
        if (level < 0)
            continue;
        // Closing the innermost level hides that level itself.
        const qsizetype depth = isDown ? level + 1 : std::min(level, levelsOf(object, key).size() - 2);
        // The depth is the number of open levels after the first. With three open, closing the
        // innermost gives min(2, 1) = 1, which leaves two. Nothing is kept for 0 or less.
        object.keep(key + u" depth"_s, depth > 0 ? QStringList(Word(depth)) : QStringList());
        object.keep("widths", {});
        return;
    }
    throw Fault{u"%1 can't be drilled by \"%2\"."_s.arg(object.name, field)};
}

}  // namespace sample
