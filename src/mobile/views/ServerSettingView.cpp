/*
 * Lets the user pick the server that the app talks to, and checks the pick before the screen is
 * left. Creation fills the list from the ServerManager without waiting for an answer; the texts
 * come later and only relabel what is there. A confirmed row becomes the selected server, then a
 * security check runs, and its result decides the way on: back, an anonymous login or a logout.
 * `oldServer_` travels to the edit screen and back, so that a real change can still be told from a
 * mere confirmation.
 */
#include "mobile/views/ServerSettingView.h"

#include "fl/ContextManager.h"
#include "fl/widget/window/AlertManager.h"
#include "mobile/components/Form.h"
#include "mobile/components/LastingSpinner.h"
#include "mobile/components/renderer/ServerItemRender.h"
#include "mobile/data/ServerManager.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/util/CatalogKeys.h"
#include "mobile/util/LoginHandler.h"
#include "mobile/util/MobileTool.h"
#include "mobile/views/LoginView.h"
#include "mobile/views/PortalView.h"
#include "mobile/views/ServerEditView.h"
#include "platform/control/list/ListBox.h"
#include "platform/display/Stage.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

using fl::AlertManager;
using fl::ContextManager;
using fl::XMLWebHandler;
using platform::Transition;

namespace {

// The height of a row, as a part of the shorter side of the screen.
constexpr double kRowPart = 0.125;

// Ends the session on a server that isn't the chosen one any more.
void logOutOf(const Server& server)
{
    // The address in ContextManager is global. It is kept here and put back after sending, or
    // later requests would go to the server that is being left.
    const Text chosen = ContextManager::getUri();
    const auto request = make<XMLWebHandler>();
    request->setHandler(u"Logout");
    // A request keeps to the server that was chosen when it began.
    ContextManager::setUri(server.url);
    request->sendOnce({});
    ContextManager::setUri(chosen);
}

}  // namespace

ServerSettingView::ServerSettingView()
    : servers_(ServerManager::getManager()), busyIndicator_(make<LastingSpinner>())
{
    // When the texts can't be fetched, `catalogOver` then asks nothing and goes on with
    // `localize`, so the list stays usable and another server can be picked.
    setSuppressCommunicateError(true);
}

List<Text> ServerSettingView::getIDs() const
{
    return keys({u"Log In", u"Server Setting", u"Create New Server", u"mobile.serverSetting.repository",
                 u"Can not communicate with server!", u"Please check the URL and version information."},
                StyleView::getIDs());
}

void ServerSettingView::createChildren()
{
    serverList_ = make<platform::ListBox>();
    serverList_->setTapsByKeys(true);
    serverList_->setPercentHeight(100);
    serverList_->setRowFactory([] { return make<ServerItemRender>(); });
    // Taking the shorter side gives rows of the same height in portrait and landscape: on a stage
    // of 400 by 800, 0.125 * 400 = 50 either way.
    serverList_->setRowHeight(std::round(kRowPart * std::min(stage()->width(), stage()->height())));
    serverList_->listen(on::changing, Handler(this, &ServerSettingView::changing));
    serverList_->listen(MobileEvent::ADD_ITEM, Handler(this, &ServerSettingView::addItem));
    serverList_->listen(MobileEvent::EDIT_ITEM, Handler(this, &ServerSettingView::editItem));
    const auto form = make<Form>();
    form->addBlock(serverList_);
    addElement(form);

    StyleView::createChildren();
    setDecorated(true);
    hideBackward();
    addChild(busyIndicator_);
    // Shows the keys until the texts have come. The server may not answer, and the user may want to choose
    // another one.
    localize();
    fill();
}

void ServerSettingView::executeCommunication()
{
    // Even without a request the loading has to be ended. `catalogOver` accepts null and still
    // runs `localize`, `populate` and the INIT_COMPLETE event.
    if (data()->get(u"skipCommunication").flag())
        catalogOver(nullptr);
    else
        fetchTexts(u"initMobile");
}

void ServerSettingView::localize()
{
    StyleView::localize();
    setTitle(ContextManager::getString(u"Server Setting"));
    if (const Text label = data()->get(u"backLabel").text())
        setApply(label);
    // This entry belongs to the manager, and its name doubles as the label of its row. Since the
    // name is a plain field, the list must be told of the change afterwards.
    servers_->newServer->name = ContextManager::getString(u"Create New Server");
    serverList_->itemsChanged();
}

void ServerSettingView::fill()
{
    serverList_->setItems(servers_->getServers());
    const Ref<Server>& selected = servers_->selectedServer();
    // The first row is marked when nothing is selected, and also when the lookup by name gives a
    // negative index: max(0, -1) is 0.
    serverList_->setSelectedIndex(selected ? std::max(0, servers_->getServerAt(selected->name)) : 0);

    // The screen that edits a server gives back the `oldServer` that it was given.
    const Ref<Record> result = returned().record();
    oldServer_ = result ? result->get(u"oldServer").object<Server>() : selected;
}

