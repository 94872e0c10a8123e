/*
 * Runs request handlers against a test server in the same process and checks what is sent, how
 * often, and in which state a request ends. The fixture starts a request with a callback that
 * collects end states, then turns the event loop until one arrives. Time limits are reached by
 * moving StepClock instead of waiting. Answers are either prepared one by one, in the order of the
 * requests, or given by a function for whatever else comes in. The last test needs no server and
 * checks how message text is cut into chunks.
 */
#include "fl/control/CatalogHandler.h"
#include "fl/control/Framing.h"
#include "fl/control/ServerLog.h"
#include "fl/util/Elements.h"
#include "platform/base/StepClock.h"
#include "tests/fl/ClientDouble.h"

#include <gtest/gtest.h>

using namespace Qt::StringLiterals;
using namespace fl;
using platform::StepClock;
using Response = test::Answer;
using test::reply;
using test::runUntil;

namespace {

using Drop = Response::Drop;

class ExchangeTest : public testing::Test
{
protected:
    // Runs a request to its end and gives its state.
    int exchange(const Ref<XMLWebHandler>& request)
    {
        start(request);
        EXPECT_TRUE(runUntil([&] { return !ends.empty(); }));
        return request->getState();
    }
    void start(const Ref<XMLWebHandler>& request)
    {
        // Forgets earlier ends, so that exchange() waits for this request and not for one before
        // it. Tests that start several in a row may count the ends only after the last start.
        ends.clear();
        request->executeCommunication([this](XMLWebHandler& over) { ends.push_back(over.getState()); });
    }

    ClientDouble client;
    // End states in the order in which the requests finished; a request that ended twice would
    // show up twice.
    std::vector<int> ends;
};

Ref<CatalogHandler> catalogRequest(const Text& key)
{
    const auto request = make<CatalogHandler>();
    // Put twice on purpose: the body that AsksForTextsOnce expects has a single item for the key.
    request->put(key);
    request->put(key);
    return request;
}

}  // namespace

TEST_F(ExchangeTest, AsksForTextsOnce)
{
    client.server.prepare({.body = reply("<map><item><key>OK</key><value/></item>"
                                         "<item><key>Other</key><value>Etwas {0}</value></item></map>")});
    EXPECT_EQ(exchange(catalogRequest(u"OK")), 0);
    ASSERT_EQ(client.server.count(), 1);
    const test::ReceivedRequest& request = client.server.requests().front();
    EXPECT_EQ(request.address, "/app?op=flash&fromMobile=true");
    EXPECT_EQ(request.header("Content-Type"), "octet-stream");
    const QByteArray document =
        "<?xml version=\"1.0\" "
        "encoding=\"utf-8\"?><xmlMessage><head><property><name>__operation__</name><value>"
        "getCatalog</value></property></head><body><list "
        "classname=\"quorvane.util.ItemList\"><item>[4f][4b]</item>"
        "</list></body></xmlMessage>";
    // The frame before the document: 0xe6 = 230 characters in all, one chunk, and 230 bytes in
    // that chunk.
    EXPECT_EQ(request.body, QByteArray::fromHex("000000e60000000100e6") + document);

    // No second answer is prepared, as the text is known by now and the count of requests stays at
    // 1.
    EXPECT_EQ(exchange(catalogRequest(u"OK")), 0);
    EXPECT_EQ(client.server.count(), 1);
    // The reply had an empty value for this key, so the key itself serves as text. In the other
    // text the argument takes the place of {0}.
    EXPECT_EQ(ContextManager::getString(u"OK"), u"OK");
    EXPECT_EQ(ContextManager::getString(u"Other", u"Neues"), u"Etwas Neues");
}

TEST_F(ExchangeTest, EndsInTheStateThatTheReplyNames)
{
    struct Case
    {
        const char* name;
        Response answer;
        int state;
        int requests = 1;
    };
    // A reply that arrives but can't be used ends the request at once with -1, or with -4 if it
    // speaks of the session time-out. A dropped connection or a status of 500 is tried three times
    // in all before the request ends with -2.
    const Case cases[] = {
        {"refused by the server", {.body = reply("no", false)}, -1},
        {"no map", {.body = reply("<list/>")}, -1},
        {"session gone", {.body = reply("<data>x session_time_out x</data>")}, -4},
        {"not packed", {.body = "<xml/>"}, -1},
        {"cut", {.body = reply("<map/>").left(20)}, -1},
        {"no XML", {.body = platform::deflate("<a><b></a>")}, -1},
        {"no head", {.body = platform::deflate("<a><body><map/></body></a>")}, -1},
        {"empty", {}, -1},
        {"dropped", {.drop = Drop::read}, -2, 3},
        {"status 500", {.status = 500}, -2, 3},
    };
    for (const Case& c : cases) {
        client.server.otherwise = [&](const auto&) { return c.answer; };
        const int before = client.server.count();
        EXPECT_EQ(exchange(catalogRequest(u"Key")), c.state) << c.name;
        EXPECT_EQ(client.server.count() - before, c.requests) << c.name;
        // A failure must not mark the key as processed. The next case asks for the same key, and
        // would send nothing if it were.
        EXPECT_FALSE(ContextManager::isStringProcessed(u"Key")) << c.name;
    }
    client.server.otherwise = [&](const auto&) { return Response{.body = reply("<map/>")}; };
    EXPECT_EQ(exchange(catalogRequest(u"Key")), 0);
}

