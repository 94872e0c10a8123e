#pragma once

#include "fl/gui/vs/pane/EVPane.h"
#include "mobile/Platform.h"

namespace mobile {

// The pane of a viewsheet on a touch screen. It is as large as its objects need, and at least fills its
// screen, which pans and zooms it. What a desktop shows in a window, it asks a screen to show, with
// `MobileEvent::NAVIGATE`.
class MobileEVPane : public fl::EVPane
{
    CLASS_NAME(MobileEVPane, fl::EVPane, "quorvane.mobile.MobileEVPane")
public:
    MobileEVPane();

    bool isPreviewPane() const override { return true; }
    bool isScrolledByHost() const override { return true; }

    // How much of the device's height the bars above and below the sheet take.
    void setBarHeights(double above, double below);
    // Sets the call that brings its screen back to the scale 1.
    void setResetZoom(Callback<> reset) { resetZoom_ = std::move(reset); }
    void setViewSize(const fl::Dimension& size) override;
    void contentMeasured(const platform::Size& size) override;
    double getScaleWidth() const override;
    double getScaleHeight() const override;

    void setInfos(const Ref<fl::ViewsheetInfo>& info,
                  const Ref<fl::ViewsheetVSAssemblyInfo>& assembly) override;
    void showMaxModeView(const Ref<fl::VSAssemblyInfo>& info) override;
    void addDetailPane(const Ref<fl::AbstractGridPane>& pane) override;
    void removeDetailPane() override { closeDetailPane(); }
    Ref<fl::RemoteWindow> showVariableInputDialog(const Ref<ValueList>& variables, const Text& name,
                                                  bool recursive, const Ref<fl::AssetEvent>& event = {},
                                                  const Ref<ValueList>& disabled = {},
                                                  bool closeSheet = false) override;

protected:
    void createPreviewBar() override {}
    void createStatusBar() override {}
    void addResizeEvent() override {}
    platform::Rect getTipArea() const override;

private:
    void navigate(const platform::ClassInfo* screen, const Ref<Record>& data);
    void stageResized();
    void screenResized();
    void resize(bool honoursViewSize);

    double barAbove_ = 0;
    double barBelow_ = 0;
    platform::Size content_;
    Callback<> resetZoom_;
    // The view that a max-mode screen shows or is about to show.
    Weak<fl::VSObject> maximised_;
};

}  // namespace mobile
