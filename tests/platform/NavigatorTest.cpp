#include "platform/navigation/Navigator.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

QString steps;

// A screen that logs what happens to it. Its record has its letter, and says what it does when it is made.
class Page : public Screen
{
    CLASS_NAME(Page, Screen, "quorvane.test.Page")
public:
    QString letter() const { return data()->get(u"letter").text().string(); }

protected:
    void createChildren() override
    {
        setKept(data()->has(u"kept"));
        steps += QStringLiteral("new ") + letter() + textOf(returned()).string() + u' ';
        if (data()->has(u"goesOn")) {
            data()->remove(u"goesOn");
            const auto next = make<Record>();
            next->put(u"letter", u"N");
            navigator()->push({&Page::kClass}, next);
            steps += QStringLiteral("asked ");
        }
    }
    void leaving(Leaving kind) override
    {
        steps += letter() + QStringLiteral(" leaves ") + QStringLiteral("off ").mid(isOnStage() ? 4 : 0);
    }
    Value result() const override
    {
        steps += letter() + QStringLiteral(" gives ");
        return letter() == u"F" ? Value(0) : data()->get(u"result");
    }
};

Ref<Record> record(const Text& letter)
{
    const auto record = make<Record>();
    record->put(u"letter", letter);
    return record;
}

}  // namespace

TEST(NavigatorTest, StepsThatWaitTogetherMakeOnlyTheLastScreen)
{
    Harness h;
    steps.clear();
    const auto navigator = make<Navigator>();
    navigator->setExplicitSize(300, 500);
    h.show(navigator);
    const ClassToken page{&Page::kClass};
    const auto p = record(u"P");
    const auto kept = record(u"H");
    kept->put(u"kept", true);
    const auto go = [&](auto step) {
        step();
        h.step(400);
        h.settle();
    };
    go([&] { navigator->replace(page, p); });
    go([&] { navigator->push(page, kept); });
    go([&] { navigator->push(page, record(u"F")); });
    EXPECT_EQ(steps, u"new Pnull P leaves new Hnull H leaves new Fnull ");
    EXPECT_EQ(navigator->depth(), 3);

    steps.clear();
    p->put(u"goesOn", true);
    const Weak<Screen> top(navigator->active());
    go([&] {
        navigator->pop();
        navigator->pop();
        EXPECT_EQ(steps, u"");
    });
    EXPECT_EQ(steps, u"F leaves F gives H leaves off H gives new Pnull asked P leaves new Nnull ");
    EXPECT_FALSE(top);

    const Ref<Screen> n(navigator->active());
    go([&] { navigator->pop(); });
    go([&] { navigator->popScreen(*n); });
    EXPECT_EQ(navigator->depth(), 1);
}

// Its content may need the stage.
TEST(NavigatorTest, AScreenIsMadeOnceItIsOnTheStage)
{
    Harness h;
    steps.clear();
    const auto navigator = make<Navigator>();
    navigator->push({&Page::kClass}, record(u"P"));
    h.step(400);
    EXPECT_EQ(steps, u"");
    h.show(navigator);
    h.settle();
    EXPECT_EQ(steps, u"new Pnull ");
}

TEST(NavigatorTest, AResultIsReadByTheScreenBelow)
{
    Harness h;
    steps.clear();
    const auto navigator = make<Navigator>();
    navigator->setExplicitSize(300, 500);
    h.show(navigator);
    navigator->push({&Page::kClass}, record(u"P"));
    h.step(400);
    navigator->push({&Page::kClass}, record(u"F"));
    h.step(400);

    navigator->pop();
    h.step(100);
    // The new screen exists, but doesn't react to presses yet.
    EXPECT_TRUE(steps.endsWith(u"new P0 "));
    EXPECT_FALSE(dynamic_cast<Screen*>(h.stage().pointer().target({100, 100})));
    h.step(300);
    h.settle();
    EXPECT_EQ(navigator->childCount(), 1);
}

TEST(NavigatorTest, ScreensShareABarThatEachCanSwitchOff)
{
    Harness h;
    const auto navigator = make<Navigator>();
    navigator->setExplicitSize(300, 500);
    const auto bar = make<Component>();
    bar->setExplicitSize(300, 40);
    navigator->setActionBar(bar);
    h.show(navigator);
    int changes = 0;
    bar->listen(u"activeChange", Handler(bar.get(), u"c", [&] { ++changes; }));
    navigator->push({&Page::kClass}, record(u"P"));
    h.settle();
    EXPECT_EQ(navigator->active()->y(), 40);
    EXPECT_EQ(navigator->active()->height(), 460);
    EXPECT_EQ(changes, 1);

    navigator->active()->setTitle(u"Sales");
    EXPECT_EQ(changes, 2);
    navigator->active()->setShowsActionBar(false);
    EXPECT_FALSE(bar->isVisible());
    EXPECT_EQ(navigator->active()->height(), 500);
}
