#pragma once

#include "platform/control/window/Callout.h"

namespace platform {

// A callout without an arrow, at least as wide as its owner. Its rows are made for fingers, so they keep
// their size even where the owner is zoomed.
class DropDown : public Callout
{
    CLASS_NAME(DropDown, Callout, "quorvane.DropDown")
public:
    DropDown() { setPositions(Position::start, Position::automatic); }

    // Whether BACK and a press outside it and its owner close it.
    void setClosesItself(bool closes) { closesItself_ = closes; }

    void open(DisplayObject* owner, PopUps::Mode mode = PopUps::Mode::plain) override;
    void close(bool commit = false, const Value& data = {}) override;

protected:
    Size scaleFor(const DisplayObject&) const override { return {1, 1}; }
    Arrow arrowFor(const Rect& owner, const Rect& self) const override { return Arrow::none; }

private:
    void stagePressed(PointerEvent& event);

    bool closesItself_ = false;
};

}  // namespace platform
