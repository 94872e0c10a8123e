#pragma once

#include <QByteArray>
#include <QList>
#include <QStringList>

namespace sample {

// The cells of an uploaded file: of the first page of a workbook, or of a text whose cells are parted by
// commas, semicolons or tabs. All rows have the same length. Throws a `Fault` for what is damaged, empty or
// too large.
QList<QStringList> cellsOf(const QByteArray& file);

}  // namespace sample
