#pragma once

#include "mobile/Platform.h"
#include "platform/display/Container.h"

namespace mobile {

class ServerManager;

// Covers the start of the program. Its picture fades in and stays until the application shows its first
// screen, but long enough to be seen. At its end it sends `complete`.
//
// It also reads the list of servers, so that requests have an address before there is an application.
class WelcomePreloader : public platform::Container
{
    CLASS_NAME(WelcomePreloader, platform::Container, "quorvane.mobile.preloaders.WelcomePreloader")
public:
    WelcomePreloader();
    ~WelcomePreloader() override;

    void closeScreen();

protected:
    void createChildren() override;

private:
    void tick();

    const Ref<ServerManager> servers_;
    Ref<platform::Container> splash_;
    const Ref<Timer> timer_;
    double started_ = 0;
    bool ready_ = false;
};

}  // namespace mobile
