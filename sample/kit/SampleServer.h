#pragma once

#include "sample/kit/Events.h"
#include "sample/kit/HttpServer.h"
#include "sample/kit/Reply.h"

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
    // Whoever is logged in hears that the session has timed out.
    void endSessions() { sessions_.clear(); }

    // Told what is asked for, and what clients send to the server's log.
    std::function<void(const QString&)> log = [](const QString&) {};

private:
    struct Session
    {
        QString user;
        QString language;
    };
    struct Call;

    void serve(const HttpRequest& request, const HttpReply& reply);
    HttpAnswer answer(const Call& call);
    HttpAnswer logIn(const Call& call);
    QByteArray answerEvent(const Call& call);
    Element securityCheck() const;
    bool knows(const QString& user, const QString& password) const;
    QStringList languages() const;
    Element languageList() const;
    Element texts(const QString& language, const QStringList& keys) const;

    const QString folder_;
    const Events events_;
    HttpServer http_;
    bool asksForLogin_ = false;
    int delay_ = 0;
    int drops_ = 0;
    // By their ids.
    QHash<QString, Session> sessions_;
};

}  // namespace sample
