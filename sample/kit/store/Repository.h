#pragma once

#include "sample/kit/wire/Element.h"

#include <QMap>

namespace sample {

inline const QString kOwnFolder = QStringLiteral("My Reports");

// Changes a path and all paths below it. When the new path is empty, they are removed.
template <class Map>
void movePaths(Map& byPath, const QString& path, const QString& newPath)
{
    for (const QString& old : byPath.keys()) {
        if (old != path && !old.startsWith(path + u'/'))
            continue;
        const auto moved = byPath.take(old);
        if (!newPath.isEmpty())
            byPath.insert(newPath + old.mid(path.size()), moved);
    }
}

// The folders and dashboards that the client can browse. They are read from the disk each time. A folder with
// a file "dashboard.txt" is a dashboard. What lies in "My Reports" belongs to the user who asks.
class Repository
{
public:
    explicit Repository(const QString& folder) : root_(folder) {}

    // The entry of a folder, and those of its content.
    Element folderEntry(const QString& path, const QString& user) const;
    std::vector<Element> entries(const QString& path, const QString& user) const;

    // The value of a key in the file of a dashboard.
    QString about(const QString& path, QStringView key) const;
    // The path of a dashboard's file; empty when there is no such dashboard.
    QString fileOf(const QString& path) const;
    // What a user sees in a folder. Folders come first, then everything is sorted by name.
    QStringList pathsIn(const QString& path, const QString& user) const;
    // What was saved in "My Reports" is only there for whoever did so.
    bool isFor(const QString& user, const QString& path) const { return owners.value(path, user) == user; }
    bool isDashboard(const QString& path) const;
    bool isFolder(const QString& path) const;
    // Whether it is a file on the server's disk, which authors can't change.
    bool isOnDisk(const QString& path) const;
    enum class Saved { Dashboard, Folder };
    // Adds what was created by an author.
    void add(Saved kind, const QString& path, const QString& author);
    void move(const QString& path, const QString& newPath, const QString& user);

    // What was added.
    QMap<QString, Saved> saved;
    // Who has saved what, in "My Reports". Earlier files don't tell.
    QMap<QString, QString> owners;

private:
    Element entry(const QString& path, const QString& user) const;
    // The path on the disk; empty for a path that leads out of the folder.
    QString onDisk(const QString& path) const;

    QString root_;
};

// How the client identifies the sheet of a path: by a text, and by an entry.
QString identifierOf(const QString& path, const QString& user);
QString pathOf(const QString& identifier);
Element assetEntryOf(const QString& path, const QString& user);
QString pathOf(const Element& assetEntry);

}  // namespace sample
