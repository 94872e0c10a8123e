#include "mobile/components/MobileDatetimeMC.h"

#include "fl/util/Boxed.h"
#include "fl/util/XSchema.h"
#include "fl/widget/date/DateText.h"
#include "mobile/components/MobileDateSpinner.h"
#include "mobile/components/SpinnerCallout.h"
#include "platform/app/Locale.h"
#include "platform/control/input/TextInput.h"
#include "platform/display/FocusManager.h"

namespace mobile {

namespace DateNames = fl::DateNames;

using fl::XSchema;
using fl::ZandleDate;
using fl::ZandleDateTime;
using fl::ZandleTime;

namespace {

constexpr double kHeight = 22;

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
    : DateField(make<platform::TextInput>(), mouseConsumed, keysConsumed, transparent),
      dateCallout_(make<SpinnerCallout>())
{
    dateCallout_->setType(displayMode(type()));
    dateCallout_->listen(on::close, Handler(this, &MobileDatetimeMC::dateChange));
    datelist().setStyleName(u"touchInput");
}

SpinnerCallout& MobileDatetimeMC::dateCallout() const
{
    return *dateCallout_;
}

// ---- The value.

void MobileDatetimeMC::setType(const Text& type)
{
    DateField::setType(type);
    dateCallout_->setType(displayMode(type));
}

Text MobileDatetimeMC::textOf(const QDateTime& date) const
{
    const ZandleDateTime value = zandle(date);
    if (type() == XSchema::TIME)
        return value.getTimeString();
    return type() == XSchema::DATE ? value.getDateString() : value.getDateTimeString();
}

Value MobileDatetimeMC::getValue() const
{
    const Text text = getDatelist();
    const ZandleTime time = zandle(dateCallout_->dateSpinner()->selectedDate()).getZandleTime();
    if (type() == XSchema::TIME)
        return text.isFilled() ? fl::boxed(time) : Value();
    // The time of day follows the date, as it was chosen on the wheels.
    const auto date = fl::DateText::valueOf(Text(text.string().section(u' ', 0, 0)));
    if (!date || type() == XSchema::DATE)
        return fl::boxed(date);
    return fl::boxed(ZandleDateTime::toZandleDateTime(*date, time));
}

void MobileDatetimeMC::setData(const Value& data)
{
    MobileDateSpinner& spinner = *dateCallout_->dateSpinner();
    if (!data) {
        datelist().setText(u"");
        return spinner.setSelectedDate({});
    }
    const auto* date = fl::unboxed<ZandleDate>(data);
    const auto* time = fl::unboxed<ZandleTime>(data);
    const auto* both = fl::unboxed<ZandleDateTime>(data);
    if (type() == XSchema::DATE ? !date : type() == XSchema::TIME ? !time : !both)
        return;
    const ZandleDateTime now = zandle(spinner.selectedDate());
    spinner.setSelectedDate(date   ? local(*date, ZandleTime(0, 0, 0))
                            : time ? local(now.getZandleDate(), *time)
                                   : local(both->getZandleDate(), both->getZandleTime()));
    datelist().setText(date ? date->toString2() : time ? time->toString2() : both->getDateTimeString());
}

// ---- The wheels.

bool MobileDatetimeMC::dateChooserPopped() const
{
    return dateCallout_->isOpen();
}

void MobileDatetimeMC::changeChooserVisible()
{
    if (dateCallout_->isOpen())
        return setFocus();
    if (!datelist().isEnabled())
        return;
    MobileDateSpinner& spinner = *dateCallout_->dateSpinner();
    const QDate day = fl::DateText::dayOf(Text(getDatelist().string().section(u' ', 0, 0)));
    if (day.isValid())
        spinner.setSelectedDate(
            local(ZandleDate::toZandleDate(day), zandle(spinner.selectedDate()).getZandleTime()));
    else if (type() != XSchema::TIME)
        spinner.setSelectedDate({});
    dateCallout_->open(this, platform::PopUps::Mode::modal);
    dateCallout_->setScale(1);
}

void MobileDatetimeMC::dateChange()
{
    datelist().setText(textOf(dateCallout_->dateSpinner()->selectedDate()));
    send(on::change);
    // Who has turned the wheels by touch doesn't want the soft keyboard that comes with the field.
    if (!platform::FocusManager::isMovedByKeys())
        platform::FocusManager::passOut(*this);
}

// ---- Focus.

void MobileDatetimeMC::setFocus()
{
    dateCallout_->close();
    initFocus();
}

// ---- Texts.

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

// ---- Layout.

void MobileDatetimeMC::measure()
{
    setMeasured(MIN_LIST_WIDTH, kHeight);
}

void MobileDatetimeMC::updateDisplayList(double width, double height)
{
    DateField::updateDisplayList(width, height);
    placeDatelist(std::max(width, MIN_LIST_WIDTH), height);
}

}  // namespace mobile
