/*
 * Checks how a skinned component and its skin work together. TestButton keeps its label itself and
 * passes it to the caption part when that part appears; the skin makes the parts and shows or
 * hides them by state. A state change starts in `setDown` or `setEnabled`, and the tests let the
 * harness settle before they look at the result. BoxSkin has a content part, which can take over
 * the elements of its owner and give them back.
 */
#include "platform/display/Skin.h"
#include "platform/display/SkinnedComponent.h"
#include "platform/display/Style.h"
#include "platform/display/Surface.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

class Caption : public Component
{
    CLASS_NAME(Caption, Component, "quorvane.test.Caption")
public:
    Text text;

protected:
    // Ten units for a character make widths easy to foresee: "Apply" gives 50.
    void measure() override { setMeasured(double(text.length()) * 10, 20); }
};

// A control and its skin, written as intended.
class TestButton : public SkinnedComponent
{
    CLASS_NAME(TestButton, SkinnedComponent, "quorvane.test.TestButton")
public:
    void setLabel(const Text& label)
    {
        // The label is kept here since the part may be missing now and come later; `partAdded`
        // then hands it on.
        label_ = label;
        if (auto* display = part<Caption>(u"labelDisplay"))
            display->text = label_;
    }
    void setDown(bool down)
    {
        isDown_ = down;
        skinStateChanged();
    }

    // A log of the parts in the order they come and go, with + or - before the name.
    QString parts;

protected:
    Ref<Skin> makeSkin() const override;
    std::vector<Name> requiredParts() const override { return {u"labelDisplay"}; }
    Name skinState() const override { return look::stateOf(isEnabled(), isDown_, false); }
    void partAdded(Name name, DisplayObject& part) override
    {
        parts += (u"+" + name.text()).string();
        if (auto* display = dynamic_cast<Caption*>(&part))
            display->text = label_;
    }
    void partRemoved(Name name, DisplayObject&) override { parts += (u"-" + name.text()).string(); }

private:
    Text label_;
    bool isDown_ = false;
};

class TestButtonSkin : public Skin
{
    CLASS_NAME(TestButtonSkin, Skin, "quorvane.test.TestButtonSkin")
public:
    const Ref<Component> mark = make<Component>();

    void drop() { setPart(u"labelDisplay", {}); }
    void colour(double colour) { setTint(colour); }

protected:
    void createChildren() override
    {
        const auto label = make<Caption>();
        addElement(label);
        setPart(u"labelDisplay", label);
        keepColours(label);
        // This part is named but not added as an element, so a part need not be a child of the
        // skin.
        setPart(u"callout", outside_);
        addElement(mark);
        // The mark is a part only during the down states; outside them it is hidden and no longer
        // found by its name.
        showDuring(look::downStates, mark, u"mark");
        during(look::disabledStates, [this](bool isIn) { setOpacity(isIn ? 0.5 : 1); });
    }

private:
    Ref<Component> outside_ = make<Component>();
};

class BoxSkin : public Skin
{
    CLASS_NAME(BoxSkin, Skin, "quorvane.test.BoxSkin")
public:
    const Ref<Container> group = make<Container>();
    void open() { setPart(u"contentGroup", group); }
    void close() { setPart(u"contentGroup", {}); }

protected:
    void createChildren() override { addElement(group); }
};

Ref<Skin> TestButton::makeSkin() const
{
    return make<TestButtonSkin>();
}

}  // namespace

TEST(SkinTest, PartsComeAndGoWhileTheHostHoldsItsValues)
{
    Harness harness;
    const auto button = make<TestButton>();
    button->setLabel(u"Apply");
    harness.show(button);
    EXPECT_EQ(button->parts, u"+labelDisplay+callout");
    EXPECT_EQ(button->part<Caption>(u"labelDisplay")->text, u"Apply");
    EXPECT_EQ(button->width(), 50);

    auto* skin = dynamic_cast<TestButtonSkin*>(button->skin());
    skin->drop();
    button->setLabel(u"Cancel");
    EXPECT_FALSE(button->part(u"labelDisplay"));
    EXPECT_TRUE(harness.traces().empty());

    // With another skin, all parts of the old one are removed first.
    Skin::registerClass(BoxSkin::kClass);
    button->parts.clear();
    button->setStyle(u"skinClass", u"BoxSkin");
    harness.settle();
    // Only `callout` is left to remove, because `drop` has already taken `labelDisplay` away.
    EXPECT_EQ(button->parts, u"-callout");
    EXPECT_TRUE(isExactly<BoxSkin>(*button->skin()));
    // BoxSkin offers no `labelDisplay`, which `requiredParts` names, and that is traced once.
    // Dropping the part by hand earlier was not.
    ASSERT_EQ(harness.traces().size(), 1u);
    EXPECT_TRUE(harness.traces()[0].view().contains(u"labelDisplay"));
}

