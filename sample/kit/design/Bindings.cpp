/*
 * Translates what the client tells about the data of an object into a Binding, and writes a
 * Binding into the lines of the object. bindingIn picks the parts of the info that belong to the
 * object's kind, and throws a Fault for chart features that can't be kept. bind looks up the names
 * among the given sources, replaces the lines of each key by "name | SQL | format", and fills what
 * is still missing with placeholders from kNeeds. Both share the key names, so a key that
 * bindingIn fills must also be in kKeys, or bind drops it.
 */
#include "sample/kit/design/Bindings.h"

#include "sample/kit/events/Authoring.h"
#include "sample/kit/objects/Refs.h"
#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

using Uses = QList<Binding::Use>;

constexpr const char* kKeys[] = {"column", "row", "x", "colour", "measure", "value"};
const QString kNoRows = u"(SELECT NULL WHERE 0)"_s;

// What each kind of object needs, and the SQL that takes its place until it is bound: a group without a name,
// or a missing value.
const struct Need
{
    Kind kind;
    const char* key;
    // Has the form of a bound line, "name | SQL", with the name left empty. So "| NULL" is a
    // nameless column whose SQL is NULL.
    const char* line;
} kNeeds[] = {{Kind::Chart, "x", "| ''"},
              {Kind::Chart, "measure", "| NULL"},
              {Kind::Crosstab, "row", "| ''"},
              {Kind::Crosstab, "column", "| ''"},
              {Kind::Crosstab, "measure", "| NULL"},
              {Kind::List, "column", "| NULL"},
              {Kind::Tree, "column", "| NULL"},
              {Kind::Range, "column", "| NULL"},
              {Kind::Calendar, "column", "| NULL"},
              {Kind::Gauge, "value", "| NULL"},
              {Kind::Thermometer, "value", "| NULL"},
              {Kind::Cylinder, "value", "| NULL"},
              {Kind::Scale, "value", "| NULL"}};

// The text of a group element is its name and the texts of its children are its members: "East"
// with the children "NY" and "NJ" becomes {"East", "NY", "NJ"}.
Binding::Use useOf(const Element& ref)
{
    Binding::Use use{nameIn(ref), ref.child(u"alias").text};
    for (const Element& group : ref.child(u"namedgroups").children)
        use.groups << QStringList{group.text} + group.texts();
    return use;
}

Uses usesIn(const Element& refs)
{
    Uses uses;
    for (const Element& ref : refs.children) {
        if (ref.name == u"dataRef" || ref.name == u"VSAestheticRef")
            uses << useOf(ref);
    }
    return uses;
}

// An element without a name stands for a child that isn't there, and gives an empty list rather
// than one use with an empty name.
Uses only(const Element& ref)
{
    return ref.name.isEmpty() ? Uses() : Uses{useOf(ref)};
}

// Refuses a change that couldn't be stored.
void checkIsKept(const Element& part)
{
    // An attribute that is absent doesn't count as hidden; only the literal "false" does. The
    // search goes down through all children, and the first hidden part ends it with the Fault.
    const bool isHidden = part.attribute(u"axisLblVisible") == u"false" ||
                          (part.name.endsWith(u"Descriptor") && part.attribute(u"visible") == u"false");
    if (isHidden)
        throw Fault{u"Here the axes, titles and legends of a chart always show."_s};
    for (const Element& child : part.children)
        checkIsKept(child);
}

// Reads the binding of a chart. Here, one axis always takes the dimensions, and the other one the measure.
Binding chartIn(const Element& info)
{
    const Element& fields = info.child(u"VSChartInfo");
    const auto isMeasure = [](const Element& ref) {
        // Compares the end only, since the attribute holds a class name with its package in front.
        return ref.attribute(u"class").endsWith(u"AggregateRef");
    };
    const Element &across = fields.child(u"xrefs"), &up = fields.child(u"yrefs");
    // A chart without any fields passes, as any_of is false and all_of is true for empty lists.
    // Its uses are then empty, and bind treats it as unbound.
    if (std::ranges::any_of(across.children, isMeasure) || !std::ranges::all_of(up.children, isMeasure) ||
        up.children.size() > 1)
        throw Fault{u"Charts here have their dimensions on the x axis, and one measure on the y axis."_s};
    for (const QStringView role : {u"shape", u"size", u"text"}) {
        if (!fields.child(role).children.empty())
            throw Fault{u"Here a chart shows a field by its colour only."_s};
    }
    // If no colour is chosen, this element has no name or class. It passes the check below, and
    // only() turns it into an empty list.
    const Element& colour = fields.child(u"color").firstChild().child(u"dataRef");
    if (isMeasure(colour))
        throw Fault{
            u"Here a number belongs on the y axis of a chart, and its colours stand for a dimension."_s};
    return {info.child(u"sourceInfo").child(u"source").text,
            {{u"x"_s, usesIn(across)}, {u"measure"_s, usesIn(up)}, {u"colour"_s, only(colour)}}};
}

