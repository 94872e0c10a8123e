#pragma once

#include "platform/base/Text.h"

#include <optional>

#include <QByteArray>

namespace platform {

// A file in the application's own folder that only its owner can read. It is replaced as a whole or not at
// all.
class StoreFile
{
public:
    explicit StoreFile(const Text& name);

    const Text& path() const { return path_; }

    // "" when there is none yet; nothing when it can't be read.
    std::optional<QByteArray> read() const;
    bool write(const QByteArray& content) const;
    // Puts a damaged file out of the way, for whoever may rescue it.
    bool keepAside() const;

    // Where the files lie; none for the place that the system gives the application.
    static void setFolder(const Text& folder);

private:
    void clearUp() const;

    Text path_;
};

}  // namespace platform
