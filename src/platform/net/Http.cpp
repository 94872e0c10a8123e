#include "platform/net/Http.h"

#include "platform/base/Clock.h"
#include "platform/base/Guard.h"
#include "platform/base/Value.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <cstring>

#include <QCoreApplication>
#include <QNetworkAccessManager>
#include <QNetworkCookieJar>
#include <QNetworkInterface>
#include <QNetworkReply>
#include <QPointer>

namespace platform {

namespace {

// In bytes. The first one also holds for exported files.
constexpr qint64 kLargestBody = 128 << 20;
constexpr qint64 kLargestPicture = 16 << 20;
constexpr int kMostRedirects = 10;
// In milliseconds. An open sheet is heard of each minute, unless the computer was asleep.
constexpr double kLongestSilence = 90'000;
// Many servers close a connection after five seconds without a request.
constexpr double kLongestRest = 4'000;

// Qt repeats a request when its connection closes without an answer. A body that can be read only once
// prevents that.
class SingleUseBody : public QIODevice
{
public:
    explicit SingleUseBody(QByteArray bytes) : bytes_(std::move(bytes)) { open(ReadOnly | Unbuffered); }

    bool isSequential() const override { return true; }
    bool reset() override { return false; }
    qint64 bytesAvailable() const override { return bytes_.size() - position_; }

protected:
    qint64 readData(char* data, qint64 most) override
    {
        const qint64 count = std::min(most, bytesAvailable());
        if (count == 0)
            return -1;
        std::copy_n(bytes_.constData() + position_, count, data);
        position_ += count;
        return count;
    }
    qint64 writeData(const char*, qint64) override { return -1; }

private:
    const QByteArray bytes_;
    qint64 position_ = 0;
};

// Keeps events from its parent that other threads have sent already.
class Deafness : public QObject
{
public:
    explicit Deafness(QObject* parent) : QObject(parent) { parent->installEventFilter(this); }

    bool eventFilter(QObject*, QEvent* event) override { return event->type() == QEvent::MetaCall; }
};

// Gets rid of a reply. It may fail only once, and aborting it counts as a failure. A reply that has failed is
// about to finish by itself. One that is aborted must not hear of a failure that Qt's thread has sent
// already.
void discard(QNetworkReply* reply)
{
    if (reply->isRunning() && reply->error() != QNetworkReply::NoError) {
        QObject::connect(reply, &QNetworkReply::finished, reply, &QObject::deleteLater);
        return;
    }
    reply->abort();
    new Deafness(reply);
    reply->deleteLater();
}

QPointer<QNetworkAccessManager> managers[2];
// When they were made, or an answer came, by the wall clock, since the other one may sleep as well.
double lastHeard = 0;
// When an event went out. Unless another one is under way, the next one takes a connection that was in use
// then.
double lastSent = 0;
// Those of this device when they were made. Connections from other ones lead nowhere any more.
QList<QHostAddress> ownAddresses;

// There is one for events and one for pictures, each with its own connections; both share one cookie store.
void makeManagers(QNetworkCookieJar* cookies)
{
    lastHeard = Clock::wall();
    ownAddresses = QNetworkInterface::allAddresses();
    for (auto& manager : managers) {
        manager = new QNetworkAccessManager(qApp);
        manager->setCookieJar(cookies);
        cookies->setParent(qApp);
    }
}

bool isIdle(const QNetworkAccessManager& manager)
{
    const QList<QNetworkReply*> replies = manager.findChildren<QNetworkReply*>();
    return std::ranges::none_of(replies, &QNetworkReply::isRunning);
}

QNetworkAccessManager& manager(const HttpRequest& request)
{
    if (!managers[0]) {
        makeManagers(new QNetworkCookieJar(qApp));
        // Their threads need the application until they have ended.
        qAddPostRoutine([] { qDeleteAll(qApp->findChildren<QNetworkAccessManager*>()); });
    } else if (std::abs(Clock::wall() - lastHeard) > kLongestSilence ||
               (request.isOnce &&
                (std::abs(Clock::wall() - lastSent) > kLongestRest || !isIdle(*managers[0]))) ||
               ownAddresses != QNetworkInterface::allAddresses()) {
        renewConnections();
    }
    if (!request.isPicture)
        lastSent = Clock::wall();
    return *managers[request.isPicture];
}

// Ends a manager as soon as nothing is under way there.
void retire(QNetworkAccessManager* manager)
{
    const auto endWhenIdle = [manager] {
        if (isIdle(*manager))
            manager->deleteLater();
    };
    QObject::connect(manager, &QNetworkAccessManager::finished, manager, endWhenIdle, Qt::QueuedConnection);
    QMetaObject::invokeMethod(manager, endWhenIdle, Qt::QueuedConnection);
}

// Qt joins repeated headers with a comma, cookies with a line break.
void splitHeader(const QByteArray& joined, std::vector<QByteArray>& values)
{
    bool isQuoted = false;
    qsizetype start = 0;
    for (qsizetype i = 0; i < joined.size(); ++i) {
        const char c = joined[i];
        if (c == '"') {
            isQuoted = !isQuoted;
        } else if (isQuoted && c == '\\') {
            ++i;
        } else if (!isQuoted && (c == ',' || c == '\n')) {
            values.push_back(joined.mid(start, i - start).trimmed());
            start = i + 1;
        }
    }
    values.push_back(joined.mid(start).trimmed());
}

bool isEscape(const QByteArray& text, qsizetype at)
{
    return at + 2 < text.size() && std::isxdigit(quint8(text[at + 1])) && std::isxdigit(quint8(text[at + 2]));
}

bool isAllowed(char c)
{
    return c > ' ' && c < 0x7f && !std::strchr("\"#<>\\^`{|}", c);
}

// What else an address holds may be secret.
Text placeOf(const QUrl& address)
{
    return Text(address.toString(QUrl::FullyEncoded | QUrl::RemoveUserInfo | QUrl::RemoveQuery |
                                 QUrl::RemoveFragment));
}

}  // namespace

// One attempt: a request and, for a GET, the requests that it is redirected to. It keeps the load alive until
// it ends.
class HttpLoad::Job : public QObject
{
public:
    Job(HttpLoad* load, const char* method, const HttpRequest& request)
        : QObject(&manager(request)), load_(load), method_(method), request_(request)
    {
        if (request.timeLimit > 0) {
            limit_ = make<Timer>(request.timeLimit, 1,
                                 Callback<>(load, [this] { fail(u"The time limit is over"); }));
            limit_->start();
        }
    }
    ~Job() override { letGo(); }

