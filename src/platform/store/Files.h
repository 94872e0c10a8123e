#pragma once

#include "platform/base/Replaceable.h"
#include "platform/base/Text.h"

#include <vector>

#include <QByteArray>

namespace platform {

// The folders that the user sees.
class Files : public Replaceable<Files>
{
public:
    virtual ~Files() = default;

    // None when the device has no such folder.
    virtual Text documentsFolder() const;
    virtual bool hasFolder(const Text& path) const;
    virtual bool createFolder(const Text& path);
    // Files and folders in it.
    virtual std::vector<Text> namesIn(const Text& folder) const;
    // Writes a new file and gives its full path; none when it could not be written. What has that name
    // already is never touched.
    virtual Text createFile(const Text& folder, const Text& name, const QByteArray& content);
    // Adds to the end of a file, by its full path.
    virtual bool extendFile(const Text& path, const QByteArray& content);
    // Another name in the same folder, also never that of something else. Gives the new path, or none.
    virtual Text renameFile(const Text& path, const Text& name);
    virtual void removeFile(const Text& path);

    static Text pathOf(const Text& folder, const Text& name);
    // The last part of a name from outside, without control characters and no longer than a disk takes; none
    // when nothing usable is left.
    static Text safeName(const Text& outside);
};

}  // namespace platform
