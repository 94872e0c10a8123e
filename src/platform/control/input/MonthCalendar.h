#pragma once

#include "platform/display/Container.h"

#include <array>

#include <QDate>

namespace platform {

class Button;
class Label;

// Tells how the user made a choice.
class ChoiceEvent : public Event
{
    CLASS_NAME(ChoiceEvent, Event, "quorvane.ChoiceEvent")
public:
    explicit ChoiceEvent(bool byKey = false) : Event(on::change), byKey(byKey) {}

    bool byKey;
};

// The days of one month, one of which may be selected. `change` is a `ChoiceEvent`, by a tap or by an arrow
// key. Weeks begin on Sunday.
class MonthCalendar : public Container
{
    CLASS_NAME(MonthCalendar, Container, "quorvane.MonthCalendar")
public:
    MonthCalendar();

    // Invalid for none. Its month comes in sight.
    const QDate& selectedDate() const { return selected_; }
    void setSelectedDate(const QDate& date);
    // An invalid end is open. Days outside can't be chosen.
    void setRange(const QDate& first, const QDate& last);

    // The first day of the month in sight.
    const QDate& month() const { return month_; }
    void setMonth(const QDate& date);

    // Twelve and seven, from January and from Sunday; none are the names of the style `locale`.
    void setMonthNames(std::vector<Text> names);
    void setDayNames(std::vector<Text> names);
    // In the style `todayColor`.
    void setMarksToday(bool marks);
    // Also goes by whole years.
    void setYearNavigation(bool shows);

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

    // The cell of the first day.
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
    bool marksToday_ = true;
    bool yearNavigation_ = true;

    Ref<Shape> marks_;
    Ref<Label> title_;
    std::array<Ref<Button>, 4> buttons_;
    std::array<Ref<Label>, 7> names_;
    std::array<Ref<Label>, 31> days_;
};

}  // namespace platform
