#pragma once

#include "sample/kit/wire/HttpServer.h"

#include <deque>

#include <QImage>
#include <QString>

namespace test {

struct ReceivedRequest : sample::HttpRequest
{
    // The XML text of a message to the server. `body` is already inflated.
    QByteArray document() const;
};

struct Answer
{
    enum class Drop {
        no,
        unread,  // closes the connection before it has read the request, which is then not recorded
        read,    // closes it instead of answering
    };

    int status = 200;
    QByteArray body;
    sample::Headers headers;
    // Waits for `release`.
    bool isHeld = false;
    Drop drop = Drop::no;
    // Closes the connection after so many bytes of the body.
    int cutAfter = -1;
};

// The reply to a message: a head that reports success or failure, and the content of its body; packed.
QByteArray reply(const QByteArray& body, bool isSuccessful = true);
QByteArray png(const QImage& picture);
// Two pixels wide: 50 ms red, 100 ms blue, so many times; 0 is for ever.
QByteArray blinkingGif(char repeats);

// A server on loopback that lives in the test's own thread and remembers what it was asked, in order of
// arrival.
class RecordingServer
{
public:
    enum class Security { none, badCertificate };

    explicit RecordingServer(Security security = Security::none);

    // "http://127.0.0.1:PORT/app"
    const QString& address() const { return address_; }

    // Each answer serves one request, in order of arrival; `otherwise` answers when none is left.
    void prepare(Answer answer) { prepared_.push_back(std::move(answer)); }
    std::function<Answer(const ReceivedRequest&)> otherwise = [](const ReceivedRequest&) { return Answer(); };

    const std::vector<ReceivedRequest>& requests() const { return requests_; }
    int count() const { return int(requests_.size()); }
    // Sends a held answer, by the number of its request.
    void release(int request);
    // Connections that stand open now.
    int connections() const { return server_.connections(); }
    // From now on nobody listens at the address.
    void refuse() { server_.close(); }

private:
    bool reads();
    void serve(const sample::HttpRequest& request, const sample::HttpReply& reply);

    struct Held
    {
        int request;
        sample::HttpReply reply;
        Answer answer;
    };

    sample::HttpServer server_;
    QString address_;
    std::deque<Answer> prepared_;
    std::vector<ReceivedRequest> requests_;
    std::vector<Held> held_;
};

}  // namespace test
