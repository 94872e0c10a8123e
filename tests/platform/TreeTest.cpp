#include "platform/text/TextField.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

// A component that logs what happens to it.
class Witness : public Component
{
    CLASS_NAME(Witness, Component, "quorvane.test.Witness")
public:
    explicit Witness(const Text& name = u"w") { setName(name); }

    void note(const Text& what) { *log += (name() + u":" + what + u" ").string(); }

    static inline QString* log = new QString();

    std::function<void()> inProperties, inMeasure, inLayout;
    int layouts = 0;
    Size measures{50, 20};
    Ref<Witness> own;

protected:
    void createChildren() override
    {
        note(u"children");
        if (own)
            addChild(own);
    }
    void commitProperties() override
    {
        note(u"properties");
        if (inProperties)
            inProperties();
    }
    void measure() override
    {
        note(u"measure");
        setMeasured(measures.width, measures.height);
        if (inMeasure)
            inMeasure();
    }
    void updateDisplayList(double, double) override
    {
        ++layouts;
        note(u"layout");
        if (inLayout)
            inLayout();
    }
};

class TreeTest : public testing::Test
{
protected:
    void SetUp() override { Witness::log->clear(); }
    QString logged() { return std::exchange(*Witness::log, {}).trimmed(); }

    void follow(DisplayObject& object, std::initializer_list<Name> types)
    {
        for (const Name type : types)
            object.listen(type, Handler(&object, type, [&object, type](Event& event) {
                              if (event.target == &object)
                                  *Witness::log += (object.name() + u":" + type.text() + u" ").string();
                          }));
    }

    Harness harness;
};

}  // namespace

TEST_F(TreeTest, ComponentLivesInThisOrder)
{
    const auto outer = make<Witness>(u"outer");
    outer->own = make<Witness>(u"own");
    const auto inner = make<Witness>(u"inner");
    outer->addChild(inner);
    for (Witness* witness : {outer.get(), inner.get(), outer->own.get()})
        follow(*witness,
               {on::added, on::addedToStage, on::creationComplete, on::removedFromStage, on::removed});
    EXPECT_EQ(logged(), u"");

    harness.application().addChild(outer);
    EXPECT_EQ(logged(),
              u"outer:added outer:addedToStage inner:addedToStage outer:children own:added own:addedToStage "
              u"own:children inner:children");
    harness.settle();
    EXPECT_EQ(logged(),
              u"outer:properties inner:properties own:properties inner:measure own:measure outer:measure "
              u"outer:layout inner:layout inner:creationComplete own:layout own:creationComplete "
              u"outer:creationComplete");

    harness.application().removeChild(outer.get());
    EXPECT_EQ(logged(), u"outer:removedFromStage inner:removedFromStage own:removedFromStage outer:removed");
    harness.application().addChild(outer);
    harness.settle();
    EXPECT_EQ(logged(), u"outer:added outer:addedToStage inner:addedToStage own:addedToStage");
}

TEST_F(TreeTest, PassThatAsksForItselfRunsOnceAndForItsParentInTheSameFrame)
{
    const auto parent = make<Witness>(u"parent");
    const auto child = make<Witness>(u"child");
    parent->addChild(child);
    harness.show(parent);
    child->inLayout = [&] { child->requestLayout(); };
    parent->layouts = child->layouts = 0;
    child->requestLayout();
    harness.step(16);
    EXPECT_EQ(child->layouts, 1);
    EXPECT_FALSE(Frames::isWaiting());

    child->inLayout = [&] { parent->requestLayout(); };
    child->requestLayout();
    const long frames = Frames::counters().frames;
    harness.settle();
    EXPECT_EQ(child->layouts, 2);
    EXPECT_EQ(parent->layouts, 1);
    EXPECT_EQ(Frames::counters().frames, frames + 1);
}

TEST_F(TreeTest, EndlessRequestsWaitForTheNextFrameAndAreReportedOnce)
{
    const auto one = make<Witness>(u"one");
    const auto other = make<Witness>(u"other");
    harness.show(one);
    harness.show(other);
    one->inLayout = [&] { other->requestLayout(); };
    other->inLayout = [&] { one->requestLayout(); };
    one->requestLayout();
    harness.step(48);
    EXPECT_GT(one->layouts, 100);
    ASSERT_EQ(harness.traces().size(), 1u);
    EXPECT_TRUE(harness.traces()[0].view().startsWith(u"one"));
    one->inLayout = nullptr;
    harness.settle();
}