// ---- The list.

void ServerSettingView::changing(Event& event)
{
    // The event carries the index of the row that is about to be selected. Cancelling it refuses a
    // server that lacks a name or a URL.
    const Ref<Server> server = serverList_->items()->at(int(event.data.number())).object<Server>();
    if (!server->name || !server->url)
        event.cancel();
}

void ServerSettingView::addItem()
{
    edit({});
}

void ServerSettingView::editItem()
{
    edit(serverList_->selectedItem().object<Server>());
}

void ServerSettingView::edit(const Ref<Server>& server)
{
    // A null `server` asks for a new one. `oldServer` goes along because `fill` reads it from the
    // returned record; by then the manager may have another server selected.
    navigator()->push({&ServerEditView::kClass},
                      recordOf({{u"server", server},
                                {u"oldServer", oldServer_},
                                {u"skipCommunication", data()->get(u"skipCommunication")}}));
}

// ---- The choice.

void ServerSettingView::applyHandler(platform::PointerEvent&)
{
    const Ref<Server> server = serverList_->selectedItem().object<Server>();
    if (!server)
        return AlertManager::alert(ContextManager::getString(u"mobile.serverSetting.repository"));
    // Confirming the entry for a new server opens the edit screen and leaves the selection in the
    // manager as it was.
    if (server == servers_->newServer)
        return addItem();
    // The choice is stored before the check starts, and `checkSecurityOver` relies on that when it
    // compares the old server with the selected one. If the check ends in an error, the screen
    // stays open for another choice.
    servers_->setSelectedServer(server);
    // A session that was handed over belongs to the other server.
    if (!platform::looseEquals(server, oldServer_))
        MobileTool::setSessionId({});
    showBusyIndicator();
    MobileTool::checkHasSecurity({this, [this](MobileTool::SecurityResult result, const Text& message) {
                                      checkSecurityOver(result, message);
                                  }});
}

void ServerSettingView::checkSecurityOver(MobileTool::SecurityResult result, const Text& message)
{
    hideBusyIndicator();
    if (result == MobileTool::ERROR)
        return AlertManager::alert(message);

    ContextManager::clearStringProcessed();
    const bool isFromSettings = data()->get(u"appSetting").flag();
    // Addresses are compared here, not entries: a server that only got another name needs no
    // logout request.
    if (isFromSettings && oldServer_ && oldServer_->url != ContextManager::getUri())
        logOutOf(*oldServer_);
    // The order of the cases matters. An unchanged server from the settings comes first, so that
    // it keeps its session even when it has no security. Next, a server without security gets an
    // anonymous login. A changed one with security, picked from the settings, needs the app-wide
    // LOGOUT. Outside the settings the screen just closes.
    if (isFromSettings && platform::looseEquals(oldServer_, servers_->selectedServer()))
        goBack();
    else if (result == MobileTool::NO_SECURITY)
        logInAnonymously();
    else if (isFromSettings)
        MobileTool::getApp()->send(make<MobileEvent>(MobileEvent::LOGOUT));
    else
        goBack();
}

void ServerSettingView::logInAnonymously()
{
    make<LoginHandler>()->executeCommunication(
        {this, [this](const XMLWebHandler& request) {
             const bool isIn = request.getState() == XMLWebHandler::TRANSACTION_SUCCESSFUL;
             // The whole stack is replaced, so no screen that belongs to the earlier server
             // remains below. Any state but success leads to the login screen.
             navigator()->replaceAll({isIn ? &PortalView::kClass : &LoginView::kClass}, {},
                                     {Transition::Kind::zoomOut});
         }});
}

void ServerSettingView::goBack()
{
    // As the first screen of the app there is nothing to return to, so the login screen is pushed
    // instead.
    if (navigator()->canGoBack())
        navigator()->popScreen(*this);
    else
        navigator()->push({&LoginView::kClass}, {}, {Transition::Kind::zoomOut});
}

void ServerSettingView::showBusyIndicator()
{
    busyIndicator_->show();
}

void ServerSettingView::hideBusyIndicator()
{
    // The base also calls this from `endWatch`, at the end of `catalogOver`, when the spinner may
    // never have been shown.
    busyIndicator_->hide();
}

void ServerSettingView::updateDisplayList(double width, double height)
{
    StyleView::updateDisplayList(width, height);
    // Rounding keeps the spinner on whole pixels: a width of 375 and a spinner of 40 give 167.5,
    // so it is placed at 168.
    busyIndicator_->move(std::round((width - busyIndicator_->width()) / 2),
                         std::round((height - busyIndicator_->height()) / 2));
}

}  // namespace mobile
