/*
 * Holds what the repository trees share: a tree that can put off its redraw, and the pane that
 * lays such a tree out inside its style margins. Requests to redraw only set a flag, which the
 * next property pass takes up. The pane leaves the choice of an icon to its subclass.
 */
#include "fl/gui/designer/tree/AssetEntryTree.h"

namespace fl {

void AssetEntryTree::invalidateTree()
{
    isRedrawPending_ = true;
    requestProperties();
}

void AssetEntryTree::createChildren()
{
    Tree2::createChildren();
    scroller().setHorizontalAxis(platform::Scroller::Axis::automatic);
}

void AssetEntryTree::commitProperties()
{
    Tree2::commitProperties();
    // The flag is cleared before redraw runs, so a request made during the redraw is kept for
    // another pass.
    if (std::exchange(isRedrawPending_, false))
        redraw();
}

platform::Rect AssetEntryTree::editorPlace(const TreeRow& row) const
{
    // With a width of 200, a bar of 15 and an indent of 40, the editor starts at 40 and is 145
    // wide.
    return {row.indent(), 0, width() - barWidth() - row.indent(), row.height()};
}

EntryTreePane::EntryTreePane()
{
    tree_->setShowsRoot(false);
    tree_->setMultiple(true);
    // The weak pointer keeps pane and tree from owning each other. If the tree outlives the pane,
    // its rows have no icon.
    tree_->setIconFunction([self = Weak<EntryTreePane>(this)](const Xml& row) {
        const Name icon = self ? self->iconFunction(row) : Name();
        return icon.isNone() ? Value() : self->style(icon);
    });
    addChild(tree_);
}

platform::Edges EntryTreePane::margins() const
{
    return {styleNumber(u"marginLeft", 0), styleNumber(u"marginTop", 0), styleNumber(u"marginRight", 0),
            styleNumber(u"marginBottom", 0)};
}

void EntryTreePane::measure()
{
    const platform::Edges around = margins();
    setMeasured(tree_->preferredWidth() + around.left + around.right,
                tree_->preferredHeight() + around.top + around.bottom);
}

void EntryTreePane::updateDisplayList(double width, double height)
{
    const platform::Edges around = margins();
    tree_->move(around.left, around.top);
    // A pane narrower than its margins gives the tree a size of 0 instead of a negative one.
    tree_->setActualSize(std::max(0.0, width - around.left - around.right),
                         std::max(0.0, height - around.top - around.bottom));
    UIComponent2::updateDisplayList(width, height);
}

}  // namespace fl
