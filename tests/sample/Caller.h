#pragma once

#include "sample/kit/SampleServer.h"

#include <gtest/gtest.h>

#include <QTemporaryDir>

namespace test {

// The bytes of a client, written by hand: neither the client's code nor the server's has a part in them.
QByteArray message(const QByteArray& operation, const QByteArray& body);
QByteArray eventMessage(const QByteArray& className, const QByteArray& pairs = {});

struct OwnFolder
{
    void write(const QString& name, const QByteArray& content);

    QTemporaryDir folder;
};

// A sample server, and somebody who calls it.
struct Caller
{
    explicit Caller(const QString& folder);

    // The body of the answer as it comes; nothing when the connection closes before it is whole.
    QByteArray request(const QByteArray& method, const QByteArray& query, const QByteArray& body = {});
    // Posts a message and gives the answer unpacked.
    QByteArray ask(const QByteArray& query, const QByteArray& message = test::message({}, {}));
    // Logs in, and keeps the cookie.
    void logIn(const QByteArray& more = {});

    sample::SampleServer server;
    // Sent with each request, besides the cookie.
    QByteArray headers = "Host: 127.0.0.1\r\n";
    QByteArray cookie;
    QByteArray head;
};

}  // namespace test
