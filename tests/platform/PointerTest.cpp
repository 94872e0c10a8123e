/*
 * Sends presses, moves, wheel turns and second fingers to a stage and compares what components
 * hear with a written log. A Box adds a word such as "apress" to the shared log when an event
 * reaches it, and takeLog hands the words out and empties the log, so an expectation covers just
 * what came since the last call. Time passes through h.step, which decides whether two taps belong
 * together. Tests that depend on the kind of pointer call Pointer with a source, the others go
 * through the harness.
 */
#include "platform/display/Surface.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>
#include <numeric>

using namespace platform;

namespace {

// A filled box that logs what it hears.
class Box : public Component
{
    CLASS_NAME(Box, Component, "quorvane.test.Box")
public:
    // The handlers keep a reference to log, not a copy, so log must outlive the last event that
    // the box hears.
    static Ref<Box> of(QString& log, QChar letter, Rect at)
    {
        const auto box = make<Box>();
        box->move(at.x, at.y);
        box->setActualSize(at.width, at.height);
        // The drawn rectangle is what makes the box a target, since a size alone isn't hit.
        box->surface().fill(0x808080);
        box->surface().rect(0, 0, at.width, at.height);
        for (const Name type : {on::press, on::move, on::release, on::over, on::out, on::enter, on::leave,
                                on::click, on::doubleTap, on::swipe, on::dragTaken})
            box->listen(type, Handler(box.get(), type, [&log, letter, type](Event& event) {
                            const bool madeUp = dynamic_cast<PointerEvent&>(event).madeUp;
                            // A made-up event gets a star: mid(0) keeps "* ", while mid(1) leaves
                            // just the space. So a made-up move on box a reads "amove* " and a
                            // real one "amove ".
                            log += letter + type.text().string() + QStringLiteral("* ").mid(madeUp ? 0 : 1);
                        }));
        // Taps are heard through a handler that takes no event, so they are logged apart from the
        // loop and never carry a star.
        box->listen(on::tap,
                    Handler(box.get(), u"tap", [&log, letter] { log += letter + QStringLiteral("tap "); }));
        return box;
    }
};

class PointerTest : public testing::Test
{
protected:
    Ref<Box> add(QChar letter, Rect at)
    {
        const Ref<Box> box = Box::of(log, letter, at);
        h.application().addChild(box);
        return box;
    }
    // Taking the log also empties it. Call it before the step under test to drop what the
    // preparation has logged.
    QString takeLog() { return std::exchange(log, {}).trimmed(); }

    Harness h;
    QString log;
};

}  // namespace

TEST_F(PointerTest, HitsGoByDrawnGeometry)
{
    Component& app = h.application();
    const auto below = add(u'b', {0, 0, 200, 200});
    const auto a = make<Component>();
    a->move(50, 50);
    a->setActualSize(100, 20);
    app.addChild(a);
    Pointer& pointer = h.stage().pointer();

    // Component a spans 50 to 150 across and 50 to 70 down, but has drawn nothing yet, so the hit
    // falls through to the box below.
    EXPECT_EQ(pointer.target({60, 60}), below.get());
    // A fill with an alpha of 0 can't be seen, but it counts as drawn and is hit.
    a->surface().fill(0, 0);
    // The rectangle starts 30 left of the component, so on the stage it spans 20 to 150. That is
    // why 25 hits and 15 misses, although both lie outside the actual size.
    a->surface().rect(-30, 0, 130, 20);
    EXPECT_EQ(pointer.target({25, 60}), a.get());
    EXPECT_EQ(pointer.target({15, 60}), below.get());

    // A shape in front of a component doesn't hide it. Where only shapes are hit, their parent is the target.
    const auto shape = make<Shape>();
    shape->surface().fill(0xFF0000);
    shape->surface().rect(0, 0, 300, 300);
    app.addChild(shape);
    EXPECT_EQ(pointer.target({25, 60}), a.get());
    EXPECT_EQ(pointer.target({250, 250}), &app);

    // With a out of the way, the box under it is found, not the parent.
    a->setTakesPointer(false);
    EXPECT_EQ(pointer.target({25, 60}), below.get());
    // Now the application answers for whatever its children cover.
    app.setChildrenTakePointer(false);
    EXPECT_EQ(pointer.target({25, 60}), &app);
}

