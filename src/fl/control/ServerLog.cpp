#include "fl/control/ServerLog.h"

#include "fl/ContextManager.h"
#include "fl/control/XMLWebHandler.h"
#include "fl/util/Elements.h"

#include <QUrl>

namespace fl {

namespace {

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
    request->executeCommunication();
}

}  // namespace

void ServerLog::start()
{
    platform::setTraceHook(&ServerLog::send);
}

void ServerLog::send(const Text& message)
{
    static int counter = 0;
    static bool isSending = false;
    const Text numbered = u"[" + textOf(++counter) + u"]" + textOf(message);
    // What fails in here would be traced in turn.
    if (isSending || ContextManager::getUri().isNoneOrEmpty())
        return;
    isSending = true;
    platform::guarded([&] { post(numbered); });
    isSending = false;
}

}  // namespace fl
