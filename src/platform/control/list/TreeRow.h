#pragma once

#include "platform/control/list/LabelRow.h"
#include "platform/data/Xml.h"

namespace platform {

class Icon;
class Tree;
class TreeItem;

// The row of a tree, indented by the item's depth: the sign that opens a branch, a picture where the tree has
// one, and the label. Styles: `indentation`, `iconSize`, `gap`, and the pictures `closedIcon` and `openIcon`.
class TreeRow : public LabelRow
{
    CLASS_NAME(TreeRow, LabelRow, "quorvane.TreeRow")
public:
    Xml node() const;
    // The left edge of the sign.
    double indent() const;
    // Whether a point, in the row's own coordinates, lies on the sign of a branch.
    bool isOnSign(Point local) const;
    double labelX() const;
    // The width that a row needs to show the whole item.
    double widthFor(const TreeItem& item) const;

protected:
    void createChildren() override;
    void itemChanged() override;
    void updateDisplayList(double width, double height) override;

    Tree* tree() const;
    bool hasIcons() const;

private:
    Ref<Icon> sign_;
    // Has no size while the item has no picture.
    Ref<Icon> icon_;
};

}  // namespace platform
