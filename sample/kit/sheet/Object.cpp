/*
 * Reads the file of a dashboard into a flat list of objects, which refer to each other by name
 * through "in", "on" and "note". On the way, read turns one section into several objects where
 * needed: a card with its title, the parts of a note, or a whole embedded dashboard. check then
 * ensures that owners stand before what belongs to them. Apart from the settings from the file, an
 * object has a state of named lists of texts, in which rows and groups of values are kept as well.
 */
#include "sample/kit/sheet/Object.h"

#include "sample/kit/store/Files.h"
#include "sample/kit/store/Repository.h"
#include "sample/kit/wire/Fault.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The dashboard itself has depth 0, so three more may be nested inside it.
constexpr int kDeepestSheet = 3;
// This character can't be part of any value, since XML doesn't allow it.
constexpr QChar kSeparator = u'\x1f';

// The kinds of objects, as they are written in the file of a dashboard.
const QHash<QString, Kind> kKinds = {
    {u"text"_s, Kind::Text},           {u"image"_s, Kind::Image},
    {u"gauge"_s, Kind::Gauge},         {u"thermometer"_s, Kind::Thermometer},
    {u"cylinder"_s, Kind::Cylinder},   {u"scale"_s, Kind::Scale},
    {u"rectangle"_s, Kind::Rectangle}, {u"oval"_s, Kind::Oval},
    {u"line"_s, Kind::Line},           {u"group"_s, Kind::Group},
    {u"tabs"_s, Kind::Tabs},           {u"filters"_s, Kind::Filters},
    {u"sheet"_s, Kind::Sheet},         {u"chart"_s, Kind::Chart},
    {u"table"_s, Kind::Table},         {u"form"_s, Kind::Form},
    {u"embedded"_s, Kind::Embedded},   {u"crosstab"_s, Kind::Crosstab},
    {u"freehand"_s, Kind::Freehand},   {u"list"_s, Kind::List},
    {u"tree"_s, Kind::Tree},           {u"range"_s, Kind::Range},
    {u"calendar"_s, Kind::Calendar},   {u"combo"_s, Kind::Combo},
    {u"radios"_s, Kind::Radios},       {u"checks"_s, Kind::Checks},
    {u"slider"_s, Kind::Slider},       {u"spinner"_s, Kind::Spinner},
    {u"input"_s, Kind::Input},         {u"variable"_s, Kind::Variable},
    {u"submit"_s, Kind::Submit},       {u"upload"_s, Kind::Upload},
    {u"note"_s, Kind::Note},
};

Object made(Kind kind, const QString& name, Words settings)
{
    return {kind, name, Pairs(settings.begin(), settings.end())};
}

// These get a card even without a caption, as long as they aren't hidden or inside another object.
bool hasTitleRow(const Object& object)
{
    return object.isTable() || (object.isSelection() && !object.is(Kind::Range)) ||
           object.is(Kind::Filters, Kind::Radios, Kind::Checks);
}

// The client draws up to the edge of an object. A card behind it provides a margin, and a title if the object
// has none. The card takes the place of the object.
void addOnCard(Objects& objects, Object object)
{
    Object card = made(Kind::Group, object.name + u"Card"_s, {{"look", "card"}});
    // Everything that decides where the object stands moves to the card. What the object gets as
    // "at" below is then relative to the card.
    for (const char* key : {"size", "phone", "at", "in", "hidden", "tab"}) {
        card.set(key, object.get(key));
        object.set(key, {});
    }
    // The card has to come before its members, or check would refuse them.
    objects.push_back(card);
    object.set("in", card.name);
    if (object.has("caption")) {
        const bool isControl = object.is(Kind::Combo, Kind::Input, Kind::Spinner, Kind::Upload);
        // The title ends at 7 + 24 = 31, so the content starts at 32 or lower. In a card of 300 by
        // 100 units, "12 34 -12 -12" leaves 276 by 54 for a control.
        object.set("at", isControl                 ? "12 34 -12 -12"
                         : object.is(Kind::Slider) ? "24 32 -24 -6"
                                                   : "10 32 -10 -6");
        objects.push_back(made(Kind::Text, object.name + u"Caption"_s,
                               {{"in", card.name},
                                {"at", "10 7 -10 24"},
                                {"look", "caption"},
                                {"text", object.get("caption")}}));
    } else {
        // The border is rounded at any scale, and must leave room for whole rows. The title of a calendar is
        // only as high as its text.
        object.set("at", object.is(Kind::Calendar) ? "10 9 -10 -6" : "10 0.7 -10 -0.7");
    }
    objects.push_back(object);
}

