#pragma once

#include "fl/gui/grid/AbstractGridObject.h"
#include "fl/widget/tools/DisplayTools.h"

#include <optional>

namespace fl {

class AssetEvent;
class DataTipView;
class EVPane;
class EventArray;
class ResizeBoxMoveEvent;
class Transferable;
class VSAssemblyInfo;
class VSCompositeFormat;
class WSObserver;

// One object of a viewsheet, as everybody but its own view sees it: its info, its pane, what holds it, where
// it stands and in which role. How it is drawn and touched is `VSObjectObj`; what else it can do, it says by
// the interfaces of VSCapabilities.h and its neighbours.
//
// The pane gives it its context, ends its pending state, hands it an info and adds it. Without a pane or an
// info, as after `clear`, every question has a harmless answer.
class VSObject : public AbstractGridObject, public HasZIndex
{
    CLASS_NAME(VSObject, AbstractGridObject, "quorvane.fl.gui.vs.VSObject")

public:
    // The height of a row that lies above the first.
    static constexpr double GRID_HEIGHT = 18;

    // ---- Its pane and its model.

    EVPane* getVSContext() const;
    EVPane* getContext() const { return getVSContext(); }
    GridContext* getGridContext() const override;
    virtual void setVSContext(EVPane* pane);

    const Ref<VSAssemblyInfo>& getAssemblyInfo() const { return info_; }
    // The info as one of a class or with an ability; none when it isn't.
    template <class T>
    T* infoAs() const
    {
        return dynamic_cast<T*>(info_.object());
    }
    // Whether an info is of its kind. A late one may mean another object, which had its name before.
    bool canShow(const VSAssemblyInfo& info) const;
    // The info shows in the next frame.
    virtual void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) { info_ = info; }
    // Shows the present info anew, as soon as the view is on the stage.
    virtual void processInfoOnUpdate() = 0;
    // Shows what the server knows in place of a change that it refused or never got.
    virtual void takeBack() { processInfoOnUpdate(); }
    // The user is entering something that nobody has been told yet. A new info would replace it, and waits.
    virtual bool isBeingEdited() const { return false; }
    // What its user has chosen and not applied yet. A sheet that is laid out anew has new views, and each
    // takes over what the one before it leaves.
    virtual Ref<Object> unapplied() const { return {}; }
    virtual void restoreUnapplied(const Ref<Object>& unapplied) {}
    // Whether its changes name rows by their numbers.
    virtual bool usesRowNumbers() const { return false; }
    // Takes what its controls hold into the info; false when that may not be sent.
    virtual bool update() { return true; }

    // The absolute name: "Dash1.Chart1".
    Text getName() const override;
    virtual void setName(const Text& name);
    // The absolute name of another object of the same viewsheet; none for none.
    Text siblingName(const Text& name) const;
    virtual Ref<VSCompositeFormat> getFormat() const;
    double getZIndex() const override;
    virtual void setZIndex(double index);

    // Drops the event while the object is hidden.
    virtual void fireAssetEvent(const Ref<AssetEvent>& event, const IRef<WSObserver>& observer = {});
    // Asks the server to remove the object. The view stays until it answers.
    void removeSelf();

    // Whether the server still works on its data.
    virtual bool isPending() const = 0;
    virtual void setPending(bool pending) = 0;
    virtual void setCancelled() {}

    void clear() override;

    // ---- What may be done with it.

    // `EDIT`, `LAYOUT` or `VIEW`.
    bool isPermitted(int kind) const;
    // False when the author disabled it or its container. The component's own flag plays no part.
    virtual bool isEnabled() const;
    // The same, but also false for an object that only shows in a data tip or is popped up, as far as these
    // block.
    virtual bool isInteractiveEnabled(bool tipBlocks = true, bool popBlocks = true) const;
    // The same, but always true for an author, who may work on disabled objects.
    virtual bool isInfoEnabled() const;
    bool isEditable() const;
    bool isLockedObj() const;
    // Whether a change of a value must first ask what becomes of the edits in a form.
    bool hasFormTable() const;

    // ---- What holds it.

    // A tab, a group or a current-selection container. Containers that hold each other hold nothing.
    VSObject* getContainer() const;
    bool isInCurrentSelection() const;
    bool isInGroupContainer() const;
    // Called when it has left its container.
    virtual void clearContainer();
    // The objects that a container holds.
    std::vector<Ref<VSObject>> getChildren() const;
    // Whether it belongs to a viewsheet inside the sheet, and the view of that one.
    bool isEmbedded() const;
    VSObject* getParentVS() const;

    // ---- Its place, in pixels of the pane before any zoom.

