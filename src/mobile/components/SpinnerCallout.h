#pragma once

#include "fl/widget/list/ChoiceCallout.h"
#include "mobile/components/WheelCallout.h"

namespace platform {
class Wheel;
}

namespace mobile {

class MobileDateSpinner;

// What a touch screen has instead of drop-down lists and calendars: one wheel of items, or the wheels of a
// date. Each turn sends `MobileEvent::SPINNER_CHANGE`.
//
// With dates, a tap on the selected row closes it. With a list, its owner closes it.
class SpinnerCallout : public WheelCallout, public fl::IChoiceCallout
{
    CLASS_NAME(SpinnerCallout, WheelCallout, "quorvane.mobile.components.SpinnerCallout")
public:
    // The type for a list. Any other type is a display mode of the date spinner.
    inline static const Text NORMAL = u"normal";

    SpinnerCallout();

    const Text& type() const { return type_; }
    void setType(const Text& type);
    // Null for a list.
    MobileDateSpinner* dateSpinner() const;

    // The items of a list. The widest item gives the width; a caller that knows it saves the search.
    const Ref<platform::AnyList>& dataProvider() const { return items_; }
    void setDataProvider(const Ref<ValueList>& items) override { setItems(items, {}); }
    void setItems(const Ref<platform::AnyList>& items, const Value& widest);
    // What the wheel shows; -1 and none when there is no wheel. Setting the value that was set last changes
    // nothing, even if the user has turned the wheel since.
    int selectedIndex() const;
    void setSelectedIndex(int index) override;
    Value selectedItem() const override;
    void setSelectedItem(const Value& item);

protected:
    void commitProperties() override;
    void selectedRowTapped() override;

private:
    Value findWidest() const;
    void wheelTurned();
    void dateTurned();
    void tell(const Ref<Record>& change);

    Text type_;
    Ref<platform::Wheel> wheel_;
    Ref<platform::AnyList> items_;
    Value widestItem_;
    int askedIndex_ = 0;
    Value askedItem_;
    // What the next properties pass has to do.
    bool isListNew_ = false;
    bool isIndexNew_ = false;
    bool isItemNew_ = false;
};

}  // namespace mobile
