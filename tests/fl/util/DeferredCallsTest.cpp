#include "fl/util/DeferredCalls.h"
#include "fl/util/EventQueue.h"
#include "platform/base/StepClock.h"

#include <gtest/gtest.h>

using namespace fl;
using platform::StepClock;

namespace {

class DeferredCallsTest : public testing::Test
{
protected:
    void SetUp() override
    {
        StepClock::begin();
        start = platform::Clock::now();
    }
    void TearDown() override { StepClock::end(); }

    // Notes the time and the name of each call.
    Callback<> note(const char* name)
    {
        return [this, name] { calls += name + std::to_string(int(platform::Clock::now() - start)) + " "; };
    }

    double start = 0;
    std::string calls;
};

}  // namespace

TEST_F(DeferredCallsTest, OfABurstUnderOneNameTheLastCallRuns)
{
    EventQueue& queue = EventQueue::getEventQueue();
    for (const bool replace : {false, true}) {
        start = platform::Clock::now();
        calls.clear();
        queue.addEvent(u"x", note("a"));
        StepClock::step(50);
        queue.addEvent(u"x", note("b"));
        StepClock::step(100);
        queue.addEvent(u"x", note("c"), 200, replace);
        StepClock::step(300);
        EXPECT_EQ(calls, replace ? "c350 " : "c200 ");
        EXPECT_FALSE(queue.inQueue(u"x"));
    }
}

TEST_F(DeferredCallsTest, OneNameMergesNoCallsOfTwoOwners)
{
    EventQueue& queue = EventQueue::getEventQueue();
    const auto first = make<Record>(), second = make<Record>();
    queue.addEvent(u"x", {first.get(), note("a")});
    queue.addEvent(u"x", {second.get(), note("b")});
    queue.addEvent(u"x", {first.get(), note("c")});
    StepClock::step(300);
    EXPECT_EQ(calls, "c200 b200 ");
}

TEST_F(DeferredCallsTest, ACallMayAskForTheNextUnderItsOwnNameAndMayFail)
{
    EventQueue& queue = EventQueue::getEventQueue();
    queue.addEvent(u"x", [&] {
        queue.addEvent(u"x", note("next"));
        throw std::runtime_error("failed");
    });
    StepClock::step(400);
    EXPECT_EQ(calls, "next400 ");
}

TEST_F(DeferredCallsTest, PlainCallsWaitTheirTimeOrAreStopped)
{
    Tool::invokeLater(note("a"), 50);
    Tool::invokeLater2(note("b"), 50);
    Tool::invokeLater2(note("c"), 60)->stop();
    StepClock::step(200);
    EXPECT_EQ(calls, "b50 a100 ");
}
