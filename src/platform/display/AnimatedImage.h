#pragma once

#include "platform/base/Clock.h"
#include "platform/display/Bitmap.h"

#include <memory>

namespace platform {

class PictureLoad;

// Plays a GIF. Once fetched, it starts by itself and sends `complete`. It sends `unreadable` when what came
// is no GIF, and `failed` when nothing came. Frames count from 1, and only the current one is in memory.
//
// A frame's time begins when it is painted, so an animation rests while it isn't on the screen.
class AnimatedImage : public Graphic
{
    CLASS_NAME(AnimatedImage, Graphic, "quorvane.AnimatedImage")
public:
    AnimatedImage();
    ~AnimatedImage() override;

    // Abandons what is still on its way.
    void load(const Text& address);
    // Gives false and sends `unreadable` when the bytes are no GIF. The first frame is all that is shown of an
    // animation that would take too much memory.
    bool read(const QByteArray& gif, const QImage& firstFrame);

    int frameCount() const { return frameCount_; }
    // 0 before the first one.
    int currentFrame() const { return current_; }
    // How long the current frame shows, in milliseconds.
    double delay() const { return delay_; }
    // Whether the next frame will follow.
    bool isPlaying() const { return isPlaying_; }

    void play();
    void stop();
    void restart();
    // Forgets all frames.
    void release();

    Size naturalSize() const override;
    void paintContent(Canvas& canvas) override;

protected:
    // Called after each frame that was shown.
    virtual void frameShown() {}

private:
    class Film;

    // False when the data is damaged.
    bool takeFrame(int number);
    bool showFrame(int number);
    void showNext();

    // Null for a still picture.
    std::unique_ptr<Film> film_;
    QImage image_;
    double delay_ = 0;
    int frameCount_ = 0;
    int current_ = 0;
    bool isPlaying_ = false;
    // How many more times the animation starts over; -1 means endlessly.
    int repeats_ = -1;
    int repeatsLeft_ = -1;
    Ref<Timer> timer_;
    Ref<PictureLoad> request_;
};

}  // namespace platform
