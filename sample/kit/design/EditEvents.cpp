#include "sample/kit/design/Drafts.h"
#include "sample/kit/events/Authoring.h"
#include "sample/kit/objects/Tables.h"
#include "sample/kit/store/Assets.h"
#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// Of the toolbox, by the numbers that end their paths. Sizes are in cells.
const struct Tool
{
    const char* number;
    const char* kind;
    const char* name;
    QSize cells;
} kTools[] = {{"111", "text", "Text", {2, 1}}, {"101", "table", "Table", {4, 6}}};

// The client shows many an edit ahead of the answer, so what an event names is always sent back.
QStringList namedIn(const Event& event)
{
    QStringList names = {event.object("info").child(u"absoluteName").text};
    for (const char* key : {"name", "names", "tname", "moved"})
        names << event.text(key).split(u'/');
    return names;
}

// A group is as large as its members, and goes when fewer than two are left.
void fitGroups(Sheet& sheet)
{
    for (qsizetype i = std::ssize(sheet.objects) - 1; i >= 0; --i) {
        Object& group = sheet.objects[i];
        if (!group.is("group"))
            continue;
        const std::vector<const Object*> members = sheet.childrenOf(group);
        QRect all;
        for (const Object* member : members)
            all |= placeOf(*member);
        setPlace(group, all);
        if (members.size() == 1)
            sheet.object(members.front()->name).set("in", group.get("in"));
        if (members.size() < 2)
            sheet.objects.erase(sheet.objects.begin() + i);
    }
}

// An edit that is refused leaves nothing behind.
template <void (*edit)(const Exchange&, Sheet&)>
void editing(const Exchange& x)
{
    Sheet& sheet = x.sheet();
    try {
        edit(x, sheet);
    } catch (const Fault&) {
        sheet.step(0);
        showDraft(x, namedIn(x.event));
        throw;
    }
    fitGroups(sheet);
    const qsizetype before = sheet.point;
    sheet.remember();
    if (sheet.point > before && draftOf(x).savedPoint > before)
        draftOf(x).savedPoint = -1;
    showDraft(x, namedIn(x.event));
    x.answer.add(message(Level::Ok));
    // Previews are out of date.
    x.answer.setText("autorefresh.value", true);
}

QPoint pixelsOf(int columns, int rows)
{
    constexpr int kMost = 1000;
    return {std::clamp(columns, -kMost, kMost) * kColumnWidth, std::clamp(rows, -kMost, kMost) * kRowHeight};
}

QRect cellsAt(QPoint corner, int columns, int rows)
{
    const QPoint size = pixelsOf(columns, rows);
    return {corner, QSize(size.x(), size.y())};
}

QPoint cornerOf(const Event& event)
{
    return pixelsOf(event.number("x"), event.number("y"));
}

QString numberedName(const Sheet& sheet, const Word& stem)
{
    for (int number = 1;; ++number) {
        if (const QString name = stem + QString::number(number);
            std::ranges::count(sheet.objects, name, &Object::name) == 0)
            return name;
    }
}

Object& add(Sheet& sheet, const Tool& tool, QPoint corner)
{
    Object object{Word(tool.kind), numberedName(sheet, tool.name)};
    setPlace(object, cellsAt(corner, tool.cells.width(), tool.cells.height()));
    object.set("text", object.is("text") ? tool.name : "");
    return sheet.objects.emplace_back(object);
}

// Members go along, and grow with their group.
void place(Sheet& sheet, Object& object, const QRect& to)
{
    const QRect from = placeOf(object);
    setPlace(object, to);
    const QRect at = placeOf(object);
    const auto across = [&](int length) { return length * at.width() / from.width(); };
    const auto down = [&](int length) { return length * at.height() / from.height(); };
    for (const Object* member : sheet.childrenOf(object)) {
        const QRect old = placeOf(*member).translated(-from.topLeft());
        place(sheet, sheet.object(member->name),
              {at.x() + across(old.x()), at.y() + down(old.y()), across(old.width()), down(old.height())});
    }
}

// ---- Columns.

struct Wanted
{
    QString attribute;
    QString alias = {};
};

