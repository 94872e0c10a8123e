#pragma once

#include "platform/base/Replaceable.h"
#include "platform/base/Text.h"

#include <vector>

#include <QByteArray>

namespace platform {

// The files and folders that the user sees.
class Files : public Replaceable<Files>
{
public:
    virtual ~Files() = default;

    // None when the device has no such folder.
    virtual Text documentsFolder() const;
    virtual bool hasFolder(const Text& path) const;
    virtual bool createFolder(const Text& path);
    // The names of the files and folders in it.
    virtual std::vector<Text> namesIn(const Text& folder) const;
    // Writes a new file and gives its full path, or none when it could not be written. An existing file is
    // never overwritten.
    virtual Text createFile(const Text& folder, const Text& name, const QByteArray& content);
    // Adds to the end of a file, by its full path.
    virtual bool extendFile(const Text& path, const QByteArray& content);
    // Renames a file within its folder and gives its new path. Gives none when that fails, or when the name
    // is taken.
    virtual Text renameFile(const Text& path, const Text& name);
    virtual void removeFile(const Text& path);

    static Text pathOf(const Text& folder, const Text& name);
    // Makes a file name of one that came from outside: only its last part, without control characters, and no
    // longer than a disk allows. None when nothing usable is left.
    static Text safeName(const Text& outside);
};

}  // namespace platform
