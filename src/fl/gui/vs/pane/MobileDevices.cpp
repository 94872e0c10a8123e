#include "fl/gui/vs/pane/MobileDevices.h"

#include "fl/ZandleConstants.h"

namespace fl {

void MobileDeviceListener::notify(const Text& name, const Value& body)
{
    const Ref<Record> data = name == ZandleConstants::DATA_MESSAGE ? body.record() : nullptr;
    if (!data || !data->get(u"devices").list())
        return;
    mobileDevices = data->get(u"devices").list();
    readOnly = data->get(u"readOnly").flag();
}

}  // namespace fl
