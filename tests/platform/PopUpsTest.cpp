/*
 * Opens pop-ups on a harness stage and checks where they lie, what they keep from the content
 * below and what closing them gives back. PopUps::add and PopUps::remove work on any component,
 * with a mode that can shut off pointer and keys for the rest, while PopUpContainer and Callout
 * open and close themselves. A callout also works out its place, its arrow and its scale from its
 * owner.
 */
#include "platform/control/window/Callout.h"
#include "platform/control/window/TitleWindow.h"
#include "platform/display/Frames.h"
#include "platform/display/Surface.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace Qt::StringLiterals;
using namespace platform;

namespace {

Ref<Component> box(double width, double height)
{
    const auto box = make<Component>();
    box->setExplicitSize(width, height);
    // Nothing is drawn in these boxes, so without this the pointer would go through them.
    box->setHitWhole(true);
    return box;
}

}  // namespace

TEST(PopUpsTest, OpeningIsDoneWhenTheCallReturns)
{
    Harness h;
    int application = 0, stage = 0, closed = 0;
    h.application().listen(on::press, Handler(&h.application(), u"a", [&] { ++application; }));
    h.stage().listen(on::press, Handler(&h.stage(), u"s", [&] { ++stage; }));

    const auto popUp = make<PopUpContainer>();
    popUp->addElement(box(250, 100));
    popUp->listen(on::close, Handler(popUp.get(), u"c", [&](Event& event) {
                      ++closed;
                      EXPECT_TRUE(dynamic_cast<CloseEvent&>(event).commit);
                      EXPECT_EQ(event.data, Value(5));
                  }));
    popUp->open(nullptr);
    // The size is read with no step in between, so open has to lay out the content itself.
    EXPECT_EQ(popUp->width(), 250);
    EXPECT_EQ(popUp->height(), 100);
    h.press(50, 50);
    h.release();
    // Pop-ups hang beside the application and not inside it, so only the stage hears this press.
    EXPECT_EQ(application, 0);
    EXPECT_EQ(stage, 1);
    popUp->close(true, 5);
    // Closing again must not send a second event.
    popUp->close(true, 5);
    EXPECT_EQ(closed, 1);
}

TEST(PopUpsTest, UnderAModalOneNothingIsTouched)
{
    Harness h;
    int presses = 0, taps = 0, captured = 0;
    const auto below = box(1000, 800);
    h.show(below);
    const auto popUp = box(100, 100);
    below->listen(on::press, Handler(below.get(), u"p", [&] {
                      ++presses;
                      // The pop-up opens while the finger is still down. The tap that has begun on
                      // the lower component is nevertheless finished there.
                      PopUps::add(popUp, PopUps::Mode::modal);
                      PopUps::center(*popUp);
                  }));
    below->listen(on::tap, Handler(below.get(), u"t", [&] { ++taps; }));
    h.stage().listen(on::press, Handler(below.get(), u"s", [&] { ++captured; }), {.capture = true});
    h.tap(10, 10);
    EXPECT_EQ(taps, 1);
    h.step(500);
    h.tap(10, 10);
    EXPECT_EQ(presses, 1);
    // A capturing listener on the stage hears both presses, also the one that the pop-up keeps
    // from the component below.
    EXPECT_EQ(captured, 2);
    EXPECT_TRUE(h.back());

    // A hidden modal pop-up blocks nothing. The press that gets through adds the same pop-up once
    // more, and a single remove must still be enough.
    popUp->setVisible(false);
    h.step(500);
    h.tap(10, 10);
    EXPECT_EQ(presses, 2);
    popUp->setVisible(true);
    PopUps::remove(*popUp);
    EXPECT_FALSE(h.back());
    h.step(500);
    h.tap(10, 10);
    EXPECT_EQ(presses, 3);
}

