#pragma once

#include <QByteArray>
#include <QImage>

namespace platform {

// Reads a PNG, JPEG, GIF or SVG. A null picture for anything else, and for one of more than 64 million
// pixels. A drawing may refer to what it holds itself, never to files or addresses.
QImage decodePicture(const QByteArray& bytes);

}  // namespace platform
