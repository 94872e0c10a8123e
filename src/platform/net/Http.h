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
    // As text; encoded in one place (`encodeAddress`).
    Text address;
    QByteArray body;
    QByteArray contentType;
    std::vector<HttpHeader> headers;
    // Milliseconds for name look-up, connecting, sending and receiving together; 0 is none.
    double timeLimit = 0;
    // Pictures use connections of their own, so that events never wait behind them.
    bool isPicture = false;
};

// One attempt is one request on the wire; the platform never repeats by itself. First `opened`, at most once,
// then `progress` and `part` while somebody listens, then exactly one of `complete`, `ioFailure`,
// `securityFailure`. `abort` is silent. A load lives until it has ended, whoever holds it, and then lets go
// of its callbacks.
class HttpLoad : public Object, public Abortable
{
    CLASS_NAME(HttpLoad, Object, "quorvane.HttpLoad")
public:
    // Callbacks may come inside `post` and `get`: set them and finish the bookkeeping first.
    Callback<> opened;
    Callback<double, double> progress;  // bytes received, bytes in all or NaN
    // Takes what a successful answer holds as it comes, at least one part; `body` stays empty then.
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
    // Repeated headers are split into their values.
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

// Blanks, brackets, `#` and all that addresses forbid become %XX, as UTF-8; an existing %XX stays.
QByteArray encodeAddress(const Text& address);

}  // namespace platform