TEST(SkinTest, StatesChangeValuesAndChildren)
{
    Harness harness;
    const auto button = make<TestButton>();
    button->setLabel(u"Apply");
    harness.show(button);
    auto* skin = dynamic_cast<TestButtonSkin*>(button->skin());
    button->setDown(true);
    harness.settle();
    EXPECT_EQ(button->part(u"mark"), skin->mark.get());
    EXPECT_TRUE(skin->mark->isVisible());
    // The button is still down here, but disabled comes before down: the mark goes and the skin
    // turns half transparent.
    button->setEnabled(false);
    harness.settle();
    EXPECT_EQ(skin->opacity(), 0.5);
    EXPECT_FALSE(button->part(u"mark"));
    EXPECT_FALSE(skin->mark->isVisible());

    button->setEnabled(true);
    skin->colour(0xCC00CC);
    harness.settle();
    EXPECT_EQ(skin->opacity(), 1);
    // The tint reaches the mark as a filter; the label is spared by `keepColours`.
    EXPECT_EQ(skin->mark->filters().size(), 1u);
    EXPECT_TRUE(button->part(u"labelDisplay")->filters().empty());
}

TEST(SkinTest, WhatTheOwnerDrewStaysBelowTheSkin)
{
    Harness harness;
    const auto box = make<TestButton>();
    box->setWidth(40);
    box->setHeight(40);
    harness.show(box);
    box->surface().fill(0xFF0000);
    box->surface().rect(0, 0, 40, 40);
    box->surface().endFill();
    auto* skin = dynamic_cast<TestButtonSkin*>(box->skin());
    skin->mark->surface().fill(0x00FF00);
    skin->mark->surface().rect(10, 10, 20, 20);
    skin->mark->surface().endFill();
    for (int i = 0; i < 3; ++i) {
        // The rounds set down, up and down again, so the mark is visible when the picture is
        // taken.
        box->setDown(i % 2 == 0);
        box->requestLayout();
        harness.settle();
    }
    const QImage picture = harness.picture();
    EXPECT_EQ(picture.pixelColor(5, 5), QColor(255, 0, 0));
    EXPECT_EQ(picture.pixelColor(20, 20), QColor(0, 255, 0));
}

TEST(SkinTest, ElementsMoveIntoTheContentPartWithoutNoticing)
{
    Harness harness;
    Skin::registerClass(BoxSkin::kClass);
    const auto box = make<SkinnedComponent>();
    box->setStyle(u"skinClass", u"BoxSkin");
    box->setLayout(make<LinearLayout>(LinearLayout::Direction::vertical));
    const auto element = make<Component>();
    element->setCanFocus(true);
    box->addElement(element);
    harness.show(box);
    element->setFocus();
    int told = 0;
    for (const Name type : {on::added, on::removed, on::addedToStage, on::removedFromStage, on::focusOut})
        element->listen(type, Handler(element.get(), type, [&] { ++told; }));

    auto* skin = dynamic_cast<BoxSkin*>(box->skin());
    skin->open();
    EXPECT_EQ(element->parent(), skin->group.get());
    EXPECT_TRUE(isExactly<LinearLayout>(*skin->group->layout()));
    const auto second = make<Component>();
    box->addElement(second, 0);
    EXPECT_EQ(second->parent(), skin->group.get());
    // Positions count the elements and not the group around them: `second` went in at 0, so the
    // first element is now at 1.
    EXPECT_EQ(box->elementIndex(element.get()), 1);
    skin->close();
    EXPECT_EQ(element->parent(), box.get());
    EXPECT_EQ(box->elementCount(), 2);
    // Moving into the group and back changes the parent twice, yet none of the five events is
    // raised and the focus stays.
    EXPECT_EQ(told, 0);
    EXPECT_TRUE(element->hasFocus());
}
