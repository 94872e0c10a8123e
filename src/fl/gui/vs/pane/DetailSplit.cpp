#include "fl/gui/vs/pane/DetailSplit.h"

#include "fl/ContextManager.h"
#include "fl/widget/button/Button2.h"
#include "platform/control/pane/DividedBox.h"
#include "platform/store/SharedStore.h"

namespace fl {

using platform::DividedBox;

namespace {

constexpr char16_t kStoreKey[] = u"detailPercent";

}  // namespace

DetailSplit::DetailSplit(DividedBox& box, const Ref<platform::Component>& detail, const Callback<>& closed)
    : box_(&box), detail_(detail), button_(make<Button2>())
{
    const Ref<platform::SharedStore> shared = ContextManager::getShared();
    if (const double stored = shared ? platform::readInt(shared->get(kStoreKey).text()) : kNaN;
        !std::isnan(stored))
        percent_ = std::clamp(stored, 0.0, 100.0);
    detail->setPercentWidth(100);
    box.addElement(detail);
    divideHeight();
    box.listen(on::updateComplete, Handler(this, &DetailSplit::placeButton));
    box.listen(DividedBox::dividerRelease, Handler(this, &DetailSplit::dividerReleased));

    button_->setStyleName(u"closeDetail");
    button_->setToolTip(ContextManager::getString(u"Close Show Detail Pane"));
    button_->setTakesRoom(false);
    button_->listen(on::tap, Handler(this, u"close", [closed] { closed(); }));
    box.parent()->addChild(button_);
}

void DetailSplit::divideHeight()
{
    platform::componentOf(box_->elementAt(0))->setPercentHeight(100 - percent_);
    detail_->setPercentHeight(percent_);
}

void DetailSplit::remove()
{
    box_->removeElement(detail_.get());
    platform::componentOf(box_->elementAt(0))->setPercentHeight(100);
    button_->parent()->removeChild(button_.get());
}

bool DetailSplit::isInDetail(double y) const
{
    return y > (1 - percent_ / 100) * (box_->height() - box_->dividerThickness());
}

void DetailSplit::placeButton()
{
    const double side = button_->styleNumber(u"closeSize");
    const double divider = box_->y() + box_->dividerPosition(0) + box_->dividerThickness() / 2;
    button_->move(box_->width() - side - 5, std::round(divider - side / 2));
    button_->setActualSize(side, side);
}

void DetailSplit::dividerReleased()
{
    const double room = box_->height() - box_->dividerThickness();
    if (!(room > 0))
        return;
    percent_ = platform::nearest(100 * (room - box_->dividerPosition(0)) / room);
    divideHeight();
    if (const Ref<platform::SharedStore> shared = ContextManager::getShared())
        shared->put(kStoreKey, textOf(percent_));
}

}  // namespace fl
