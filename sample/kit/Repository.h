#pragma once

#include "sample/kit/Element.h"

namespace sample {

// The tree of folders and dashboards that the client browses, read from the disk at each question. A folder
// that holds a file "dashboard.txt" is a dashboard, any other one a folder. What lies in "My Reports" belongs
// to whoever asks.
class Repository
{
public:
    explicit Repository(const QString& folder) : root_(folder) {}

    // The entry of a folder, and the entries in it: folders first, then by name.
    Element folderEntry(const QString& path, const QString& user) const;
    std::vector<Element> entries(const QString& path, const QString& user) const;

    // What a dashboard's file says under a key.
    QString about(const QString& path, QStringView key) const;

private:
    bool isDashboard(const QString& path) const;
    Element entry(const QString& path, const QString& user) const;
    // Empty for a path that leads out of the tree.
    QString onDisk(const QString& path) const;

    QString root_;
};

}  // namespace sample
