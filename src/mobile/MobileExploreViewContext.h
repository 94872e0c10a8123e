#pragma once

#include "fl/gui/vs/ExploreViewContext.h"
#include "mobile/Platform.h"

namespace platform {
class Navigator;
}

namespace mobile {

class MobileEVPaneView;

// The viewer context of the touch client, tied to its screens. Each portal makes a new one.
class MobileExploreViewContext : public fl::ExploreViewContext
{
    CLASS_NAME(MobileExploreViewContext, fl::ExploreViewContext, "quorvane.mobile.MobileExploreViewContext")
public:
    // The application's full screens.
    platform::Navigator* getNavigator() const;
    void setNavigator(const Ref<platform::Navigator>& navigator) { navigator_ = navigator; }
    // The screen that shows the open viewsheet. It registers itself here, and removes itself when it ends.
    // Its navigator is the one inside the viewsheet screen.
    MobileEVPaneView* getEvpaneView() const;
    void setEvpaneView(MobileEVPaneView* view);

    // Calls `goOn` once nothing that was done on the open viewsheet can be lost; never, if the user decides
    // to stay.
    void leaveSheetFor(const Callback<>& goOn) const;

    // Whether an equal event is still waiting for its answer.
    bool isOnItsWay(const fl::AssetEvent& event) const { return inFlight().hasEqual(event); }

    // False while the screen on top can't reach the server; then no request goes out.
    bool isViewLoaded() const override { return viewLoaded_; }
    void setViewLoaded(bool loaded) { viewLoaded_ = loaded; }

    // What the device's web engine says about the screen. It is measured when the portal opens, and none
    // until then.
    Text cssWidth;
    Text cssRatio;
    Text userAgent;

    bool popUpView() override;
    void openLinkViewsheet(const Ref<fl::AssetEntry>& entry, const Ref<fl::AssetEvent>& event) override;
    void resetActions() override;
    Ref<platform::Component> getRoot() const override;

    void executeCommand(const Ref<fl::AssetCommand>& command, const fl::Observer& observer) override;
    // Hands the sheet to the screen that asked for it, or to nobody when that screen is gone.
    void editViewsheet(const fl::SheetOpening& sheet) override;
    void showLoadingFunc() override {}

    // ---- Things that only a desktop has: tabs, and the panes of the designer.

    void nextTab() override {}
    void closeTab(bool closeWindow) override {}
    bool setCurrentSheet(const Ref<fl::AssetEntry>& entry) override { return false; }
    bool resetTitle(const Text& id, const Text& title) override { return false; }

protected:
    // Drops answers meant for a portal that is gone, since its session may have ended, too.
    void fireEventOver(fl::AssetWebHandler& request) override;
    bool showsLoading() const override;
    // Also leaves a viewsheet that hasn't been opened yet.
    void cancelLoading() override;
    void paneClosed(const IRef<fl::GridContext>& sheet, const Ref<fl::AssetEntry>& entry) override;

private:
    // The screen that opens the sheet that the present answer is about, or else the one in front.
    Ref<MobileEVPaneView> asker() const;
    // Sends an event on the navigator inside the viewsheet screen, while there is one.
    void tell(Name type, const Value& data = {}) const;

    Weak<platform::Navigator> navigator_;
    Weak<MobileEVPaneView> evpaneView_;
    // The screen of the sheet that the server has no more, until the user has read so.
    Weak<MobileEVPaneView> gone_;
    // The observer of the command that is being carried out.
    fl::Observer observer_;
    bool viewLoaded_ = true;
};

}  // namespace mobile
