#pragma once

#include "platform/display/SkinnedComponent.h"

namespace platform {

// The bar across the top of a screen: what leads away at the left, the title in the middle, what can be done
// at the right. The middle takes the room that the sides leave, and its title stands in the middle of the
// whole bar as long as they let it.
class ActionBar : public SkinnedComponent
{
    CLASS_NAME(ActionBar, SkinnedComponent, "quorvane.ActionBar")
public:
    ActionBar();
    ~ActionBar() override;

    Container& left() { return *left_; }
    Container& middle() { return *middle_; }
    Container& right() { return *right_; }

    Text title() const;
    // In the middle, on two smaller lines when it is long; none takes it away.
    void setTitle(const Text& title);

protected:
    Ref<Skin> makeSkin() const override;
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    class Title;

    Ref<Container> left_;
    Ref<Container> middle_;
    Ref<Container> right_;
    Ref<Title> title_;
};

}  // namespace platform
