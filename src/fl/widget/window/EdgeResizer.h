#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/display/Geometry.h"

#include <functional>

namespace fl {

// The part of a window's border that the user holds; -1 for none.
struct ResizeZone
{
    static constexpr int NONE = -1;
    static constexpr int TL_RESIZE = 0;
    static constexpr int BL_RESIZE = 1;
    static constexpr int TR_RESIZE = 2;
    static constexpr int BR_RESIZE = 3;
    static constexpr int T_RESIZE = 4;
    static constexpr int B_RESIZE = 5;
    static constexpr int L_RESIZE = 6;
    static constexpr int R_RESIZE = 7;

    // The zone under the pointer.
    static int getCursorState(const platform::Component& component);
};

// Lets the user resize a window by its edges and corners, and shows a cursor there to a mouse.
class EdgeResizer : public Object
{
    CLASS_NAME(EdgeResizer, Object, "quorvane.fl.widget.EdgeResizer")
public:
    // What happens when an axis would get too small: it keeps its size, or takes the smallest size allowed.
    enum class AtLimit { stays, snaps };
    using Minimum = std::function<platform::Size()>;

    // The cursor shows only over the hover area, which may be the window itself.
    EdgeResizer(platform::Component& window, platform::Component& hoverArea, AtLimit atLimit,
                Minimum minimum);

    void setEnabled(bool enabled);

private:
    void pressed();
    void pulled(platform::PointerEvent& event);
    void released();
    void hovered();
    void left();
    void showCursor(int zone);

    Weak<platform::Component> window_;
    AtLimit atLimit_;
    Minimum minimum_;
    bool enabled_ = true;
    int zone_ = ResizeZone::NONE;
    // Where the finger holds the window, in the window's coordinates.
    platform::Point grip_;
    int cursorZone_ = ResizeZone::NONE;
    int cursor_ = 0;
};

}  // namespace fl
