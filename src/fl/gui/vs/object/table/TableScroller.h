#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/control/pane/ScrollBar.h"

namespace fl {

class SwipeScroll;

// The scroll position of a table, and everything that changes it: two scroll bars, a finger and the wheel.
// The bars are visible while the pointer is over the table. Otherwise, marks in the corner show that there is
// more.
class TableScroller : public Object
{
    CLASS_NAME(TableScroller, Object, "quorvane.fl.gui.vs.object.TableScroller")
public:
    // A direction. Its unit is rows, columns or pixels.
    class Axis
    {
    public:
        int value() const;
        int maximum() const;
        int pageSize() const;
        bool isScrollable() const { return isScrollable_; }
        bool isAtEnd() const { return value() >= maximum(); }
        // These don't cause an event. A new range doesn't change the value, which may belong to rows that
        // aren't counted yet.
        void setValue(int value) { bar_->setValue(value); }
        void moveTo(int value) { setValue(std::clamp(value, 0, maximum())); }
        void setRange(double maximum, double pageSize);
        // For a table that can be scrolled, but has no room for a bar.
        void hideBar() { isScrollable_ = false; }
        void setTip(const Text& tip) { bar_->setToolTip(tip); }

    private:
        friend class TableScroller;

        bool isUnderPointer() const;

        Ref<platform::ScrollBar> bar_;
        Ref<platform::Icon> mark_;
        bool isScrollable_ = false;
    };

    TableScroller(platform::Component& table, Callback<const Axis&> scrolled);

    Axis vertical;
    Axis horizontal;

    // How many pixels a finger has to move for one step.
    void setSwipeSteps(double across, double down);
    void setSwipeEnabled(bool enabled);
    // The bars are placed to the right of the scrolling part and below it, the marks at its corner. On a
    // touch screen, the bars stay inside the card around the table.
    void place(const platform::Rect& body, double markScale, bool isOnTouchScreen);
    // Shows or hides the bars, depending on the pointer.
    void showBars();
    // Whether the present touch has scrolled the table, or is on a scroll bar.
    bool isScrolling() const;
    // Whether a finger there can pull the thumb of the vertical bar, which lies beside the table.
    bool isOnThumb(platform::Point onStage) const;
    // Called while a column is dragged across the scroll bar.
    void hideVerticalBar() { vertical.bar_->setVisible(false); }

private:
    void makeBar(Axis& axis, platform::ScrollBar::Direction direction);
    void changed(Event& event);
    void moved(platform::PointerEvent& event);
    void left(platform::PointerEvent& event);
    void wheelTurned(platform::PointerEvent& event);

    Weak<platform::Component> table_;
    Callback<const Axis&> scrolled_;
    Ref<SwipeScroll> swipe_;
    // Set when the user has scrolled, until the next touch.
    bool isActive_ = false;
};

// How many of the last rows fit into `room` lines. The result is at least 1. `linesOf` gives the height of a
// row.
template <class Lines>
int rowsFittingAtEnd(int first, int count, int room, Lines linesOf)
{
    int rows = 0;
    for (std::int64_t used = 0; rows < room && count - rows > first; ++rows) {
        if ((used += linesOf(count - rows - 1)) > room)
            break;
    }
    return std::max(rows, 1);
}

}  // namespace fl