TEST_F(TreeTest, EqualValuesRequestNothingAndAnIdleScreenRunsNoFrame)
{
    const auto parent = make<Container>();
    const auto child = make<Witness>();
    const auto text = make<TextField>();
    parent->addElement(child);
    parent->addElement(text);
    harness.show(parent);
    text->setText(u"a");
    child->setWidth(100);
    child->setStyle(u"gap", 4);
    harness.settle();
    const Frames::Counters before = Frames::counters();
    text->setText(u"a");
    child->setWidth(100);
    child->setHeight(child->height());
    child->setActualSize(100, 20);
    child->move(child->x(), child->y());
    child->setStyle(u"gap", 4);
    child->setMinWidth(kNaN);
    child->setVisible(true);
    harness.step(1000);
    EXPECT_EQ(Frames::counters().passes, before.passes);
    EXPECT_EQ(Frames::counters().frames, before.frames);
    EXPECT_EQ(Frames::counters().events, before.events);
}

TEST_F(TreeTest, WhatIsLeftOutOfTheLayoutAsksNothingOfItsParent)
{
    const auto parent = make<Witness>(u"parent");
    const auto child = make<Witness>(u"child");
    child->setTakesRoom(false);
    harness.show(parent);
    logged();
    parent->addChild(child);
    harness.settle();
    child->move(5, 5);
    child->setVisible(false);
    child->setVisible(true);
    child->measures = {80, 30};
    child->requestMeasure();
    child->setWidth(70);
    parent->removeChild(child.get());
    harness.settle();
    EXPECT_FALSE(logged().contains(u"parent:"));
}

TEST_F(TreeTest, DeferredCallsFindEverythingLaidOut)
{
    const auto late = make<Witness>(u"late");
    follow(*late, {on::creationComplete});
    harness.stage().listen(on::press, Handler(&harness.stage(), u"add", [&] {
                               harness.application().addChild(late);
                               const Callback<> call(late.get(), [&] {
                                   late->note(u"call");
                                   nextFrame(Callback<>(late.get(), [&] { late->note(u"again"); }));
                               });
                               nextFrame(call);
                               nextFrame(call);
                           }));
    harness.press(500, 500);
    EXPECT_FALSE(logged().contains(u"call"));
    harness.step(16);
    EXPECT_TRUE(logged().endsWith(u"late:creationComplete late:call late:call"));
    harness.step(16);
    EXPECT_EQ(logged(), u"late:again late:again");

    auto gone = make<Witness>(u"gone");
    nextFrame(Callback<>(gone.get(), [&] { late->note(u"never"); }));
    gone.reset();
    nextUpdate(*late, Callback<>(late.get(), [&] { late->note(u"updated"); }));
    harness.settle();
    EXPECT_EQ(logged(), u"late:layout late:updated");
}

TEST_F(TreeTest, ValidatesASubtreeAtOnceAlsoInsideAPassAndOffTheStage)
{
    const auto free = make<Witness>(u"free");
    const auto inner = make<Witness>(u"inner");
    free->addChild(inner);
    validateNow(*free);
    EXPECT_EQ(free->measuredWidth(), 50);
    EXPECT_EQ(inner->layouts, 1);

    const auto other = make<Witness>(u"other");
    other->inLayout = [&] {
        free->measures = {90, 20};
        free->requestMeasure();
        validateNow(*free);
        EXPECT_EQ(free->measuredWidth(), 90);
        validateNow(*other);
    };
    harness.show(other);
    EXPECT_EQ(other->layouts, 1);
}

TEST_F(TreeTest, FailureEndsItsOwnStepOnly)
{
    const auto parent = make<Witness>(u"parent");
    const auto child = make<Witness>(u"child");
    parent->addChild(child);
    parent->inProperties = parent->inMeasure = parent->inLayout = [] { Ref<Witness>()->layouts++; };
    harness.show(parent);
    EXPECT_EQ(harness.traces().size(), 3u);
    EXPECT_EQ(parent->measuredWidth(), 50);
    EXPECT_EQ(child->layouts, 1);
}

TEST_F(TreeTest, MovingToAnotherParentKeepsThePlaceOnTheStage)
{
    const auto left = make<Component>();
    const auto right = make<Component>();
    const auto child = make<Component>();
    harness.show(left, 100, 100);
    harness.show(right, 300, 50);
    right->setScale(2);
    left->addChild(child);
    child->move(10, 20);
    right->addChild(child, 0, Component::Place::kept);
    EXPECT_EQ(child->localToStage({}), (Point{110, 120}));
    EXPECT_EQ(child->x(), -95);
    EXPECT_EQ(left->childCount(), 0);
    EXPECT_THROW(child->addChild(right), std::invalid_argument);
}

