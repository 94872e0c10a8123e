/*
 * Sends the user, the scrambled password and the locale as a login request, then moves the
 * session's values from the answer into the global context. `executeCommunication0` builds the
 * request, and `processOver` can still turn a successful transfer into a failed login.
 */
#include "mobile/util/LoginHandler.h"

#include "fl/ContextManager.h"
#include "fl/util/ItemMap.h"
#include "mobile/util/Query.h"
#include "mobile/util/SecurityCheck.h"

namespace mobile {

using fl::ContextManager;

LoginHandler::LoginHandler(const Text& user, const Text& password, const Text& locale)
    : user_(user), password_(MobileTool::hashPassword(password)), locale_(locale)
{}

void LoginHandler::clear()
{
    XMLWebHandler::clear();
    user_ = password_ = {};
}

void LoginHandler::executeCommunication0()
{
    setHandler(u"mobile" + queryParameter(u"userid", user_) + queryParameter(u"password", password_) +
               queryParameter(u"locales_list", locale_));
    setOperation(u"login");
    XMLWebHandler::executeCommunication0();
}

void LoginHandler::processOver()
{
    if (getState() != TRANSACTION_SUCCESSFUL)
        return;
    fl::ItemMap session;
    // Checked before the global context is touched, so an answer without a readable map leaves the
    // former session's values and texts in place.
    if (!session.parseXML(getResBody().child("map")))
        return setState(TRANSACTION_FAILED);

    ContextManager::clearStringProcessed();
    for (const Text& key :
         {Text(u"theme"), Text(u"fontFamily"), Text(u"serverVersion"), Text(u"serverBuild")})
        ContextManager::put(key, session.map.get(key));
    ContextManager::setSessionId(session.map.get(u"sessionId").text());
    if (session.map.contains(u"principal"))
        ContextManager::put(u"principal", session.map.get(u"principal"));
}

}  // namespace mobile
