/*
 * Adds to a list row what a tree needs: an indent by level, a button that opens and closes a node,
 * and the data column that the row belongs to. Layout makes the button when the cell first shows a
 * node. Cells are given other values as the list scrolls, so the button is kept and only hidden
 * for a value that isn't a node.
 */
#include "fl/gui/vs/object/selection/SelectionTreeCell.h"

#include "fl/data/AbstractDataRef.h"
#include "fl/data/vs/selection/SelectionListVSAssemblyInfo.h"
#include "fl/gui/vs/object/selection/VSSelectionTreeObj.h"
#include "fl/util/Texts.h"
#include "fl/widget/image/Image2.h"

namespace fl {

VSSelectionTreeObj& SelectionTreeCell::tree() const
{
    // A list of another kind would make this cast throw.
    return dynamic_cast<VSSelectionTreeObj&>(list());
}

bool SelectionTreeCell::isFolder() const
{
    return isNode(getSelectionValue().get());
}

double SelectionTreeCell::buttonSize() const
{
    // Rounded down to whole units: at a font scale of 1.5, the width of 9 becomes 13.5 and then
    // 13.
    return std::floor(DEFAULT_BUTTON_WIDTH * fontScale());
}

// Values of the same level are aligned, whether they have a button or not.
double SelectionTreeCell::getIndent() const
{
    // At the top level, room for a button is left only if the tree has nodes. At a font scale of
    // 1, it adds 9 + 3 = 12 to the indent.
    const bool hasRoom = level() > 0 || tree().containsFolderNodes();
    return SelectionListCell::getIndent() + (hasRoom ? buttonSize() + 3 * fontScale() : 0);
}

// Selecting a node selects all values below it, so a tree with a single selection doesn't allow it.
bool SelectionTreeCell::isSelectable() const
{
    return !isFolder() || !tree().isColumnMode() || !info().isSingleSelection();
}

void SelectionTreeCell::updateDisplayList(double width, double height)
{
    SelectionListCell::updateDisplayList(width, height);
    if (isFolder() && !toggleButton_) {
        toggleButton_ = make<Image2>();
        toggleButton_->setSmooth(true);
        toggleButton_->listen(platform::on::tap, Handler(this, &SelectionTreeCell::toggle));
        addChild(toggleButton_);
    }
    if (toggleButton_)
        toggleButton_->setVisible(isFolder());
    if (!isFolder() || !list().getVSContext())
        return;
    toggleButton_->setSource(
        style(tree().isOpen(*getSelectionValue()) ? Name(u"selectCloseIcon") : Name(u"selectOpenIcon")));
    const double scale = fontScale();
    toggleButton_->setHitMargin(4 * scale, 20 * scale, 4 * scale, 3 * scale);
    toggleButton_->move((INDENT * level() + 4) * scale, alignedY(buttonSize(), 4 * scale));
    toggleButton_->setActualSize(buttonSize(), buttonSize());
}

void SelectionTreeCell::toggle(Event& event)
{
    event.stopNow();
    if (isFolder())
        tree().togglecell(*getSelectionValue());
}

Ref<DataRef> SelectionTreeCell::getDataRef() const
{
    const auto& info = *list().infoAs<SelectionTreeVSAssemblyInfo>();
    const List<Ref<DataRef>> levels = Tool::orEmpty(info.getDataRefs());
    // In column mode, each level has its own column, and a level outside the list gives null.
    // Otherwise, the column is the one whose name is the ID in the info, whatever the level.
    if (tree().isColumnMode())
        return level() >= 0 && level() < levels->size() ? levels->at(level()) : Ref<DataRef>();
    const auto id = std::ranges::find_if(
        *levels, [&](const Ref<DataRef>& ref) { return ref->getName() == info.getID(); });
    return id == levels->end() ? Ref<DataRef>() : *id;
}

void SelectionTreeCell::removeColumn()
{
    const Ref<DataRef> column = getDataRef();
    const List<Ref<DataRef>> levels = info().getDataRefs();
    // The index must be tested before the column is used, since the column is null when the row
    // has none.
    const int index = Tool::indexOf(levels, column);
    // From a cube, only the lowest level can be removed, since its levels mustn't have gaps.
    if (index < 0 || ((column->getRefType() & AbstractDataRef::CUBE) && index != levels->size() - 1))
        return;
    levels->removeAt(index);
    list().sendInfo();
}

}  // namespace fl
