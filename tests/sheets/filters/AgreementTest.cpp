#include "fl/data/vs/selection/CalendarVSAssemblyInfo.h"
#include "fl/gui/vs/object/base/ObjectToolbar.h"
#include "fl/gui/vs/object/selection/SelectionListCell.h"
#include "fl/gui/vs/object/selection/VSSelectionListObj.h"
#include "fl/gui/vs/object/timeslider/VSTimeSliderObj.h"
#include "sample/kit/sheet/Conditions.h"
#include "sample/kit/sheet/Field.h"
#include "tests/sheets/filters/Filters.h"
#include "tests/sheets/support/Player.h"

using namespace Qt::StringLiterals;

namespace mobile {
namespace {

// A user who filters the sales. What the filters show, the numbers beside them and a direct query must say
// the same in the end, and each filter what its user chose last.
class FiltersPlayer : public Player
{
public:
    explicit FiltersPlayer(unsigned seed)
        : Player(u"Orrin Vale Foods/Sales/Sales Explorer"_s, seed, 1024, 1400)
    {
        reopened();
    }

    void expectAgreement()
    {
        ASSERT_TRUE(isOnTheSheet()) << qPrintable(harness.dump()) << story();
        for (const QString& filter : kFilters) {
            EXPECT_TRUE(deeds.possible(filter).contains(selectedIn(filter)))
                << qPrintable(filter) << " has " << qPrintable(selectedIn(filter)) << " instead of "
                << qPrintable(deeds.possible(filter).join(u" or ")) << story();
        }
        for (const auto& [filter, column, format] : {std::tuple{u"Products"_s, u"Category"_s, u"short"_s},
                                                     std::tuple{u"Store"_s, u"Store"_s, u"money"_s}})
            EXPECT_EQ(shownIn(filter), queried(filter, column, format)) << qPrintable(filter) << story();
    }

protected:
    bool isReady() const override { return pane().getObject(u"Products") && pane().getObject(u"Period"); }
    void leftBehind() override {}
    void reopened() override
    {
        for (const QString& filter : kFilters)
            deeds.begin(filter, selectedIn(filter));
    }

    void act() override
    {
        const int kind = below(24);
        if (kind < 6)
            change(u"Products"_s, [this] { tapRow(u"Products"_s); });
        else if (kind < 12)
            change(below(2) ? u"Store"_s : u"Channel"_s, [this] { tapRow(last_); });
        else if (kind < 15)
            change(u"Days"_s, [this] { tapDay(); });
        else if (kind < 17)
            change(u"Period"_s, [this] { dragThumb(); });
        else if (kind < 19)
            clear();
        else if (kind < 20)
            turn();
        else if (kind < 21 && tapAction(u"Refresh"_s))
            tell(u"refreshes"_s);
        else if (kind < 22)
            leave();
        else if (harness.find(u"Open the store ranking"_s)) {
            harness.tapText(u"Open the store ranking"_s);
            tell(u"follows a link"_s);
        }
    }

private:
    const std::vector<QString> kFilters{u"Products"_s, u"Days"_s, u"Channel"_s, u"Store"_s, u"Period"_s};

    // Makes one gesture on a filter, and notes what the filter shows then.
    template <class Gesture>
    void change(const QString& filter, Gesture gesture)
    {
        last_ = filter;
        const QString before = selectedIn(filter);
        gesture();
        if (!showsTheSheet() || selectedIn(filter) == before)
            return;
        tell(filter + u": "_s + selectedIn(filter));
        deeds.add(filter, selectedIn(filter));
    }

