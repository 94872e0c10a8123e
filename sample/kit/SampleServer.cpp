/*
 * Serves a dashboard client over HTTP and can disturb its own answers on request. `serve` receives
 * the requests: it drops or refuses some, parses the others into a `Call`, has `answer` create the
 * reply, and then sends, delays or holds it. `answer` chooses by the parameter "op" between
 * events, transfers of pictures and files, and the small requests around login and texts. Logging
 * in creates a session in the store, which events and transfers then look up by its id. The
 * counters for trouble go down as requests use them up, and `calmDown` resets them.
 */
#include "sample/kit/SampleServer.h"

#include "sample/kit/events/Events.h"
#include "sample/kit/events/Transfers.h"
#include "sample/kit/files/Export.h"
#include "sample/kit/store/Files.h"
#include "sample/kit/wire/Fault.h"

#include <QDir>
#include <QFontDatabase>
#include <QTimer>
#include <QUrl>
#include <QUrlQuery>
#include <QUuid>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

constexpr int kOvertakenDelay = 100;
// Used both to set the cookie and to recognize it. As an array it knows its length: `sizeof` gives
// 16 with the final zero, so 15 characters are cut off to get the id.
constexpr char kCookie[] = "sample-session=";
// The choice for the language of the client's device.
const QString kDeviceLanguage = u"My Locale"_s;
// The texts of the login screen, which are needed before there is a session.
const QStringList kLoginKeys = {u"_LogIn"_s, u"_ServerSetting"_s, u"_User"_s, u"_Password"_s,
                                u"_MY_LOCALE"_s};

// The form in which the client sends a password: its bytes are mixed with a table that both sides know. This
// only hides it from a casual eye.
QString scrambled(const QString& password, const QByteArray& table)
{
    QByteArray bytes;
    // The table is repeated when the password is longer. Without a table the bytes stay as they
    // are, so "ab" becomes "\pwd6162".
    for (qsizetype i = 0; i < password.size(); ++i)
        bytes += char(password[i].unicode() ^ (table.isEmpty() ? 0 : table[i % table.size()]));
    return u"\\pwd"_s + QString::fromLatin1(bytes.toHex());
}

// Whether a page of another site sends it. Browsers name the site with whatever such a page posts, and with
// anything at all tell that it comes from elsewhere. A site whose name has been pointed to this machine
// gives itself away by that name.
bool isForeign(const HttpRequest& request)
{
    // The scheme is put in front so that `QUrl` can split off the port: "localhost:8080" gives
    // "localhost". A missing header gives an empty host, which counts as foreign.
    const QString host = QUrl(u"http://"_s + QString::fromLatin1(request.header("Host"))).host();
    const QByteArray site = request.header("Sec-Fetch-Site");
    return !QStringList{u"127.0.0.1"_s, u"localhost"_s, u"::1"_s}.contains(host) ||
           !request.header("Origin").isEmpty() || site == "cross-site" || site == "same-site";
}

}  // namespace

// A request that has been parsed.
struct SampleServer::Call
{
    explicit Call(const HttpRequest& request)
        : query(QUrl::fromEncoded(request.address)),
          message(Element::parse(documentOf(unpacked(request.body)))),
          body(request.body),
          session(parameter(u"sessionid"_s))
    {
        // A damaged message has no name and no children, so the operation then stays empty.
        for (const Element& property : message.child(u"head").children) {
            if (property.child(u"name").text == u"__operation__")
                operation = property.child(u"value").text;
        }
        // Heartbeats and requests for texts don't name a session, but their cookie does.
        for (const QByteArray& cookie : request.header("Cookie").split(';')) {
            // The id in the address comes first; the cookie only counts when there is none.
            // Trimming removes the blank that follows each semicolon in the header.
            if (session.isEmpty() && cookie.trimmed().startsWith(kCookie))
                session = QString::fromLatin1(cookie.trimmed().mid(sizeof(kCookie) - 1));
        }
    }

    QString parameter(const QString& name) const
    {
        // Two layers come off here: first the percent encoding of the address, then the escapes
        // that `unescaped` resolves.
        return unescaped(query.queryItemValue(name, QUrl::FullyDecoded));
    }

