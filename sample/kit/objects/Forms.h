#pragma once

#include "sample/kit/objects/Block.h"

namespace sample {

// Forms and embedded tables. Changes are kept in a draft until they are saved. Rows are counted from 0,
// without the header. All of these throw when a place or a value isn't valid.

Cells formCellsOf(const Sheet& sheet, const Object& form);
// Reads the rows that are about to be sent.
void readRows(Sheet& sheet, const Object& form);
bool hasDraft(const Object& form);
void dropDraft(Object& form);
// The draft as it shows, for an export.
Rows draftRows(const Object& form);
void sortDraft(Object& form, qsizetype column, bool isDescending);

void editCell(const Sheet& sheet, Object& form, int row, qsizetype column, const QString& text);
// Adds a row, which gets this number.
void addRow(const Sheet& sheet, Object& form, int row);
void deleteRow(const Sheet& sheet, Object& form, int row);

// What writes the draft into the table of the form, and what gives its edited cells their former values back.
struct Saves
{
    QList<Query> queries;
    QList<Query> resets;
};
// Throws when somebody else has deleted an edited row.
Saves savesOf(const Sheet& sheet, const Object& form);

}  // namespace sample
