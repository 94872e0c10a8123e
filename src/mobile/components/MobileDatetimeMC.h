#pragma once

#include "fl/widget/date/DateField.h"
#include "mobile/Platform.h"

#include <QDateTime>

namespace mobile {

class SpinnerCallout;

// A date to type, or to choose on wheels that open from an icon.
//
// `change` is sent when the wheels close, not while typing.
class MobileDatetimeMC : public fl::DateField
{
    CLASS_NAME(MobileDatetimeMC, fl::DateField, "quorvane.mobile.components.MobileDatetimeMC")
public:
    explicit MobileDatetimeMC(bool mouseConsumed = false, bool keysConsumed = false,
                              bool transparent = false);

    void setType(const Text& type) override;
    void setData(const Value& data) override;
    Value getValue() const override;
    bool dateChooserPopped() const override;

    // Also closes the wheels.
    void setFocus() override;
    List<Text> getIDs() const override;
    void localize() override;

protected:
    void changeChooserVisible() override;
    SpinnerCallout& dateCallout() const;

    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    // Called when the wheels have closed.
    void dateChange();
    Text textOf(const QDateTime& date) const;

    Ref<SpinnerCallout> dateCallout_;
};

}  // namespace mobile
