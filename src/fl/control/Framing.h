#pragma once

#include <QByteArray>

namespace fl {

// A message as the server reads it: the number of its UTF-16 units, the number of chunks, and the chunks,
// each UTF-8 behind a 16-bit byte length.
QByteArray frameMessage(const QByteArray& utf8);

}  // namespace fl
