#pragma once

#include "platform/display/SkinnedComponent.h"

namespace platform {

// The bar across the top of a screen: what leads back at the left, the title in the middle, actions at the
// right. The middle gets the room that the sides leave. The title is centred on the whole bar as long as the
// sides leave room for that.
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
    // Shows the title in the middle, on two smaller lines when it is long; none removes it.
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
