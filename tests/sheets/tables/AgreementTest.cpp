#include "fl/data/vs/input/InputVSAssemblyInfo.h"
#include "mobile/util/MobileTool.h"
#include "mobile/views/PortalView.h"
#include "mobile/views/sheet/MobileExploreView.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/FocusManager.h"
#include "platform/text/TextField.h"
#include "tests/sheets/support/SampleClient.h"
#include "tests/sheets/tables/Tables.h"
#include "tests/support/Soak.h"

#include <map>
#include <random>
#include <set>

using namespace tables;

namespace {

constexpr int kArticle = 0, kQuantity = 2;

// A user with a form, at a bad line. Each value that is entered is another one, so in the end the database
// tells of each change where it went.
class Player : public SampleClient
{
public:
    explicit Player(unsigned seed) : random_(seed)
    {
        open(u"Quenby Freight/Warehouse/Stock Orders"_s);
        for (const QVariantList& row : server.query(u"SELECT Article, Quantity FROM orders"_s))
            entered_[row[0].toString()] = {row[1].toString()};
    }

    void play(int steps)
    {
        for (; steps > 0; --steps) {
            answerQuestions();
            if (!isOnTheSheet())
                openAgain();
            makeTrouble();
            act();
            wait();
        }
        server.calmDown();
        for (int i = 0; i < 5 && (i == 0 || !platform::PopUps::open().empty()); ++i) {
            settle();
            answerQuestions();
        }
        if (!isOnTheSheet())
            openAgain();
        save();
        settle();
        answerQuestions();
        settle();
        // The last way out may have had to wait.
        if (!isOnTheSheet())
            openAgain();
    }

    // What the database holds is what the screen shows, and nothing that its user didn't do.
    void expectAgreement()
    {
        ASSERT_TRUE(isOnTheSheet()) << qPrintable(harness.dump());
        QStringList stored;
        std::set<QString> articles;
        for (const QVariantList& row : server.query(u"SELECT Article, Quantity FROM orders"_s)) {
            const QString article = row[0].toString(), quantity = row[1].toString();
            stored << article + u' ' + quantity;
            articles.insert(article);
            const QStringList& entered = entered_[article];
            EXPECT_TRUE(entered.contains(quantity))
                << qPrintable(article + u" has got "_s + quantity + story());
            if (!wasTold_)
                EXPECT_EQ(quantity, entered.value(entered.size() - 1)) << qPrintable(article + story());
        }
        for (const auto& [article, entered] : entered_) {
            if (!articles.contains(article))
                EXPECT_TRUE(deleted_.contains(article)) << qPrintable(article + u" is gone"_s + story());
            else if (!wasTold_)
                EXPECT_FALSE(deleted_.contains(article))
                    << qPrintable(article + u" is still there"_s + story());
        }
        QStringList shown;
        for (int row = 0; row < orders().getModel()->getRowCount(); ++row) {
            const QStringList texts = rowTexts(orders(), row);
            shown << texts.value(kArticle) + u' ' + texts.value(kQuantity).remove(u',');
        }
        for (const char* input : {"Shift", "Remark"}) {
            const QString name = QString::fromLatin1(input);
            stored << server.query(u"SELECT %1 FROM dispatch"_s.arg(name))[0][0].toString();
            const auto* info = view(name).infoAs<fl::InputVSAssemblyInfo>();
            shown << textOf(info->getEntered()->at(0)).string();
        }
        stored.sort();
        shown.sort();
        EXPECT_EQ(shown.join(u'|').toStdString(), stored.join(u'|').toStdString()) << qPrintable(story());
    }

private:
    int below(int limit) { return int(random_() % unsigned(limit)); }
    BaseTable& orders() const { return gridOf(view(u"Orders"_s)); }
    bool isOnTheSheet() const
    {
        return as<MobileExploreView>(MobileTool::getNavigator()->active()) &&
               platform::PopUps::open().empty() && pane().getID() && pane().getObject(u"Orders") &&
               orders().getModel();
    }
    void tell(const QString& what) { story_ << what; }
    QString story() const { return u"\n  "_s + story_.join(u"\n  "_s); }

    void openAgain()
    {
        if (!as<PortalView>(MobileTool::getNavigator()->active())) {
            server.calmDown();
            settle();
            answerQuestions();
            if (isOnTheSheet())
                return;
        }
        server.calmDown();
        settle();
        tell(u"opens the sheet"_s);
        open(u"Quenby Freight/Warehouse/Stock Orders"_s);
        answerQuestions();
        // What was not saved is lost by the user's own choice.
        wasTold_ = true;
    }

