#include "fl/data/vs/input/InputVSAssemblyInfo.h"
#include "fl/gui/vs/object/input/NumberInputObjs.h"
#include "platform/control/button/ToggleButton.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/FocusManager.h"
#include "platform/text/TextField.h"
#include "tests/sheets/support/Player.h"
#include "tests/sheets/tables/Tables.h"

using namespace tables;

namespace {

constexpr int kArticle = 0, kQuantity = 2;
// Beside the five that the form has, since seven are in sight.
constexpr int kMostInserts = 2;
const QString kGone = u"gone"_s;

// A user of a form. Each quantity and remark that is entered is another one, so in the end the database tells
// of each change where it went.
class OrdersPlayer : public Player
{
public:
    explicit OrdersPlayer(unsigned seed) : Player(u"Quenby Freight/Warehouse/Stock Orders"_s, seed)
    {
        for (const auto& [thing, value] : stored())
            deeds.begin(thing, value);
    }

    // The database must hold what the screen shows, and what the user did last.
    void expectAgreement()
    {
        ASSERT_TRUE(isOnTheSheet()) << qPrintable(harness.dump()) << story();
        const std::map<QString, QString> stored = this->stored();
        EXPECT_THAT(shown(), testing::ContainerEq(stored)) << story();
        expectDeeds(stored);
    }

protected:
    bool isReady() const override { return pane().getObject(u"Orders") && orders().getModel(); }
    void finish() override { save(); }
    // What was entered beside the form belongs to the sheet until it is saved, so nobody is asked about it.
    void reopened() override
    {
        for (const QString& input : kInputs)
            deeds.leftBehind(input);
    }
    // The sheet that was closed meanwhile had a form.
    void cameBack() override { reopened(); }

    void act() override
    {
        const int rows = orders().getModel()->getRowCount();
        const int kind = below(33);
        if (kind >= 26)
            return enterInput();
        if (kind >= 24)
            return step(any<QString>({u"Previous"_s, u"Next"_s}));
        if (kind == 23)
            return refresh();
        tapCell({(kind < 13 || kind >= 20) && rows > 0 ? below(rows) : -1, kind < 10 ? kQuantity : below(4)});
        if (kind < 10)
            changeQuantity();
        else if (kind < 13 && rows > 2)
            deleteRow();
        else if (kind >= 20 && inserts_ < kMostInserts)
            insertRow();
        else if (kind < 16 && tapAction(u"Sort Column"_s))
            tell(u"sorts"_s);
        else if (kind < 18)
            save();
        else if (kind < 19)
            leave();
        else
            turn();
    }

private:
    void expectDeeds(const std::map<QString, QString>& all)
    {
        for (const QString& thing : deeds.things()) {
            const auto found = all.find(thing);
            const QString value = found == all.end() ? kGone : found->second;
            EXPECT_TRUE(deeds.possible(thing).contains(value))
                << qPrintable(thing) << " is " << qPrintable(value) << " instead of "
                << qPrintable(deeds.possible(thing).join(u" or ")) << story();
        }
    }

    const std::vector<QString> kInputs{u"Depot"_s,  u"Vehicles"_s, u"Shift"_s,
                                       u"Extras"_s, u"Reserve"_s,  u"Remark"_s};

    BaseTable& orders() const { return gridOf(view(u"Orders"_s)); }

    std::map<QString, QString> stored()
    {
        std::map<QString, QString> all;
        for (const QVariantList& row : server.query(u"SELECT Article, Quantity FROM orders"_s))
            all[row[0].toString()] = row[1].toString();
        const QVariantList inputs = server.query(
            u"SELECT Depot, Vehicles, Shift, (SELECT group_concat(value) FROM json_each(Extras)), Reserve, "
            "Remark FROM dispatch"_s)[0];
        for (std::size_t i = 0; i < kInputs.size(); ++i)
            all[kInputs[i]] = inOrder(inputs[qsizetype(i)].toString().split(u','));
        return all;
    }
    std::map<QString, QString> shown() const
    {
        std::map<QString, QString> all;
        for (int row = 0; row < orders().getModel()->getRowCount(); ++row) {
            const QStringList texts = rowTexts(orders(), row);
            all[texts.value(kArticle)] = texts.value(kQuantity).remove(u',');
        }
        for (const QString& input : kInputs) {
            QStringList values;
            const Ref<fl::ValueList> entered = view(input).infoAs<fl::InputVSAssemblyInfo>()->getEntered();
            for (const Value& value : *entered)
                values << textOf(value).string();
            all[input] = inOrder(values);
        }
        return all;
    }

