/*
 * Keeps one date and a row of wheels in step, in both directions. Setters only store values, set
 * flags and request a properties pass; `commitProperties` then corrects the date, builds and fills
 * the wheels and moves them to it. When the user turns a wheel, `turned` waits until all are at
 * rest, reads them into a date and requests another pass, which may send wheels on to a valid
 * date. Events are held back in `changeDue_` and `commitDue_` until no wheel glides any more.
 * `lists_` is indexed by `DateField`, so its order must match that enum.
 */
#include "platform/control/input/DateWheels.h"

#include "platform/base/Clock.h"
#include "platform/control/list/Items.h"
#include "platform/display/Frames.h"
#include "platform/text/TextField.h"
#include "platform/text/TextLayout.h"

#include <cmath>

namespace platform {

namespace {

const Text kPattern = u"yyyy MMMM dd, h:mm:ss a";
const DateField kDateFields[] = {DateField::year, DateField::month, DateField::day};
const DateField kTimeFields[] = {DateField::hour, DateField::minute, DateField::second, DateField::meridian};

QDateTime firstDate()
{
    return localTime(Locale::kFirstYear, 1, 1);
}

QDateTime lastDate()
{
    // Includes the last millisecond, so that a date within the final second still counts as in
    // range.
    return localTime(9999, 12, 31, 23, 59, 59).addMSecs(999);
}

// A date and its fields as the wheels count them: months from 0, hours of the day.
struct Fields
{
    explicit Fields(const QDateTime& date)
        : year(date.date().year()),
          month(date.date().month() - 1),
          day(date.date().day()),
          hour(date.time().hour()),
          minute(date.time().minute()),
          second(date.time().second())
    {}

    // The day must exist in the month, so callers limit it first. Milliseconds aren't passed on.
    QDateTime date() const { return localTime(year, month + 1, day, hour, minute, second); }

    int year, month, day, hour, minute, second;
};

// Counts months from 0, as `Fields` does: year 2024 and month 1 give 29.
int daysOf(int year, int month)
{
    return QDate(year, month + 1, 1).daysInMonth();
}

Value itemOf(const Text& label, const Value& data, bool isToday = false)
{
    const Ref<Record> item = recordOf({{u"label", label}, {u"data", data}});
    if (isToday)
        item->put(u"_emphasized_", true);
    return item;
}

// An empty value when the selected item is no record.
Value dataOf(const Wheel& wheel)
{
    const Ref<Record> item = wheel.selectedItem().record();
    return item ? item->get(u"data") : Value();
}

// There may be thousands of them, so each is made when its row shows.
class Years : public AnyList
{
    CLASS_NAME(Years, AnyList, "quorvane.Years")
public:
    Years() = default;
    Years(const Locale& locale, int first, int last, int thisYear)
        : locale_(locale), first_(first), last_(last), thisYear_(thisYear)
    {}

