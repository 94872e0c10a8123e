#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/widget/tip/ToolTip2.h"

#include <memory>

namespace fl {

class DataColumnTransferable;
class DataRef;
class FormatProvider;
class HyperlinkEntry;
class ObjectMarks;
class ObjectMenu;
class ObjectMover;
class ObjectToolbar;
class ObjectVeil;
class OnClickEvent;
class TableDataPath;
struct FormatChange;

// The base of all views of viewsheet objects. It takes the place that the info gives it, paints the
// background and the borders, covers itself while it is disabled or waits, and reacts to taps.
//
// A view creates its parts in `createChildren`, shows its info in `processInfoChanged`, lists its actions in
// `getActions`, and releases everything in `clear`. Each of these calls that of its base. An info is
// processed before the layout pass of the same frame, so `updateDisplayList` already gets the new size.
class VSObjectObj : public VSObject, public HasTipWidth
{
    CLASS_NAME(VSObjectObj, VSObject, "quorvane.fl.gui.vs.object.VSObjectObj")

public:
    // Sent on the application component by every click on an object.
    inline static const Name HIDE_ADHOC_FILTER = u"HideAdhocFilter";

    VSObjectObj();
    ~VSObjectObj() override;

    void setVSContext(EVPane* pane) override;
    void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) override;
    void processInfoOnUpdate() override;
    void layoutVSObject() override;
    void setVisible(bool visible) override;
    bool isPending() const override { return isPending_; }
    void setPending(bool pending) override;
    // Shows or hides the busy sign, depending on whether the object is pending.
    virtual void changeLoading();
    void clear() override;

    // The area inside the borders.
    virtual platform::Rect getContentBounds() const;
    double getContentX() const { return getContentBounds().x; }
    double getContentY() const { return getContentBounds().y; }
    double getContentWidth() const { return getContentBounds().width; }
    double getContentHeight() const { return getContentBounds().height; }

    double getToolTipMaxWidth() const override { return 1000; }
    // Whether a tap on the object pops up another one.
    virtual bool isPopComponent() const { return false; }
    // Whether a press takes the focus away from another component.
    virtual bool needSetFocus() const;
    virtual bool needClearCursor() const;

    // The actions that are possible now, without those that the author has hidden.
    Actions getOfferedActions() { return checkActionVisible(getActions()); }
    // The toolbar at the bottom of a touch screen; null on a desktop.
    ObjectToolbar* getMiniToolbar() const;
    // Updates the actions in the toolbar, if it belongs to this object.
    virtual void refreshMobileActions();
    // Shows the toolbar if there is anything in it, otherwise hides it.
    virtual void showMobileMinibar();

    // ---- Selection and formats. A viewer selects only the parts of annotations.

    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    // Whether the object was clicked when nothing else was selected. Other objects are aligned with it.
    bool isFirstSelected() const { return click_.isFirstSelected; }
    virtual void clearSelectedCells() {}
    virtual void addObjectFormatProvider();
    // Makes a provider for the format of a part. Without a path, it is for the format of the object. Changes
    // are passed to `changeFormat`.
    Ref<FormatProvider> makeFormatProvider(const Text& id, const Ref<VSCompositeFormat>& format,
                                           const Ref<TableDataPath>& path = {}, const Text& name = {});
    // Sends the new format of a provider.
    virtual void changeFormat(const FormatChange& change);
    // Whether the format painter of the designer is active.
    bool isPaintFormat() const;
    // Applies the format painter to a part or to the object, and sends the result.
    void paintFormat(const Ref<VSCompositeFormat>& format, const Ref<TableDataPath>& path = {});
    virtual void changePainterFormat(const Ref<VSCompositeFormat>& painted,
                                     const Ref<VSCompositeFormat>& format,
                                     const Ref<FormatProvider>& provider);

    // ---- In a designer.

    Text getStatus() const override;
    Text getAdvancedStatus() const override;
    // The "GaugePropertyAction" for a `VSGaugeObj`, and so on.
    Ref<AnalyzerAction> createPropertyAction() override;
    // Adds the present entries of the context menu.
    void fillMenu(ObjectMenu& menu);
    virtual void setSelectedByMenu();
    virtual void createConditionMenu(ObjectMenu& menu);
    virtual void createOwnMenu(ObjectMenu&) {}

    void setOverlap(bool overlaps) override;
    void setHighlightBorder(bool highlights) override;
    bool layoutObjects(VSObject& moved, const std::vector<Ref<VSObject>>& targets, ResizeBoxMoveEvent& event,
                       const Ref<EventArray>& events = {}) override;
    // Only shows the handles, to which the end of a line can be attached.
    void setAnchorMode(bool on);
    // Shows the lock icon for a moment.
    void flashLockIcon();
    // Called when the resize box has been dragged. With `checkOthers`, selected objects of the other kind are
    // changed, too.
    virtual void processResize(ResizeBoxMoveEvent& event, bool checkOthers, const Ref<EventArray>& events);

    virtual bool supportsDnd() const;
    // Called when something is dragged into the object, across it, out of it, or dropped on it.
    virtual void dnd(platform::DragEvent& event, bool replace = false);
    bool isDragAccepted(const Ref<Transferable>& payload) override;
    bool isDropIndicator() const override;
    void drop(const Ref<Transferable>& payload, bool replace = false) override;

protected:
    void createChildren() override;
    void commitProperties() override;
    // The object is painted with each info instead of each layout.
    void paint() override {}

    // Shows the info. Only called while there are both an info and a pane.
    virtual void processInfoChanged();
    // Whether the children have been created.
    bool isReady() const { return isReady_; }

