#pragma once

#include <functional>

#include <QByteArray>
#include <QImage>

namespace platform {

// Reads a PNG, JPEG, GIF or SVG. Gives a null picture for anything else, and for one of more than 64 million
// pixels. An SVG may refer to its own parts, never to files or addresses.
//
// A picture too large for what `PictureMemory` allows has fewer pixels than its file. Its device pixel ratio
// says how many fewer, so `deviceIndependentSize` is always the size in the file.
QImage decodePicture(const QByteArray& bytes);

// Whether decoding it takes so long that a touch would wait noticeably.
bool isLargePicture(const QByteArray& bytes);
// Does the same in a thread of its own, for one picture after the other. The event loop then calls `decoded`.
void decodePictureAside(const QByteArray& bytes, const std::function<void(const QImage&)>& decoded);

}  // namespace platform
