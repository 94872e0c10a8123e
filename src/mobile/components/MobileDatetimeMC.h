#pragma once

#include "fl/widget/DateNames.h"
#include "fl/widget/Panes.h"
#include "fl/widget/UIComponent2.h"
#include "mobile/Platform.h"

#include <QDateTime>

namespace fl {
class Image2;
}
namespace platform {
class PointerEvent;
class TextInput;
class TextInputEvent;
}  // namespace platform

namespace mobile {

class SpinnerCallout;

// A date to type, or to turn on wheels that an icon opens. Its type is one of `XSchema`; set it before the
// value, which is a `ZandleDate`, a `ZandleTime` or, for any other type, a `ZandleDateTime`, boxed.
//
// `change` follows when the wheels close, not what is typed.
class MobileDatetimeMC : public fl::UIComponent2, public virtual fl::IContainer2
{
    CLASS_NAME(MobileDatetimeMC, fl::UIComponent2, "quorvane.mobile.components.MobileDatetimeMC")
public:
    explicit MobileDatetimeMC(bool mouseConsumed = false, bool keysConsumed = false,
                              bool transparent = false);

    const Text& type() const { return type_; }
    void setType(const Text& type);
    Value data() const { return getValue(); }
    // A value of another kind than the type's changes nothing.
    void setData(const Value& data);
    Value getValue() const;
    // The text that stands there.
    Text getDatelist() const;
    bool isEditable() const;
    void setEditable(bool editable);
    bool dateChooserPopped() const;

    void setEnabled(bool enabled) override;
    void setFocus() override;
    void initFocus();
    void setFocusIndex(double index) override;
    double getFocusIndex() const override;
    bool mouseIn() const override { return UIComponent2::mouseIn(); }
    List<Text> getIDs() const override;
    void localize() override;

    fl::EntryReading getAccessibilityProperties() const;

protected:
    // Of the icon. A press there is none for what lies around the field.
    virtual void dateButtonDown(platform::PointerEvent& event);
    virtual void dateButtonUp(platform::PointerEvent& event);
    void changeChooserVisible();

    SpinnerCallout& dateCallout();
    fl::Image2& dateBtn();
    platform::TextInput& datelist();

    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    void textChanged(platform::TextInputEvent& input);
    // The wheels have closed.
    void dateChange();
    Text textOf(const QDateTime& date) const;
    void selectDay(const QDate& day);

    Text type_;
    Ref<SpinnerCallout> dateCallout_;
    Ref<fl::Image2> dateBtn_;
    Ref<platform::TextInput> datelist_;
};

}  // namespace mobile
