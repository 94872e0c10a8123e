#include "mobile/components/LastingSpinner.h"

#include "platform/display/Stage.h"

namespace mobile {

LastingSpinner::LastingSpinner(double size)
    : end_(make<Timer>(1000, 1, Callback<>(this, [this] { setVisible(false); })))
{
    const double scaled = size * platform::densityScale();
    setExplicitSize(scaled, scaled);
    setVisible(false);
}

}  // namespace mobile
