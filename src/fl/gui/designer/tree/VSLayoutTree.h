#pragma once

#include "fl/gui/designer/tree/VSTree.h"

namespace fl {

// Stands in the component tree's place while a layout is edited: the objects of the sheet by their kinds,
// grey where the layout has them already, and for a page a text and an image for its header and footer.
class VSLayoutTree : public VSTree
{
    CLASS_NAME(VSLayoutTree, VSTree, "quorvane.fl.gui.vs.VSLayoutTree")
public:
    // Lists the objects of the sheet in front; nothing without one.
    void refreshModel();
    // These are the identifiers of rows.
    void setGrayedOutFields(const Ref<ValueList>& identifiers) override;

protected:
    std::vector<Ref<AssetTreeNode>> ownNodes() const override;
    Name iconFunction(const Xml& row) const override;
    void itemClick(const Xml& row) override;

private:
    std::vector<Ref<AssetTreeNode>> folders_;
};

}  // namespace fl