void addEmbedded(Objects& objects, const Object& sheet, Objects inside)
{
    objects.push_back(sheet);
    for (Object& object : inside) {
        // Names inside get the name of the sheet in front, such as "Sales.Total". A heading can't
        // contain a dot, so they never clash with names from the outer file. In deeper sheets,
        // each level adds its own.
        object.name.prepend(sheet.name + u'.');
        for (auto& [key, value] : object.settings) {
            // The values of these keys are names of objects, and have to change along with them.
            if (key == u"in" || key == u"on" || key == u"note" || key == u"saves")
                value.prepend(sheet.name + u'.');
        }
        // What stood at the top of the embedded dashboard now belongs to the sheet. Anything
        // attached to another object already has its owner.
        if (!object.has("in") && !object.has("on") && !object.has("note"))
            object.set("in", sheet.name);
        objects.push_back(object);
    }
}

void check(const Objects& objects)
{
    QStringList before;
    for (const Object& object : objects) {
        // This also finds clashes with names that were made up here: a captioned object Sales
        // takes SalesCard and SalesCaption, too.
        if (before.contains(object.name))
            throw Fault{u"Two objects are called %1."_s.arg(object.name)};
        // Since owners come first, no object can contain itself through others. Code that goes
        // from parent to child or back, such as the layout, relies on that to come to an end.
        for (const QString& owner : object.all("in") + object.all("on")) {
            if (!before.contains(owner))
                throw Fault{u"%1 needs %2, which does not stand before it."_s.arg(object.name, owner)};
        }
        before << object.name;
    }
}

Objects read(const Repository& repository, const QString& path, int depth)
{
    static const QRegularExpression heading(u"^([a-z]+) (\\w+)$"_s);
    if (repository.fileOf(path).isEmpty())
        throw Fault{u"There is no dashboard %1."_s.arg(path)};
    // This also stops a dashboard that embeds itself.
    if (depth > kDeepestSheet)
        throw Fault{u"The dashboard %1 is embedded too deeply."_s.arg(path)};
    const std::vector<Section> sections = readSections(repository.fileOf(path));
    Objects objects;
    for (const Section& section : sections) {
        if (!section.strays.isEmpty())
            throw Fault{u"This line is no \"key = value\": %1"_s.arg(section.strays.front())};
        // The first section describes the dashboard itself, so it makes no object, but stray lines
        // in it are refused all the same.
        if (&section == &sections.front())
            continue;
        const QRegularExpressionMatch match = heading.match(section.heading);
        if (!match.hasMatch())
            throw Fault{u"This heading is no [kind Name]: [%1]"_s.arg(section.heading)};
        const auto kind = kKinds.find(match.captured(1));
        if (kind == kKinds.end())
            throw Fault{
                u"%1 is of the kind \"%2\", which there isn't."_s.arg(match.captured(2), match.captured(1))};
        Object object{*kind, match.captured(2), section.pairs};
        // An object without its own "from" or "where" takes that of the dashboard. An embedded
        // dashboard is read with its own first section, so the outer one's lines don't reach its
        // objects.
        for (const Word key : {"from", "where"})
            object.set(key, object.get(key, valueOf(sections.front().pairs, key)));
        // Sheets and notes are dealt with first, so a caption on one of them makes no card.
        if (object.is(Kind::Sheet))
            addEmbedded(objects, object, read(repository, object.get("path"), depth + 1));
        else if (object.is(Kind::Note))
            addNote(objects, object);
        else if (object.has("caption") ||
                 (hasTitleRow(object) && !object.has("in") && !object.isOn("hidden")))
            addOnCard(objects, object);
        else
            objects.push_back(object);
    }
    // Embedded dashboards were already checked on their own, and are checked again here under
    // their longer names.
    check(objects);
    return objects;
}

}  // namespace

