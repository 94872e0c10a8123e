#pragma once

#include "platform/base/Callback.h"
#include "platform/base/Object.h"
#include "platform/base/Text.h"
#include "platform/net/Abortable.h"

#include <vector>

#include <QByteArray>
#include <QList>
#include <QPair>

namespace platform {

struct HttpHeader
{
    QByteArray name;
    QByteArray value;
};

struct HttpRequest
{
    // Not encoded; `encodeAddress` does that when it is sent.
    Text address;
    QByteArray body;
    QByteArray contentType;
    std::vector<HttpHeader> headers;
    // In milliseconds, for name look-up, connecting, sending and receiving together; 0 means no limit.
    double timeLimit = 0;
    // Pictures use connections of their own, so that events never wait behind them.
    bool isPicture = false;
    // It can't be repeated, so it takes no connection that the server may just be closing.
    bool isOnce = false;
};

// A load is one request on the wire; it is never repeated by itself. First comes `opened`, at most once, then
// `progress` and `part` if anyone listens, then exactly one of `complete`, `ioFailure` and `securityFailure`.
// After `abort` nothing comes. A load stays alive until it has ended, whoever holds it, and then lets go of
// its callbacks.
class HttpLoad : public Object, public Abortable
{
    CLASS_NAME(HttpLoad, Object, "quorvane.HttpLoad")
public:
    // Callbacks may run before `post` or `get` returns, so set them, and whatever they rely on, first.
    Callback<> opened;
    Callback<double, double> progress;  // bytes received, bytes in all or NaN
    // When set, it gets the content of a successful answer as it arrives, in at least one part, and `body`
    // stays empty.
    Callback<QByteArray> part;
    Callback<> complete;
    Callback<Text> ioFailure;  // what went wrong
    Callback<Text> securityFailure;

    void post(const HttpRequest& request);
    void get(const HttpRequest& request);
    void abort() override;

    bool isOpen() const { return job_; }
    int status() const { return status_; }
    const QByteArray& body() const { return body_; }
    // The values of a header, which may have come several times.
    std::vector<QByteArray> header(const QByteArray& name) const;

private:
    class Job;

    void start(const char* method, const HttpRequest& request);
    void dropCallbacks();

    // The attempt under way.
    Job* job_ = nullptr;
    int status_ = 0;
    QByteArray body_;
    QList<QPair<QByteArray, QByteArray>> headers_;
};

// Lets all later requests take new connections, since those that are open may lead nowhere. What is under way
// goes on.
void renewConnections();

// Writes blanks, brackets, `#` and everything that addresses forbid as %XX, in UTF-8; an existing %XX stays.
QByteArray encodeAddress(const Text& address);

}  // namespace platform
