#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/widget/tip/ToolTip2.h"

#include <memory>

namespace platform {
class DragEvent;
class Surface;
}  // namespace platform

namespace fl {

class DataColumnTransferable;
class DataRef;
class FormatProvider;
class GlassPane;
class HyperlinkEntry;
class ObjectMarks;
class ObjectMenu;
class ObjectMover;
class ObjectToolbar;
class ObjectVeil;
class OnClickEvent;
class TableDataPath;
struct FormatChange;

// The base of all views of viewsheet objects. It takes the place that the info says, paints the background
// and the borders of its format, veils itself while it is disabled or waits, and answers a tap.
//
// A view makes its parts in `createChildren`, shows its info in `processInfoChanged`, names what can be done
// with it in `getActions`, and lets go in `clear`; each calls its base. An info is processed before the
// layout pass of the same frame, so `updateDisplayList` gets the size that it gave.
class VSObjectObj : public VSObject, public HasTipWidth
{
    CLASS_NAME(VSObjectObj, VSObject, "quorvane.fl.gui.vs.object.VSObjectObj")

public:
    // Sent on the application by every click on an object.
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
    // Shows or hides the busy sign, as the object is pending or not.
    virtual void changeLoading();
    void clear() override;

    // The room inside the borders.
    virtual double getContentX() const;
    virtual double getContentY() const;
    virtual double getContentWidth() const;
    virtual double getContentHeight() const;
    platform::Rect getContentBounds() const;

    double getToolTipMaxWidth() const override { return 1000; }
    // Whether it pops up another object when it is tapped.
    virtual bool isPopComponent() const { return false; }
    // Whether a press may take the focus from what has it.
    virtual bool needSetFocus() const;
    virtual bool needClearCursor() const;

    // What can be done with it now, but for what the author hid.
    Actions getOfferedActions() { return checkActionVisible(getActions()); }
    // The toolbar at the bottom of the screen; none where there is no such toolbar.
    ObjectToolbar* getMiniToolbar() const;
    // Hands the toolbar the actions again, when it shows those of this object.
    virtual void refreshMobileActions();
    // Shows the toolbar when there is something to show, else hides it.
    virtual void showMobileMinibar();

    // ---- Selection and formats. A viewer selects only the parts of annotations.

    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    // Whether it was clicked while nothing was selected. Others are aligned with it.
    bool isFirstSelected() const { return click_.isFirstSelected; }
    virtual void clearSelectedCells() {}
    virtual void addObjectFormatProvider();
    // Stands for the format of a part, or with no path for that of the object; its changes go to
    // `changeFormat`.
    Ref<FormatProvider> makeFormatProvider(const Text& id, const Ref<VSCompositeFormat>& format,
                                           const Ref<TableDataPath>& path = {}, const Text& name = {});
    // Sends the new format of a provider.
    virtual void changeFormat(const FormatChange& change);
    // Whether the designer's format painter is on.
    bool isPaintFormat() const;
    // Gives what the painter holds to the format of a part, or of the object, and sends it.
    void paintFormat(const Ref<VSCompositeFormat>& format, const Ref<TableDataPath>& path = {});
    virtual void changePainterFormat(const Ref<VSCompositeFormat>& painted,
                                     const Ref<VSCompositeFormat>& format,
                                     const Ref<FormatProvider>& provider);

    // ---- In a designer.

    Text getStatus() const override;
    Text getAdvancedStatus() const override;
    // Adds what the second mouse button offers now.
    void fillMenu(ObjectMenu& menu);
    virtual void setSelectedByMenu();
    virtual void createConditionMenu(ObjectMenu& menu);
    virtual void createOwnMenu(ObjectMenu&) {}

    void setOverlap(bool overlaps) override;
    void setHighlightBorder(bool highlights) override;
    bool layoutObjects(VSObject& moved, const std::vector<Ref<VSObject>>& targets, ResizeBoxMoveEvent& event,
                       const Ref<EventArray>& events = {}) override;
    // Shows only its handles, as places for the end of a line.
    void setAnchorMode(bool on);
    // Says for a moment that it is locked.
    void flashLockIcon();
    // Called when a drag of its resize box has ended. With `checkOthers` the selected objects of the other
    // kind follow.
    virtual void processResize(ResizeBoxMoveEvent& event, bool checkOthers, const Ref<EventArray>& events);

