#pragma once

#include <QByteArray>
#include <QImage>

namespace platform {

// Reads a PNG, JPEG, GIF or SVG. A null picture for anything else, and for one of more than 64 million
// pixels. A drawing may refer to what it holds itself, never to files or addresses.
//
// One for which there is no room (`PictureMemory`) has fewer pixels than the file. Its device pixel ratio
// says how many, so `deviceIndependentSize` is always that of the file.
QImage decodePicture(const QByteArray& bytes);

}  // namespace platform
