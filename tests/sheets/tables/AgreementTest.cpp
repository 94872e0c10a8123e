#include "fl/data/vs/input/InputVSAssemblyInfo.h"
#include "fl/gui/vs/object/input/NumberInputObjs.h"
#include "platform/base/Clock.h"
#include "platform/control/button/ToggleButton.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/FocusManager.h"
#include "platform/text/TextField.h"
#include "tests/sheets/support/Viewer.h"
#include "tests/sheets/tables/Tables.h"

using namespace tables;

namespace {

constexpr int kArticle = 0, kQuantity = 2, kUrgent = 5;
// Beside the five that the form has, since seven are in sight.
constexpr int kMostInserts = 2;
const QString kBudget = u"Budget of "_s, kIsUrgent = u" is urgent"_s, kOrder = u"Order"_s;

// A user of a form. Each quantity and remark that is entered is another one, so the database tells of each
// change where it went.
class OrdersPlayer : public Viewer
{
public:
    explicit OrdersPlayer(unsigned seed) : Viewer(u"Quenby Freight/Warehouse/Stock Orders"_s, seed)
    {
        reopened();
    }

protected:
    bool isReady() const override
    {
        return pane().getObject(u"Orders") && orders().getModel() && pane().getObject(u"Budgets") &&
               budgets().getModel();
    }
    void reopened() override
    {
        Viewer::reopened();
        home_ = shown();
    }
    bool isStoredAtOnce(const QString& thing) const override { return thing.startsWith(kBudget); }
    // The sheet that was closed meanwhile had a form.
    void cameBack() override { reopened(); }

    std::vector<Gesture> gestures() override
    {
        return {{10, [this] { changeQuantity(); }},
                {3, [this] { deleteRow(); }},
                {3, [this] { insertRow(); }},
                {3, [this] { tick(); }},
                {3, [this] { changeBudget(); }},
                {2, [this] { sort(); }},
                {4, [this] { save(); }},
                {2, [this] { leave(); }},
                {2, [this] { turn(); }},
                {1, [this] { refresh(); }},
                {2, [this] { openHome(); }},
                {3, [this] { stepBackAndForth([this] { changeQuantity(); }); }},
                {1,
                 [this] {
                     choose(u"Shift"_s, {u"Early"_s, u"Late"_s, u"Night"_s});
                 }},
                {1,
                 [this] {
                     choose(u"Extras"_s, {u"Tail lift"_s, u"Cooling"_s, u"Second driver"_s});
                 }},
                {1,
                 [this] {
                     turnWheel(u"Depot"_s, {u"Ashgate"_s, u"Fenwick"_s, u"Northquay"_s});
                 }},
                {1,
                 [this] {
                     turnWheel(u"Vehicles"_s, {u"1"_s, u"2"_s, u"3"_s, u"4"_s});
                 }},
                {2, [this] { chooseDay(); }},
                {1, [this] { slide(); }},
                {1, [this] { typeRemark(); }}};
    }

    Values stored() override
    {
        Values all;
        for (const QVariantList& row : server.query(u"SELECT Article, Quantity, Urgent FROM orders"_s)) {
            all[row[0].toString()] = row[1].toString();
            all[row[0].toString() + kIsUrgent] = row[2].toString();
        }
        for (const QVariantList& row : server.query(u"SELECT Supplier, Budget FROM budgets"_s))
            all[kBudget + row[0].toString()] = row[1].toString();
        const QVariantList inputs = server.query(
            u"SELECT Depot, Vehicles, Shift, (SELECT group_concat(value, ', ') FROM json_each(Extras)), "
            u"Reserve, "
            "Remark, Day FROM dispatch"_s)[0];
        for (std::size_t i = 0; i < kInputs.size(); ++i)
            all[kInputs[i]] = inputs[qsizetype(i)].toString();
        return all;
    }
    Values shown() override
    {
        Values all;
        for (int row = 0; row < orders().getModel()->getRowCount(); ++row) {
            const QStringList texts = rowTexts(orders(), row);
            all[texts.value(kArticle)] = texts.value(kQuantity).remove(u',');
            all[texts.value(kArticle) + kIsUrgent] = orders().getModel()->getText(row, kUrgent).string();
            all[kOrder] += texts.value(kArticle) + u' ';
        }
        for (int row = 0; row < budgets().getModel()->getRowCount(); ++row) {
            const QStringList texts = rowTexts(budgets(), row);
            all[kBudget + texts.value(0)] = texts.value(1).remove(u',').remove(u'€');
        }
        for (const QString& input : kInputs) {
            QStringList values;
            const Ref<fl::ValueList> entered = view(input).infoAs<fl::InputVSAssemblyInfo>()->getEntered();
            for (const Value& value : *entered)
                values << textOf(value).string();
            all[input] = values.join(u", ");
        }
        return all;
    }

private:
    const std::vector<QString> kInputs{u"Depot"_s,   u"Vehicles"_s, u"Shift"_s, u"Extras"_s,
                                       u"Reserve"_s, u"Remark"_s,   u"Day"_s};

