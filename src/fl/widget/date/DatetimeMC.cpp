/*
 * Joins a typed date, a calendar in a drop-down and a `TimeMC`, and shows those that the type asks
 * for. The text is the only store of the date: `getValue` parses it afresh, and the calendar takes
 * its day from it on opening and writes picked days back through `saveDateChange`. The time is
 * kept by `time_`. `setFocus` is the common way back from the calendar: it closes the drop-down
 * and focuses the first field.
 */
#include "fl/widget/date/DatetimeMC.h"

#include "fl/ContextManager.h"
#include "fl/util/Boxed.h"
#include "fl/util/XSchema.h"
#include "fl/widget/date/DateText.h"
#include "fl/widget/date/TimeMC.h"
#include "fl/widget/image/Image2.h"
#include "fl/widget/text/TextInput2.h"
#include "platform/control/input/MonthCalendar.h"
#include "platform/control/list/DropDown.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

using platform::DropDown;
using platform::MonthCalendar;

namespace {

constexpr double GAP = 2;
constexpr double kHeight = 22;

}  // namespace

DatetimeMC::DatetimeMC(bool mouseConsumed, bool keysConsumed, bool transparent)
    : DateField(make<TextInput2>(), mouseConsumed, keysConsumed, transparent),
      dateChooser_(make<MonthCalendar>()),
      pop_(make<DropDown>()),
      time_(make<TimeMC>())
{
    dateChooser_->setPercentWidth(100);
    dateChooser_->listen(on::change, Handler(this, &DatetimeMC::dateChooserChange));
    // Caught on the way down, before the calendar can act on the keys itself, so that Escape, Tab
    // and Enter can be withheld from it.
    dateChooser_->listen(on::keyDown, Handler(this, &DatetimeMC::chooserKeyDown), {.capture = true});
    dateChooser_->listen(on::focusOut, Handler(this, &DatetimeMC::chooserFocusOut));
    pop_->addElement(dateChooser_);
    pop_->setClosesItself(true);
    chooserFocus_ = make<platform::FocusManager>(*pop_);
    chooserFocus_->setYields(true);
    listen(on::press, Handler(this, u"close", [this] { pop_->close(); }));
    listen(on::removedFromStage, Handler(this, u"leave", [this] {
               if (!pop_->isOpen())
                   return;
               pop_->close();
               // The calendar can't give the focus back.
               datelist().send(make<platform::FocusEvent>(on::focusOut));
           }));

    own::dressPart(*time_, *this);
    time_->listen(TimeMC::TIME_CHANGED, Handler(this, u"time", [this] { send(on::change); }));
    addChild(time_);

    datelist().listen(on::keyDown, Handler(this, &DatetimeMC::dateListKeyDown));
    setCanFocus(true);
    setTabStop(true);
    listen(on::keyFocusChange, Handler(this, &DatetimeMC::tabbed));
    localize();
}

// ---- The value.

bool DatetimeMC::hasDate() const
{
    // For a type other than the two named here and in `hasTime`, both are true. They can't both be
    // false, so `fields` never returns an empty list, which `focusPart` and `tabbed` rely on.
    return type() != XSchema::TIME;
}

bool DatetimeMC::hasTime() const
{
    return type() != XSchema::DATE;
}

void DatetimeMC::setType(const Text& type)
{
    if (this->type() == type)
        return;
    // Stored first, because `hasDate` and `hasTime` read it.
    DateField::setType(type);
    datelist().setVisible(hasDate());
    dateBtn().setVisible(hasDate());
    time_->setVisible(hasTime());
    requestMeasure();
    requestLayout();
}

Value DatetimeMC::getValue() const
{
    if (!hasDate())
        return boxed(time_->time());
    // An incomplete date ends the reading here, even if the time is filled.
    const std::optional<ZandleDate> date = DateText::valueOf(getDatelist());
    if (!date || !hasTime())
        return boxed(date);
    return boxed(ZandleDateTime::toZandleDateTime(*date, time_->time()));
}

void DatetimeMC::setData(const Value& data)
{
    // What is being typed has no value until it is complete, and is kept when the value is to be none.
    if (!data && !getValue() && hasFocus())
        return;
    if (!data) {
        datelist().setText(u"");
        return time_->setTime({});
    }
    const auto* date = unboxed<ZandleDate>(data);
    const auto* time = unboxed<ZandleTime>(data);
    if (const auto* both = unboxed<ZandleDateTime>(data)) {
        date = &both->getZandleDate();
        time = &both->getZandleTime();
    }
    // Both parts are checked before either is written. With the type for a date alone, a
    // `ZandleDateTime` is refused, because it also brings a time.
    if (bool(date) != hasDate() || bool(time) != hasTime())
        return;
    if (date)
        showDay(date->toDate());
    if (time)
        time_->setTime(*time);
}

