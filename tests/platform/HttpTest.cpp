#include "platform/base/StepClock.h"
#include "platform/net/Http.h"
#include "platform/net/PictureLoad.h"
#include "tests/support/RecordingServer.h"
#include "tests/support/RunUntil.h"

#include <algorithm>
#include <gtest/gtest.h>

#include <QCoreApplication>
#include <QNetworkReply>
#include <QPointer>

using namespace platform;
using namespace Qt::StringLiterals;
using test::Answer;
using test::RecordingServer;
using test::runUntil;

namespace {

// A load that writes down what it hears: "o" opened, "c" complete, "i" input/output failure, "s" security
// failure.
struct Listener
{
    Listener()
    {
        load->opened = [this] { heard += 'o'; };
        load->complete = [this] { end('c'); };
        load->ioFailure = [this](const Text&) { end('i'); };
        load->securityFailure = [this](const Text&) { end('s'); };
    }
    void end(char how)
    {
        heard += how;
        wasOpenAtEnd = load->isOpen();
    }
    bool hasEnded() const { return !heard.empty() && heard.back() != 'o'; }

    Ref<HttpLoad> load = make<HttpLoad>();
    std::string heard;
    bool wasOpenAtEnd = false;
};

HttpRequest requestTo(const RecordingServer& server, const QByteArray& body = "body")
{
    return {.address = Text(server.address()), .body = body};
}

// Asks for a picture whose connection breaks each time.
void losePicture()
{
    RecordingServer broken;
    broken.otherwise = [](const auto&) { return Answer{.drop = Answer::Drop::read}; };
    const auto picture = make<PictureLoad>();
    picture->load(Text(broken.address()));
    EXPECT_TRUE(runUntil([&] { return !picture->isOpen(); }));
}

}  // namespace

