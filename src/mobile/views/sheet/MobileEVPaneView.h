#pragma once

#include "fl/control/Contexts.h"
#include "mobile/views/View2.h"

namespace platform {
class PointerEvent;
class Scroller;
}  // namespace platform

namespace mobile {

class MiniToolbar;
class MobileEVPane;

// Shows one viewsheet inside the host screen. It asks the server to open the sheet, and lets the fingers pan
// and zoom its pane. The actions of the object that was tapped last lie over its lower edge.
//
// Data: the repository `entry` and the viewer `context`; optionally `parameters`, or a prepared open `event`.
class MobileEVPaneView : public View2
{
    CLASS_NAME(MobileEVPaneView, View2, "quorvane.mobile.views.MobileEVPaneView")
public:
    // Accompanies an open event and everything that follows from it. That tells which screen the sheet that
    // then opens belongs to.
    class Opening : public Object, public fl::WSObserver
    {
        CLASS_NAME(Opening, Object, "quorvane.mobile.views.MobileEVPaneView.Opening")
    public:
        Opening(MobileEVPaneView& screen, const Ref<fl::AssetEvent>& event) : screen(&screen), event(event) {}
        // Runs when no answer can come any more.
        ~Opening() override;
        void notify(const Text& name, const Value& body) override {}

        const Weak<MobileEVPaneView> screen;
        const Ref<fl::AssetEvent> event;
    };

    MobileEVPaneView();

    List<Text> getIDs() const override;
    void populate() override;

    MobileEVPane& context() const { return *pane_; }
    double getScaleRadio() const;

    // Whether it waits for the sheet that this event asks for.
    bool waitsFor(const Ref<fl::AssetEvent>& event) const;
    // Called when the server has opened the sheet.
    void openViewsheet(const fl::SheetOpening& sheet);
    // Closes its sheet and makes room for the one before; false when there is none.
    bool giveWay();
    // Ends the pane without telling the server.
    void destroy();
    bool isDestroyed() const { return isDestroyed_; }

protected:
    void createChildren() override;
    void executeCommunication() override;
    // Shows nothing, since there is already a sign that the sheet is loading.
    void showBusyIndicator() override {}
    void updateDisplayList(double width, double height) override;

private:
    Ref<fl::AssetEvent> makeOpenEvent() const;
    void openingEnded();
    void becomeCurrent();
    void relay(Event& event);

    void pinchBegan(platform::PointerEvent& event);
    void pinched(platform::PointerEvent& event);
    void doubleTapped(platform::PointerEvent& event);
    // Zooms around a point of the stage, which stays where it is.
    void zoomTo(double scale, platform::Point around);
    // Scrolls so that a place of the sheet lies at a point of the stage.
    void show(platform::Point place, platform::Point at, double scale);
    void resetZoom();
    void freeze();
    void thaw();

    const Ref<MobileEVPane> pane_;
    const Ref<platform::Scroller> scroller_;
    const Ref<MiniToolbar> minitoolbar_;
    Ref<MobileExploreViewContext> analyzerContext_;
    Ref<fl::AssetEvent> openEvent_;
    // The place on the sheet between the two fingers.
    platform::Point pinchedPlace_;
    bool isLost_ = false;
    bool isDestroyed_ = false;
};

}  // namespace mobile