// The style "dayFormat" may ask for leading zeros.
void DatetimeMC::showDay(const QDate& day)
{
    datelist().setText(Text(day.toString(styleText(u"dayFormat").orElse(u"yyyy-M-d").string())));
}

bool DatetimeMC::isValidValue() const
{
    return time_->isValidValue();
}

// ---- The calendar.

MonthCalendar& DatetimeMC::dateChooser() const
{
    return *dateChooser_;
}

bool DatetimeMC::dateChooserPopped() const
{
    return pop_->isOpen();
}

// A press closes the calendar. The tap must not open it again.
void DatetimeMC::dateButtonDown(platform::PointerEvent& event)
{
    DateField::dateButtonDown(event);
    if (!pop_->isOpen())
        return;
    stage()->pointer().dropTap();
    setFocus();
}

void DatetimeMC::changeChooserVisible()
{
    if (pop_->isOpen())
        return setFocus();
    if (!datelist().isEnabled())
        return;
    // Saved before the calendar can overwrite the field. An incomplete text such as "2024-3" hands
    // the calendar an invalid day.
    textBefore_ = getDatelist();
    dateChooser_->setSelectedDate(DateText::dayOf(textBefore_));
    pop_->open(this);
    chooserFocus_->activate();
    dateChooser_->setFocus();
}

void DatetimeMC::saveDateChange()
{
    const QDate& day = dateChooser_->selectedDate();
    // Without a selected day the text stays and nothing is sent, but the caret still goes to the
    // end.
    if (day.isValid()) {
        showDay(day);
        send(on::change);
    }
    const int end = int(getDatelist().length());
    datelist().field().select(end, end);
}

void DatetimeMC::dateChooserChange(Event& event)
{
    saveDateChange();
    // A pick with the pointer ends the choice. Keys only step through the days, each of which is
    // already written to the field, so the calendar stays open. While it is open, the cast throws
    // for an event that isn't a `ChoiceEvent`.
    if (pop_->isOpen() && !dynamic_cast<platform::ChoiceEvent&>(event).byKey)
        setFocus();
}

void DatetimeMC::chooserKeyDown(platform::KeyEvent& event)
{
    // Escape and Tab give up the choice and Enter confirms it. Other keys go on to the calendar.
    const bool takesBack = event.code == key::escape || event.code == key::tab;
    if (!takesBack && event.code != key::enter)
        return;
    event.take(*this);
    event.cancel();
    event.stopNow();
    // Comes before `saveDateChange`, which then puts the caret at the end of the focused text.
    setFocus();
    if (!takesBack)
        return saveDateChange();
    // Stepping by key from "2024-3-15" to the 22nd has already sent `change`, so putting the old
    // text back has to send it again. If the text is still the same, nothing is sent.
    if (getDatelist() == textBefore_)
        return;
    datelist().setText(textBefore_);
    send(on::change);
}

void DatetimeMC::chooserFocusOut(platform::FocusEvent& event)
{
    // The drop-down stays open while the focus moves within it, and also when no other component
    // is named.
    if (event.other && !event.other->isInside(pop_.get()))
        pop_->close();
}

// ---- Keys.

void DatetimeMC::dateListKeyDown(platform::KeyEvent& event)
{
    const bool opens = event.code == key::f1 + 3 || event.code == key::space || event.code == key::enter;
    if (opens && !pop_->isOpen())
        changeChooserVisible();
    // Enter and Escape are taken whether or not the calendar was opened, but Space is not.
    if (event.code == key::enter || event.code == key::escape)
        event.take(*this);
}

// ---- Focus: it is one stop for Tab, which then goes through its fields from left to right.

std::vector<platform::Component*> DatetimeMC::fields() const
{
    std::vector<Component*> fields;
    if (hasDate())
        fields.push_back(&datelist());
    if (hasTime()) {
        for (Component* part : time_->parts())
            fields.push_back(part);
    }
    return fields;
}

platform::Component* DatetimeMC::focusPart()
{
    return fields().front()->focusPart();
}

