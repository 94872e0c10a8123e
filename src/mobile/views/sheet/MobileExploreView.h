#pragma once

#include "mobile/views/View2.h"

#include <vector>

namespace platform {
class ActionBar;
class Navigator;
}  // namespace platform

namespace fl {
class EVPane;
}

namespace mobile {

class ImageButton;
class MobileAnalyzerAction;
class MobileEVPane;
class MobileEVPaneView;

// The screen in which viewsheets are looked at: a bar with the ways out and the actions of the sheet, over a
// screen for each viewsheet that was opened in it. It stays as it is under the screens that a sheet asks for,
// and closes the sheet when it is left.
//
// Data: as that of `MobileEVPaneView`, for the first viewsheet.
class MobileExploreView : public View2
{
    CLASS_NAME(MobileExploreView, View2, "quorvane.mobile.views.MobileExploreView")
public:
    MobileExploreView();

    List<Text> getIDs() const override;
    void populate() override { showWaysOut(); }

    // Shows the viewsheet `entry`, with its `parameters` or a ready `event`, in place of the one that shows.
    void openViewsheet(const Record& request);
    // Gives way to a new host with this data, together with all that lies above it.
    void replaceBy(const Ref<Record>& data);
    void paneViewCreated(MobileEVPaneView& view);
    // The one above it has never opened.
    void paneViewReturned(const MobileEVPaneView& view);
    // Goes on when the server has all that was done on the sheet, or the user leaves the rest behind.
    void leaveFor(Callback<> goOn);
    // The server has nothing left that the user could lose with the sheet, which is closed.
    void sheetClosed() { std::exchange(goOn_, {})(); }
    // The user doesn't want to wait any longer for what is still on its way.
    void stay() { goOn_ = {}; }

    // The full bar has no room for the title, home and the recent files.
    bool isShowAllActions() const { return allActions_; }
    void setShowAllActions(bool all);
    const std::vector<Ref<MobileAnalyzerAction>>& getActions() const { return analyzerActions_; }

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;
    void leaving(Leaving kind) override;

private:
    MobileEVPaneView* paneView() const;
    Ref<ImageButton> addWayOut(const Text& name, Name icon, void (MobileExploreView::*tapped)());
    void showWaysOut();
    std::vector<Ref<MobileAnalyzerAction>> makeActions(MobileEVPane& pane);
    void buildActions();
    void checkActions();

    void navigateAsked(Event& event);
    void openAsked(Event& event);
    void changesSettled(bool allGotThrough);
    void askAboutForms(fl::EVPane& pane);
    void popDetails();
    void goBack();
    void goHome();
    void popTop();
    void showRecentFiles();

    const Ref<platform::ActionBar> bar_;
    const Ref<platform::Navigator> evpaneNavi_;
    Ref<MobileExploreViewContext> analyzerContext_;
    Ref<ImageButton> home_;
    Ref<ImageButton> recentFiles_;
    std::vector<Ref<MobileAnalyzerAction>> analyzerActions_;
    std::vector<Weak<MobileEVPaneView>> paneViews_;
    Text sheetTitle_;
    // Of the application's navigator while this screen is on top.
    int depth_ = 0;
    bool allActions_ = false;
    // Where the user wants to go while the sheet can't be left yet.
    Callback<> goOn_;
};

}  // namespace mobile
