#pragma once

#include "mobile/views/View2.h"

#include <vector>

namespace platform {
class ActionBar;
class Navigator;
}  // namespace platform

namespace mobile {

class ImageButton;
class MobileAnalyzerAction;
class MobileEVPane;
class MobileEVPaneView;

// The screen in which viewsheets are viewed: a bar with the ways out and the actions of the sheet, above one
// screen for each viewsheet that was opened in it. It stays alive below the screens that a sheet asks for,
// and closes the sheet when the user leaves.
//
// Data: the same as for `MobileEVPaneView`, for the first viewsheet.
class MobileExploreView : public View2
{
    CLASS_NAME(MobileExploreView, View2, "quorvane.mobile.views.MobileExploreView")
public:
    MobileExploreView();

    List<Text> getIDs() const override;
    void populate() override { showWaysOut(); }

    // Replaces the viewsheet that shows by `entry`, with its `parameters` or a prepared `event`.
    void openViewsheet(const Ref<Record>& request);
    // Replaces this screen, and all screens above it, by a new host with this data.
    void replaceBy(const Ref<Record>& data);
    void paneViewCreated(MobileEVPaneView& view);
    // Ends the sheets below the one in front, once that is open and asks nothing any more. If it is gone one
    // day, the one before opens anew.
    void endCovered();
    // Called when this view shows again, because the sheet above it never opened.
    void paneViewReturned(const MobileEVPaneView& view);
    // Calls `goOn` once the server has all that was done on the sheet, or the user gives up the rest.
    void leaveFor(Callback<> goOn);
    // Called when the user doesn't want to wait any longer for what is still being sent; they stay on the
    // sheet.
    void cancelLeaving();

    // Whether the bar shows all actions. It then has no room for the title, home and the recent files.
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
    void workChecked(bool wouldLose);
    void open(const Ref<Record>& request);
    void close();
    void popDetails();
    void popCovering();
    void shown();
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
    // The depth of the application's navigator while this screen is on top.
    int depth_ = 0;
    // The viewsheet that opens when this screen shows again.
    Ref<Record> asked_;
    bool allActions_ = false;
    // Whether the sheet has asked for a screen above this one, such as for its variables.
    bool isCovered_ = false;
    // Leads where the user wants to go, as soon as the sheet can be left.
    Callback<> goOn_;
};

}  // namespace mobile
