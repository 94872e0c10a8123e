#include "sample/kit/events/Authoring.h"
#include "sample/kit/store/Assets.h"
#include "sample/kit/store/Files.h"
#include "sample/kit/wire/Fault.h"

#include <QDateTime>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

QStringList offeredTables(const Store& store)
{
    return partsOf(valueOf(readPairs(store.folder + u"/server.txt"_s), u"tables"));
}

Fields offeredFields(Store& store, const QString& table)
{
    // This query creates the table if it doesn't exist yet.
    store.data.run({u"SELECT 1 FROM %1 LIMIT 0"_s.arg(quoted(table))});
    return fieldsOf(store.data, table);
}

Element dataSourceNode(Store& store)
{
    std::vector<Element> tables;
    for (const QString& table : offeredTables(store)) {
        const QString path = kDataSource + u'/' + table;
        std::vector<Element> columns;
        for (const Field& field : offeredFields(store, table))
            columns.push_back(
                treeNode(assetEntry(Scope::Query, Asset::PhysicalColumn, path + u'/' + field.name,
                                    {{"source", table}, {"attribute", field.name}})));
        tables.push_back(
            treeNode(assetEntry(Scope::Query, Asset::PhysicalTable, path, {{"source", table}}), columns));
    }
    return treeNode(assetEntry(Scope::Query, Asset::DataSource, kDataSource), tables);
}

Element viewsheetNode(const Exchange& x, const QString& path)
{
    const Repository& repository = x.store.repository;
    Element entry = assetEntryOf(path, x.session.user);
    if (repository.isDashboard(path))
        return treeNode(entry);

    std::vector<Element> nodes;
    for (const QString& inside : repository.pathsIn(path, x.session.user)) {
        if (inside != kOwnFolder)
            nodes.push_back(viewsheetNode(x, inside));
    }
    return treeNode(entry.set({{"type", int(Asset::RepositoryFolder)}}), nodes);
}

// The worksheets of a folder, after its subfolders.
std::vector<Element> worksheetNodes(const Store& store, const QString& folder)
{
    std::vector<Element> folders;
    std::vector<Element> sheets;
    for (const QString& path : store.worksheets.keys()) {
        const QString name = path.mid(folder.size());
        if (!path.startsWith(folder) || name.isEmpty() || name.chopped(1).contains(u'/'))
            continue;
        if (name.endsWith(u'/'))
            folders.push_back(treeNode(assetEntry(Scope::Global, Asset::Folder, path.chopped(1)),
                                       worksheetNodes(store, path)));
        else
            sheets.push_back(treeNode(assetEntry(Scope::Global, Asset::Worksheet, path)));
    }
    folders.insert(folders.end(), sheets.begin(), sheets.end());
    return folders;
}

// The whole tree is sent, whichever folders are open, since it is small.
std::vector<Element> roots(const Exchange& x)
{
    return {treeNode(assetEntry(Scope::Query, Asset::Folder, u"/"_s), {dataSourceNode(x.store)}),
            treeNode(assetEntry(Scope::Global, Asset::Folder, u"/"_s), worksheetNodes(x.store, {})),
            viewsheetNode(x, u"/"_s), viewsheetNode(x, kOwnFolder)};
}

Element treeCommand(const Exchange& x, const Word& name)
{
    return command(u"quorvane.report.composition.command."_s + name)
        .add(element("model").add(assetTree(roots(x))));
}

// Removes everything from a tree but the nodes whose names contain the text. Their children and the way to
// them stay.
bool findIn(Element& node, const QString& text)
{
    const QString path = node.child(u"entry").firstChild().child(u"path").text;
    if (path.section(u'/', -1).contains(text, Qt::CaseInsensitive))
        return true;
    Element& nodes = *std::ranges::find(node.children, u"nodes"_s, &Element::name);
    std::erase_if(nodes.children, [&](Element& inside) { return !findIn(inside, text); });
    return !nodes.children.empty();
}

void search(const Exchange& x)
{
    std::vector<Element> found = roots(x);
    std::erase_if(found, [&](Element& root) {
        const Element& entry = root.child(u"entry").firstChild();
        const bool isSource = entry.attribute(u"scope") == Word(int(Scope::Query));
        const bool isLeftOut = isSource                     ? x.event.isOn("queryDisable")
                               : isOf(entry, Asset::Folder) ? x.event.isOn("wsDisable")
                                                            : false;
        return isLeftOut || !findIn(root, x.event.text("searchString"));
    });
    Element result = baseCommand("SearchTree");
    put(result, "model", assetTree(found));
    x.answer.add(result);
}

}  // namespace

