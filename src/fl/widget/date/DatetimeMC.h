#pragma once

#include "fl/widget/date/DateField.h"

namespace platform {
class DropDown;
class MonthCalendar;
}  // namespace platform

namespace fl {

class TimeMC;

// A date to type or to pick in a calendar, a time of day, or both.
//
// `change` is sent when a day was picked or the time has changed, but not for a date that is typed.
class DatetimeMC : public DateField
{
    CLASS_NAME(DatetimeMC, DateField, "quorvane.fl.widget.DatetimeMC")
public:
    explicit DatetimeMC(bool mouseConsumed = false, bool keysConsumed = false, bool transparent = false);

    void setType(const Text& type) override;
    void setData(const Value& data) override;
    Value getValue() const override;
    // Whether the time is complete.
    bool isValidValue() const;
    bool dateChooserPopped() const override;

    void setEnabled(bool enabled) override;
    // Also closes the calendar.
    void setFocus() override;
    void initFocus() override;
    platform::Component* focusPart() override;
    void setFocusIndex(double index) override;
    List<Text> getIDs() const override;
    void localize() override;
    EntryReading getAccessibilityProperties() const override;

protected:
    void dateButtonDown(platform::PointerEvent& event) override;
    void changeChooserVisible() override;
    platform::MonthCalendar& dateChooser() const;
    virtual void dateListKeyDown(platform::KeyEvent& event);

    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    bool hasDate() const;
    bool hasTime() const;
    void dateChooserChange(Event& event);
    void chooserKeyDown(platform::KeyEvent& event);
    void chooserFocusOut(platform::FocusEvent& event);
    void tabbed(platform::FocusEvent& event);
    std::vector<platform::Component*> fields() const;
    void saveDateChange();
    void showDay(const QDate& day);

    Ref<platform::MonthCalendar> dateChooser_;
    Ref<platform::DropDown> pop_;
    Ref<platform::FocusManager> chooserFocus_;
    Ref<TimeMC> time_;
    // What stood in the field when the calendar opened, for users who change their mind.
    Text textBefore_;
};

}  // namespace fl
