/*
 * Draws the signs of a drag and keeps their shapes for reuse. Lines, tip and ghost are children of
 * the box, while guides are added to its parent, so the box needs a parent before the first guide.
 * Each redraw calls clearLines() before it asks for guides again, and end() closes the drag.
 */
#include "fl/gui/resize/DragFeedback.h"

#include "fl/widget/text/Label2.h"
#include "fl/widget/tools/DisplayTools.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Renderer.h"
#include "platform/display/Surface.h"

namespace fl {

DragFeedback::DragFeedback(platform::Component& box) : box_(box), lines_(make<platform::Shape>())
{
    lines_->setTakesPointer(false);
    box_.addChild(lines_);
}

platform::Shape& DragFeedback::addGuide()
{
    // Shapes are reused in order: after clearLines() the first two calls return the first two
    // guides, and only a third may make a new one.
    if (guidesInUse_ == guides_.size()) {
        guides_.push_back(make<platform::Shape>());
        guides_.back()->setTakesPointer(false);
        guides_.back()->setTakesRoom(false);
        GUITool::addElement(box_.parent(), guides_.back());
    }
    return *guides_[guidesInUse_++];
}

void DragFeedback::clearLines()
{
    lines_->surface().clear();
    for (const Ref<platform::Shape>& guide : guides_)
        guide->surface().clear();
    guidesInUse_ = 0;
}

void DragFeedback::showTip(const Text& text, platform::Point place)
{
    if (!tip_) {
        tip_ = make<Label2>();
        tip_->setStyleName(u"resizeTip");
        tip_->setBackground(box_.styleNumber(u"themeBackground"));
        tip_->setTakesPointer(false);
        tip_->setTakesRoom(false);
        box_.addChild(tip_);
    }
    tip_->setText(text);
    tip_->move(place.x, place.y);
    tip_->setVisible(true);
    GUITool::activate(*tip_);
}

void DragFeedback::showGhost(platform::DisplayObject& object, const platform::Rect& part,
                             platform::Point place)
{
    // Later steps of the drag keep the first picture, whatever part or place they pass.
    if (ghost_)
        return;
    ghost_ = make<platform::Bitmap>(platform::snapshot(object, part));
    ghost_->setSmooth(true);
    ghost_->setOpacity(0.5);
    ghost_->setTakesPointer(false);
    ghost_->move(place.x, place.y);
    box_.addChild(ghost_);
}

void DragFeedback::end()
{
    if (tip_)
        tip_->setVisible(false);
    // The guides are taken out of the parent, but the tip above is only hidden and serves the next
    // drag.
    for (const Ref<platform::Shape>& guide : std::exchange(guides_, {}))
        GUITool::removeElement(guide->parent(), guide.get());
    guidesInUse_ = 0;
    box_.removeChild(std::exchange(ghost_, {}).get());
}

}  // namespace fl
