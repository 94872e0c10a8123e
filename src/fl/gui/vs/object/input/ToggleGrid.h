#pragma once

#include "fl/util/Geometry.h"
#include "platform/display/Component.h"

namespace platform {
class ToggleButton;
}

namespace fl {

class VSCompositeFormat;

// The check boxes or radio buttons of a group, row by row in slots of one size, with the background and the
// borders of each slot.
class ToggleGrid : public platform::Component
{
    CLASS_NAME(ToggleGrid, platform::Component, "quorvane.fl.gui.vs.object.ToggleGrid")
public:
    struct Cell
    {
        Ref<platform::ToggleButton> toggle;
        Text label;
        Text value;
        // For formatting, in a designer.
        bool isSelected = false;
    };

    struct Look
    {
        int columns = 1;
        Dimension slot;
        // Where the toggles stand in their slots: bits of `ZandleConstants`.
        double alignment = kNaN;
        Ref<VSCompositeFormat> format;
        // The same background as the group's is not painted twice, and none over the group's borders.
        double groupGround = kNaN;
        Insets groupBorders;
    };

    ToggleGrid() { setClips(true); }

    std::vector<Cell>& cells() { return cells_; }
    const std::vector<Cell>& cells() const { return cells_; }
    // Keeps the toggles that it has, so that one under a finger outlives a refresh.
    void resize(int count, const std::function<Ref<platform::ToggleButton>(std::size_t)>& makeToggle);
    const Look& look() const { return look_; }
    void setLook(const Look& look);
    // -1 beside all slots.
    int cellAt(platform::Point point) const;

protected:
    void updateDisplayList(double width, double height) override;

private:
    platform::Rect slotOf(int index) const;
    void placeToggles();
    void paintSlot(int index);

    std::vector<Cell> cells_;
    Look look_;
};

}  // namespace fl
