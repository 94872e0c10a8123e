#include "fl/gui/resize/PixelResizeBox.h"

#include "platform/control/DragManager.h"

namespace fl {

void PixelResizeBox::thisMouseMove(platform::PointerEvent& event)
{
    AbstractResizeBox::thisMouseMove(event);
    if (heldHandler() && !platform::DragManager::isDragging())
        send(OBJECT_IMMEDIATE_RESIZE);
}

// The shape stays a pixel inside the sheet, unless it was nearer to an edge already.
void PixelResizeBox::processMoving()
{
    const auto least = [](double before) { return std::min(before, 1.0) - RESIZE_HANDLE_WIDTH / 2; };
    const Position pointer = pointerPlace();
    const Position place = getMovedPosition(
        std::max(pointer.x + getMouseOffset().x - (isAtLeft() ? 0 : width()), least(component()->x())),
        std::max(pointer.y + getMouseOffset().y - (isAtTop() ? 0 : height()), least(component()->y())));
    move(place.x, place.y);
    send(BOX_MOVING);
}

Dimension PixelResizeBox::getMinSize() const
{
    return {MIN_SIZE + RESIZE_HANDLE_WIDTH, MIN_SIZE + RESIZE_HANDLE_WIDTH};
}

// The answer is true for nearly every release of a handle, so the shape sends its place again.
bool PixelResizeBox::isMoved(const platform::Rect& region) const
{
    return component() &&
           (region.x + getPixelOff() != component()->x() || region.y + getPixelOff() != component()->y());
}

}  // namespace fl
