#include "fl/gui/resize/DragFeedback.h"

#include "fl/widget/text/Label2.h"
#include "fl/widget/tools/DisplayTools.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Renderer.h"

namespace fl {

DragFeedback::DragFeedback(platform::Component& box) : box_(box), lines_(make<platform::Shape>())
{
    lines_->setTakesPointer(false);
    box_.addChild(lines_);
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
    box_.removeChild(std::exchange(ghost_, {}).get());
}

}  // namespace fl
