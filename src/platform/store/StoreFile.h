#pragma once

#include "platform/base/Text.h"

#include <optional>

#include <QByteArray>

namespace platform {

// A file in the application's own folder that only its owner can read. Writing replaces it as a whole or not
// at all.
class StoreFile
{
public:
    explicit StoreFile(const Text& name);

    const Text& path() const { return path_; }

    // "" when there is no file yet, nothing when it can't be read.
    std::optional<QByteArray> read() const;
    bool write(const QByteArray& content) const;
    // Renames a damaged file, so that it can still be rescued by hand.
    bool keepAside() const;

    // Sets the folder that the files lie in; none for the one that the system gives the application.
    static void setFolder(const Text& folder);

private:
    void clearUp() const;

    Text path_;
};

}  // namespace platform