    // The keys of the texts that a message asks for.
    QStringList keys() const
    {
        QStringList keys;
        for (const Element& item : message.child(u"body").firstChild().children)
            keys.push_back(unescaped(item.text));
        return keys;
    }

    // Has to be declared before `session`, whose initializer already reads it through `parameter`.
    // Members are initialized in the order of their declaration.
    QUrlQuery query;
    Element message;
    QByteArray body;
    QString session;
    QString operation;
};

SampleServer::SampleServer(const QString& folder)
    : folder_(folder),

      store_(folder),
      http_([this](const auto& request, const auto& reply) { serve(request, reply); })
{
    // The store's lines take the same way as the server's own, so their line breaks are indented
    // too. The lambda keeps `this`, which ties it to this very object.
    store_.log = [this](const QString& line) { tell(line); };
    // The texts in pictures stand next to the client's own, and look best in the same font.
    if (!QFontDatabase::hasFamily(u"Roboto"_s)) {
        for (const QString& weight : {u"Regular"_s, u"Bold"_s})
            QFontDatabase::addApplicationFont(folder + u"/../assets/fonts/Roboto-%1.ttf"_s.arg(weight));
    }
}

void SampleServer::tell(const QString& line) const
{
    // What came with a line break can't pass for a line of its own.
    log(printable(line).replace(u'\n', u"\n    "_s));
}

QString SampleServer::address() const
{
    return u"http://127.0.0.1:%1/"_s.arg(http_.port());
}

void SampleServer::serve(const HttpRequest& request, const HttpReply& reply)
{
    // Comes before anything is parsed, so a dropped request has no effect on sessions or data.
    if (drops_ > 0) {
        --drops_;
        reply.drop();
        return;
    }
    // Refused before the message is parsed, so such a request also uses up no cut and no
    // overtaking.
    if (isForeign(request)) {
        tell(u"refused: a page of another site"_s);
        return reply.send({.status = 403});
    }
    const Call call(request);
    // The answer is created right away, even if it is held or delayed below. Whatever the request
    // changes has therefore happened before the client hears of it.
    const HttpAnswer answer = cuts_ > 0 ? cutAnswer(call) : this->answer(call);
    const bool isEvent = call.parameter(u"op"_s) == u"asset";
    // Only events can be held or overtaken. Holding is checked first, so a planned overtaking
    // isn't used up while answers are held.
    if (isEvent && holdsAnswers_) {
        held_.emplace_back(reply, answer);
        return;
    }
    if (isEvent && overtakings_ > 0) {
        --overtakings_;
        // With a delay of 50 ms this answer leaves after 150 ms, so one that is created within the
        // next 100 ms gets ahead of it. The lambda needs copies, because both objects are gone
        // when the timer fires.
        QTimer::singleShot(delay_ + kOvertakenDelay, [reply, answer] { reply.send(answer); });
        return;
    }
    send(reply, answer);
}

void SampleServer::calmDown()
{
    // The delay has to be cleared before the held answers are released, since `send` would
    // otherwise apply it to them. They go out in the order in which they were held.
    delay_ = drops_ = cuts_ = overtakings_ = failures_ = 0;
    holdsAnswers_ = false;
    while (!held_.empty())
        releaseAnswer();
}

void SampleServer::releaseAnswer(int place)
{
    // The place must be below `heldAnswers`, as it isn't checked. The pair is copied out first,
    // because erasing it would destroy what is still to be sent.
    const auto [reply, answer] = held_[std::size_t(place)];
    held_.erase(held_.begin() + place);
    send(reply, answer);
}

// The content of this answer never arrives.
HttpAnswer SampleServer::cutAnswer(const Call& call)
{
    --cuts_;
    HttpAnswer answer = this->answer(call);
    // The request is carried out in full and only its answer suffers: of a body of 101 bytes, the
    // cut comes after 50.
    answer.cutAfter = int(answer.body.size() / 2);
    return answer;
}

void SampleServer::send(const HttpReply& reply, const HttpAnswer& answer)
{
    if (delay_ == 0)
        reply.send(answer);
    else
        QTimer::singleShot(delay_, [=] { reply.send(answer); });
}