QString Object::get(const Word& key, const Word& otherwise) const
{
    // An empty value counts as a missing one.
    const QString value = valueOf(settings, key);
    return value.isEmpty() ? otherwise : value;
}

QStringList Object::all(const Word& wanted) const
{
    // Keeps the order of the file, which becomes the order of the columns where a key such as
    // "column" is repeated.
    QStringList values;
    for (const auto& [key, value] : settings) {
        if (key == wanted)
            values << value;
    }
    return values;
}

QList<double> Object::numbers(const Word& key) const
{
    QList<double> numbers;
    for (const QString& word : get(key).split(u' ', Qt::SkipEmptyParts)) {
        bool isNumber = false;
        numbers << word.toDouble(&isNumber);
        // The comparison is negated so that it also catches "nan", which can be read as a number
        // but is less than nothing. The limit lets callers turn the numbers into int without an
        // overflow. A missing line isn't an error, and gives an empty list.
        if (!isNumber || !(std::abs(numbers.back()) < 1e8))
            throw Fault{u"The line \"%1\" of %2 must hold numbers."_s.arg(QString(key), name)};
    }
    return numbers;
}

Fields Object::fields(const Word& key) const
{
    Fields fields;
    for (const QString& line : all(key)) {
        fields << Field::parse(line);
        // Looks at the fields so far, including this one. With a text, a sum of money and another
        // text, the first isn't centred, and the other two are.
        fields.back().isCentred = std::ranges::any_of(fields, &Field::isNumber);
    }
    return fields;
}

Field Object::field(const Word& key) const
{
    if (!has(key))
        throw Fault{u"%1 needs a line \"%2\"."_s.arg(name, QString(key))};
    return Field::parse(get(key));
}

void Object::set(const Word& key, const Word& value)
{
    // Removes all lines with the key, even if it was repeated, so one value remains at most. An
    // empty value just removes them.
    std::erase_if(settings, [&](const auto& setting) { return setting.first == key; });
    if (!value.isEmpty())
        settings.emplace_back(key, value);
}

Format Object::formatOf(const Path& path) const
{
    const auto found = std::ranges::find(formats, path, &std::pair<Path, Format>::first);
    return found == formats.end() ? Format() : found->second;
}

void Object::setFormat(const Path& path, const Format& format)
{
    if (format == formatOf(path))
        return;
    // Keeps at most one format for each path, so that formatOf can take the first it finds.
    formats.removeIf([&](const auto& old) { return old.first == path; });
    formats.emplace_back(path, format);
}

Look Object::formatted(Look look, const Path& path) const
{
    look.chosen = formatOf(path);
    // Borders that only exist because of an author have to be visible on the grid.
    if (look.lines == Look::None)
        look.lineColour = colour::kEdge;
    // A part also takes on the format of the whole object, except for the lines.
    if (path.type != Path::Whole)
        look.inherited.take(formatOf({Path::Whole}), ~Format::Lines);
    return look;
}

void addNote(Objects& objects, const Object& note)
{
    objects.push_back(note);
    // The line and the box find their note through "note". addEmbedded renames that value as well,
    // so the three stay together in an embedded dashboard.
    objects.push_back(made(Kind::NoteLine, note.name + u"Line"_s, {{"note", note.name}}));
    objects.push_back(made(Kind::NoteBox, note.name + u"Box"_s, {{"note", note.name}}));
}

