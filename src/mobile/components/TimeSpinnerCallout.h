#pragma once

#include "mobile/components/WheelCallout.h"

#include <QDateTime>

namespace mobile {

// Picks a time of day, on a 24-hour clock whatever the device's own, or a date. Its owner reads the choice
// when it closes.
class TimeSpinnerCallout : public WheelCallout
{
    CLASS_NAME(TimeSpinnerCallout, WheelCallout, "quorvane.mobile.components.TimeSpinnerCallout")
public:
    // Takes a display mode of the date spinner. Without a date it starts with the current time.
    explicit TimeSpinnerCallout(const Text& displayMode = u"date", const QDateTime& date = {});

    QDateTime getTime() const;
};

}  // namespace mobile