    BaseTable& orders() const { return gridOf(view(u"Orders"_s)); }
    BaseTable& budgets() const { return gridOf(view(u"Budgets"_s)); }
    int anyRow() { return below(std::max(orders().getModel()->getRowCount(), 1)); }

    static void tapCell(Harness& harness, const BaseTable& table, CellPlace place)
    {
        if (const TableCell* cell = table.cells().find(place))
            harness.tap(*cell);
    }
    void tapCell(CellPlace place) { tapCell(harness, orders(), place); }
    // Taps an action that the toolbar offers for the selected cell, and gives the first text in the row for
    // which the cell stands in that moment.
    std::optional<QString> tapLabel(const BaseTable& table, const QString& label)
    {
        if (!offers(label))
            return {};
        const auto selected = table.selectedCells();
        const QString record =
            selected.empty() ? QString() : rowTexts(table, selected.front()->place().row).value(0);
        harness.tapText(label);
        return record;
    }
    // Types another number into a cell.
    void typeNumber(BaseTable& table, CellPlace place, const QString& what = {})
    {
        tapCell(harness, table, place);
        // It may lie below the last row in sight, and another one is still selected.
        const auto selected = table.selectedCells();
        if (selected.empty() || selected.front()->place().col != place.col)
            return;
        const std::optional<QString> record = tapLabel(table, u"Edit Cell"_s);
        if (!record || record->isEmpty() || !as<platform::TextField>(platform::FocusManager::focused()))
            return;
        replaceText(QString::number(++last_));
        tell(u"makes it %1 of %2"_s.arg(last_).arg(*record));
        deeds.add(what + *record, QString::number(last_));
        hesitate();
        if (below(3) > 0)
            harness.key(platform::key::enter);
        else
            tapCell({0, 1});
    }
    void changeQuantity() { typeNumber(orders(), {anyRow(), kQuantity}); }
    void changeBudget() { typeNumber(budgets(), {below(3), 1}, kBudget); }
    void tick()
    {
        const int row = anyRow();
        const QStringList before = rowTexts(orders(), row);
        tapCell({row, kUrgent});
        const QStringList after = rowTexts(orders(), row);
        if (before.value(kArticle).isEmpty() || before == after)
            return;
        tell(u"ticks "_s + before[kArticle]);
        deeds.add(before[kArticle] + kIsUrgent, after.value(kUrgent));
    }
    // A new row has no article until the user has typed one.
    void insertRow()
    {
        tapCell({anyRow(), below(4)});
        if (inserts_ == kMostInserts || !tapLabel(orders(), u"Insert Row"_s))
            return;
        tell(u"inserts a row"_s);
        ++inserts_;
        harness.step(20);
        for (int row = 0; row < orders().getModel()->getRowCount(); ++row) {
            if (!rowTexts(orders(), row).value(kArticle).isEmpty())
                continue;
            tapCell({row, kArticle});
            if (!tapLabel(orders(), u"Edit Cell"_s) ||
                !as<platform::TextField>(platform::FocusManager::focused()))
                return;
            const QString article = u"Article-%1"_s.arg(++last_);
            replaceText(article);
            tell(u"calls it "_s + article);
            deeds.add(article, {});
            deeds.add(article + kIsUrgent, u"false"_s);
            hesitate();
            return harness.key(platform::key::enter);
        }
    }
    void deleteRow()
    {
        const int row = anyRow();
        // One whose name wasn't stored couldn't be told from others.
        if (orders().getModel()->getRowCount() < 3 || rowTexts(orders(), row).value(kArticle).isEmpty())
            return;
        tapCell({row, below(4)});
        const std::optional<QString> article = tapLabel(orders(), u"Delete Row"_s);
        harness.step(20);
        // Until the rows are known again, the table does nothing.
        if (!article || article->isEmpty() || shown().contains(*article))
            return;
        tell(u"deletes "_s + *article);
        deeds.add(*article, Deeds::kGone);
        deeds.add(*article + kIsUrgent, Deeds::kGone);
    }
    void sort()
    {
        tapCell({-1, below(4)});
        if (tapAction(u"Sort Column"_s))
            tell(u"sorts"_s);
    }

