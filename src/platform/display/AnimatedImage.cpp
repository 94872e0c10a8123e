#include "platform/display/AnimatedImage.h"

#include "platform/data/PictureMemory.h"
#include "platform/display/InputEvents.h"
#include "platform/net/PictureLoad.h"

#include <QBuffer>
#include <QImageReader>

namespace platform {

namespace {

// In milliseconds. Files with a shorter delay mean the usual one.
constexpr double kShortestDelay = 20;
constexpr double kUsualDelay = 100;

}  // namespace

// Gives the frames of a GIF one after the other.
class AnimatedImage::Film
{
public:
    explicit Film(const QByteArray& gif) : memory_(bytesOf(gif))
    {
        file_.setData(gif);
        rewind();
    }

    // The memory needed for playing: the file, the picture that the next frame is painted over, and a copy to
    // show.
    static qsizetype bytesOf(const QByteArray& gif)
    {
        QBuffer file;
        file.setData(gif);
        const QSize size = QImageReader(&file, "gif").size();
        return gif.size() + 2 * 4 * qsizetype(size.width()) * size.height();
    }

    void rewind()
    {
        file_.close();
        reader_ = std::make_unique<QImageReader>(&file_, "gif");
    }
    int frameCount() const { return reader_->imageCount(); }
    // How often the animation starts over; -1 means endlessly.
    int repeats() const { return reader_->loopCount(); }
    QImage next()
    {
        QImage image = reader_->read();
        image.convertTo(QImage::Format_ARGB32_Premultiplied);
        return image;
    }
    // The delay of the frame that was read last.
    double delay() const
    {
        const double delay = reader_->nextImageDelay();
        return delay < kShortestDelay ? kUsualDelay : delay;
    }

private:
    const PictureMemory memory_;
    QBuffer file_;
    std::unique_ptr<QImageReader> reader_;
};

AnimatedImage::AnimatedImage() = default;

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
    request_->complete = Callback<>(this, [this] {
        const Ref<PictureLoad> request = std::exchange(request_, {});
        read(request->bytes(), request->picture());
    });
    request_->failed = Callback<Text>(this, [this, address](const Text&) {
        const Ref<PictureLoad> request = std::exchange(request_, {});
        if (!request->bytes().isEmpty())
            return void(read(request->bytes(), {}));
        const Ref<Event> event = make<Event>(on::failed);
        event->data = address;
        send(event);
    });
    request_->load(address);
}

bool AnimatedImage::read(const QByteArray& gif, const QImage& firstFrame)
{
    release();
    if (gif.startsWith("GIF") && Film::bytesOf(gif) > PictureMemory::allowance()) {
        image_ = firstFrame;
        frameCount_ = current_ = image_.isNull() ? 0 : 1;
    } else {
        film_ = std::make_unique<Film>(gif);
        frameCount_ = film_->frameCount();
        repeats_ = repeatsLeft_ = film_->repeats();
        takeFrame(1);
    }
    if (image_.isNull()) {
        release();
        send(on::unreadable);
        return false;
    }
    takeNaturalSize();
    play();
    frameShown();
    send(on::complete);
    return true;
}

void AnimatedImage::play()
{
    isPlaying_ = film_ && frameCount_ > 1;
    surfaceChanged();
}

void AnimatedImage::stop()
{
    isPlaying_ = false;
    timer_.reset();
}

void AnimatedImage::restart()
{
    if (!film_)
        return;
    repeatsLeft_ = repeats_;
    stop();
    play();
    showFrame(1);
}

void AnimatedImage::release()
{
    stop();
    film_.reset();
    image_ = {};
    frameCount_ = current_ = 0;
    surfaceChanged();
}

bool AnimatedImage::takeFrame(int number)
{
    if (number == 1)
        film_->rewind();
    const QImage image = film_->next();
    if (image.isNull())
        return false;
    image_ = image;
    delay_ = film_->delay();
    current_ = number;
    return true;
}

bool AnimatedImage::showFrame(int number)
{
    if (!takeFrame(number))
        return false;
    surfaceChanged();
    // Called last, since it may stop the animation.
    frameShown();
    return true;
}

void AnimatedImage::showNext()
{
    timer_.reset();
    if (current_ < frameCount_ && showFrame(current_ + 1))
        return;
    if (repeatsLeft_ == 0)
        return stop();
    if (repeatsLeft_ > 0)
        --repeatsLeft_;
    showFrame(1);
}

Size AnimatedImage::naturalSize() const
{
    const QSizeF size = image_.deviceIndependentSize();
    return {size.width(), size.height()};
}

void AnimatedImage::paintContent(Canvas& canvas)
{
    if (current_ == 0)
        return;
    paintImage(canvas, image_, {0, 0, width(), height()}, isSmooth());
    if (!isPlaying_ || timer_)
        return;
    timer_ = make<Timer>(delay_, 1, Callback<>(this, [this] { showNext(); }));
    timer_->start();
}

}  // namespace platform
