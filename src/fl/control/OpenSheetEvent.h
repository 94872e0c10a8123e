#pragma once

#include "fl/control/AssetEvent.h"

namespace fl {

// Opens the viewsheet or worksheet of "entry". Asking for a sheet again while it opens asks nothing.
class OpenSheetEvent : public AssetEvent
{
    CLASS_NAME(OpenSheetEvent, AssetEvent, "quorvane.fl.control.OpenSheetEvent")
public:
    explicit OpenSheetEvent(const Value& entry = {}) { putObject(u"entry", entry); }
    bool equals(const Value& other) const override;
};

}  // namespace fl
