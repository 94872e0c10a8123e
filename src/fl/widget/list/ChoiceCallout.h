#pragma once

#include "fl/Platform.h"

namespace fl {

// What a combo box on a touch screen opens instead of its list: a wheel with the same items. The skin offers
// it as the parts "callout" and "dropDown".
class IChoiceCallout
{
public:
    // Sent when the user has turned the wheel. Its data is a record with the new `selectedItem`.
    inline static const Name SPINNER_CHANGE = u"spinnerChange";

    virtual void setDataProvider(const Ref<ValueList>& items) = 0;
    // -1 leaves the wheel where it is.
    virtual void setSelectedIndex(int index) = 0;
    virtual Value selectedItem() const = 0;

protected:
    ~IChoiceCallout() = default;
};

}  // namespace fl