TEST_F(TreeTest, ChangeOfOrderIsNoRemoval)
{
    const auto back = make<Witness>(u"back");
    const auto front = make<Witness>(u"front");
    harness.show(back);
    harness.show(front);
    back->setCanFocus(true);
    back->setFocus();
    follow(*back, {on::added, on::removed, on::focusOut});
    logged();
    harness.application().setChildIndex(back.get(), 1);
    harness.application().addChild(back, 0);
    harness.application().addChild(back);
    EXPECT_EQ(harness.application().childIndex(back.get()), 1);
    EXPECT_TRUE(back->hasFocus());
    EXPECT_EQ(logged(), u"");
}

TEST_F(TreeTest, HandlersMayRemoveAndMoveWhatIsJustRemoved)
{
    const auto first = make<Component>();
    const auto second = make<Component>();
    harness.show(first);
    harness.show(second);
    Ref<Component> child = make<Component>();
    first->addChild(child);
    child->listen(on::removed, Handler(child.get(), u"again", [&] { first->removeChild(child.get()); }));
    first->removeChild(child.get());
    EXPECT_EQ(child->parent(), nullptr);

    first->addChild(child);
    child->listen(on::removed, Handler(child.get(), u"move", [&] { second->addChild(child); }));
    first->removeChild(child.get());
    EXPECT_EQ(child->parent(), second.get());
    EXPECT_EQ(first->childCount(), 0);
    EXPECT_TRUE(child->isOnStage());

    // A press handler removes and releases its own screen, which is then destroyed once, after the event.
    const Weak<Component> gone(child);
    child->setHitWhole(true);
    child->setWidth(50);
    child->setHeight(50);
    int heard = 0;
    child->listen(on::press, Handler(child.get(), u"leave", [&] {
                      second->removeAllChildren();
                      child.reset();
                  }));
    second->listen(on::press, Handler(second.get(), u"hear", [&] { ++heard; }));
    harness.press(20, 20);
    EXPECT_EQ(heard, 1);
    EXPECT_FALSE(gone);
}

TEST_F(TreeTest, WhoIsMovedOutOfWhatLeavesStaysOnTheStage)
{
    const auto leaving = make<Component>(), staying = make<Component>();
    const auto first = make<Component>(), second = make<Component>();
    leaving->addChild(first);
    leaving->addChild(second);
    harness.show(leaving);
    harness.show(staying);
    int left = 0;
    first->listen(on::removedFromStage, Handler(first.get(), u"save", [&] { staying->addChild(second); }));
    second->listen(on::removedFromStage, Handler(second.get(), u"count", [&] { ++left; }));
    harness.application().removeChild(leaving.get());
    EXPECT_EQ(left, 1);
    staying->removeChild(second.get());
    EXPECT_EQ(left, 2);
}

TEST_F(TreeTest, AChildMayAddOthersWhileItGetsItsSize)
{
    const auto box = make<Component>(), child = make<Component>();
    child->setPercentWidth(50);
    box->addChild(child);
    child->listen(on::propertyChange, Handler(child.get(), u"grow", [&] {
                      for (int i = 0; i < 20; ++i)
                          box->addChild(make<Component>());
                  }));
    box->setExplicitSize(100, 100);
    harness.show(box);
    EXPECT_EQ(child->width(), 50);
    EXPECT_GT(box->childCount(), 20);
}

TEST_F(TreeTest, SizesReadBackAtOnceWithinTheirLimits)
{
    const auto object = make<Witness>();
    object->setWidth(100);
    EXPECT_EQ(object->width(), 100);
    object->setMaxWidth(80);
    EXPECT_EQ(object->width(), 80);
    object->setMinWidth(90);
    EXPECT_EQ(object->width(), 90);
    object->setActualSize(60, 10);
    EXPECT_EQ(object->explicitWidth(), 100);
    object->setWidth(100);
    EXPECT_EQ(object->width(), 90);
    EXPECT_LE(sizeof(Component), 400u);
}

TEST_F(TreeTest, StageTellsItsOldSizeAndFlipsOfItsShape)
{
    QString told;
    Stage& stage = harness.stage();
    stage.listen(on::resize, Handler(&stage, u"r", [&](Event& event) {
                     told += QString::number(static_cast<ResizeEvent&>(event).oldSize.width) + u' ';
                 }));
    stage.listen(on::orientation, Handler(&stage, u"o", [&] { told += u"flip "; }));
    stage.resize(900, 800);
    stage.resize(700, 800);
    EXPECT_EQ(told, u"1000 900 flip ");
    EXPECT_EQ(harness.application().width(), 700);
}