TEST(HttpTest, PostSendsTheBodyOnceAndBringsBackBytes)
{
    RecordingServer server;
    server.prepare({.body = QByteArray("\0\1\2", 3), .headers = {{"X", "a, \"b,c\""}, {"x", "d"}}});
    // The body is larger than what Qt reads from a device at once.
    const HttpRequest request{.address = Text(server.address() + u"?op=asset&id=a[2f]b c"_s),
                              .body = QByteArray(300'000, 'x'),
                              .contentType = "octet-stream"};
    Listener listener;
    listener.load->post(request);
    ASSERT_TRUE(runUntil([&] { return listener.hasEnded(); }));

    EXPECT_EQ(listener.heard, "oc");
    EXPECT_FALSE(listener.wasOpenAtEnd);
    EXPECT_EQ(listener.load->status(), 200);
    EXPECT_EQ(listener.load->body(), QByteArray("\0\1\2", 3));
    EXPECT_EQ(listener.load->header("x"), (std::vector<QByteArray>{"a", "\"b,c\"", "d"}));

    ASSERT_EQ(server.count(), 1);
    const test::ReceivedRequest& received = server.requests().front();
    EXPECT_EQ(received.method, "POST");
    EXPECT_EQ(received.address, "/app?op=asset&id=a%5B2f%5Db%20c");
    EXPECT_EQ(received.body, request.body);
    EXPECT_EQ(received.header("Content-Type"), "octet-stream");
    EXPECT_EQ(received.header("Accept-Encoding"), "identity");
}

TEST(HttpTest, EachAttemptIsOneRequestWhateverTheServerDoes)
{
    struct Case
    {
        const char* name;
        Answer answer;
        const char* post;
        const char* get;
        int requests = 1;
    };
    const Case cases[] = {
        {"dropped", {.drop = Answer::Drop::read}, "oi", "i"},
        {"dropped unread", {.drop = Answer::Drop::unread}, "oi", "i", 0},
        {"cut short", {.body = "0123456789", .cutAfter = 5}, "oi", "oi"},
        {"not modified", {.status = 304}, "oi", "oc"},
        {"gone", {.status = 404}, "oi", "oi"},
        {"failed", {.status = 500}, "oi", "oi"},
        {"sent on to a file", {.status = 302, .headers = {{"Location", "file:///etc/hostname"}}}, "oi", "os"},
    };
    for (const Case& c : cases) {
        for (const bool isPost : {true, false}) {
            SCOPED_TRACE(std::string(c.name) + (isPost ? " post" : " get"));
            RecordingServer server;
            // Newer versions of Qt repeat a GET whose connection closes, up to three times.
            const bool mayRepeat =
                QT_VERSION >= QT_VERSION_CHECK(6, 9, 0) && !isPost && c.answer.drop != Answer::Drop::no;
            for (int i = 0; i < (mayRepeat ? 4 : 1); ++i)
                server.prepare(c.answer);
            Listener listener;
            if (isPost)
                listener.load->post(requestTo(server));
            else
                listener.load->get(requestTo(server, ""));
            ASSERT_TRUE(runUntil([&] { return listener.hasEnded(); }));
            if (mayRepeat) {
                EXPECT_TRUE(listener.heard.ends_with(c.get)) << listener.heard;
            } else {
                EXPECT_EQ(listener.heard, isPost ? c.post : c.get);
                EXPECT_EQ(server.count(), c.requests);
            }
        }
    }
}

TEST(HttpTest, OnlyAGetIsSentOn)
{
    for (const int status : {301, 302, 303, 307, 308}) {
        SCOPED_TRACE(status);
        const Answer away{.status = status, .headers = {{"Location", "/there?x=%5B"}}};
        RecordingServer server;
        server.prepare(away);
        server.prepare({.body = "found"});
        Listener get;
        get.load->get(requestTo(server, ""));
        ASSERT_TRUE(runUntil([&] { return get.hasEnded(); }));
        EXPECT_EQ(get.heard, "oc");
        EXPECT_EQ(get.load->body(), "found");
        EXPECT_EQ(server.requests().back().address, "/there?x=%5B");

        server.prepare(away);
        Listener post;
        post.load->post(requestTo(server));
        ASSERT_TRUE(runUntil([&] { return post.hasEnded(); }));
        EXPECT_EQ(post.heard, "oi");
        EXPECT_EQ(server.count(), 3);
    }

    RecordingServer circle;
    circle.otherwise = [](const auto&) { return Answer{.status = 302, .headers = {{"Location", "/again"}}}; };
    Listener listener;
    listener.load->get(requestTo(circle, ""));
    EXPECT_TRUE(runUntil([&] { return listener.hasEnded(); }));
    EXPECT_EQ(listener.heard, "oi");
}

TEST(HttpTest, UntrustedOrMissingServersFail)
{
    RecordingServer untrusted(RecordingServer::Security::badCertificate);
    Listener first;
    first.load->post(requestTo(untrusted));
    ASSERT_TRUE(runUntil([&] { return first.hasEnded(); }));
    EXPECT_EQ(first.heard, "s");
    EXPECT_EQ(untrusted.count(), 0);

    RecordingServer gone;
    gone.refuse();
    Listener second;
    second.load->post(requestTo(gone));
    ASSERT_TRUE(runUntil([&] { return second.hasEnded(); }));
    EXPECT_EQ(second.heard, "i");

    Listener third;
    third.load->get({.address = u"file:///etc/hostname"});
    EXPECT_EQ(third.heard, "s");
}

TEST(HttpTest, ALargeBodyIsTakenAsItComes)
{
    RecordingServer server;
    const QByteArray body = QByteArray("0123456789").repeated(500'000);
    server.prepare({.status = 302, .body = "It has moved.", .headers = {{"Location", "/there"}}});
    server.prepare({.body = body});
    Listener listener;
    QByteArray taken;
    int parts = 0;
    listener.load->part = [&](const QByteArray& part) {
        EXPECT_EQ(listener.load->status(), 200);
        taken += part;
        ++parts;
    };
    listener.load->get(requestTo(server, ""));
    ASSERT_TRUE(runUntil([&] { return listener.hasEnded(); }));
    EXPECT_EQ(listener.heard, "oc");
    EXPECT_GT(parts, 2);
    EXPECT_TRUE(taken == body);
    EXPECT_EQ(listener.load->body(), "");
}

TEST(HttpTest, AbortIsSilentAndLetsGoOfEverything)
{
    RecordingServer server;
    server.otherwise = [](const auto&) { return Answer{.isHeld = true}; };
    Listener listener;
    listener.load->post(requestTo(server));
    ASSERT_TRUE(runUntil([&] { return server.count() == 1; }));
    listener.heard.clear();
    listener.load->abort();
    EXPECT_FALSE(listener.load->isOpen());
    EXPECT_TRUE(runUntil([&] { return server.connections() == 0; }));
    EXPECT_EQ(listener.heard, "");
}

TEST(HttpTest, TheTimeLimitEndsAnAttemptUnlessItWasAborted)
{
    StepClock::begin();
    RecordingServer server;
    server.otherwise = [](const auto&) { return Answer{.isHeld = true}; };
    Listener late;
    Listener aborted;
    for (Listener* listener : {&late, &aborted}) {
        HttpRequest request = requestTo(server);
        request.timeLimit = 120'000;
        listener->load->post(request);
    }
    ASSERT_TRUE(runUntil([&] { return server.count() == 2 && late.heard == "o" && aborted.heard == "o"; }));
    aborted.load->abort();
    StepClock::step(119'999);
    EXPECT_TRUE(late.load->isOpen());
    StepClock::step(1);
    EXPECT_EQ(late.heard, "oi");
    EXPECT_EQ(aborted.heard, "o");
    EXPECT_TRUE(runUntil([&] { return server.connections() == 0; }));
    StepClock::end();
}

TEST(HttpTest, ALoadLivesUntilItsEndAndNotLonger)
{
    RecordingServer server;
    server.prepare({.isHeld = true});
    Weak<HttpLoad> watched;
    bool hasEnded = false;
    {
        const auto load = make<HttpLoad>();
        watched = load;
        // The load is held by its own callback.
        load->complete = [&hasEnded, load] { hasEnded = true; };
        load->post(requestTo(server));
    }
    ASSERT_TRUE(runUntil([&] { return server.count() == 1; }));
    EXPECT_TRUE(watched);
    server.release(0);
    ASSERT_TRUE(runUntil([&] { return hasEnded; }));
    EXPECT_FALSE(watched);
}

TEST(HttpTest, EventsNeverWaitBehindPicturesButShareTheirCookies)
{
    RecordingServer server;
    server.prepare({.headers = {{"Set-Cookie", "session=1; Path=/"}}});
    Listener login;
    login.load->post(requestTo(server));
    ASSERT_TRUE(runUntil([&] { return login.hasEnded(); }));

    server.otherwise = [](const auto& request) { return Answer{.isHeld = request.method == "GET"}; };
    std::vector<Listener> pictures(20);
    HttpRequest request = requestTo(server, "");
    request.isPicture = true;
    for (Listener& picture : pictures)
        picture.load->get(request);
    ASSERT_TRUE(runUntil([&] { return server.count() > 1; }));
    EXPECT_EQ(server.requests().back().header("Cookie"), "session=1");

    Listener event;
    event.load->post(requestTo(server));
    EXPECT_TRUE(runUntil([&] { return event.hasEnded(); }));
    for (Listener& picture : pictures)
        picture.load->abort();
}

TEST(HttpTest, NewConnectionsLeaveWhatIsUnderWayAlone)
{
    enum class Cause { request, silence, lostPicture };
    for (const Cause cause : {Cause::request, Cause::silence, Cause::lostPicture}) {
        SCOPED_TRACE(int(cause));
        RecordingServer server;
        server.prepare({.headers = {{"Set-Cookie", "session=1; Path=/"}}, .isHeld = true});
        Listener underWay, before, after;
        underWay.load->post(requestTo(server));
        ASSERT_TRUE(runUntil([&] { return server.count() == 1; }));
        before.load->post(requestTo(server));
        ASSERT_TRUE(runUntil([&] { return before.hasEnded(); }));

        if (cause == Cause::request)
            renewConnections();
        else if (cause == Cause::silence)
            StepClock::step(91'000);
        else
            losePicture();
        after.load->post(requestTo(server));
        ASSERT_TRUE(runUntil([&] { return after.hasEnded(); }));
        EXPECT_EQ(server.connections(), 3);
        server.release(0);
        ASSERT_TRUE(runUntil([&] { return underWay.hasEnded(); }));
        EXPECT_EQ(underWay.heard, "oc");
        EXPECT_TRUE(runUntil([&] { return server.connections() == 1; }));
        after.load->post(requestTo(server));
        ASSERT_TRUE(runUntil([&] { return server.count() == 4; }));
        EXPECT_EQ(server.requests().back().header("Cookie"), "session=1");
    }
}

TEST(HttpTest, AddressesAreEncodedOnce)
{
    const std::pair<Text, const char*> cases[] = {
        {u"http://h/a b?c=[2f]#d", "http://h/a%20b?c=%5B2f%5D%23d"},
        {u"http://[::1]:80/[x]", "http://[::1]:80/%5Bx%5D"},
        {u"?a=%5b%zz%", "?a=%5b%25zz%25"},
        {u"?a=\"<>\\^`{|}\n'()+&;", "?a=%22%3C%3E%5C%5E%60%7B%7C%7D%0A'()+&;"},
        {u"?a=\u00fc\u20ac\U0001F600", "?a=%C3%BC%E2%82%AC%F0%9F%98%80"},
    };
    for (const auto& [text, encoded] : cases)
        EXPECT_EQ(encodeAddress(text), encoded);
}

TEST(HttpTest, AbortingALoadThatIsJustFailingMakesNoNoise)
{
    // Aborts a load while one of the calls from Qt's thread, such as the failure, is on its way.
    struct Interruption : QObject
    {
        bool eventFilter(QObject* reply, QEvent* event) override
        {
            if (event->type() != QEvent::MetaCall || calls-- > 0)
                return false;
            reply->removeEventFilter(this);
            listener.load->abort();
            QCoreApplication::sendEvent(reply, event);
            return true;
        }
        Listener listener;
        int calls = 0;
    };
    static int warnings;
    warnings = 0;
    const QtMessageHandler before =
        qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString&) { ++warnings; });
    for (int calls = 0; calls < 5; ++calls) {
        Interruption interruption;
        interruption.calls = calls;
        interruption.listener.load->post({.address = u"http://127.0.0.1:1/"});
        const QList<QNetworkReply*> replies = qApp->findChildren<QNetworkReply*>();
        const QPointer<QNetworkReply> reply = *std::ranges::find_if(
            replies, [](const QNetworkReply* each) { return each->isRunning() && each->url().port() == 1; });
        reply->installEventFilter(&interruption);
        EXPECT_TRUE(runUntil([&] { return !reply || reply->isFinished(); }));
    }
    qInstallMessageHandler(before);
    EXPECT_EQ(warnings, 0);
}
