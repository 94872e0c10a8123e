#include "fl/data/vs/vslayout/DeviceInfo.h"

#include "fl/util/Fields.h"

namespace fl {

Text DeviceInfo::getName(bool isStored) const
{
    return isStored || name_ ? name_ : getSizeString();
}

Text DeviceInfo::getSizeString() const
{
    const Text min = minWidth_ == -1 ? Text(u"") : platform::numberText(minWidth_);
    return maxWidth_ == -1 ? min : min + u"-" + platform::numberText(maxWidth_);
}

void DeviceInfo::describe(Fields& f)
{
    f.element("deviceInfo");
    f.attribute("id", id_);
    f.attribute("minWidth", minWidth_);
    f.attribute("maxWidth", maxWidth_);
    f.child("name", name_);
    f.child("description", description_);
}

}  // namespace fl
