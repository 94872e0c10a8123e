#include "mobile/skins/FeedbackCalloutSkin.h"

#include "platform/display/Stage.h"

namespace mobile {

platform::Size FeedbackCalloutSkin::arrowSize() const
{
    const double scale = platform::densityScale();
    return {12 * scale, 9 * scale};
}

}  // namespace mobile
