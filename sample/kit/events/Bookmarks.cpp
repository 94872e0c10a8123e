#include "sample/kit/events/Bookmarks.h"

#include "sample/kit/events/Showing.h"
#include "sample/kit/objects/Forms.h"
#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

const QString kHome = u"(Home)"_s;
// In the state of an object that wasn't saved yet: what it showed.
const QString kData = u"data then"_s;

// Only the columns of a table can have other names.
QStringList dataOf(const Object& object)
{
    QStringList data{QString::number(int(object.kind)), object.get("from")};
    for (const char* key : {"column", "row", "x", "colour", "measure", "value"}) {
        for (const Field& field : object.fields(key))
            data << (object.isTable() ? QString() : field.name) << field.sql;
    }
    return data;
}

// An author may have saved other ones since the sheet was opened.
Objects savedObjects(const Store& store, const Sheet& sheet)
{
    Objects objects = store.viewsheets.value(sheet.path).objects;
    std::erase_if(objects, std::mem_fn(&Object::isOfANote));
    return objects;
}

// The bookmarks that a user can see. Everybody has a home, which shows the sheet as it opens until another
// state is saved in it.
QList<Bookmark> visibleBookmarks(const Store& store, const Sheet& sheet)
{
    QList<Bookmark> visible = {{kHome, sheet.user, 0, true, sheet.initial}};
    const Objects saved = savedObjects(store, sheet);
    for (Bookmark bookmark : store.bookmarks.value(sheet.path)) {
        followAuthor(bookmark.states, saved, sheet.objects);
        if (bookmark.name == kHome && bookmark.owner == sheet.user)
            visible.front() = bookmark;
        else if (bookmark.name != kHome && (bookmark.owner == sheet.user || bookmark.type != 0))
            visible << bookmark;
    }
    return visible;
}

Bookmark bookmarkOf(const Store& store, const Sheet& sheet, const QString& name, const QString& owner)
{
    for (const Bookmark& bookmark : visibleBookmarks(store, sheet)) {
        if (bookmark.name == name &&
            (name == kHome || bookmark.owner == (owner.isEmpty() ? sheet.user : owner)))
            return bookmark;
    }
    throw Fault{u"There is no bookmark \"%1\"."_s.arg(name)};
}

Bookmark defaultOf(const Store& store, const Sheet& sheet)
{
    const QList<Bookmark> visible = visibleBookmarks(store, sheet);
    const auto found = std::ranges::find_if(
        visible, [&](const Bookmark& bookmark) { return bookmark.defaultOf.contains(sheet.user); });
    return found == visible.end() ? visible.front() : *found;
}

// Rows of a form that aren't saved yet don't become part of a bookmark, and neither do files.
QHash<QString, State> statesToKeep(const Store& store, Sheet sheet)
{
    for (Object& object : sheet.objects) {
        dropDraft(object);
        if (object.is(Kind::Upload))
            object.keep("value", {});
    }
    QHash<QString, State> states = sheet.states();
    const Objects saved = savedObjects(store, sheet);
    // A preview may have some that its author hasn't saved yet.
    const auto isNew = [&](const Object& object) {
        return !sheet.previewed.isEmpty() && std::ranges::none_of(saved, [&](const Object& other) {
            return other.id == object.id || other.name == object.name;
        });
    };
    std::erase_if(sheet.objects, std::mem_fn(&Object::isOfANote));
    for (const Object& object : sheet.objects) {
        if (isNew(object))
            states[object.name][kData] = dataOf(object);
    }
    std::erase_if(sheet.objects, isNew);
    if (!saved.empty())
        followAuthor(states, sheet.objects, saved);
    return states;
}

// The stored form of a bookmark. A home is only stored once it has been changed.
Bookmark& stored(const Exchange& x, const Bookmark& bookmark)
{
    QList<Bookmark>& all = x.store.bookmarks[x.sheet().path];
    const auto found = std::ranges::find_if(all, [&](const Bookmark& other) {
        return other.name == bookmark.name && other.owner == bookmark.owner;
    });
    return found == all.end() ? all.emplace_back(bookmark) : *found;
}

void checkName(const Exchange& x, const QString& name)
{
    if (name.trimmed().isEmpty())
        throw Fault{u"A bookmark needs a name."_s};
    for (const Bookmark& bookmark : visibleBookmarks(x.store, x.sheet())) {
        if (bookmark.name == name && bookmark.owner == x.session.user)
            throw Fault{u"You have a bookmark \"%1\" already."_s.arg(name)};
    }
}

