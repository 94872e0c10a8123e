#pragma once

#include "fl/widget/base/Panes.h"
#include "fl/widget/base/UIComponent2.h"
#include "fl/widget/date/DateNames.h"

#include <QDate>

namespace fl {

class Image2;

// What entry fields for dates share: a text to type a day into, and an icon that opens something to pick it
// from. The type is one of `XSchema`, at first "timeInstant", and must be set before the value. The value is
// a boxed `ZandleDate`, `ZandleTime` or `ZandleDateTime`.
class DateField : public UIComponent2, public virtual IContainer2
{
    CLASS_NAME(DateField, UIComponent2, "quorvane.fl.widget.DateField")
public:
    const Text& type() const { return type_; }
    virtual void setType(const Text& type) { type_ = type; }
    Value data() const { return getValue(); }
    // A value that doesn't fit the type changes nothing.
    virtual void setData(const Value& data) = 0;
    virtual Value getValue() const = 0;
    // The text in the field.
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

    // They also keep a tap on the icon from what lies around the field.
    virtual void dateButtonDown(platform::PointerEvent& event);
    virtual void dateButtonUp(platform::PointerEvent& event);
    // Opens or closes what days are picked from.
    virtual void changeChooserVisible() = 0;

    platform::TextInput& datelist() const;
    Image2& dateBtn() const;
    // Places the text, with the icon at its right end.
    void placeDatelist(double width, double height);
    void setIconScale(double scale);

private:
    void textChanged(platform::TextInputEvent& input);

    Text type_;
    Ref<platform::TextInput> datelist_;
    Ref<Image2> dateBtn_;
};

}  // namespace fl
