#pragma once

#include "platform/display/InputEvents.h"

#include <QImage>

namespace platform {

class Component;

namespace on {

inline const Name dragEnter = u"dragEnter";
inline const Name dragOver = u"dragOver";
inline const Name dragExit = u"dragExit";
inline const Name dragDrop = u"dragDrop";
inline const Name dragComplete = u"dragComplete";  // to the source, once

}  // namespace on

enum class DragAction { none, copy, move };

class DragEvent : public PointerEvent
{
    CLASS_NAME(DragEvent, PointerEvent, "quorvane.DragEvent")
public:
    explicit DragEvent(Name type = {}) : PointerEvent(type) {}

    Ref<Event> copy() const override;

    // What a drop would do; in `dragComplete`, what it did.
    DragAction action = DragAction::move;
    Ref<Component> source;
};

// Drags things from one component to another within the display tree. Other events and timers go on
// meanwhile.
class DragManager
{
public:
    // The payloads are named by their formats; one that is a `Call` is made only when it is asked for. The
    // picture's top left corner lies at the pointer minus the offset.
    static void start(Component& source, const Ref<Record>& payloads, const QImage& picture,
                      Point offset = {}, double alpha = 0.7);
    static bool isDragging();
    static bool has(const Text& format);
    static Value payload(const Text& format);

    // Called by a component in answer to `dragEnter`, or to a later move: from now on a drop goes to it.
    static void accept(Component& target);
    // Says what a drop here would do; `none` refuses it.
    static void setAction(DragAction action);
};

}  // namespace platform
