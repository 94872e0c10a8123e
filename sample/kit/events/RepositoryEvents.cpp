#include "sample/kit/compose/Editing.h"
#include "sample/kit/events/Authoring.h"
#include "sample/kit/store/Assets.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// Viewsheets and worksheets have separate folders, which may have the same paths.
bool isOfViewsheets(const Element& entry)
{
    return isOf(entry, Asset::Viewsheet) || isOf(entry, Asset::RepositoryFolder);
}

bool exists(const Store& store, const QString& path, bool isOfViewsheets)
{
    if (isOfViewsheets)
        return store.repository.isDashboard(path) || store.repository.isFolder(path);
    return store.worksheets.contains(path) || store.worksheets.contains(path + u'/');
}

// The path for a new name in a folder. Throws when it is taken.
QString freePath(const Exchange& x, const QString& folder, const QString& name, bool isOfViewsheets)
{
    const QString path = folder == u"/" || folder.isEmpty() ? name : folder + u'/' + name;
    if (exists(x.store, path, isOfViewsheets))
        throw Fault{u"%1 exists already."_s.arg(path)};
    return path;
}

// The path of an entry that may be changed. Throws for files on the disk, which belong to everybody.
QString changeablePath(const Exchange& x, const Element& entry)
{
    const QString path = pathOf(entry);
    const bool isOthers = isOfViewsheets(entry) && !x.store.repository.isFor(x.session.user, path);
    if (path == u"/" || isOthers || !exists(x.store, path, isOfViewsheets(entry)))
        throw Fault{u"There is no %1 that could be changed."_s.arg(path)};
    if (isOfViewsheets(entry) && x.store.repository.isOnDisk(path))
        throw Fault{u"%1 lies on the server's disk, and can't be changed."_s.arg(path)};
    return path;
}

void follow(QString& target, const QString& path, const QString& newPath)
{
    if ((target + u'/').startsWith(path + u'/'))
        target.replace(0, path.size(), newPath);
}

// Viewsheets go on with worksheets that have another path, and so does who edits one.
void followWorksheets(const Exchange& x, const QString& path, const QString& newPath)
{
    for (Design* design : designsOnWorksheets(x))
        follow(std::ranges::find(design->base.children, u"path"_s, &Element::name)->text, path, newPath);
    for (auto& [user, session] : x.store.sessions) {
        for (auto& [id, sheet] : session.worksheets) {
            if (sheet.isNamed())
                follow(sheet.path, path, newPath);
        }
    }
}

// Links lead on to dashboards that have another path, and who has one open goes on with it.
void followDashboards(const Exchange& x, const QString& path, const QString& newPath)
{
    const auto followLinks = [&](Objects& objects) {
        for (Object& object : objects) {
            for (auto& [key, line] : object.settings) {
                QStringList parts = partsOf(line);
                if (key != u"link" || parts.size() < 2)
                    continue;
                const bool isNamedAsIt = parts[0] == parts[1].section(u'/', -1);
                follow(parts[1], path, newPath);
                if (isNamedAsIt)
                    parts[0] = parts[1].section(u'/', -1);
                line = parts.join(u" | "_s);
            }
        }
    };
    // What an author knows to be saved stays known.
    std::vector<std::pair<Draft*, QString>> known;
    for (auto& [user, session] : x.store.sessions) {
        for (auto& [id, sheet] : session.sheets) {
            followLinks(sheet.objects);
            for (Objects& step : sheet.history)
                followLinks(step);
            // Viewers find their bookmarks there.
            if (!session.drafts.contains(id) && sheet.previewed.isEmpty())
                follow(sheet.path, path, newPath);
        }
        for (auto& [id, draft] : session.drafts) {
            Sheet& sheet = session.sheets.at(id);
            if (draft.isNamed())
                follow(sheet.path, path, newPath);
            if (draft.isNamed() && draft.saved == contentAt(sheet.path, x.store.viewsheets))
                known.emplace_back(&draft, sheet.path);
        }
    }
    for (SavedDesign& saved : x.store.viewsheets)
        followLinks(saved.objects);
    for (const auto& [draft, at] : known)
        draft->saved = contentAt(at, x.store.viewsheets);
}

// Moves an entry. When the new path is empty, it is removed.
void relocate(const Exchange& x, const Element& entry, const QString& newPath)
{
    const QString path = changeablePath(x, entry);
    if (isOfViewsheets(entry)) {
        x.store.repository.move(path, newPath, x.session.user);
        movePaths(x.store.viewsheets, path, newPath);
        movePaths(x.store.bookmarks, path, newPath);
        if (!newPath.isEmpty())
            followDashboards(x, path, newPath);
    } else {
        movePaths(x.store.worksheets, path, newPath);
        if (!newPath.isEmpty())
            followWorksheets(x, path, newPath);
    }
}

void finish(const Exchange& x)
{
    x.store.keep();
    showTree(x);
    x.answer.add(message(Level::Ok));
}

void addFolder(const Exchange& x)
{
    const Element& parent = x.event.object("parent");
    const bool isOfViewsheets = sample::isOfViewsheets(parent);
    const QString path = freePath(x, pathOf(parent), checkedName(x.event.text("name")), isOfViewsheets);
    if (isOfViewsheets)
        x.store.repository.add(Repository::Saved::Folder, path, x.session.user);
    else
        x.store.worksheets[path + u'/'] = {};
    finish(x);
}

void rename(const Exchange& x)
{
    const Element& entry = x.event.object("entry");
    const QString path = changeablePath(x, entry);
    relocate(
        x, entry,
        freePath(x, path.section(u'/', 0, -2), checkedName(x.event.text("name")), isOfViewsheets(entry)));
    finish(x);
}

void move(const Exchange& x)
{
    const QString folder = pathOf(x.event.object("parent"));
    const std::vector<Element>& entries = x.event.xml.child(u"entries").children;
    // Either all entries are moved or none.
    for (const Element& entry : entries) {
        const QString path = changeablePath(x, entry);
        if (folder == path || folder.startsWith(path + u'/'))
            throw Fault{u"%1 can't be moved into itself."_s.arg(path)};
        freePath(x, folder, path.section(u'/', -1), isOfViewsheets(entry));
    }
    for (const Element& entry : entries)
        relocate(x, entry, freePath(x, folder, pathOf(entry).section(u'/', -1), isOfViewsheets(entry)));
    finish(x);
}

void remove(const Exchange& x)
{
    relocate(x, x.event.object("entry"), {});
    finish(x);
}

// Adds a table that was dragged out of its worksheet, together with its parts.
void addTable(const Exchange& x)
{
    const Worksheet& sheet = worksheetOf(x, x.id);
    const QString path =
        freePath(x, pathOf(x.event.object("parent")), checkedName(x.event.text("wname")), false);
    x.store.worksheets[path] = withParts(sheet.tables, {x.event.text("name")});
    finish(x);
}

}  // namespace

Handlers repositoryHandlers()
{
    return {{u"AddFolder"_s, addFolder},
            {u"RenameAsset"_s, rename},
            {u"ChangeAsset"_s, move},
            {u"RemoveAsset"_s, remove},
            {u"AddAsset"_s, addTable}};
}

}  // namespace sample
