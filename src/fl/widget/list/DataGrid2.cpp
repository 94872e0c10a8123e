/*
 * Starts an edit when Tab brings the focus in from outside the grid. While the grid is on a stage,
 * capture listeners there record Tab, its direction and wheel turns over the grid, and a press or
 * release clears the Tab. `focusIn` then reads these flags to decide whether to edit, and from
 * which end to look for a cell.
 */
#include "fl/widget/list/DataGrid2.h"

#include "platform/control/input/InPlaceEditor.h"
#include "platform/display/Stage.h"

namespace fl {

DataGrid2::DataGrid2(bool mouseConsumed, bool keysConsumed)
{
    consume(mouseConsumed, keysConsumed);
    listen(on::addedToStage, Handler(this, &DataGrid2::watchStage));
    listen(on::removedFromStage, Handler(this, &DataGrid2::leaveStage));
    listen(on::release, Handler(this, &DataGrid2::forgetTab));
    listen(on::focusIn, Handler(this, &DataGrid2::focusIn));
}

void DataGrid2::watchStage()
{
    // Remembered so that `leaveStage` can take its listeners off the same object.
    watched_ = &*stage();
    watched_->listen(on::keyDown, Handler(this, &DataGrid2::keyPressed), {.capture = true});
    watched_->listen(on::press, Handler(this, &DataGrid2::forgetTab), {.capture = true});
    // Must run before the editor hears the wheel, since the editor then gives the focus back.
    watched_->listen(on::wheel, Handler(this, &DataGrid2::wheelTurned), {.capture = true});
}

void DataGrid2::leaveStage()
{
    if (!watched_)
        return;
    watched_->unlisten(on::keyDown, Handler(this, &DataGrid2::keyPressed), true);
    watched_->unlisten(on::press, Handler(this, &DataGrid2::forgetTab), true);
    watched_->unlisten(on::wheel, Handler(this, &DataGrid2::wheelTurned), true);
}

void DataGrid2::keyPressed(platform::KeyEvent& event)
{
    if (event.code != platform::key::tab)
        return;
    tabbed_ = true;
    backwards_ = event.shift;
}

void DataGrid2::wheelTurned(Event& event)
{
    const auto* target = dynamic_cast<const platform::DisplayObject*>(event.target.get());
    wheeled_ = wheeled_ || (target && target->isInside(this));
}

void DataGrid2::focusIn(platform::FocusEvent& event)
{
    const bool comesFromOutside = !event.other || !event.other->isInside(this);
    // The exchange comes first so that the wheel flag is used up by this focus, whichever
    // condition ends the method.
    if (std::exchange(wheeled_, false) || !tabbed_ || !comesFromOutside || !items())
        return;
    // Backwards, a grid of 10 rows and 4 columns starts at row 9, column 3.
    const Cell first = backwards_ ? Cell{items()->size() - 1, int(columns().size()) - 1} : Cell();
    if (const std::optional<Cell> cell = editableCell(first, backwards_))
        edit(*cell);
}

}  // namespace fl
