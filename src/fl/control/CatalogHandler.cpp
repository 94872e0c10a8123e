#include "fl/control/CatalogHandler.h"

#include "fl/AppHost.h"
#include "fl/ContextManager.h"
#include "fl/util/Elements.h"
#include "fl/util/ItemList.h"
#include "fl/util/ItemMap.h"

namespace fl {

void CatalogHandler::put(const Text& key)
{
    if (!ContextManager::isStringProcessed(key) && std::find(ids_.begin(), ids_.end(), key) == ids_.end())
        ids_.push_back(key);
}

void CatalogHandler::putAll(const List<Text>& keys)
{
    if (!keys)
        return;
    for (const Text& key : *keys) {
        if (key)
            put(key);
    }
}

void CatalogHandler::executeCommunication0()
{
    const Text server = ContextManager::getUri();
    if (server.isNoneOrEmpty() || ids_.empty() || AppHost::get().isInvalidateRequest(server))
        return finish(TRANSACTION_SUCCESSFUL);

    const Ref<ItemList> list = make<ItemList>();
    for (const Text& id : ids_)
        list->addItem(id);
    setHandler(action_ ? u"flash&action=" + action_ : Text(u"flash"));
    setOperation(u"getCatalog");
    setReqBody(Tool::createXNode(Xml("message"), "body", list));
    XMLWebHandler::executeCommunication0();
}

void CatalogHandler::processOver()
{
    if (getState() != TRANSACTION_SUCCESSFUL)
        return;
    ItemMap texts;
    if (!texts.parseXML(getResBody().child("map")))
        return setState(TRANSACTION_FAILED);
    ContextManager::putStrings(texts.map);
    for (const Text& id : ids_)
        ContextManager::setStringProcessed(id);
}

}  // namespace fl
