/*
 * Speaks to a sample server over a plain socket, building the message frame and the HTTP request
 * by hand. A message is framed, packed by ask, sent by request on a connection of its own, and the
 * answer is unpacked on the way back. Each request replaces head, from which logIn takes the
 * cookie that later requests send.
 */
#include "tests/sample/Caller.h"

#include "tests/support/RunUntil.h"

#include <QDir>
#include <QUrl>
#include <QtEndian>

using namespace Qt::StringLiterals;

namespace test {

QByteArray message(const QByteArray& operation, const QByteArray& body)
{
    // Operation and body go in unescaped, so they must already be valid XML.
    const QByteArray text =
        "<?xml version=\"1.0\" encoding=\"utf-8\"?><xmlMessage><head><property><name>"
        "__operation__</name><value>" +
        operation + "</value></property></head><body>" + body + "</body></xmlMessage>";
    QByteArray framed(10, '\0');
    // All numbers are big-endian: the length in bytes 0 to 3, a 1 in bytes 4 to 7, and the length
    // again in 16 bits.
    qToBigEndian(qint32(text.size()), framed.data());
    qToBigEndian(qint32(1), framed.data() + 4);
    qToBigEndian(quint16(text.size()), framed.data() + 8);
    return framed + text;
}

QByteArray eventMessage(const QByteArray& className, const QByteArray& pairs)
{
    return message("asset", "<assetContainer class=\"" + className + "\">" + pairs + "</assetContainer>");
}

void OwnFolder::write(const QString& name, const QByteArray& content)
{
    const QString path = folder.filePath(name);
    // Creates the folders first, as opening a file does not: "a/b.txt" needs "a".
    QDir().mkpath(path.section(u'/', 0, -2));
    QFile file(path);
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write(content);
}

Caller::Caller(const QString& folder) : server(folder)
{
    EXPECT_TRUE(server.listen());
}

QByteArray Caller::request(const QByteArray& method, const QByteArray& query, const QByteArray& body)
{
    QTcpSocket socket;
    socket.connectToHost(u"127.0.0.1"_s, QUrl(server.address()).port());
    socket.write(method + " /?op=" + query + " HTTP/1.1\r\n" + headers + "Cookie: " + cookie +
                 "\r\nContent-Length: " + QByteArray::number(body.size()) + "\r\n\r\n" + body);
    QByteArray answer;
    qsizetype start = -1;
    bool isWhole = false;
    const auto isOver = [&] {
        // Reads before looking at the error, so bytes that arrive together with the close still
        // count.
        answer += socket.readAll();
        // Without a blank line indexOf gives -1 and start becomes 3, hence the test for more than
        // 3 below.
        start = answer.indexOf("\r\n\r\n") + 4;
        const qsizetype length =
            answer.mid(answer.indexOf("Content-Length: ") + 16, 12).split('\r').front().toLongLong();
        isWhole = start > 3 && answer.size() >= start + length;
        return isWhole || socket.error() == socket.RemoteHostClosedError;
    };
    runUntil(isOver, 60'000);
    head = answer.left(start);
    return isWhole ? answer.mid(start) : QByteArray();
}

QByteArray Caller::ask(const QByteArray& query, const QByteArray& message)
{
    // qCompress puts a four-byte length before the zlib data, which is not sent. qUncompress
    // expects such a prefix, so zeros take its place.
    const QByteArray answer = request("POST", query, qCompress(message).mid(4));
    return answer.isEmpty() ? answer : qUncompress(QByteArray(4, '\0') + answer);
}

void Caller::logIn(const QByteArray& more)
{
    ask("mobile" + more + "&fromMobile=true", message("login", {}));
    // Relies on the head that ask has just left: "Set-Cookie: id=5; Path=/" gives "id=5".
    cookie = head.mid(head.indexOf("Set-Cookie: ") + 12).split(';').front();
}

}  // namespace test
