#include "platform/base/Clock.h"
#include "platform/base/StepClock.h"

#include <gtest/gtest.h>

#include <QEventLoop>
#include <QThread>
#include <QTimer>

using namespace platform;

namespace {

class Target : public Object
{
    CLASS_NAME(Target, Object, "quorvane.test.Target")
public:
    void hit() { ++hits; }
    int hits = 0;
};

class StepClockTest : public testing::Test
{
protected:
    void SetUp() override
    {
        StepClock::begin();
        // Runs the timers that other tests have left behind.
        StepClock::step(20);
    }
    void TearDown() override { StepClock::end(); }

    Ref<Timer> started(double delay, int repeatCount, char name)
    {
        const auto timer = make<Timer>(delay, repeatCount, [this, name] { order += QLatin1Char(name); });
        timer->start();
        return timer;
    }

    QString order;
};

}  // namespace

TEST_F(StepClockTest, TimersFireInOrderOfTimeThenOfTheirStart)
{
    const auto a = started(30, 1, 'a');
    const auto b = started(10, 0, 'b');
    const auto c = started(10, 2, 'c');
    const double start = Clock::now();
    const double wall = Clock::wall();
    StepClock::step(9.5);
    EXPECT_EQ(order, u"");
    StepClock::step(21);
    EXPECT_EQ(order, u"bcbcab");
    EXPECT_EQ(Clock::now(), start + 30.5);
    EXPECT_EQ(Clock::wall(), wall + 30.5);
    EXPECT_FALSE(a->isRunning());
    EXPECT_EQ(b->tickCount(), 3);

    const auto d = started(9.5, 1, 'd');
    StepClock::step(9.5);
    EXPECT_EQ(order, u"bcbcabbd");
    order.clear();

    b->stop();
    c->start();
    StepClock::step(10);
    EXPECT_EQ(order, u"c");
    EXPECT_EQ(c->tickCount(), 1);
}

TEST_F(StepClockTest, HandlersStartAndStopTimers)
{
    const auto late = started(10, 1, 'l');
    Ref<Timer> next;
    const auto first = make<Timer>(10, 1, [&] {
        next = started(0, 1, 'n');
        late->stop();
        EXPECT_EQ(order, u"");
    });
    first->start();
    late->restart();
    StepClock::step(10);
    EXPECT_EQ(order, u"n");

    // A new delay counts from now.
    late->start();
    StepClock::step(5);
    late->setDelay(20);
    StepClock::step(19);
    EXPECT_EQ(order, u"n");
    StepClock::step(1);
    EXPECT_EQ(order, u"nl");
}

TEST_F(StepClockTest, TimersEndWithTheirHoldersAndTargets)
{
    auto target = make<Target>();
    const auto timer = make<Timer>(10, 0, Callback<>(target.get(), &Target::hit));
    timer->start();
    started(10, 1, 'x');
    StepClock::step(10);
    EXPECT_EQ(target->hits, 1);
    EXPECT_EQ(order, u"");
    target.reset();
    StepClock::step(10);
    EXPECT_EQ(timer->tickCount(), 2);
}

TEST(Clock, StampsGrow)
{
    const double first = Clock::stamp();
    EXPECT_GE(Clock::stamp(), first + 1);
}

TEST(Clock, DrivesTimersFromTheEventLoop)
{
    QEventLoop loop;
    int once = 0;
    const auto single = make<Timer>(0, 1, [&] { ++once; });
    single->start();
    const auto repeating = make<Timer>(5, 0, [] {});
    repeating->start();
    const auto end = make<Timer>(52, 1, [&] { loop.quit(); });
    end->start();
    EXPECT_EQ(once, 0);
    // Ticks lost in a stall are not made up for.
    QThread::msleep(42);
    loop.exec();
    EXPECT_EQ(once, 1);
    EXPECT_GE(repeating->tickCount(), 1);
    EXPECT_LE(repeating->tickCount(), 4);
}
