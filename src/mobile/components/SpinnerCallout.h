#pragma once

#include "fl/widget/list/ChoiceCallout.h"
#include "mobile/components/WheelCallout.h"

namespace platform {
class Wheel;
}

namespace mobile {

class MobileDateSpinner;

// What a touch screen has in place of a drop-down list and of a calendar: one wheel of items, or wheels of a
// date. Each turn is told by `MobileEvent::SPINNER_CHANGE`.
//
// With dates, a tap on the selected row closes it. A list is closed by its owner.
class SpinnerCallout : public WheelCallout, public fl::IChoiceCallout
{
    CLASS_NAME(SpinnerCallout, WheelCallout, "quorvane.mobile.components.SpinnerCallout")
public:
    // A list. Any other type is a display mode of the date spinner.
    inline static const Text NORMAL = u"normal";

    SpinnerCallout();

    const Text& type() const { return type_; }
    void setType(const Text& type);
    // None for a list.
    MobileDateSpinner* dateSpinner() const;

    // Of a list. Its width is that of the widest item; who knows that spares the search.
    const Ref<platform::AnyList>& dataProvider() const { return items_; }
    void setDataProvider(const Ref<ValueList>& items) override { setItems(items, {}); }
    void setItems(const Ref<platform::AnyList>& items, const Value& widest);
    // What the wheel shows; -1 and none without one. Setting what was set last changes nothing, wherever the
    // user has turned since.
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
    // Waiting for the next properties pass.
    bool isListNew_ = false;
    bool isIndexNew_ = false;
    bool isItemNew_ = false;
};

}  // namespace mobile