    int first() const { return first_; }
    int size() const override { return last_ - first_ + 1; }
    Value valueAt(int index) const override
    {
        const int year = first_ + index;
        return itemOf(locale_.digits(year), year, year == thisYear_);
    }

private:
    Locale locale_;
    int first_ = 0;
    // Makes a default list empty: -1 - 0 + 1 = 0 rows.
    int last_ = -1;
    int thisYear_ = 0;
};

// Labels that are or begin with digits are aligned right, those that end in digits left, so that neighbours
// stand close together.
Text alignFor(const Text& label)
{
    if (label.isNoneOrEmpty())
        return u"center";
    const bool startsWithDigit = label.view().front().isDigit();
    const auto isDigit = [](QChar c) { return c.isDigit(); };
    const QStringView text = label.view();
    // The first character of the other kind. A label is plain if the kind changes at most once:
    // "12" and "5th" go right, "Q4" goes left, while "1a2" and a label without digits are centred.
    const auto change =
        std::find_if(text.begin(), text.end(), [&](QChar c) { return c.isDigit() != startsWithDigit; });
    const bool isPlain = startsWithDigit ? std::none_of(change, text.end(), isDigit)
                                         : change != text.end() && std::all_of(change, text.end(), isDigit);
    if (!isPlain)
        return u"center";
    return startsWithDigit ? Text(u"right") : Text(u"left");
}

}  // namespace

DateWheels::DateWheels() : min_(firstDate()), max_(lastDate()) {}

void DateWheels::constructed()
{
    WheelGroup::constructed();
    // Done here and not in the constructor, where a subclass's `today` wouldn't be called yet.
    selected_ = today();
}

QDateTime DateWheels::today() const
{
    return QDateTime::fromMSecsSinceEpoch(qint64(Clock::wall()));
}

// ---- What the next pass has to do.

void DateWheels::refill(std::initializer_list<DateField> fields)
{
    // Only marks the lists; the next pass fills those that have a wheel.
    for (const DateField field : fields)
        list(field).isStale = true;
    requestProperties();
}

void DateWheels::sync()
{
    isOutOfSync_ = true;
    requestProperties();
}

void DateWheels::setDisplayMode(const Text& mode)
{
    if (mode.isNone() || mode_ == mode)
        return;
    mode_ = mode;
    isModeStale_ = true;
    sync();
}

void DateWheels::setPattern(const Text& pattern)
{
    pattern_ = pattern;
}

void DateWheels::setMonthNames(std::vector<Text> names)
{
    monthNames_ = std::move(names);
    refill({DateField::month});
    sync();
}

void DateWheels::setMeridians(std::vector<Text> names)
{
    meridians_ = std::move(names);
    refill({DateField::meridian});
    sync();
}

void DateWheels::setMinDate(const QDateTime& date)
{
    const bool isSound = date.isValid() && date >= firstDate() && date <= lastDate();
    const QDateTime min = isSound ? date : firstDate();
    if (min_ == min)
        return;
    min_ = min;
    refill({DateField::year, DateField::day});
    sync();
}

void DateWheels::setMaxDate(const QDateTime& date)
{
    const bool isSound = date.isValid() && date >= firstDate() && date <= lastDate();
    const QDateTime max = isSound ? date : lastDate();
    if (max_ == max)
        return;
    max_ = max;
    // Tells `holdInRange` which bound has to give way if the two have crossed.
    isMaxNew_ = true;
    refill({DateField::year, DateField::day});
    sync();
}

void DateWheels::setMinuteStep(int minutes)
{
    // Only a divisor of 60 gives the same minutes in every hour: 15 is kept, while 7 leaves a rest
    // of 4 and becomes 1.
    const int step = minutes > 0 && 60 % minutes == 0 ? minutes : 1;
    if (minuteStep_ == step)
        return;
    minuteStep_ = step;
    isStepNew_ = true;
    refill({DateField::minute});
    sync();
}

void DateWheels::setSelectedDate(const QDateTime& date)
{
    const QDateTime selected = date.isValid() ? date : today();
    if (selected_ == selected)
        return;
    // The range isn't checked here, so until the next pass `selected_` may lie outside it.
    selected_ = selected;
    commitDue_ = true;
    sync();
}

void DateWheels::animateTo(const QDateTime& date)
{
    const QDateTime before = selected_;
    setSelectedDate(date);
    // Compares the dates after the call, since an invalid one has been replaced by today. A glide
    // asked for earlier in the same pass is kept.
    glides_ = glides_ || selected_ != before;
}

void DateWheels::styleChanged(Name key)
{
    WheelGroup::styleChanged(key);
    if (!key.isNone() && key != u"locale")
        return;
    isLocaleStale_ = true;
    requestProperties();
}

void DateWheels::commitProperties()
{
    WheelGroup::commitProperties();
    if (std::exchange(isLocaleStale_, false)) {
        // Labels, the number of hours and the need for a meridian wheel depend on the locale, so
        // all wheels are built anew.
        locale_ = Locale(styleText(u"locale"));
        isModeStale_ = isOutOfSync_ = true;
    }
    if (isOutOfSync_)
        stopWheels();
    const QDateTime before = selected_;
    // The range comes first, because `roundMinute` relies on valid bounds and on a date between
    // them.
    holdInRange();
    if (std::exchange(isStepNew_, false))
        roundMinute();
    // A date that the range or the step has moved counts as changed too, so `valueCommit` follows
    // even though nobody set that date.
    commitDue_ = commitDue_ || selected_ != before;

    if (std::exchange(isModeStale_, false))
        build();
    // Must follow `build`, which leaves each list stale and without items.
    for (std::size_t i = 0; i < lists_.size(); ++i) {
        if (std::exchange(lists_[i].isStale, false) && lists_[i].wheel)
            fill(DateField(i));
    }
    if (!std::exchange(isOutOfSync_, false))
        return;
    // Items have to be filled before they can be disabled.
    disableInvalid();
    moveWheels();
    // With wheels under way, `settled` sends the events when the last one arrives.
    if (gliding_.empty())
        sendDue();
}

// ---- The wheels.

Ref<Wheel> DateWheels::makeWheel(DateField, int, int)
{
    return make<Wheel>();
}

void DateWheels::build()
{
    removeAllElements();
    gliding_.clear();
    // A fresh `List` is stale by default, which gets the new wheels filled in the same pass.
    for (List& list : lists_)
        list = {};
    const bool hasDate = mode_ == u"date" || mode_ == u"dateAndTime";
    const bool hasTime = mode_ == u"time" || mode_ == u"dateAndTime";
    if (hasDate)
        addWheels({std::begin(kDateFields), std::end(kDateFields)});
    // The meridian stands last in `kTimeFields`, so a 24-hour clock simply cuts off the end.
    if (hasTime)
        addWheels({std::begin(kTimeFields), std::end(kTimeFields) - (locale_.has24HourClock() ? 1 : 0)});
}

void DateWheels::addWheels(std::vector<DateField> fields)
{
    const Text pattern = pattern_.isFilled() ? pattern_ : kPattern;
    // Stable, so that fields with the same place in the pattern keep the order of the arrays
    // above.
    std::stable_sort(fields.begin(), fields.end(), [&](DateField a, DateField b) {
        return Locale::placeOf(a, pattern) < Locale::placeOf(b, pattern);
    });
    for (const DateField field : fields) {
        // The wheel isn't added yet, so `elementCount` is the index it is going to have.
        const Ref<Wheel> wheel = makeWheel(field, elementCount(), int(fields.size()));
        wheel->setWraps(field != DateField::year);
        wheel->listen(on::change, Handler(this, &DateWheels::turned));
        wheel->listen(on::valueCommit, Handler(this, &DateWheels::settled));
        list(field).wheel = wheel;
        addElement(wheel);
    }
}

void DateWheels::fill(DateField field)
{
    List& list = this->list(field);
    // None for the year, whose wheel gets a `Years` list instead.
    list.items = itemsOf(field);
    if (field == DateField::year) {
        const int thisYear = today().date().year();
        list.wheel->setItems(make<Years>(locale_, min_.date().year(), max_.date().year(), thisYear));
        list.wheel->setTypicalItem(widestYear());
    } else {
        list.wheel->setItems(list.items);
    }
    // Has to come after the items are set, since the first label decides the alignment.
    align(field);
}

Ref<ValueList> DateWheels::itemsOf(DateField field) const
{
    const Ref<ValueList> items = make<ValueList>();
    const Fields now(today());
    // The date is arbitrary; only the time varies between the labels.
    const auto timeText = [&](int hour, int minute, int second) {
        return locale_.fieldText(field, localTime(1980, 1, 1, hour, minute, second));
    };
    switch (field) {
        case DateField::year:
            return {};
        case DateField::month:
            for (int i = 0; i < 12; ++i) {
                // A list of names that is too short is completed from the locale.
                const bool isNamed = i < int(monthNames_.size());
                const Text name = isNamed ? monthNames_[std::size_t(i)] : locale_.monthName(i);
                items->add(itemOf(name, i, i == now.month));
            }
            break;
        case DateField::day:
            for (int i = 1; i <= 31; ++i)
                items->add(itemOf(locale_.digits(i), i, i == now.day));
            break;
        case DateField::hour:
            // The data of a 12-hour wheel runs from 1 to 12 and says nothing of the half of the
            // day; `enableOnly` and `turned` add that.
            for (int i = locale_.has24HourClock() ? 0 : 1; i <= (locale_.has24HourClock() ? 23 : 12); ++i)
                items->add(itemOf(timeText(i, 0, 0), i));
            break;
        case DateField::minute:
            for (int i = 0; i < 60; i += minuteStep_)
                items->add(itemOf(timeText(0, i, 0), i));
            break;
        case DateField::second:
            for (int i = 0; i < 60; ++i)
                items->add(itemOf(timeText(0, 0, i), i));
            break;
        case DateField::meridian:
            // The data stays "am" or "pm" whatever the labels are, because `turned` compares it.
            items->add(itemOf(meridians_.empty() ? locale_.morning() : meridians_.front(), u"am"));
            items->add(itemOf(meridians_.empty() ? locale_.afternoon() : meridians_.back(), u"pm"));
            break;
    }
    return items;
}

// Made of the widest digit, so that no year needs more room.
Value DateWheels::widestYear() const
{
    TextFormat format;
    format.size = styleNumber(u"fontSize");
    format.family = styleText(u"fontFamily");
    // Zero isn't tried, as 1111 times 0 has no four digits. If 8 is the widest, the result is
    // 8888.
    int widest = 1;
    for (int digit = 2; digit <= 9; ++digit) {
        if (measureText(locale_.digits(digit), format).width >
            measureText(locale_.digits(widest), format).width)
            widest = digit;
    }
    return itemOf(locale_.digits(1111 * widest), 1111 * widest);
}

// Aligns each wheel towards its neighbours, so that the row reads as one text.
void DateWheels::align(DateField field)
{
    Wheel& wheel = *list(field).wheel;
    Text align = field == DateField::hour     ? Text(u"right")
                 : field == DateField::minute ? Text(u"left")
                                              : alignFor(labelOf(wheel.items()->valueAt(0)));
    // The outer wheels lean inwards whatever their labels are. This needs the complete row, which
    // `build` has made before any list is filled.
    if (&wheel == elementAt(0))
        align = u"right";
    else if (&wheel == elementAt(elementCount() - 1))
        align = u"left";
    wheel.setStyle(u"textAlign", align);
}

// ---- The date.

void DateWheels::holdInRange()
{
    // The bound that was set last gives way: a new maximum of 5 May under a minimum of 10 May
    // becomes 11 May. If both are new, the maximum moves.
    if (min_ > max_) {
        if (isMaxNew_)
            max_ = min_.addDays(1);
        else
            min_ = max_.addDays(-1);
    }
    isMaxNew_ = false;
    // A range of at least one step leaves room for a rounded minute, and `std::clamp` needs bounds
    // in the right order.
    max_ = std::max(max_, min_.addSecs(60 * minuteStep_));
    selected_ = std::clamp(selected_, min_, max_);
}

void DateWheels::roundMinute()
{
    const int minute = selected_.time().minute();
    // Rounds to the nearest step. With a step of 15, minute 22 gives 29 / 15 = 1 and so 15, while
    // 23 gives 30. Minute 53 gives 60, which `addSecs` carries into the next hour.
    const int rounded = (minute + minuteStep_ / 2) / minuteStep_ * minuteStep_;
    if (minute % minuteStep_ == 0)
        return;
    selected_ = selected_.addSecs(60 * (rounded - minute));
    // One step back is enough, as the range is at least that wide. With a step of 15 and a minimum
    // of 10:20, the date 10:20 is first rounded to 10:15 and then goes to 10:30.
    if (selected_ < min_)
        selected_ = selected_.addSecs(60 * minuteStep_);
    else if (selected_ > max_)
        selected_ = selected_.addSecs(-60 * minuteStep_);
}

void DateWheels::disableInvalid()
{
    const Fields now(selected_), min(min_), max(max_);
    const bool inFirstYear = now.year == min.year, inLastYear = now.year == max.year;
    // A bound limits a field only while all larger fields are equal to those of the bound. In any
    // other month each of its days is allowed.
    const bool inFirstMonth = inFirstYear && now.month == min.month;
    const bool inLastMonth = inLastYear && now.month == max.month;
    if (mode_ == u"date") {
        const int days = daysOf(now.year, now.month);
        enableOnly(DateField::month, inFirstYear ? min.month : 0, inLastYear ? max.month : 11);
        // Disables the days that the month lacks as well: in February 2023, 29 to 31.
        enableOnly(DateField::day, inFirstMonth ? min.day : 1, inLastMonth ? std::min(max.day, days) : days);
    }
    const bool onFirstDay = inFirstMonth && now.day == min.day, onLastDay = inLastMonth && now.day == max.day;
    enableOnly(DateField::hour, onFirstDay ? min.hour : 0, onLastDay ? max.hour : 23);
    // With a minimum of 10:20, minutes below 20 are disabled only during hour 10 of the first day.
    enableOnly(DateField::minute, onFirstDay && now.hour == min.hour ? min.minute : 0,
               onLastDay && now.hour == max.hour ? max.minute : 59);
}

// `first` and `last` are the data of items, not their indexes. An item is replaced only when its flag
// changes, so that only its row is drawn again.
void DateWheels::enableOnly(DateField field, int first, int last)
{
    // Not for the year, which has a wheel but no `items` to go through.
    const List& list = this->list(field);
    if (!list.wheel)
        return;
    const bool isHalfDay = field == DateField::hour && !locale_.has24HourClock();
    const int afternoon = isHalfDay && selected_.time().hour() >= 12 ? 12 : 0;
    for (int i = 0; i < list.items->size(); ++i) {
        const Value item = list.items->at(i);
        const int data = int(item.record()->get(u"data").number());
        // Turns a 12-hour item into an hour of the day, within the half that is selected now: in
        // the afternoon 12 gives 0 + 12 = 12 and 1 gives 13.
        const int value = isHalfDay ? data % 12 + afternoon : data;
        const bool isEnabled = value >= first && value <= last;
        if (isItemEnabled(item) == isEnabled)
            continue;
        const Ref<Record> copy = item.record()->copy();
        copy->put(u"enabled", isEnabled);
        list.items->at(i) = copy;
        list.wheel->itemChanged(i);
    }
}

// The row of the selected date in a wheel, which must match the order in which `itemsOf` and
// `Years` list their items.
int DateWheels::indexOf(DateField field) const
{
    const Fields now(selected_);
    switch (field) {
        case DateField::year:
            return now.year - min_.date().year();
        case DateField::month:
            return now.month;
        case DateField::day:
            return now.day - 1;
        case DateField::hour:
            // The 12-hour wheel starts with 1 and ends with 12: hours 1 and 13 give 0, while 0 and
            // 12 give 11.
            return locale_.has24HourClock() ? now.hour : (now.hour + 11) % 12;
        case DateField::minute:
            // A minute between two steps shows as the step before it: 22 with a step of 15 gives
            // index 1.
            return now.minute / minuteStep_;
        case DateField::second:
            return now.second;
        case DateField::meridian:
            return now.hour < 12 ? 0 : 1;
    }
    return -1;
}

// A wheel that still glides would come to rest on an earlier date.
void DateWheels::stopWheels()
{
    for (const List& list : lists_) {
        if (list.wheel)
            list.wheel->stop();
    }
    gliding_.clear();
    // A turn that still waits is given up, too, because the wheels are about to be placed by the
    // date.
    isTurnWaiting_ = false;
}

void DateWheels::moveWheels()
{
    const bool glides = std::exchange(glides_, false);
    for (std::size_t i = 0; i < lists_.size(); ++i) {
        const Ref<Wheel> wheel = lists_[i].wheel;
        const int index = wheel ? indexOf(DateField(i)) : -1;
        if (!wheel || wheel->selectedIndex() == index)
            continue;
        if (!glides) {
            wheel->setSelectedIndex(index);
            continue;
        }
        // Noted before the glide starts, so that `settled` finds the wheel even if it arrives at
        // once.
        gliding_.emplace_back(wheel);
        wheel->animateTo(index);
    }
}

void DateWheels::settled(Event& event)
{
    const auto list = std::find_if(lists_.begin(), lists_.end(),
                                   [&](const List& each) { return each.wheel == event.current; });
    // The next pass places all wheels anyway.
    if (isOutOfSync_ || list == lists_.end())
        return;
    // A glide that a finger stopped may fall back to where it began, and then sends no event of its own.
    const int index = indexOf(DateField(list - lists_.begin()));
    // A wheel at rest on another row than the date's was turned by the user, so the date follows
    // the wheel.
    if (isTurnWaiting_ || list->wheel->selectedIndex() != index)
        return turned();
    // Wheels that no longer exist are dropped as well, or the events would wait for them forever.
    const bool hasGlided = std::erase_if(
        gliding_, [&](const Weak<Wheel>& wheel) { return !wheel || wheel.get() == list->wheel.get(); });
    if (hasGlided && gliding_.empty())
        sendDue();
}

// While another wheel is still turning, this waits until that has settled; then all wheels are read.
void DateWheels::turned()
{
    isTurnWaiting_ = std::any_of(lists_.begin(), lists_.end(), [](const List& list) {
        return list.wheel && (list.wheel->isDragged() || list.wheel->isCoasting());
    });
    if (isTurnWaiting_)
        return;
    // Starts from the selected date, so that fields without a wheel keep their values: in mode
    // "time", the day stays.
    Fields date(selected_);
    const auto read = [this](DateField field, int& value) {
        const Wheel* wheel = this->wheel(field);
        if (wheel)
            value = int(dataOf(*wheel).number());
    };
    read(DateField::year, date.year);
    read(DateField::month, date.month);
    read(DateField::day, date.day);
    read(DateField::minute, date.minute);
    read(DateField::second, date.second);
    read(DateField::hour, date.hour);
    // The remainder makes 12 the first hour of its half: 12 am becomes 0 and 12 pm becomes 12.
    if (const Wheel* meridian = wheel(DateField::meridian))
        date.hour = date.hour % 12 + (dataOf(*meridian) == Value(u"pm") ? 12 : 0);

    // When January 31 is turned to February 2023, the day becomes 28.
    date.day = std::min(date.day, daysOf(date.year, date.month));
    changeDue_ = true;
    setSelectedDate(date.date());
    // A wheel that shows an impossible date glides on to a valid one.
    glides_ = true;
    // Needed even if the date stays the same. On 28 February 2023, a day wheel turned to 31 yields
    // the 28th again, so `setSelectedDate` does nothing, yet the wheel has to go back.
    sync();
}

// The day may have to follow the month, so this may take two rounds.
void DateWheels::finish()
{
    WheelGroup::finish();
    // Runs the pass that `turned` may have requested when the wheels came to rest. The second
    // `finish` then ends the glides which that pass has started.
    validateNow(*this);
    WheelGroup::finish();
}

void DateWheels::sendDue()
{
    // Each flag is cleared before its event is sent, so that a date set by a handler raises it
    // anew and isn't lost.
    if (std::exchange(changeDue_, false))
        send(on::change);
    if (std::exchange(commitDue_, false))
        send(on::valueCommit);
}

}  // namespace platform
