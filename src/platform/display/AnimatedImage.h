#pragma once

#include "platform/base/Clock.h"
#include "platform/display/Bitmap.h"

#include <vector>

namespace platform {

class PictureLoad;

// Plays a GIF. It is fetched and starts by itself; then `complete` is sent, or `unreadable` when what came is
// no GIF, or `failed` when nothing came. Frames count from 1.
class AnimatedImage : public Graphic
{
    CLASS_NAME(AnimatedImage, Graphic, "quorvane.AnimatedImage")
public:
    ~AnimatedImage() override;

    struct Frame
    {
        QImage image;
        double delay;  // milliseconds
    };

    // Abandons what is still on its way.
    void load(const Text& address);
    // False, and `unreadable`, when it is no GIF.
    bool read(const QByteArray& gif);

    int frameCount() const { return int(frames_.size()); }
    const Frame& frame(int number) const;
    // 0 before there is any.
    int currentFrame() const { return current_; }
    bool isPlaying() const { return timer_ && timer_->isRunning(); }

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
    void show(int number);
    void showNext();

    std::vector<Frame> frames_;
    int current_ = 0;
    // How often the animation still starts again; -1 is endless.
    int repeats_ = -1;
    int repeatsLeft_ = -1;
    Ref<Timer> timer_;
    Ref<PictureLoad> request_;
};

}  // namespace platform
