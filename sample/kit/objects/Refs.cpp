/*
 * Translates between the names of fields, such as "Sum(Price)", the elements that the client uses
 * for them, and SQL. The name is the common form: columnAndFormula takes it apart, the functions
 * ending in RefOf write it into elements, nameIn reads it back, and fieldNamed turns it into a
 * field that can be queried. All of them rely on the table kFunctions, directly or through each
 * other, so its keys and names must stay in step with the client and with stored names.
 */
#include "sample/kit/objects/Refs.h"

#include "sample/kit/wire/Fault.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The functions that can be applied to a column. The client has a word for each summary, and a number for
// each part of a date. A column of numbers may have got a text since, such as "n/a" or "1,234". Then it has
// no sum.
const struct Function
{
    // The key is what the client sends and the name is what stands before the bracket. They agree
    // for summaries but not for dates, where "5" belongs to "Year".
    const char* key;
    const char* name;
    // "%1" stands for the SQL of the column and may occur more than once. The quarter relies on
    // division of whole numbers: for May, (5 + 2) / 3 gives 2.
    const char* sql;
    // The format of the result; empty when that of the column stays.
    const char* format;
} kFunctions[] = {
    {"Sum", "Sum", "CASE WHEN TOTAL(typeof(%1) = 'text') = 0 THEN SUM(%1) END", ""},
    {"Average", "Average", "CASE WHEN TOTAL(typeof(%1) = 'text') = 0 THEN AVG(%1) END", "decimal"},
    {"Count", "Count", "COUNT(%1)", "integer"},
    {"DistinctCount", "DistinctCount", "COUNT(DISTINCT %1)", "integer"},
    {"Max", "Max", "MAX(%1)", ""},
    {"Min", "Min", "MIN(%1)", ""},
    {"5", "Year", "substr(%1, 1, 4)", "text"},
    {"4", "Quarter", "substr(%1, 1, 4) || ' Q' || ((substr(%1, 6, 2) + 2) / 3)", "text"},
    {"3", "Month", "substr(%1, 1, 7)", "month"},
    {"1", "Day", "substr(%1, 1, 10)", "date"}};
// The level that nameIn assumes for a date without one.
constexpr QStringView kYear = u"5";
// Keys that fieldNamed refuses for a column that isn't numeric.
const QStringList kOfNumbers = {u"Sum"_s, u"Average"_s};

// Searches by key unless another member is given; columnAndFormula searches by name. The
// comparison is exact, and null means that there is no such function.
const Function* functionOf(const QString& key, const char* Function::*member = &Function::key)
{
    const auto found =
        std::ranges::find_if(kFunctions, [&](const Function& each) { return key == Word(each.*member); });
    return found == std::end(kFunctions) ? nullptr : found;
}

QString made(const Function& function, const QString& column)
{
    return u"%1(%2)"_s.arg(Word(function.name), column);
}

Element refOf(const Field& field, Words attributes)
{
    return field.name.isEmpty() ? Element() : element("dataRef", attributes);
}

// Only the end of the class counts, so "Aggregate" matches a class ending in "VSAggregateRef".
bool isRef(const Element& ref, const char* kind)
{
    return ref.attribute(u"class").endsWith(Word(kind) + u"Ref"_s);
}

}  // namespace

// Gives the column and the key: "Year(Ordered)" becomes "Ordered" and "5". A name is split only if
// the word before the bracket is a known function, so a column called "Price (net)" stays whole,
// with an empty key.
std::pair<QString, QString> columnAndFormula(const QString& name)
{
    static const QRegularExpression call(u"^(\\w+)\\((.+)\\)$"_s);
    const QRegularExpressionMatch match = call.match(name);
    const Function* function = functionOf(match.captured(1), &Function::name);
    if (!function)
        return {name, {}};
    return {match.captured(2), Word(function->key)};
}

// The outer element carries the type of the data and the inner one the name, which is where nameIn
// ends up when it follows "dataRef".
Element columnRefOf(const Field& field)
{
    return refOf(field, {{"class", "quorvane.uql.asset.ColumnRef"}, {"dataType", field.dataType()}})
        .add(
            element("dataRef",
                    {{"class", "quorvane.uql.erm.AttributeRef"}, {"attribute", field.name}, {"refType", 0}}));
}

