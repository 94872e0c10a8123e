#pragma once

#include "mobile/Platform.h"
#include "platform/navigation/Screen.h"

namespace fl {
class XMLWebHandler;
}  // namespace fl

namespace mobile {

class BusyIndicatorView;
class MobileExploreViewContext;

// The base of every screen. When it has been created it fetches the texts that it lists, then it is localised
// and filled, whether they came or not. While the server takes long a busy sign covers the screen, and there
// are ways out; when it can't be reached the user may try again.
//
// Its data may hold the viewer `context`, whose requests wait until a screen has reached the server.
class View2 : public platform::Screen
{
    CLASS_NAME(View2, platform::Screen, "quorvane.mobile.views.View2")
public:
    // Bubbles, once the screen is filled.
    inline static const Name INIT_COMPLETE = u"InitComplete";

    View2();

    // A screen's own keys stand first: keys({u"Settings"}, View2::getIDs()).
    virtual List<Text> getIDs() const;
    virtual void localize() {}
    virtual void populate() {}
    // From what the user entered into a model; false when that can't be taken.
    virtual bool update() { return true; }

    // How the last fetch ended: a state of `fl::XMLWebHandler`.
    int handlerState() const { return handlerState_; }

protected:
    // Neither the watch nor a question when the server can't be reached. Set before the screen is complete.
    void setSuppressCommunicateError(bool suppress) { suppressCommunicateError_ = suppress; }

    // Fetches the texts and watches how long that takes. A screen may fetch in another way.
    virtual void executeCommunication();
    // One request for the texts of `getIDs`, which ends in `catalogOver`.
    void fetchTexts(const Text& action = {});
    virtual void catalogOver(fl::XMLWebHandler* request);
    virtual void communicateErrorAlert();

    virtual void showBusyIndicator();
    virtual void hideBusyIndicator();

    // The outermost screen around this one is the one that the user sees.
    bool thisViewOnTop();

    void updateDisplayList(double width, double height) override;

private:
    void created() { executeCommunication(); }
    void reportConnectStatus();
    void endWatch();

    int handlerState_ = 0;
    int connectSeconds_ = 0;
    bool suppressCommunicateError_ = false;
    bool connectStatusDisplayed_ = false;
    Ref<Timer> connectTimer_;
    Ref<BusyIndicatorView> busyIndicatorView_;
    Ref<MobileExploreViewContext> context_;
    Weak<View2> topLevelView_;
};

}  // namespace mobile
