#include "mobile/skins/FeedbackCalloutSkin.h"

namespace mobile {

platform::Size FeedbackCalloutSkin::arrowSize() const
{
    return {12, 9};
}

}  // namespace mobile
