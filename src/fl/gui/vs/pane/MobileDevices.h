#pragma once

#include "fl/control/Contexts.h"

namespace fl {

// Stores the devices for which layouts can be made, as the server sends them.
class MobileDeviceListener : public Object, public WSObserver
{
    CLASS_NAME(MobileDeviceListener, Object, "quorvane.fl.gui.vs.MobileDeviceListener")
public:
    void notify(const Text& name, const Value& body) override;

    Ref<ValueList> mobileDevices = make<ValueList>();
    bool readOnly = true;
};

}  // namespace fl
