#pragma once

#include "platform/app/Locale.h"
#include "platform/control/input/Wheel.h"

#include <array>

namespace platform {

// A date, a time of day or both, with one wheel for each field. The wheels stand in the order of the pattern.
// What would lead out of the range, or to a day that the month doesn't have, shows as disabled.
//
// `change` says that the user has turned to another date; `valueCommit` says that the date is another one,
// whoever changed it. Both are sent when the wheels have come to rest.
class DateWheels : public WheelGroup
{
    CLASS_NAME(DateWheels, WheelGroup, "quorvane.DateWheels")
public:
    DateWheels();

    // "date", "time" or "dateAndTime"; any other shows no wheel.
    const Text& displayMode() const { return mode_; }
    void setDisplayMode(const Text& mode);
    // Gives the order of the fields, as in "yyyy MMMM dd, h:mm:ss a", which is the default.
    void setPattern(const Text& pattern);
    // Without names, those of the style `locale` are shown.
    void setMonthNames(std::vector<Text> names);
    void setMeridians(std::vector<Text> names);

    const QDateTime& minDate() const { return min_; }
    const QDateTime& maxDate() const { return max_; }
    // An invalid date, or one too far from today to make sense, stands for the first or last possible one.
    void setMinDate(const QDateTime& date);
    void setMaxDate(const QDateTime& date);
    // A step that doesn't divide the hour counts as 1.
    int minuteStep() const { return minuteStep_; }
    void setMinuteStep(int minutes);

    const QDateTime& selectedDate() const { return selected_; }
    // An invalid date stands for today.
    void setSelectedDate(const QDateTime& date);
    // Selects the date and lets the wheels glide to it.
    void animateTo(const QDateTime& date);

    void finish() override;

    // Null for a field that isn't shown.
    Wheel* wheel(DateField field) const { return lists_[std::size_t(field)].wheel.get(); }

protected:
    void constructed() override;
    // Makes one of `count` wheels; `index` counts from the left.
    virtual Ref<Wheel> makeWheel(DateField field, int index, int count);
    virtual QDateTime today() const;

    void commitProperties() override;
    void styleChanged(Name key) override;

private:
    struct List
    {
        Ref<Wheel> wheel;
        Ref<ValueList> items;  // none for years, which are made as they are seen
        bool isStale = true;
    };

    List& list(DateField field) { return lists_[std::size_t(field)]; }
    void refill(std::initializer_list<DateField> fields);
    void sync();

    void build();
    void addWheels(std::vector<DateField> fields);
    void fill(DateField field);
    Ref<ValueList> itemsOf(DateField field) const;
    Value widestYear() const;
    void align(DateField field);

    void holdInRange();
    void roundMinute();
    void disableInvalid();
    void enableOnly(DateField field, int first, int last);
    int indexOf(DateField field) const;
    void stopWheels();
    void moveWheels();

    void turned();
    void settled(Event& event);
    void sendDue();

    Locale locale_;
    Text mode_ = u"date";
    Text pattern_;
    std::vector<Text> monthNames_;
    std::vector<Text> meridians_;
    std::array<List, 7> lists_;
    QDateTime min_;
    QDateTime max_;
    QDateTime selected_;
    int minuteStep_ = 1;

    // What the next properties pass has to do.
    bool isLocaleStale_ = true;
    bool isModeStale_ = true;
    bool isMaxNew_ = false;
    bool isStepNew_ = false;
    bool isOutOfSync_ = true;
    bool glides_ = false;

    bool isTurnWaiting_ = false;
    bool changeDue_ = false;
    bool commitDue_ = false;
    std::vector<Weak<Wheel>> gliding_;
};

}  // namespace platform
