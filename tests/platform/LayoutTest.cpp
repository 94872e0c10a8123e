#include "platform/display/Separator.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

class Block : public Component
{
    CLASS_NAME(Block, Component, "quorvane.test.Block")
public:
    explicit Block(double width = 20, double height = 10, double line = kNaN)
        : size_{width, height}, line_(line)
    {}
    double baseline() const override { return line_; }

protected:
    void measure() override { setMeasured(size_.width, size_.height); }

private:
    Size size_;
    double line_;
};

Rect placeOf(const Container& container, int index)
{
    return container.elementAt(index)->bounds();
}

class LayoutTest : public testing::Test
{
protected:
    Ref<LinearLayout> row(LinearLayout::Direction direction = LinearLayout::Direction::horizontal)
    {
        const auto layout = make<LinearLayout>(direction);
        layout->gap = 5;
        layout->padding = {1, 2, 3, 4};
        box->setLayout(layout);
        return layout;
    }
    Ref<Block> add(const Ref<Block>& block)
    {
        box->addElement(block);
        return block;
    }
    void show(double width = kNaN, double height = kNaN)
    {
        box->setExplicitSize(width, height);
        if (box->parent())
            harness.settle();
        else
            harness.show(box);
    }

    Harness harness;
    const Ref<Container> box = make<Container>();
};

}  // namespace

TEST_F(LayoutTest, RowMeasuresItsElementsAndPutsThemInOrder)
{
    row();
    add(make<Block>());
    add(make<Block>(30, 40))->setTakesRoom(false);
    add(make<Block>(30, 15));
    show();
    EXPECT_EQ(box->bounds(), (Rect{0, 0, 1 + 20 + 5 + 30 + 3, 2 + 15 + 4}));
    EXPECT_EQ(placeOf(*box, 0), (Rect{1, 2, 20, 10}));
    EXPECT_EQ(placeOf(*box, 2), (Rect{26, 2, 30, 15}));

    box->setElementIndex(box->elementAt(2), 0);
    harness.settle();
    EXPECT_EQ(placeOf(*box, 0), (Rect{1, 2, 30, 15}));
}

TEST_F(LayoutTest, PercentsShareTheRestWithinTheirLimits)
{
    struct Case
    {
        double percents[3];
        double least, most;  // of the second
        double widths[3];
    };
    const Case cases[] = {
        {{100, 100, 100}, kNaN, kNaN, {60, 60, 60}},  // 180 to share
        {{50, 25, 25}, kNaN, kNaN, {90, 45, 45}},
        {{25, 25, kNaN}, kNaN, kNaN, {40, 40, 20}},  // half of 160 stays free
        {{100, 100, 100}, 100, kNaN, {40, 100, 40}},
        {{100, 100, 100}, kNaN, 20, {80, 20, 80}},
    };
    row()->padding = {};
    for (int i = 0; i < 3; ++i)
        add(make<Block>());
    for (const Case& c : cases) {
        for (int i = 0; i < 3; ++i)
            componentOf(box->elementAt(i))->setPercentWidth(c.percents[i]);
        componentOf(box->elementAt(1))->setMinWidth(c.least);
        componentOf(box->elementAt(1))->setMaxWidth(c.most);
        show(190, 50);
        for (int i = 0; i < 3; ++i)
            EXPECT_EQ(placeOf(*box, i).width, c.widths[i]) << "case " << &c - cases << ", element " << i;
    }
}

TEST_F(LayoutTest, AlignsAlongAndAcrossTheRow)
{
    const auto layout = row(LinearLayout::Direction::vertical);
    add(make<Block>(20, 10));
    const auto own = add(make<Block>(30, 10));
    own->setWidth(30);
    const auto at = [&](Align horizontal, Align vertical) {
        layout->horizontalAlign = horizontal;
        layout->verticalAlign = vertical;
        box->layoutChanged();
        show(104, 106);
        return placeOf(*box, 0);
    };
    EXPECT_EQ(at(Align::end, Align::middle), (Rect{81, 39.5, 20, 10}));
    EXPECT_EQ(at(Align::stretch, Align::end), (Rect{1, 77, 100, 10}));
    EXPECT_EQ(own->width(), 30);
}