TEST_F(PointerTest, NothingIsGrabbed)
{
    add(u'a', {0, 0, 100, 100});
    add(u'b', {100, 0, 100, 100});
    // This listener captures, so its word comes before the release of the box.
    h.stage().listen(on::release, Handler(&h.stage(), u"r", [this] { log += u"STAGE "; }), {.capture = true});
    h.press(50, 50);
    h.step(500);
    takeLog();
    // The release goes to b, which lies under the pointer, and not to a, where the press began.
    // Neither gets a click.
    h.release(150, 50);
    EXPECT_EQ(takeLog(), u"aout aleave benter bover bmove STAGE brelease");

    h.press(50, 50);
    h.step(500);
    takeLog();
    // Out here no box is hit. Box a only hears that the pointer has left it, but the stage still
    // hears the release.
    h.release(5000, 5000);
    EXPECT_EQ(takeLog(), u"aout aleave STAGE");
}

TEST_F(PointerTest, OrderOfEventsOfATouch)
{
    add(u'a', {0, 0, 100, 100});
    add(u'b', {100, 0, 100, 100});
    h.press(50, 50);
    h.release();
    // A touch has no way towards its place, so the pointer arrives with a made-up move before the
    // press. On release, the tap comes before the click.
    EXPECT_EQ(takeLog(), u"aenter aover amove* apress arelease atap aclick");
    h.press(150, 50);
    EXPECT_EQ(takeLog(), u"aout aleave benter bover bmove* bpress");
    h.release();
    takeLog();
    h.step(1000);
    // The pointer is still over b, so there is no second enter or over, but the made-up move comes
    // again.
    h.press(150, 50);
    EXPECT_EQ(takeLog(), u"bmove* bpress");
}

TEST_F(PointerTest, TapsAreShortWays)
{
    const auto box = add(u'a', {0, 0, 300, 300});
    // The way is measured along the axes: 9 across and 9 down is about 12.7 in a straight line and
    // still a tap, while 10 along one axis is not. A short slip isn't even heard as a move. A
    // click comes in all three cases, and the way of 60 adds a swipe.
    const struct
    {
        Point to;
        const char16_t* heard;
    } cases[] = {
        {{109, 109}, u"arelease atap aclick"},
        {{110, 100}, u"amove arelease aclick"},
        {{100, 160}, u"amove arelease aclick aswipe"},
    };
    for (const auto& c : cases) {
        // Keeps a tap from pairing with the one of the previous case into a double tap.
        h.step(1000);
        h.press(100, 100);
        takeLog();
        h.release(c.to.x, c.to.y);
        EXPECT_EQ(takeLog(), c.heard);
    }

    // The tap listener of one owner stays when another owner's ends.
    int runs = 0;
    {
        // This owner dies at the end of the block and its listener with it. If that one still ran,
        // runs would be 101.
        const auto gone = make<Component>();
        box->listen(on::tap, Handler(gone.get(), u"t", [&] { runs += 100; }));
        box->listen(on::tap, Handler(box.get(), u"t2", [&] { ++runs; }));
    }
    h.step(1000);
    h.tap(100, 100);
    EXPECT_EQ(runs, 1);

    // A click that is sent by code also runs the tap listeners.
    box->send(make<PointerEvent>(on::click));
    EXPECT_EQ(runs, 2);

    // A disabled box still hears press and release, but neither tap nor click.
    box->setEnabled(false);
    takeLog();
    h.tap(100, 100);
    EXPECT_EQ(takeLog(), u"amove* apress arelease");
}

// Whether a finger taps or drags doesn't depend on the screen. For a mouse, real pixels count.
TEST_F(PointerTest, ASlipIsATapOrADrag)
{
    add(u'a', {0, 0, 300, 300});
    Pointer& pointer = h.stage().pointer();
    for (const int density : {160, 240, 320, 480, 640}) {
        h.stage().setDensity(density);
        for (const auto source : {Pointer::Source::touch, Pointer::Source::mouse}) {
            const bool isFinger = source == Pointer::Source::touch;
            // The finger's reach grows with the density, from 10 at 160 to 40 at 640. The mouse
            // keeps 10 real pixels.
            const int reach = isFinger ? density / 16 : 10;
            for (const int slip : {reach - 1, reach}) {
                h.step(1000);
                pointer.press({100, 100}, source);
                takeLog();
                pointer.moveTo({100. + slip, 100}, source);
                // A finger's slip is held back until it reaches the limit, while a mouse reports
                // even the shortest move.
                EXPECT_EQ(takeLog(), isFinger && slip < reach ? u"" : u"amove");
                // The slip is given on a scale where 10 is the limit. A finger at density 320 has
                // a reach of 20, so a slip of 19 reads as 9.5.
                EXPECT_NEAR(pointer.slip(), slip * 10. / reach, 1e-9);
                pointer.release({100. + slip, 100}, source);
                EXPECT_EQ(takeLog().contains(u"atap"), slip < reach) << density << " " << slip;
            }
        }
    }
}

