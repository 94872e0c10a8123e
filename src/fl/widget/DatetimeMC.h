#pragma once

#include "fl/util/ZandleDates.h"
#include "fl/widget/DateNames.h"
#include "fl/widget/Panes.h"
#include "fl/widget/UIComponent2.h"

#include <QDate>

namespace platform {
class DropDown;
class FocusManager;
class KeyEvent;
class MonthCalendar;
class PointerEvent;
class TextInputEvent;
}  // namespace platform

namespace fl {

class Image2;
class TextInput2;
class TimeMC;

// A date to type or to pick in a calendar, a time of day, or both. Its type is one of `XSchema`; set it
// before the value, which is a `ZandleDate`, a `ZandleTime` or a `ZandleDateTime`, boxed.
//
// `change` tells of a day that was picked and of another time, not of what is typed.
class DatetimeMC : public UIComponent2, public virtual IContainer2
{
    CLASS_NAME(DatetimeMC, UIComponent2, "quorvane.fl.widget.DatetimeMC")
public:
    explicit DatetimeMC(bool mouseConsumed = false, bool keysConsumed = false, bool transparent = false);

    const Text& type() const { return type_; }
    void setType(const Text& type);
    Value data() const { return getValue(); }
    // A value of another kind than the type's changes nothing.
    void setData(const Value& data);
    Value getValue() const;
    // The text that stands there.
    const Text& getDatelist() const;
    bool isValidValue() const;
    bool isEditable() const;
    void setEditable(bool editable);
    bool dateChooserPopped() const;

    void setEnabled(bool enabled) override;
    // Closes the calendar.
    void setFocus() override;
    void initFocus();
    void setFocusIndex(double index) override;
    double getFocusIndex() const override;
    bool mouseIn() const override { return UIComponent2::mouseIn(); }
    List<Text> getIDs() const override;
    void localize() override;
    EntryReading getAccessibilityProperties() const;

protected:
    // Of the icon. A press there is none for what lies around the field.
    virtual void dateButtonDown(platform::PointerEvent& event);
    virtual void dateButtonUp(platform::PointerEvent& event);
    virtual void dateListKeyDown(platform::KeyEvent& event);
    void changeChooserVisible();

    const Ref<TextInput2>& datelist() const { return datelist_; }
    const Ref<Image2>& dateBtn() const { return dateBtn_; }
    const Ref<platform::MonthCalendar>& dateChooser() const { return dateChooser_; }

    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    bool hasDate() const;
    bool hasTime() const;
    void textChanged(platform::TextInputEvent& input);
    void dateChooserChange(Event& event);
    void chooserKeyDown(platform::KeyEvent& event);
    void keyReleased(platform::KeyEvent& event);
    void saveDateChange();
    void showDay(const QDate& day);

    Text type_;
    Ref<platform::MonthCalendar> dateChooser_;
    Ref<platform::DropDown> pop_;
    Ref<platform::FocusManager> chooserFocus_;
    Ref<TextInput2> datelist_;
    Ref<Image2> dateBtn_;
    Ref<TimeMC> time_;
    // When the calendar opened, for those who change their mind.
    QDate lastSelectedDate_;
    // Its press was ours, and so is its release.
    int swallowedKey_ = 0;
};

}  // namespace fl