    void send(const QUrl& url)
    {
        // Qt would also read files and resources.
        if (url.scheme() != u"http" && url.scheme() != u"https") {
            end(&HttpLoad::securityFailure, u"Not the address of a server");
            return;
        }
        QNetworkRequest wire(url);
        wire.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::ManualRedirectPolicy);
        wire.setAttribute(QNetworkRequest::Http2AllowedAttribute, false);
        wire.setAttribute(QNetworkRequest::DoNotBufferUploadDataAttribute, true);
        wire.setHeader(QNetworkRequest::ContentLengthHeader, request_.body.size());
        wire.setRawHeader("Accept-Encoding", "identity");
        if (!request_.contentType.isEmpty())
            wire.setRawHeader("Content-Type", request_.contentType);
        for (const HttpHeader& header : request_.headers)
            wire.setRawHeader(header.name, header.value);

        auto* body = new SingleUseBody(request_.body);
        reply_ = static_cast<QNetworkAccessManager*>(parent())->sendCustomRequest(wire, method_, body);
        body->setParent(reply_);
        on(&QNetworkReply::requestSent, [this] { open(); });
        // Qt doesn't tell when it has sent a request without a body.
        on(&QNetworkReply::metaDataChanged, [this] { open(); });
        on(&QNetworkReply::downloadProgress,
           [this](qint64 received, qint64 all) { progress(received, all); });
        if (load_->part)
            on(&QNetworkReply::readyRead, [this] { takePart(); });
        else if (request_.isPicture)
            on(&QNetworkReply::readyRead, [this] { checkPicture(); });
        on(&QNetworkReply::finished, [this] { finish(); });
    }

    // Ends the attempt without calling anyone.
    Ref<HttpLoad> stop()
    {
        dropReply();
        deleteLater();
        return letGo();
    }

private:
    template <class Signal, class Run>
    void on(Signal signal, Run run)
    {
        connect(reply_, signal, this, [run](auto... values) { guarded([&] { run(values...); }); });
    }

    void dropReply()
    {
        if (!reply_)
            return;
        reply_->disconnect(this);
        discard(std::exchange(reply_, nullptr));
    }

    Ref<HttpLoad> letGo()
    {
        limit_.reset();
        if (load_)
            load_->job_ = nullptr;
        return std::move(load_);
    }

    void open() { std::exchange(load_->opened, nullptr)(); }

    void progress(qint64 received, qint64 all)
    {
        if (received > kLargestBody)
            fail(u"The answer is too large");
        else
            load_->progress(double(received), all < 0 ? kNaN : double(all));
    }

    // Several may come at once, so this one doesn't wait for the next sign of progress.
    void checkPicture()
    {
        const qint64 told = reply_->header(QNetworkRequest::ContentLengthHeader).toLongLong();
        if (std::max(told, reply_->bytesAvailable()) > kLargestPicture)
            fail(u"The picture is too large");
    }

