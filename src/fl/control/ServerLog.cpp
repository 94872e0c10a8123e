/*
 * Takes traced messages into an outbox and posts them to the server one after the other. Adding a
 * message starts the sending if no request is under way, and the end of each request sends the
 * next. Messages wait in memory for one server only and are discarded when the server's address
 * changes.
 */
#include "fl/control/ServerLog.h"

#include "fl/ContextManager.h"
#include "fl/control/XMLWebHandler.h"
#include "fl/util/Elements.h"

#include <deque>

#include <QUrl>

namespace fl {

namespace {

constexpr std::size_t kMostWaiting = 50;
constexpr qsizetype kLongestMessage = 8000;

// The messages for one server. One at a time is under way, so that the user's requests find a connection.
class Outbox
{
public:
    void add(const Text& message)
    {
        // The exchange stores the present address and returns the former one, so a change is
        // noticed once, at the next message.
        if (std::exchange(server_, ContextManager::getUri()) != ContextManager::getUri())
            startAnew();
        // Cut before the comparison, so messages that differ only after 8000 characters count as
        // repeats.
        const Text text(textOf(message).view().left(kLongestMessage));
        const auto same = std::find_if(waiting_.begin(), waiting_.end(),
                                       [&](const Entry& entry) { return entry.text == text; });
        // Repeats are counted even when 50 messages wait. One that is already on its way is no
        // longer in the list, so its repeat becomes a new entry.
        if (same != waiting_.end())
            ++same->times;
        else if (waiting_.size() < kMostWaiting)
            waiting_.push_back({++counter_, text});
        else
            ++leftOut_;
        if (!underWay_)
            sendNext();
    }

private:
    struct Entry
    {
        int number;
        Text text;
        double times = 1;
    };

    void startAnew()
    {
        waiting_.clear();
        leftOut_ = 0;
        underWay_ = nullptr;
    }

    void sendNext()
    {
        underWay_ = nullptr;
        // The note about left out messages waits until the list is empty and takes a number of its
        // own.
        if (waiting_.empty() && leftOut_ > 0)
            waiting_.push_back({++counter_, textOf(std::exchange(leftOut_, 0)) + u" more were left out"});
        // After a change of server the entries stay here unsent until the next add() clears them.
        if (waiting_.empty() || server_ != ContextManager::getUri())
            return;
        const Entry entry = waiting_.front();
        waiting_.pop_front();
        const Text times = entry.times > 1 ? u" (" + textOf(entry.times) + u" times)" : Text(u"");
        // Entry 7 with the text "lost" heard three times becomes "[7]lost (3 times)".
        post(u"[" + textOf(entry.number) + u"]" + entry.text + times);
    }

    void post(const Text& message)
    {
        Xml body("body");
        Tool::createVNode(
            body, "msg",
            Text(QString::fromLatin1(QUrl::toPercentEncoding(message.string(), ";,/?:@&=+$!*'()#"))));
        const Text session = ContextManager::getSessionId();

        const Ref<XMLWebHandler> request = make<XMLWebHandler>();
        request->setHandler(session ? u"adhoc&sessionid=" + session : Text(u"adhoc"));
        request->setOperation(u"debug");
        request->setReqBody(body);
        underWay_ = request;
        request->sendOnce([this, sent = request.get()] {
            // A request to the former server may end after startAnew(); it no longer matches, and
            // so does not start a second one beside the current.
            if (underWay_.get() == sent)
                sendNext();
        });
    }

    Text server_;
    std::deque<Entry> waiting_;
    Weak<XMLWebHandler> underWay_;
    double leftOut_ = 0;
    int counter_ = 0;
};

}  // namespace

void ServerLog::start()
{
    platform::setTraceHook(&ServerLog::send);
}

void ServerLog::send(const Text& message)
{
    // Never deleted, so that messages traced while the program shuts down still find it.
    static Outbox& outbox = *new Outbox;
    static bool isSending = false;

    // A failure in here would be traced in turn, so nothing is sent meanwhile.
    if (isSending || ContextManager::getUri().isNoneOrEmpty())
        return;
    isSending = true;
    platform::guarded([&] { outbox.add(message); });
    isSending = false;
}

}  // namespace fl