    // Clears the filter that the toolbar belongs to.
    void clear()
    {
        const fl::VSObject* filter = pane().getMiniToolbar()->parentObj();
        if (filter && std::ranges::find(kFilters, filter->getName().string()) != kFilters.end())
            change(filter->getName().string(), [this] { tapAction(u"Clear"_s); });
    }
    void tapRow(const QString& filter)
    {
        std::vector<const fl::SelectionListCell*> cells;
        harness.findWhere([&](platform::DisplayObject& object) {
            const auto* cell = dynamic_cast<const fl::SelectionListCell*>(&object);
            if (cell && cell->isShown() && cell->getSelectionValue() && cell->isInside(&view(filter)))
                cells.push_back(cell);
            return false;
        });
        if (!cells.empty())
            harness.tap(*any(cells));
    }
    void tapDay()
    {
        const QString day = QString::number(1 + below(28));
        if (const platform::DisplayObject* cell = harness.findWhere([&](platform::DisplayObject& object) {
                return object.isInside(&view(u"Days"_s)) && object.shownText() == day;
            }))
            harness.tap(*cell);
    }
    void dragThumb()
    {
        const auto& slider = view<fl::VSTimeSliderObj>(u"Period"_s);
        const fl::SliderTrack track = slider.track();
        const fl::SliderRun run = slider.run();
        const bool fromLeft = below(2);
        const int edge = fromLeft ? run.position : run.position + run.length;
        const double y = slider.height() * 0.6;
        harness.drag(slider.localToStage({track.xOf(edge), y}),
                     slider.localToStage({track.xOf(below(track.intervals + 1)), y}), 4);
        harness.release();
    }

    // ---- What is selected.

    static void addSelected(const fl::SelectionValues& values, const QString& path, QStringList& all)
    {
        for (const Ref<fl::SelectionValue>& value : values) {
            if (!value->isSelected())
                continue;
            const QString own = path + value->getValue().string();
            const qsizetype before = all.size();
            addSelected(fl::childrenOf(*value), own + u'/', all);
            if (all.size() == before)
                all << own;
        }
    }
    QStringList valuesIn(const QString& filter) const
    {
        QStringList all;
        if (const auto* calendar = view(filter).infoAs<fl::CalendarVSAssemblyInfo>()) {
            for (int i = 0; calendar->getDates() && i < calendar->getDates()->size(); ++i)
                all << calendar->getDates()->at(i).string();
        } else if (const auto* slider = as<fl::VSTimeSliderObj>(&view(filter))) {
            addSelected(fl::valuesOf(slider->getStateSelectionList()), {}, all);
        } else {
            addSelected(fl::valuesOf(view<fl::VSSelectionListObj>(filter).getSelectionList()), {}, all);
        }
        return all;
    }
    QString selectedIn(const QString& filter) const { return valuesIn(filter).join(u", "); }

    // ---- The numbers.

    std::map<QString, QString> shownIn(const QString& filter) const
    {
        std::map<QString, QString> all;
        for (const Ref<fl::SelectionValue>& value :
             fl::valuesOf(view<fl::VSSelectionListObj>(filter).getSelectionList())) {
            if (value->getMeasureLabel().isFilled())
                all[value->getLabel().string()] = value->getMeasureLabel().string();
        }
        return all;
    }
    QString conditionOf(const QString& filter) const
    {
        QStringList terms;
        for (const QString& value : valuesIn(filter)) {
            if (filter == u"Days") {
                const auto [first, last] = sample::daysOf(value);
                terms << u"Day BETWEEN '%1' AND '%2'"_s.arg(first.toString(Qt::ISODate),
                                                            last.toString(Qt::ISODate));
            } else if (filter == u"Products") {
                terms << u"Category || '/' || Product LIKE '%1%'"_s.arg(value);
            } else {
                terms << u"%1 = '%2'"_s.arg(filter == u"Period" ? u"Month"_s : filter, value);
            }
        }
        return terms.isEmpty() ? u"1"_s : u'(' + terms.join(u" OR ") + u')';
    }
    std::map<QString, QString> queried(const QString& filter, const QString& column, const QString& format)
    {
        QStringList conditions;
        for (const QString& other : kFilters) {
            if (other != filter)
                conditions << conditionOf(other);
        }
        const sample::Field revenue = sample::Field::parse(u"Revenue | SUM(Revenue) | "_s + format);
        std::map<QString, QString> all;
        for (const QVariantList& row :
             server.query(u"SELECT %1, SUM(Revenue) FROM sales WHERE %2 GROUP BY 1"_s.arg(
                 column, conditions.join(u" AND "))))
            all[row[0].toString()] = revenue.show(row[1]);
        return all;
    }

    QString last_;
};

}  // namespace

class FiltersAgreementTest : public testing::TestWithParam<int>
{};
INSTANTIATE_TEST_SUITE_P(, FiltersAgreementTest, testing::Range(0, 8));

TEST_P(FiltersAgreementTest, WhatIsChosenFiltersOrTheUserWasTold)
{
    playRounds<FiltersPlayer>(GetParam());
}

}  // namespace mobile
