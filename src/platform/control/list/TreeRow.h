#pragma once

#include "platform/control/list/LabelRow.h"
#include "platform/data/Xml.h"

namespace platform {

class Icon;
class Tree;
class TreeItem;

// The row of a tree: as far in as its item is deep, the sign that opens a branch, a picture where the tree
// has one, and the label. Styles: `indentation`, `iconSize`, `gap`, and the pictures `closedIcon` and
// `openIcon`.
class TreeRow : public LabelRow
{
    CLASS_NAME(TreeRow, LabelRow, "quorvane.TreeRow")
public:
    Xml node() const;
    // Where the sign begins.
    double indent() const;
    // The point, in the row's own coordinates, lies on the sign of a branch.
    bool isOnSign(Point local) const;
    double labelX() const;
    // To show an item whole.
    double widthFor(const TreeItem& item) const;

protected:
    void createChildren() override;
    void itemChanged() override;
    void updateDisplayList(double width, double height) override;

    Tree* tree() const;
    bool hasIcons() const;
    Icon& sign() const;
    // No picture, no size.
    Icon& icon() const;

private:
    Ref<Icon> sign_;
    Ref<Icon> icon_;
};

}  // namespace platform
