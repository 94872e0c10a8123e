#include "platform/net/PictureLoad.h"

#include "platform/data/PictureDecoder.h"
#include "platform/net/Http.h"

#include <deque>

namespace platform {

namespace {

constexpr double kTimeLimit = 120'000;
// On a fast line, the files of more would fill the memory before they are decoded.
constexpr int kMostUnderWay = 6;

int underWay = 0;

std::deque<Weak<PictureLoad>>& waiting()
{
    static std::deque<Weak<PictureLoad>> all;
    return all;
}

}  // namespace

void PictureLoad::load(const Text& address)
{
    if (request_)
        request_->abort();
    address_ = address;
    isRepeated_ = false;
    fetch();
}

void PictureLoad::fetch()
{
    const Ref<PictureLoad> self = this;
    bytes_.clear();
    picture_ = {};
    request_ = make<HttpLoad>();
    request_->complete = [self] { self->receive(); };
    request_->ioFailure = [self](const Text& reason) {
        self->isLost_ = self->request_->status() < 400;
        self->fail(reason);
    };
    request_->securityFailure = request_->ioFailure;
    if (isUnderWay_ || underWay < kMostUnderWay)
        begin();
    else
        waiting().emplace_back(this);
}

void PictureLoad::begin()
{
    if (!std::exchange(isUnderWay_, true))
        ++underWay;
    request_->get({.address = address_, .timeLimit = kTimeLimit, .isPicture = true});
}

void PictureLoad::abort()
{
    const Ref<PictureLoad> self = this;
    if (request_)
        request_->abort();
    letGo();
}

void PictureLoad::receive()
{
    bytes_ = request_->body();
    isLost_ = false;
    // While the picture is decoded, the load may be aborted, or get something else to load.
    decodePictureAside(bytes_, [self = Ref(this), request = request_](const QImage& picture) {
        if (self->request_ == request)
            self->show(picture);
    });
}

void PictureLoad::show(const QImage& picture)
{
    picture_ = picture;
    if (picture_.isNull())
        return fail(u"Not a picture");
    const Callback<> call = complete;
    letGo();
    call();
}

void PictureLoad::fail(const Text& reason)
{
    // The server may have closed all other connections as well.
    if (request_->status() == 0)
        renewConnections();
    if (!std::exchange(isRepeated_, true))
        return fetch();
    const Callback<Text> call = failed;
    letGo();
    call(reason);
}

void PictureLoad::letGo()
{
    request_.reset();
    complete = nullptr;
    failed = nullptr;
    if (std::exchange(isUnderWay_, false))
        --underWay;
    while (underWay < kMostUnderWay && !waiting().empty()) {
        const Ref<PictureLoad> next = waiting().front().lock();
        waiting().pop_front();
        if (next && next->request_ && !next->isUnderWay_)
            next->begin();
    }
}

}  // namespace platform