HttpAnswer SampleServer::answer(const Call& call)
{
    const QString handler = call.parameter(u"op"_s);
    // Events and transfers return before the line for the log is written below, because they write
    // more telling ones themselves.
    if (handler == u"asset")
        return {.body = answerEvent(call)};
    if (handler == u"viewsheetweb")
        return answerTransfer(call);
    tell(handler + u' ' + call.operation);
    if (handler == u"checkSecurity")
        return {.body = reply(securityCheck())};
    if (handler == u"flash" && call.operation == u"getCatalog") {
        // Asking with `contains` first matters: the brackets create an entry when there is none,
        // as `logIn` relies on, and an unknown id would become a valid session.
        const QString language =
            store_.sessions.contains(call.session) ? store_.sessions[call.session].language : QString();
        return {.body = reply(texts(language, call.keys()))};
    }
    if (handler == u"mobile" && call.operation == u"loadLocaleList")
        return {.body = reply(languageList())};
    // There may be no session yet, so the language comes from the address and the keys are fixed.
    if (handler == u"mobile" && call.operation == u"refreshCatalog")
        return {.body = reply(texts(call.parameter(u"refresh_locale"_s), kLoginKeys))};
    if (handler == u"mobile" && call.operation == u"login")
        return logIn(call);
    if (handler == u"Logout") {
        store_.sessions.erase(call.session);
        return {.body = reply()};
    }
    if (handler == u"adhoc" && call.operation == u"debug") {
        tell(QUrl::fromPercentEncoding(call.message.child(u"body").child(u"msg").text.toUtf8()));
        return {.body = reply()};
    }
    return {.status = 404};
}

Element SampleServer::securityCheck() const
{
    return itemMap({{u"hasSecurity"_s, asksForLogin_ ? u"true"_s : u"false"_s}});
}

HttpAnswer SampleServer::logIn(const Call& call)
{
    QString user = call.parameter(u"userid"_s);
    // When no login is asked for, the password isn't looked at and any name is accepted; an empty
    // one becomes "admin".
    if (asksForLogin_ && !knows(user, call.parameter(u"password"_s)))
        return {.body = failure(u"The user name or the password is wrong."_s)};
    if (user.isEmpty())
        user = u"admin"_s;
    // This format has 32 hexadecimal digits without braces or dashes, so the id fits into an
    // address and a cookie unchanged.
    const QString id = QUuid::createUuid().toString(QUuid::Id128);
    store_.sessions[id] = {user, call.parameter(u"locales_list"_s)};
    // The file is read at each login, so changes to it take effect without a restart. A key that
    // it lacks is sent with an empty text.
    const Pairs settings = readPairs(folder_ + u"/server.txt"_s);
    Pairs values = {{u"principal"_s, user}, {u"sessionId"_s, id}};
    for (const QString& key : {u"theme"_s, u"fontFamily"_s, u"serverVersion"_s, u"serverBuild"_s})
        values.emplace_back(key, valueOf(settings, key));
    return {.body = reply(itemMap(values)),
            .headers = {{"Set-Cookie", kCookie + id.toLatin1() + "; Path=/; HttpOnly"}}};
}

bool SampleServer::knows(const QString& user, const QString& password) const
{
    const Pairs settings = readPairs(folder_ + u"/server.txt"_s);
    const QByteArray table = QByteArray::fromHex(valueOf(settings, u"passwordTable").toLatin1());
    // The file holds the words as they are, while the client sends the mixed form. So the word is
    // mixed in the same way before comparing. The first line with the user's name decides.
    for (const auto& [name, word] : readPairs(folder_ + u"/users.txt"_s)) {
        if (name == user)
            return password == scrambled(word, table);
    }
    return false;
}

