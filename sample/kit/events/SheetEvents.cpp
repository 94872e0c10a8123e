#include "sample/kit/events/Authoring.h"
#include "sample/kit/events/Bookmarks.h"
#include "sample/kit/events/Showing.h"
#include "sample/kit/objects/Inputs.h"
#include "sample/kit/store/Files.h"
#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The values of a parameter. Several come as "^[a,b]^".
QStringList valuesIn(const QString& text)
{
    const bool areSeveral = text.startsWith(u"^[") && text.endsWith(u"]^");
    return areSeveral ? text.sliced(2).chopped(2).split(u',') : QStringList(text);
}

// Inputs may begin with what follows from others. When those have been set, they begin anew, unless they have
// been set themselves.
void followValues(Sheet& sheet, const Sheet& before, const QStringList& set)
{
    for (Object& object : sheet.objects) {
        const QString initial = object.get("initial");
        if (!set.contains(object.name) &&
            before.queryFor(object, initial).key() != sheet.queryFor(object, initial).key())
            object.keep("value", sheet.firstValuesOf(object));
    }
    sheet.layOut();
}

// "(Home)" is about the same record.
void keepAtHome(Sheet& sheet, const QStringList& set)
{
    Sheet home = sheet;
    home.restore(sheet.initial);
    const Sheet before = home;
    for (const QString& name : set)
        home.object(name).keep("value", sheet.object(name).kept("value"));
    followValues(home, before, set);
    sheet.initial = home.states();
}

void begin(Answer& answer, Sheet& sheet)
{
    addObjects(answer, sheet);
    sheet.remember();
}

void openSheet(const Exchange& x, const QString& path)
{
    // Dashboards that come as files can't be designed, so authors get a preview.
    const QString id =
        (isAuthor(x.event) ? u"__PREVIEW_VIEWSHEET__%1"_s : u"sheet-%1"_s).arg(++x.store.sheetsOpened);
    Sheet sheet{id,
                path,
                x.session.user,
                x.store.data,
                readPairs(x.store.repository.fileOf(path)),
                readObjects(x.store.repository, path)};
    if (sheet.objects.empty())
        throw Fault{u"This dashboard has nothing to show yet."_s};
    for (Object& object : sheet.objects)
        object.keep("value", sheet.firstValuesOf(object));
    sheet.initial = sheet.states();
    beginWithBookmark(x, sheet);
    takeScreen(sheet, x.event);
    const QStringList given = takeParameters(sheet, x.event);

    Element prompts = element("infos");
    for (const Object& object : sheet.objects) {
        if (object.is(Kind::Variable) && !given.contains(object.name))
            prompts.add(promptOf(sheet, object));
    }
    // If anything goes wrong, no part of the dashboard is sent.
    Answer answer(x.answer.isBinary());
    showSheet(answer, sheet, true);
    if (prompts.children.empty())
        begin(answer, sheet);
    else
        answer.add(sheetCommand("CollectParameters", {{"__ID__", id}, {"recursive", false}, {"close", true}})
                       .add(prompts));
    x.answer = std::move(answer);
    x.session.sheets.emplace(id, std::move(sheet));
}

void open(const Exchange& x)
{
    const QString path = pathOf(x.event.object("entry"));
    const QString question = x.store.repository.about(path, u"question");
    if (!question.isEmpty() && !x.event.isOn("confirmed")) {
        // The client sends this event again, together with the answer.
        x.answer.add(message(Level::Question, question).add(element("events").add(x.event.xml)));
        return;
    }
    try {
        if (!x.store.repository.isFor(x.session.user, path))
            throw Fault{u"There is no dashboard %1."_s.arg(path)};
        if (!opensDesign(x, path))
            openSheet(x, path);
    } catch (const Fault& fault) {
        x.store.log(u"error in %1: %2"_s.arg(path, fault.text));
        x.answer.add(message(Level::Error, fault.text, {{"sheetnotfound", true}}));
    }
}

void takeVariables(const Exchange& x)
{
    Sheet& sheet = x.sheet();
    const Sheet before = sheet;
    QStringList names;
    for (const Element& variable : x.event.xml.child(u"values").children) {
        names << variable.attribute(u"name");
        setInput(sheet, sheet.object(names.back()), variable.child(u"values").texts());
    }
    followValues(sheet, before, names);
    keepAtHome(sheet, names);
    begin(x.answer, sheet);
    x.answer.add(message(Level::Ok));
}

void refresh(const Exchange& x)
{
    Sheet& sheet = x.sheet();
    const bool isTurned = !x.event.text("propWidth").isEmpty();
    if (isTurned)
        takeScreen(sheet, x.event);
    takeBookmark(x, sheet);
    takeParameters(sheet, x.event);
    // A sheet on the client only gets a new size with a new grid.
    if (isTurned)
        showSheet(x.answer, sheet, false);
    // The sheet still waits for the values of its variables.
    if (sheet.point < 0)
        return;
    if (isTurned)
        addObjects(x.answer, sheet);
    if (isTurned || !x.event.isOn("userRefresh"))
        return commit(x);
    showOptions(x.answer, sheet);
    showAll(x.answer, sheet);
    showPoints(x.answer, sheet);
}

void heartbeat(const Exchange& x)
{
    if (!x.event.isOn("update") || !x.session.sheets.contains(x.id) || x.sheet().point < 0)
        return;
    ++x.sheet().ticks;
    showChanges(x.answer, x.sheet());
}

void step(const Exchange& x, int steps)
{
    x.sheet().step(steps);
    showOptions(x.answer, x.sheet());
    showAll(x.answer, x.sheet());
    showPoints(x.answer, x.sheet());
}

void showNotes(const Exchange& x)
{
    x.sheet().showsNotes = x.event.isOn("status");
    showOptions(x.answer, x.sheet());
    showChanges(x.answer, x.sheet());
}

}  // namespace

QStringList takeParameters(Sheet& sheet, const Event& event)
{
    const Sheet before = sheet;
    QStringList names;
    for (const Element& item : event.object("parameters").children) {
        const QString name = item.child(u"key").text;
        const QStringList values = valuesIn(item.child(u"value").text);
        const auto object = std::ranges::find(sheet.objects, name, &Object::name);
        // What a link leads from may be called like anything here.
        if (object == sheet.objects.end() || !(object->isInput() || object->is(Kind::List, Kind::Tree)))
            continue;
        if (object->is(Kind::List, Kind::Tree)) {
            Points points;
            for (const QString& each : values)
                points << Point{{object->field("column").name, each}};
            keepPoints(*object, "selected", points);
        } else {
            setInput(sheet, *object, values);
        }
        names << name;
    }
    if (names.isEmpty())
        return {};
    followValues(sheet, before, names);
    keepAtHome(sheet, names);
    return names;
}

Handlers sheetHandlers()
{
    return {{u"OpenViewsheet"_s, open},
            {u"CloseViewsheet"_s, [](const Exchange& x) { x.session.sheets.erase(x.id); }},
            {u"CollectParametersOver"_s, takeVariables},
            {u"VSRefresh"_s, refresh},
            {u"TouchAsset"_s, heartbeat},
            {u"VSUndo"_s, [](const Exchange& x) { step(x, -1); }},
            {u"VSRedo"_s, [](const Exchange& x) { step(x, 1); }},
            {u"SaveAnnotationStatus"_s, showNotes},
            // These only inform the server, or ask for things that it doesn't have.
            {u"RefreshAnnotation"_s, ignore},
            {u"LoadingMetaData"_s, ignore},
            {u"Cancel"_s, ignore}};
}

}  // namespace sample
