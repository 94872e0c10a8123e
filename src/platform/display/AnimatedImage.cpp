#include "platform/display/AnimatedImage.h"

#include "platform/display/InputEvents.h"
#include "platform/net/PictureLoad.h"

#include <QBuffer>
#include <QImageReader>

namespace platform {

namespace {

// Files that name hardly any delay mean "as usual".
constexpr double kShortestDelay = 20;
constexpr double kUsualDelay = 100;
// All frames together; what a file has beyond is left out.
constexpr qsizetype kMostBytes = 128 * 1024 * 1024;

}  // namespace

AnimatedImage::~AnimatedImage()
{
    if (request_)
        request_->abort();
}

void AnimatedImage::load(const Text& address)
{
    if (request_)
        request_->abort();
    request_ = make<PictureLoad>();
    request_->complete = Callback<>(this, [this] { read(std::exchange(request_, {})->bytes()); });
    request_->failed = Callback<Text>(this, [this, address](const Text&) {
        const Ref<PictureLoad> request = std::exchange(request_, {});
        if (!request->bytes().isEmpty())
            return void(read(request->bytes()));
        const Ref<Event> event = make<Event>(on::failed);
        event->data = address;
        send(event);
    });
    request_->load(address);
}

bool AnimatedImage::read(const QByteArray& gif)
{
    release();
    QBuffer buffer;
    buffer.setData(gif);
    QImageReader reader(&buffer, "gif");
    qsizetype bytes = 0;
    while (bytes < kMostBytes) {
        QImage image = reader.read();
        if (image.isNull())
            break;
        image.convertTo(QImage::Format_ARGB32_Premultiplied);
        bytes += image.sizeInBytes();
        const double delay = reader.nextImageDelay();
        frames_.push_back({std::move(image), delay < kShortestDelay ? kUsualDelay : delay});
    }
    if (frames_.empty()) {
        send(on::unreadable);
        return false;
    }
    repeats_ = reader.loopCount();
    takeNaturalSize();
    restart();
    send(on::complete);
    return true;
}

const AnimatedImage::Frame& AnimatedImage::frame(int number) const
{
    if (number < 1 || number > frameCount())
        detail::throwMissing("no such frame");
    return frames_[number - 1];
}

void AnimatedImage::play()
{
    if (frames_.size() < 2 || isPlaying())
        return;
    timer_ = make<Timer>(frame(current_).delay, 1, Callback<>(this, [this] { showNext(); }));
    timer_->start();
}

void AnimatedImage::stop()
{
    timer_.reset();
}

void AnimatedImage::restart()
{
    if (frames_.empty())
        return;
    repeatsLeft_ = repeats_;
    show(1);
}

void AnimatedImage::release()
{
    stop();
    frames_.clear();
    current_ = 0;
    surfaceChanged();
}

void AnimatedImage::show(int number)
{
    current_ = number;
    stop();
    play();
    surfaceChanged();
    // Last: it may stop the animation.
    frameShown();
}

void AnimatedImage::showNext()
{
    const bool isLast = current_ == frameCount();
    if (isLast && repeatsLeft_ == 0)
        return;
    if (isLast && repeatsLeft_ > 0)
        --repeatsLeft_;
    show(isLast ? 1 : current_ + 1);
}

Size AnimatedImage::naturalSize() const
{
    return frames_.empty() ? Size()
                           : Size{double(frames_[0].image.width()), double(frames_[0].image.height())};
}

void AnimatedImage::paintContent(Canvas& canvas)
{
    if (current_ > 0)
        paintImage(canvas, frame(current_).image, {0, 0, width(), height()}, isSmooth());
}

}  // namespace platform
