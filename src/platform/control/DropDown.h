#pragma once

#include "platform/control/Callout.h"

namespace platform {

// A callout without an arrow, at least as wide as what it hangs on. Its rows are made for fingers, so they
// keep their size however its owner is zoomed.
class DropDown : public Callout
{
    CLASS_NAME(DropDown, Callout, "quorvane.DropDown")
public:
    DropDown() { setPositions(Position::start, Position::automatic); }

    void open(DisplayObject* owner, PopUps::Mode mode = PopUps::Mode::plain) override;

protected:
    Size scaleFor(const DisplayObject&) const override { return {1, 1}; }
    Arrow arrowFor(const Rect& owner, const Rect& self) const override { return Arrow::none; }
};

}  // namespace platform
