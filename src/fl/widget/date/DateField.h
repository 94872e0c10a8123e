#pragma once

#include "fl/widget/base/Panes.h"
#include "fl/widget/base/UIComponent2.h"
#include "fl/widget/date/DateNames.h"

#include <QDate>

namespace platform {
class PointerEvent;
class TextInput;
class TextInputEvent;
}  // namespace platform

namespace fl {

class Image2;

// What entry fields for dates share: a day to type, and an icon that opens something to pick it from. The
// type is one of `XSchema`, "timeInstant" at first; set it before the value, which is a `ZandleDate`, a
// `ZandleTime` or a `ZandleDateTime`, boxed.
class DateField : public UIComponent2, public virtual IContainer2
{
    CLASS_NAME(DateField, UIComponent2, "quorvane.fl.widget.DateField")
public:
    const Text& type() const { return type_; }
    virtual void setType(const Text& type) { type_ = type; }
    Value data() const { return getValue(); }
    // A value of another kind than the type's changes nothing.
    virtual void setData(const Value& data) = 0;
    virtual Value getValue() const = 0;
    // The text that stands there.
    const Text& getDatelist() const;
    bool isEditable() const;
    void setEditable(bool editable);
    virtual bool dateChooserPopped() const = 0;

    void setEnabled(bool enabled) override;
    virtual void initFocus();
    void setFocusIndex(double index) override;
    double getFocusIndex() const override;
    bool mouseIn() const override { return UIComponent2::mouseIn(); }
    virtual EntryReading getAccessibilityProperties() const;

protected:
    static constexpr double MIN_LIST_WIDTH = 86;

    DateField(const Ref<platform::TextInput>& datelist, bool mouseConsumed, bool keysConsumed,
              bool transparent);

    // A tap on the icon is none for what lies around the field.
    virtual void dateButtonDown(platform::PointerEvent& event);
    virtual void dateButtonUp(platform::PointerEvent& event);
    // Opens what days are picked from, or closes it.
    virtual void changeChooserVisible() = 0;
    // The user has typed a whole day.
    virtual void selectDay(const QDate& day) = 0;

    platform::TextInput& datelist() const;
    Image2& dateBtn() const;
    // The icon stands at the right end of the text.
    void placeDatelist(double width, double height);
    void setIconScale(double scale);

private:
    void textChanged(platform::TextInputEvent& input);

    Text type_;
    Ref<platform::TextInput> datelist_;
    Ref<Image2> dateBtn_;
};

}  // namespace fl
