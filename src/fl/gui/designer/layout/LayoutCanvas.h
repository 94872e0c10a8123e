#pragma once

#include "fl/widget/base/UIComponent2.h"

#include <optional>

namespace fl {

class LayoutObject;

// What the objects of a layout stand on. It draws the frames in front of them, and selects by a rubber band.
class LayoutCanvas : public UIComponent2
{
    CLASS_NAME(LayoutCanvas, UIComponent2, "quorvane.fl.gui.vs.layout.LayoutCanvas")
public:
    static constexpr double kWidth = 3580;
    static constexpr double kHeight = 5436;

    LayoutCanvas();

    const std::vector<Ref<LayoutObject>>& objects() const { return objects_; }
    void add(const Ref<LayoutObject>& object);
    void remove(const Ref<LayoutObject>& object);
    void clear();
    void showFrames(const std::vector<platform::Rect>& frames);

    // A drag on it is never a scroll.
    bool ownsSwipe(bool) const override { return true; }

protected:
    bool layoutDependsOn(const platform::DisplayObject&) const override { return false; }

private:
    void pressed(platform::PointerEvent& event);
    void moved(platform::PointerEvent& event);
    void released(platform::PointerEvent& event);
    void removeBand();

    std::vector<Ref<LayoutObject>> objects_;
    const Ref<platform::Shape> frames_;
    const Ref<platform::Shape> bandShape_;
    std::optional<platform::Point> bandStart_;
    platform::Rect band_;
};

}  // namespace fl
