#include "platform/base/Event.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

std::vector<Text> traces;

class Station : public Object
{
    CLASS_NAME(Station, Object, "quorvane.test.Station", "quorvane.server.Station")
public:
    Object* eventParent() const override { return parent; }
    void hear(Event&) { ++heard; }

    Object* parent = nullptr;
    int heard = 0;
};

class ObjectTest : public testing::Test
{
protected:
    void SetUp() override
    {
        traces.clear();
        setTraceHook([](const Text& text) { traces.push_back(text); });
    }
    void TearDown() override { setTraceHook(nullptr); }
};

}  // namespace

TEST_F(ObjectTest, ListenerThatUsesNothingIsTracedAndTheNextOneRuns)
{
    const auto place = make<Station>();
    place->listen(u"x", Handler(place.get(), u"bad", [] { Ref<Station>()->heard++; }));
    place->listen(u"x", Handler(place.get(), &Station::hear));
    place->send(u"x");
    EXPECT_EQ(place->heard, 1);
    EXPECT_EQ(traces.size(), 1u);
}

TEST_F(ObjectTest, ListenersEndWithTheirOwnerUnlessKept)
{
    const auto place = make<Station>();
    int runs = 0;
    {
        const auto weak = make<Station>();
        const auto kept = make<Station>();
        place->listen(u"x", Handler(weak.get(), u"k", [&] { runs += 1; }));
        place->listen(u"x", Handler(kept.get(), u"k", [&] { runs += 10; }), {.keep = true});
        place->send(u"x");
        EXPECT_EQ(runs, 11);
        EXPECT_EQ(place->listenerCount(), 2);
    }
    place->send(u"x");
    EXPECT_EQ(runs, 21);
    EXPECT_EQ(place->listenerCount(), 1);
}

TEST_F(ObjectTest, ChangesToTheListDuringADispatch)
{
    const auto place = make<Station>();
    QString order;
    const Handler second(place.get(), u"2", [&] { order += u'2'; });
    const Handler fourth(place.get(), u"4", [&] { order += u'4'; });
    place->listen(u"x", Handler(place.get(), u"1", [&] {
                      order += u'1';
                      place->unlisten(u"x", second);
                      place->listen(u"x", fourth);
                      place->listen(u"x", fourth);
                  }));
    place->listen(u"x", second);
    place->listen(u"x", Handler(place.get(), u"3", [&] { order += u'3'; }));
    place->send(u"x");
    EXPECT_EQ(order, u"13");
    place->send(u"x");
    EXPECT_EQ(order, u"13134");

    // A listener of the capture phase adds one for the phase after it.
    place->listen(u"y", Handler(place.get(), u"5", [&] { place->listen(u"y", fourth); }), {.capture = true});
    place->send(u"y");
    EXPECT_EQ(order, u"13134");
    place->send(u"y");
    EXPECT_EQ(order, u"131344");
}

TEST_F(ObjectTest, CaptureRunsDownThenTheEventBubblesUpOnTheFixedPath)
{
    const auto root = make<Station>();
    auto leaf = make<Station>();
    leaf->parent = root.get();
    QString order;
    root->listen(u"x", Handler(root.get(), u"c", [&] { order += u'c'; }), {.capture = true});
    root->listen(u"x", Handler(root.get(), u"b", [&] { order += u'b'; }));
    root->listen(u"x", Handler(root.get(), u"h", [&] { order += u'h'; }), {.priority = 1});
    Weak<Station> gone(leaf);
    leaf->listen(u"x", Handler(root.get(), u"t", [&] {
                     order += u't';
                     leaf->parent = nullptr;
                     leaf.reset();
                 }));
    leaf->send(make<Event>(u"x", true));
    EXPECT_EQ(order, u"cthb");
    EXPECT_FALSE(gone);
}

TEST_F(ObjectTest, ClassesKnowTheirNames)
{
    const auto station = make<Station>();
    EXPECT_EQ(station->classInfo().bareName(), "Station");
    EXPECT_EQ(station->classInfo().serverName(), "quorvane.server.Station");
    EXPECT_TRUE(isExactly<Station>(*station->newOfSameClass()));
}
