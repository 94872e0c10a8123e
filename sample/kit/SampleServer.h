#pragma once

#include "sample/kit/events/Session.h"
#include "sample/kit/wire/Event.h"
#include "sample/kit/wire/HttpServer.h"
#include "sample/kit/wire/Reply.h"

#include <optional>

#include <QHash>
#include <QStringList>

namespace sample {

// A server of dashboards that answers from the plain files of one folder, and makes trouble when told to.
class SampleServer
{
public:
    explicit SampleServer(const QString& folder);

    // False when the port is taken; 0 takes a free one.
    bool listen(quint16 port = 0) { return http_.listen(port); }
    // What a user types as the server's address.
    QString address() const;

    // Only those who stand in "users.txt" come in.
    void askForLogin(bool asks) { asksForLogin_ = asks; }
    // Every answer waits so many milliseconds.
    void setDelay(int delay) { delay_ = delay; }
    // The next requests get no answer: their connections close.
    void dropNext(int count = 1) { drops_ += count; }
    // The next answers end in the middle.
    void cutNext(int count = 1) { cuts_ += count; }
    // The answer to the next event is made at once, but sent only after that to the event behind it.
    void overtakeNext(int count = 1) { overtakings_ += count; }
    // Answers to events wait from now on, and are sent one by one, in any order: by `releaseAnswer`.
    void holdAnswers() { holdsAnswers_ = true; }
    void releaseAnswer(int place = 0);
    int heldAnswers() const { return int(held_.size()) + bool(overtaken_); }
    // The next tiles of charts, and pictures of gauges, fail.
    void failTiles(int count = 1) { failures_ += count; }
    // No more of all that; answers that wait are sent.
    void calmDown();
    // Whoever is logged in hears that the session has timed out.
    void endSessions() { sessions_.clear(); }

    // Told what is asked for, and what clients send to the server's log.
    std::function<void(const QString&)> log = [](const QString&) {};
    // Told each event before it is answered.
    std::function<void(const Event&)> heard = [](const Event&) {};

    // Asks the data itself, past all dashboards. Throws a `Fault` for SQL that is wrong.
    Rows query(const QString& sql, const QVariantList& values = {}) { return store_.data.run({sql, values}); }
    // The mails, schedules, uploads and savings so far.
    const QList<Receipt>& received() const { return store_.received; }

private:
    struct Call;

    void serve(const HttpRequest& request, const HttpReply& reply);
    HttpAnswer answer(const Call& call);
    HttpAnswer logIn(const Call& call);
    QByteArray answerEvent(const Call& call);
    HttpAnswer answerTransfer(const Call& call);
    HttpAnswer cutAnswer(const Call& call);
    void send(const HttpReply& reply, const HttpAnswer& answer);
    Element securityCheck() const;
    bool knows(const QString& user, const QString& password) const;
    QStringList languages() const;
    Element languageList() const;
    Element texts(const QString& language, const QStringList& keys) const;

    const QString folder_;
    Store store_;
    HttpServer http_;
    bool asksForLogin_ = false;
    int delay_ = 0;
    int drops_ = 0;
    int cuts_ = 0;
    int overtakings_ = 0;
    int failures_ = 0;
    bool holdsAnswers_ = false;
    std::vector<std::pair<HttpReply, HttpAnswer>> held_;
    std::optional<std::pair<HttpReply, HttpAnswer>> overtaken_;
    // Why a picture or a file failed, until its session asks.
    QHash<QString, QString> errors_;
    // By their ids.
    std::map<QString, Session> sessions_;
};

}  // namespace sample
