/*
 * Accepts local connections, collects the bytes of each one in its own buffer and cuts complete
 * requests out of it. Each request goes to the serve callback with an HttpReply, which may answer
 * at once or later, since it notices when the socket is gone. Everything is driven by socket
 * signals, so the thread needs a running event loop.
 */
#include "sample/kit/wire/HttpServer.h"

#include <QHostAddress>

namespace sample {

namespace {

constexpr char kEndOfHead[] = "\r\n\r\n";
constexpr int kEndLength = 4;
// The limit is 33,554,432 bytes and applies to the whole buffer of a connection, heads included.
constexpr qsizetype kMostBytes = 32 << 20;

// Removes a complete request from the received bytes. False when a part of it is still missing.
bool takeRequest(QByteArray& received, HttpRequest& request)
{
    const qsizetype headLength = received.indexOf(kEndOfHead);
    if (headLength < 0)
        return false;
    // Splitting at the line feed leaves a carriage return at each end, which trimmed removes.
    const QList<QByteArray> lines = received.left(headLength).split('\n');
    const QList<QByteArray> first = lines.front().trimmed().split(' ');
    request.method = first.value(0);
    request.address = first.value(1);
    for (qsizetype i = 1; i < lines.size(); ++i) {
        const qsizetype colon = lines[i].indexOf(':');
        request.headers.emplace_back(lines[i].left(colon), lines[i].mid(colon + 1).trimmed());
    }
    const qsizetype start = headLength + kEndLength;
    // A missing, unreadable or negative length counts as 0. With a head of 60 bytes and a length
    // of 10, the request is complete at 60 + 4 + 10 = 74 bytes.
    const qsizetype length = std::max(0, request.header("Content-Length").toInt());
    if (received.size() < start + length)
        return false;
    request.body = received.mid(start, length);
    // Bytes after the body stay, as they begin the next request.
    received.remove(0, start + length);
    return true;
}

}  // namespace

QByteArray HttpRequest::header(const QByteArray& name) const
{
    for (const auto& [key, value] : headers) {
        if (key.compare(name, Qt::CaseInsensitive) == 0)
            return value;
    }
    return {};
}

void HttpReply::send(const HttpAnswer& answer) const
{
    if (!socket_)
        return;
    QByteArray head = "HTTP/1.1 " + QByteArray::number(answer.status) + " Status\r\n";
    for (const auto& [name, value] : answer.headers)
        head += name + ": " + value + "\r\n";
    // The length is that of the whole body even when the answer is cut: with 100 bytes and
    // cutAfter 40, the client is promised 100, gets 40 and sees the connection end.
    head += "Content-Length: " + QByteArray::number(answer.body.size()) + kEndOfHead;
    // Written in one call, since a second packet would wait until the first one is acknowledged.
    socket_->write(head + (answer.cutAfter < 0 ? answer.body : answer.body.left(answer.cutAfter)));
    if (answer.cutAfter >= 0)
        socket_->disconnectFromHost();
}

void HttpReply::drop() const
{
    if (socket_)
        socket_->abort();
}

HttpServer::HttpServer(Serve serve, std::unique_ptr<QTcpServer> listener)
    : serve_(std::move(serve)), listener_(std::move(listener))
{
    QObject::connect(listener_.get(), &QTcpServer::pendingConnectionAvailable, listener_.get(),
                     [this] { accept(); });
}

HttpServer::~HttpServer() = default;

bool HttpServer::listen(quint16 port)
{
    const bool isListening = listener_->listen(QHostAddress::LocalHost, port);
    port_ = listener_->serverPort();
    return isListening;
}

int HttpServer::connections() const
{
    int open = 0;
    // QTcpServer is the parent of the sockets it hands out, so its children are the connections.
    for (const QTcpSocket* socket : listener_->findChildren<QTcpSocket*>())
        open += socket->state() == QAbstractSocket::ConnectedState;
    return open;
}

void HttpServer::close()
{
    listener_->close();
    for (QTcpSocket* socket : listener_->findChildren<QTcpSocket*>())
        socket->abort();
}

void HttpServer::accept()
{
    while (QTcpSocket* socket = listener_->nextPendingConnection()) {
        // The handler below holds the buffer, which therefore lives as long as the signal
        // connection.
        const auto received = std::make_shared<QByteArray>();
        QObject::connect(socket, &QTcpSocket::readyRead, socket, [=, this] { read(*socket, *received); });
        // Deletion waits for the event loop, so read and close can abort a socket while they still
        // refer to it.
        QObject::connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
        // Some data may have arrived before the signal was connected.
        if (socket->bytesAvailable() > 0)
            read(*socket, *received);
    }
}

void HttpServer::read(QTcpSocket& socket, QByteArray& received)
{
    // An empty buffer means that a new request begins. One that has partly arrived is finished
    // without asking again.
    if (received.isEmpty() && !reads()) {
        socket.abort();
        return;
    }
    received += socket.readAll();
    if (received.size() > kMostBytes)
        return socket.abort();
    // One chunk can hold several requests. The request is reset each time because takeRequest
    // appends to its headers.
    for (HttpRequest request; takeRequest(received, request); request = {})
        serve_(request, HttpReply(&socket));
}

}  // namespace sample