void DatetimeMC::tabbed(platform::FocusEvent& event)
{
    std::vector<Component*> order = fields();
    // Reversed for going back, so that the next entry is the field to the left. With a date and a
    // time, Tab in the minute leads to the second, and backwards to the hour.
    if (event.backwards)
        std::reverse(order.begin(), order.end());
    // The search leaves out the last field. Ending there means that the focus is in the last field
    // or in none, and the event is then left alone, so that the focus can move out.
    const auto now = std::find_if(order.begin(), order.end() - 1, [](const Component* field) {
        return platform::FocusManager::focused()->isInside(field);
    });
    if (now == order.end() - 1)
        return;
    event.cancel();
    event.stop();
    focusManager()->setFocus(now[1], true);
}

void DatetimeMC::setFocus()
{
    pop_->close();
    initFocus();
}

void DatetimeMC::initFocus()
{
    if (hasDate())
        DateField::initFocus();
    else
        time_->initFocus();
}

void DatetimeMC::setFocusIndex(double index)
{
    DateField::setFocusIndex(index);
    // For index 3, the parts of the time take 4 to 7, after the date. NaN plus 1 is still NaN,
    // which gives them -1.
    setTabIndex(datelist().tabIndex());
    time_->setFocusIndex(index + 1);
}

void DatetimeMC::setEnabled(bool enabled)
{
    DateField::setEnabled(enabled);
    time_->setEnabled(enabled);
}

// ---- Texts.

List<Text> DatetimeMC::getIDs() const
{
    return DateNames::joined({listOf<Text>({u"viewer.flash.common.datetimeMC.dateFormat"}),
                              DateNames::months(), DateNames::days(), time_->getIDs()});
}

void DatetimeMC::localize()
{
    dateChooser_->setMonthNames(DateNames::localized(DateNames::months()));
    dateChooser_->setDayNames(DateNames::localized(DateNames::days()));
    time_->localize();
}

EntryReading DatetimeMC::getAccessibilityProperties() const
{
    const auto text = [](const Text& key) { return ContextManager::getString(key); };
    const Text value = text(u"Value") + u": ";
    EntryReading reading = DateField::getAccessibilityProperties();
    // `isValidValue` must be asked first: it ensures that `time()` holds something to dereference.
    // The time follows the reading of the date, or the label if the date has none.
    if (hasTime() && isValidValue())
        reading.value =
            (reading.value.isFilled() ? reading.value : value) + time_->time()->toString2() + u". ";
    if (!hasTime() || !time_->hasFocus())
        return reading;
    // While the focus is in the time, the name and description come from the part that has it. The
    // value of that part is told with the name, and `reading.value` still covers the whole field.
    const EntryReading inside = time_->getAccessibilityProperties();
    const Text held = inside.value.isFilled() ? value + inside.value : text(u"No Value Set");
    reading.name = inside.name.isFilled() ? inside.name + held : text(u"Time Input") + u". ";
    reading.description = inside.description;
    return reading;
}

// ---- Layout.

void DatetimeMC::measure()
{
    const double date = hasDate() ? MIN_LIST_WIDTH * styleNumber(u"markScale", 1) : 0;
    const double time = hasTime() ? time_->preferredWidth() : 0;
    // At scale 1, both parts need 86 + 128 + 2 = 216 if the time prefers its measured width. The
    // gap doesn't grow with the scale.
    setMeasured(date + time + (hasDate() && hasTime() ? GAP : 0), kHeight);
}

void DatetimeMC::updateDisplayList(double width, double height)
{
    UIComponent2::updateDisplayList(width, height);
    width = std::max(width, measuredWidth());
    // A time alone gets the full width. Beside a date it keeps its preferred width and the date
    // gets the rest: of 300, with a time of 128, the date gets 170 and the time starts at 172.
    const double time = !hasDate() ? width : hasTime() ? time_->preferredWidth() : 0;
    const double date = hasDate() ? width - time - (hasTime() ? GAP : 0) : 0;
    // On a sheet, the field fills its object, and its icon grows with the fonts.
    const double scale = styleNumber(u"markScale");
    // A missing scale reads as NaN, and the height is then 22, whatever was given.
    const double high = std::isnan(scale) ? kHeight : height;
    if (!std::isnan(scale)) {
        setIconScale(scale);
        datelist().setStyle(u"paddingLeft", style(u"paddingLeft"));
    }
    placeDatelist(date, high);
    time_->move(width - time, 0);
    time_->setActualSize(time, high);
}

}  // namespace fl
