#pragma once

#include "fl/Platform.h"

namespace platform {
class Component;
class Picture;
class PointerEvent;
class ScrollBar;
}  // namespace platform

namespace fl {

class SwipeScroll;

// Scrolls the body of a list by whole rows. Its bar shows while the pointer is over the list; else a small
// mark says that there is more.
class SelectionScroll : public Object
{
    CLASS_NAME(SelectionScroll, Object, "quorvane.fl.gui.vs.object.SelectionScroll")

public:
    // `scrolled` is called for what the user does.
    SelectionScroll(platform::Component& body, Callback<> scrolled);

    // The first row in sight.
    int row() const;
    // Scrolls as far as there are rows.
    void setRow(int row);
    // Adapts to the size that the body has now. Bar and mark grow by the scale.
    void reset(int rows, int rowsInSight, double rowHeight, double scale);

    void setPointerOver(bool isOver);
    // With `isInTheWay` the bar gives way to the handle of a cell beneath it.
    void pointerMoved(bool isInTheWay);
    void wheel(platform::PointerEvent& event);

private:
    void makeBar();
    void showParts();

    Weak<platform::Component> body_;
    Callback<> scrolled_;
    Ref<SwipeScroll> swipe_;
    Ref<platform::ScrollBar> bar_;
    Ref<platform::Picture> trigger_;
    bool isPointerOver_ = false;
};

}  // namespace fl
