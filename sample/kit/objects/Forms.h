#pragma once

#include "sample/kit/objects/Block.h"

namespace sample {

// Forms and embedded tables. What a user changes stays in a draft of the rows until it is saved. Rows count
// from 0 at the first one below the header; all throw for a place or a value that can't be.

Cells formCellsOf(const Sheet& sheet, const Object& form);
bool hasDraft(const Object& form);
void dropDraft(Object& form);
void sortDraft(Object& form, qsizetype column, bool isDescending);

void editCell(const Sheet& sheet, Object& form, int row, qsizetype column, const QString& text);
// The new one becomes that row.
void addRow(const Sheet& sheet, Object& form, int row);
void deleteRow(const Sheet& sheet, Object& form, int row);

// What writes the draft into the form's table.
QList<Query> savesOf(const Sheet& sheet, const Object& form);
// What would bring the table's rows back to what they are now.
void keepOriginal(const Sheet& sheet, Object& table);
void draftOriginal(Object& table);

}  // namespace sample
