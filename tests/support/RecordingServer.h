#pragma once

#include "sample/kit/wire/HttpServer.h"

#include <deque>

#include <QImage>
#include <QString>

namespace test {

struct ReceivedRequest : sample::HttpRequest
{
    // The XML text of a message to the server. `body` has already been decompressed.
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
    // Whether it is kept back until `release`.
    bool isHeld = false;
    Drop drop = Drop::no;
    // When set, the connection is closed after this many bytes of the body.
    int cutAfter = -1;
};

// The reply to a message: a head that reports success or failure, and the content of its body; packed.
QByteArray reply(const QByteArray& body, bool isSuccessful = true);
QByteArray png(const QImage& picture);
// An animation two pixels wide, 50 ms red and 100 ms blue, which repeats this often; 0 means endlessly.
QByteArray blinkingGif(char repeats);

// A server on this computer that lives in the test's own thread and records its requests in order of arrival.
class RecordingServer
{
public:
    enum class Security { none, badCertificate };

    explicit RecordingServer(Security security = Security::none);

    // "http://127.0.0.1:PORT/app"
    const QString& address() const { return address_; }

    // Adds an answer for one request. Answers are used in order; when none is left, `otherwise` answers.
    void prepare(Answer answer) { prepared_.push_back(std::move(answer)); }
    std::function<Answer(const ReceivedRequest&)> otherwise = [](const ReceivedRequest&) { return Answer(); };

    const std::vector<ReceivedRequest>& requests() const { return requests_; }
    int count() const { return int(requests_.size()); }
    // Sends an answer that was kept back. `request` is the number of its request.
    void release(int request);
    // How many connections are open now.
    int connections() const { return server_.connections(); }
    // Stops listening, so that connections are refused from now on.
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
