/*
 * Holds the objects of a layout, draws frames above them and selects objects with a rubber band. A
 * press on the empty canvas clears the selection and sets bandStart_, which marks the band as
 * active; moves then redraw it, and the release selects what it touches. The band's state ends in
 * removeBand, which every new press calls first.
 */
#include "fl/gui/designer/layout/LayoutCanvas.h"

#include "fl/ZandleConstants.h"
#include "fl/gui/designer/layout/LayoutObject.h"
#include "fl/util/Marks.h"
#include "fl/widget/tools/DisplayTools.h"
#include "fl/widget/tools/Outlines.h"
#include "platform/control/DragManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr std::uint32_t kFrameColour = 0x7DAAD4;

}  // namespace

LayoutCanvas::LayoutCanvas() : frames_(make<platform::Shape>()), bandShape_(make<platform::Shape>())
{
    setExplicitSize(kWidth, kHeight);
    for (const Ref<platform::Shape>& shape : {frames_, bandShape_}) {
        // Both shapes lie above the objects and would otherwise catch the presses meant for them.
        shape->setTakesPointer(false);
        addChild(shape);
    }
    listen(on::press, Handler(this, &LayoutCanvas::pressed));
}

void LayoutCanvas::add(const Ref<LayoutObject>& object)
{
    objects_.push_back(object);
    // Inserting at the index of the frames keeps the object below both the frames and the band.
    addChild(object, childIndex(frames_.get()));
}

void LayoutCanvas::remove(const Ref<LayoutObject>& object)
{
    // An object that isn't in this canvas is left alone.
    if (std::erase(objects_, object) > 0)
        object->clear();
}

void LayoutCanvas::clear()
{
    // The list is emptied before the objects are cleared, so nothing called from clear() can
    // change it during the loop.
    for (const Ref<LayoutObject>& object : std::exchange(objects_, {}))
        object->clear();
    removeBand();
}

void LayoutCanvas::showFrames(const std::vector<platform::Rect>& frames)
{
    frames_->surface().clear();
    for (const platform::Rect& frame : frames) {
        // The size of the paper comes from the server, so it is limited.
        const platform::Rect shown = frame.intersected({0, 0, kWidth, kHeight});
        if (!frame.isEmpty()) {
            GUITool::drawRect(frames_->surface(), shown.x, shown.y, shown.width, shown.height, kNaN,
                              ZandleConstants::STRONG_DOT_LINE, kFrameColour);
        }
    }
}

// ---- The rubber band.

void LayoutCanvas::pressed(platform::PointerEvent& event)
{
    removeBand();
    // A press on an object also arrives here, but it must neither start a band nor undo the
    // selection.
    if (event.target.get() != this)
        return;
    for (const Ref<LayoutObject>& object : objects_)
        object->setSelected(false);
    bandStart_ = event.local();
    GUITool::activate(*bandShape_);
    stage()->pointer().follow(*this, {this, &LayoutCanvas::moved}, {this, &LayoutCanvas::released});
}

void LayoutCanvas::moved(platform::PointerEvent& event)
{
    if (!bandStart_ || platform::DragManager::isDragging())
        return;
    const platform::Point from = *bandStart_, to = event.local();
    // Works for any drag direction: from (10, 20) to (4, 25) gives x 4, y 20, width 7 and height
    // 6. The added 1 includes the pixel at the far end.
    band_ = {std::trunc(std::min(from.x, to.x)), std::trunc(std::min(from.y, to.y)),
             std::trunc(std::abs(to.x - from.x) + 1), std::trunc(std::abs(to.y - from.y) + 1)};
    platform::Surface& surface = bandShape_->surface();
    surface.clear();
    surface.lineStyle({.colour = marks::kRange, .snapped = true});
    surface.fill(marks::kRange, 0.25);
    surface.rect(band_.x, band_.y, band_.width, band_.height);
    surface.endFill();
}

void LayoutCanvas::released(platform::PointerEvent& event)
{
    for (const Ref<LayoutObject>& object : objects_) {
        // Touching an object is enough, it needn't lie inside the band. A cancelled touch selects
        // nothing.
        if (!event.cancelledTouch && band_.intersects(object->entryBounds()))
            object->setSelected(true);
    }
    // Only after the loop, because this resets band_.
    removeBand();
}

void LayoutCanvas::removeBand()
{
    // Does nothing unless a band is active. Emptying bandStart_ also makes later moves return
    // early.
    if (!std::exchange(bandStart_, {}))
        return;
    band_ = {};
    bandShape_->surface().clear();
}

}  // namespace fl
