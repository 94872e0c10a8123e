#include "fl/gui/vs/object/input/ToggleGrid.h"

#include "fl/ZandleConstants.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/vs/util/Formats.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/control/button/ToggleButton.h"
#include "platform/display/Surface.h"

namespace fl {

using Z = ZandleConstants;

namespace {

// The gap between the left edge of a slot and its toggle.
constexpr double XGAP = 2;

// The place of a toggle within its slot.
Rect aligned(Dimension slot, platform::Size wish, int alignment)
{
    const double spareX = std::max(0.0, slot.width - wish.width);
    const double spareY = std::max(0.0, slot.height - wish.height);
    const double x = alignment & Z::H_CENTER ? spareX / 2 : alignment & Z::H_RIGHT ? spareX : 0;
    if (alignment & Z::V_TOP)
        return {x, 0, slot.width - x, slot.height - spareY};
    const double y = alignment & Z::V_BOTTOM ? spareY : 0;
    return {x, y, slot.width - x, slot.height - y};
}

}  // namespace

void ToggleGrid::resize(int count, const std::function<Ref<platform::ToggleButton>(std::size_t)>& makeToggle)
{
    while (std::ssize(cells_) > count) {
        removeChild(cells_.back().toggle.get());
        cells_.pop_back();
    }
    while (std::ssize(cells_) < count) {
        const Ref<platform::ToggleButton> toggle = makeToggle(cells_.size());
        cells_.emplace_back().toggle = toggle;
        addChild(cells_.back().toggle);
    }
}

void ToggleGrid::setLook(const Look& look)
{
    look_ = look;
    requestLayout();
}

Rect ToggleGrid::slotOf(int index) const
{
    const auto [width, height] = look_.slot;
    return {index % look_.columns * width, index / look_.columns * height, width, height};
}

int ToggleGrid::cellAt(platform::Point point) const
{
    for (int i = 0; i < std::ssize(cells_); ++i) {
        if (slotOf(i).contains(point))
            return i;
    }
    return -1;
}

void ToggleGrid::updateDisplayList(double, double)
{
    placeToggles();
    surface().clear();
    for (int i = 0; i < std::ssize(cells_); ++i)
        paintSlot(i);
}

// All toggles in a column are aligned with the leftmost of them.
void ToggleGrid::placeToggles()
{
    const int alignment = platform::toInt32(look_.alignment);
    const auto wished = [&](int index) {
        return aligned(look_.slot, cells_[std::size_t(index)].toggle->preferredSize(), alignment);
    };
    for (int column = 0; column < look_.columns; ++column) {
        double left = look_.slot.width;
        for (int i = column; i < std::ssize(cells_); i += look_.columns)
            left = std::min(left, wished(i).x);
        for (int i = column; i < std::ssize(cells_); i += look_.columns) {
            const Rect slot = slotOf(i);
            const Rect place = wished(i);
            platform::ToggleButton& toggle = *cells_[std::size_t(i)].toggle;
            toggle.move(slot.x + XGAP + left, slot.y + place.y);
            toggle.setActualSize(slot.width - left, place.height);
        }
    }
}

void ToggleGrid::paintSlot(int index)
{
    const Rect slot = slotOf(index);
    const VSCompositeFormat& format = *look_.format;
    if (!platform::sameNumber(format.getBackground(), look_.groupGround)) {
        const Insets& borders = look_.groupBorders;
        const double left = std::max<double>(slot.x, borders.left);
        const double top = std::max<double>(slot.y, borders.top);
        GUITool::drawBackground(surface(), left, top,
                                std::min(slot.x + slot.width, width() - borders.right) - left,
                                std::min(slot.y + slot.height, height() - borders.bottom) - top,
                                format.getBackground(), format.getAlpha() / 100);
    }
    if (cells_[std::size_t(index)].isSelected) {
        const double line = Z::MEDIUM_LINE;
        VSUtil::drawBorders(surface(), slot.x, slot.y, slot.width, slot.height,
                            Insets(line, line, line, line));
    } else if (format.getBorders()) {
        VSUtil::drawBorders(surface(), slot.x, slot.y, slot.width, slot.height, format.getBorders(),
                            format.getBorderColors());
    }
}

}  // namespace fl
