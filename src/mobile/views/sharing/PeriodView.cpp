/*
 * Edits a copy of a period through rows that are bound to its fields. Each row comes with a test
 * that says whether its mark shows, and a tap changes `period_` and then runs all the tests again
 * through `showPeriod`. The rows thus keep no choice of their own. The sections for the three
 * types are all built at the start, and only that of the present type is visible.
 */
#include "mobile/views/sharing/PeriodView.h"

#include "fl/ContextManager.h"
#include "fl/util/Boxed.h"
#include "mobile/components/MonthSpinnerCallout.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/util/CatalogKeys.h"
#include "platform/control/Look.h"

#include <algorithm>

namespace mobile {

using Type = Period::Type;

namespace {

const Text kNoDay = u"mobile.scheduler.conditions.daysOfWeekEmpty";

Ref<ValueList> localised(const std::vector<Text>& keys)
{
    const auto texts = make<ValueList>();
    for (const Text& key : keys)
        texts->add(fl::ContextManager::getString(key));
    return texts;
}

}  // namespace

List<Text> PeriodView::getIDs() const
{
    return keys({kNoDay}, FormView::getIDs());
}

Ref<StyleLabel> PeriodView::markedRow(const Text& key, std::function<bool()> holds,
                                      std::function<void()> tapped)
{
    // One tap can clear the marks of other rows or bring up another section, so everything is
    // shown anew, not just this row.
    const Ref<StyleLabel> row = choiceRow(key, [this, tapped] {
        tapped();
        showPeriod();
    });
    marks_.emplace_back(row, std::move(holds));
    return row;
}

// Rows that share a field but differ in `value` exclude each other. The row keeps a reference to
// the field, which must live as long as the row does; here it is a member of `period_`.
template <class T>
Ref<StyleLabel> PeriodView::valueRow(const Text& key, T& field, T value)
{
    return markedRow(
        key, [&field, value] { return field == value; }, [&field, value] { field = value; });
}

void PeriodView::build()
{
    leadBack(u"Back");
    // Without a period in the data, the defaults of `Period` stay.
    if (const auto* passed = fl::unboxed<Period>(data()->get(u"period")))
        period_ = *passed;

    addSection(
        {}, {valueRow(u"Daily", period_.type, Type::daily), valueRow(u"Weekly", period_.type, Type::weekly),
             valueRow(u"Monthly", period_.type, Type::monthly)});
    dayContent_ = addSection({}, std::vector{valueRow(u"Every Day", period_.isEveryDay, true),
                                             valueRow(u"Weekdays", period_.isEveryDay, false)});
    addWeek();
    dayOfMonth_ = markedRow(
        u"Day of the month", [this] { return period_.isDayOfMonth; }, [this] { pickDayOfMonth(); });
    weekOfMonth_ = markedRow(
        u"The month", [this] { return !period_.isDayOfMonth; }, [this] { pickWeekOfMonth(); });
    monthContent_ = addSection({}, std::vector{dayOfMonth_, weekOfMonth_});
}

void PeriodView::addWeek()
{
    const auto hasAll = [this] { return std::ranges::count(period_.dayWeeks, false) == 0; };
    // With three of seven days chosen, a tap chooses all seven; with all seven chosen, it clears
    // them.
    std::vector rows{markedRow(u"Select All", hasAll, [this, hasAll] { period_.dayWeeks.fill(!hasAll()); })};
    for (std::size_t day = 0; day < period_.dayWeeks.size(); ++day) {
        // The lambdas capture the array element that this refers to, not the loop's local name, so
        // they stay valid after the loop.
        bool& isChosen = period_.dayWeeks[day];
        rows.push_back(markedRow(
            Period::weekDays()[day], [&isChosen] { return isChosen; },
            [&isChosen] { isChosen = !isChosen; }));
    }
    weekContent_ = addSection({}, rows);
}

void PeriodView::pickDayOfMonth()
{
    // The choice between day and week counts from the tap on; closing the callout only sets the
    // index.
    period_.isDayOfMonth = true;
    const auto callout = make<MonthSpinnerCallout>(localised(Period::days()));
    callout->setData(period_.dayOfMonthIdx);
    // The handler has a plain pointer, since with a Ref the callout would hold itself through its
    // own listener.
    callout->listen(on::close, Handler(this, u"picked", [this, callout = callout.get()] {
                        period_.dayOfMonthIdx = int(callout->getData().number());
                        showPeriod();
                    }));
    callout->open(dayOfMonth_.get(), platform::PopUps::Mode::modal);
}

void PeriodView::pickWeekOfMonth()
{
    period_.isDayOfMonth = false;
    const auto callout = make<MonthSpinnerCallout>(localised(Period::weeks()), localised(Period::weekDays()));
    // The week comes first and the weekday second, as in the lists above and in the pair read back
    // on closing.
    callout->setData(listOf<Value>({period_.weekIdx, period_.weekDayIdx}));
    callout->listen(on::close, Handler(this, u"picked", [this, callout = callout.get()] {
                        const Ref<ValueList> pair = callout->getData().list();
                        period_.weekIdx = int(pair->at(0).number());
                        period_.weekDayIdx = int(pair->at(1).number());
                        showPeriod();
                    }));
    callout->open(weekOfMonth_.get(), platform::PopUps::Mode::modal);
}

void PeriodView::localize()
{
    FormView::localize();
    showPeriod();
}

// Needs all rows and sections of `build`. The month rows get their values even while their section
// is hidden, so they are right once it appears.
void PeriodView::showPeriod()
{
    for (const auto& [row, holds] : marks_)
        row->setSelected(holds());
    dayOfMonth_->setValue(period_.dayOfMonthLabel());
    weekOfMonth_->setValue(period_.weekOfMonthLabel());
    platform::showPart(dayContent_.get(), period_.type == Type::daily);
    platform::showPart(weekContent_.get(), period_.type == Type::weekly);
    platform::showPart(monthContent_.get(), period_.type == Type::monthly);
}

// Only a weekly period can lack something, as the other types always have an index or a flag.
bool PeriodView::isComplete() const
{
    return period_.type != Type::weekly || period_.hasWeekDay();
}

void PeriodView::saveEdit()
{
    // Keeps the whole period, with what was chosen for the other types, so that `build` can bring
    // it all back. `result` leaves those out.
    data()->put(u"period", fl::boxed(period_));
}

void PeriodView::applyHandler(platform::PointerEvent&)
{
    if (isComplete())
        close();
    else
        alert(kNoDay);
}

Value PeriodView::result() const
{
    return isComplete() ? recordOf({{u"period", fl::boxed(period_.withoutOtherTypes())}}) : nullptr;
}

}  // namespace mobile
