#pragma once

#include "sample/kit/events/Events.h"

namespace sample {

// Adapts the layout of a sheet to the screen that an event describes.
void takeScreen(Sheet& sheet, const Event& event);
// Sets inputs, variables and lists to the parameters of a link that have their names. The result contains
// these names.
QStringList takeParameters(Sheet& sheet, const Event& event);

// The commands that update a sheet on the client.

// Sends the grid and the options of a sheet. If the client already has this sheet, that removes all objects
// from it.
void showSheet(Answer& answer, Sheet& sheet, bool isNew);
void showOptions(Answer& answer, const Sheet& sheet);
// Sends an object without its rows.
void addObject(Answer& answer, Sheet& sheet, const Object& object);
void addObjects(Answer& answer, Sheet& sheet);
// Sends the objects that were added, removed or changed since the client last heard of them. The named object
// is sent in any case.
void showChanges(Answer& answer, Sheet& sheet, const QString& name = {});
void showAll(Answer& answer, Sheet& sheet);
// Sends the rows of a table anew, or only some more of them.
void showTable(Answer& answer, Sheet& sheet, const Object& table);
void showRows(Answer& answer, const Sheet& sheet, const Object& table, qsizetype start);
void showRowCount(Answer& answer, const Sheet& sheet, const Object& table);

void showPoints(Answer& answer, const Sheet& sheet);
// Ends an event with which a user has changed something, and adds an undo point.
void commit(const Exchange& exchange, const QString& sender = {});

}  // namespace sample
