#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/control/pane/ScrollBar.h"

namespace fl {

// The scroll bar of a chart or a legend. It is only visible while the pointer is over what it scrolls.
// Otherwise a small trigger shows that there is more. Events on the bar aren't passed on.
class HiddenScrollBar : public platform::ScrollBar
{
    CLASS_NAME(HiddenScrollBar, platform::ScrollBar, "quorvane.fl.gui.vs.object.HiddenScrollBar")
public:
    // The width and height of the trigger.
    static constexpr double kTrigger = 9;

    explicit HiddenScrollBar(Direction direction = Direction::vertical);

    // Whether the pointer is over what the bar scrolls. It is set by the owner, which must be on the stage as
    // long as the bar.
    std::function<bool()> isWanted;

    // Adds the bar and its trigger.
    void addTo(platform::Component& owner);
    void place(const platform::Rect& box, const platform::Rect& trigger);
    // Changing the maximum scrolls back to the start. With a maximum of 0, there is nothing to scroll.
    void setRange(double maximum, double page);
    bool isNeeded() const { return maximum() > 0; }

    void followPointer();
    void show(double opacity);
    void hide();
    // False while the bar is hidden.
    bool wheel(double lines);

protected:
    void constructed() override;

private:
    void pressed();

    const Ref<platform::Picture> trigger_;
};

}  // namespace fl
