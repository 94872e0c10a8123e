#pragma once

#include "mobile/Platform.h"
#include "platform/control/Progress.h"

namespace mobile {

// A busy sign that stays a second longer than the work that it stands for, so that it never just flashes.
class LastingSpinner : public platform::BusySpinner
{
    CLASS_NAME(LastingSpinner, platform::BusySpinner, "quorvane.mobile.components.LastingSpinner")
public:
    // `size` is in pixels of the lowest density.
    explicit LastingSpinner(double size = 75);

    void show()
    {
        end_->stop();
        setVisible(true);
    }
    void hide()
    {
        if (isVisible())
            end_->restart();
    }

private:
    const Ref<Timer> end_;
};

}  // namespace mobile
