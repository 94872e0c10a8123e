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

// Shows one viewsheet inside the host screen: asks the server to open it, and lets the fingers pan and zoom
// its pane. The actions of the object that was tapped last lie over its lower edge.
//
// Data: the repository `entry` and the viewer `context`; maybe `parameters`, or an open `event` that is
// ready.
class MobileEVPaneView : public View2
{
    CLASS_NAME(MobileEVPaneView, View2, "quorvane.mobile.views.MobileEVPaneView")
public:
    // Goes with an open event, and with all that follows from it: it tells whose the sheet is that then
    // opens.
    class Opening : public Object, public fl::WSObserver
    {
        CLASS_NAME(Opening, Object, "quorvane.mobile.views.MobileEVPaneView.Opening")
    public:
        Opening(MobileEVPaneView& screen, const Ref<fl::AssetEvent>& event) : screen(&screen), event(event) {}
        // No answer can come any more.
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

    // Whether it has asked for the same sheet as this event, and has none yet.
    bool waitsFor(const Ref<fl::AssetEvent>& event) const;
    // The server has opened it.
    void openViewsheet(const fl::SheetOpening& sheet);
    // Ends the pane without a word to the server.
    void destroy();
    bool isDestroyed() const { return isDestroyed_; }

protected:
    void createChildren() override;
    void executeCommunication() override;
    // The sign that a sheet is loading stands for it.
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
    // What lies at this point of the stage stays there.
    void zoomTo(double scale, platform::Point around);
    // Brings a place of the sheet to a point of the stage.
    void show(platform::Point place, platform::Point at, double scale);
    void resetZoom();
    void freeze();
    void thaw();

    const Ref<MobileEVPane> pane_;
    const Ref<platform::Scroller> scroller_;
    const Ref<MiniToolbar> minitoolbar_;
    Ref<MobileExploreViewContext> analyzerContext_;
    Ref<fl::AssetEvent> openEvent_;
    // Of the sheet: what lies between the fingers.
    platform::Point pinchedPlace_;
    bool isLost_ = false;
    bool isDestroyed_ = false;
};

}  // namespace mobile