QByteArray SampleServer::answerEvent(const Call& call)
{
    const Event event(call.message.child(u"body").firstChild());
    // Without a name, nothing tells whether the event wants a binary answer, so this failure goes
    // out in the plain form, ahead of `failed`.
    if (event.name().isEmpty()) {
        tell(u"error: a damaged request"_s);
        return failure(u"The request is damaged."_s);
    }
    tell(event.name());
    const auto failed = [&](const QString& text) {
        return event.wantsBinary() ? binaryFailure(text) : failure(text);
    };
    try {
        // Called before the session is looked up, so events that end in a timeout are heard as
        // well. Being inside the `try`, an exception from the callback also becomes a failure
        // reply.
        heard(event);
        const auto session = store_.sessions.find(call.session);
        return session == store_.sessions.end() ? failed(u"session_time_out"_s)
                                                : answerTo(event, store_, session->second).toReply();
    } catch (const std::exception& error) {
        // The log gets the real reason, the client only a general sentence.
        tell(u"error: "_s + QString::fromUtf8(error.what()));
        return failed(u"The sample server can't answer this."_s);
    }
}

HttpAnswer SampleServer::answerTransfer(const Call& call)
{
    const auto parameter = [&](const Word& name) { return call.parameter(name); };
    tell((parameter("operation") + u' ' + parameter("aid") + u' ' + parameter("aname")).trimmed());
    const auto session = store_.sessions.find(call.session);
    if (session == store_.sessions.end())
        return {.status = 403};
    // Second half of the way that an error takes: the `catch` below stores its text under the
    // session, and this request fetches it. `take` also removes it, so asking again gives an empty
    // text.
    if (parameter("operation") == u"getErrorMessage")
        return {.body = errors_.take(call.session).toUtf8()};
    try {
        // The "vid" is looked up in three collections in turn: details for an export, worksheets
        // for an upload, and sheets for all the rest.
        const auto rows = session->second.details.find(parameter("vid"));
        if (parameter("operation") == u"exportWorksheet" && rows != session->second.details.end())
            return {.body = workbookOf(rows->second.name, rows->second.shown(), store_.data)};
        const auto worksheet = session->second.worksheets.find(parameter("vid"));
        if (parameter("operation") == u"uploadData" && worksheet != session->second.worksheets.end()) {
            worksheet->second.upload = call.body;
            return {};
        }
        const auto sheet = session->second.sheets.find(parameter("vid"));
        // When a sheet is closed, pictures for it may still be on their way. Nobody misses them.
        if (sheet == session->second.sheets.end())
            return {.status = 404};
        // Counts only pictures of sheets that are still open, since requests for closed ones have
        // already returned. The fault takes the same way as a real one.
        if (parameter("operation") == u"getAssemblyImage" && failures_ > 0) {
            --failures_;
            throw Fault{u"The picture could not be drawn."_s};
        }
        return answerTo({parameter, call.body, store_, sheet->second});
    } catch (const Fault& fault) {
        tell(u"error: "_s + fault.text);
        errors_[call.session] = fault.text;
        return {.status = 500, .body = fault.text.toUtf8()};
    }
}

QStringList SampleServer::languages() const
{
    QStringList names;
    // The files themselves are the list: "English.txt" gives "English", sorted by name.
    for (const QString& file : QDir(folder_ + u"/texts"_s).entryList({u"*.txt"_s}, QDir::Files, QDir::Name))
        names.push_back(file.chopped(4));
    return names;
}

Element SampleServer::languageList() const
{
    const QString names = (QStringList(kDeviceLanguage) + languages()).join(u',');
    return itemMap({{u"locales.list"_s, names}, {u"locales.list.values"_s, names}});
}

Element SampleServer::texts(const QString& language, const QStringList& keys) const
{
    const QString folder = folder_ + u"/texts/"_s;
    Pairs all;
    // The name comes from the client and becomes part of a path, so only one that is found in the
    // folder is used. With any other, such as "My Locale", English alone remains.
    if (languages().contains(language))
        all = readPairs(folder + language + u".txt"_s);
    // English is used for texts that aren't translated.
    const Pairs english = readPairs(folder + u"English.txt"_s);
    // The order decides: `valueOf` takes the first match, so a translation in front hides the
    // English text behind it.
    all.insert(all.end(), english.begin(), english.end());

    Pairs found;
    for (const QString& key : keys) {
        // Keys without a text are left out of the answer instead of being sent empty.
        if (const QString text = valueOf(all, key); !text.isEmpty())
            found.emplace_back(key, text);
    }
    return itemMap(found);
}

}  // namespace sample