// What an author has chosen for a column goes on with it.
void renameColumn(Object& object, const QString& from, const QString& to)
{
    // Three places refer to a column by its name: the paths of formats, the third part of a "link"
    // line, and the first value of "sort". The second value of "sort" is carried over unchanged.
    for (auto& [path, format] : object.formats) {
        if (path.name == from)
            path.name = to;
    }
    for (auto& [key, line] : object.settings) {
        QStringList parts = partsOf(line);
        // value(2) gives an empty string for a link with fewer than three parts, where parts[2]
        // would be out of range.
        if (key != u"link" || parts.value(2) != from)
            continue;
        parts[2] = to;
        line = parts.join(u" | "_s);
    }
    if (object.keptText("sort") == from)
        object.keep("sort", {to, object.kept("sort").value(1)});
}

}  // namespace

// Each kind keeps its fields in another part of the info. The tests for single kinds come before
// isTable and isSelection, which take what is left. An object that reaches the end is read as an
// output, with either a label column or a summarised value.
Binding bindingIn(const Object& object, const Element& info)
{
    const QString source = info.child(u"sourceInfo").child(u"source").text;
    const Element& cells = info.child(u"VSCrosstabInfo");
    const Element& range = info.child(u"timeInfo");
    const Element& output = info.child(u"bindingInfo");
    for (const QStringView part : {u"VSChartInfo", u"chartDescriptor", u"VSCrosstabInfo"})
        checkIsKept(info.child(part));
    if (object.is(Kind::Chart))
        return chartIn(info);
    if (object.is(Kind::Crosstab))
        return {source,
                {{u"row"_s, usesIn(cells.child(u"rowheaders"))},
                 {u"column"_s, usesIn(cells.child(u"colheaders"))},
                 {u"measure"_s, usesIn(cells.child(u"aggregates"))}}};
    if (object.is(Kind::Freehand)) {
        const Element& fields = info.child(u"ainfo").firstChild();
        return {source,
                {{u"column"_s, usesIn(fields.child(u"groups"))},
                 {u"measure"_s, usesIn(fields.child(u"aggregates"))}}};
    }
    if (object.isTable())
        return {source, {{u"column"_s, usesIn(info.child(u"ColumnSelection"))}}};
    if (object.is(Kind::Tree))
        return {info.child(u"table").text, {{u"column"_s, usesIn(info.child(u"dataRefs"))}}};
    // The info of a range can hold one field in "dataRef", several in "dataRefs", or both; they
    // are joined in this order.
    if (object.is(Kind::Range))
        return {info.child(u"table").text,
                {{u"column"_s, only(range.child(u"dataRef")) + usesIn(range.child(u"dataRefs"))}}};
    if (object.isSelection())
        return {info.child(u"table").text, {{u"column"_s, only(info.child(u"dataRef"))}}};
    if (!output.child(u"labelColumn").name.isEmpty())
        return {output.child(u"table").text, {{u"column"_s, usesIn(output.child(u"labelColumn"))}}};
    // The empty Binding makes bind clear the object's source and fields.
    if (output.child(u"columnValue").text.isEmpty())
        return {};
    return {output.child(u"table").text,
            {{u"value"_s,
              {{summaryName(output.child(u"columnValue").text, output.child(u"aggregateValue").text)}}}}};
}

