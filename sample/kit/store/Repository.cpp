#include "sample/kit/store/Repository.h"

#include "sample/kit/store/Files.h"
#include "sample/kit/wire/Coding.h"

#include <QDir>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

bool isOwn(const QString& path)
{
    return path == kOwnFolder || path.startsWith(kOwnFolder + u'/');
}

}  // namespace

Element Repository::folderEntry(const QString& path, const QString& user) const
{
    if (path != u"/")
        return entry(path, user);
    return {u"entry"_s,
            {{u"class"_s, u"quorvane.vrel.DefaultFolderEntry"_s}, {u"type"_s, u"1"_s}},
            {textElement(u"path"_s, escaped(path))}};
}

std::vector<Element> Repository::entries(const QString& path, const QString& user) const
{
    std::vector<Element> entries;
    for (const QString& inside : pathsIn(path, user))
        entries.push_back(entry(inside, user));
    return entries;
}

QStringList Repository::pathsIn(const QString& path, const QString& user) const
{
    if (!isFolder(path))
        return {};
    const QString before = path == u"/" ? QString() : path + u'/';
    QStringList paths;
    for (const QString& name : QDir(onDisk(path)).entryList(QDir::Dirs | QDir::NoDotAndDotDot))
        paths << before + name;
    for (const QString& saved : saved.keys()) {
        if (saved == before + saved.section(u'/', -1) && isFor(user, saved))
            paths << saved;
    }
    std::ranges::sort(paths, {},
                      [&](const QString& inside) { return std::pair(isDashboard(inside), inside); });
    return paths;
}

void Repository::add(Saved kind, const QString& path, const QString& author)
{
    saved.insert(path, kind);
    if (isOwn(path))
        owners.insert(path, author);
}

void Repository::move(const QString& path, const QString& newPath, const QString& user)
{
    movePaths(saved, path, newPath);
    movePaths(owners, path, {});
    for (const QString& at : saved.keys()) {
        if (isOwn(newPath) && (at == newPath || at.startsWith(newPath + u'/')))
            owners.insert(at, user);
    }
}

QString Repository::about(const QString& path, QStringView key) const
{
    return valueOf(readPairs(fileOf(path)), key);
}

QString Repository::fileOf(const QString& path) const
{
    const QString file = onDisk(path) + u"/dashboard.txt"_s;
    return !onDisk(path).isEmpty() && QFile::exists(file) ? file : QString();
}

Element Repository::entry(const QString& path, const QString& user) const
{
    Element entry{u"entry"_s};
    if (isDashboard(path)) {
        const bool isListed = about(path, u"listed") != u"no";
        entry.attributes = {{u"class"_s, u"quorvane.vrel.ViewsheetEntry"_s},
                            {u"type"_s, u"64"_s},
                            {u"snapshot"_s, u"false"_s},
                            {u"onReport"_s, isListed ? u"true"_s : u"false"_s},
                            {u"dashboard"_s, u"true"_s},
                            {u"identifier"_s, escaped(identifierOf(path, user))}};
    } else {
        entry.attributes = {{u"class"_s, u"quorvane.vrel.RepletFolderEntry"_s},
                            {u"type"_s, u"1"_s},
                            {u"fileFolder"_s, u"false"_s}};
    }
    const Pairs texts = {{u"path"_s, path},
                         {u"label"_s, about(path, u"label")},
                         {u"owner"_s, isOwn(path) ? user : QString()},
                         {u"desc"_s, about(path, u"description")}};
    for (const auto& [name, text] : texts) {
        if (!text.isEmpty())
            entry.children.push_back(textElement(name, escaped(text)));
    }
    return entry;
}

bool Repository::isDashboard(const QString& path) const
{
    return saved.value(path, Saved::Folder) == Saved::Dashboard || !fileOf(path).isEmpty();
}

bool Repository::isFolder(const QString& path) const
{
    return (saved.contains(path) || isOnDisk(path)) && !isDashboard(path);
}

bool Repository::isOnDisk(const QString& path) const
{
    return !onDisk(path).isEmpty() && QDir(onDisk(path)).exists();
}

QString Repository::onDisk(const QString& path) const
{
    const bool leadsOut = path.split(u'/').contains(u".."_s);
    return leadsOut ? QString() : QDir::cleanPath(root_ + u'/' + path);
}

QString identifierOf(const QString& path, const QString& user)
{
    return isOwn(path) ? u"4^128^"_s + user + u'^' + path.section(u'/', 1) : u"1^128^__NULL__^"_s + path;
}

QString pathOf(const QString& identifier)
{
    const QString path = identifier.section(u'^', 3);
    return identifier.startsWith(u"4^") ? kOwnFolder + u'/' + path : path;
}

Element assetEntryOf(const QString& path, const QString& user)
{
    Element entry =
        element("assetEntry",
                {{"class", "quorvane.uql.asset.AssetEntry"}, {"scope", isOwn(path) ? 4 : 1}, {"type", 128}});
    if (isOwn(path))
        entry.addTexts({{"path", path == kOwnFolder ? u"/"_s : path.section(u'/', 1)}, {"user", user}});
    else
        entry.addTexts({{"path", path}});
    return entry.add(element("properties"));
}

QString pathOf(const Element& assetEntry)
{
    const QString path = assetEntry.child(u"path").text;
    if (assetEntry.attribute(u"scope") != u"4")
        return path;
    return path == u"/" ? kOwnFolder : kOwnFolder + u'/' + path;
}

}  // namespace sample
