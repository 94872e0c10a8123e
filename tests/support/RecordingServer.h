#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include <QByteArray>
#include <QImage>
#include <QPointer>

class QTcpServer;
class QTcpSocket;

namespace test {

using Headers = std::vector<std::pair<QByteArray, QByteArray>>;

struct ReceivedRequest
{
    QByteArray method;
    // As it stood on the wire, from the path on.
    QByteArray address;
    Headers headers;
    // Inflated, where the client had packed it.
    QByteArray body;

    // None when missing; names in any case.
    QByteArray header(const QByteArray& name) const;
    // The text of a message to the server, its chunks joined.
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
    Headers headers;
    // Waits for `release`.
    bool isHeld = false;
    Drop drop = Drop::no;
    // Closes the connection after so many bytes of the body.
    int cutAfter = -1;
};

QByteArray packed(const QByteArray& plain);
// The reply to a message: a head that reports success or failure, and the content of its body; packed.
QByteArray reply(const QByteArray& body, bool isSuccessful = true);
QByteArray png(const QImage& picture);

// A server on loopback that lives in the test's own thread and remembers what it was asked, in order of
// arrival.
class RecordingServer
{
public:
    enum class Security { none, badCertificate };

    explicit RecordingServer(Security security = Security::none);
    ~RecordingServer();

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
    int connections() const;
    // From now on nobody listens at the address.
    void refuse();

private:
    void accept();
    void read(QTcpSocket& socket, QByteArray& received);
    void serve(QTcpSocket& socket, ReceivedRequest request);
    static void send(QTcpSocket& socket, const Answer& answer);

    struct Held
    {
        int request;
        QPointer<QTcpSocket> socket;
        Answer answer;
    };

    std::unique_ptr<QTcpServer> server_;
    QString address_;
    std::deque<Answer> prepared_;
    std::vector<ReceivedRequest> requests_;
    std::vector<Held> held_;
};

}  // namespace test
