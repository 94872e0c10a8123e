/*
 * Turns what users have selected, zoomed, brushed or pointed at into SQL conditions, and builds
 * the queries that use them. A condition carries its text together with the values for its
 * question marks, and both must stay in the same order whenever conditions are joined. The state
 * of each object is read as points, ranges or periods, made into a condition, and combined with
 * those of other objects on the same table. The value and the scale of a meter are then read
 * through the same query builder.
 */
#include "sample/kit/sheet/Conditions.h"

#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// No conditions at all give an empty one, so nothing selected means no limit rather than no rows.
Condition anyOf(const QList<Condition>& conditions)
{
    QStringList parts;
    QVariantList values;
    for (const Condition& condition : conditions) {
        // An empty condition is met by every row, and so is any alternative that includes it; the
        // others no longer matter.
        if (condition.isEmpty())
            return {};
        parts << u'(' + condition.sql + u')';
        values << condition.values;
    }
    return {parts.join(u" OR "_s), values};
}

Condition between(const Field& field, const QVariant& first, const QVariant& last)
{
    return {u"(%1) BETWEEN ? AND ?"_s.arg(field.sql), {first, last}};
}

Condition rangeOf(const Object& slider)
{
    const QStringList ends = slider.kept("range");
    if (ends.isEmpty())
        return {};
    const Field field = slider.field("column");
    // Numbers are compared as numbers, because as texts "10" would come before "9". Both ends
    // belong to the range.
    return field.isNumber() ? between(field, ends[0].toDouble(), ends[1].toDouble())
                            : between(field, ends[0], ends[1]);
}

Condition datesOf(const Object& calendar)
{
    // ISO dates sort as texts in the order of time, so BETWEEN works on them. Without the cut,
    // "2024-03-15 08:30" would come after "2024-03-15", and the last day of a period would lose
    // its rows.
    Field day = calendar.field("column");
    // A time may follow.
    day.sql = u"substr(%1, 1, 10)"_s.arg(day.sql);
    QList<Condition> conditions;
    for (const auto& [first, last] : periodsOf(calendar))
        conditions << between(day, first.toString(Qt::ISODate), last.toString(Qt::ISODate));
    return anyOf(conditions);
}

Condition selectionOf(const Object& object)
{
    if (object.is(Kind::Range))
        return rangeOf(object);
    return object.is(Kind::Calendar) ? datesOf(object) : among(object, keptPoints(object, "selected"));
}

// Within an embedded sheet, objects are named without the name of that sheet.
bool followsPointer(const Sheet& sheet, const Object& object, const Object& source)
{
    // For a source "map.chart" the prefix is "map.", and for a name without a dot it is empty,
    // since lastIndexOf then returns -1.
    const QString prefix = source.name.left(source.name.lastIndexOf(u'.') + 1);
    return std::ranges::any_of(source.all("tip") + source.all("flyover"),
                               [&](const QString& name) { return sheet.isWithin(object, prefix + name); });
}

}  // namespace

Points keptPoints(const Object& object, const Word& key)
{
    Points points;
    for (const QStringList& texts : object.keptRows(key)) {
        Point& point = points.emplace_back();
        // Names and values alternate, and a last name without a value is ignored. An empty row
        // still becomes a point, one without fields, which limits nothing.
        for (qsizetype i = 0; i + 1 < texts.size(); i += 2)
            point << FieldValue{texts[i], texts[i + 1]};
    }
    return points;
}

void keepPoints(Object& object, const Word& key, const Points& points)
{
    QList<QStringList> rows;
    for (const Point& point : points) {
        QStringList& texts = rows.emplace_back();
        // The order of name and value must match what keptPoints reads.
        for (const auto& [field, value] : point)
            texts << field << value;
    }
    object.keepRows(key, rows);
}

// Starting from an empty condition, adding a and then b gives "(a) AND (b)". The brackets keep an
// OR within its part. The text already on the left isn't put in brackets, so a chain must begin
// with an empty condition, as all those here do.
Condition& Condition::operator&=(const Condition& other)
{
    if (!other.isEmpty()) {
        sql += (isEmpty() ? u"("_s : u" AND ("_s) + other.sql + u')';
        values << other.values;
    }
    return *this;
}

