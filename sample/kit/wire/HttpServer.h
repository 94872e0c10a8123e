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
    // The encoded address, beginning with the path.
    QByteArray address;
    Headers headers;
    QByteArray body;

    // Upper and lower case don't matter. Empty when the header is missing.
    QByteArray header(const QByteArray& name) const;
};

struct HttpAnswer
{
    int status = 200;
    QByteArray body;
    Headers headers;
    // Closes the connection after this number of bytes.
    int cutAfter = -1;
};

// The connection on which a client waits for its answer. If the client has left, the answer is dropped.
class HttpReply
{
public:
    explicit HttpReply(QTcpSocket* socket) : socket_(socket) {}

    void send(const HttpAnswer& answer) const;
    void drop() const;

private:
    QPointer<QTcpSocket> socket_;
};

// A small HTTP server for local connections, which runs in the thread of its caller.
class HttpServer
{
public:
    using Serve = std::function<void(const HttpRequest&, const HttpReply&)>;

    // Another listener can be passed in, for example for TLS.
    explicit HttpServer(Serve serve, std::unique_ptr<QTcpServer> listener = std::make_unique<QTcpServer>());
    ~HttpServer();

    // With port 0, a free one is chosen. False when the port is already in use.
    bool listen(quint16 port = 0);
    quint16 port() const { return port_; }
    // Called before each request is read. When it returns false, the connection is closed.
    std::function<bool()> reads = [] { return true; };
    // The number of open connections.
    int connections() const;
    // Stops listening.
    void close();

private:
    void accept();
    void read(QTcpSocket& socket, QByteArray& received);

    Serve serve_;
    std::unique_ptr<QTcpServer> listener_;
    quint16 port_ = 0;
};

}  // namespace sample
