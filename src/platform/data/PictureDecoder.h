#pragma once

#include <functional>

#include <QByteArray>
#include <QImage>

namespace platform {

// Reads a PNG, JPEG, GIF or SVG. Gives a null picture for anything else, and for one that would take too much
// memory. An SVG may refer to its own parts and hold a few PNG and JPEG, but never name files or addresses.
//
// A picture too large for what `PictureMemory` allows has fewer pixels than its file. Its device pixel ratio
// says how many fewer, so `deviceIndependentSize` is always the size in the file.
QImage decodePicture(const QByteArray& bytes);

// Does the same beside the user's work, the smallest files first. The event loop then calls `decoded`, with a
// null picture for one that takes too long.
void decodePictureAside(const QByteArray& bytes, const std::function<void(const QImage&)>& decoded);
// How many of these calls are still to come.
std::size_t picturesUnderWay();

}  // namespace platform
