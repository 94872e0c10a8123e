#pragma once

#include "fl/widget/base/DisplayNames.h"

namespace fl {

class SwipeScroll;

// Scrolls a list by whole rows. The scroll bar is visible while the pointer is over the list. Otherwise, a
// small mark shows that there is more.
class SelectionScroll : public Object
{
    CLASS_NAME(SelectionScroll, Object, "quorvane.fl.gui.vs.object.SelectionScroll")

public:
    // `scrolled` is called when the user has scrolled.
    SelectionScroll(platform::Component& body, Callback<> scrolled);

    // The first visible row.
    int row() const;
    // Scrolls to a row, as far as there are enough rows.
    void setRow(int row);
    // Adapts to the present size of the list. The scale applies to the bar and the mark. On a touch screen,
    // the rows below the bar take its taps.
    void reset(int rows, int rowsInSight, double rowHeight, double scale, bool isOnTouchScreen);

    void setPointerOver(bool isOver);
    // With `isInTheWay`, the bar is hidden, since it covers the handle of a cell.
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
