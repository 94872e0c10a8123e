#pragma once

#include "mobile/data/Server.h"

#include <vector>

namespace mobile {

// The user's servers, and the one that all requests go to. Each change is stored at once. The list is shared
// by everyone who holds it, which is first the splash and then the application.
class ServerManager : public Object
{
    CLASS_NAME(ServerManager, Object, "quorvane.mobile.data.ServerManager")
public:
    static constexpr char16_t SERVER_KEY[] = u"servers";

    static Ref<ServerManager> getManager();
    // Puts a server into the list for the very first start. The first one offered is selected.
    static void offer(const Text& name, const Text& url);

    // Adds a server, or changes the one that is being edited, and selects it. If another server has that
    // name, it shows an alert and gives false.
    bool addServer(const Text& name, const Text& url, const Ref<Server>& edited = {});
    void removeServer(const Text& name);

    // -1 and null when there is no such server.
    int getServerAt(const Text& name) const;
    Ref<Server> getServer(const Text& name) const;
    // All servers, followed by the placeholder `newServer`.
    Ref<ValueList> getServers() const;

    const Ref<Server>& selectedServer() const { return selectedServer_; }
    void setSelectedServer(const Ref<Server>& server);
    bool isSelected(const Text& name) const;

    // Stands for a server that has yet to be added.
    const Ref<Server> newServer;

private:
    ServerManager();
    template <class T, class... Args>
    friend Ref<T> platform::make(Args&&... args);

    void load();
    void save() const;

    std::vector<Ref<Server>> servers_;
    Ref<Server> selectedServer_;
};

}  // namespace mobile
