#pragma once

#include <QStringView>

namespace platform {

// If the place in the text is inside a number or date: where that begins, but not before `from`. Otherwise the
// place itself.
qsizetype numberBegin(QStringView text, qsizetype from, qsizetype place);
// The same for its end.
qsizetype numberEnd(QStringView text, qsizetype place);

}  // namespace platform
