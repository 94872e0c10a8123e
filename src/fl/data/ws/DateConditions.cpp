#include "fl/data/ws/DateConditions.h"

#include "fl/ContextManager.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"
#include "fl/util/XSchema.h"

#include <QTimeZone>

namespace fl {

using platform::sameNumber;

DateCondition::DateCondition()
{
    type_ = XSchema::DATE;
    operation_ = DATE_IN;
}

Text DateCondition::inRange(bool negated, const Text& range)
{
    const auto text = [](const Text& key) { return ContextManager::getString(key); };
    return u" [" + text(negated ? Text(u"is not") : Text(u"is")) + u"] [" + text(u"in range") + u"] [" +
           range + u"]";
}

Text DateCondition::toText() const
{
    return inRange(negated_, ContextManager::getString(getLabel()));
}

void DateCondition::describeCondition(Fields& f)
{
    AbstractCondition::describeCondition(f);
    f.child("name", name_);
    f.child("label", label_);
}

double NumbersCondition::getNumber(std::string_view name) const
{
    for (const Number& number : numbers_) {
        if (name == std::string_view(number.name))
            return number.value;
    }
    return kNaN;
}

void NumbersCondition::setNumber(std::string_view name, double value)
{
    for (Number& number : numbers_) {
        if (name == std::string_view(number.name) && value >= number.least && value <= number.most)
            number.value = value;
    }
}

bool NumbersCondition::equals(const Value& other) const
{
    const auto condition = other.object<NumbersCondition>();
    return condition && &condition->classInfo() == &classInfo() && DateCondition::equals(other) &&
           std::equal(numbers_.begin(), numbers_.end(), condition->numbers_.begin(),
                      [](const Number& a, const Number& b) { return sameNumber(a.value, b.value); });
}

void NumbersCondition::describeCondition(Fields& f)
{
    DateCondition::describeCondition(f);
    for (Number& number : numbers_)
        f.kept().attribute(number.name, number.value);
}

bool WeeksCondition::equals(const Value& other) const
{
    const bool isWhole = !std::isnan(getNumber("from")) && !std::isnan(getNumber("to"));
    return isWhole && SpanCondition::equals(other);
}

bool ToDateCondition::isValid() const
{
    return start_ && !std::isnan(getNumber("year") + getNumber("quarter") + getNumber("month"));
}

bool ToDateCondition::equals(const Value& other) const
{
    const auto condition = other.object<ToDateCondition>();
    return condition && start_ == condition->start_ && NumbersCondition::equals(other);
}

void ToDateCondition::describeCondition(Fields& f)
{
    NumbersCondition::describeCondition(f);
    f.always().attribute("start", start_);
}

namespace {

std::optional<ZandleDate> dayOf(double milliseconds)
{
    // No calendar reaches further than this many milliseconds.
    constexpr double kMost = 8.64e15;
    if (!(std::fabs(milliseconds) <= kMost))
        return {};
    const auto time = QDateTime::fromMSecsSinceEpoch(qint64(milliseconds), QTimeZone::utc());
    return ZandleDate::toZandleDate(time.date());
}

double millisecondsOf(const ZandleDate& day)
{
    return double(day.toDate().startOfDay(QTimeZone::utc()).toMSecsSinceEpoch());
}

}  // namespace

std::optional<ZandleDate> PeriodCondition::getFrom() const
{
    return dayOf(from_);
}

void PeriodCondition::setFrom(const ZandleDate& day)
{
    from_ = millisecondsOf(day);
}

std::optional<ZandleDate> PeriodCondition::getTo() const
{
    return dayOf(to_);
}

void PeriodCondition::setTo(const ZandleDate& day)
{
    to_ = millisecondsOf(day);
}

bool PeriodCondition::equals(const Value& other) const
{
    const auto period = other.object<PeriodCondition>();
    return period && sameNumber(from_, period->from_) && sameNumber(to_, period->to_);
}

void PeriodCondition::describeCondition(Fields& f)
{
    DateCondition::describeCondition(f);
    f.kept().attribute("from", from_);
    f.kept().attribute("to", to_);
    f.child("description", description_);
}

bool DateRange::addDateCondition(const Ref<DateCondition>& condition)
{
    const bool isNew = indexOfCondition(condition) < 0;
    if (isNew)
        conditions->add(condition);
    return isNew;
}

bool DateRange::removeDateCondition(const Ref<DateCondition>& condition)
{
    const int place = indexOfCondition(condition);
    if (place >= 0)
        conditions->removeAt(place);
    return place >= 0;
}

int DateRange::indexOfCondition(const Ref<DateCondition>& condition) const
{
    const auto found = std::find_if(conditions->begin(), conditions->end(),
                                    [&](const auto& held) { return condition->equals(held); });
    return found == conditions->end() ? -1 : int(found - conditions->begin());
}

bool DateRange::isValid() const
{
    return !conditions->isEmpty() && std::all_of(conditions->begin(), conditions->end(),
                                                 [](const auto& condition) { return condition->isValid(); });
}

void DateRange::describeCondition(Fields& f)
{
    DateCondition::describeCondition(f);
    f.within("dateConditions", [&] {
        Xml list = f.xml();
        if (f.isWriting()) {
            for (const Ref<DateCondition>& condition : *conditions)
                condition->writeXML(list.append("oneDateCondition"));
        } else if (f.isReading()) {
            for (const Xml& element : named(list, "oneDateCondition")) {
                if (const auto condition = Tool::createObject<DateCondition>(element.firstElement()))
                    conditions->add(condition);
            }
        }
    });
}

}  // namespace fl
