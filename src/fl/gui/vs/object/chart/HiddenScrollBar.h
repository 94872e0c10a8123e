#pragma once

#include "fl/Platform.h"
#include "platform/control/pane/ScrollBar.h"

namespace platform {
class Picture;
}

namespace fl {

// A bar of a chart or a legend. It shows only while the pointer is over what it scrolls; else a small
// trigger tells that there is more. What happens on it goes no further.
class HiddenScrollBar : public platform::ScrollBar
{
    CLASS_NAME(HiddenScrollBar, platform::ScrollBar, "quorvane.fl.gui.vs.object.HiddenScrollBar")
public:
    // The side of the trigger.
    static constexpr double kTrigger = 9;

    explicit HiddenScrollBar(Direction direction = Direction::vertical);
    ~HiddenScrollBar() override;

    // Whether the pointer is over what it scrolls. Its owner sets it, and outlives it on the stage.
    std::function<bool()> isWanted;

    // Adds the bar and its trigger.
    void addTo(platform::Component& owner);
    void place(const platform::Rect& box, const platform::Rect& trigger);
    // Another maximum starts at the top again; without one there is nothing to scroll.
    void setRange(double maximum, double page);
    bool isNeeded() const { return maximum() > 0; }

    void followPointer();
    void show(double opacity);
    void hide();
    // False while it is hidden.
    bool wheel(double lines);

protected:
    void constructed() override;

private:
    void pressed();

    const Ref<platform::Picture> trigger_;
};

}  // namespace fl
