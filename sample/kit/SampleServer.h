#pragma once

#include "sample/kit/events/Session.h"
#include "sample/kit/wire/Event.h"
#include "sample/kit/wire/HttpServer.h"
#include "sample/kit/wire/Reply.h"

#include <QHash>
#include <QStringList>

namespace sample {

// A server for dashboards. It reads them from plain text files in one folder, and can cause trouble on
// request.
class SampleServer
{
public:
    explicit SampleServer(const QString& folder);

    // False when the port is already in use. With port 0, a free one is chosen.
    bool listen(quint16 port = 0) { return http_.listen(port); }
    // Takes up what was saved into this file, and saves there from now on. Throws a `Fault` when that isn't
    // possible. Without a file, all of it is lost in the end.
    void keepIn(const QString& file) { store_.keepIn(file); }
    // The address to enter in the client.
    QString address() const;

    // Whether users have to log in. Only those listed in "users.txt" can.
    void askForLogin(bool asks) { asksForLogin_ = asks; }
    // The delay of every answer, in milliseconds.
    void setDelay(int delay) { delay_ = delay; }
    // Closes the connections of the next requests without an answer.
    void dropNext(int count = 1) { drops_ += count; }
    // Breaks off the next answers in the middle.
    void cutNext(int count = 1) { cuts_ += count; }
    // The answer to the next event is created at once, but sent so late that those behind it overtake it.
    void overtakeNext(int count = 1) { overtakings_ += count; }
    // From now on, answers to events are held back. `releaseAnswer` sends them one by one, in any order.
    void holdAnswers() { holdsAnswers_ = true; }
    void releaseAnswer(int place = 0);
    int heldAnswers() const { return int(held_.size()); }
    // Makes the next chart tiles and gauge pictures fail.
    void failTiles(int count = 1) { failures_ += count; }
    // Ends all of this trouble, and sends the answers that were held back.
    void calmDown();
    // The next request of each user is answered with a timeout of the session.
    void endSessions() { store_.sessions.clear(); }

    // Called with each request, and with what clients write to the server's log.
    std::function<void(const QString&)> log = [](const QString&) {};
    // Called with each event before it is answered.
    std::function<void(const Event&)> heard = [](const Event&) {};

    // Queries the data directly. Throws a `Fault` when the SQL is wrong.
    Rows query(const QString& sql, const QVariantList& values = {}) { return store_.data.run({sql, values}); }
    // The mails, schedules, uploads and saved forms so far.
    const QList<Receipt>& received() const { return store_.received; }

private:
    struct Call;

    void tell(const QString& line) const;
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
    // The reason why a picture or a file couldn't be created, until its session asks for it.
    QHash<QString, QString> errors_;
};

}  // namespace sample
