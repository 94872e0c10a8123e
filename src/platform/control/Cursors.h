#pragma once

#include "platform/base/Value.h"
#include "platform/display/Geometry.h"

namespace platform {

// The picture that follows a mouse. A finger has none, but whoever asks finds the same ids.
class Cursors
{
public:
    enum class Priority { low, medium, high };

    // An id from 1 on. The one with the highest priority shows, among equals the latest.
    static int set(const Value& picture, Priority priority = Priority::medium, Point offset = {});
    // Harmless when it is gone already.
    static void remove(int id);
    static void removeAll();
    // 0 for the plain one.
    static int current();
};

}  // namespace platform
