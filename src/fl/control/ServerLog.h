#pragma once

#include "fl/Platform.h"

namespace fl {

// The system's only log stands on the server: each traced message is numbered and posted. Without a server it
// is dropped, and so is one that can't be sent. Few may wait: repeats are counted, and so is what finds no
// room.
class ServerLog
{
public:
    // From now on every `trace` goes to the server.
    static void start();
    static void send(const Text& message);
};

}  // namespace fl