Element dimensionRefOf(const Object& object, const Field& field)
{
    const auto [column, level] = columnAndFormula(field.name);
    Element ref =
        refOf(field, {{"class", "quorvane.uql.viewsheet.VSDimensionRef"}, {"order", 1}, {"refType", 0}});
    ref.addTexts({{"groupValue", column},
                  {"groupRValue", column},
                  {"fullName", field.name},
                  {"view", field.name},
                  {"dtype", level.isEmpty() ? "string" : "date"}});
    // 2 is the client's number for groups that are lists of values.
    Element groups = element("namedgroups", {{"type", 2}});
    // The first entry of a group is its name and the rest are its values: "North", "Oslo",
    // "Bergen" makes a group North of two values.
    for (const QStringList& group : groupsOf(object, field)) {
        Element named = textElement("namedGroup", group.front());
        for (const QString& value : group.mid(1))
            named.add(textElement("value", value));
        groups.add(named);
    }
    if (!groups.children.empty())
        ref.add(groups);
    return level.isEmpty() ? ref : ref.addTexts({{"dlevelValue", level}, {"dlevelRValue", level}});
}

// "Sum(Price)" is sent as the column "Price" with the formula "Sum". A plain column gets the
// formula "None", which summaryName reads back as no formula.
Element measureRefOf(const Field& field, const Word& dataType)
{
    const auto [column, formula] = columnAndFormula(field.name);
    return refOf(field, {{"class", "quorvane.uql.viewsheet.VSAggregateRef"}, {"refType", 0}})
        .addTexts({{"refValue", column},
                   {"refRValue", column},
                   {"fullName", field.name},
                   {"view", field.name},
                   {"formulaValue", formula.isEmpty() ? u"None"_s : formula},
                   {"dtype", dataType},
                   {"aggregateDtype", "double"}});
}

QString nameIn(const Element& ref)
{
    // The column of a measure stands in "refValue" or, when that is empty, in the nested ref. The
    // formula then comes from another element as well.
    if (const QString column = ref.child(u"refValue").text; isRef(ref, "Aggregate"))
        return column.isEmpty() ? summaryName(nameIn(ref.child(u"dataRef")), ref.child(u"formula").text)
                                : summaryName(column, ref.child(u"formulaValue").text);
    if (isRef(ref, "Dimension") || isRef(ref, "Geo")) {
        const QString column = ref.child(u"groupValue").text, type = ref.child(u"dtype").text;
        if (type != u"date" && type != u"timeInstant")
            return column;
        // Level "0" leaves the date ungrouped, so the name is that of the column. An empty level
        // means years, and a level that isn't in the table throws.
        const QString level = ref.child(u"dlevelValue").text;
        if (level == u"0")
            return column;
        const Function* function = functionOf(level.isEmpty() ? kYear.toString() : level);
        if (!function)
            throw Fault{u"Dates are grouped by years, quarters, months and days only."_s};
        return made(*function, column);
    }
    // Goes inwards until a ref has no "dataRef", and takes the attribute there.
    const Element& inner = ref.child(u"dataRef");
    return inner.name.isEmpty() ? ref.attribute(u"attribute") : nameIn(inner);
}

QString summaryName(const QString& column, const QString& formula)
{
    // "none" is accepted in any case, but the other formulas must be spelled as in the table:
    // "sum" throws.
    if (formula.isEmpty() || formula.compare(u"none", Qt::CaseInsensitive) == 0)
        return column;
    const Function* function = functionOf(formula);
    if (!function)
        throw Fault{u"There is no formula \"%1\" here."_s.arg(formula)};
    return made(*function, column);
}

Field fieldNamed(const QString& name, const Fields& columns)
{
    // Existing columns come first, so a column that is itself named "Sum(Price)" is used as it is
    // and not computed.
    if (const qsizetype known = indexOf(columns, name); known >= 0)
        return columns[known];
    const auto [column, key] = columnAndFormula(name);
    const qsizetype origin = indexOf(columns, column);
    const Function* function = functionOf(key);
    // Both are needed: a known column inside the brackets and a function around it. A plain
    // unknown name fails here too, since it has no key.
    if (origin < 0 || !function)
        throw Fault{u"There is no column \"%1\"."_s.arg(column)};
    const Field& field = columns[origin];
    if (kOfNumbers.contains(key) && !field.isNumber())
        throw Fault{u"%1 doesn't hold numbers. Use Count, DistinctCount, Max or Min."_s.arg(column)};
    // The field keeps the full name, so it can be found by it later. "Count(City)" gets the format
    // "integer", while "Max(Price)" keeps the format of Price.
    return {name, Word(function->sql).replace(u"%1"_s, field.sql),
            *function->format ? Word(function->format) : field.format};
}

}  // namespace sample
