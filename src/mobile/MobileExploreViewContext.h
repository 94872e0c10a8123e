#pragma once

#include "fl/gui/vs/ExploreViewContext.h"
#include "mobile/Platform.h"

namespace platform {
class Navigator;
class Screen;
}  // namespace platform

namespace mobile {

// The viewer context of the touch client, tied to its screens. Each portal makes a new one.
class MobileExploreViewContext : public fl::ExploreViewContext
{
    CLASS_NAME(MobileExploreViewContext, fl::ExploreViewContext, "quorvane.mobile.MobileExploreViewContext")
public:
    // The application's full screens.
    platform::Navigator* getNavigator() const;
    void setNavigator(const Ref<platform::Navigator>& navigator) { navigator_ = navigator; }
    // The screen that hosts the open viewsheet; it sets itself, and clears itself at its end. Its navigator
    // is the one inside the viewsheet screen.
    platform::Screen* getEvpaneView() const;
    void setEvpaneView(const Ref<platform::Screen>& view) { evpaneView_ = view; }

    // False while the screen on top can't reach the server: no request goes out.
    bool isViewLoaded() const override { return viewLoaded_; }
    void setViewLoaded(bool loaded) { viewLoaded_ = loaded; }

    // What the device's web engine says of it, measured when the portal opens; none until then.
    Text cssWidth;
    Text cssRatio;
    Text userAgent;

    bool popUpView() override;
    void openLinkViewsheet(const Ref<fl::AssetEntry>& entry, const Ref<fl::AssetEvent>& event) override;
    void resetActions() override;
    Ref<platform::Component> getRoot() const override;

    // ---- What needs an open viewsheet.

    void startLoading(bool cancellable) override {}
    void stopLoading() override {}
    bool setCurrentSheet(const Ref<fl::AssetEntry>& entry) override { return false; }
    void editWorksheet(const fl::SheetOpening& sheet) override {}
    void editViewsheet(const fl::SheetOpening& sheet) override {}
    void closePane(const Text& id, const Ref<fl::AssetEntry>& entry, bool clearCache) override {}

    // ---- What only a desktop has: tabs, and the panes of the designer.

    void nextTab() override {}
    void closeTab(bool closeWindow) override {}
    void setClosing(bool closing) override {}
    bool resetTitle(const Text& id, const Text& title) override { return false; }
    Ref<Object> getChartEditPane() const override { return {}; }
    Ref<Object> getTableEditPane() const override { return {}; }
    Ref<Object> getPlainTableEditPane() const override { return {}; }
    bool isChartEditPaneVisible() const override { return false; }
    bool isTableEditPaneVisible() const override { return false; }
    bool isPlainTableEditPaneVisible() const override { return false; }
    void setChartEditPaneVisible(bool visible, bool notify) override {}
    void setTableEditPaneVisible(bool visible, bool notify) override {}
    void setPlainTableEditPaneVisible(bool visible, bool notify) override {}
    void refreshEditPane() override {}

protected:
    // Answers to a portal that is gone mean nothing any more: its session may have ended, too.
    void fireEventOver(fl::AssetWebHandler& request) override;

private:
    // Told on the navigator inside the viewsheet screen, while one is shown.
    void tell(Name type, const Value& data = {}) const;

    Weak<platform::Navigator> navigator_;
    Weak<platform::Screen> evpaneView_;
    bool viewLoaded_ = true;
};

}  // namespace mobile