TEST_F(ExchangeTest, AnAttemptThatTakesTooLongIsMadeAgain)
{
    // The first two attempts get no answer and run into the time limit; the third gets the map.
    client.server.prepare({.isHeld = true});
    client.server.prepare({.isHeld = true});
    client.server.prepare({.body = reply("<map/>")});
    const auto request = catalogRequest(u"Key");
    start(request);
    // The address of another server doesn't concern a request that is under way.
    ContextManager::setUri(u"http://127.0.0.1:1/");
    for (int attempt = 1; attempt <= 2; ++attempt) {
        // The attempt has to reach the server before the clock moves. Then 119,999 ms change
        // nothing, and one more, 120,000 in all, starts the next attempt.
        ASSERT_TRUE(client.waitFor(attempt));
        StepClock::step(119'999);
        EXPECT_EQ(request->tryCount(), attempt);
        StepClock::step(1);
        EXPECT_EQ(request->tryCount(), attempt + 1);
    }
    ASSERT_TRUE(runUntil([&] { return !ends.empty(); }));
    // Three attempts, but the callback is called once, with the state of the last.
    EXPECT_EQ(ends, std::vector{0});
    EXPECT_EQ(client.server.count(), 3);

    // Requests started from here on take the address anew, so it has to lead back to the test
    // server.
    ContextManager::setUri(Text(client.server.address()));
    client.server.prepare({.isHeld = true});
    const auto cancelled = catalogRequest(u"Other");
    start(cancelled);
    ASSERT_TRUE(client.waitFor(4));
    cancelled->cancelCommunication();
    // Checked without turning the event loop: cancelling calls the callback before it returns.
    EXPECT_EQ(ends, std::vector{-2});
}

TEST_F(ExchangeTest, WhatIsRepeatedTakesANewConnection)
{
    // The server owns the listener; the plain pointer is kept to find its sockets later, and is
    // valid as long as the server is.
    auto* listener = new QTcpServer;
    std::vector<sample::HttpReply> waiting;
    bool isWaiting = true;
    // Holds back the first replies. With all four requests open at the same time none can take
    // over the connection of another, so four connections are left behind.
    const auto serve = [&](const auto&, const sample::HttpReply& to) {
        isWaiting ? waiting.push_back(to) : to.send({.body = reply("<map/>")});
    };
    sample::HttpServer server(serve, std::unique_ptr<QTcpServer>(listener));
    server.listen();
    ContextManager::setUri(Text(u"http://127.0.0.1:%1/"_s.arg(server.port())));
    for (const Text& key : {Text(u"A"), Text(u"B"), Text(u"C"), Text(u"D")})
        start(catalogRequest(key));
    ASSERT_TRUE(runUntil([&] { return waiting.size() == 4; }));
    for (const sample::HttpReply& to : waiting)
        to.send({.body = reply("<map/>")});
    ASSERT_TRUE(runUntil([&] { return ends.size() == 4; }));

    // The server has forgotten them, and the client doesn't know.
    isWaiting = false;
    // QPointer becomes null when a socket is deleted, so the check below can pass over those that
    // have gone.
    QList<QPointer<QTcpSocket>> old;
    for (QTcpSocket* socket : listener->findChildren<QTcpSocket*>())
        old << socket;
    // False as soon as an old socket has unread bytes. A request sent over one of them gets no
    // answer, and can succeed only over a new connection.
    server.reads = [&] {
        return std::ranges::none_of(old, [](const auto& each) { return each && each->bytesAvailable() > 0; });
    };
    EXPECT_EQ(exchange(catalogRequest(u"E")), 0);
    EXPECT_EQ(exchange(catalogRequest(u"F")), 0);
}

TEST_F(ExchangeTest, ClosedRequestsSayNothingMore)
{
    client.server.otherwise = [](const auto&) { return Response{.isHeld = true}; };
    Weak<XMLWebHandler> weak;
    {
        const auto request = catalogRequest(u"Key");
        // The block gives up the test's own reference. That the weak one still holds afterwards
        // shows that a running request is kept alive elsewhere, until closeAll() lets go of it.
        weak = request;
        start(request);
    }
    ASSERT_TRUE(client.waitFor(1));
    ASSERT_TRUE(weak);
    XMLWebHandler::closeAll();
    EXPECT_FALSE(weak);
    // Longer than three attempts of 120,000 ms, so a timer left behind would have sent again or
    // reported an end by now.
    StepClock::step(400'000);
    EXPECT_TRUE(ends.empty());
    EXPECT_EQ(client.server.count(), 1);
}

TEST_F(ExchangeTest, TheLogAndADeepLinkInTheAddress)
{
    client.deepLink = u"A1&op=x#=1";
    ContextManager::setSessionId(u"S1");
    ServerLog::send(u"first");
    ServerLog::send(u"a b");
    ASSERT_TRUE(client.waitFor(2));
    // The & and # of the deep link are escaped, so they neither start another parameter nor cut
    // the address short. The = stays as it is.
    EXPECT_EQ(client.server.requests()[1].address,
              "/app?op=adhoc&sessionid=S1&fromMobile=true&_sessionid_=A1%26op=x%23=1");
    EXPECT_TRUE(client.message(1).contains("%5Da%20b</msg>"));
    // Takes the number between the brackets in front of the text: from "%5B7%5D" it gives 7.
    // Consecutive traces have consecutive numbers.
    const auto number = [&](int request) {
        return QString::fromUtf8(client.message(request)).section(u"%5B"_s, 1).section(u'%', 0, 0).toInt();
    };
    EXPECT_EQ(number(1), number(0) + 1);
    // Traces are sent once, whatever comes back.
    StepClock::step(400'000);
    EXPECT_EQ(client.server.count(), 2);
}

TEST_F(ExchangeTest, AFloodOfTracesIsFoldedAndHoldsUpNoRequest)
{
    // While the first trace is held, the others pile up behind it.
    client.server.prepare({.isHeld = true});
    for (int i = 0; i < 50'000; ++i)
        ServerLog::send(i % 2 ? Text(u"same") : textOf(i));
    ASSERT_TRUE(client.waitFor(1));
    // Meant for the request in the next line. It ends although the trace is still unanswered, and
    // the count of 2 shows that no further trace went out.
    client.server.prepare({.body = reply("")});
    EXPECT_EQ(exchange(make<XMLWebHandler>()), XMLWebHandler::TRANSACTION_SUCCESSFUL);
    EXPECT_EQ(client.server.count(), 2);

    client.server.release(0);
    // Of 53 messages, 0 is the first trace, 1 the request, 2 the folded "same", 3 to 51 another 49
    // numbers and 52 the closing note. Of 25,000 different numbers 1 + 49 were sent, which leaves
    // 24,950.
    ASSERT_TRUE(client.waitFor(53));
    EXPECT_TRUE(client.message(2).contains("%5Dsame%20(25000%20times)</msg>"));
    EXPECT_TRUE(client.message(52).contains("%5D24950%20more%20were%20left%20out</msg>"));
}

TEST(FramingTest, ChunksHoldWholeCharacters)
{
    struct Case
    {
        QString text;
        int chunks;
    };
    const QString smile = QString::fromUtf8("\xF0\x9F\x98\x80");
    // 30,000 letters fill one chunk, and one more needs a second. The smile takes two UTF-16
    // units, which makes 30,001. The last character takes three bytes in UTF-8, so 30,000 of them
    // are 90,000 bytes, more than a 16-bit chunk length can tell.
    const Case cases[] = {{{}, 0},
                          {QString(30000, u'a'), 1},
                          {QString(30001, u'a'), 2},
                          {QString(29999, u'a') + smile, 2},
                          {QString(30000, QChar(0x4e00)), 2}};
    for (const Case& c : cases) {
        const QByteArray framed = frameMessage(c.text.toUtf8());
        ByteReader bytes(framed);
        // Counted in UTF-16 units, whereas the length of each chunk is in bytes.
        EXPECT_EQ(bytes.readInt32(), c.text.size());
        EXPECT_EQ(bytes.readInt32(), c.chunks);
        QString joined;
        // Each chunk is decoded by itself, so a character split between two would come out damaged
        // and the joined text would differ.
        for (int i = 0; i < c.chunks; ++i)
            joined += QString::fromUtf8(bytes.readBytes(bytes.readUInt16()));
        EXPECT_EQ(joined, c.text);
        EXPECT_EQ(bytes.left(), 0);
    }
}
