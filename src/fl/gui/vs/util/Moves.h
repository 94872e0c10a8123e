#pragma once

#include "fl/util/Geometry.h"

namespace fl {

class EVPane;

namespace VSUtil {

// Where objects go when a cell, a row or a column is deleted (left, up) or inserted (right, down).
enum Direction { LEFT_CELL = 1, RIGHT_CELL, UP_CELL, DOWN_CELL, UP_ROW, DOWN_ROW, LEFT_COLUMN, RIGHT_COLUMN };

// Asks the server to shift what lies behind the cell, and the sizes of the grid with it.
void moveObject(Direction direction, const Position& cell, EVPane& pane);
// Stacks objects anew, the last on top. Names and their z-indexes are each joined by "::".
void setLayerIndex(const Text& names, const Text& indexes, EVPane& pane);

}  // namespace VSUtil

}  // namespace fl
