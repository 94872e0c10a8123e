#include "mobile/data/Server.h"

namespace mobile {

Ref<Record> Server::toRecord() const
{
    return recordOf({{u"name", name}, {u"url", url}, {u"selected", selected}});
}

void Server::readRecord(const Record& record)
{
    name = record.get(u"name").text();
    url = record.get(u"url").text();
    selected = record.get(u"selected").flag();
}

bool Server::equals(const Value& other) const
{
    const Ref<Server> server = other.object<Server>();
    return server && server->name == name && server->url == url && server->selected == selected;
}

}  // namespace mobile
