#pragma once

#include "fl/Platform.h"
#include "platform/display/Geometry.h"

#include <QImage>

// What the views share that show a picture of the server.

namespace platform {
class Picture;
class Surface;
}  // namespace platform

namespace fl {

class GIFImage;
class ScaleInfo;
class VSObjectObj;

// Makes the views of images, gauges and their like known.
void addPictureViews();

// The margin around a picture: the border, or one pixel without one. The second gives what is left between
// two margins.
inline double pictureEdge(double contentEdge)
{
    return contentEdge == 0 ? 1 : contentEdge;
}
inline double pictureSide(double contentSide, double side)
{
    return contentSide == side ? side - 2 : contentSide;
}

// The address of an image in the server's store, for the content of that view; none without a name.
Text storedImageURL(const VSObjectObj& view, const Text& image, bool animates);
// Asks for the picture anew each time, so that no cache answers.
void loadFresh(platform::Picture& picture, const Text& address);
// Places the image in the view's content, as its info and the alignment of its format say.
void layoutStoredImage(GIFImage& image, const VSObjectObj& view, const ScaleInfo& scale, bool animates);

// The pixels to repeat: none unless the info asks for that and the picture is a still one.
QImage tileOf(const platform::Picture& picture, const ScaleInfo& scale);
void paintTiles(platform::Surface& surface, const QImage& tile, platform::Size size);

}  // namespace fl