// Builds one list of rows for each set of columns, such as "(text(a), text(b)) IN (VALUES
// (?,?),(?,?))", and joins the lists with OR. The columns are compared as texts because the kept
// values are texts.
Condition among(const Object& object, const Points& points)
{
    const Fields fields =
        object.fields("column") + object.fields("row") + object.fields("x") + object.fields("colour");
    // Points with the same fields become a single list, however many there are.
    QMap<QStringList, Condition> lists;
    for (const Point& point : points) {
        QStringList columns;
        QVariantList values;
        for (const auto& [name, value] : point) {
            const qsizetype field = indexOf(fields, name);
            if (field < 0)
                throw Fault{u"%1 has no field \"%2\"."_s.arg(object.name, name)};
            columns << u"text(%1)"_s.arg(fields[field].sql);
            values << value;
        }
        // A point without fields stands for all data, so the whole result is no limit, whatever
        // the other points say.
        if (columns.isEmpty())
            return {};
        // For two values, ",?,?" loses its first comma and becomes ",(?,?)". The comma before each
        // bracket separates the points, and the very first one is removed when the list is
        // completed.
        lists[columns].sql += u",(%1)"_s.arg(u",?"_s.repeated(values.size()).mid(1));
        lists[columns].values << values;
    }
    // The pair is a copy, but it holds a reference to the condition in the map, so the new text is
    // stored there.
    for (auto [columns, list] : lists.asKeyValueRange())
        list.sql = u"(%1) IN (VALUES %2)"_s.arg(columns.join(u", "_s), list.sql.mid(1));
    return anyOf(lists.values());
}

Condition selectedAround(const Sheet& sheet, const Object& object)
{
    Condition condition;
    for (const Object& other : sheet.objects) {
        // An object's own selection is left out, or a list would shrink to the values that are
        // already chosen in it. Tables are the same when their "from" texts are equal.
        if (other.isSelection() && other.name != object.name && other.get("from") == object.get("from"))
            condition &= selectionOf(other);
    }
    return condition;
}

Condition brushedAround(const Sheet& sheet, const Object& object)
{
    Condition condition;
    for (const Object& other : sheet.objects) {
        // The object itself isn't left out here, so a chart would be limited by its own brush;
        // conditionOf therefore doesn't ask for this on behalf of charts.
        if (other.is(Kind::Chart) && other.get("from") == object.get("from"))
            condition &= among(other, keptPoints(other, "brush"));
    }
    return condition;
}

Condition conditionOf(const Sheet& sheet, const Object& object)
{
    Condition condition = selectedAround(sheet, object);
    condition &= {object.get("where")};
    condition &= among(object, keptPoints(object, "zoom"));
    // The check is needed: an empty condition is met by all rows, and there would be nothing to
    // put between the brackets of NOT.
    if (const Condition excluded = among(object, keptPoints(object, "excluded")); !excluded.isEmpty())
        condition &= {u"NOT (%1)"_s.arg(excluded.sql), excluded.values};
    if (!object.is(Kind::Chart) && !sheet.isHidden(object))
        condition &= brushedAround(sheet, object);
    for (const Object& source : sheet.objects) {
        // The points come from the source, so its fields translate them, not those of the object
        // that follows. A hidden object follows "tipped", a visible one "pointed".
        if (followsPointer(sheet, object, source))
            condition &= among(source, keptPoints(source, sheet.isHidden(object) ? "tipped" : "pointed"));
    }
    return condition;
}

