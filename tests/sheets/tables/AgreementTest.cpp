#include "fl/data/vs/input/InputVSAssemblyInfo.h"
#include "platform/display/FocusManager.h"
#include "platform/text/TextField.h"
#include "tests/sheets/support/Player.h"
#include "tests/sheets/tables/Tables.h"
#include "tests/support/Soak.h"

using namespace tables;

namespace {

constexpr int kArticle = 0, kQuantity = 2;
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

    // What the database holds is what the screen shows, and what its user did last.
    void expectAgreement()
    {
        ASSERT_TRUE(isOnTheSheet()) << qPrintable(harness.dump()) << story();
        const std::map<QString, QString> stored = this->stored();
        EXPECT_THAT(shown(), testing::ContainerEq(stored)) << story();
        for (const QString& thing : deeds.things()) {
            const auto found = stored.find(thing);
            const QString value = found == stored.end() ? kGone : found->second;
            EXPECT_TRUE(deeds.possible(thing).contains(value))
                << qPrintable(thing) << " is " << qPrintable(value) << " instead of "
                << qPrintable(deeds.possible(thing).join(u" or ")) << story();
        }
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
    // One with a form was closed meanwhile.
    void cameBack() override { reopened(); }

    void act() override
    {
        const int rows = orders().getModel()->getRowCount();
        const int kind = below(24);
        tapCell({kind < 13 && rows > 0 ? below(rows) : -1, kind < 10 ? kQuantity : below(4)});
        if (kind < 10)
            changeQuantity();
        else if (kind < 13 && rows > 2)
            deleteRow();
        else if (kind < 16 && tapAction(u"Sort Column"_s))
            tell(u"sorts"_s);
        else if (kind < 18)
            save();
        else if (kind < 19)
            leave();
        else if (kind < 20)
            turn();
        else
            enterInput();
    }

private:
    const QStringList kInputs{u"Shift"_s, u"Remark"_s};

    BaseTable& orders() const { return gridOf(view(u"Orders"_s)); }

    std::map<QString, QString> stored()
    {
        std::map<QString, QString> all;
        for (const QVariantList& row : server.query(u"SELECT Article, Quantity FROM orders"_s))
            all[row[0].toString()] = row[1].toString();
        for (const QString& input : kInputs)
            all[input] = server.query(u"SELECT %1 FROM dispatch"_s.arg(input))[0][0].toString();
        return all;
    }
    std::map<QString, QString> shown() const
    {
        std::map<QString, QString> all;
        for (int row = 0; row < orders().getModel()->getRowCount(); ++row) {
            const QStringList texts = rowTexts(orders(), row);
            all[texts.value(kArticle)] = texts.value(kQuantity).remove(u',');
        }
        for (const QString& input : kInputs)
            all[input] = textOf(view(input).infoAs<fl::InputVSAssemblyInfo>()->getEntered()->at(0)).string();
        return all;
    }

    void tapCell(CellPlace place)
    {
        if (const TableCell* cell = orders().cells().find(place))
            harness.tap(*cell);
    }
    // What the toolbar offers for the selected cell, and the article that it stands for in that moment.
    std::optional<QString> tapLabel(const QString& label)
    {
        harness.step(50);
        const auto selected = orders().selectedCells();
        const QString article =
            selected.empty() ? QString() : rowTexts(orders(), selected.front()->place().row).value(kArticle);
        return tapAction(label) ? std::optional(article) : std::nullopt;
    }
    void changeQuantity()
    {
        const std::optional<QString> article = tapLabel(u"Edit Cell"_s);
        if (!article || !as<platform::TextField>(platform::FocusManager::focused()))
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
    void deleteRow()
    {
        const std::optional<QString> article = tapLabel(u"Delete Row"_s);
        // Until the rows are known again, the table does nothing.
        if (!article || view(u"Orders"_s).isPending())
            return;
        tell(u"deletes "_s + *article);
        deeds.add(*article, kGone);
    }
    void enterInput()
    {
        if (below(2)) {
            const QString shift = QStringList{u"Early"_s, u"Late"_s, u"Night"_s}.at(below(3));
            if (harness.find(shift)) {
                harness.tapText(shift);
                tell(u"chooses "_s + shift);
                deeds.add(u"Shift"_s, shift);
            }
            return;
        }
        harness.tap(view(u"Remark"_s));
        if (!as<platform::TextField>(platform::FocusManager::focused()))
            return;
        const QString remark = u"remark %1"_s.arg(++lastQuantity_);
        replaceText(remark);
        tell(u"types "_s + remark);
        deeds.add(u"Remark"_s, remark);
    }
    void save()
    {
        harness.tap(view(u"Save"_s));
        tell(u"saves"_s);
        deeds.saving();
    }

    int lastQuantity_ = 1000;
};

}  // namespace

TEST(AgreementTest, EachChangeStandsWhereItWasMadeOrTheUserWasTold)
{
    const int first = test::soakSetting("SOAK_SEED", 1);
    for (int seed = first; seed < first + test::soakSetting("SOAK_ROUNDS", 10); ++seed) {
        SCOPED_TRACE(seed);
        OrdersPlayer player{unsigned(seed)};
        player.play(test::soakSetting("SOAK_STEPS", 30));
        player.expectAgreement();
        if (HasFailure())
            return;
    }
}
