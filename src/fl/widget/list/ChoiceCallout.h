#pragma once

#include "fl/Platform.h"

namespace fl {

// What a combo box opens on a touch screen in place of its list: a wheel with the same items. Its skin offers
// it as the parts "callout" and "dropDown".
class IChoiceCallout
{
public:
    // The user has turned the wheel: a record with the new `selectedItem`.
    inline static const Name SPINNER_CHANGE = u"spinnerChange";

    virtual void setDataProvider(const Ref<ValueList>& items) = 0;
    // -1 leaves the wheel where it is.
    virtual void setSelectedIndex(int index) = 0;
    virtual Value selectedItem() const = 0;

protected:
    ~IChoiceCallout() = default;
};

}  // namespace fl
