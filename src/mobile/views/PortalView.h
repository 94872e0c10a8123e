#pragma once

#include "mobile/views/View2.h"

namespace platform {
class ActionBar;
}

namespace mobile {

class ImageButton;
class MobileExploreViewContext;
class PortalListView;

// The home screen: a bar above the folders of the repository, each of which is a screen of the navigator
// inside. Each portal starts a new viewer context.
//
// Data: the folder `entry` that was shown last, and how far it was `scrolled`; `viewsheetEntry` and
// `parameters` of a deep link, which is followed once.
class PortalView : public View2
{
    CLASS_NAME(PortalView, View2, "quorvane.mobile.views.PortalView")
public:
    PortalView();

    List<Text> getIDs() const override;

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;
    void populate() override;
    void leaving(Leaving kind) override;

private:
    void startSession();
    void makeBar();
    Ref<ImageButton> makeButton(Name icon, void (PortalView::*tapped)());
    PortalListView* list() const;

    void dataUpdated(Event& event);
    void showTitle();
    void iconStateChanged();
    void viewsheetChosen(Event& event);

    void goBack();
    void refresh();
    void openSettings();

    Ref<MobileExploreViewContext> context_;
    Ref<platform::ActionBar> bar_;
    const Ref<platform::Navigator> folders_;
    // Shows only for folders other than the root.
    Ref<ImageButton> previous_;
};

}  // namespace mobile
