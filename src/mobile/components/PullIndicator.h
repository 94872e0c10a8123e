#pragma once

#include "mobile/Platform.h"
#include "platform/display/Container.h"

namespace platform {
class Icon;
class Label;
}  // namespace platform

namespace mobile {

// Shows above a list that is pulled down, and says what letting it go will do.
class PullIndicator : public platform::Container
{
    CLASS_NAME(PullIndicator, platform::Container, "quorvane.mobile.components.PullIndicator")
public:
    PullIndicator();

    void setText(const Text& text);
    // Fades in with its arrow pointing down.
    void appear(const Text& text);
    // Turns the arrow up or down.
    void turn(bool up, const Text& text);
    // Keeps above the first row of a list that is scrolled to this position.
    void follow(double position);

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    void play(platform::Component& fading, double rotation);
    void frame();

    // An object turns about its own origin, so the arrow is centred on the origin of this one.
    Ref<platform::Component> pivot_;
    Ref<platform::Icon> arrow_;
    Ref<platform::Label> label_;
    Weak<platform::Component> fading_;
    double started_ = 0;
    double from_ = 0;
    double to_ = 0;
};

}  // namespace mobile