// A table grows so that its columns have room.
void bind(const Exchange& x, Object& table, const QString& sourceName, const QList<Wanted>& wanted)
{
    const QList<Source>& sources = draftOf(x).design.sources;
    const auto source = std::ranges::find(sources, sourceName, &Source::name);
    if (source == sources.end() && !wanted.isEmpty())
        throw Fault{u"This viewsheet has no table \"%1\"."_s.arg(sourceName)};

    // The client knows a column that was renamed by its new name.
    const Fields before = table.get("source") == sourceName ? table.fields("column") : Fields();
    const Fields known = wanted.isEmpty() ? Fields() : before + source->fields;
    const QStringList lines = table.all("column");
    table.set("column", {});
    int width = 0;
    for (const auto& [attribute, alias] : wanted) {
        if (indexOf(known, attribute) < 0)
            throw Fault{u"%1 has no column \"%2\"."_s.arg(sourceName, attribute)};
        const Field& field = known[indexOf(known, attribute)];
        const QString name = alias.isEmpty() ? field.name : checkedName(alias);
        table.settings.emplace_back(u"column"_s, QStringList{name, field.sql, field.format}.join(u" | "_s));
        width += field.leastWidth();
    }
    table.set("source", wanted.isEmpty() ? QString() : source->name);
    table.set("from", wanted.isEmpty() ? QString() : source->table);
    if (table.all("column") == lines)
        return;
    table.keep("widths", {});
    QRect box = placeOf(table);
    box.setWidth(std::max(box.width(), (width + kColumnWidth - 1) / kColumnWidth * kColumnWidth));
    setPlace(table, box);
}

void takeColumns(const Exchange& x, Object& table, const Element& info)
{
    table.set("title", info.child(u"titleInfo").child(u"titleValue").text);
    // The widths that it was given must go on following its size.
    if (x.event.name() == u"EditPropertyOverEvent" && !x.event.text("oindex").isEmpty())
        applyTableInfo(table, info);

    QList<Wanted> wanted;
    for (const Element& column : info.child(u"ColumnSelection").children) {
        if (column.name == u"dataRef")
            wanted << Wanted{column.child(u"dataRef").attribute(u"attribute"), column.child(u"alias").text};
    }
    bind(x, table, info.child(u"sourceInfo").child(u"source").text, wanted);
}

// ---- Objects.

void drop(const Exchange& x, Sheet& sheet)
{
    const std::vector<Element>& entries = x.event.xml.child(u"entries").children;
    if (const QString option = x.event.text("option");
        entries.empty() || (!option.isEmpty() && option != u"move"))
        refuse(x, u"anything but a place of its own"_s);

    const Element& first = entries.front();
    const QString number = first.child(u"path").text.section(u'/', -1);
    for (const Tool& tool : kTools) {
        if (isOf(first, Asset::Component) && number == Word(tool.number)) {
            add(sheet, tool, cornerOf(x.event) + QPoint(x.event.number("pixelX"), x.event.number("pixelY")));
            return;
        }
    }
    if (!isOf(first, Asset::Column) && !isOf(first, Asset::Table))
        refuse(x, u"anything but texts and tables"_s);

    const QString table = propertyOf(first, u"assembly");
    QList<Wanted> wanted;
    for (const Source& source : std::as_const(draftOf(x).design.sources)) {
        for (const Field& field : source.name == table ? source.fields : Fields()) {
            const auto names = [&](const Element& entry) {
                return propertyOf(entry, u"attribute") == field.name;
            };
            if (isOf(first, Asset::Table) || std::ranges::any_of(entries, names))
                wanted << Wanted{field.name};
        }
    }
    bind(x, add(sheet, kTools[1], cornerOf(x.event)), table, wanted);
}

void type(const Exchange& x, Sheet& sheet)
{
    Object& text = add(sheet, kTools[0], cornerOf(x.event));
    setPlace(text, cellsAt(cornerOf(x.event), x.event.number("span", 1), 1));
    text.set("text", x.event.text("data"));
}

void move(const Exchange& x, Sheet& sheet)
{
    const QPoint by = x.event.isOn("pixel")
                          ? QPoint(x.event.number("x") % 10'000, x.event.number("y") % 10'000)
                          : cornerOf(x.event);
    const QStringList names = x.event.text("name").split(u'/');
    for (const QString& name : names) {
        Object& object = sheet.object(name);
        if (!names.contains(object.get("in")))
            place(sheet, object, placeOf(object).translated(by));
    }
}

void resize(const Exchange& x, Sheet& sheet)
{
    Object& object = sheet.object(x.event.text("tname"));
    const QPoint corner = x.event.text("x").isEmpty() ? placeOf(object).topLeft() : cornerOf(x.event);
    place(sheet, object, cellsAt(corner, x.event.number("width", 1), x.event.number("height", 1)));
}

