#pragma once

#include "mobile/components/StyleView.h"
#include "mobile/util/SecurityCheck.h"

namespace platform {
class ListBox;
}

namespace mobile {

class LastingSpinner;
class Server;
class ServerManager;

// The servers: one is chosen to work with, others are made and changed.
//
// Data: `backLabel`, what the button that confirms says; `appSetting`, when it was opened from the settings;
// `skipCommunication`, when no server is to be asked for texts.
class ServerSettingView : public StyleView
{
    CLASS_NAME(ServerSettingView, StyleView, "quorvane.mobile.views.ServerSettingView")
public:
    ServerSettingView();

    List<Text> getIDs() const override;

protected:
    void createChildren() override;
    void executeCommunication() override;
    void localize() override;
    void applyHandler(platform::PointerEvent& event) override;
    void showBusyIndicator() override;
    void hideBusyIndicator() override;
    void updateDisplayList(double width, double height) override;

private:
    void fill();

    void changing(Event& event);
    void addItem();
    void editItem();
    void edit(const Ref<Server>& server);

    void checkSecurityOver(MobileTool::SecurityResult result, const Text& message);
    void logInAnonymously();
    void goBack();

    const Ref<ServerManager> servers_;
    Ref<platform::ListBox> serverList_;
    Ref<LastingSpinner> busyIndicator_;
    // Selected when the user came to change the servers.
    Ref<Server> oldServer_;
};

}  // namespace mobile
