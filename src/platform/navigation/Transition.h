#pragma once

#include "platform/display/Component.h"

class QImage;

namespace platform {

// How one screen takes the place of another. Only pictures move.
struct Transition
{
    enum class Kind { none, slide, cover, uncover, zoomIn, zoomOut };
    // Where the pictures move to.
    enum class Way { left, right, up, down };

    Kind kind = Kind::slide;
    Way way = Way::left;
};

// Lies over the new screen while the pictures move, and takes its presses.
class TransitionCover : public Component
{
    CLASS_NAME(TransitionCover, Component, "quorvane.TransitionCover")
public:
    // Milliseconds; tests may set 0.
    static double duration;

    TransitionCover() = default;
    TransitionCover(Transition transition, const QImage& before, const QImage& after);

    void start(Callback<> ended);

private:
    void frame();
    // From 0 to 1.
    void show(double part);

    Transition transition_;
    Ref<Shape> before_;
    Ref<Shape> after_;
    double started_ = 0;
    Callback<> ended_;
};

}  // namespace platform
