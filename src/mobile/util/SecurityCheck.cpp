/*
 * Asks the selected server whether it wants a login, and turns the reply or the failure into a
 * result for the caller. The reply goes through `read`, which notes whether the server failed,
 * picks the result and, on a plain answer, drops the session that was handed over. `hasSecurity`
 * is put into the context before the caller is told, so the caller can read it there. The list of
 * failed servers is held in memory and isn't stored.
 */
#include "mobile/util/SecurityCheck.h"

#include "fl/ContextManager.h"
#include "fl/util/Codings.h"
#include "fl/util/ItemMap.h"
#include "mobile/util/LimitedRequest.h"
#include "mobile/util/MobileTool.h"
#include "mobile/util/Setup.h"
#include "platform/app/Browser.h"

namespace mobile::MobileTool {

using fl::ContextManager;
using fl::XMLWebHandler;

namespace {

constexpr double kPatience = 15000;

// The servers whose last check failed.
std::vector<Text>& failedServers()
{
    static std::vector<Text> servers;
    return servers;
}

void markServer(const Text& server, bool hasFailed)
{
    // Erasing first keeps a server in the list once at most, and lets a good check clear an
    // earlier failure.
    std::erase(failedServers(), server);
    if (hasFailed)
        failedServers().push_back(server);
}

struct Outcome
{
    SecurityResult result;
    Text message;
};

Outcome failure(const Text& message)
{
    if (message.isFilled())
        return {ERROR, message};
    return {ERROR, ContextManager::getString(u"Can not communicate with server!") + u"\n" +
                       ContextManager::getString(u"Please check the URL and version information.")};
}

// Forgets this session, unless another one has been handed over since the server was asked.
void dropSession(const Text& session)
{
    if (sessionId() == session)
        setSessionId({});
}

Outcome read(const Text& server, const Text& session, const XMLWebHandler& request)
{
    // Just these two states mark the server. A reply without a readable map gives an error too,
    // but leaves the server unmarked.
    const bool hasFailed = request.getState() == XMLWebHandler::COMMUNICATION_FAILED ||
                           request.getState() == XMLWebHandler::TRANSACTION_FAILED;
    markServer(server, hasFailed);
    if (request.getRefusal())
        return {ERROR, ContextManager::getString(u"Can not communicate with server!") + u"\n" +
                           request.getRefusal()};
    if (request.getDiversion())
        return {ERROR, failure({}).message + u"\n" + request.getDiversion()};
    if (hasFailed)
        return failure(request.getResBody().anyText());

    fl::ItemMap map;
    if (!map.parseXML(request.getResBody().child("map")))
        return failure(ContextManager::getString(u"viewer.flash.invalidMapNode"));
    if (map.map.contains(u"singleLoginUrl")) {
        platform::openAddress(server + u"?op=single_login");
        return {SECURITY, {}};
    }
    dropSession(session);
    // When both values are "true", the user is already known to the server and the result is
    // NO_SECURITY.
    const bool asksForLogin =
        map.map.get(u"hasSecurity") == Value(u"true") && map.map.get(u"hasSSOPrincipal") != Value(u"true");
    return {asksForLogin ? SECURITY : NO_SECURITY, {}};
}

}  // namespace

void checkHasSecurity(const Callback<SecurityResult, const Text&>& over)
{
    // Kept from the moment of asking, so that the outcome is noted for the server that was asked,
    // even if another one is selected meanwhile.
    const Text server = ContextManager::getUri(), session = sessionId();
    const auto request = make<XMLWebHandler>();
    request->setHandler(u"checkSecurity&fromMobile=true");
    executeWithin(kPatience, request, [=](XMLWebHandler& done) {
        // The session that was handed over has ended. Without one, the server answers.
        if (done.getState() == XMLWebHandler::SESSION_FAILED && session) {
            // Must come before the repeat, which would otherwise ask with the ended session again.
            dropSession(session);
            return checkHasSecurity(over);
        }
        const Outcome outcome = read(server, session, done);
        // An error is put down as false, like a server without security.
        ContextManager::put(u"hasSecurity", outcome.result == SECURITY);
        over(outcome.result, outcome.message);
    });
}

bool isInvalidateRequest(const Text& server)
{
    return std::find(failedServers().begin(), failedServers().end(), server) != failedServers().end();
}

Text hashPassword(const Text& password)
{
    return fl::Tool::hashPassword(password, Setup::passwordTable());
}

}  // namespace mobile::MobileTool
