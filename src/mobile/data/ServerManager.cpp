#include "mobile/data/ServerManager.h"

#include "fl/ContextManager.h"
#include "fl/widget/window/AlertManager.h"
#include "mobile/util/StoredSettings.h"

namespace mobile {

using fl::ContextManager;

namespace {

std::vector<std::pair<Text, Text>>& offered()
{
    static std::vector<std::pair<Text, Text>> servers;
    return servers;
}

}  // namespace

Ref<ServerManager> ServerManager::getManager()
{
    static Weak<ServerManager> instance;
    Ref<ServerManager> manager = instance.lock();
    if (!manager)
        instance = manager = make<ServerManager>();
    return manager;
}

void ServerManager::offer(const Text& name, const Text& url)
{
    offered().emplace_back(name, url);
}

ServerManager::ServerManager() : newServer(make<Server>(ContextManager::getString(u"Create New Server")))
{
    platform::registerStorable(Server::kClass);
    load();
}

void ServerManager::load()
{
    if (MobileTool::loadValue(SERVER_KEY).isEmpty()) {
        for (const auto& [name, url] : offered())
            servers_.push_back(make<Server>(name, url));
        if (!servers_.empty())
            setSelectedServer(servers_.front());
        return;
    }
    const Ref<ValueList> stored = MobileTool::loadObjectValue(SERVER_KEY).list();
    Ref<Server> selected;
    for (int i = 0; stored && i < stored->size(); ++i) {
        const Ref<Server> server = stored->at(i).object<Server>();
        if (!server)
            continue;
        servers_.push_back(server);
        if (server->selected)
            selected = server;
    }
    if (selected)
        setSelectedServer(selected);
}

void ServerManager::save() const
{
    const auto list = make<ValueList>();
    for (const Ref<Server>& server : servers_)
        list->add(server);
    MobileTool::storeObjectValue(SERVER_KEY, list);
}

bool ServerManager::addServer(const Text& name, const Text& url, const Ref<Server>& edited)
{
    if (getServer(name) && !(edited && edited->name == name)) {
        fl::AlertManager::alert(ContextManager::getString(u"Duplicate server name!"));
        return false;
    }
    const int index = edited ? getServerAt(edited->name) : -1;
    Ref<Server>& server = index < 0 ? servers_.emplace_back() : servers_[std::size_t(index)];
    // At another address it is another server, also for whoever has kept the old one to compare.
    if (!server || server->url != url)
        server = make<Server>(name, url);
    server->name = name;
    setSelectedServer(server);
    return true;
}

void ServerManager::removeServer(const Text& name)
{
    const int index = getServerAt(name);
    if (index < 0)
        return;
    if (servers_[std::size_t(index)] == selectedServer_)
        setSelectedServer({});
    servers_.erase(servers_.begin() + index);
    save();
}

int ServerManager::getServerAt(const Text& name) const
{
    const auto found = std::find_if(servers_.begin(), servers_.end(),
                                    [&](const Ref<Server>& server) { return server->name == name; });
    return found == servers_.end() ? -1 : int(found - servers_.begin());
}

Ref<Server> ServerManager::getServer(const Text& name) const
{
    const int index = getServerAt(name);
    return index < 0 ? Ref<Server>() : servers_[std::size_t(index)];
}

Ref<ValueList> ServerManager::getServers() const
{
    const auto list = make<ValueList>();
    for (const Ref<Server>& server : servers_)
        list->add(server);
    list->add(newServer);
    return list;
}

void ServerManager::setSelectedServer(const Ref<Server>& server)
{
    if (server) {
        for (const Ref<Server>& other : servers_)
            other->selected = false;
        server->selected = true;
    }
    selectedServer_ = server;
    ContextManager::setUri(server ? server->url : Text());
    save();
}

bool ServerManager::isSelected(const Text& name) const
{
    return selectedServer_ && selectedServer_->name == name;
}

}  // namespace mobile
