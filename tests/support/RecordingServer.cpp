#include "tests/support/RecordingServer.h"

#include "sample/kit/wire/Coding.h"
#include "tests/support/Certificate.h"

#include <QBuffer>
#include <QSslCertificate>
#include <QSslConfiguration>
#include <QSslKey>
#include <QSslServer>

namespace test {

namespace {

std::unique_ptr<QTcpServer> makeListener(RecordingServer::Security security)
{
    if (security == RecordingServer::Security::none)
        return std::make_unique<QTcpServer>();
    auto listener = std::make_unique<QSslServer>();
    QSslConfiguration tls = QSslConfiguration::defaultConfiguration();
    tls.setLocalCertificate(QSslCertificate(kCertificate));
    tls.setPrivateKey(QSslKey(kCertificateKey, QSsl::Ec));
    listener->setSslConfiguration(tls);
    return listener;
}

void send(const sample::HttpReply& reply, const Answer& answer)
{
    if (answer.drop == Answer::Drop::read)
        reply.drop();
    else
        reply.send({answer.status, answer.body, answer.headers, answer.cutAfter});
}

}  // namespace

QByteArray ReceivedRequest::document() const
{
    return sample::documentOf(body);
}

QByteArray reply(const QByteArray& body, bool isSuccessful)
{
    return sample::packed("<?xml version=\"1.0\" encoding=\"utf-8\"?><xmlMessage><head><__successful__>" +
                          QByteArray(isSuccessful ? "true" : "false") + "</__successful__></head><body>" +
                          body + "</body></xmlMessage>");
}

QByteArray blinkingGif(char repeats)
{
    const auto frame = [](char delay, const char* pixels) {
        return QByteArray("\x21\xF9\x04\0", 4) + delay +
               QByteArray("\0\0\0\x2C\0\0\0\0\x02\0\x01\0\0\x02\x02", 15) + pixels + QByteArray("\0", 1);
    };
    return QByteArray("GIF89a\x02\0\x01\0\x80\0\0\xFF\0\0\0\0\xFF", 19) +
           QByteArray("\x21\xFF\x0BNETSCAPE2.0\x03\x01", 16) + repeats + QByteArray("\0\0", 2) +
           frame(5, "\x04\x0A") + frame(10, "\x4C\x0A") + "\x3B";
}

QByteArray png(const QImage& picture)
{
    QBuffer buffer;
    picture.save(&buffer, "PNG");
    return buffer.data();
}

RecordingServer::RecordingServer(Security security)
    : server_([this](const auto& request, const auto& reply) { serve(request, reply); },
              makeListener(security))
{
    server_.reads = [this] { return reads(); };
    server_.listen();
    address_ = QStringLiteral("%1://127.0.0.1:%2/app")
                   .arg(security == Security::none ? u"http" : u"https")
                   .arg(server_.port());
}

bool RecordingServer::reads()
{
    if (prepared_.empty() || prepared_.front().drop != Answer::Drop::unread)
        return true;
    prepared_.pop_front();
    return false;
}

void RecordingServer::serve(const sample::HttpRequest& request, const sample::HttpReply& reply)
{
    ReceivedRequest received{request};
    const QByteArray plain = sample::unpacked(received.body);
    if (!plain.isEmpty())
        received.body = plain;

    Answer answer;
    if (prepared_.empty()) {
        answer = otherwise(received);
    } else {
        answer = std::move(prepared_.front());
        prepared_.pop_front();
    }
    requests_.push_back(std::move(received));
    if (answer.isHeld)
        held_.push_back({count() - 1, reply, std::move(answer)});
    else
        send(reply, answer);
}

void RecordingServer::release(int request)
{
    std::erase_if(held_, [&](const Held& held) {
        if (held.request != request)
            return false;
        send(held.reply, held.answer);
        return true;
    });
}

}  // namespace test