    QString checkedIn(const QString& input)
    {
        QStringList labels;
        harness.findWhere([&](platform::DisplayObject& object) {
            const auto* toggle = dynamic_cast<const platform::ToggleButton*>(&object);
            if (toggle && toggle->isInside(&view(input)) && toggle->isSelected())
                labels << toggle->label().string();
            return false;
        });
        return labels.join(u", ");
    }
    void choose(const QString& input, const std::vector<QString>& labels)
    {
        const QString before = checkedIn(input), label = any(labels);
        if (!harness.find(label))
            return;
        harness.tapText(label);
        if (const QString checked = checkedIn(input); checked != before)
            enter(input, checked);
    }
    void turnWheel(const QString& input, const std::vector<QString>& items)
    {
        harness.tap(view(input));
        harness.step(300);
        if (platform::PopUps::all().empty())
            return;
        const platform::DisplayObject& callout = *platform::PopUps::all().back();
        const QString wanted = any(items);
        const platform::DisplayObject* item = harness.findWhere([&](platform::DisplayObject& object) {
            const double y = object.localToStage({0, object.height() / 2}).y - callout.localToStage({}).y;
            return object.isInside(&callout) && object.shownText() == wanted && y > 30 &&
                   y < callout.height() - 30;
        });
        if (item) {
            harness.tap(*item);
            harness.step(400);
            enter(input, wanted);
            hesitate();
        }
        harness.tap(20, harness.stage().height() - 20);
    }
    void chooseDay()
    {
        const fl::VSObject& day = view(u"Day"_s);
        const platform::Point sign = day.localToStage({day.width() * 0.9, day.height() / 2});
        harness.tap(sign.x, sign.y);
        harness.step(300);
        const int number = 10 + below(18);
        const auto popUps = platform::PopUps::all();
        const auto calendar = popUps.empty() ? nullptr : popUps.back();
        const platform::DisplayObject* item = harness.findWhere([&](platform::DisplayObject& object) {
            return calendar && object.isInside(calendar.get()) &&
                   object.shownText() == QString::number(number);
        });
        if (item)
            harness.tap(*item);
        harness.step(300);
        // When the sheet is laid out anew, the calendar closes, and its user sees that.
        const bool isOpen = std::ranges::count(platform::PopUps::all(), calendar);
        harness.tap(20, harness.stage().height() - 20);
        if (item && isOpen)
            enter(u"Day"_s, u"2026-01-%1"_s.arg(number));
    }
    void slide()
    {
        const fl::VSSliderObj& slider = view<fl::VSSliderObj>(u"Reserve"_s);
        const double before = slider.getValue();
        const platform::Point place =
            slider.localToStage({slider.width() * (10 + below(80)) / 100, slider.height() / 2});
        harness.tap(place.x, place.y);
        if (slider.getValue() != before)
            enter(u"Reserve"_s, textOf(slider.getValue()).string());
    }
    void typeRemark()
    {
        harness.tap(view(u"Remark"_s));
        const auto* field = as<platform::TextField>(platform::FocusManager::focused());
        if (!field || !field->isInside(&view(u"Remark"_s)))
            return;
        const QString remark = u"remark %1"_s.arg(++last_);
        replaceText(remark);
        enter(u"Remark"_s, remark);
        hesitate();
    }
    void enter(const QString& input, const QString& value)
    {
        tell(input + u": "_s + value);
        deeds.add(input, value);
    }
    void save()
    {
        // The sign that something loads may lie above it.
        const fl::VSObject& button = view(u"Save"_s);
        const platform::Point middle = button.localToStage({button.width() / 2, button.height() / 2});
        const platform::Component* reached = harness.stage().pointer().target(middle);
        // The second tap of a double click would be the same tap.
        const double now = platform::Clock::now();
        if (!reached || !reached->isInside(&button) || now - savedAt_ < 500)
            return;
        savedAt_ = now;
        harness.tap(middle.x, middle.y);
        tell(u"saves"_s);
        deeds.saving();
    }

    // The bookmark with which the sheet opens has its first inputs, and the rows as they are stored.
    void openHome()
    {
        if (!openBy(u"Bookmark"_s))
            return;
        Values home = stored();
        for (const QString& input : kInputs)
            home[input] = home_[input];
        makeTrouble();
        harness.tapText(u"(Home)"_s);
        tell(u"opens the first bookmark"_s);
        // What waits for "Save" goes on waiting.
        const Values before = deeds.last();
        for (const QString& thing : deeds.things()) {
            if (std::ranges::find(kInputs, thing) != kInputs.end())
                deeds.addOneOf(thing, {home[thing], before.at(thing)});
            else
                deeds.add(thing, home.contains(thing) ? home[thing] : Deeds::kGone);
        }
    }

    int last_ = 1000;
    int inserts_ = 0;
    double savedAt_ = -1000;
    Values home_;
};

}  // namespace

class AgreementTest : public testing::TestWithParam<int>
{};
INSTANTIATE_TEST_SUITE_P(, AgreementTest, testing::Range(0, 8));

TEST_P(AgreementTest, EachChangeStandsWhereItWasMadeOrTheUserWasTold)
{
    playRounds<OrdersPlayer>(GetParam());
}
