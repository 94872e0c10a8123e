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

// An object on a viewsheet, as everybody but its own view sees it: its info, its pane, its container, its
// place and its role. Drawing and touches are handled by `VSObjectObj`. Everything else that an object can do
// is told by the interfaces in VSCapabilities.h and the headers next to it.
//
// The pane sets the context, ends the pending state, hands over an info and adds the view. Without a pane or
// an info, as after `clear`, all questions have harmless answers.
class VSObject : public AbstractGridObject, public HasZIndex
{
    CLASS_NAME(VSObject, AbstractGridObject, "quorvane.fl.gui.vs.VSObject")

public:
    // The height of the rows above the first one.
    static constexpr double GRID_HEIGHT = 18;

    // ---- Its pane and its model.

    EVPane* getVSContext() const;
    EVPane* getContext() const { return getVSContext(); }
    GridContext* getGridContext() const override;
    virtual void setVSContext(EVPane* pane);

    const Ref<VSAssemblyInfo>& getAssemblyInfo() const { return info_; }
    // The info, if it has this class or ability; otherwise null.
    template <class T>
    T* infoAs() const
    {
        return dynamic_cast<T*>(info_.object());
    }
    // Whether the view can show an info, which must be of the same kind. A late info may belong to an older
    // object of the same name.
    bool canShow(const VSAssemblyInfo& info) const;
    // Sets the info. It is shown in the next frame.
    virtual void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) { info_ = info; }
    // Shows the present info again, as soon as the view is on the stage.
    virtual void processInfoOnUpdate() = 0;
    // Shows the values of the server again, since it has refused a change or never got it.
    virtual void takeBack() { processInfoOnUpdate(); }
    // Whether the user is working on the object: he holds or drags it, has its list or wheel open, or is
    // typing. New infos have to wait, since they would take it out of his hands.
    bool isBeingEdited() const;
    // Whether something is typed in it that hasn't been sent yet.
    virtual bool isTyping() const { return false; }
    // What has opened from the object, such as a list or a wheel.
    std::vector<Ref<platform::Callout>> openLists() const;
    // What the user has chosen but not applied yet. When a sheet is laid out anew, it gets new views, and
    // each takes this over from the old one.
    virtual Ref<Object> unapplied() const { return {}; }
    virtual void restoreUnapplied(const Ref<Object>& unapplied) {}
    // What is marked in it and how far a table is scrolled, for the object's next view. Null marks nothing.
    virtual Ref<Object> marked() const { return {}; }
    virtual void restoreMarked(const Ref<Object>& marked) {}
    // Whoever holds this keeps the view until a question about its change is answered, even if the sheet has
    // a new one in its place.
    Ref<Object> beginAsking();
    bool isAsking() const { return bool(asking_); }
    // Whether changes of this object refer to rows by their numbers.
    virtual bool usesRowNumbers() const { return false; }
    // Puts the present values of the controls into the info. False when they can't be sent.
    virtual bool update() { return true; }

    // The absolute name, such as "Dash1.Chart1".
    Text getName() const override;
    virtual void setName(const Text& name);
    // The absolute name of another object in the same viewsheet. An empty name stays empty.
    Text siblingName(const Text& name) const;
    virtual Ref<VSCompositeFormat> getFormat() const;
    double getZIndex() const override;
    virtual void setZIndex(double index);

    // Sends an event, unless the server has hidden the object.
    virtual void fireAssetEvent(const Ref<AssetEvent>& event, const IRef<WSObserver>& observer = {});
    // Asks the server to remove the object. The view stays until the answer arrives.
    void removeSelf();

    // Whether the server is still computing the data.
    virtual bool isPending() const = 0;
    virtual void setPending(bool pending) = 0;
    virtual void setCancelled() {}

    void clear() override;

    // ---- What may be done with it.

    // Whether the user may do this with the object: `EDIT`, `LAYOUT` or `VIEW`.
    bool isPermitted(int kind) const;
    // False when the author has disabled the object or its container. This doesn't depend on whether the
    // component is enabled.
    virtual bool isEnabled() const;
    // The same, but also false for an object that is only shown as a data tip or a pop-up, as far as these
    // are to block it.
    virtual bool isInteractiveEnabled(bool tipBlocks = true, bool popBlocks = true) const;
    // The same, but always true for authors, who can also edit disabled objects.
    virtual bool isInfoEnabled() const;
    bool isEditable() const;
    bool isLockedObj() const;
    // Whether the user has to be asked about unsaved edits in a form before a value changes.
    bool hasFormTable() const;

    // ---- What holds it.

    // The tab, group or current-selection container around the object. If containers contain each other, none
    // of them counts.
    VSObject* getContainer() const;
    bool isInCurrentSelection() const;
    bool isInGroupContainer() const;
    // Called when the object has left its container.
    virtual void clearContainer();
    // The objects in a container.
    std::vector<Ref<VSObject>> getChildren() const;
    // Whether the object belongs to an embedded viewsheet, and the view of that viewsheet.
    bool isEmbedded() const;
    VSObject* getParentVS() const;

    // ---- Its place, in pixels of the pane before any zoom.

    virtual Position getPixelPosition() const;
    virtual Dimension getPixelSize() const;
    virtual platform::Rect getPixelBounds() const;
    // The size at which the server has to draw the object, including the zoom.
    virtual Dimension getRequiredSize() const;
    // Rows and columns are counted from the first one of the object.
    virtual double getRowHeight(int row) const;
    virtual double getColWidth(int col) const;
    // How far the object was scrolled by a current-selection container.
    double getTopOffset() const { return topOffset_; }
    void setTopOffset(double offset) { topOffset_ = offset; }
    std::vector<double> getXBoundaries() const override { return {x(), x() + width()}; }
    std::vector<double> getYBoundaries() const override { return {y(), y() + height()}; }

    // Moves the view to its place, and tells the pane.
    virtual void layoutVSObject();
    void refresh() override { layoutVSObject(); }

    // Whether the object should be visible, which depends on its info, its tab and its containers.
    // `isVisible` is updated with each info.
    virtual bool isObjectVisible() const;
    // The same for one whose tab isn't the selected one. What the user did in it still counts.
    bool isOnSheet() const;
    virtual bool shouldInLayout() const;
    // On the sheet, a maximised object stays hidden. Its copy stays visible.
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
    // Whether the view is shown as a data tip or a pop-up.
    bool isFloating() const { return isTipViewMode_ || isPopComponentMode_; }
    // The opacity between 0 and 1; NaN when it isn't set.
    double getTipViewAlpha() const { return tipViewAlpha_; }
    virtual void setTipViewAlpha(double alpha) { tipViewAlpha_ = alpha; }
    double getPopComponentAlpha() const { return popComponentAlpha_; }
    virtual void setPopComponentAlpha(double alpha) { popComponentAlpha_ = alpha; }

    // Whether the object shows another one as a data tip. The tip is for the data that a condition describes.
    // It opens at the pointer, or at a point of the pane.
    bool isDataTipView() const;
    virtual void showDataTip(const Text& condition, const std::optional<Position>& point = {});
    virtual void hideDataTip(bool atOnce);
    Ref<DataTipView> getDataTip() const;

    // Whether something inside the object is being dragged.
    bool isDragging() const { return isDragging_; }
    void setDragging(bool is) { isDragging_ = is; }

    // ---- Its parts.

    // Whether the object has parts that can be selected.
    virtual bool isComposite() const { return false; }
    virtual bool isPartSelected() const { return false; }
    // Switches between selecting a single item and several, if both are possible.
    virtual void changeMultiSelect() {}

    // ---- In a designer.

    // Whether the format tools work on the object as a whole.
    virtual bool formatTarget() const { return isFormatTarget_; }
    virtual void setFormatTarget(bool is) { isFormatTarget_ = is; }
    virtual Text getStatus() const = 0;
    virtual Text getAdvancedStatus() const = 0;

    // Whether another object is dragged over this one, and whether that is shown.
    virtual void setOverlap(bool overlaps) = 0;
    virtual void setHighlightBorder(bool highlights) = 0;
    virtual bool supportsTab() const { return true; }
    // Asks how an object that was dropped on others is to be placed. False when there is nothing to ask.
    virtual bool layoutObjects(VSObject& moved, const std::vector<Ref<VSObject>>& targets,
                               ResizeBoxMoveEvent& event, const Ref<EventArray>& events = {}) = 0;

    virtual bool isDragAccepted(const Ref<Transferable>& payload) = 0;
    virtual bool isDropIndicator() const = 0;
    virtual void drop(const Ref<Transferable>& payload, bool replace = false) = 0;

protected:
    AssemblyInfo* getAssemblyInfo0() const override;

    // Whether the view is on the sheet or in a container, and not maximised or floating.
    bool isInContext() const;
    // The place and size that are set by the layout for the device, if they apply.
    std::optional<Position> layoutPosition() const;
    std::optional<Dimension> layoutSize() const;
    // Makes a current-selection container stack its children again.
    void containerLayout();

private:
    Text getDataTipViewName() const;

    class Asking;

    Weak<EVPane> pane_;
    Weak<Asking> asking_;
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
