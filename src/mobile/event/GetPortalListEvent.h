#pragma once

#include "fl/control/AssetEvent.h"
#include "mobile/Platform.h"

namespace mobile {

// Asks for the entries of a folder in the repository.
class GetPortalListEvent : public fl::AssetEvent
{
    CLASS_NAME(GetPortalListEvent, fl::AssetEvent, "quorvane.mobile.event.GetPortalListEvent",
               "quorvane.analytic.composition.event.mobile.GetPortalListEvent")
public:
    explicit GetPortalListEvent(const Value& entry = {}) { putObject(u"entry", entry); }
};

}  // namespace mobile
