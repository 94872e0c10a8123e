#pragma once

#include "platform/control/window/PopUpContainer.h"

namespace platform {

// A pop-up that points at its owner. It stays on the stage and is placed again whenever its size, its scale
// or the stage changes.
class Callout : public PopUpContainer
{
    CLASS_NAME(Callout, PopUpContainer, "quorvane.Callout")
public:
    // Where the callout lies on one axis, as seen from its owner. `automatic` is below or right of the owner
    // when it fits there, else the side with more room.
    enum class Position { before, start, middle, end, after, automatic };
    // The direction in which its arrow points.
    enum class Arrow { none, up, down, left, right };

    void setPositions(Position horizontal, Position vertical);

    Arrow arrow() const { return arrow_; }
    // How far along its edge the arrow stands, from the callout's top left corner.
    double arrowPlace() const { return arrowPlace_; }
    // The least distance between the arrow and a corner.
    double arrowMargin() const;

    void open(DisplayObject* owner, PopUps::Mode mode = PopUps::Mode::plain) override;
    void close(bool commit = false, const Value& data = {}) override;
    using PopUpContainer::setScale;
    void setScale(double x, double y) override;

protected:
    // Both give their answers for the owner and the callout in stage pixels.
    virtual Point placeFor(const Rect& owner, Size size) const;
    virtual Arrow arrowFor(const Rect& owner, const Rect& self) const;
    Ref<Skin> makeSkin() const override;
    void updateDisplayList(double width, double height) override;

private:
    void placeAgain();
    Size arrowSize() const;

    Position horizontal_ = Position::middle;
    Position vertical_ = Position::automatic;
    Arrow arrow_ = Arrow::none;
    double arrowPlace_ = 0;
};

}  // namespace platform
