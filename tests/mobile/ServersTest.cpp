/*
 * Checks the rules by which ServerManager names, selects, stores and removes servers, and how it
 * reads a damaged store. The fixture stands in for the program's message dialogs and collects
 * their texts, so a refusal can be checked without a screen. Most states are compared as one
 * string from list(), which fetches the manager anew.
 */
#include "fl/widget/window/AlertManager.h"
#include "mobile/data/ServerManager.h"
#include "mobile/util/StoredSettings.h"
#include "tests/mobile/Device.h"

#include <gtest/gtest.h>

namespace mobile {

using fl::ContextManager;

namespace {

class ServersTest : public testing::Test, public fl::MessageDialogs
{
protected:
    void SetUp() override { fl::MessageDialogs::install(this); }
    // The fixture is destroyed after its test, so the installed pointer must not outlive it.
    void TearDown() override { fl::MessageDialogs::install(nullptr); }
    void alert(const Text& message, const Text&, const Text&, platform::DisplayObject*,
               const Callback<int>&) override
    {
        shown.push_back(message);
    }

    // The names of the servers, with a "*" at the selected one.
    std::string list() const
    {
        // Each name is followed by a blank, the last one too: a selected "A" before "B" gives "*A
        // B Create New Server ".
        std::string names;
        const Ref<ValueList> servers = ServerManager::getManager()->getServers();
        for (const Value& item : *servers)
            names += (item.object<Server>()->selected ? "*" : "") + item.object<Server>()->name.utf8() + " ";
        return names;
    }

    Device device;
    std::vector<Text> shown;
};

}  // namespace

TEST_F(ServersTest, OneServerIsSelectedAndEachChangeIsStored)
{
    Ref<ServerManager> servers = ServerManager::getManager();
    // The entry for a new server is in the list even when nothing is stored.
    EXPECT_EQ(list(), "Create New Server ");
    EXPECT_TRUE(servers->addServer(u"A", u"http://a/"));
    // Names are told apart by case, so "a" does not collide with "A".
    EXPECT_TRUE(servers->addServer(u"a", u"http://small/"));
    EXPECT_TRUE(servers->addServer(u"B", u"http://b/"));
    EXPECT_EQ(ContextManager::getUri(), u"http://b/");

    // A name belongs to one server, but an entry may keep its own.
    EXPECT_FALSE(servers->addServer(u"A", u"http://x/"));
    // The third argument is the entry being edited. "B" may not take the name of "A", and each of
    // the two refusals gives one message.
    EXPECT_FALSE(servers->addServer(u"A", u"http://x/", servers->getServer(u"B")));
    EXPECT_EQ(shown, std::vector<Text>(2, u"Duplicate server name!"));
    // At another address it is another server, where no session goes on.
    const Ref<Server> before = servers->getServer(u"A");
    // Only the name changes here, so the selected server still equals the entry held from before.
    // With the new address below it no longer does.
    EXPECT_TRUE(servers->addServer(u"C", u"http://a/", before));
    EXPECT_EQ(servers->selectedServer(), before);
    EXPECT_TRUE(servers->addServer(u"A", u"http://new/", before));
    EXPECT_FALSE(platform::looseEquals(servers->selectedServer(), before));
    EXPECT_EQ(ContextManager::getUri(), u"http://new/");

    // Without the URI and the old reference, what follows has to come from the reopened store, the
    // selection and the address included.
    ContextManager::setUri({});
    servers.reset();
    device.reopenStores();
    servers = ServerManager::getManager();
    EXPECT_EQ(list(), "*A a B Create New Server ");
    EXPECT_EQ(ContextManager::getUri(), u"http://new/");

    servers->removeServer(u"a");
    EXPECT_TRUE(servers->isSelected(u"A"));
    servers->removeServer(u"A");
    // Removing the selected server selects no other in its place, and the URI goes with it.
    EXPECT_FALSE(servers->selectedServer());
    EXPECT_FALSE(ContextManager::getUri());
    EXPECT_EQ(list(), "B Create New Server ");
}

TEST_F(ServersTest, WhatIsNoListOfServersReadsAsNone)
{
    MobileTool::storeStringValue(ServerManager::SERVER_KEY, u"damaged");
    EXPECT_EQ(list(), "Create New Server ");
    // An element that is no server is passed over, and the server behind it is still read.
    MobileTool::storeObjectValue(ServerManager::SERVER_KEY,
                                 listOf<Value>({u"x", make<Server>(u"A", u"http://a/")}));
    EXPECT_EQ(list(), "A Create New Server ");
}

}  // namespace mobile
