#include "fl/gui/vs/object/table/cell/TableHeaderCell.h"

#include "fl/gui/vs/object/table/BaseTable.h"
#include "fl/gui/ws/MiniToolbar.h"

namespace fl {

void TableHeaderCell::setSortAction(const Ref<AnalyzerAction>& action, bool isSorted)
{
    if (action && !toolbar_) {
        toolbar_ = make<MiniToolbar>();
        toolbar_->setRightGap(3);
        toolbar_->setFill(kNaN);
        toolbar_->listen(MiniToolbar::RESIZED, Handler(this, &TableHeaderCell::placeToolbar));
        addChild(toolbar_);
    }
    if (!toolbar_)
        return;
    toolbar_->setVisible(bool(action));
    toolbar_->setFlyOut(!isSorted);
    if (action)
        toolbar_->setActions({action});
}

void TableHeaderCell::update(double width, double height)
{
    TableCell::update(width, height);
    placeToolbar();
}

void TableHeaderCell::placeToolbar()
{
    if (toolbar_)
        toolbar_->move(width() - toolbar_->measuredWidth(), 1);
}

bool TableHeaderCell::canBeDragged() const
{
    return !isEditing() && !table().isEmbedded() && !table().isScrolling();
}

void TableHeaderCell::clear()
{
    if (toolbar_)
        std::exchange(toolbar_, {})->clear();
    TableCell::clear();
}

}  // namespace fl
