/*
 * Switches a callout between one wheel of list items and a date spinner, and reports turns of
 * either as the same kind of event. setType builds the wheels; wheel_ is set only in list mode, so
 * a null wheel_ marks date mode for the other methods. The setters for list, index and item only
 * record the wish and raise a flag. commitProperties then carries the wishes over to the wheel in
 * a fixed order.
 */
#include "mobile/components/SpinnerCallout.h"

#include "fl/util/Boxed.h"
#include "fl/util/ZandleDates.h"
#include "mobile/components/MobileDateSpinner.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/util/MobileTool.h"
#include "platform/text/TextFormat.h"

namespace mobile {

namespace {

// The index of an item; -1 when the list doesn't have it.
int indexOf(const platform::AnyList& items, const Value& item)
{
    for (int i = 0; i < items.size(); ++i) {
        if (items.valueAt(i) == item)
            return i;
    }
    return -1;
}

}  // namespace

SpinnerCallout::SpinnerCallout()
{
    setType(NORMAL);
}

void SpinnerCallout::setType(const Text& type)
{
    if (type_ == type)
        return;
    type_ = type;
    if (type == NORMAL) {
        wheel_ = make<platform::Wheel>();
        wheel_->setPercentWidth(100);
        wheel_->listen(on::change, Handler(this, &SpinnerCallout::wheelTurned));
        const Ref<platform::WheelGroup> group = makeGroup();
        group->addElement(wheel_);
        setWheels(group);
        // A wheel made here has no items yet, so a list that was set earlier must be handed over
        // again.
        isListNew_ = bool(items_);
        requestProperties();
        return;
    }
    // From here on the index getter gives -1 and the item getter an empty value.
    wheel_.reset();
    // Going from one date mode to another keeps the spinner and its listener; only the display
    // mode changes.
    if (!dateSpinner()) {
        const Ref<MobileDateSpinner> dates = make<MobileDateSpinner>();
        dates->listen(on::change, Handler(this, &SpinnerCallout::dateTurned));
        setWheels(dates);
    }
    dateSpinner()->setDisplayMode(type);
}

MobileDateSpinner* SpinnerCallout::dateSpinner() const
{
    return dynamic_cast<MobileDateSpinner*>(wheels());
}

void SpinnerCallout::setItems(const Ref<platform::AnyList>& items, const Value& widest)
{
    items_ = items;
    widestItem_ = widest;
    isListNew_ = true;
    requestProperties();
}

int SpinnerCallout::selectedIndex() const
{
    return wheel_ ? wheel_->selectedIndex() : -1;
}

void SpinnerCallout::setSelectedIndex(int index)
{
    if (askedIndex_ == index)
        return;
    askedIndex_ = index;
    isIndexNew_ = true;
    requestProperties();
}

Value SpinnerCallout::selectedItem() const
{
    return wheel_ ? wheel_->selectedItem() : Value();
}

void SpinnerCallout::setSelectedItem(const Value& item)
{
    if (askedItem_ == item)
        return;
    askedItem_ = item;
    isItemNew_ = true;
    requestProperties();
}

void SpinnerCallout::commitProperties()
{
    WheelCallout::commitProperties();
    // The flags stay raised while there is no wheel, so the wishes wait until a wheel exists.
    if (!wheel_)
        return;
    // The list goes first because the index and the item are positions in it. The item comes after
    // the index and so wins when both were set before one pass.
    if (std::exchange(isListNew_, false)) {
        // It may be the same list with other members.
        if (wheel_->items() == items_)
            wheel_->itemsChanged();
        else
            wheel_->setItems(items_);
        wheel_->setTypicalItem(widestItem_ ? widestItem_ : findWidest());
    }
    if (std::exchange(isIndexNew_, false))
        wheel_->setSelectedIndex(askedIndex_);
    if (std::exchange(isItemNew_, false) && items_)
        wheel_->setSelectedIndex(indexOf(*items_, askedItem_));
}

Value SpinnerCallout::findWidest() const
{
    // Measures in the wheel's own font, so it needs wheel_; commitProperties calls it only after
    // checking that.
    platform::TextFormat format;
    format.family = wheel_->styleText(u"fontFamily");
    format.size = wheel_->styleNumber(u"fontSize");
    return items_ ? MobileTool::getLongestLabel(*items_, format) : Value();
}

void SpinnerCallout::selectedRowTapped()
{
    if (dateSpinner())
        close();
}

void SpinnerCallout::wheelTurned()
{
    tell(recordOf({{u"selectedItem", selectedItem()}}));
}

void SpinnerCallout::dateTurned()
{
    const QDateTime& date = dateSpinner()->selectedDate();
    const double time = double(date.toMSecsSinceEpoch());
    // The item entry is present but empty for dates, so both kinds of change carry the key
    // selectedItem.
    tell(recordOf(
        {{u"selectedItem", {}}, {u"selectedDate", fl::boxed(fl::ZandleDateTime::fromMilliseconds(time))}}));
}

void SpinnerCallout::tell(const Ref<Record>& change)
{
    send(make<MobileEvent>(MobileEvent::SPINNER_CHANGE, change));
}

}  // namespace mobile
