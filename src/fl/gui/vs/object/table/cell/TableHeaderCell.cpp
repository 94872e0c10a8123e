/*
 * Adds a sort button to a column header. setSortAction creates the toolbar when an action first
 * arrives and keeps it for later ones, and placeToolbar puts it at the right edge whenever the
 * action, the cell's size or the toolbar's size changes.
 */
#include "fl/gui/vs/object/table/cell/TableHeaderCell.h"

#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/table/BaseTable.h"
#include "fl/gui/ws/MiniToolbar.h"

namespace fl {

void TableHeaderCell::setSortAction(const Ref<AnalyzerAction>& action, bool isSorted)
{
    if (action && !toolbar_) {
        toolbar_ = make<MiniToolbar>();
        toolbar_->setFill(kNaN);
        toolbar_->listen(MiniToolbar::RESIZED, Handler(this, &TableHeaderCell::placeToolbar));
        addChild(toolbar_);
    }
    // Room is reserved just for a sorted column, whose button stays open. A collapsed one may lie
    // over the text.
    setIndents(0, isSorted ? MiniToolbar::DEFAULT_HEIGHT * markScaleOf(table()) : 0);
    if (!toolbar_)
        return;
    // Without an action the toolbar is hidden, not removed, so the cell can be reused for another
    // column.
    toolbar_->setVisible(bool(action));
    toolbar_->setFlyOut(!isSorted);
    if (action)
        toolbar_->setActions({action});
    placeToolbar();
}

void TableHeaderCell::update(double width, double height)
{
    TableCell::update(width, height);
    placeToolbar();
}

void TableHeaderCell::placeToolbar()
{
    if (!toolbar_)
        return;
    // A collapsed toolbar is a mark in the lower right corner.
    const double scale = markScaleOf(table());
    // Never negative, so the toolbar starts at the top of a header that is too low. With 7 pixels
    // to spare, a collapsed toolbar is at 7 and an open one at 3.
    const double spare = std::max(height() - MiniToolbar::DEFAULT_HEIGHT * scale, 0.);
    toolbar_->setScale(scale);
    toolbar_->move(width() - toolbar_->measuredWidth() * scale,
                   std::trunc(toolbar_->isFlyOut() ? spare : spare / 2));
}

bool TableHeaderCell::canBeDragged() const
{
    // Replaces the test of TableCell: a header can be dragged with VIEW permitted and during range
    // selection too.
    return !isEditing() && !table().isEmbedded() && !table().isScrolling();
}

void TableHeaderCell::clear()
{
    if (toolbar_)
        std::exchange(toolbar_, {})->clear();
    TableCell::clear();
}

}  // namespace fl
