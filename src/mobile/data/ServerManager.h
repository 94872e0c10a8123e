#pragma once

#include "mobile/data/Server.h"

#include <vector>

namespace mobile {

// The user's servers and the one that all requests go to. Each change is stored at once. There is one list as
// long as somebody holds it: the splash first, then the application.
class ServerManager : public Object
{
    CLASS_NAME(ServerManager, Object, "quorvane.mobile.data.ServerManager")
public:
    static constexpr char16_t SERVER_KEY[] = u"servers";

    static Ref<ServerManager> getManager();
    // What a first start finds in its list; the first one offered is selected.
    static void offer(const Text& name, const Text& url);

    // Adds a server, or changes the one that is edited, and selects it. False, after an alert, when another
    // one has that name.
    bool addServer(const Text& name, const Text& url, const Ref<Server>& edited = {});
    void removeServer(const Text& name);

    // -1 and none when there is no such server.
    int getServerAt(const Text& name) const;
    Ref<Server> getServer(const Text& name) const;
    // All servers, and the placeholder as the last.
    Ref<ValueList> getServers() const;

    const Ref<Server>& selectedServer() const { return selectedServer_; }
    void setSelectedServer(const Ref<Server>& server);
    bool isSelected(const Text& name) const;

    // Stands for a server that is still to be made.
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
