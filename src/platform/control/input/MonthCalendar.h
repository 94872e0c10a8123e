#pragma once

#include "platform/display/Container.h"

#include <array>

#include <QDate>

namespace platform {

class Button;
class Label;

// Says how the user made a choice.
class ChoiceEvent : public Event
{
    CLASS_NAME(ChoiceEvent, Event, "quorvane.ChoiceEvent")
public:
    explicit ChoiceEvent(bool byKey = false) : Event(on::change), byKey(byKey) {}

    bool byKey;
};

// The days of one month, of which one may be selected. It sends `change` as a `ChoiceEvent` when the user
// selects a day, by a tap or an arrow key. Weeks begin on Sunday.
class MonthCalendar : public Container
{
    CLASS_NAME(MonthCalendar, Container, "quorvane.MonthCalendar")
public:
    MonthCalendar();

    // An invalid date when none is selected. Selecting a day brings its month into sight.
    const QDate& selectedDate() const { return selected_; }
    void setSelectedDate(const QDate& date);
    // An invalid date leaves that end open. Days outside the range can't be selected.
    void setRange(const QDate& first, const QDate& last);

    // The first day of the month in sight.
    const QDate& month() const { return month_; }
    void setMonth(const QDate& date);

    // Twelve names from January on, and seven from Sunday on. Without them, those of the style `locale` are
    // shown.
    void setMonthNames(std::vector<Text> names);
    void setDayNames(std::vector<Text> names);

protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    Ref<Button> makeButton(Name icon, int months);
    Ref<Label> makeLabel(Name styleName);
    void showMonth();
    void placeHead(double width, double row);
    void drawMarks(double column, double row);

    // How many cells are empty before the first day of the month.
    int offset() const { return month_.dayOfWeek() % 7; }
    bool isInRange(const QDate& date) const;
    void userSelects(const QDate& date, bool byKey);
    void tapped(PointerEvent& event);
    void keyHeard(KeyEvent& event);

    QDate selected_;
    QDate month_;
    QDate first_;
    QDate last_;
    std::vector<Text> monthNames_;
    std::vector<Text> dayNames_;

    Ref<Shape> marks_;
    Ref<Label> title_;
    std::array<Ref<Button>, 4> buttons_;
    std::array<Ref<Label>, 7> names_;
    std::array<Ref<Label>, 31> days_;
};

}  // namespace platform
