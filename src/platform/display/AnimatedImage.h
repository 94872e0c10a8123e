#pragma once

#include "platform/base/Clock.h"
#include "platform/display/Bitmap.h"

#include <memory>

namespace platform {

class PictureLoad;

// Plays a GIF. It is fetched and starts by itself; then `complete` is sent, or `unreadable` when what came is
// no GIF, or `failed` when nothing came. Frames count from 1, and only the current one is in memory; one that
// would take too much shows its first frame alone.
//
// Each frame has its time from when it is painted, so an animation rests while it isn't on the screen.
class AnimatedImage : public Graphic
{
    CLASS_NAME(AnimatedImage, Graphic, "quorvane.AnimatedImage")
public:
    AnimatedImage();
    ~AnimatedImage() override;

    // Abandons what is still on its way.
    void load(const Text& address);
    // False, and `unreadable`, when it is no GIF.
    bool read(const QByteArray& gif);

    int frameCount() const { return frameCount_; }
    // 0 before there is any.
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
    // After each frame that was shown.
    virtual void frameShown() {}

private:
    class Film;

    // False where the film is damaged.
    bool takeFrame(int number);
    bool showFrame(int number);
    void showNext();

    // None for a still picture.
    std::unique_ptr<Film> film_;
    QImage image_;
    double delay_ = 0;
    int frameCount_ = 0;
    int current_ = 0;
    bool isPlaying_ = false;
    // How often the animation still starts again; -1 is endless.
    int repeats_ = -1;
    int repeatsLeft_ = -1;
    Ref<Timer> timer_;
    Ref<PictureLoad> request_;
};

}  // namespace platform
