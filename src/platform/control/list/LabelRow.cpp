#include "platform/control/list/LabelRow.h"

#include "platform/control/Label.h"
#include "platform/control/list/Items.h"

namespace platform {

LabelRow::LabelRow(LabelFunction labelOf) : labelOf_(std::move(labelOf)) {}

void LabelRow::createChildren()
{
    label_ = make<Label>();
    label_->setCentred(true);
    label_->setTakesPointer(false);
    addChild(label_);
}

Label& LabelRow::label() const
{
    return *label_;
}

void LabelRow::itemChanged()
{
    label_->setText(labelOf_ ? labelOf_(item()) : labelOf(item()));
}

void LabelRow::lookChanged()
{
    ListRow::lookChanged();
    label_->setStyle(u"color", isSelected() ? style(u"selectedTextColor") : Value());
}

void LabelRow::updateDisplayList(double width, double height)
{
    ListRow::updateDisplayList(width, height);
    const double left = styleNumber(u"paddingLeft", 0);
    label_->move(left, 0);
    label_->setActualSize(std::max(0.0, width - left - styleNumber(u"paddingRight", 0)), height);
}

}  // namespace platform
