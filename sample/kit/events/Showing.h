#pragma once

#include "sample/kit/events/Events.h"

namespace sample {

// Lays the sheet out for the screen that an event tells of. False when that is as before.
bool takeScreen(Sheet& sheet, const Event& event);

// The commands that bring a client's sheet up to date.

// Its grid and its options; a grid that the client has already loses its objects.
void showSheet(Answer& answer, Sheet& sheet, bool isNew);
void showOptions(Answer& answer, const Sheet& sheet);
// Without its rows.
void addObject(Answer& answer, Sheet& sheet, const Object& object);
void addObjects(Answer& answer, Sheet& sheet);
// The objects that have come, gone or changed since the client heard of them, and the one of that name in any
// case.
void showChanges(Answer& answer, Sheet& sheet, const QString& name = {});
void showAll(Answer& answer, Sheet& sheet);
void showRows(Answer& answer, const Sheet& sheet, const Object& table, qsizetype start = 0);
void showRowCount(Answer& answer, const Sheet& sheet, const Object& table);

void showPoints(Answer& answer, const Sheet& sheet);
// Ends an event by which a user has changed something: it becomes an undo point.
void commit(const Exchange& exchange, const QString& sender = {});

}  // namespace sample