    void answerQuestions()
    {
        for (int i = 0; i < 6 && !platform::PopUps::open().empty(); ++i) {
            for (const QString& button : {u"Yes"_s, u"OK"_s}) {
                if (!harness.find(button))
                    continue;
                const bool isRetry = harness.find(u"The server can't be reached. Try again?"_s);
                const bool agrees = !isRetry || below(3) > 0;
                tell(isRetry ? u"is asked to try again: %1"_s.arg(agrees) : u"is told something"_s);
                wasTold_ |= !isRetry || !agrees;
                harness.tapText(agrees ? button : u"No"_s);
                break;
            }
            harness.step(300);
        }
    }

    void makeTrouble()
    {
        switch (below(12)) {
            case 0:
                return server.dropNext(1 + below(8));
            case 1:
                return server.cutNext();
            case 2:
                return server.overtakeNext();
            case 3:
            case 4:
                return server.setDelay(below(60));
            case 5:
                return server.calmDown();
        }
    }
    void wait()
    {
        if (below(4) == 0) {
            server.calmDown();
            settle();
        }
        for (int rounds = below(4); rounds > 0; --rounds) {
            test::runUntil([] { return requestsUnderWay() == 0; }, 20);
            harness.step(below(200));
        }
    }

    // What the toolbar offers for the selected cell, and the article that it stands for in that moment.
    std::optional<QString> tapLabel(const QString& label)
    {
        harness.step(50);
        if (!harness.find(label) && harness.find(u"More"_s)) {
            harness.tapText(u"More"_s);
            harness.step(400);
        }
        if (!harness.find(label))
            return {};
        const auto selected = orders().selectedCells();
        const QString article =
            selected.empty() ? QString() : rowTexts(orders(), selected.front()->place().row).value(kArticle);
        harness.tapText(label);
        return article;
    }
    void act()
    {
        const int rows = orders().getModel()->getRowCount();
        const int kind = below(22);
        tapCell({kind < 13 && rows > 0 ? below(rows) : -1, kind < 10 ? kQuantity : below(4)});
        if (kind < 10)
            changeQuantity();
        else if (kind < 13 && rows > 2)
            deleteRow();
        else if (kind < 16 && tapLabel(u"Sort Column"_s))
            tell(u"sorts"_s);
        else if (kind < 18)
            save();
        else if (kind < 19)
            leave();
        else
            enterInput();
    }
    void enterInput()
    {
        if (below(2)) {
            const QString shift = QStringList{u"Early"_s, u"Late"_s, u"Night"_s}.at(below(3));
            if (harness.find(shift)) {
                harness.tapText(shift);
                tell(u"chooses "_s + shift);
            }
            return;
        }
        harness.tap(view(u"Remark"_s));
        if (!as<platform::TextField>(platform::FocusManager::focused()))
            return;
        const QString remark = u"remark %1"_s.arg(++lastQuantity_);
        replaceText(remark);
        tell(u"types "_s + remark);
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
        entered_[*article] << quantity;
    }
    void tapCell(CellPlace place)
    {
        if (const TableCell* cell = orders().cells().find(place))
            harness.tap(*cell);
    }
    void deleteRow()
    {
        const std::optional<QString> article = tapLabel(u"Delete Row"_s);
        // Until the rows are known again, the table does nothing.
        if (!article || view(u"Orders"_s).isPending())
            return;
        tell(u"deletes "_s + *article);
        deleted_.insert(*article);
    }
    void save()
    {
        harness.tap(view(u"Save"_s));
        tell(u"saves"_s);
    }
    void leave()
    {
        if (!harness.find(u"Back"_s))
            return;
        harness.tapText(u"Back"_s);
        tell(u"goes back"_s);
        harness.step(400);
    }

    std::mt19937 random_;
    // By article, in the order in which they were entered; first what was there.
    std::map<QString, QStringList> entered_;
    std::set<QString> deleted_;
    int lastQuantity_ = 1000;
    bool wasTold_ = false;
    QStringList story_;
};

}  // namespace

TEST(AgreementTest, EachChangeStandsWhereItWasMadeOrTheUserWasTold)
{
    const int first = test::soakSetting("SOAK_SEED", 1);
    for (int seed = first; seed < first + test::soakSetting("SOAK_ROUNDS", 10); ++seed) {
        SCOPED_TRACE(seed);
        Player player{unsigned(seed)};
        player.play(test::soakSetting("SOAK_STEPS", 30));
        player.expectAgreement();
        if (HasFailure())
            return;
    }
}
