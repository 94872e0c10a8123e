#pragma once

#include "sample/kit/events/Events.h"

namespace sample {

// What the composer and the designer share.

// The table of the data source that an entry of the tree stands for, or is a column of. Throws for any other.
Source sourceOf(Store& store, const Element& entry);
// Throws for a name that is empty or holds what parts names and paths. Gives it without its outer blanks.
QString checkedName(const QString& name);
QString untitled(Store& store);

// The repository as it is now.
void showTree(const Exchange& exchange);
// What has changed it.
Handlers repositoryHandlers();

// Where the event wants its sheet saved: under `path` unless it brings a name. Throws when that leads
// nowhere.
QString pathToSave(const Exchange& exchange, const QString& path, bool isNamed);
// Asks, and is true, when the event isn't confirmed yet.
bool asksToReplace(const Exchange& exchange, const QString& path);
// The sheet goes on under that entry, or the command closes it and may have it opened again.
void showSaved(const Exchange& exchange, const Element& entry, Element closing, bool closes, bool opens);

// True when the event opens a viewsheet that an author has saved.
bool opensDesign(const Exchange& exchange, const QString& path);
// Gives rows or columns of a sheet's grid another size.
void resizeGrid(const Exchange& exchange);
// Opens rows on a sheet of their own, or shows them anew where that id is open. The grid has its entry.
void showDetails(const Exchange& exchange, const QString& id, Element grid, const Details& details,
                 Words more = {});

}  // namespace sample
