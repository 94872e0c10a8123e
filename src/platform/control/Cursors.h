#pragma once

#include "platform/base/Value.h"
#include "platform/display/Geometry.h"

#include <functional>

class QImage;

namespace platform {

// The picture that follows a mouse. A finger shows none, but the ids are given out all the same.
class Cursors
{
public:
    enum class Priority { low, medium, high };

    // The address of a drawing, and where its top left corner lies relative to the point that the mouse aims
    // at. Without a drawing it is the system's plain cursor.
    struct Look
    {
        Text picture;
        Point offset;

        bool operator==(const Look&) const = default;
        // The picture with a light rim, so that it shows on any background.
        QImage image(double pixelRatio) const;
    };

    // Adds a cursor and gives its id, counted from 1. The cursor with the highest priority shows; among
    // equals, the latest.
    static int add(const Value& picture, Priority priority = Priority::medium, Point offset = {});
    // Does nothing when the cursor is gone already.
    static void remove(int id);
    static void removeAll();
    // The id of the cursor that shows; 0 for the system's plain one.
    static int current();
    static Look look();
    // `show` is called whenever another cursor may have become the current one. The window shows it.
    static void onChange(std::function<void()> show);
};

}  // namespace platform
