/*
 * Leads the touch client from its first screen to its exit. The start goes from the security check
 * to a login and on to the portal; it stops at the server settings when no server is selected, and
 * at the login screen when a login fails. Answers to these steps come through `latest`, so a newer
 * step voids the older ones. Closing the window and following a link first let an open sheet be
 * left through the viewer context. `link_` keeps the last link followed, and the login steps read
 * their name, password and sheet from it.
 */
#include "mobile/QuorvaneMobile.h"

#include "fl/ContextManager.h"
#include "fl/control/CatalogHandler.h"
#include "fl/data/RepositoryEntry.h"
#include "fl/util/ItemMap.h"
#include "fl/widget/window/AlertManager.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/components/TouchComponents.h"
#include "mobile/data/ServerManager.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/util/Download.h"
#include "mobile/util/LimitedRequest.h"
#include "mobile/util/LoginHandler.h"
#include "mobile/util/MobileTool.h"
#include "mobile/util/OpenViewsheet.h"
#include "mobile/util/StoredSettings.h"
#include "mobile/views/LoginView.h"
#include "mobile/views/PortalView.h"
#include "mobile/views/ServerSettingView.h"
#include "platform/app/Application.h"
#include "platform/app/Browser.h"
#include "platform/display/Stage.h"
#include "platform/display/Style.h"
#include "platform/navigation/Navigator.h"

#include <map>

