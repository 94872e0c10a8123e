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

// The list of servers, where the user selects one, adds new ones and changes them.
//
// Data: `backLabel`, the text of the button that confirms; `appSetting`, when it was opened from the
// settings; `skipCommunication`, when no server should be asked for texts.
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
    // The server that was selected when the screen was opened.
    Ref<Server> oldServer_;
};

}  // namespace mobile
