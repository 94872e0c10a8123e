#include "mobile/components/MonthSpinnerCallout.h"

#include "platform/control/input/Wheel.h"

namespace mobile {

MonthSpinnerCallout::MonthSpinnerCallout(const Ref<ValueList>& first, const Ref<ValueList>& second)
{
    const Ref<platform::WheelGroup> group = makeGroup();
    const auto add = [&](const Ref<ValueList>& values) {
        const Ref<platform::Wheel> wheel = make<platform::Wheel>();
        wheel->setItems(values);
        group->addElement(wheel);
        return wheel;
    };
    first_ = add(first);
    if (second)
        second_ = add(second);
    setWheels(group);
}

void MonthSpinnerCallout::setData(const Value& data)
{
    const Ref<ValueList> pair = data.list();
    const Value first = pair && !pair->isEmpty() ? pair->at(0) : data;
    if (first.isNumber())
        first_->setSelectedIndex(platform::toInt32(first.number()));
    if (second_ && pair && pair->size() > 1)
        second_->setSelectedIndex(platform::toInt32(pair->at(1).number()));
}

Value MonthSpinnerCallout::getData() const
{
    if (!second_)
        return first_->selectedIndex();
    return listOf<Value>({first_->selectedIndex(), second_->selectedIndex()});
}

}  // namespace mobile
