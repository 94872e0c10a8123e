#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include <QByteArray>
#include <QObject>
#include <QPointer>
#include <QTcpServer>
#include <QTcpSocket>

namespace sample {

using Headers = std::vector<std::pair<QByteArray, QByteArray>>;

struct HttpRequest
{
    QByteArray method;
    // As it stands on the wire, from the path on.
    QByteArray address;
    Headers headers;
    QByteArray body;

    // Names in any case; empty when missing.
    QByteArray header(const QByteArray& name) const;
};

struct HttpAnswer
{
    int status = 200;
    QByteArray body;
    Headers headers;
    // Closes the connection after so many bytes of the body.
    int cutAfter = -1;
};

// The connection on which a request waits. Answering is harmless when the client has left.
class HttpReply
{
public:
    explicit HttpReply(QTcpSocket* socket) : socket_(socket) {}

    void send(const HttpAnswer& answer) const;
    void drop() const;

private:
    QPointer<QTcpSocket> socket_;
};

// A small HTTP server on loopback, in the caller's thread.
class HttpServer
{
public:
    using Serve = std::function<void(const HttpRequest&, const HttpReply&)>;

    // A listener of one's own may speak TLS.
    explicit HttpServer(Serve serve, std::unique_ptr<QTcpServer> listener = std::make_unique<QTcpServer>());
    ~HttpServer();

    // Port 0 takes a free one. False when the port is taken.
    bool listen(quint16 port = 0);
    quint16 port() const { return port_; }
    // Asked before each request is read: false drops its connection.
    std::function<bool()> reads = [] { return true; };
    // Connections that stand open now.
    int connections() const;
    // From now on nobody listens.
    void close();

private:
    void accept();
    void read(QTcpSocket& socket, QByteArray& received);

    Serve serve_;
    std::unique_ptr<QTcpServer> listener_;
    quint16 port_ = 0;
};

}  // namespace sample
