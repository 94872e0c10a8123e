#pragma once

#include <QStringView>

namespace platform {

// Where the number or date begins that a place in a text lies inside, but not before `from`; the place itself
// when it lies in none.
qsizetype numberBegin(QStringView text, qsizetype from, qsizetype place);
// Where it ends.
qsizetype numberEnd(QStringView text, qsizetype place);

}  // namespace platform