// The press moves over a disabled component, over others that stop it, and out of the window.
TEST_F(PointerTest, WhoFollowsAPressSeesItsEnd)
{
    const auto a = add(u'a', {0, 0, 100, 100});
    const auto b = add(u'b', {100, 0, 100, 100});
    b->setEnabled(false);
    // Stops the release before b can log it. Those who follow the press must see its end all the
    // same.
    b->listen(on::release, Handler(b.get(), u"stop", [](Event& event) { event.stopNow(); }),
              {.capture = true});
    Pointer& pointer = h.stage().pointer();
    // Moves and ends are written alike, as name and local position, with "!" for a cancelled
    // touch. A release at a new place therefore logs two entries for an owner, the move and then
    // the end.
    const auto follow = [&](const Ref<Box>& owner, QChar name) {
        const auto note = [this, name](Event& event) {
            const auto& at = dynamic_cast<PointerEvent&>(event);
            log += name +
                   QString::asprintf("%g,%g%s ", at.local().x, at.local().y, at.cancelledTouch ? "!" : "");
        };
        pointer.follow(*owner, Handler(owner.get(), u"moved", note), Handler(owner.get(), u"ended", note));
    };

    a->listen(on::press, Handler(a.get(), u"follow", [&] { follow(a, u'A'), follow(b, u'B'); }));
    const auto press = [&] {
        h.press(50, 50);
        takeLog();
    };
    press();
    // The same point is 150 for a and 50 for b, which lies 100 further right. There is no
    // "brelease", as the release was stopped.
    h.release(150, 50);
    EXPECT_EQ(takeLog(), u"aout aleave benter bover A150,50 B50,50 bmove A150,50 B50,50 aswipe");
    // The end has also ended the following, so only the box hears this move.
    h.moveTo(160, 50);
    EXPECT_EQ(takeLog(), u"bmove");

    press();
    h.release(-900, 50);
    EXPECT_EQ(takeLog(), u"aout aleave A-900,50 B-1000,50 A-900,50 B-1000,50 aswipe");

    press();
    // A cancelled press ends where it was last seen, without a move before it.
    h.cancel();
    EXPECT_EQ(takeLog(), u"adragTaken aout aleave A50,50! B-50,50!");
    press();
    // The fingers start 30 apart. At 90 they are 40 apart, and these 10 more make a pinch, which
    // cancels the press for its followers.
    h.secondFinger(80, 50);
    EXPECT_EQ(takeLog(), u"");
    h.secondFinger(90, 50);
    EXPECT_EQ(takeLog(), u"A50,50! B-50,50!");
    h.liftSecondFinger();
    h.release();

    // One owner leaves the stage, and another stops following.
    press();
    // B is told at the next move that its press is cancelled. A has asked to be left out and hears
    // nothing, not even an end.
    h.application().removeChild(b.get());
    pointer.unfollow(*a);
    h.moveTo(80, 50);
    h.release();
    EXPECT_EQ(takeLog(), u"B-20,50! amove arelease aclick");

    // Nothing is pressed.
    follow(a, u'A');
    EXPECT_EQ(takeLog(), u"A80,50!");
}

TEST_F(PointerTest, SecondTapInTimeIsADoubleTap)
{
    add(u'a', {0, 0, 300, 300});
    h.tap(100, 100);
    takeLog();
    h.tap(105, 100);
    EXPECT_EQ(takeLog(), u"amove* apress arelease atap aclick adoubleTap");
    // The pair has become too old by now, so this tap stands alone.
    h.step(600);
    h.tap(105, 100);
    EXPECT_FALSE(takeLog().contains(u"doubleTap"));
}

