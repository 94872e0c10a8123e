#pragma once

#include "fl/control/AssetEvent.h"

namespace fl {

class AssetEntry;

// Opens the viewsheet or worksheet of "entry". Asking for a sheet again while it opens asks nothing.
class OpenSheetEvent : public AssetEvent
{
    CLASS_NAME(OpenSheetEvent, AssetEvent, "quorvane.fl.control.OpenSheetEvent")
public:
    explicit OpenSheetEvent(const Ref<AssetEntry>& entry = {});
    bool equals(const Value& other) const override;
};

}  // namespace fl
