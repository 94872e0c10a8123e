#include "tests/support/RecordingServer.h"

#include "tests/support/Certificate.h"

#include <QBuffer>
#include <QHostAddress>
#include <QSslCertificate>
#include <QSslConfiguration>
#include <QSslKey>
#include <QSslServer>
#include <QTcpSocket>
#include <QtEndian>

namespace test {

namespace {

constexpr char kEndOfHead[] = "\r\n\r\n";

QByteArray inflated(const QByteArray& packed)
{
    // Qt wants the plain size in front; 0 is a guess that it corrects.
    return qUncompress(QByteArray(4, '\0') + packed);
}

bool looksPacked(const QByteArray& body)
{
    return body.size() > 2 && quint8(body[0]) == 0x78 && qFromBigEndian<quint16>(body.constData()) % 31 == 0;
}

// Takes a whole request out of what has arrived. False while some of it is missing.
bool takeRequest(QByteArray& received, ReceivedRequest& request)
{
    const qsizetype headEnd = received.indexOf(kEndOfHead);
    if (headEnd < 0)
        return false;
    const QList<QByteArray> lines = received.left(headEnd).split('\n');
    const QList<QByteArray> first = lines.front().trimmed().split(' ');
    request.method = first.value(0);
    request.address = first.value(1);
    for (qsizetype i = 1; i < lines.size(); ++i) {
        const qsizetype colon = lines[i].indexOf(':');
        request.headers.emplace_back(lines[i].left(colon), lines[i].mid(colon + 1).trimmed());
    }
    const qsizetype bodyStart = headEnd + 4;
    const qsizetype bodySize = request.header("Content-Length").toLongLong();
    if (received.size() < bodyStart + bodySize)
        return false;
    request.body = received.mid(bodyStart, bodySize);
    if (looksPacked(request.body))
        request.body = inflated(request.body);
    received.remove(0, bodyStart + bodySize);
    return true;
}

std::unique_ptr<QTcpServer> makeServer(RecordingServer::Security security)
{
    if (security == RecordingServer::Security::none)
        return std::make_unique<QTcpServer>();
    auto server = std::make_unique<QSslServer>();
    QSslConfiguration tls = QSslConfiguration::defaultConfiguration();
    tls.setLocalCertificate(QSslCertificate(kCertificate));
    tls.setPrivateKey(QSslKey(kCertificateKey, QSsl::Ec));
    server->setSslConfiguration(tls);
    return server;
}

}  // namespace

QByteArray ReceivedRequest::header(const QByteArray& name) const
{
    for (const auto& [key, value] : headers) {
        if (key.compare(name, Qt::CaseInsensitive) == 0)
            return value;
    }
    return {};
}

QByteArray ReceivedRequest::document() const
{
    // Two counts, then chunks that each begin with their length.
    QByteArray text;
    for (qsizetype at = 8; at + 2 <= body.size();) {
        const auto length = qFromBigEndian<quint16>(body.constData() + at);
        text += body.mid(at + 2, length);
        at += 2 + length;
    }
    return text;
}

QByteArray packed(const QByteArray& plain)
{
    return qCompress(plain).mid(4);
}

QByteArray reply(const QByteArray& body, bool isSuccessful)
{
    return packed("<?xml version=\"1.0\" encoding=\"utf-8\"?><xmlMessage><head><__successful__>" +
                  QByteArray(isSuccessful ? "true" : "false") + "</__successful__></head><body>" + body +
                  "</body></xmlMessage>");
}

QByteArray png(const QImage& picture)
{
    QBuffer buffer;
    picture.save(&buffer, "PNG");
    return buffer.data();
}

RecordingServer::RecordingServer(Security security) : server_(makeServer(security))
{
    server_->listen(QHostAddress::LocalHost);
    const QString scheme = security == Security::none ? QStringLiteral("http") : QStringLiteral("https");
    address_ = QStringLiteral("%1://127.0.0.1:%2/app").arg(scheme).arg(server_->serverPort());
    QObject::connect(server_.get(), &QTcpServer::pendingConnectionAvailable, server_.get(),
                     [this] { accept(); });
}

RecordingServer::~RecordingServer() = default;

int RecordingServer::connections() const
{
    int open = 0;
    for (const QTcpSocket* socket : server_->findChildren<QTcpSocket*>())
        open += socket->state() == QAbstractSocket::ConnectedState;
    return open;
}

void RecordingServer::refuse()
{
    server_->close();
    for (QTcpSocket* socket : server_->findChildren<QTcpSocket*>())
        socket->abort();
}

void RecordingServer::accept()
{
    while (QTcpSocket* socket = server_->nextPendingConnection()) {
        const auto received = std::make_shared<QByteArray>();
        QObject::connect(socket, &QTcpSocket::readyRead, socket, [=, this] { read(*socket, *received); });
        QObject::connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
        if (socket->bytesAvailable() > 0)
            read(*socket, *received);
    }
}

void RecordingServer::read(QTcpSocket& socket, QByteArray& received)
{
    const bool isNewRequest = received.isEmpty();
    if (isNewRequest && !prepared_.empty() && prepared_.front().drop == Answer::Drop::unread) {
        prepared_.pop_front();
        socket.abort();
        return;
    }
    received += socket.readAll();
    ReceivedRequest request;
    if (takeRequest(received, request))
        serve(socket, std::move(request));
}

void RecordingServer::serve(QTcpSocket& socket, ReceivedRequest request)
{
    Answer answer;
    if (prepared_.empty()) {
        answer = otherwise(request);
    } else {
        answer = std::move(prepared_.front());
        prepared_.pop_front();
    }
    requests_.push_back(std::move(request));
    if (answer.isHeld)
        held_.push_back({count() - 1, &socket, std::move(answer)});
    else
        send(socket, answer);
}

void RecordingServer::release(int request)
{
    std::erase_if(held_, [&](const Held& held) {
        if (held.request != request)
            return false;
        if (held.socket)
            send(*held.socket, held.answer);
        return true;
    });
}

void RecordingServer::send(QTcpSocket& socket, const Answer& answer)
{
    if (answer.drop == Answer::Drop::read) {
        socket.abort();
        return;
    }
    QByteArray head = "HTTP/1.1 " + QByteArray::number(answer.status) + " Status\r\n";
    for (const auto& [name, value] : answer.headers)
        head += name + ": " + value + "\r\n";
    head += "Content-Length: " + QByteArray::number(answer.body.size()) + kEndOfHead;
    socket.write(head);
    socket.write(answer.cutAfter < 0 ? answer.body : answer.body.left(answer.cutAfter));
    if (answer.cutAfter >= 0)
        socket.disconnectFromHost();
}

}  // namespace test