namespace mobile {

using fl::ContextManager;
using fl::XMLWebHandler;
using platform::ClassToken;
using platform::Transition;

namespace {

// Both are limits for `sendLogout`: the long one applies before the login screen returns, the
// short one before the program ends.
constexpr double kLogoutPatience = 15000;
constexpr double kExitPatience = 1000;
// The sentence is also its own catalog key: `getIDs` lists it for fetching, and `invokeFunc` looks
// it up by the same words.
const Text kLeaveQuestion = u"A link wants to log in anew. Leave your present session?";

}  // namespace

QuorvaneMobile::QuorvaneMobile()
    : servers_(ServerManager::getManager()), navigator_(make<platform::Navigator>())
{
    fl::AppHost::install(this);
    installTouchComponents();
    platform::setServerAddress(&ContextManager::getUri);
    MobileTool::setApp(this, navigator_);
}

QuorvaneMobile::~QuorvaneMobile()
{
    // The constructor made this object the host and set the address function for the whole
    // program. Both are taken back here, so that later requests don't reach a host that has been
    // destroyed.
    MobileTool::setExploreViewContext({});
    MobileTool::setSessionId({});
    platform::setServerAddress(nullptr);
    fl::AppHost::install(nullptr);
}

List<Text> QuorvaneMobile::getIDs()
{
    return listOf<Text>({u"viewer.flash.common.communicateError", u"designer.property.startCharDigitError",
                         u"Session time out", u"mobile.exit.confirm", kLeaveQuestion});
}

void QuorvaneMobile::createChildren()
{
    Container::createChildren();
    navigator_->setPercentWidth(100);
    navigator_->setPercentHeight(100);
    addElement(navigator_);

    listen(MobileEvent::LOGOUT, Handler(this, &QuorvaneMobile::logoutHandler));
    stage()->onButton(platform::Stage::Button::back, this, [this] { return backKeyDownHandler(); });
    stage()->onButton(platform::Stage::Button::close, this, [this] { return closeSheetFirst(); });
    platform::Application::current().listen(on::invoked, Handler(this, &QuorvaneMobile::invokeFunc));
    listen(on::creationComplete, Handler(this, &QuorvaneMobile::creationCompleted));
}

// ---- The start.

void QuorvaneMobile::creationCompleted()
{
    removeUnfinishedDownloads();
    // These texts aren't fetched from a server: the list of servers may be the first thing that can't be read
    // or saved.
    if (!MobileTool::canLoad())
        fl::AlertManager::alert(ContextManager::getString(
            u"The servers and settings on this device cannot be read now. They are not lost: unlock the "
            u"key store of the device and start again."));
    MobileTool::whenStoringFails(Callback<>(this, [] {
        fl::AlertManager::alert(ContextManager::getString(
            u"Servers and settings cannot be saved on this device now. They last until the program ends."));
    }));
    // Neither the security check nor a login has anyone to ask without a server.
    if (!servers_->selectedServer())
        return navigateToNextView({&ServerSettingView::kClass});
    // If a deep link has handed over a session, it has started its own login.
    if (!MobileTool::sessionId())
        MobileTool::checkHasSecurity(latest<MobileTool::SecurityResult, const Text&>(
            [this](MobileTool::SecurityResult result, const Text& message) {
                checkSecurityOver(result, message);
            }));
}

// An error is shown and then leads to the login screen. A server without security gets a login
// with no name. Otherwise a name from a link logs in directly, and without one the user is asked.
void QuorvaneMobile::checkSecurityOver(MobileTool::SecurityResult result, const Text& message)
{
    if (result == MobileTool::ERROR)
        fl::AlertManager::alert(message);
    else if (result == MobileTool::NO_SECURITY)
        return logIn({}, {});
    else if (link_.userName.isFilled())
        return logIn(link_.userName, link_.password);
    navigateToNextView({&LoginView::kClass});
}

void QuorvaneMobile::logIn(const Text& user, const Text& password)
{
    // Tested here as well, because `follow` can get here without passing the test in
    // `creationCompleted`.
    if (!servers_->selectedServer())
        return navigateToNextView({&ServerSettingView::kClass});
    // A logout that is under way no longer leads to the login.
    isLoggingOut_ = false;
    // This attempt voids the callback of a pending logout, which would have reset the flag. Left
    // set, the flag would make `logoutHandler` ignore later logouts.
    make<LoginHandler>(user, password)
        ->executeCommunication(
            latest<XMLWebHandler&>([this](const XMLWebHandler& request) { loginOver(request); }));
}

void QuorvaneMobile::loginOver(const XMLWebHandler& request)
{
    if (request.getState() != XMLWebHandler::TRANSACTION_SUCCESSFUL)
        return navigateToNextView({&LoginView::kClass});
    // Stays null unless a link named a sheet; the portal then gets that sheet together with its
    // parameters.
    Ref<Record> data;
    if (link_.viewsheetEntry)
        data = recordOf({{u"viewsheetEntry", link_.viewsheetEntry}, {u"parameters", link_.params}});
    navigateToNextView({&PortalView::kClass}, data);
}

void QuorvaneMobile::navigateToNextView(ClassToken screen, const Ref<Record>& data)
{
    // The splash waits for this event.
    stage()->send(make<MobileEvent>(on::complete));
    navigator_->replaceAll(screen, data, {Transition::Kind::zoomOut});
    // Asked for again at each of these steps, since the server or the user, and with them the
    // language, may have changed. The new screen doesn't wait for the answer.
    const auto texts = make<fl::CatalogHandler>();
    texts->putAll(getIDs());
    texts->executeCommunication([](XMLWebHandler&) {});
}

// Wraps a callback so that it runs only while it is the newest one made here. If the security
// check is attempt 1 and a link starts a login as attempt 2, a late answer to the check finds 1
// against 2 and does nothing. The count rises when the callback is made, not when the request goes
// out.
template <class... Args, class F>
Callback<Args...> QuorvaneMobile::latest(F run)
{
    const int attempt = ++attempt_;
    return {this, [=, this](Args... args) {
                if (attempt == attempt_)
                    run(args...);
            }};
}

// ---- The end.

bool QuorvaneMobile::backKeyDownHandler()
{
    // Screens on which this key goes back handle it themselves.
    if (navigator_->canGoBack())
        return true;
    fl::AlertManager::confirm(
        ContextManager::getString(u"mobile.exit.confirm"), false, Callback<int>(this, [this](int answer) {
            // The exit sits in the logout's callback, so the request gets its chance before the
            // program ends.
            if (answer == fl::Answer::YES)
                sendLogout(kExitPatience, [] { platform::Application::current().exit(); });
        }));
    return true;
}

// True when a viewsheet is open. The window then closes only once the viewsheet can be left.
bool QuorvaneMobile::closeSheetFirst()
{
    const Ref<MobileExploreViewContext> context = MobileTool::exploreViewContext();
    if (!context || !context->getEvpaneView())
        return false;
    context->leaveSheetFor({this, [this] {
                                // The sheet may still be registered at this point. With the
                                // handler in place, closing could run into `closeSheetFirst` again
                                // and be held up once more.
                                stage()->offButton(platform::Stage::Button::close, this);
                                platform::Application::current().exit();
                            }});
    return true;
}

void QuorvaneMobile::logoutHandler()
{
    // Sets the flag and reads its old value in one step, so a second logout during the first does
    // nothing. The flag falls when the logout is over or a new login starts.
    if (std::exchange(isLoggingOut_, true))
        return;
    // The next user may read another language, but these texts are still needed.
    std::map<Text, QString> kept;
    // Read before the clearing below, which would lose them. They come out as finished texts, so
    // `can't` has to go back in as `can''t` to read the same next time.
    for (const Text& key : {Text(u"Session time out"), Text(u"viewer.flash.common.communicateError")})
        kept[key] = ContextManager::getString(key).string();
    ContextManager::clearStringProcessed();
    // Patterns double their apostrophes.
    for (auto& [key, text] : kept)
        ContextManager::putString(key, Text(text.replace(QStringLiteral("'"), QStringLiteral("''"))));

    // If a login starts meanwhile, this callback is void, and the late end of the logout can't
    // throw the new user back to the login screen.
    sendLogout(kLogoutPatience, latest<>([this] {
                   isLoggingOut_ = false;
                   // Dropped only now because requests, the logout among them, take their session
                   // from `sessionId`.
                   MobileTool::setSessionId({});
                   navigator_->popAll();
                   navigator_->push({&LoginView::kClass});
               }));
}

void QuorvaneMobile::sendLogout(double patience, const Callback<>& over)
{
    // The callback doesn't look at the request's state, so a logout that failed goes on just like
    // one that succeeded.
    const auto request = make<XMLWebHandler>();
    request->setHandler(u"Logout");
    executeWithin(patience, request, [over](XMLWebHandler&) { over(); });
}

// ---- Deep links.

void QuorvaneMobile::invokeFunc(Event& event)
{
    const std::optional<DeepLink> link = DeepLink::parse(event.data.text());
    if (!link)
        return;
    // A link takes over when it brings a session, or both a name and a password. A name alone
    // doesn't count.
    const bool takesOver = link->sessionId || (link->userName && link->password);
    const Ref<MobileExploreViewContext> context = MobileTool::exploreViewContext();
    // With no viewer context there is no sheet to leave, and a link that neither takes over nor
    // names a sheet doesn't disturb the open one. Both are followed at once.
    if (!context || !(takesOver || link->viewsheetEntry))
        return follow(*link);
    // Holds its own copies of the link and the context, since it may run long after this event,
    // once the user has answered. The sheet can still hold it up there if the user decides to
    // stay.
    const Callback<> go(this, [this, context, link] {
        context->leaveSheetFor({this, [this, link] { follow(*link); }});
    });
    if (!takesOver)
        return go();
    // Any web page can open a link, so a user is asked before the session continues under another name.
    fl::AlertManager::confirm(ContextManager::getString(kLeaveQuestion), false,
                              Callback<int>(this, [go](int answer) {
                                  if (answer == fl::Answer::YES)
                                      go();
                              }));
}

void QuorvaneMobile::follow(const DeepLink& link)
{
    // Stored before a login starts, because `loginOver` takes the sheet to open from here.
    link_ = link;
    MobileTool::setSessionId(link.sessionId);
    const bool isShown = navigator_->active();
    // A session from a link logs in at the start, when no screen is active yet, or from the login
    // screen. A name and password do so only once a screen is shown; before that,
    // `checkSecurityOver` picks them up from `link_`.
    if ((link.sessionId && (!isShown || isShowingLogin())) || (link.userName && link.password && isShown))
        return logIn(link.userName, link.password);
    // Serves a portal that is already open. Without one, the sheet waits in `link_` until
    // `loginOver` hands it to the portal.
    if (link.viewsheetEntry && MobileTool::exploreViewContext())
        openViewsheet(recordOf({{u"entry", link.viewsheetEntry},
                                {u"parameters", link.params},
                                {u"context", MobileTool::exploreViewContext()}}));
}

// ---- What requests and the session ask.

Text QuorvaneMobile::sessionId() const
{
    return MobileTool::sessionId();
}

bool QuorvaneMobile::isInvalidateRequest(const Text& server) const
{
    return MobileTool::isInvalidateRequest(server);
}

void QuorvaneMobile::setFontFamily(const Text& family)
{
    platform::StyleSheet::setGlobal(u"fontFamily", family);
}

bool QuorvaneMobile::isShowingLogin() const
{
    // Also false while no screen is active, as the cast of a null pointer gives null.
    return dynamic_cast<const LoginView*>(navigator_->active());
}

void QuorvaneMobile::logout()
{
    // Takes the way of the event that `logoutHandler` listens for, so its guard against a second
    // logout holds here too.
    send(make<MobileEvent>(MobileEvent::LOGOUT));
}

}  // namespace mobile