    virtual bool supportsDnd() const;
    // Hears a drag enter, move over, leave and drop.
    virtual void dnd(platform::DragEvent& event, bool replace = false);
    bool isDragAccepted(const Ref<Transferable>& payload) override;
    bool isDropIndicator() const override;
    void drop(const Ref<Transferable>& payload, bool replace = false) override;

protected:
    void createChildren() override;
    void commitProperties() override;
    // It paints with each info, not with each layout.
    void paint() override {}

    // Shows the info. It is called only while there are an info and a pane.
    virtual void processInfoChanged();
    // Whether its children were made.
    bool isReady() const { return isReady_; }

    // ---- Painting.

    virtual void paintObject();
    // A given colour wins over that of the format.
    virtual void drawBackground(double colour = kNaN);
    virtual void drawBackground0(double colour, double alpha);
    // Draws a background for a floating object whose format has none.
    virtual void drawTipBackground(platform::Surface&) {}
    void fillTipBackground(platform::Surface& surface, const platform::Rect& box) const;
    virtual void drawBorders();
    virtual void paintIndicator();
    // Whether it is drawn faded when a script has hidden it.
    virtual bool fadesWhenHidden() const { return true; }

    static Text getTooltip(const List<Ref<HyperlinkEntry>>& links);

    virtual Ref<platform::Component> createMask();
    virtual void setMaskVisible(bool visible);
    virtual bool isMaskVisible() const;

    // ---- Touches.

    virtual void thisMouseDown(platform::PointerEvent& event);
    virtual void thisClicked(platform::PointerEvent& event);
    // Called after `thisClicked`: the toolbar shows this object's actions.
    virtual void showMobileMinibarClick(platform::PointerEvent& event);
    void takeMobileMinibar();
    virtual void thisRollOver(platform::PointerEvent& event);
    virtual void thisRollOut(platform::PointerEvent& event);
    virtual void submitAfterUpload(const Ref<OnClickEvent>& event);
    virtual bool needFireEventToViewsheet() const { return true; }
    // These hand a copy to the view of its embedded viewsheet, or of its current-selection container.
    void fireEventToViewsheet(const Event& event);
    void fireEventToContainer(const Event& event);

    // ---- Actions.

    virtual Actions getActions() { return {}; }
    // The actions that the author didn't hide; none is left out.
    virtual Actions checkActionVisible(const Actions& actions) const;
    // What the toolbar shows.
    virtual Actions getMobileActions() { return getOfferedActions(); }
    // Runs `changeMultiSelect`, and shows the mode. None where there is no touch toolbar.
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
    // These switch all handles of the box on, or off.
    virtual void resetResizable();
    virtual void disableResize();
    virtual void moveComplete(ResizeBoxMoveEvent& event);
    // Moves the selected objects by as many cells as the box has gone.
    virtual void processMoved(ResizeBoxMoveEvent& event, const std::optional<Position>& cell,
                              const Ref<EventArray>& events);
    // When it gives none, nothing is sent.
    virtual Ref<AssetEvent> createResizeEvent(const Text& name, const Dimension& size, const Position& cell);
    // The objects that the box lies on now.
    virtual std::vector<Ref<VSObject>> getCoLocatedTargets();

    virtual bool isDataAccepted(const DataColumnTransferable& payload);
    virtual bool isDataRefAccepted(const DataRef& ref);
    virtual bool isCubeMeasureAccepted() const { return false; }
    static bool isCalculateField(const Ref<Transferable>& payload, bool aggregateOnly);
    virtual bool isDropZone() { return true; }
    virtual void setDropIndicator(bool shows);

    // Whether Tab stops at it while it can be used.
    virtual bool isInTabOrder() const;

private:
    friend class ObjectMarks;
    friend class ObjectMover;
    friend class ObjectVeil;

    // What one click leaves for the next.
    struct ClickState
    {
        // Whether the last click that could select the object has done so.
        std::optional<bool> selected;
        bool isDragSelect = false;
        bool isFirstSelected = false;
        // Whether the press has selected already what the click would select.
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
    bool isContainerChildSelected() const;
    void selectionChanged(bool selected, bool wasSelected, bool withContainer);
    void refreshResizeBoxVisible(bool force = false);
    void openMenu(Event& event);
    void createAnnotationMenu(ObjectMenu& menu);
    void updateDndListener();
    void dragHeard(platform::DragEvent& event) { dnd(event); }

    // Each is made when it is first needed.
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
