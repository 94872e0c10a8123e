#pragma once

#include "fl/gui/vs/object/selection/SelectionListCell.h"

namespace fl {

class Image2;
class VSSelectionTreeObj;

// A row of a selection tree. It is indented by its level. A node has a button that opens and closes it.
class SelectionTreeCell : public SelectionListCell
{
    CLASS_NAME(SelectionTreeCell, SelectionListCell, "quorvane.fl.gui.vs.object.SelectionTreeCell")

public:
    static constexpr double DEFAULT_BUTTON_WIDTH = 9;

    using SelectionListCell::SelectionListCell;

    bool isFolder() const;

protected:
    void updateDisplayList(double width, double height) override;
    double getIndent() const override;
    bool isSelectable() const override;
    bool isCellSpanSupported() const override { return false; }
    Ref<DataRef> getDataRef() const override;
    void removeColumn() override;

private:
    VSSelectionTreeObj& tree() const;
    double buttonSize() const;
    void toggle(Event& event);

    Ref<Image2> toggleButton_;
};

}  // namespace fl
