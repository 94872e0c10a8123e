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

// The picture of an image object and behind a group. A GIF plays when that is switched on; anything else, and
// a GIF without it, is a still picture.
class GIFImage : public platform::Picture
{
    CLASS_NAME(GIFImage, platform::Picture, "quorvane.fl.widget.GIFImage")
public:
    // By the end of its name: that in the parameter "imageName", else that of the whole address.
    static bool isGif(const Text& source);

    bool isAnimateGIF() const { return animates_; }
    // Counts for the next source that is set, also when it is the same one.
    void setAnimateGIF(bool animates);

    // None for a still picture.
    GIFPlayer2* gifPlayer() const;
    void stop();
    // Lets go of an animation.
    void dispose();

    // What the animation fits in place of the image's own size; NaN leaves it to that.
    double exactWidth = kNaN;
    double exactHeight = kNaN;

protected:
    void fetch(const Text& address) override;
    void updateDisplayList(double width, double height) override;

private:
    bool animates_ = false;
};

}  // namespace fl
