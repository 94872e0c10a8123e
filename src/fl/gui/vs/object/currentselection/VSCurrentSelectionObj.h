#pragma once

#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSCompositeObj.h"

namespace fl {

class CurrentSelectionVSAssemblyInfo;
class SwipeScroll;
class VSSelectionTransferable;

// Stacks lists, trees and range sliders, which are either open or reduced to their titles. Above them is a
// row for each selection that is made outside the container. The children are views of the sheet in front of
// this one; the rows are its own parts.
class VSCurrentSelectionObj : public VSCompositeObj, public virtual VSCurrentSelection
{
    CLASS_NAME(VSCurrentSelectionObj, VSCompositeObj, "quorvane.fl.gui.vs.object.VSCurrentSelectionObj")

public:
    // The initial width of the column with the titles. The user can move the divider.
    static constexpr double TITLE_MAX_WIDTH = 100;
    // How close the pointer has to be to the line between two children.
    static constexpr double GAP = 4;

    VSCurrentSelectionObj();

    void clear() override;
    void layout() override;
    void moveChild(VSObject& child, const Position& position) override;
    void resetTop() override;
    double getTitleRatio() const override;
    void dropDownChanged(VSObject& child, bool shown) override;
    void setExpandChild(VSObject& child) override;
    void clearChildSelection(int index) override;
    // The absolute names of everything that "Clear All Selections" clears.
    std::vector<Text> getClearableNames() const;

    // ---- Dragging and resizing: VSCurrentSelectionObjGestures.cpp.

    bool supportsDnd() const override;
    bool supportRemoveChild() const override { return supportsDnd(); }
    void notifyObjectSelect(Object& object) override;
    void setDndObject(const Ref<Transferable>& payload) override;
    void paintDndIndicator(VSObject& child) override;
    bool isDragAccepted(const Ref<Transferable>& payload) override;
    void dnd(platform::DragEvent& event, bool replace = false) override;
    void drop(const Ref<Transferable>& payload, bool replace = false) override;
    bool isInsert() const override { return mark_.insert.has_value(); }
    bool isResize() const override { return grip_.kind != Grip::Kind::none; }
    void clearResizeMark() override;
    bool needClearCursor() const override;

protected:
    void createChildren() override;
    bool isInTabOrder() const override { return false; }
    void processInfoChanged() override;
    void thisRollOver(platform::PointerEvent& event) override;
    void thisRollOut(platform::PointerEvent& event) override;
    Actions getActions() override;
    Actions getMobileActions() override;
    void paintIndicator() override;
    void setDropIndicator(bool shows) override;
    Ref<AssetEvent> createResizeEvent(const Text& name, const Dimension& size, const Position& cell) override;

private:
    // Where a drop would go: in front of a child or a row, or in place of a child.
    struct DropMark
    {
        std::optional<int> insert;
        std::optional<int> replace;

        friend bool operator==(const DropMark&, const DropMark&) = default;
    };
    // What a press would drag.
    struct Grip
    {
        enum class Kind { none, divider, childEdge };

        Kind kind = Kind::none;
        // The distance from the divider to the pointer, or the y of the pointer at an edge.
        double start = 0;
        Weak<VSObject> child = {};
    };

    CurrentSelectionVSAssemblyInfo& getCSInfo() const;
    // The number of visible rows for selections outside.
    int outRowCount() const;
    Ref<VSObject> outSelection(int index) const;
    void layout0();
    void resetScrollBar(double contentHeight);
    void showScrollBar(bool shows);
    void wheel(platform::PointerEvent& event);
    void placeChild(VSObject& child);
    void resetOutSelection();
    Actions getClearAction(int index);
    void rowPressed(int index, Event& event);

    platform::Point pointer() const;
    // The line between children that is under the pointer, counted from the top of the first child.
    std::optional<int> boundaryUnderPointer(double tolerance) const;
    void calcIndex(bool insertsAlways);
    int getChildInsertPos() const;
    double insertLineY(int index) const;
    void endDrag();
    void dropObject(const VSSelectionTransferable& payload);
    void dropColumn(const Ref<Transferable>& payload);
    void trackPointer(bool tracks);
    void mouseMove(platform::PointerEvent& event);
    Grip gripUnderPointer() const;
    bool isInTitleResize() const;
    void startResize();
    void mouseUp(platform::PointerEvent& event);
    void moveDivider(double x);
    void resizeChild(VSObject& child, double by);
    void paintResizeLine();

    Ref<platform::Component> outContainer_;
    std::vector<Ref<VSTitleCell>> outsels_;
    // The name of the outer selection for which the toolbar shows.
    Text chosenRow_;
    // The children that were named by the last info.
    std::vector<Weak<VSObject>> components_;
    Weak<VSObject> expandChild_;

    Ref<platform::ScrollBar> vscroll_;
    // Hears the presses of the children, too, since they pass these on.
    Ref<SwipeScroll> swipe_;
    // Shown in place of the scroll bar while that is hidden.
    Ref<platform::Component> vscrollTrigger_;
    // The places for a drop, in the coordinates of this view: the top of each child, the bottom of the last
    // one, and the bottom of the view.
    std::vector<double> boundaries_;

    DropMark mark_;
    bool supportInsert_ = true;
    Grip grip_;
    bool resizing_ = false;
};

}  // namespace fl