Query select(const Sheet& sheet, const Object& object, const Fields& fields, const Condition& condition,
             qsizetype groups)
{
    // A missing value and an empty text are one group.
    Fields selected = fields;
    // The fields to group by must come first, and there can't be more groups than fields. As the
    // selected expression itself changes, an empty text also comes back as null.
    for (qsizetype group = 0; group < groups; ++group)
        selected[group].sql = u"nullif(%1, '')"_s.arg(selected[group].sql);
    QString sql = u"SELECT "_s + sqlOf(selected);
    if (object.has("from"))
        sql += u" FROM "_s + object.get("from");
    if (!condition.isEmpty())
        sql += u" WHERE "_s + condition.sql;
    // For two groups this gives " GROUP BY 1, 2". The numbers refer to the selected columns, so
    // the grouping uses the changed expressions.
    for (qsizetype group = 1; group <= groups; ++group)
        sql += (group == 1 ? u" GROUP BY "_s : u", "_s) + QString::number(group);
    return sheet.queryFor(object, sql, condition.values);
}

QVariant valueOf(const Sheet& sheet, const Object& object)
{
    return sheet.data.valueOf(select(sheet, object, {object.field("value")}, conditionOf(sheet, object)));
}

std::pair<double, double> scaleOf(const Sheet& sheet, const Object& meter)
{
    const QList<double> range = meter.numbers("range");
    // A single number sets the lower end, and the upper one is then 100.
    if (!range.isEmpty())
        return {range.value(0), range.value(1, 100)};
    // The empty condition leaves out even the object's own "where", so the scale stays the same
    // while selections change, as long as the present value lies within it.
    const double all = sheet.data.valueOf(select(sheet, meter, {meter.field("value")}, {})).toDouble();
    // That of some rows may lie beyond it, such as an average.
    const auto [least, most] = std::minmax({0.0, all, valueOf(sheet, meter).toDouble()});
    // As 0 is among the candidates, the largest is never negative. If it is 0, there is no
    // logarithm to take: the scale runs from the negative end to 0, or from 0 to 100 when all are
    // 0.
    if (!(most > 0))
        return {least, least < 0 ? 0 : 100};
    // The upper end is rounded up to 2, 5 or 10 times a power of ten: 37 gives 50, and 730 gives
    // 1000. A negative lower end stays as it is.
    const double power = std::pow(10, std::floor(std::log10(most)));
    return {least, power * (most <= 2 * power ? 2 : most <= 5 * power ? 5 : 10)};
}

std::pair<QDate, QDate> daysOf(const QString& token)
{
    const QStringList parts = token.mid(1).split(u'-');
    const int number = parts.value(2).toShort();
    // Absent parts count as 0, so "y2024" begins on 1 January. A year that can't be read also
    // becomes 0, which QDate doesn't accept, and the token ends at the exception below.
    const QDate month(parts.front().toShort(), parts.value(1).toShort() + 1, 1);
    if (month.isValid() && token.startsWith(u'y'))
        return {month, month.addYears(1).addDays(-1)};
    if (month.isValid() && token.startsWith(u'm'))
        return {month, month.addMonths(1).addDays(-1)};
    if (month.isValid() && token.startsWith(u'd'))
        return {month.addDays(number - 1), month.addDays(number - 1)};
    if (month.isValid() && token.startsWith(u'w')) {
        // QDate counts Sunday as 7, which the remainder turns into 0. For "w2024-2-3", 1 March
        // 2024 is a Friday, so 14 - 5 = 9 days lead to Sunday, 10 March. The first week may begin
        // in the month before.
        const QDate sunday = month.addDays(7 * (number - 1) - month.dayOfWeek() % 7);
        return {sunday, sunday.addDays(6)};
    }
    throw Fault{u"\"%1\" is no date of a calendar."_s.arg(token)};
}

QList<std::pair<QDate, QDate>> periodsOf(const Object& calendar)
{
    QList<std::pair<QDate, QDate>> periods;
    for (const QString& token : calendar.kept("dates"))
        periods << daysOf(token);
    // Two calendars select the ends of a range, unless they compare two periods.
    if (!periods.isEmpty() && calendar.keptText("mode") == u"2" && calendar.keptText("period") != u"true") {
        // The ends may have been chosen in either order. "m2024-4" and "m2024-1" together give 1
        // February to 31 May, with all the days between them.
        std::ranges::sort(periods);
        periods = {{periods.front().first, periods.back().second}};
    }
    return periods;
}

}  // namespace sample
