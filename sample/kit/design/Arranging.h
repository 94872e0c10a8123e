#pragma once

#include "sample/kit/design/Design.h"
#include "sample/kit/sheet/Sheet.h"
#include "sample/kit/wire/Event.h"

namespace sample {

// How the objects of a designed sheet lie in, behind and beside each other.

// In pixels, for cells of the grid below the objects.
QPoint pixelsOf(int columns, int rows);
// That of an event: "7X1" in cells.
QPoint offsetOf(const Event& event);
QRect cellsAt(QPoint corner, int columns, int rows);

// "Chart1", or with the first number that is free.
QString numberedName(const Sheet& sheet, const Word& stem);

// Members go along, and grow with what holds them.
void place(Sheet& sheet, Object& object, const QRect& to);
void moveBy(Sheet& sheet, const QStringList& names, QPoint offset);

// Puts them into a container of selections, at a place among its rows; -1 for the end.
void stack(Sheet& sheet, const QStringList& names, const QString& container, int row = -1);
// Puts them and the target behind the tabs of one place.
void putBehindTabs(Sheet& sheet, const QStringList& names, const QString& target);
void takeOut(Object& object);
// Where the event has the pointer in that cell, before all others, and out of its container until somebody
// presses elsewhere.
void popUp(Sheet& sheet, const QString& name, const Event& event, QPoint cell);
// Layers count from 1. With all that it holds, it goes right before or behind the one that has that layer.
void moveToLayer(Sheet& sheet, const QString& name, int layer);

// A group and a pair of tabs end when fewer than two are left. Groups are as large as their members; behind
// tabs and in a container of selections all members have the same room.
void fitContainers(Sheet& sheet);

}  // namespace sample