// The first tap takes a screen away. The second one, which was meant for it too, mustn't hit what lay below.
TEST_F(PointerTest, ADoubleTapHitsOnlyWhatTheFirstTapHit)
{
    add(u'b', {0, 0, 300, 300});
    const auto tap = [&](double x) {
        h.stage().pointer().press({x, 100}, Pointer::Source::touch);
        h.release();
    };
    // Leaves the stage as it is shortly after a tap at 100 has removed the upper box, with only b
    // below and an empty log.
    const auto leave = [&] {
        h.step(1000);
        const auto a = add(u'a', {50, 50, 100, 100});
        // The listener holds a plain pointer, so the box doesn't own itself through its own
        // listener.
        a->listen(on::click, Handler(a.get(), u"leave", [a = a.get()] { a->parent()->removeChild(a); }));
        tap(100);
        h.step(250);
        takeLog();
    };
    leave();
    // Only 4 away and 250 later, so this tap is swallowed whole: b hears no press either.
    tap(104);
    EXPECT_EQ(takeLog(), u"");
    // Together with the 250 before, enough time has passed for the same tap to count.
    h.step(300);
    tap(104);
    EXPECT_TRUE(takeLog().contains(u"btap"));

    leave();
    // A tap 30 away is aimed at something else and counts at once.
    tap(130);
    EXPECT_TRUE(takeLog().contains(u"btap"));

    // Whoever has pressed a key since then means something else.
    leave();
    h.key(key::del);
    tap(104);
    EXPECT_TRUE(takeLog().contains(u"btap"));

    // A finger that scrolls from there means what it does.
    leave();
    h.stage().pointer().press({104, 100}, Pointer::Source::touch);
    // The press is held back, as it may still turn out to be the second tap.
    EXPECT_EQ(takeLog(), u"");
    h.moveTo(104, 130);
    h.moveTo(104, 160);
    // Once the finger has moved far enough, the withheld press is delivered first, so b sees a
    // complete sequence.
    EXPECT_TRUE(takeLog().contains(u"bpress bmove bmove"));
    h.release();
    EXPECT_EQ(takeLog(), u"brelease bclick bswipe");

    // So do two fingers that come down there.
    leave();
    h.stage().pointer().press({104, 100}, Pointer::Source::touch);
    // The distance grows from 56 to 96, which is a pinch even though the first press was withheld.
    h.secondFinger(160, 100);
    h.secondFinger(200, 100);
    EXPECT_TRUE(h.stage().pointer().hasPinched());
}

TEST_F(PointerTest, QuickTapsOnNeighboursBothCount)
{
    add(u'a', {0, 0, 100, 20});
    add(u'b', {0, 20, 100, 20});
    // The taps are just 6 apart, but on two boxes that both stay, so the second isn't swallowed.
    for (const double y : {17, 23}) {
        h.stage().pointer().press({50, y}, Pointer::Source::touch);
        h.release();
        h.step(200);
    }
    EXPECT_TRUE(takeLog().contains(u"btap"));
}

// A wheel has another row there by now, and a bar has made its buttons anew.
TEST_F(PointerTest, QuickTapsOnOneThingAllCount)
{
    const auto box = add(u'a', {0, 0, 300, 300});
    int taps = 0;
    // Replaces what lies under the finger by a new component, optionally with a name and a press
    // listener of its own.
    const auto put = [&](const Text& name, bool answers) {
        box->removeAllChildren();
        const auto part = make<Component>();
        part->setHitWhole(true);
        part->setActualSize(100, 100);
        if (name)
            part->setName(name);
        if (answers)
            part->listen(on::press, Handler(part.get(), u"press", [&] { ++taps; }));
        box->addChild(part);
    };
    const auto tapsOf = [&](const std::vector<Text>& names, bool answers) {
        h.step(1000);
        taps = 0;
        for (const Text& name : names) {
            put(name, answers);
            h.stage().pointer().press({50, 50}, Pointer::Source::touch);
            h.release();
            h.step(200);
        }
        return taps;
    };
    box->listen(on::press, Handler(box.get(), u"count", [&] { ++taps; }));
    // The parts don't answer, so the box does, and it is the same box for all three taps.
    EXPECT_EQ(tapsOf({{}, {}, {}}, false), 3);
    // The handler is found by its owner and name, so an empty function will do. If it stayed, the
    // next count would be 6.
    box->unlisten(on::press, Handler(box.get(), u"count", [] {}));
    // New parts under the old name pass for the same thing. With another name, or with none, the
    // second tap is swallowed.
    EXPECT_EQ(tapsOf({u"Sort", u"Sort", u"Sort"}, true), 3);
    EXPECT_EQ(tapsOf({u"Zoom", u"Maximize"}, true), 1);
    EXPECT_EQ(tapsOf({{}, {}}, true), 1);
}

