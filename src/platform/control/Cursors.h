#pragma once

#include "platform/base/Value.h"
#include "platform/display/Geometry.h"

#include <functional>

class QImage;

namespace platform {

// The picture that follows a mouse. A finger has none, but whoever asks finds the same ids.
class Cursors
{
public:
    enum class Priority { low, medium, high };

    // The address of a drawing, and where its corner lies from the point that is aimed at. None for the plain
    // one.
    struct Look
    {
        Text picture;
        Point offset;

        bool operator==(const Look&) const = default;
        // With a light rim, so that it shows on any ground.
        QImage image(double pixelRatio) const;
    };

    // An id from 1 on. The one with the highest priority shows, among equals the latest.
    static int set(const Value& picture, Priority priority = Priority::medium, Point offset = {});
    // Harmless when it is gone already.
    static void remove(int id);
    static void removeAll();
    // 0 for the plain one.
    static int current();
    static Look look();
    // Told whenever another one may be the current one: the window shows it.
    static void onChange(std::function<void()> show);
};

}  // namespace platform
