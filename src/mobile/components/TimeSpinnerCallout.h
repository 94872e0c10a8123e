#pragma once

#include "mobile/components/WheelCallout.h"

#include <QDateTime>

namespace mobile {

// Picks a time of day, on a 24-hour clock wherever the device is; or a date. Its owner reads it when the
// callout closes.
class TimeSpinnerCallout : public WheelCallout
{
    CLASS_NAME(TimeSpinnerCallout, WheelCallout, "quorvane.mobile.components.TimeSpinnerCallout")
public:
    // A display mode of the date spinner. Without a date it begins with now.
    explicit TimeSpinnerCallout(const Text& displayMode = u"date", const QDateTime& date = {});

    QDateTime getTime() const;
};

}  // namespace mobile
