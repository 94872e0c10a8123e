/*
 * Lays out one tree row from left to right as indent, sign, picture and label. itemChanged sets
 * what the parts show and asks for a layout, which then places them; isOnSign and labelX read
 * those places, so they hold only after that layout.
 */
#include "platform/control/list/TreeRow.h"

#include "platform/control/Icon.h"
#include "platform/control/Label.h"
#include "platform/control/list/Tree.h"
#include "platform/data/Numbers.h"

namespace platform {

void TreeRow::createChildren()
{
    LabelRow::createChildren();
    for (Ref<Icon>* icon : {&sign_, &icon_}) {
        *icon = make<Icon>();
        (*icon)->borrowStyles(*this, {u"iconSize"});
        addChild(*icon);
    }
}

Tree* TreeRow::tree() const
{
    return dynamic_cast<Tree*>(list());
}

Xml TreeRow::node() const
{
    const auto item = this->item().object<TreeItem>();
    return item ? item->node : Xml();
}

bool TreeRow::hasIcons() const
{
    return tree() && tree()->iconFunction();
}

double TreeRow::indent() const
{
    const auto item = this->item().object<TreeItem>();
    return item ? item->depth * styleNumber(u"indentation", 0) : 0;
}

// Adds up the widths that updateDisplayList uses, but for an item that needn't be in this row.
// Room for a picture is counted as soon as the tree has an icon function, even if this item gets
// none.
double TreeRow::widthFor(const TreeItem& item) const
{
    const double icon = styleNumber(u"iconSize", 0);
    return item.depth * styleNumber(u"indentation", 0) + icon +
           (hasIcons() ? icon + styleNumber(u"gap", 0) : 0) +
           std::ceil(measureText(item.toText(), label().format()).width) + TextField::kAround.width;
}

bool TreeRow::isOnSign(Point local) const
{
    return sign_->isVisible() && local.x >= sign_->x() && local.x < sign_->x() + sign_->width();
}

double TreeRow::labelX() const
{
    return label().x();
}

void TreeRow::itemChanged()
{
    LabelRow::itemChanged();
    const Tree* tree = this->tree();
    const Xml node = this->node();
    sign_->setVisible(tree && tree->isBranch(node));
    if (sign_->isVisible())
        sign_->setSource(style(tree->isOpen(node) ? Name(u"openIcon") : Name(u"closedIcon")));
    // An empty value also removes the picture that a reused row had from its former item.
    icon_->setSource(hasIcons() ? tree->iconFunction()(node) : Value());
    setToolTip(tree && tree->tipFunction() ? tree->tipFunction()(node) : Text());
    requestLayout();
}

void TreeRow::updateDisplayList(double width, double height)
{
    LabelRow::updateDisplayList(width, height);
    const double size = styleNumber(u"iconSize", 0);
    double x = indent();
    const auto place = [&](Component& part, double width) {
        part.setActualSize(width, size);
        part.move(x, nearest((height - size) / 2));
        x += width;
    };
    // A hidden sign still takes its width, so leaves and branches of one depth line up. With depth
    // 2, indentation 17, iconSize 16 and gap 4, the sign is at 34, the picture at 50 and the label
    // at 70, or at 50 without a picture.
    place(*sign_, size);
    place(*icon_, icon_->content() ? size : 0);
    x += icon_->content() ? styleNumber(u"gap", 0) : 0;
    label().move(x, 0);
    label().setActualSize(std::max(0.0, width - x), height);
}

}  // namespace platform
