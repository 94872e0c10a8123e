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

    // What the drop does, and, in `dragComplete`, what it did.
    DragAction action = DragAction::move;
    Ref<Component> source;
};

// Drags things from one component to another, inside the display tree: moves, releases and timers go on.
class DragManager
{
public:
    // Payloads under their format names; one that is a call is asked only when it is needed. The picture's
    // corner lies at the pointer less the offset.
    static void start(Component& source, const Ref<Record>& payloads, const QImage& picture,
                      Point offset = {}, double alpha = 0.7);
    static bool isDragging();
    static bool has(const Text& format);
    static Value payload(const Text& format);

    // From `dragEnter`, or later from any move: the component takes what would be dropped on it now.
    static void accept(Component& target);
    // What a drop here would do; none refuses it.
    static void setAction(DragAction action);
};

}  // namespace platform