    void readHead()
    {
        load_->status_ = reply_->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
        load_->headers_ = reply_->rawHeaderPairs();
        if (load_->status_ > 0)
            lastHeard = Clock::wall();
    }

    // The callback may end the attempt.
    void takePart()
    {
        readHead();
        const Ref<HttpLoad> load = load_;
        if (load->part && load->status_ >= 200 && load->status_ < 300)
            load->part(reply_->readAll());
    }

    void finish()
    {
        takePart();
        if (!load_)
            return;
        load_->body_ = reply_->readAll();

        // A POST is never redirected.
        const int leastFailure = std::strcmp(method_, "POST") == 0 ? 300 : 400;
        const QByteArray next = reply_->rawHeader("Location");
        if (reply_->error() == QNetworkReply::SslHandshakeFailedError)
            end(&HttpLoad::securityFailure, Text(reply_->errorString()));
        else if (load_->status_ >= leastFailure && load_->status_ < 400 && !next.isEmpty())
            fail(u"The server leads to\n" + placeOf(reply_->url().resolved(QUrl::fromEncoded(next))));
        else if (load_->status_ >= leastFailure)
            fail(Text(QStringLiteral("The server answered with status %1").arg(load_->status_)));
        else if (load_->status_ >= 300 && !next.isEmpty())
            follow(reply_->url(), QUrl::fromEncoded(next));
        else if (reply_->error() != QNetworkReply::NoError)
            fail(Text(reply_->errorString()));
        else
            end(&HttpLoad::complete);
    }

    void follow(const QUrl& from, const QUrl& next)
    {
        const QUrl target = from.resolved(next);
        dropReply();
        if (from.scheme() == u"https" && target.scheme() != u"https")
            end(&HttpLoad::securityFailure, u"The server leads to an unprotected address");
        else if (++redirects_ > kMostRedirects)
            fail(u"The server leads in circles");
        else
            send(target);
    }

    void fail(const Text& reason) { end(&HttpLoad::ioFailure, reason); }

    // By the time its owner hears of the end, the load can be used for another attempt.
    template <class... Args>
    void end(Callback<Args...> HttpLoad::*outcome, const std::type_identity_t<Args>&... args)
    {
        const Ref<HttpLoad> load = stop();
        const Callback<Args...> call = load.get()->*outcome;
        load->dropCallbacks();
        call(args...);
    }

    Ref<HttpLoad> load_;
    const char* const method_;
    const HttpRequest request_;
    QNetworkReply* reply_ = nullptr;
    int redirects_ = 0;
    Ref<Timer> limit_;
};

void HttpLoad::post(const HttpRequest& request)
{
    start("POST", request);
}

void HttpLoad::get(const HttpRequest& request)
{
    start("GET", request);
}

void HttpLoad::start(const char* method, const HttpRequest& request)
{
    if (job_)
        job_->stop();
    status_ = 0;
    headers_.clear();
    body_.clear();
    job_ = new Job(this, method, request);
    job_->send(QUrl::fromEncoded(encodeAddress(request.address)));
}

void HttpLoad::abort()
{
    const Ref<HttpLoad> load = job_ ? job_->stop() : this;
    dropCallbacks();
}

void HttpLoad::dropCallbacks()
{
    // What the callbacks own may in turn hold this load.
    opened = nullptr;
    progress = nullptr;
    part = nullptr;
    complete = nullptr;
    ioFailure = nullptr;
    securityFailure = nullptr;
}

std::vector<QByteArray> HttpLoad::header(const QByteArray& name) const
{
    std::vector<QByteArray> values;
    for (const auto& [key, joined] : headers_) {
        if (key.compare(name, Qt::CaseInsensitive) == 0)
            splitHeader(joined, values);
    }
    return values;
}

void renewConnections()
{
    if (!managers[0])
        return;
    QNetworkAccessManager* const old[] = {managers[0], managers[1]};
    makeManagers(old[0]->cookieJar());
    std::ranges::for_each(old, retire);
}

QByteArray encodeAddress(const Text& address)
{
    const QByteArray utf8 = address.string().toUtf8();
    // Brackets around the numeric address of a host belong to the address itself.
    const qsizetype scheme = utf8.indexOf("://");
    const qsizetype hostEnd =
        scheme < 0 ? 0 : scheme + 3 + qsizetype(std::strcspn(utf8.constData() + scheme + 3, "/?#"));

    QByteArray encoded;
    encoded.reserve(utf8.size());
    for (qsizetype i = 0; i < utf8.size(); ++i) {
        const char c = utf8[i];
        const bool isBracket = c == '[' || c == ']';
        if (isBracket ? i < hostEnd : c == '%' ? isEscape(utf8, i) : isAllowed(c))
            encoded += c;
        else
            encoded += '%' + QByteArray(1, c).toHex().toUpper();
    }
    return encoded;
}

}  // namespace platform
