#pragma once

#include "fl/util/Geometry.h"

namespace fl {

class EVPane;

namespace VSUtil {

// How objects are moved when a cell, row or column is deleted (left and up) or inserted (right and down).
enum Direction { LEFT_CELL = 1, RIGHT_CELL, UP_CELL, DOWN_CELL, UP_ROW, DOWN_ROW, LEFT_COLUMN, RIGHT_COLUMN };

// Asks the server to move everything behind the cell, and to adapt the sizes in the grid.
void moveObject(Direction direction, const Position& cell, EVPane& pane);
// Changes the order of objects, of which the last one is on top. The names are separated by "::", and so are
// the z-indexes.
void setLayerIndex(const Text& names, const Text& indexes, EVPane& pane);

}  // namespace VSUtil

}  // namespace fl
