#pragma once

#include "sample/kit/wire/Element.h"

#include <QMap>

namespace sample {

inline const QString kOwnFolder = QStringLiteral("My Reports");

// What has the path, or lies below it, gets the new one; without one it is dropped.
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

// The tree of folders and dashboards that the client browses, read from the disk at each question. A folder
// that holds a file "dashboard.txt" is a dashboard, any other one a folder. What lies in "My Reports" belongs
// to whoever asks.
class Repository
{
public:
    explicit Repository(const QString& folder) : root_(folder) {}

    // The entry of a folder, and the entries in it.
    Element folderEntry(const QString& path, const QString& user) const;
    std::vector<Element> entries(const QString& path, const QString& user) const;

    // What a dashboard's file says under a key.
    QString about(const QString& path, QStringView key) const;
    // Where a dashboard's file lies; empty when there is no such dashboard.
    QString fileOf(const QString& path) const;
    // Folders first, then by name.
    QStringList pathsIn(const QString& path) const;
    bool isDashboard(const QString& path) const;
    bool isFolder(const QString& path) const;
    // Whether it lies on the server's disk, where authors change nothing.
    bool isOnDisk(const QString& path) const;
    // A dashboard or a folder that an author has made.
    void addSaved(const QString& path) { saved_.insert(path, Saved::Dashboard); }
    void addFolder(const QString& path) { saved_.insert(path, Saved::Folder); }
    void move(const QString& path, const QString& newPath) { movePaths(saved_, path, newPath); }

private:
    Element entry(const QString& path, const QString& user) const;
    // Empty for a path that leads out of the tree.
    QString onDisk(const QString& path) const;

    QString root_;
    enum class Saved { Dashboard, Folder };
    QMap<QString, Saved> saved_;
};

// How the client names the sheet behind a path: as a text, and as an entry.
QString identifierOf(const QString& path, const QString& user);
QString pathOf(const QString& identifier);
Element assetEntryOf(const QString& path, const QString& user);
QString pathOf(const Element& assetEntry);

}  // namespace sample
