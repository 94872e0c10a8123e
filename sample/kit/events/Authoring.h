#pragma once

#include "sample/kit/events/Events.h"

namespace sample {

// Shared by the composer and the designer.

// The table of the data source that an entry of the tree belongs to. Throws when it isn't a table or a
// column.
Source sourceOf(Store& store, const Element& entry);
// The name without blanks at its ends. Throws when it is empty or contains a character that separates names
// or paths.
QString checkedName(const QString& name);
QString untitled(Store& store);

// The designs based on worksheets: those that are saved, and those that authors have open.
std::vector<Design*> designsOnWorksheets(const Exchange& exchange);

// Sends the present tree of the repository.
void showTree(const Exchange& exchange);
// Handlers for changes of the repository.
Handlers repositoryHandlers();

// Where the event wants its sheet to be saved: under the name that it brings, otherwise under `path`. Throws
// when that isn't possible.
QString pathToSave(const Exchange& exchange, const QString& path, bool isNamed);
// Asks whether to replace what is saved under the path, if anything is. That isn't necessary when it is still
// what the user has opened or saved there, or when the user has confirmed it already. True when it asks.
bool asksToReplace(const Exchange& exchange, const QString& path, const QByteArray& saved,
                   const QByteArray& known);
// After saving, the sheet continues under that entry, or is closed by the command, which may also open it
// again.
void showSaved(const Exchange& exchange, const Element& entry, Element closing, bool closes, bool opens);

// Opens a viewsheet that was saved by an author. False when there is none under that path.
bool opensDesign(const Exchange& exchange, const QString& path);
// Changes the sizes of rows or columns in the grid of a sheet.
void resizeGrid(const Exchange& exchange);
// Shows rows in a sheet of their own. If there already is one with that id, its rows are replaced. The
// command for the grid contains its entry.
void showDetails(const Exchange& exchange, const QString& id, Element grid, const Details& details,
                 Words more = {});

}  // namespace sample
