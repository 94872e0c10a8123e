/*
 * Wraps a Crosstable as its inner grid and keeps the two in step. State that both need, such as
 * the pane, the info, the modes and visibility, is set on the object first and then on the grid.
 * Rows, scrolling and cell selection live in the grid alone, so those calls are passed on. The
 * grid in turn sends object selection and menus back here through its host pointer.
 */
#include "fl/gui/vs/object/crosstab/VSCrosstabObj.h"

#include "fl/gui/vs/object/base/ObjectToolbar.h"
#include "fl/gui/vs/object/crosstab/Crosstable.h"

namespace fl {

// ---- Its grid shares its pane, its info, its role and its size.

void VSCrosstabObj::constructed()
{
    VSObjectObj::constructed();
    // Passing itself makes this object the grid's host. The grid must exist before any setter here
    // is called, since they use it without a check.
    grid_ = make<Crosstable>(this);
    // The grid's request is passed on from this object, so that listeners here needn't know of the
    // grid.
    grid_->listen(ObjectToolbar::SHOW_MAXMODE_MINITOOLBAR, Handler(this, &VSCrosstabObj::passOn));
    pane_ = make<BindingPane>(*this, u"/quorvane/fl/gui/vs/crosstab/CrosstabPane");
}

Crosstable& VSCrosstabObj::getCrossTab() const
{
    return *grid_;
}

void VSCrosstabObj::createChildren()
{
    VSObjectObj::createChildren();
    addChild(grid_);
}

void VSCrosstabObj::setVSContext(EVPane* pane)
{
    VSObjectObj::setVSContext(pane);
    grid_->setVSContext(pane);
}

void VSCrosstabObj::setAssemblyInfo(const Ref<VSAssemblyInfo>& info)
{
    VSObjectObj::setAssemblyInfo(info);
    // Both hold the same info, not copies, so a change made through the grid is seen here too.
    grid_->setAssemblyInfo(info);
}

void VSCrosstabObj::setMaxMode(bool is)
{
    VSObjectObj::setMaxMode(is);
    grid_->setMaxMode(is);
}

void VSCrosstabObj::setInMaxMode(bool is)
{
    VSObjectObj::setInMaxMode(is);
    grid_->setInMaxMode(is);
}

void VSCrosstabObj::setTipViewMode(bool is)
{
    VSObjectObj::setTipViewMode(is);
    grid_->setTipViewMode(is);
}

void VSCrosstabObj::setPopComponentMode(bool is)
{
    VSObjectObj::setPopComponentMode(is);
    grid_->setPopComponentMode(is);
}

Position VSCrosstabObj::getPixelPosition() const
{
    // Asked of the grid, as is the size, so that there is one source for both.
    return grid_->getPixelPosition();
}

Dimension VSCrosstabObj::getPixelSize() const
{
    return grid_->getPixelSize();
}

void VSCrosstabObj::processInfoChanged()
{
    // Widths are updated before the base class handles the new info, and the grid is laid out
    // after that. The pane is told last, when the grid already matches the info.
    grid_->updateColumnWidths();
    VSObjectObj::processInfoChanged();
    grid_->layoutVSObject();
    grid_->processInfoOnUpdate();
    pane_->tableChanged();
}

void VSCrosstabObj::layoutVSObject()
{
    VSObjectObj::layoutVSObject();
    grid_->layoutVSObject();
}

void VSCrosstabObj::refresh()
{
    VSObjectObj::refresh();
    grid_->refresh();
}

void VSCrosstabObj::setVisible(bool visible)
{
    VSObjectObj::setVisible(visible);
    grid_->setVisible(visible);
    // Asks isVisible() rather than the argument, so the pane closes whenever the object ends up
    // hidden. Showing the object again doesn't reopen it.
    if (!isVisible() && pane_->isVisible())
        pane_->setVisible(false);
}

void VSCrosstabObj::setFocus()
{
    grid_->setFocus();
}

void VSCrosstabObj::clear()
{
    BoundTable::clear();
    grid_->clear();
    // This object holds the lens as well as handing it to the grid, so it has to let go of it
    // here.
    lens_.reset();
}

// ---- Its rows.

void VSCrosstabObj::setData(const Ref<VSTableLens>& lens, int start, int count, bool completed, int mode)
{
    // Kept here besides the grid, until clear() or the next call replaces it.
    lens_ = lens;
    grid_->setData(lens, start, count, completed, mode);
}

void VSCrosstabObj::setCount(int count, bool)
{
    grid_->setCount(count);
}

void VSCrosstabObj::loadTableLensCount(bool completed)
{
    grid_->loadTableLensCount(completed);
}

int VSCrosstabObj::getDataIndex() const
{
    return grid_->getDataIndex();
}

void VSCrosstabObj::resetDataIndex(int index)
{
    grid_->resetDataIndex(index);
}

int VSCrosstabObj::getColumnIndex() const
{
    return grid_->getColumnIndex();
}

void VSCrosstabObj::resetColumnIndex(int index)
{
    grid_->resetColumnIndex(index);
}

std::optional<VSAnnotatable::Anchor> VSCrosstabObj::getAnnotationAnchor(int row, int col,
                                                                        const Text& measure) const
{
    return grid_->getAnnotationAnchor(row, col, measure);
}

// ---- Its selection.

bool VSCrosstabObj::setSelected(bool selected, bool part, bool withContainer)
{
    // Cells stay selected only when a part of the object is being selected. Selecting the object
    // as a whole, or deselecting it, clears them first.
    if (!(selected && part))
        clearSelectedCells();
    return VSObjectObj::setSelected(selected, part, withContainer);
}

bool VSCrosstabObj::isPartSelected() const
{
    return grid_->isPartSelected();
}

void VSCrosstabObj::clearSelectedCells()
{
    grid_->clearSelectedCells();
}

Ref<Object> VSCrosstabObj::marked() const
{
    return grid_->marked();
}

void VSCrosstabObj::restoreMarked(const Ref<Object>& marked)
{
    grid_->restoreMarked(marked);
}

Ref<ValueList> VSCrosstabObj::getSelectedDataCells() const
{
    return grid_->getSelectedDataCells();
}

void VSCrosstabObj::showDetails(const Value& format, const Value& column)
{
    grid_->showDetails(format, column);
}

void VSCrosstabObj::resetShowDetail()
{
    grid_->resetShowDetail();
}

void VSCrosstabObj::refreshMobileActions()
{
    // A maximised copy is given the toolbar as a whole, and hands it on to its grid.
    if (ObjectToolbar* toolbar = getMiniToolbar(); toolbar && toolbar->parentObj() == this)
        toolbar->setParentObj(grid_.get());
    // Runs after the toolbar has its new parent, because the grid compares that parent with itself
    // when it decides whether the toolbar is its own.
    grid_->refreshMobileActions();
}

// ---- In a designer.

Ref<Object> VSCrosstabObj::getEditPane() const
{
    return pane_->getEditPane();
}

Text VSCrosstabObj::getAdvancedStatus() const
{
    // The selection is known to the grid, so its text is added here, after a dash if there is one.
    const Text links = grid_->getSelectionStatus();
    return VSObjectObj::getAdvancedStatus() + (links.isFilled() ? u"-" + links : Text());
}

void VSCrosstabObj::createEditMenu(ObjectMenu& menu)
{
    VSObjectObj::createEditMenu(menu);
    grid_->createTableMenu(menu);
}

void VSCrosstabObj::createRuntimeMenu(ObjectMenu& menu)
{
    // Unlike the edit menu, this one has no entries from the base class, only those of the table.
    grid_->createTableMenu(menu);
}

void VSCrosstabObj::createOwnMenu(ObjectMenu& menu)
{
    grid_->createOwnMenu(menu);
}

std::vector<platform::Component*> VSCrosstabObj::getMoveObject()
{
    // Names VSCompositeObj's version on purpose: the grid's own override returns an empty list
    // when it has a host, and the object couldn't be moved.
    return grid_->VSCompositeObj::getMoveObject();
}

std::vector<double> VSCrosstabObj::getXBoundaries() const
{
    return grid_->getXBoundaries();
}

}  // namespace fl
