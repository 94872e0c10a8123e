#pragma once

#include "fl/Platform.h"
#include "platform/control/pane/ScrollBar.h"

namespace platform {
class Icon;
}

namespace fl {

class SwipeScroll;

// How far a table is scrolled, and all that moves it: two bars beside it, a finger and the wheel. The bars
// show while the pointer is on the table; else a mark in its corner says that there is more.
class TableScroller : public Object
{
    CLASS_NAME(TableScroller, Object, "quorvane.fl.gui.vs.object.TableScroller")
public:
    // One direction, in rows, columns or pixels.
    class Axis
    {
    public:
        int value() const;
        int maximum() const;
        int pageSize() const;
        bool isScrollable() const { return isScrollable_; }
        bool isAtEnd() const { return value() >= maximum(); }
        // These tell nobody. A new range leaves the value alone, which may lie in rows not counted yet.
        void setValue(int value) { bar_->setValue(value); }
        void moveTo(int value) { setValue(std::clamp(value, 0, maximum())); }
        void setRange(double maximum, double pageSize);
        // There is a range, but no room for a bar.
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

    // Pixels that a finger goes for one step.
    void setSwipeSteps(double across, double down);
    void setSwipeEnabled(bool enabled);
    // The bars run beside and below the part of the table that scrolls; the marks stand in its far corner.
    // On a touch screen, where a swipe scrolls, they keep within the card around the table.
    void place(const platform::Rect& body, double markScale, bool isOnTouchScreen);
    // Shows the bars as the place of the pointer demands.
    void showBars();
    // Whether the present touch has scrolled, or lies on a bar.
    bool isScrolling() const;
    // Called while a column is pulled over the bar.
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
    // True from a change by the user until the next touch.
    bool isActive_ = false;
};

// How many of a table's last rows fit into `room` lines, at least one. `linesOf` gives a row's height.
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
