#pragma once

#include "fl/util/Geometry.h"
#include "fl/widget/base/UIComponent2.h"

#include <vector>

namespace fl {

class AnalyzerAction;
class GridContext;

// Anything that is placed on the grid of a sheet, as panes, grids and resize boxes see it.
class GridObject : public UIComponent2
{
    CLASS_NAME(GridObject, UIComponent2, "quorvane.fl.gui.GridObject")

public:
    // What a pane may permit: to change objects, to move them, to work with them.
    static constexpr int EDIT = 1;
    static constexpr int LAYOUT = 2;
    static constexpr int VIEW = 4;

    virtual Text getName() const { return u""; }
    // None off a sheet.
    virtual GridContext* getGridContext() const { return nullptr; }

    // Place and size in cells. An object without a size covers none.
    virtual Position getGridPosition() const { return {}; }
    virtual void setGridPosition(const Position&) {}
    virtual Dimension getGridSize() const { return {}; }
    virtual void setGridSize(const Dimension&) {}
    virtual bool intersects(const GridObject&) const { return false; }

    // The size in pixels.
    virtual Dimension getDisplaySize() const { return {}; }
    // The lines that other objects are aligned with.
    virtual std::vector<double> getXBoundaries() const { return {}; }
    virtual std::vector<double> getYBoundaries() const { return {}; }

    // Called when rows or columns have other sizes.
    virtual void refresh() {}
    // Called when the sheet was scrolled sideways, or has another size.
    virtual void layoutActions() {}
    // Lets go of everything; the object is of no use afterwards.
    virtual void clear() {}

    virtual bool isSelected() const { return false; }
    // True when that changed anything. With `part`, what is selected inside the object stays so.
    virtual bool setSelected(bool selected, bool part = false, bool withContainer = true) { return false; }
    // Whether the next key goes into one of its cells, though a field may not have the focus yet.
    virtual bool awaitsKeys() const { return false; }
    virtual Ref<AnalyzerAction> createPropertyAction() = 0;

    // Whether the next paste takes the object, as a copy or because it was cut.
    virtual bool copySource() const { return false; }
    virtual void setCopySource(bool) {}
    virtual bool cutSource() const { return false; }
    virtual void setCutSource(bool) {}
    virtual void refreshSource() {}

    // Moves along with another selected object.
    virtual void startMove() {}
    // The parts by which it can be dragged.
    virtual std::vector<platform::Component*> getMoveObject() { return {}; }
    virtual void refreshResizeBox() {}
    virtual void activateResizeBox() {}
};

}  // namespace fl