void rename(const Exchange& x, Sheet& sheet, const QString& from, const QString& wanted)
{
    const QString to = checkedName(wanted);
    if (to == from)
        return;
    if (to.contains(u'.') || std::ranges::count(sheet.objects, to, &Object::name) > 0)
        throw Fault{u"The name %1 is taken, or holds a full stop."_s.arg(to)};
    for (const Object* member : sheet.childrenOf(sheet.object(from)))
        sheet.object(member->name).set("in", to);
    sheet.object(from).name = to;
    // Its view stays, and its places in the layouts follow.
    std::ranges::replace(draftOf(x).shown, from, to);
    x.answer.add(sheetCommand("RenameVSObject", {{"__ID__", x.id}, {"oname", from}, {"nname", to}}));
}

// Of all that an info says, the server keeps the place, the name, the script, a text, and a table's columns.
void takeInfo(const Exchange& x, Sheet& sheet)
{
    const Element& info = x.event.object("info");
    Object& object = sheet.object(info.child(u"absoluteName").text);
    const auto number = [&](QStringView name) { return wholeNumber(info.attribute(name)) % 10'000; };
    if (!info.child(u"bindingInfo").child(u"table").text.isEmpty())
        refuse(x, u"texts that show data"_s);

    object.set("script", info.child(u"script").text);
    if (object.isTable()) {
        takeColumns(x, object, info);
    } else {
        const QPoint corner =
            pixelsOf(number(u"x"), number(u"y")) + QPoint(number(u"pixelOffX"), number(u"pixelOffY"));
        place(sheet, object, {corner, QSize(number(u"pixelWidth"), number(u"pixelHeight"))});
    }
    if (object.is("text"))
        object.set("text", info.child(u"textValue").text);
    rename(x, sheet, QString(object.name), info.child(u"name").text);
}

void takeName(const Exchange& x, Sheet& sheet)
{
    rename(x, sheet, x.event.text("oname"), x.event.text("nname"));
}

void format(const Exchange& x, Sheet& sheet)
{
    const Element& part = x.event.object("dataPath");
    const Format chosen = Format::read(x.event.object("format").child(u"userFormat").firstChild());
    for (const QString& name : x.event.text("names").split(u'/'))
        sheet.object(name).setFormat(part.name.isEmpty() ? Path{Path::Whole} : Path::read(part), chosen);
}

// It lies behind all the others.
void group(const Exchange& x, Sheet& sheet)
{
    const QStringList names = x.event.text("names").split(u'/');
    const QString name = numberedName(sheet, "Group");
    for (const QString& member : names) {
        if (!names.contains(sheet.object(member).get("in")))
            sheet.object(member).set("in", name);
    }
    sheet.objects.insert(sheet.objects.begin(), {u"group"_s, name});
}

void remove(const Exchange& x, Sheet& sheet)
{
    QStringList names = x.event.text("names").split(u'/');
    for (Object& object : sheet.objects) {
        if (names.contains(object.get("in")) && x.event.isOn("removeChildren"))
            names << object.name;
        else if (names.contains(object.get("in")))
            object.set("in", {});
    }
    std::erase_if(sheet.objects, [&](const Object& object) { return names.contains(object.name); });
}

void undo(const Exchange& x, Sheet& sheet)
{
    sheet.step(-1);
}

void redo(const Exchange& x, Sheet& sheet)
{
    sheet.step(1);
}

}  // namespace

Handlers editHandlers()
{
    return {{u"DragVSAsset"_s, editing<drop>},
            {u"NewText"_s, editing<type>},
            {u"MoveVSAssembly"_s, editing<move>},
            {u"ResizeVSAssembly"_s, editing<resize>},
            {u"EditPropertyOver"_s, editing<takeInfo>},
            {u"ApplyVSAssemblyInfo"_s, editing<takeInfo>},
            {u"RenameVSAssembly"_s, editing<takeName>},
            {u"ChangeFormat"_s, editing<format>},
            {u"GroupVSAssembly"_s, editing<group>},
            {u"RemoveVSAssembly"_s, editing<remove>},
            // No object needs another.
            {u"GetDependingVSAssembly"_s,
             [](const Exchange& x) {
                 x.answer.add(sheetCommand("GetDependingVSAssembly", {{"__ID__", x.id}, {"names", ""}}));
             }},
            {u"VSUndo"_s, editing<undo>},
            {u"VSRedo"_s, editing<redo>}};
}

}  // namespace sample