    void tapCell(CellPlace place)
    {
        if (const TableCell* cell = orders().cells().find(place))
            harness.tap(*cell);
    }
    // Taps an action that the toolbar offers for the selected cell, and gives the article that the cell
    // stands for in that moment.
    std::optional<QString> tapLabel(const QString& label)
    {
        if (!offers(label))
            return {};
        const auto selected = orders().selectedCells();
        const QString article =
            selected.empty() ? QString() : rowTexts(orders(), selected.front()->place().row).value(kArticle);
        harness.tapText(label);
        return article;
    }
    void changeQuantity()
    {
        const std::optional<QString> article = tapLabel(u"Edit Cell"_s);
        if (!article || article->isEmpty() || !as<platform::TextField>(platform::FocusManager::focused()))
            return;
        const QString quantity = QString::number(++lastQuantity_);
        replaceText(quantity);
        if (below(3) > 0)
            harness.key(platform::key::enter);
        else
            tapCell({0, 1});
        tell(u"makes %1 of %2"_s.arg(quantity, *article));
        deeds.add(*article, quantity);
    }
    // A new row has no article until the user has typed one.
    void insertRow()
    {
        if (!tapLabel(u"Insert Row"_s))
            return;
        tell(u"inserts a row"_s);
        ++inserts_;
        harness.step(20);
        for (int row = 0; row < orders().getModel()->getRowCount(); ++row) {
            if (!rowTexts(orders(), row).value(kArticle).isEmpty())
                continue;
            tapCell({row, kArticle});
            if (!tapLabel(u"Edit Cell"_s) || !as<platform::TextField>(platform::FocusManager::focused()))
                return;
            const QString article = u"Article %1"_s.arg(++lastQuantity_);
            replaceText(article);
            harness.key(platform::key::enter);
            tell(u"calls it "_s + article);
            deeds.begin(article, kGone);
            return deeds.add(article, {});
        }
    }
    void refresh()
    {
        if (tapAction(u"Refresh"_s))
            tell(u"refreshes"_s);
    }
    // What an undo brings shows when it is answered, and counts from then on.
    void step(const QString& way)
    {
        // Ends what is being typed.
        tapCell({-1, kArticle});
        comeToRest();
        if (!isOnTheSheet())
            return;
        expectDeeds(shown());
        makeTrouble();
        if (!tapAction(way))
            return;
        tell(u"goes to the %1 point"_s.arg(way.toLower()));
        comeToRest();
        if (!isOnTheSheet())
            return;
        const std::map<QString, QString> now = shown();
        for (const QString& thing : deeds.things()) {
            const auto found = now.find(thing);
            deeds.add(thing, found == now.end() ? kGone : found->second);
        }
    }
    void deleteRow()
    {
        const std::optional<QString> article = tapLabel(u"Delete Row"_s);
        harness.step(20);
        // Until the rows are known again, the table does nothing.
        if (!article || article->isEmpty() || shown().contains(*article))
            return;
        tell(u"deletes "_s + *article);
        deeds.add(*article, kGone);
    }
    static QString inOrder(QStringList values)
    {
        values.sort();
        return values.join(u", ");
    }

    void enterInput()
    {
        switch (below(6)) {
            case 0:
                return choose(u"Shift"_s, {u"Early"_s, u"Late"_s, u"Night"_s});
            case 1:
                return choose(u"Extras"_s, {u"Tail lift"_s, u"Cooling"_s, u"Second driver"_s});
            case 2:
                return turnWheel(u"Depot"_s, {u"Ashgate"_s, u"Fenwick"_s, u"Northquay"_s});
            case 3:
                return turnWheel(u"Vehicles"_s, {u"1"_s, u"2"_s, u"3"_s, u"4"_s});
            case 4:
                return slide();
            default:
                return typeRemark();
        }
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
        return inOrder(labels);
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
        }
        harness.tap(20, harness.stage().height() - 20);
        if (item)
            enter(input, wanted);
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
        if (!as<platform::TextField>(platform::FocusManager::focused()))
            return;
        const QString remark = u"remark %1"_s.arg(++lastQuantity_);
        replaceText(remark);
        enter(u"Remark"_s, remark);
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
        if (!reached || !reached->isInside(&button))
            return;
        harness.tap(middle.x, middle.y);
        tell(u"saves"_s);
        deeds.saving();
    }

    int lastQuantity_ = 1000;
    int inserts_ = 0;
};

}  // namespace

class AgreementTest : public testing::TestWithParam<int>
{};
INSTANTIATE_TEST_SUITE_P(, AgreementTest, testing::Range(0, 8));

TEST_P(AgreementTest, EachChangeStandsWhereItWasMadeOrTheUserWasTold)
{
    playRounds<OrdersPlayer>(GetParam());
}
