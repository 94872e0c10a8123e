#pragma once

#include "fl/AppHost.h"
#include "mobile/Platform.h"
#include "mobile/util/DeepLink.h"
#include "mobile/util/SecurityCheck.h"
#include "platform/display/Container.h"

namespace fl {
class XMLWebHandler;
}
namespace platform {
class Navigator;
}

namespace mobile {

class ServerManager;

// The application object. It holds the navigator of full screens, decides which screen comes first, and leads
// back to the login. Events for the whole application are sent on it.
class QuorvaneMobile : public platform::Container, public fl::AppHost
{
    CLASS_NAME(QuorvaneMobile, platform::Container, "quorvane.mobile.QuorvaneMobile")
public:
    QuorvaneMobile();
    ~QuorvaneMobile() override;

    static List<Text> getIDs();

    // ---- What requests and the session ask of the application.

    Text sessionId() const override;
    bool isInvalidateRequest(const Text& server) const override;
    void setFontFamily(const Text& family) override;
    bool isShowingLogin() const override;
    void logout() override;

protected:
    void createChildren() override;

private:
    void creationCompleted();
    void checkSecurityOver(MobileTool::SecurityResult result, const Text& message);
    // When no server is selected, the list of servers shows instead.
    void logIn(const Text& user, const Text& password);
    void loginOver(const fl::XMLWebHandler& request);
    void navigateToNextView(platform::ClassToken screen, const Ref<Record>& data = {});

    bool backKeyDownHandler();
    bool closeSheetFirst();
    void logoutHandler();
    // Calls `over` when the server has answered, or after `patience` milliseconds.
    void sendLogout(double patience, const Callback<>& over);

    void invokeFunc(Event& event);
    void follow(const DeepLink& link);
    // Wraps a callback so that it only runs if nothing newer was started meanwhile.
    template <class... Args, class F>
    Callback<Args...> latest(F run);

    const Ref<ServerManager> servers_;
    const Ref<platform::Navigator> navigator_;
    // The last deep link. What can't be done at once waits for the login.
    DeepLink link_;
    int attempt_ = 0;
    bool isLoggingOut_ = false;
};

}  // namespace mobile
