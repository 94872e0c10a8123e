#pragma once

#include "platform/display/Component.h"

class QImage;

namespace platform {

// How one screen takes the place of another.
struct Transition
{
    enum class Kind { none, slide, cover, uncover, zoomIn, zoomOut };
    // The direction in which the screens move.
    enum class Way { left, right, up, down };

    Kind kind = Kind::slide;
    Way way = Way::left;
};

// Moves the new screen, which is alive and being filled meanwhile, and a picture of the old one. It lies over
// both and takes all presses.
class TransitionCover : public Component
{
    CLASS_NAME(TransitionCover, Component, "quorvane.TransitionCover")
public:
    // In milliseconds; tests may set 0.
    static double duration;

    TransitionCover() = default;
    // The cover must be placed beside the component that holds the new screen, with the same size.
    TransitionCover(Transition transition, const QImage& before, const Ref<Component>& after);

    void start(Callback<> ended);

private:
    void frame();
    void end();
    // Shows a moment of the transition, from 0 to 1.
    void show(double part);

    Transition transition_;
    Ref<Shape> before_;
    Ref<Component> after_;
    double started_ = 0;
    Callback<> ended_;
};

}  // namespace platform
