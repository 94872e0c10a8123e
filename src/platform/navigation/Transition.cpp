#include "platform/navigation/Transition.h"

#include "platform/base/Clock.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

#include <cmath>

namespace platform {

namespace {

constexpr double kSmallPart = 0.85;  // of its size that a zooming screen begins or ends at

Ref<Shape> shapeOf(const QImage& picture)
{
    const Ref<Shape> shape = make<Shape>();
    shape->setActualSize(picture.width(), picture.height());
    if (!picture.isNull()) {
        shape->surface().fillBitmap(picture);
        shape->surface().rect(0, 0, picture.width(), picture.height());
    }
    return shape;
}

void zoom(DisplayObject& screen, double scale, double opacity)
{
    screen.setScale(scale);
    screen.move(std::round(screen.width() * (1 - scale) / 2), std::round(screen.height() * (1 - scale) / 2));
    screen.setOpacity(opacity);
}

}  // namespace

double TransitionCover::duration = 150;

TransitionCover::TransitionCover(Transition transition, const QImage& before, const Ref<Component>& after)
    : transition_(transition), before_(shapeOf(before)), after_(after)
{
    setHitWhole(true);
    setActualSize(after->width(), after->height());
}

void TransitionCover::start(Callback<> ended)
{
    ended_ = std::move(ended);
    started_ = Clock::now();
    const bool isOldInFront =
        transition_.kind == Transition::Kind::uncover || transition_.kind == Transition::Kind::zoomIn;
    parent()->addChild(before_, parent()->childIndex(after_.get()) + isOldInFront);
    parent()->setClips(true);
    show(0);
    stage()->listen(on::frame, Handler(this, &TransitionCover::frame));
}

void TransitionCover::frame()
{
    const double part = (Clock::now() - started_) / duration;
    if (part < 1)
        return show(1 - std::pow(1 - part, 3));
    Stage::current()->unlisten(on::frame, Handler(this, &TransitionCover::frame));
    end();
}

void TransitionCover::end()
{
    zoom(*after_, 1, 1);
    parent()->removeChild(before_.get());
    parent()->setClips(false);
    std::exchange(ended_, {})();
}

void TransitionCover::show(double part)
{
    using Kind = Transition::Kind;
    using Way = Transition::Way;
    if (transition_.kind == Kind::zoomOut)
        return zoom(*after_, kSmallPart + (1 - kSmallPart) * part, part);
    if (transition_.kind == Kind::zoomIn)
        return zoom(*before_, 1 - (1 - kSmallPart) * part, 1 - part);

    const bool isAcross = transition_.way == Way::left || transition_.way == Way::right;
    const double sign = transition_.way == Way::left || transition_.way == Way::up ? -1 : 1;
    const double length = isAcross ? width() : height();
    const auto place = [&](DisplayObject& screen, double way) {
        const double at = std::round(sign * way * length);
        screen.move(isAcross ? at : 0, isAcross ? 0 : at);
    };
    if (transition_.kind != Kind::cover)
        place(*before_, part);
    if (transition_.kind != Kind::uncover)
        place(*after_, part - 1);
}

}  // namespace platform
