#pragma once

#include "fl/gui/designer/layout/LayoutHistory.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/ws/StatusBar.h"

namespace fl {

class LayoutPane;

// The designer's pane of a viewsheet. It takes what is dragged from the trees, says in its status line what
// is selected, and hands over to its layout editor while a device or print layout is edited.
class VSPane : public EVPane, public LayoutChoices
{
    CLASS_NAME(VSPane, EVPane, "quorvane.fl.gui.vs.VSPane")
public:
    void clear() override;
    // Shows at once what the event moves or resizes, so that later edits of it begin from there.
    void fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer = {}) override;
    // Shows the status a little later, and once for a burst of calls.
    void refreshStatus() override;
    bool moveOutTab(const Ref<VSObject>& view, bool fireEvent = true,
                    const Ref<EventArray>& events = {}) override;
    // Looks only among the objects that lie in nothing else.
    Ref<VSObject> getVSObject(const Text& name) const;

    // ---- Layouts. A key is "Master", "PRINTLAYOUT" or the id of a device layout.
    void setLayoutInfo(const Ref<LayoutInfo>& info) override;
    Ref<ValueList> getLayoutNames() const override;
    bool checkSync(const Text& key) const override;
    void chooseLayout(const Text& key) override;
    // Has the designer show that layout.
    void refreshLayout(const Text& key);
    Ref<AbstractLayout> getCurrentLayout() const override { return currentLayout_; }
    void setCurrentLayout(const Ref<AbstractLayout>& layout);
    // Layouts have an undo of their own.
    LayoutHistory& layoutHistory() { return layoutHistory_; }
    // Made at first need; none after `clear`.
    Ref<LayoutPane> getLayoutPane();
    // The info of a text or an image that stands in the current layout alone.
    void setLayoutAssemblyInfo(const Ref<VSAssemblyInfo>& info);
    // While a device layout is edited, the size of its screen.
    double getScaleWidth() const override { return scaleSize().width; }
    double getScaleHeight() const override { return scaleSize().height; }

protected:
    void createStatusBar() override;
    void refreshLayoutStatus() override;

    void dnd(platform::DragEvent& event) override;
    bool isAssetAccepted(const Ref<AssetEntry>& entry) const override;
    void dropTreeEntries(const std::vector<Ref<AssetEntry>>& entries, platform::DragEvent& event) override;
    void dropCSComponent(const Ref<Object>& object, platform::PointerEvent& event) override;

private:
    StatusBar* status() const;
    void showStatus();
    void openBaseWorksheet();
    void showMVProgress();
    Dimension scaleSize() const;
    void leaveLayout();

    std::optional<Position> dropCell(const platform::PointerEvent& event) const;
    // The object that lies where this entry would go; without one, where a dragged view would.
    Ref<VSObject> overlapTarget(const Position& cell, const Ref<AssetEntry>& entry = {}) const;
    void markOverlap(bool isDragging, const VSObject* target = nullptr) const;

    Ref<LayoutPane> layoutPane_;
    Ref<AbstractLayout> currentLayout_;
    LayoutHistory layoutHistory_;
    bool isCleared_ = false;
};

}  // namespace fl