TEST_F(LayoutTest, TextsStandOnOneLine)
{
    row()->verticalAlign = Align::baseline;
    add(make<Block>(20, 20, 15));
    add(make<Block>(20, 40, 30));
    add(make<Block>(20, 12));
    show();
    EXPECT_EQ(placeOf(*box, 0).y, 2 + 15);
    EXPECT_EQ(placeOf(*box, 1).y, 2);
    EXPECT_EQ(placeOf(*box, 2).y, 2 + 18);
    EXPECT_EQ(box->height(), 46);
}

TEST_F(LayoutTest, FreeElementsFollowTheirConstraints)
{
    add(make<Block>())->move(7, 8);
    add(make<Block>())->setConstraints({.left = 10, .right = 20, .bottom = 5});
    add(make<Block>())->setConstraints({.horizontalCenter = 0, .verticalCenter = 10});
    const auto share = add(make<Block>());
    share->setPercentWidth(50);
    show(200, 100);
    EXPECT_EQ(placeOf(*box, 0), (Rect{7, 8, 20, 10}));
    EXPECT_EQ(placeOf(*box, 1), (Rect{10, 85, 170, 10}));
    EXPECT_EQ(placeOf(*box, 2), (Rect{90, 55, 20, 10}));
    EXPECT_EQ(placeOf(*box, 3), (Rect{0, 0, 100, 10}));
    show();
    EXPECT_EQ(box->bounds(), (Rect{0, 0, 50, 30}));
}

TEST_F(LayoutTest, ElementsAreWhatWasAddedAsSuch)
{
    const auto bar = make<Block>();
    box->addChild(bar);
    const auto first = add(make<Block>());
    box->addChild(make<Block>());
    const auto second = add(make<Block>());
    EXPECT_EQ(box->elementCount(), 2);
    // The element goes among the elements, so that whatever lies in front of all of them stays there.
    EXPECT_EQ(box->childIndex(second.get()), 2);
    const auto lowest = make<Block>();
    box->addElement(lowest, 0);
    EXPECT_EQ(box->childIndex(lowest.get()), 1);
    box->removeElement(lowest.get());
    EXPECT_THROW(box->addElement(box), std::invalid_argument);
    EXPECT_EQ(box->elementCount(), 2);
    harness.application().addChild(first);
    EXPECT_EQ(box->elementCount(), 1);
    box->addElement(bar, 0);
    EXPECT_EQ(box->elementIndex(second.get()), 1);
    EXPECT_THROW(box->elementAt(2), Missing);
}

TEST_F(LayoutTest, SpacersAndSeparatorsFillTheRow)
{
    row()->padding = {};
    add(make<Block>());
    const auto spacer = make<Spacer>();
    spacer->setPercentWidth(100);
    box->addElement(spacer);
    box->addElement(make<Separator>(Separator::Direction::vertical));
    add(make<Block>());
    show(200, 30);
    EXPECT_EQ(placeOf(*box, 3).x, 180);
    EXPECT_EQ(placeOf(*box, 2), (Rect{174, 0, 1, 30}));
}

TEST_F(LayoutTest, ChildWithoutLayoutHasTheSizeThatItWishesUntilItGetsAnother)
{
    const auto parent = make<Component>();
    const auto child = make<Block>();
    const auto cover = make<Block>();
    cover->setPercentWidth(100);
    parent->addChild(child);
    parent->addChild(cover);
    parent->setExplicitSize(300, 200);
    harness.show(parent);
    EXPECT_EQ(child->bounds(), (Rect{0, 0, 20, 10}));
    EXPECT_EQ(cover->width(), 300);
    child->setActualSize(5, 5);
    child->requestMeasure();
    parent->setWidth(100);
    harness.settle();
    EXPECT_EQ(child->bounds(), (Rect{0, 0, 5, 5}));
    EXPECT_EQ(cover->width(), 100);
}
