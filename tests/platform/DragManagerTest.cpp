#include "platform/base/Clock.h"
#include "platform/control/DragManager.h"
#include "platform/control/DragTrigger.h"
#include "platform/control/pane/Scroller.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

class DragManagerTest : public testing::Test
{
protected:
    Ref<Component> add(QChar letter, double x)
    {
        const auto box = make<Component>();
        box->setExplicitSize(100, 100);
        box->setHitWhole(true);
        h.show(box, x);
        for (const Name type : {on::dragEnter, on::dragOver, on::dragExit, on::dragDrop, on::dragComplete})
            box->listen(type, Handler(box.get(), type, [this, letter, type](Event& event) {
                            const int action = int(dynamic_cast<DragEvent&>(event).action);
                            log += letter + type.text().string().mid(4) + QString::number(action) + u' ';
                        }));
        return box;
    }

    Harness h;
    QString log;
};

}  // namespace

TEST_F(DragManagerTest, DroppedNowhereTheSourceStillHearsTheEnd)
{
    const auto source = add(u's', 0);
    int moves = 0, releases = 0, ticks = 0;
    h.stage().listen(on::move, Handler(&h.stage(), u"m", [&] { ++moves; }));
    h.stage().listen(on::release, Handler(&h.stage(), u"r", [&] { ++releases; }));
    const auto timer = make<Timer>(50, 1, Callback<>([&] { ++ticks; }));

    h.press(50, 50);
    moves = 0;
    DragManager::start(*source, make<Record>(), QImage());
    EXPECT_TRUE(DragManager::isDragging());
    timer->start();
    for (int i = 1; i <= 4; ++i) {
        h.moveTo(50 + i * 100, 50);
        h.step(13);
    }
    EXPECT_EQ(ticks, 1);
    h.release();
    EXPECT_EQ(moves, 4);
    EXPECT_EQ(releases, 1);
    EXPECT_EQ(log, u"sEnter0 sComplete0 ");
    EXPECT_FALSE(DragManager::isDragging());
}

TEST_F(DragManagerTest, ATargetTakesWhatItAccepts)
{
    const auto source = add(u's', 0);
    const auto target = add(u't', 100);
    Text dropped;
    target->listen(on::dragEnter, Handler(target.get(), u"a", [&] {
                       if (DragManager::has(u"column"))
                           DragManager::accept(*target);
                   }));
    target->listen(on::dragDrop,
                   Handler(target.get(), u"d", [&] { dropped = DragManager::payload(u"column").text(); }));
    const auto payloads = make<Record>();
    payloads->put(u"column", make<Call>([](const Value&) { return Value(u"Total"); }));

    h.press(50, 50);
    DragManager::start(*source, payloads, QImage());
    log.clear();
    h.moveTo(150, 50);
    h.moveTo(160, 50);
    h.moveTo(260, 50);
    h.moveTo(150, 50);
    h.release();
    EXPECT_EQ(log, u"tEnter0 tOver2 tExit0 tEnter0 tDrop2 sComplete2 ");
    EXPECT_EQ(dropped, u"Total");

    // One that is gone takes nothing.
    h.press(50, 50);
    DragManager::start(*source, payloads, QImage());
    h.moveTo(150, 50);
    log.clear();
    target->parent()->removeChild(target.get());
    h.release();
    EXPECT_EQ(log, u"sComplete0 ");
}

// The component lies over the container, but isn't inside it.
TEST_F(DragManagerTest, AContainerTakesWhatIsOfferedToWhatLiesOnIt)
{
    const auto source = add(u's', 0);
    const auto container = add(u'c', 200);
    const auto member = add(u'm', 100);
    member->listen(on::dragEnter,
                   Handler(member.get(), u"hand on", [&](Event& event) { container->send(event.copy()); }));
    container->listen(on::dragEnter,
                      Handler(container.get(), u"take", [&] { DragManager::accept(*container); }));
    h.press(50, 50);
    DragManager::start(*source, make<Record>(), QImage());
    log.clear();
    h.moveTo(150, 50);
    h.moveTo(160, 50);
    h.release();
    EXPECT_EQ(log, u"mEnter0 cEnter0 cOver2 cDrop2 sComplete2 ");
}

TEST_F(DragManagerTest, WhatIsDraggedOutOfAListLeavesItWhereItIs)
{
    const auto scroller = make<Scroller>();
    scroller->setExplicitSize(200, 200);
    const auto rows = make<Component>();
    rows->setExplicitSize(200, 900);
    rows->setHitWhole(true);
    scroller->setContent(rows);
    h.show(scroller);
    const auto trigger =
        make<DragTrigger>(Callback<>([&] { DragManager::start(*rows, make<Record>(), QImage()); }));
    rows->listen(on::press, Handler(rows.get(), u"arm", [&] { trigger->arm(*rows); }));
    h.drag({100, 150}, {300, 50});
    EXPECT_TRUE(DragManager::isDragging());
    h.release();
    h.settle();
    EXPECT_EQ(scroller->position(), Point{});
    EXPECT_FALSE(h.stage().pointer().dragOwner());
}
