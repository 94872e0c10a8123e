#pragma once

#include "platform/base/Callback.h"
#include "platform/base/Text.h"
#include "platform/net/Abortable.h"

#include <QByteArray>
#include <QImage>

namespace platform {

class HttpLoad;

// Fetches a picture and decodes it, some at a time. One that fails is asked for once more. It ends with
// exactly one of `complete` and `failed`, or silently when it is aborted. Like a request, it stays alive
// until its end, whoever holds it, and then lets go of its callbacks.
class PictureLoad : public Object, public Abortable
{
    CLASS_NAME(PictureLoad, Object, "quorvane.PictureLoad")
public:
    Callback<> complete;
    Callback<Text> failed;  // what went wrong

    // Abandons a load that is still under way.
    void load(const Text& address);
    void abort() override;

    bool isOpen() const { return bool(request_); }
    // Whether it has failed without a whole answer.
    bool isLost() const { return isLost_; }
    // The file as the server sent it, for playing an animation.
    const QByteArray& bytes() const { return bytes_; }
    // The decoded picture: the first frame of an animation, or a drawing at its own size; see
    // `decodePicture`.
    const QImage& picture() const { return picture_; }

private:
    void fetch();
    void begin();
    void receive();
    void show(const QImage& picture);
    void fail(const Text& reason);
    void letGo();

    Text address_;
    bool isRepeated_ = false;
    bool isUnderWay_ = false;
    bool isLost_ = false;
    Ref<HttpLoad> request_;
    QByteArray bytes_;
    QImage picture_;
};

}  // namespace platform
