/*
 * Lays out a row with a text and a selection mark, which can stand on either side. New items
 * change only the text, and a new look changes only the mark; changing the side asks for a new
 * layout.
 */
#include "mobile/components/renderer/LabelItemRenderer2.h"

#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/control/list/Items.h"
#include "platform/display/Stage.h"

namespace mobile {

LabelItemRenderer2::LabelItemRenderer2() : label_(make<platform::Label>()), selector_(make<Selector>())
{
    label_->setCentred(true);
    label_->setTakesPointer(false);
    selector_->setTakesPointer(false);
    selector_->setChildrenTakePointer(false);
}

void LabelItemRenderer2::createChildren()
{
    addChild(label_);
    addChild(selector_);
}

void LabelItemRenderer2::setSelectAlignment(Selector::Side side)
{
    // Setting the same side again costs no layout.
    if (std::exchange(selectAlignment_, side) != side)
        requestLayout();
}

void LabelItemRenderer2::itemChanged()
{
    label_->setText(platform::labelOf(item()));
}

void LabelItemRenderer2::lookChanged()
{
    ListRow::lookChanged();
    selector_->setSelected(isSelected());
}

void LabelItemRenderer2::updateDisplayList(double width, double height)
{
    ListRow::updateDisplayList(width, height);
    const platform::Edges padding = platform::paddingOf(*this);
    // The mark grows with the density: at 120 it is 20 wide. A row of 320 with paddings of 10 then
    // leaves 280 for the text. On the right the mark starts at 290, on the left at 10 with the
    // text from 30.
    const double mark = platform::Stage::current()->density() / 6.0;
    const double room = std::max(0.0, width - padding.left - padding.right - mark);
    const bool isLeft = selectAlignment_ == Selector::Side::left;
    selector_->setActualSize(mark, height);
    selector_->move(isLeft ? padding.left : padding.left + room, 0);
    label_->setActualSize(room, height);
    label_->move(isLeft ? padding.left + mark : padding.left, 0);
}

}  // namespace mobile