TEST_F(PointerTest, TwoFingersPinchAndMakeNoTap)
{
    const auto box = add(u'a', {0, 0, 900, 300});
    std::vector<double> factors;
    int ends = 0;
    box->listen(on::pinch, Handler(box.get(), u"p", [&](Event& event) {
                    const auto& pinch = dynamic_cast<PointerEvent&>(event);
                    if (pinch.step == PointerEvent::Step::update)
                        factors.push_back(pinch.factor);
                    ends += pinch.step == PointerEvent::Step::end;
                }));
    h.press(100, 100);
    // It is a pinch once the fingers have moved apart.
    for (const double second : {190, 199, 200, 250, 400})
        h.secondFinger(second, 100);
    takeLog();
    h.liftSecondFinger();
    h.release();
    EXPECT_EQ(factors, (std::vector{1.5, 2.0}));
    EXPECT_EQ(takeLog(), u"arelease");
    // The answer outlasts the touch and is reset by the next press.
    EXPECT_TRUE(h.stage().pointer().hasPinched());
    h.press(100, 100);
    EXPECT_FALSE(h.stage().pointer().hasPinched());

    // Whichever finger leaves ends the pinch.
    h.secondFinger(200, 100);
    h.secondFinger(220, 100);
    // The first finger ends this pinch, so moving and lifting the second one adds neither a factor
    // nor another end.
    h.release();
    h.secondFinger(400, 100);
    h.liftSecondFinger();
    EXPECT_EQ(factors.size(), 2u);
    EXPECT_EQ(ends, 2);
}

TEST_F(PointerTest, PartsOfAWheelsLineAddUp)
{
    double way = 0;
    int lines = 0, notches = 0;
    h.stage().listen(on::wheel, Handler(&h.stage(), u"wheel", [&](Event& event) {
                         const auto& wheel = static_cast<PointerEvent&>(event);
                         way += wheel.delta;
                         lines += wheel.lines;
                         notches += wheel.notches;
                     }));
    // The cases run in order and share what the stage has left over. Case four leaves -0.9 of a
    // line, which the 0.5 after it wipes out. That 0.5 is then carried into the next case: 0.5 +
    // 0.5 + 2 makes 3 lines and one notch. Thirty times 0.1 must give 3 lines even if the sum of
    // the doubles isn't exactly 3.
    const struct
    {
        std::vector<double> turns;
        int lines, notches;
    } cases[] = {
        {{3}, 3, 1},
        {{-6}, -6, -2},
        {std::vector(30, 0.1), 3, 1},
        {std::vector(29, -0.1), -2, 0},
        // When the wheel turns back, fractions of a line are forgotten.
        {{0.5}, 0, 0},
        {{0.5, 2}, 3, 1},
        {{2, 2, 2}, 6, 2},
    };
    for (const auto& c : cases) {
        // Clears only the sums of this test, not the fractions that the stage keeps.
        way = lines = notches = 0;
        for (const double turn : c.turns)
            h.wheel(10, 10, turn);
        EXPECT_NEAR(way, std::accumulate(c.turns.begin(), c.turns.end(), 0.0), 1e-9);
        EXPECT_EQ(lines, c.lines) << c.turns.size();
        EXPECT_EQ(notches, c.notches) << c.turns.size();
    }
}

TEST_F(PointerTest, AHandlerMayRemoveItsOwnScreen)
{
    auto screen = make<Component>();
    const Weak<Component> watched(screen);
    screen->addChild(Box::of(log, u'a', {0, 0, 100, 100}));
    h.show(screen);
    int heard = 0;
    bool wasGone = false;
    screen->listen(on::press, Handler(&h.stage(), u"remove", [&] {
                       h.application().removeChild(screen.get());
                       // Drops the last reference of the test while the event is still on its way.
                       // The event itself has to keep the screen alive until the application has
                       // heard it, and must let go afterwards.
                       screen.reset();
                   }));
    h.application().listen(on::press, Handler(&h.stage(), u"after", [&] {
                               ++heard;
                               wasGone = !watched;
                           }));
    h.press(50, 50);
    EXPECT_EQ(heard, 1);
    EXPECT_FALSE(wasGone);
    EXPECT_FALSE(watched);
}
