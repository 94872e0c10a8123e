#pragma once

#include "sample/kit/objects/Block.h"

namespace sample {

// Forms and embedded tables. Changes are kept in a draft until they are saved. Rows are counted from 0,
// without the header. All of these throw when a place or a value isn't valid.

Cells formCellsOf(const Sheet& sheet, const Object& form);
bool hasDraft(const Object& form);
void dropDraft(Object& form);
void sortDraft(Object& form, qsizetype column, bool isDescending);

void editCell(const Sheet& sheet, Object& form, int row, qsizetype column, const QString& text);
// Adds a row, which gets this number.
void addRow(const Sheet& sheet, Object& form, int row);
void deleteRow(const Sheet& sheet, Object& form, int row);

// The queries that write the draft into the table of the form.
QList<Query> savesOf(const Sheet& sheet, const Object& form);
// Stores the present rows of a table, so that they can be restored later.
void keepOriginal(const Sheet& sheet, Object& table);
void draftOriginal(Object& table);

}  // namespace sample