void bind(Object& object, const Binding& binding, const QList<Source>& sources)
{
    // The fields decide, not the source: a binding that names a table but uses no field counts as
    // unbound. Then `source` may be the end iterator, so each access to it below depends on
    // isBound.
    const bool isBound = std::ranges::any_of(binding.uses, [](const Uses& uses) { return !uses.isEmpty(); });
    // The table may have another name since.
    const bool isSame = isBound && binding.source == object.get("source");
    // If the object still says "Orders" while the table is now called "Sales", a search by name
    // would fail. Its line "from" still leads to the right source.
    const auto source = isSame ? std::ranges::find(sources, object.get("from"), &Source::table)
                               : std::ranges::find(sources, binding.source, &Source::name);
    if (isBound && source == sources.end())
        throw Fault{u"This viewsheet has no table \"%1\"."_s.arg(binding.source)};
    if (binding.uses.value(u"measure"_s).size() > 1 && !object.is(Kind::Freehand))
        throw Fault{u"%1 can show one measure only."_s.arg(object.name)};

    // After a column has been renamed, the client uses its new name.
    Fields known;
    for (const char* key : kKeys)
        known << (isSame ? object.fields(key) : Fields());
    // Groups are made anew, starting from the original column.
    known.removeIf([&](const Field& field) { return !groupsOf(object, field).isEmpty(); });
    known << (isBound ? source->fields : Fields());
    // Has to follow the removal above, which asks the object for the groups of its fields.
    object.keep("groups", {});
    // Column widths go by their places. An edit behind a renaming tells the new name again.
    const bool hasSameColumns =
        std::ranges::equal(object.fields("column"), binding.uses.value(u"column"_s),
                           [](const Field& field, const Binding::Use& use) {
                               return field.name == use.name || field.name == use.alias;
                           });
    // A key without uses is cleared too, so no field of the former binding stays behind.
    // hasSameColumns had to be worked out before, because this loop overwrites the "column" lines
    // that it compares.
    for (const char* key : kKeys) {
        object.set(key, {});
        const Uses uses = binding.uses.value(Word(key));
        for (const auto& [name, alias, groups] : uses) {
            Field field = fieldNamed(name, known);
            if (!alias.isEmpty())
                renameColumn(object, name, checkedName(alias));
            for (const QStringList& group : groups)
                groupValues(object, field, group);
            if (!groups.isEmpty())
                field.format.clear();
            // Appends, since a key can have one line for each use. A field "Amount" with the alias
            // "Total" is written as "Total | SQL | format", so the object goes on under the new
            // name.
            object.settings.emplace_back(
                Word(key),
                QStringList{alias.isEmpty() ? name : checkedName(alias), field.sql, field.format}.join(
                    u" | "_s));
        }
        // All levels start expanded.
        if (object.is(Kind::Chart, Kind::Crosstab))
            object.keep(Word(key) + u" depth"_s,
                        uses.size() > 1 ? QStringList(Word(uses.size() - 1)) : QStringList());
    }
    // Writes the current name of the source, which may differ from binding.source after the table
    // was renamed.
    object.set("source", isBound ? source->name : QString());
    object.set("from", isBound ? source->table : QString());
    if (object.is(Kind::Combo, Kind::Radios, Kind::Checks))
        object.set("choices", isBound ? u"SELECT DISTINCT %1 FROM %2 ORDER BY 1"_s.arg(
                                            object.field("column").sql, quoted(source->table))
                                      : QString());
    // A bound value replaces the text that an author has written.
    if (object.has("value"))
        object.set("text", {});
    // Goes through the whole table, as a kind can have several needs. A chart with a dimension but
    // no measure keeps its table and gets "| NULL" as its measure; an unbound one gets both
    // placeholders and reads from kNoRows.
    for (const Need& need : kNeeds) {
        if (!object.is(need.kind))
            continue;
        if (!object.has(need.key))
            object.set(need.key, need.line);
        object.set("from", object.get("from", kNoRows));
    }
    // These refer to the former fields and their values, so they are dropped on each call, even if
    // the binding is the same.
    for (const char* gone : {"selected", "range", "dates", "brush", "zoom", "excluded"})
        object.keep(gone, {});
    // The comparison covers number and order: going from A, B to B, A or to A, B, C drops the
    // widths, while giving A an alias keeps them.
    if (!hasSameColumns)
        object.keep("widths", {});
}

}  // namespace sample
