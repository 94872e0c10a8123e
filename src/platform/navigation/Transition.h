#pragma once

#include "platform/display/Component.h"

class QImage;

namespace platform {

// How one screen takes the place of another.
struct Transition
{
    enum class Kind { none, slide, cover, uncover, zoomIn, zoomOut };
    // Where the screens move to.
    enum class Way { left, right, up, down };

    Kind kind = Kind::slide;
    Way way = Way::left;
};

// Moves the new screen, which lives and is filled meanwhile, and a picture of the old one. Lies over both and
// takes the presses.
class TransitionCover : public Component
{
    CLASS_NAME(TransitionCover, Component, "quorvane.TransitionCover")
public:
    // Milliseconds; tests may set 0.
    static double duration;

    TransitionCover() = default;
    // Stands beside what holds the new screen, with the same size.
    TransitionCover(Transition transition, const QImage& before, const Ref<Component>& after);

    void start(Callback<> ended);

private:
    void frame();
    void end();
    // From 0 to 1.
    void show(double part);

    Transition transition_;
    Ref<Shape> before_;
    Ref<Component> after_;
    double started_ = 0;
    Callback<> ended_;
};

}  // namespace platform
