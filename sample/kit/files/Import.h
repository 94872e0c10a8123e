#pragma once

#include <QByteArray>
#include <QList>
#include <QSet>
#include <QStringList>

namespace sample {

// The cells of an uploaded file. It is either a workbook, of which the first page counts, or a text with
// commas, semicolons or tabs between the cells. All rows have the same length. Throws a `Fault` when the file
// is damaged, empty or too large. `numeric` gets the columns in which a workbook has numbers. All other cells
// are texts.
QList<QStringList> cellsOf(const QByteArray& file, QSet<qsizetype>* numeric = nullptr);

}  // namespace sample
