/*
 * Places a pop-up beside its owner in stage pixels and works out where its arrow stands. Opening,
 * scaling, layout passes and stage resizes all lead to `placeAgain`, which maps the owner to the
 * stage, picks a place, moves there and derives the arrow from the result. The skin then reads the
 * arrow's direction and place when it draws.
 */
#include "platform/control/window/Callout.h"

#include "platform/control/window/CalloutSkin.h"
#include "platform/display/Stage.h"

#include <cmath>

namespace platform {

namespace {

// The position along one axis. It takes the owner's start and length, the callout's length, and the stage's.
double placeAlong(Callout::Position position, double start, double length, double own, double stage)
{
    using Position = Callout::Position;
    // On a stage of 480, an owner from 300 to 340 leaves 140 after it and 300 before it. A callout
    // of 200 doesn't fit after, so it goes before, at 100.
    if (position == Position::automatic) {
        const double after = stage - start - length;
        position = own <= after || after >= start ? Position::after : Position::before;
    }
    switch (position) {
        case Position::before:
            return start - own;
        case Position::start:
            return start;
        case Position::middle:
            return start + (length - own) / 2;
        case Position::end:
            return start + length - own;
        default:
            return start + length;
    }
}

}  // namespace

void Callout::setPositions(Position horizontal, Position vertical)
{
    if (horizontal_ == horizontal && vertical_ == vertical)
        return;
    horizontal_ = horizontal;
    vertical_ = vertical;
    requestLayout();
}

void Callout::open(DisplayObject* owner, PopUps::Mode mode)
{
    if (isOpen())
        return;
    PopUpContainer::open(owner, mode);
    // The owner only has its new place when the layout pass runs.
    Stage::current()->listen(on::resize, Handler(this, &Callout::requestLayout));
    placeAgain();
}

void Callout::close(bool commit, const Value& data)
{
    // Done first, while the callout still has its stage.
    if (Stage* stage = this->stage())
        stage->unlisten(on::resize, Handler(this, &Callout::requestLayout));
    PopUpContainer::close(commit, data);
}

void Callout::setScale(double x, double y)
{
    PopUpContainer::setScale(x, y);
    placeAgain();
}

Ref<Skin> Callout::makeSkin() const
{
    return make<CalloutSkin>();
}

void Callout::updateDisplayList(double width, double height)
{
    PopUpContainer::updateDisplayList(width, height);
    placeAgain();
}

void Callout::placeAgain()
{
    const DisplayObject* owner = opener();
    if (!isOpen() || !owner || !owner->isOnStage())
        return;
    const Rect around = mapped(owner->toStage(), {0, 0, owner->width(), owner->height()});
    // The size is scaled because the place is worked out in stage pixels.
    const Size size{width() * scaleX(), height() * scaleY()};
    const Point at = placeFor(around, size);
    move(at.x, at.y);

    const Rect self{at.x, at.y, size.width, size.height};
    arrow_ = arrowFor(around, self);
    const bool isAcross = arrow_ == Arrow::up || arrow_ == Arrow::down;
    // The skin draws in unscaled pixels, hence the division: an owner's middle 50 stage pixels
    // from the callout's edge is 100 at a scale of 0.5.
    arrowPlace_ = isAcross ? (around.x + around.width / 2 - self.x) / scaleX()
                           : (around.y + around.height / 2 - self.y) / scaleY();
    // The arrow can change while the size doesn't, so the skin is told to draw again.
    if (Skin* skin = this->skin())
        skin->requestLayout();
}

Point Callout::placeFor(const Rect& owner, Size size) const
{
    const Stage* stage = Stage::current();
    const auto kept = [](double place, double own, double room, double beyond) {
        // The lower bound wins: a callout larger than the stage starts at its top or left edge.
        // `beyond` widens the range at both ends.
        return std::round(std::max(-beyond, std::min(place, room - own + beyond)));
    };
    double x = placeAlong(horizontal_, owner.x, owner.width, size.width, stage->width());
    double y = placeAlong(vertical_, owner.y, owner.height, size.height, stage->height());
    x = kept(x, size.width, stage->width(), 0);
    y = kept(y, size.height, stage->height(), 0);

    // The arrow can't stand at a corner, so the callout must reach past the middle of its owner. To do so it
    // may touch the edge of the stage.
    const double corner = arrowMargin() * scaleX();
    // The skin leaves a margin of the arrow's length around its paper. The callout may pass the
    // stage's edge by that much before the paper does.
    const double around = arrowSize().height * scaleX();
    const auto reaching = [&](double place, double own, double middle, double room) {
        // With a corner of 30 and an owner's middle at 20, a callout at 0 moves to -10, so the
        // arrow stands 30 from its edge. This is still cut to -12 if the margin is 12.
        return kept(std::max(middle - own + corner, std::min(place, middle - corner)), own, room, around);
    };
    // The shift runs along the edge that faces the owner. A callout that overlaps its owner isn't
    // shifted.
    if (y >= owner.bottom() || y + size.height <= owner.y)
        x = reaching(x, size.width, owner.x + owner.width / 2, stage->width());
    else if (x >= owner.right() || x + size.width <= owner.x)
        y = reaching(y, size.height, owner.y + owner.height / 2, stage->height());
    return {x, y};
}

Size Callout::arrowSize() const
{
    const auto* skin = dynamic_cast<const CalloutSkin*>(this->skin());
    return skin ? skin->arrowSize() : Size();
}

double Callout::arrowMargin() const
{
    // An arrow 10 long and 20 wide with a corner radius of 6 gives 26: the empty margin, the
    // corner, and half the arrow's foot.
    return arrowSize().height + styleNumber(u"cornerRadius", 0) + arrowSize().width / 2;
}

Callout::Arrow Callout::arrowFor(const Rect& owner, const Rect& self) const
{
    // One pixel of tolerance covers the rounding in `placeFor`: an owner that ends at 100.4 may
    // have its callout at 100. Up and down are tried first, so they win for a callout that lies
    // diagonally.
    if (self.y >= owner.bottom() - 1)
        return Arrow::up;
    if (self.bottom() <= owner.y + 1)
        return Arrow::down;
    if (self.x >= owner.right() - 1)
        return Arrow::left;
    return self.right() <= owner.x + 1 ? Arrow::right : Arrow::none;
}

}  // namespace platform
