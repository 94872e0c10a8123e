#include "mobile/components/MobileDatetimeMC.h"

#include "fl/ContextManager.h"
#include "fl/data/XSchema.h"
#include "fl/util/Boxed.h"
#include "fl/widget/DateText.h"
#include "fl/widget/Image2.h"
#include "mobile/components/MobileDateSpinner.h"
#include "mobile/components/SpinnerCallout.h"
#include "platform/app/Locale.h"
#include "platform/control/TextInput.h"
#include "platform/display/Filter.h"
#include "platform/display/Stage.h"

namespace mobile {

namespace DateNames = fl::DateNames;

using fl::ContextManager;
using fl::XSchema;
using fl::ZandleDate;
using fl::ZandleDateTime;
using fl::ZandleTime;

namespace {

constexpr double MIN_LIST_WIDTH = 86;
constexpr double kHeight = 22;
constexpr double kIcon = 20;  // at the lowest density

Text displayMode(const Text& type)
{
    return type == XSchema::DATE || type == XSchema::TIME ? type : Text(u"dateAndTime");
}

ZandleDateTime zandle(const QDateTime& date)
{
    return ZandleDateTime::fromMilliseconds(double(date.toMSecsSinceEpoch()));
}

QDateTime local(const ZandleDate& date, const ZandleTime& time)
{
    return platform::localTime(date.getFullYear(), date.getMonth(), date.getDay(), time.getHour(),
                               time.getMinute(), time.getSecond());
}

}  // namespace

MobileDatetimeMC::MobileDatetimeMC(bool mouseConsumed, bool keysConsumed, bool transparent)
    : UIComponent2(mouseConsumed, keysConsumed, transparent),
      dateCallout_(make<SpinnerCallout>()),
      dateBtn_(make<fl::Image2>()),
      datelist_(make<platform::TextInput>())
{
    setType(XSchema::TIME_INSTANT);
    dateCallout_->listen(on::close, Handler(this, &MobileDatetimeMC::dateChange));

    datelist_->setName(u"datelist");
    datelist_->setPrompt(fl::DateText::PLACEHOLDER);
    datelist_->field().setPermitted(u"0-9-");
    datelist_->listen(on::textInput, Handler(this, &MobileDatetimeMC::textChanged));
    // What is typed is no change yet.
    datelist_->listen(on::change, Handler(this, u"typed", [](Event& event) { event.stop(); }));

    dateBtn_->setSmooth(true);
    dateBtn_->setHitMargin(5, 10, 5, 5);
    dateBtn_->listen(on::press, Handler(this, &MobileDatetimeMC::dateButtonDown));
    dateBtn_->listen(on::tap, Handler(this, &MobileDatetimeMC::dateButtonUp));
}

void MobileDatetimeMC::createChildren()
{
    UIComponent2::createChildren();
    const double size = kIcon * platform::densityScale();
    dateBtn_->setExplicitSize(size, size);
    dateBtn_->setSource(style(u"calendarIcon"));
    addChild(datelist_);
    addChild(dateBtn_);
}

SpinnerCallout& MobileDatetimeMC::dateCallout()
{
    return *dateCallout_;
}

fl::Image2& MobileDatetimeMC::dateBtn()
{
    return *dateBtn_;
}

platform::TextInput& MobileDatetimeMC::datelist()
{
    return *datelist_;
}

// The value.

void MobileDatetimeMC::setType(const Text& type)
{
    if (type_ == type)
        return;
    type_ = type;
    dateCallout_->setType(displayMode(type));
}

Text MobileDatetimeMC::textOf(const QDateTime& date) const
{
    const ZandleDateTime value = zandle(date);
    if (type_ == XSchema::TIME)
        return value.getTimeString();
    return type_ == XSchema::DATE ? value.getDateString() : value.getDateTimeString();
}

Value MobileDatetimeMC::getValue() const
{
    const Text text = getDatelist();
    const ZandleTime time = zandle(dateCallout_->dateSpinner()->selectedDate()).getZandleTime();
    if (type_ == XSchema::TIME)
        return text.isFilled() ? fl::boxed(time) : Value();
    // The time of day stands behind the date, as it was turned.
    const auto date = fl::DateText::valueOf(Text(text.string().section(u' ', 0, 0)));
    if (!date || type_ == XSchema::DATE)
        return fl::boxed(date);
    return fl::boxed(ZandleDateTime::toZandleDateTime(*date, time));
}

void MobileDatetimeMC::setData(const Value& data)
{
    MobileDateSpinner& spinner = *dateCallout_->dateSpinner();
    if (!data) {
        datelist_->setText(u"");
        return spinner.setSelectedDate({});
    }
    const auto* date = fl::unboxed<ZandleDate>(data);
    const auto* time = fl::unboxed<ZandleTime>(data);
    const auto* both = fl::unboxed<ZandleDateTime>(data);
    if (type_ == XSchema::DATE ? !date : type_ == XSchema::TIME ? !time : !both)
        return;
    const ZandleDateTime now = zandle(spinner.selectedDate());
    spinner.setSelectedDate(date   ? local(*date, ZandleTime(0, 0, 0))
                            : time ? local(now.getZandleDate(), *time)
                                   : local(both->getZandleDate(), both->getZandleTime()));
    datelist_->setText(date ? date->toString2() : time ? time->toString2() : both->getDateTimeString());
}

Text MobileDatetimeMC::getDatelist() const
{
    return datelist_->text();
}

void MobileDatetimeMC::textChanged(platform::TextInputEvent& input)
{
    const Text text = fl::DateText::after(datelist_->field(), input);
    if (!fl::DateText::isPossible(text))
        return input.cancel();
    if (const auto day = fl::DateText::dayOf(text))
        selectDay(*day);
}

void MobileDatetimeMC::selectDay(const QDate& day)
{
    MobileDateSpinner& spinner = *dateCallout_->dateSpinner();
    const ZandleTime time = zandle(spinner.selectedDate()).getZandleTime();
    spinner.setSelectedDate(local(ZandleDate::toZandleDate(day), time));
}

// The wheels.

void MobileDatetimeMC::dateButtonDown(platform::PointerEvent& event)
{
    event.stop();
}

void MobileDatetimeMC::dateButtonUp(platform::PointerEvent&)
{
    changeChooserVisible();
}

bool MobileDatetimeMC::dateChooserPopped() const
{
    return dateCallout_->isOpen();
}

void MobileDatetimeMC::changeChooserVisible()
{
    if (dateCallout_->isOpen())
        return setFocus();
    if (!datelist_->isEnabled())
        return;
    if (const auto date = fl::DateText::valueOf(Text(getDatelist().string().section(u' ', 0, 0))))
        selectDay(date->toDate());
    dateCallout_->open(this, platform::PopUps::Mode::modal);
    dateCallout_->setScale(1);
}

void MobileDatetimeMC::dateChange()
{
    datelist_->setText(textOf(dateCallout_->dateSpinner()->selectedDate()));
    send(on::change);
}

// Focus.

bool MobileDatetimeMC::isEditable() const
{
    return datelist_->field().isEditable();
}

void MobileDatetimeMC::setEditable(bool editable)
{
    datelist_->field().setEditable(editable);
}

void MobileDatetimeMC::setEnabled(bool enabled)
{
    UIComponent2::setEnabled(enabled);
    datelist_->setEnabled(enabled);
    dateBtn_->setTakesPointer(enabled);
    dateBtn_->setFilters(enabled ? std::vector<platform::Filter>()
                                 : std::vector<platform::Filter>{platform::ColourMatrix::grey()});
}

void MobileDatetimeMC::setFocus()
{
    dateCallout_->close();
    initFocus();
}

void MobileDatetimeMC::initFocus()
{
    datelist_->setFocus();
}

void MobileDatetimeMC::setFocusIndex(double index)
{
    datelist_->setTabIndex(std::isnan(index) ? -1 : int(index));
}

double MobileDatetimeMC::getFocusIndex() const
{
    const int index = datelist_->tabIndex();
    return index < 0 ? kNaN : index;
}

// Texts.

List<Text> MobileDatetimeMC::getIDs() const
{
    return DateNames::joined({listOf<Text>({u"viewer.flash.common.datetimeMC.dateFormat"}),
                              DateNames::months(), DateNames::meridians()});
}

void MobileDatetimeMC::localize()
{
    dateCallout_->dateSpinner()->setMonthNames(DateNames::localized(DateNames::months()));
    dateCallout_->dateSpinner()->setMeridians(DateNames::localized(DateNames::meridians()));
}

fl::EntryReading MobileDatetimeMC::getAccessibilityProperties() const
{
    const auto text = [](const Text& key) { return ContextManager::getString(key); };
    const Text value = getDatelist().isFilled() ? text(u"Value") + u": " + getDatelist() : Text();
    fl::EntryReading all{u"", u"", text(u"Time"), value ? value + u". " : Text(u"")};
    if (type_ == XSchema::TIME_INSTANT)
        all.type = text(u"Date and Time");
    else if (type_ == XSchema::DATE)
        all.type = text(u"Date");
    if (!hasFocus())
        return all;
    all.name = text(u"Date Input") + u". ";
    all.description =
        (value ? value : text(u"No Date Value")) + u". " + text(u"viewer.viewsheet.acc.dateEnter") + u". ";
    return all;
}

// Layout.

void MobileDatetimeMC::measure()
{
    setMeasured(MIN_LIST_WIDTH, kHeight);
}

void MobileDatetimeMC::updateDisplayList(double width, double height)
{
    UIComponent2::updateDisplayList(width, height);
    width = std::max(width, MIN_LIST_WIDTH);
    const double gap = int((height - dateBtn_->height()) / 2);
    datelist_->setActualSize(width, height);
    datelist_->setStyle(u"paddingRight", dateBtn_->width() + std::max(gap, 0.0));
    dateBtn_->move(width - std::max(gap, 0.0) - dateBtn_->width(), gap);
}

}  // namespace mobile
