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
    if (std::exchange(isRedrawPending_, false))
        redraw();
}

platform::Rect AssetEntryTree::editorPlace(const TreeRow& row) const
{
    return {row.indent(), 0, width() - barWidth() - row.indent(), row.height()};
}

}  // namespace fl
