#pragma once

#include "fl/Platform.h"
#include "platform/display/AnimatedImage.h"
#include "platform/display/Picture.h"

namespace fl {

// Keeps an animation fitted to the image that it plays in.
class GIFPlayer2 : public platform::AnimatedImage
{
    CLASS_NAME(GIFPlayer2, platform::AnimatedImage, "quorvane.fl.widget.GIFPlayer2")
public:
    void checkTransform();

protected:
    void frameShown() override { checkTransform(); }
};

// The picture of an image object, or behind a group. A GIF plays only when that is switched on; otherwise,
// and for all other files, it is a still picture.
class GIFImage : public platform::Picture
{
    CLASS_NAME(GIFImage, platform::Picture, "quorvane.fl.widget.GIFImage")
public:
    // Decides by the ending of the name in the parameter "imageName", or else of the whole address.
    static bool isGif(const Text& source);

    bool isAnimateGIF() const { return animates_; }
    // Takes effect when the next source is set, even if it is the same one.
    void setAnimateGIF(bool animates);

    // Null for a still picture.
    GIFPlayer2* gifPlayer() const;
    void stop();
    // Releases the animation, if there is one.
    void dispose();

    // The size that the animation is fitted to; NaN for the image's own size.
    double exactWidth = kNaN;
    double exactHeight = kNaN;

protected:
    void fetch(const Text& address) override;
    void updateDisplayList(double width, double height) override;

private:
    bool animates_ = false;
};

}  // namespace fl
