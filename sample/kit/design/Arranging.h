#pragma once

#include "sample/kit/design/Design.h"
#include "sample/kit/sheet/Sheet.h"
#include "sample/kit/wire/Event.h"

namespace sample {

// How the objects on a designed sheet are placed, layered and grouped.

// The size of some cells of the grid, in pixels.
QPoint pixelsOf(int columns, int rows);
// The offset that an event names in cells, such as "7X1".
QPoint offsetOf(const Event& event);
QRect cellsAt(QPoint corner, int columns, int rows);

// A new name such as "Chart1", with the first number that is free.
QString numberedName(const Sheet& sheet, const Word& stem);

// Places or moves objects. Members of a container move along, and are scaled with it.
void place(Sheet& sheet, Object& object, const QRect& to);
void moveBy(Sheet& sheet, const QStringList& names, QPoint offset);

// Moves objects into a container of selections, to the given row; -1 adds them at the end.
void stack(Sheet& sheet, const QStringList& names, const QString& container, int row = -1);
// Puts the objects and the target on tabs at the same place.
void putBehindTabs(Sheet& sheet, const QStringList& names, const QString& target);
void takeOut(Object& object);
// Takes an object out of its container until the user presses elsewhere. It is shown in front of all others,
// at the pointer's place in that cell.
void popUp(Sheet& sheet, const QString& name, const Event& event, QPoint cell);
// Moves an object, with everything that it contains, right in front of or behind the one that has the given
// layer. Layers are counted from 1.
void moveToLayer(Sheet& sheet, const QString& name, int layer);

// Adapts containers to their members. Groups and tabs with fewer than two members are removed. A group is as
// large as its members; on tabs and in a container of selections, all members have the same size.
void fitContainers(Sheet& sheet);

}  // namespace sample