    virtual Position getPixelPosition() const;
    virtual Dimension getPixelSize() const;
    virtual platform::Rect getPixelBounds() const;
    // The size in which the server has to draw it, zoom included.
    virtual Dimension getRequiredSize() const;
    // Rows and columns count from the object's first one.
    virtual double getRowHeight(int row) const;
    virtual double getColWidth(int col) const;
    // How far a current-selection container has scrolled it.
    double getTopOffset() const { return topOffset_; }
    void setTopOffset(double offset) { topOffset_ = offset; }
    std::vector<double> getXBoundaries() const override { return {x(), x() + width()}; }
    std::vector<double> getYBoundaries() const override { return {y(), y() + height()}; }

    // Takes its place, and tells the pane.
    virtual void layoutVSObject();
    void refresh() override { layoutVSObject(); }

    // Whether it is to be seen, by its info, its tab and all that hold it. `isVisible` follows with each
    // info.
    virtual bool isObjectVisible() const;
    virtual bool shouldInLayout() const;
    // A maximised object stays hidden on the sheet, and its copy shown.
    void setVisible(bool visible) override;

    // ---- Its role: on the sheet, or a copy that is maximised, shown as a data tip or popped up.

    // True for both views of a maximised object. `isInMaxMode` is true only for the copy that shows.
    bool isMaxMode() const { return isMaxMode_; }
    virtual void setMaxMode(bool is) { isMaxMode_ = is; }
    bool isInMaxMode() const { return isInMaxMode_; }
    virtual void setInMaxMode(bool is) { isInMaxMode_ = is; }
    bool isTipViewMode() const { return isTipViewMode_; }
    virtual void setTipViewMode(bool is) { isTipViewMode_ = is; }
    bool isPopComponentMode() const { return isPopComponentMode_; }
    virtual void setPopComponentMode(bool is) { isPopComponentMode_ = is; }
    // Whether it has one of the last two roles.
    bool isFloating() const { return isTipViewMode_ || isPopComponentMode_; }
    // From 0 to 1; NaN when none is set.
    double getTipViewAlpha() const { return tipViewAlpha_; }
    virtual void setTipViewAlpha(double alpha) { tipViewAlpha_ = alpha; }
    double getPopComponentAlpha() const { return popComponentAlpha_; }
    virtual void setPopComponentAlpha(double alpha) { popComponentAlpha_ = alpha; }

    // Whether it shows another object for the data that a condition names: at the pointer, or at a point of
    // the pane.
    bool isDataTipView() const;
    virtual void showDataTip(const Text& condition, const std::optional<Position>& point = {});
    virtual void hideDataTip(bool atOnce);
    Ref<DataTipView> getDataTip() const;

    // Whether a drag inside the object is under way.
    bool isDragging() const { return isDragging_; }
    void setDragging(bool is) { isDragging_ = is; }

    // ---- Its parts.

    // Whether it has parts that are selected by themselves.
    virtual bool isComposite() const { return false; }
    virtual bool isPartSelected() const { return false; }
    // Switches between choosing one item and several, where it offers both.
    virtual void changeMultiSelect() {}

    // ---- In a designer.

    // Whether formats are set on the object as a whole.
    virtual bool formatTarget() const { return isFormatTarget_; }
    virtual void setFormatTarget(bool is) { isFormatTarget_ = is; }
    virtual Text getStatus() const = 0;
    virtual Text getAdvancedStatus() const = 0;

    // Whether another object is dragged over it, and whether that shows.
    virtual void setOverlap(bool overlaps) = 0;
    virtual void setHighlightBorder(bool highlights) = 0;
    virtual bool supportsTab() const { return true; }
    // Asks how an object that was moved onto others is to be placed; false when there is nothing to ask.
    virtual bool layoutObjects(VSObject& moved, const std::vector<Ref<VSObject>>& targets,
                               ResizeBoxMoveEvent& event, const Ref<EventArray>& events = {}) = 0;

    virtual bool isDragAccepted(const Ref<Transferable>& payload) = 0;
    virtual bool isDropIndicator() const = 0;
    virtual void drop(const Ref<Transferable>& payload, bool replace = false) = 0;

protected:
    AssemblyInfo* getAssemblyInfo0() const override;

    // Whether it stands on the sheet, or in a container: neither maximised nor floating by itself.
    bool isInContext() const;
    // The place and size that the device's layout gives it, where these hold.
    std::optional<Position> layoutPosition() const;
    std::optional<Dimension> layoutSize() const;
    // Has a current-selection container stack its children again.
    void containerLayout();

private:
    Text getDataTipViewName() const;

    Weak<EVPane> pane_;
    Ref<VSAssemblyInfo> info_;
    double topOffset_ = 0;
    double tipViewAlpha_ = kNaN;
    double popComponentAlpha_ = kNaN;
    bool isMaxMode_ = false;
    bool isInMaxMode_ = false;
    bool isTipViewMode_ = false;
    bool isPopComponentMode_ = false;
    bool isDragging_ = false;
    bool isFormatTarget_ = false;
};

}  // namespace fl
