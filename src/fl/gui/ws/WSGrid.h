#pragma once

#include "fl/gui/grid/SGrid.h"

namespace fl {

class DependencyConnector;
class WSPane;

// The canvas of a worksheet. It draws the connectors between the boxes, and turns what is done on its empty
// cells into requests: keys that move boxes, columns that are dropped, the region of a new table.
class WSGrid : public SGrid
{
    CLASS_NAME(WSGrid, SGrid, "quorvane.fl.gui.ws.WSGrid")
public:
    // How far beside the pointer the cell is looked for in which something begins, and the one in which it
    // ends.
    static constexpr platform::Point kStartShift{5, 5};
    static constexpr platform::Point kEndShift{-10, -5};

    explicit WSGrid(WSPane* pane = nullptr, bool gridEnabled = true);

    std::optional<Position> cellAt(platform::Point onStage, platform::Point shift) const;
    void repaint() override;
    void fireResizeEvent(const Text& type, const Ref<ValueList>& indexes, double size) override;
    void clear() override;

protected:
    void createChildren() override;
    void resetSelectedObjects(const platform::Rect& band) override;

private:
    WSPane* sheet() const;
    bool isPlacingTable() const;
    void pressed(platform::PointerEvent& event);
    void moved(platform::PointerEvent& event);
    void released(platform::PointerEvent& event);
    void hovered(Event& event);
    void keyHeard(platform::KeyEvent& event);
    void dragHeard(platform::PointerEvent& event);
    void pickConnector(platform::PointerEvent& event);
    void paintRegion(const std::optional<Position>& end);
    void fillMenu();

    Weak<DependencyConnector> current_;
    // Where the region of a new table began.
    std::optional<Position> regionStart_;
    const Ref<platform::Shape> region_ = make<platform::Shape>();
    const Ref<platform::Shape> connectors_ = make<platform::Shape>();
    int cursor_ = 0;
};

}  // namespace fl