void showTree(const Exchange& x)
{
    x.answer.add(treeCommand(x, "RefreshTreeCommand"));
}

Source sourceOf(Store& store, const Element& entry)
{
    const QString table = propertyOf(entry, u"source");
    if (!offeredTables(store).contains(table))
        throw Fault{u"%1 is no table of the data source."_s.arg(entry.child(u"path").text)};
    return {table, table, offeredFields(store, table)};
}

QString checkedName(const QString& name)
{
    static const QRegularExpression fit(u"^[^./|^][^/|^]{0,99}$"_s);
    if (!fit.match(name.trimmed()).hasMatch())
        throw Fault{u"A name can't be empty, begin with a full stop, or hold any of / | ^"_s};
    return name.trimmed();
}

QString untitled(Store& store)
{
    QString name;
    do
        name = u"Untitled-%1"_s.arg(++store.sheetsMade);
    while (store.worksheets.contains(name) || store.viewsheets.contains(name));
    return name;
}

std::vector<Design*> designsOnWorksheets(const Exchange& x)
{
    std::vector<Design*> designs;
    for (SavedDesign& each : x.store.viewsheets)
        designs.push_back(&each.design);
    for (auto& [user, session] : x.store.sessions) {
        for (auto& [id, draft] : session.drafts)
            designs.push_back(&draft.design);
    }
    std::erase_if(designs, [](const Design* design) { return !isOf(design->base, Asset::Worksheet); });
    return designs;
}

QString pathToSave(const Exchange& x, const QString& path, bool isNamed)
{
    const Element& parent = x.event.object("parent");
    if (isNamed && parent.name.isEmpty())
        return path;

    const QString name = checkedName(x.event.text("name"));
    const QString folder = pathOf(parent);
    const bool holdsViewsheets = x.event.name() == u"SaveViewsheetEvent";
    if (holdsViewsheets ? !x.store.repository.isFolder(folder)
                        : folder != u"/" && !x.store.worksheets.contains(folder + u'/'))
        throw Fault{u"There is no folder \"%1\"."_s.arg(folder)};
    return folder == u"/" ? name : folder + u'/' + name;
}

bool asksToReplace(const Exchange& x, const QString& path, const QByteArray& saved, const QByteArray& known)
{
    if (saved.isEmpty() || saved == known || x.event.isOn("confirmed"))
        return false;
    const QString reason = known.isEmpty() ? u"%1 exists already. Replace it?"_s
                                           : u"Somebody else has saved %1 since you opened it. Replace it?"_s;
    Element question = message(Level::Question, reason.arg(path)).add(element("events").add(x.event.xml));
    // With this, whoever says no to it in the wizard is asked for another name.
    if (x.event.name() == u"SaveWorksheetEvent")
        put(question, "dupEntry", assetEntry(Scope::Global, Asset::Worksheet, path));
    x.answer.add(std::move(question));
    return true;
}

void showSaved(const Exchange& x, const Element& entry, Element closing, bool closes, bool opens)
{
    Element reset = baseCommand("ResetSheet", {{"__ID__", x.id}, {"editable", true}});
    put(reset, "entry", entry);
    x.answer.add(reset);
    showTree(x);
    x.answer.add(message(Level::Ok));
    x.answer.setText("lastModified", QDateTime::currentDateTime().toString(u"yyyy-MM-dd HH:mm"));
    if (opens)
        put(closing, "entry", entry);
    if (closes)
        x.answer.add(closing);
}

Handlers assetHandlers()
{
    Handlers all = repositoryHandlers();
    all.insert(
        {{u"RefreshTree"_s, showTree},
         {u"RefreshTree2"_s, [](const Exchange& x) { x.answer.add(treeCommand(x, "RefreshTreeCommand2")); }},
         {u"SearchTree"_s, search},
         // These ask for things that the sample server doesn't have.
         {u"RefreshDateRange"_s, ignore},
         {u"RefreshVSDateRange"_s, ignore},
         {u"GetVSTreeGrayFields"_s, ignore},
         {u"CollectConnectionParams"_s, ignore},
         {u"CheckNotHitMV"_s, ignore}});
    return all;
}

}  // namespace sample
