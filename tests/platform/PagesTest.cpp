#include "platform/control/pane/Accordion.h"
#include "platform/control/pane/DividedBox.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

Ref<Component> page(double width, double height)
{
    const auto page = make<Component>();
    page->setExplicitSize(width, height);
    return page;
}

void note(PageStack& stack, QString& log)
{
    stack.listen(on::change, Handler(&stack, u"note", [&log](Event& event) {
                     const auto& change = dynamic_cast<PageEvent&>(event);
                     log += QStringLiteral("%1>%2 ").arg(change.oldIndex).arg(change.newIndex);
                 }));
}

}  // namespace

TEST(PageStackTest, ReportsEveryChangeOfTheIndex)
{
    Harness h;
    const auto stack = make<PageStack>();
    QString log;
    note(*stack, log);
    const auto a = page(100, 20), b = page(50, 80), c = page(10, 10);
    stack->addPage(a, u"A");
    stack->addPage(b, u"B");
    h.show(stack);
    EXPECT_EQ(stack->width(), 100);
    EXPECT_EQ(stack->height(), 80);
    EXPECT_TRUE(b->isCreated());
    EXPECT_FALSE(b->isVisible());

    stack->setSelectedIndex(1);
    stack->setSelectedIndex(1);
    stack->setSelectedIndex(7);
    stack->addPage(c, u"C", 0);  // the shown page moves on
    EXPECT_TRUE(b->isVisible());
    EXPECT_EQ(stack->pageLabel(2), u"B");
    stack->removeElement(b.get());
    EXPECT_TRUE(a->isVisible());
    h.application().addChild(a);
    EXPECT_EQ(stack->elementCount(), 1);
    EXPECT_EQ(log, u"-1>0 0>1 1>2 2>1 1>0 ");
}

TEST(PageStackTest, APageCanWaitUntilItShows)
{
    Harness h;
    const auto stack = make<PageStack>();
    stack->setCreatesAllPages(false);
    const auto a = page(100, 20), b = page(50, 80);
    stack->addPage(a, u"A");
    stack->addPage(b, u"B");
    h.show(stack);
    EXPECT_FALSE(b->isCreated());
    EXPECT_EQ(stack->elementCount(), 2);
    stack->setSelectedIndex(1);
    EXPECT_TRUE(b->isCreated());
    EXPECT_EQ(stack->elementIndex(b.get()), 1);
}

TEST(AccordionTest, OpensAPageUnderItsHeader)
{
    Harness h;
    const auto accordion = make<Accordion>();
    const auto a = page(100, 20), b = page(50, 80);
    accordion->addPage(a, u"Assets");
    accordion->addPage(b, u"Components");
    accordion->setExplicitSize(200, 300);
    h.show(accordion);
    EXPECT_EQ(accordion->headerAt(1)->y(), 260);
    QString log;
    note(*accordion, log);

    h.tapText(QStringLiteral("Components"));
    EXPECT_EQ(log, u"0>1 ");
    h.step(100);
    const double y = accordion->headerAt(1)->y();
    EXPECT_GT(y, 60);
    EXPECT_LT(y, 240);
    h.step(150);
    EXPECT_EQ(accordion->headerAt(1)->y(), 40);
    EXPECT_EQ(b->y(), 80);
    EXPECT_FALSE(a->isVisible());
    EXPECT_FALSE(h.stage().hasListener(on::frame));
}

TEST(DividedBoxTest, ADividerMovesRoomFromOneNeighbourToTheOther)
{
    Harness h;
    const auto box = make<DividedBox>();
    const auto above = make<Component>(), below = make<Component>();
    above->setPercentHeight(50);
    below->setPercentHeight(50);
    below->setMinHeight(50);
    box->addElement(above);
    box->setExplicitSize(100, 212);
    h.show(box);
    EXPECT_EQ(above->height(), 106);
    EXPECT_TRUE(std::isnan(box->dividerPosition(0)));

    box->addElement(below);
    h.settle();
    ASSERT_EQ(box->dividerThickness(), 12);
    EXPECT_EQ(box->dividerPosition(0), 100);
    int releases = 0;
    box->listen(DividedBox::dividerRelease, Handler(box.get(), u"r", [&] { ++releases; }));
    h.drag({50, 105}, {50, 135});
    h.settle();
    EXPECT_EQ(box->dividerPosition(0), 130);
    EXPECT_EQ(below->height(), 70);
    EXPECT_EQ(releases, 0);
    h.moveTo(50, 500);
    h.release();
    h.settle();
    EXPECT_EQ(below->height(), 50);
    EXPECT_EQ(releases, 1);

    box->setHeight(412);
    h.settle();
    EXPECT_EQ(box->dividerPosition(0), 300);
}

TEST(DividedBoxTest, APaneMayGoWhileItsDividerIsHeld)
{
    Harness h;
    const auto box = make<DividedBox>();
    const auto above = make<Component>(), below = make<Component>();
    for (const auto& pane : {above, below}) {
        pane->setPercentHeight(50);
        box->addElement(pane);
    }
    box->setExplicitSize(100, 212);
    h.show(box);
    h.drag({50, 105}, {50, 135});
    box->removeElement(below.get());
    h.moveTo(50, 80);
    h.release();
    h.settle();
    // It keeps its part.
    EXPECT_DOUBLE_EQ(above->height(), 0.65 * 212);
}
