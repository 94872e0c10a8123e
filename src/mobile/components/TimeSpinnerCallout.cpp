/*
 * Puts a date spinner into a wheel callout and reads the chosen date back from it.
 */
#include "mobile/components/TimeSpinnerCallout.h"

#include "mobile/components/MobileDateSpinner.h"
#include "platform/control/Look.h"

namespace mobile {

namespace {

// A spinner without seconds, which no schedule needs.
class MinuteSpinner : public MobileDateSpinner
{
    CLASS_NAME(MinuteSpinner, MobileDateSpinner, "quorvane.mobile.components.MinuteSpinner")
protected:
    Ref<platform::Wheel> makeWheel(platform::DateField field, int index, int count) override
    {
        const Ref<platform::Wheel> wheel = MobileDateSpinner::makeWheel(field, index, count);
        // The base makes the wheel for the seconds too; it is only hidden.
        platform::showPart(wheel.get(), field != platform::DateField::second);
        return wheel;
    }
};

}  // namespace

TimeSpinnerCallout::TimeSpinnerCallout(const Text& displayMode, const QDateTime& date)
{
    const Ref<MinuteSpinner> spinner = make<MinuteSpinner>();
    spinner->setDisplayMode(displayMode);
    spinner->setSelectedDate(date);
    // German notation counts hours from 0 to 23, so half past three in the afternoon shows as
    // 15:30 without an AM/PM choice.
    spinner->setStyle(u"locale", u"de-DE");
    setWheels(spinner);
}

QDateTime TimeSpinnerCallout::getTime() const
{
    // The reference cast throws std::bad_cast if the wheels are ever replaced by another type.
    return dynamic_cast<const MinuteSpinner&>(*wheels()).selectedDate();
}

}  // namespace mobile
