#pragma once

#include "mobile/Platform.h"
#include "platform/navigation/Screen.h"

namespace fl {
class XMLWebHandler;
}  // namespace fl

namespace mobile {

class BusyIndicatorView;
class MobileExploreViewContext;

// The base of every screen. When it has been created, it fetches its texts; then `localize` and `populate`
// run, whether the texts came or not. While the server takes long, a busy sign covers the screen and offers
// ways out. When the server can't be reached, the user may try again.
//
// Its data may have the viewer `context`. Requests of that context wait until a screen has reached the
// server.
class View2 : public platform::Screen
{
    CLASS_NAME(View2, platform::Screen, "quorvane.mobile.views.View2")
public:
    // Bubbles, once the screen is filled.
    inline static const Name INIT_COMPLETE = u"InitComplete";

    View2();

    // The catalogue keys of its texts, its own before those of the base: keys({u"Settings"},
    // View2::getIDs()).
    virtual List<Text> getIDs() const;
    virtual void localize() {}
    virtual void populate() {}
    // Takes what the user has entered into a model; false when that isn't possible.
    virtual bool update() { return true; }

    // How the last request for texts ended, as a state of `fl::XMLWebHandler`.
    int handlerState() const { return handlerState_; }

protected:
    // With `true`, the screen neither watches how long the server takes nor asks the user when it can't be
    // reached. To be set before the screen has been created.
    void setSuppressCommunicateError(bool suppress) { suppressCommunicateError_ = suppress; }

    // Fetches the texts and watches how long that takes. Some screens override it to fetch something else.
    virtual void executeCommunication();
    // Sends one request for the texts of `getIDs`. It ends with a call of `catalogOver`.
    void fetchTexts(const Text& action = {});
    virtual void catalogOver(fl::XMLWebHandler* request);
    virtual void communicateErrorAlert();

    virtual void showBusyIndicator();
    virtual void hideBusyIndicator();

    // Whether the user sees this screen: the outermost screen around it is on top.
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
