#include "fl/gui/vs/util/Moves.h"

#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"

#include <algorithm>

namespace fl {

namespace {

struct Shift
{
    bool isVertical;
    bool inserts;
    // A whole row or column, not one cell.
    bool isWhole;

    bool moves(const Position& object, const Position& cell) const
    {
        const double behind = isVertical ? object.y - cell.y : object.x - cell.x;
        const bool isInLine = isVertical ? object.x == cell.x : object.y == cell.y;
        return (isWhole || isInLine) && (inserts ? behind >= 0 : behind > 0);
    }

    Position offset() const
    {
        const double step = inserts ? 1 : -1;
        return isVertical ? Position(0, step) : Position(step, 0);
    }
};

Shift shiftOf(VSUtil::Direction direction)
{
    using namespace VSUtil;
    const auto among = [&](std::initializer_list<Direction> some) {
        return std::ranges::count(some, direction) > 0;
    };
    return {among({UP_CELL, DOWN_CELL, UP_ROW, DOWN_ROW}),
            among({RIGHT_CELL, DOWN_CELL, DOWN_ROW, RIGHT_COLUMN}), direction >= UP_ROW};
}

// Moves the sizes of rows or columns along with the objects. Their number stays the same: inserting one drops
// the last, and removing one adds a new one at the end.
void resizeGrid(const Shift& shift, const Position& cell, EVPane& pane)
{
    const int count = shift.isVertical ? pane.getRowCount() : pane.getColCount();
    const double index = shift.isVertical ? cell.y : cell.x;
    if (!(index >= 0 && index < count))
        return;

    const auto sizes = make<ValueList>();
    for (int i = 0; i < count; ++i)
        sizes->add(shift.isVertical ? pane.getRowHeight(i) : pane.getColWidth(i));
    sizes->removeAt(shift.inserts ? count - 1 : int(index));
    sizes->insert(shift.inserts ? int(index) : count - 1,
                  shift.isVertical ? SGrid::DEFAULT_ROW_HEIGHT : SGrid::DEFAULT_COL_WIDTH);
    const Text type =
        shift.isVertical ? Text(AssetEvent::GRID_ROW_RESIZE) : Text(AssetEvent::GRID_COL_RESIZE);
    pane.fireAssetEvent(make<ResizeViewsheetEvent>(type, sizes));
}

}  // namespace

void VSUtil::moveObject(Direction direction, const Position& cell, EVPane& pane)
{
    const Shift shift = shiftOf(direction);
    QStringList names;
    for (const Ref<VSObject>& view : pane.getObjects()) {
        if (!view->isEmbedded() && !view->getContainer() && shift.moves(view->getGridPosition(), cell))
            names << view->getName().string();
    }
    if (shift.isWhole)
        resizeGrid(shift, cell, pane);
    if (!names.isEmpty())
        pane.fireAssetEvent(make<MoveVSAssemblyEvent>(Text(names.join(u'/')), shift.offset()));
}

void VSUtil::setLayerIndex(const Text& names, const Text& indexes, EVPane& pane)
{
    const auto eachName = names.view().split(u"::");
    const auto eachIndex = indexes.view().split(u"::");
    if (!names || !indexes || eachName.size() != eachIndex.size())
        return;
    for (qsizetype i = 0; i < eachName.size(); ++i) {
        if (const Ref<VSObject> view = pane.getBaseObject(Text(eachName[i]))) {
            view->setZIndex(platform::readInt(Text(eachIndex[i])));
            GUITool::activate(*view);
        }
    }

    EVPane::Views selected = pane.getSelectedViews();
    std::ranges::stable_sort(selected, {},
                             [](const Ref<VSObject>& view) { return platform::toInt32(view->getZIndex()); });
    for (const Ref<VSObject>& view : selected)
        view->activateResizeBox();
}

}  // namespace fl