void Object::keep(const Word& key, const QStringList& values)
{
    // An empty list isn't stored, so that readers with a default fall back to it. Without a kept
    // "sort", listingOf uses the line of the file again.
    if (values.isEmpty())
        state.remove(key);
    else
        state[key] = values;
}

QList<QStringList> Object::keptRows(const Word& key) const
{
    QList<QStringList> rows;
    for (const QString& text : kept(key))
        rows << (text.isEmpty() ? QStringList() : text.split(kSeparator));
    return rows;
}

void Object::keepRows(const Word& key, const QList<QStringList>& rows)
{
    QStringList texts;
    for (const QStringList& row : rows)
        texts << row.join(kSeparator);
    keep(key, texts);
}

void renameIn(State& state, const QString& from, const QString& to)
{
    // Texts are compared as a whole, so renaming Sales leaves Sales2 alone. A row under "lines" is
    // stored as one text, and matches if it consists of "on" and the old name.
    for (const auto& [key, prefix] :
         Pairs{{u"tab"_s, {}}, {u"order"_s, {}}, {u"lines"_s, u"on"_s + kSeparator}}) {
        if (const auto texts = state.find(key); texts != state.end())
            std::ranges::replace(*texts, prefix + from, prefix + to);
    }
}

int Object::newId()
{
    // Counts from 1 each time the program starts, so the numbers mean nothing after that.
    static int last = 0;
    return ++last;
}

// Wraps the field's SQL so that all values of a group turn into the group's name, and are then
// grouped as one. The first element of the variable's array is the name, the others are the
// values: with "Rest", "A", "B", both A and B become "Rest", while C stays. Another call wraps the
// changed SQL again, so a later group can contain the name of an earlier one.
void groupValues(Object& object, Field& field, const QStringList& group)
{
    // A client may name a number as its cell shows it: 12.0.
    const QHash<QString, QString> shown = {{u"integer"_s, u"printf('%.0f', %1)"_s},
                                           {u"decimal"_s, u"decimal(%1)"_s},
                                           {u"money"_s, u"'€' || printf('%.0f', %1)"_s},
                                           {u"percent"_s, u"tenths(100 * %1) || '%'"_s}};
    // What the cell shows, but without commas, which are taken out of the client's value as well:
    // "€1,234" matches 1234.4 as "€1234". For other formats it is NULL, which equals nothing, so
    // only the plain comparisons count.
    const QString label = shown.value(field.format, u"NULL"_s).replace(u"%1"_s, field.sql);
    // The name follows from the group's content. The seed is fixed, since Qt's own differs from
    // run to run.
    const QString variable = u"Group_%1"_s.arg(qHash(group.join(kSeparator), 0), 16, 16, QChar(u'0'));
    object.keepRows("groups", object.keptRows("groups") << QStringList{variable} + group);
    // For a missing value, a client has a special word, or the dash that its cell shows.
    field.sql =
        u"CASE WHEN EXISTS (SELECT 1 FROM json_each(@%2) WHERE key > 0 AND "
        "(value = text(%1) OR (text(%1) = '' AND value IN ('__blank__', '–')) OR "
        "(typeof(%1) IN ('integer', 'real') AND replace(value, ',', '') = %3))) "
        "THEN json_extract(@%2, '$[0]') ELSE %1 END"_s.arg(field.sql, variable, label);
}

QList<QStringList> groupsOf(const Object& object, const Field& field)
{
    QList<QStringList> groups;
    for (const QStringList& row : object.keptRows("groups")) {
        // The SQL itself tells which groups belong to the field, as groupValues has put their
        // variables there. All names have the same length, so none is the beginning of another.
        // The variable is left out of the result.
        if (field.sql.contains(u'@' + row.front()))
            groups << row.mid(1);
    }
    return groups;
}

Objects readObjects(const Repository& repository, const QString& path)
{
    // The first mistake in a file throws a Fault, so there is never a list with only some of the
    // objects.
    return read(repository, path, 0);
}

}  // namespace sample
