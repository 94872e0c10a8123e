#include "fl/control/XMLWebHandler.h"

#include "fl/AppHost.h"
#include "fl/ContextManager.h"
#include "fl/control/Framing.h"
#include "fl/control/TimerContext.h"
#include "fl/util/Elements.h"
#include "fl/util/EventQueue.h"

#include <QUrl>

namespace fl {

namespace {

struct OpenLoads
{
    std::vector<IRef<platform::Abortable>> open;
    std::vector<IRef<platform::Abortable>> completed;

    void removeCompleted()
    {
        for (const auto& load : std::exchange(completed, {})) {
            const auto place = std::find(open.begin(), open.end(), load);
            if (place != open.end())
                open.erase(place);
        }
    }
};

// A login page or a proxy has answered, and let nothing through to the server.
bool isFromElsewhere(int status)
{
    return (status >= 300 && status < 400) || status == 407 || status == 511;
}

OpenLoads& loads()
{
    static OpenLoads instance;
    return instance;
}

}  // namespace

void XMLWebHandler::executeCommunication(Over over)
{
    tryCount_ = 0;
    hasArrived_ = false;
    isRepeated_ = bool(over);
    server_ = ContextManager::getUri();
    over_ = std::move(over);
    const Ref<XMLWebHandler> self(this);
    executeCommunication0();
}

void XMLWebHandler::sendOnce(Callback<> ended)
{
    ended_ = std::move(ended);
    executeCommunication();
}

void XMLWebHandler::executeCommunication0()
{
    if (tryCount_ == 0 && context_ && !context_->isViewLoaded())
        return finish(COMMUNICATION_FAILED);

    ++tryCount_;
    platform::HttpRequest request;
    request.address = address();
    request.contentType = "octet-stream";
    request.body = message();
    request.isOnce = isUnsure();
    uploadSize_ = double(request.body.size());

    // The load holds this exchange, which holds the load, until one of them ends.
    const Ref<XMLWebHandler> self(this);
    const Ref<platform::HttpLoad> loader = loader_ = make<platform::HttpLoad>();
    loader->opened = [self] { self->hasArrived_ = true; };
    loader->complete = [self] { self->communicationOver(End::complete); };
    loader->ioFailure = [self, load = loader.get(), hadArrived = hasArrived_](const Text& reason) {
        if (isFromElsewhere(load->status())) {
            self->hasArrived_ = hadArrived;
            self->diversion_ = reason;
        }
        self->communicationOver(End::ioFailure);
    };
    loader->securityFailure = [self](const Text& reason) {
        self->refusal_ = reason;
        self->communicationOver(End::securityFailure);
    };
    if (over_ && TimerContext::isTurnOn())
        loader->progress = [self](double loaded, double total) { self->progress(loaded, total); };
    state_ = UNKNOWN;
    diversion_ = {};
    if (isRepeated_)
        registerLoader(loader);
    loaderTimer_ = make<Timer>(TIMEOUT, 1, Callback<>(this, &XMLWebHandler::timeOut));
    loaderTimer_->start();
    loader->post(request);
}

void XMLWebHandler::cancelCommunication()
{
    tryCount_ = RETRY_LIMIT;
    timeOut();
}

void XMLWebHandler::timeOut()
{
    if (!loader_ || !loader_->isOpen())
        return;
    const Ref<XMLWebHandler> self(this);
    loader_->abort();
    communicationOver(End::ioFailure);
}

void XMLWebHandler::communicationOver(End end)
{
    loaderTimer_.reset();
    const Ref<platform::HttpLoad> loader = std::exchange(loader_, {});
    completeLoader(loader);
    std::exchange(ended_, {})();
    // The server or a router may have closed the connection, and all others as well, without a word.
    if (end == End::ioFailure && loader->status() == 0)
        platform::renewConnections();

    if (end == End::ioFailure && isRepeated_ && tryCount_ < RETRY_LIMIT && (mayRepeat() || !hasArrived_))
        return executeCommunication0();
    if (end != End::complete)
        return finish(COMMUNICATION_FAILED);
    if (!over_)
        return;
    readReply(loader->body());
    processOver();
    finish(state_);
}

void XMLWebHandler::finish(int state)
{
    state_ = state;
    std::exchange(over_, {})(*this);
}

void XMLWebHandler::readReply(const QByteArray& packed)
{
    downloadSize_ = double(packed.size());
    state_ = TRANSACTION_FAILED;
    platform::guarded([&] {
        const QByteArray reply = platform::inflate(packed);
        downloadSize_ = double(reply.size());
        if (reply.contains("session_time_out"))
            state_ = SESSION_FAILED;
        else if (isBinaryEvent())
            readBinary(reply);
        else
            readDocument(reply);
    });
}

void XMLWebHandler::readBinary(const QByteArray& reply)
{
    ByteReader bytes(reply);
    const bool isSuccessful = bytes.readFlag();
    resData_ = std::move(bytes);
    state_ = isSuccessful ? TRANSACTION_SUCCESSFUL : TRANSACTION_FAILED;
}

void XMLWebHandler::readDocument(const QByteArray& reply)
{
    const Xml document = Xml::parse(reply);
    const Xml head = document.child("head");
    for (const Xml& property : named(head, "property")) {
        resHeadMap_.put(Tool::parseVNode(property, "name"), Tool::parseVNode(property, "value"));
        if (resHeadMap_.size() > kMostKeys)
            return;
    }
    resBody_ = document.child("body");
    if (resBody_ && Tool::parseVNode(head, "__successful__") == u"true")
        state_ = TRANSACTION_SUCCESSFUL;
}

void XMLWebHandler::clear()
{
    reqHeadMap_.clear();
    resHeadMap_.clear();
    reqBody_ = {};
    resBody_ = {};
    resData_.reset();
    over_ = {};
}

Text XMLWebHandler::address() const
{
    Text address = server_ + u"?op=" + handler_ + u"&fromMobile=true";
    const Text id = AppHost::get().sessionId();
    if (id.isNoneOrEmpty())
        return address;
    // The session's id came from outside and must not add parameters.
    return address + u"&_sessionid_=" +
           Text(QString::fromLatin1(QUrl::toPercentEncoding(id.string(), "!$'()*,:=@/")));
}

QByteArray XMLWebHandler::message() const
{
    Xml head("head");
    Tool::genPropertyNode(head, u"__operation__", operation_);
    for (const SimpleMap::Entry& property : reqHeadMap_) {
        if (property.value)
            Tool::genPropertyNode(head, property.key.text(), textOf(property.value));
    }
    return platform::deflate(
        frameMessage("<?xml version=\"1.0\" encoding=\"utf-8\"?><xmlMessage>" + head.write() +
                     (reqBody_ ? reqBody_.write() : QByteArray("<body/>")) + "</xmlMessage>"));
}

void XMLWebHandler::registerLoader(const IRef<platform::Abortable>& load)
{
    loads().open.push_back(load);
}

void XMLWebHandler::completeLoader(const IRef<platform::Abortable>& load)
{
    loads().completed.push_back(load);
    EventQueue::getEventQueue().addEvent(
        u"removeLoaders", [] { loads().removeCompleted(); }, 500);
}

void XMLWebHandler::closeAll()
{
    loads().removeCompleted();
    while (!loads().open.empty()) {
        const IRef<platform::Abortable> load = loads().open.front();
        loads().open.erase(loads().open.begin());
        platform::guarded([&] { load->abort(); });
    }
}

}  // namespace fl
