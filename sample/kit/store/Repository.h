#pragma once

#include "sample/kit/wire/Element.h"

#include <QSet>

namespace sample {

inline const QString kOwnFolder = QStringLiteral("My Reports");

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
    // A dashboard that an author has made. It has no file.
    void addSaved(const QString& path) { saved_.insert(path); }

private:
    Element entry(const QString& path, const QString& user) const;
    // Empty for a path that leads out of the tree.
    QString onDisk(const QString& path) const;

    QString root_;
    QSet<QString> saved_;
};

// How the client names the sheet behind a path: as a text, and as an entry.
QString identifierOf(const QString& path, const QString& user);
Element assetEntryOf(const QString& path, const QString& user);
QString pathOf(const Element& assetEntry);

}  // namespace sample
