#pragma once

#include <QByteArray>
#include <QList>
#include <QStringList>

namespace sample {

// The cells of an uploaded file. It is either a workbook, of which the first page counts, or a text with
// commas, semicolons or tabs between the cells. All rows have the same length. Throws a `Fault` when the file
// is damaged, empty or too large.
QList<QStringList> cellsOf(const QByteArray& file);
// Otherwise it is a text.
bool isWorkbook(const QByteArray& file);

}  // namespace sample