TEST(PopUpsTest, UnderAModalOneNothingHasTheKeys)
{
    Harness h;
    const auto field = box(100, 20);
    field->setCanFocus(true);
    h.show(field);
    // Both a plain component and a window that brings its own parts must hold the keys.
    for (const Ref<Component>& popUp : {box(100, 100), Ref<Component>(make<TitleWindow>())}) {
        field->setFocus();
        PopUps::add(popUp, PopUps::Mode::modal);
        h.key(key::tab);
        // Even a direct call doesn't get the focus out from under the pop-up. It returns when the
        // pop-up is removed, with no further call.
        field->setFocus();
        EXPECT_FALSE(field->hasFocus());
        PopUps::remove(*popUp);
        EXPECT_TRUE(field->hasFocus());
    }
}

TEST(PopUpsTest, ACalloutStaysByItsOwnerAndOnTheStage)
{
    using Position = Callout::Position;
    using Arrow = Callout::Arrow;
    Harness h;
    const auto owner = box(100, 40);
    h.show(owner);
    const auto callout = make<Callout>();
    callout->addElement(box(184, 84));  // with its margins 200 x 100
    // The owner measures 100 x 40. Below it, the callout is centred at 400 + 50 - 100 = 350 and
    // starts at 300 + 40 = 340. With the owner at 740 there is no room below, so it goes above, to
    // 740 - 100 = 640. With the owner at 10 it would start at -40 and is moved to 0. The arrow
    // points back to the owner, and there is none when the callout covers it.
    const struct
    {
        Point owner;
        Position horizontal, vertical;
        Point place;
        Arrow arrow;
    } cases[] = {
        {{400, 300}, Position::middle, Position::automatic, {350, 340}, Arrow::up},
        {{400, 740}, Position::middle, Position::automatic, {350, 640}, Arrow::down},
        {{10, 300}, Position::middle, Position::automatic, {0, 340}, Arrow::up},
        {{400, 300}, Position::after, Position::middle, {500, 270}, Arrow::left},
        {{400, 300}, Position::before, Position::start, {200, 296}, Arrow::right},
        {{400, 300}, Position::middle, Position::middle, {350, 270}, Arrow::none},
    };
    for (const auto& c : cases) {
        owner->move(c.owner.x, c.owner.y);
        callout->setPositions(c.horizontal, c.vertical);
        callout->open(owner.get());
        EXPECT_EQ(callout->x(), c.place.x);
        EXPECT_EQ(callout->y(), c.place.y);
        EXPECT_EQ(callout->arrow(), c.arrow);
        h.settle();
        callout->close();
    }

    // The arrow reaches the middle of a small owner, too.
    const auto icon = box(10, 10);
    h.show(icon, 400, 300);
    for (const Position position : {Position::start, Position::end}) {
        callout->setPositions(position, Position::after);
        callout->open(icon.get());
        const double place = callout->arrowPlace();
        // The middle of the icon is at 400 + 5. Lined up with an edge of the icon, the arrow would
        // come too near the corner, so the callout has to shift until the margin is kept.
        EXPECT_EQ(callout->x() + place, 405);
        EXPECT_GE(std::min(place, callout->width() - place), callout->arrowMargin());
        callout->close();
    }
    callout->setPositions(Position::middle, Position::middle);

    const auto outer = make<Container>();
    outer->setScale(2);
    h.application().addChild(outer);
    outer->addElement(owner);
    // The owner now appears at 800, 600 with a size of 200 x 80, and the callout takes over its
    // scale and becomes 400 x 200. Centred it would start at 700 and end at 1100, so it is pulled
    // back to 600.
    callout->open(owner.get());
    EXPECT_EQ(callout->scaleX(), 2);
    EXPECT_EQ((Point{callout->x(), callout->y()}), (Point{600, 540}));
    // A new scale places the open callout anew. At 200 x 100 it fits, centred on 900, 640.
    callout->setScale(1);
    EXPECT_EQ(callout->scaleX(), 1);
    EXPECT_EQ((Point{callout->x(), callout->y()}), (Point{800, 590}));
    h.save(u"callout"_s);
}