void change(const Exchange& x, const QString& action, const Bookmark& bookmark)
{
    const bool isOwn = bookmark.owner == x.session.user;
    if (action == u"save" ? !isOwn && bookmark.isReadOnly : !isOwn || bookmark.name == kHome)
        throw Fault{u"You may not change the bookmark \"%1\"."_s.arg(bookmark.name)};
    Bookmark& kept = stored(x, bookmark);
    if (action == u"save") {
        kept.states = statesToKeep(x.store, x.sheet());
    } else if (action == u"delete") {
        QList<Bookmark>& all = x.store.bookmarks[x.sheet().path];
        all.remove(&kept - all.constData());
    } else if (action == u"edit") {
        if (x.event.text("name") != kept.name)
            checkName(x, x.event.text("name"));
        kept.name = x.event.text("name");
        kept.type = x.event.number("type");
        kept.isReadOnly = x.event.isOn("readOnly");
    } else {
        refuse(x, action);
    }
}

}  // namespace

void followAuthor(QHash<QString, State>& states, const Objects& before, const Objects& after)
{
    const QHash<QString, State> former = states;
    for (const Object& old : before)
        states.remove(old.name);
    for (const Object& object : after) {
        const auto old = std::ranges::find(before, object.id, &Object::id);
        const auto known = states.find(object.name);
        if (old == before.end() && known != states.end() && known->contains(kData) &&
            known->take(kData) != dataOf(object))
            states.erase(known);
        if (old == before.end() || !former.contains(old->name) || dataOf(*old) != dataOf(object))
            continue;
        State& state = states[object.name] = former[old->name];
        const qsizetype sorted = indexOf(old->fields("column"), state.value(u"sort"_s).value(0));
        // A column without a name stands where nothing was dropped yet.
        if (sorted >= 0 && state.contains(u"sort"_s))
            state[u"sort"_s].front() = object.fields("column")[sorted].name;
    }
    for (const Object& object : after) {
        const auto old = std::ranges::find(before, object.id, &Object::id);
        for (State& state : states) {
            if (old != before.end() && old->name != object.name)
                renameIn(state, old->name, object.name);
        }
    }
}

QHash<QString, State> statesOfLabel(const Store& store, const Sheet& sheet, const QString& label)
{
    for (const Bookmark& bookmark : visibleBookmarks(store, sheet)) {
        if (label == u"%1(%2)"_s.arg(bookmark.name, bookmark.owner))
            return bookmark.states;
    }
    return bookmarkOf(store, sheet, label, {}).states;
}

void takeBookmark(const Exchange& x, Sheet& sheet)
{
    if (const QString name = x.event.text("bookmarkName"); !name.isEmpty())
        sheet.restore(bookmarkOf(x.store, sheet, name, x.event.text("bookmarkUser")).states);
}

void beginWithBookmark(const Exchange& x, Sheet& sheet)
{
    sheet.restore(defaultOf(x.store, sheet).states);
    takeBookmark(x, sheet);
}

void listBookmarks(const Exchange& x)
{
    const Sheet& sheet = x.sheet();
    Element list = itemList({});
    for (const Bookmark& bookmark : visibleBookmarks(x.store, sheet)) {
        list.add(element("bookmarkInfo", {{"class", "quorvane.uql.viewsheet.VSBookmarkInfo"}})
                     .addTexts({{"name", bookmark.name},
                                {"type", bookmark.type},
                                {"owner", bookmark.owner},
                                {"readOnly", bookmark.isReadOnly}}));
    }
    const QString task = u"%1 %2"_s.arg(sheet.title())
                             .arg(std::ranges::count(x.store.received, u"schedule"_s, &Receipt::kind) + 1);
    const Bookmark first = defaultOf(x.store, sheet);
    Element command =
        sheetCommand("GetBookmarks", {{"taskName", x.event.isOn("schedule") ? task : QString()}});
    put(command, "bookmarks", list);
    put(command, "defaultBookmark", textList({first.name, first.owner}));
    x.answer.add(command);
}

void editBookmark(const Exchange& x)
{
    Sheet& sheet = x.sheet();
    const QString action = x.event.text("action");
    const QString name = x.event.text(action == u"edit" ? "oldName" : "name");
    const auto named = [&] { return bookmarkOf(x.store, sheet, name, x.event.text("owner")); };
    if (action == u"add") {
        checkName(x, name);
        stored(x, {name, sheet.user, x.event.number("type"), x.event.isOn("readOnly"),
                   statesToKeep(x.store, sheet)});
    } else if (action == u"goto") {
        sheet.restore(named().states);
        showOptions(x.answer, sheet);
        showAll(x.answer, sheet);
        commit(x);
    } else if (action == u"setDefault") {
        const Bookmark chosen = named();
        for (Bookmark& bookmark : x.store.bookmarks[sheet.path])
            bookmark.defaultOf.removeAll(sheet.user);
        if (chosen.name != kHome)
            stored(x, chosen).defaultOf << sheet.user;
    } else {
        change(x, action, named());
    }
    x.store.keep();
    if (!x.event.object("event").name.isEmpty())
        x.serveNested(x.event.object("event"));
    else
        x.answer.add(message(Level::Ok));
}

}  // namespace sample