    // ---- Painting.

    virtual void paintObject();
    // The colour replaces that of the format, unless it is NaN.
    virtual void drawBackground(double colour = kNaN);
    virtual void drawBackground0(double colour, double alpha);
    // Draws a background for a floating object without one.
    virtual void drawTipBackground(platform::Surface&) {}
    void fillTipBackground(platform::Surface& surface, const platform::Rect& box) const;
    virtual void drawBorders();
    virtual void paintIndicator();
    // Whether the object is shown faded, instead of not at all, when a script has hidden it.
    virtual bool fadesWhenHidden() const { return true; }

    static Text getTooltip(const List<Ref<HyperlinkEntry>>& links);

    virtual Ref<platform::Component> createMask();
    virtual void setMaskVisible(bool visible);
    virtual bool isMaskVisible() const;

    // ---- Touches.

    virtual void thisMouseDown(platform::PointerEvent& event);
    virtual void thisClicked(platform::PointerEvent& event);
    // Called after `thisClicked`. The toolbar then shows the actions of this object.
    virtual void showMobileMinibarClick(platform::PointerEvent& event);
    void takeMobileMinibar();
    virtual void thisRollOver(platform::PointerEvent& event);
    virtual void thisRollOut(platform::PointerEvent& event);
    virtual void submitAfterUpload(const Ref<OnClickEvent>& event);
    virtual bool needFireEventToViewsheet() const { return true; }
    // These pass a copy of the event to the view of the embedded viewsheet, or to the current-selection
    // container.
    void fireEventToViewsheet(const Event& event);
    void fireEventToContainer(const Event& event);

    // ---- Actions.

    virtual Actions getActions() { return {}; }
    // The actions that the author hasn't hidden, without empty entries.
    virtual Actions checkActionVisible(const Actions& actions) const;
    // The actions in the toolbar.
    virtual Actions getMobileActions() { return getOfferedActions(); }
    // An action that runs `changeMultiSelect` and shows the present mode; null when there is no touch
    // toolbar.
    Ref<AnalyzerAction> createMultiSelectAction(bool isOn);

    // ---- In a designer.

    virtual void createMenu(ObjectMenu& menu);
    virtual void createEditMenu(ObjectMenu& menu);
    virtual void createRuntimeMenu(ObjectMenu&) {}
    virtual bool isConditionable(const Text& source) const;
    virtual bool isHighlightMenuEnabled() const { return false; }
    static Text getDisplayTable(const Text& table);
    virtual Position getScriptIconPosition() const { return {}; }

    virtual Ref<AbstractResizeBox> createResizeBox();
    // These enable or disable all handles of the resize box.
    virtual void resetResizable();
    virtual void disableResize();
    virtual void moveComplete(ResizeBoxMoveEvent& event);
    // Moves the selected objects by the same number of cells as the box.
    virtual void processMoved(ResizeBoxMoveEvent& event, const std::optional<Position>& cell,
                              const Ref<EventArray>& events);
    // When the result is null, nothing is sent.
    virtual Ref<AssetEvent> createResizeEvent(const Text& name, const Dimension& size, const Position& cell);
    // The objects below the resize box.
    virtual std::vector<Ref<VSObject>> getCoLocatedTargets();

    virtual bool isDataAccepted(const DataColumnTransferable& payload);
    virtual bool isDataRefAccepted(const DataRef& ref);
    virtual bool isCubeMeasureAccepted() const { return false; }
    static bool isCalculateField(const Ref<Transferable>& payload, bool aggregateOnly);
    virtual bool isDropZone() { return true; }
    virtual void setDropIndicator(bool shows);
    bool isContainerChildSelected() const;

    // Whether the object is a tab stop while it can be used.
    virtual bool isInTabOrder() const;

private:
    friend class ObjectMarks;
    friend class ObjectMover;
    friend class ObjectVeil;

    // What has to be remembered from one click to the next.
    struct ClickState
    {
        // The result of the last click that could select the object.
        std::optional<bool> selected;
        bool isDragSelect = false;
        bool isFirstSelected = false;
        // Whether the press has already selected what the click would select.
        bool isDone = false;
    };

    void applyInfo();
    void showLook();
    void drawSelectBorders();
    bool isParentNoBG() const;

    void followOnlyLink();
    void clickVSObject(platform::PointerEvent& event);
    void selectAtPress(platform::PointerEvent& event);
    void deselectByClick(const platform::PointerEvent& event);
    void sendClick(const platform::PointerEvent& event);
    bool isLockApplied() const;
    void refreshTabStop();
    bool answersTaps() const;
    void keyHeard(platform::KeyEvent& event);
    void keyLetGo(platform::KeyEvent& event);
    void focusHeard(platform::FocusEvent& event);

    bool isAnnotationObj() const;
    void selectionChanged(bool selected, bool wasSelected, bool withContainer);
    void refreshResizeBoxVisible(bool force = false);
    void openMenu(Event& event);
    void createAnnotationMenu(ObjectMenu& menu);
    void updateDndListener();
    void dragHeard(platform::DragEvent& event) { dnd(event); }

    // These are created when they are first needed.
    ObjectVeil& veil();
    ObjectMarks& marks();
    ObjectMover& mover();

    std::unique_ptr<ObjectVeil> veil_;
    Ref<ObjectMarks> marks_;
    Ref<ObjectMover> mover_;
    ClickState click_;
    bool isPending_ = false;
    bool isReady_ = false;
    bool needsProcessInfo_ = false;
    bool hearsDrags_ = false;
};

}  // namespace fl
