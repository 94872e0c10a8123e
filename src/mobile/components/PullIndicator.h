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
    // Fades in, its arrow down.
    void appear(const Text& text);
    // Turns the arrow, up or down again.
    void turn(bool up, const Text& text);
    // Stays above the first row, for a list at that position.
    void follow(double position);

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    void play(platform::Component& fading, double rotation);
    void frame();

    // An object turns about its own origin: the arrow stands around that of this one.
    Ref<platform::Component> pivot_;
    Ref<platform::Icon> arrow_;
    Ref<platform::Label> label_;
    Weak<platform::Component> fading_;
    double started_ = 0;
    double from_ = 0;
    double to_ = 0;
};

}  // namespace mobile
