#pragma once

#include <optional>

#include <QStringList>

namespace sample {

// What the cells of a column mean, wherever they come from. Each of these gives them as they are stored, and
// nothing when a cell is neither empty nor of that kind.

// Whether most of them are numbers with decimal commas. Then points in such a file separate thousands.
bool haveDecimalCommas(const QStringList& cells);
// Numbers, stored as 1234.5.
std::optional<QStringList> numbersIn(const QStringList& cells, bool haveCommas);
// Dates, stored as 2024-12-31. A time may follow. They are of one form, or clear each by itself. Nothing
// either when they could mean other days, too.
std::optional<QStringList> datesIn(const QStringList& cells);

}  // namespace sample
