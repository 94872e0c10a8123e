#pragma once

#include "platform/base/Text.h"

#include <functional>
#include <memory>

class QLocalServer;
class QLocalSocket;
class QLockFile;

namespace platform {

// Keeps one program of a name running for each user: a second start hands its address to the first, over a
// socket in a folder that nobody else can enter.
class SingleStart
{
public:
    explicit SingleStart(const Text& programName);
    ~SingleStart();

    // False when no other is running. Later starts then wait until this one listens.
    bool handOver(const Text& address);
    // From now on others hand over to this one.
    void listen(std::function<void(const Text& address)> receive);

private:
    void accept(QLocalSocket& socket);

    QString path_;
    std::unique_ptr<QLockFile> turn_;
    std::unique_ptr<QLocalServer> server_;
    std::function<void(const Text&)> receive_;
};

}  // namespace platform
