#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/display/Geometry.h"

#include <QImage>

// Functions for views that show a picture from the server.

namespace fl {

class GIFImage;
class ScaleInfo;
class VSObject;
class VSObjectObj;

inline const Text kPictureNotLoaded = u"The picture could not be loaded.";

// Registers the views of images, gauges and similar objects.
void addPictureViews();

// The room for a picture: inside the borders, or one pixel inside the view where there are none.
platform::Rect pictureBounds(platform::Rect content, const VSObjectObj& view);

// The address of an image in the server's store, for the size of that view; empty without a name.
Text storedImageURL(const VSObjectObj& view, const Text& image, bool animates);
// The address of a picture that the server draws for an object, or for a part of it that the keys name.
Text drawnImageURL(const VSObject& view, const Text& keys);
// Loads a picture again, without using any cache.
void loadFresh(platform::Picture& picture, const Text& address);
// Places an image inside the view, depending on its info and on the alignment of its format.
void layoutStoredImage(GIFImage& image, const VSObjectObj& view, const ScaleInfo& scale, bool animates);

// The picture to be repeated as tiles; null unless the info asks for tiles and the picture isn't animated.
QImage tileOf(const platform::Picture& picture, const ScaleInfo& scale);
void paintTiles(platform::Surface& surface, const QImage& tile, platform::Size size);

}  // namespace fl
