#include "fl/control/ServerLog.h"

#include "fl/ContextManager.h"
#include "fl/control/XMLWebHandler.h"
#include "fl/util/Elements.h"

#include <QUrl>

namespace fl {

void ServerLog::start()
{
    platform::setTraceHook(&ServerLog::send);
}

void ServerLog::send(const Text& message)
{
    static int counter = 0;
    const Text numbered = u"[" + textOf(++counter) + u"]" + textOf(message);
    if (ContextManager::getUri().isNoneOrEmpty())
        return;

    Xml body("body");
    Tool::createVNode(
        body, "msg",
        Text(QString::fromLatin1(QUrl::toPercentEncoding(numbered.string(), ";,/?:@&=+$!*'()#"))));
    const Text session = ContextManager::getSessionId();
    const Ref<XMLWebHandler> request = make<XMLWebHandler>();
    request->setHandler(session ? u"adhoc&sessionid=" + session : Text(u"adhoc"));
    request->setOperation(u"debug");
    request->setReqBody(body);
    request->executeCommunication();
}

}  // namespace fl
