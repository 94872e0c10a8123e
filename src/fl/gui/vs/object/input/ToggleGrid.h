#pragma once

#include "fl/util/Geometry.h"
#include "fl/widget/base/DisplayNames.h"
#include "platform/display/Component.h"

namespace fl {

class VSCompositeFormat;

// The check boxes or radio buttons of a group. They are arranged in rows of equal slots, which have their own
// background and borders.
class ToggleGrid : public platform::Component
{
    CLASS_NAME(ToggleGrid, platform::Component, "quorvane.fl.gui.vs.object.ToggleGrid")
public:
    struct Cell
    {
        Ref<platform::ToggleButton> toggle;
        Text label;
        Text value;
        // Whether an author has selected the cell to format it.
        bool isSelected = false;
    };

    struct Look
    {
        int columns = 1;
        Dimension slot;
        // The alignment of the toggles in their slots, as bits of `ZandleConstants`.
        double alignment = kNaN;
        Ref<VSCompositeFormat> format;
        // A background equal to that of the group isn't painted again, and no background covers the group's
        // borders.
        double groupGround = kNaN;
        Insets groupBorders;
    };

    ToggleGrid() { setClips(true); }

    std::vector<Cell>& cells() { return cells_; }
    const std::vector<Cell>& cells() const { return cells_; }
    // Keeps existing toggles, so that one under a finger isn't replaced by a refresh.
    void resize(int count, const std::function<Ref<platform::ToggleButton>(std::size_t)>& makeToggle);
    const Look& look() const { return look_; }
    void setLook(const Look& look);
    // The index of the slot at a point; -1 for none.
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
