/*
 * Shifts the objects of a sheet when cells, rows or columns are inserted or deleted. The header
 * actions read the direction from the position and move at once. The others open a dialog that
 * carries the pane and the cell as properties; once it is confirmed, its answer is turned into a
 * direction for the same move.
 */
#include "fl/gui/designer/action/GridActions.h"

#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDialogs.h"
#include "fl/gui/vs/util/Moves.h"
#include "fl/util/Boxed.h"
#include "fl/widget/window/RemoteWindow.h"

namespace fl {

namespace {

using namespace VSUtil;

std::optional<Direction> directionOf(const Text& answer, bool inserts)
{
    if (answer == u"row")
        return inserts ? DOWN_ROW : UP_ROW;

    if (answer == u"column")
        return inserts ? RIGHT_COLUMN : LEFT_COLUMN;

    // Each dialog has its own words: right and down count only for inserting, left and up only for
    // deleting. An unknown word gives no direction.
    if (inserts ? answer == u"right" : answer == u"left")
        return inserts ? RIGHT_CELL : LEFT_CELL;

    if (inserts ? answer == u"down" : answer == u"up")
        return inserts ? DOWN_CELL : UP_CELL;

    return {};
}

void shiftAsAnswered(const RemoteWindow& window, bool inserts)
{
    const Ref<EVPane> pane = window.getProperty(u"__context__").object<EVPane>();
    const Ref<Boxed<Position>> cell = window.getProperty(u"__position__").object<Boxed<Position>>();

    if (!pane || !cell)
        return;

    if (const std::optional<Direction> direction = directionOf(window.getProperty(u"action").text(), inserts))
        moveObject(*direction, cell->value, *pane);

    // The selected position is cleared even if the answer named no direction.
    pane->setSelectedPosition({});
}

}  // namespace

GridCellAction::GridCellAction(EVPane* pane, const Position& pos, const Text& label)
    : ActionOn(pane, label), pos_(pos)
{}

void GridCellAction::showDialog(const Text& dialog, bool inserts)
{
    if (!subject())
        return;

    const Ref<RemoteWindow> window = SheetDialogs::window({.name = dialog, .title = getLabel()});
    window->listen(RemoteWindow::OK_CLICKED,
                   Handler(window.get(), u"shift",
                           [inserts, window = window.get()] { shiftAsAnswered(*window, inserts); }));
    window->setProperty(u"__context__", Ref(subject()));
    window->setProperty(u"__position__", boxed(pos_));
    window->popUp(subject()->getRoot().get());
}

void HeaderInsertCellAction::actionPerformed(Event*)
{
    // A negative x means the header of the rows, so (-1, 3) moves objects down by a row, and (3,
    // -1) moves them right by a column.
    if (subject())
        moveObject(pos_.x < 0 ? DOWN_ROW : RIGHT_COLUMN, pos_, *subject());
}

void HeaderDeleteCellAction::actionPerformed(Event*)
{
    if (subject())
        moveObject(pos_.x < 0 ? UP_ROW : LEFT_COLUMN, pos_, *subject());
}

}  // namespace fl
