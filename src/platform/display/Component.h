#pragma once

#include "platform/base/Callback.h"
#include "platform/display/DisplayObject.h"
#include "platform/display/InputEvents.h"

#include <vector>

namespace platform {

class FocusManager;
struct StyleNode;

// A display object with events, children, styles and three deferred passes.
//
// Its life: `constructed`; on the stage, opened as a pop-up or validated: `createChildren` once, then
// `commitProperties`, `measure`, `updateDisplayList`, and `creationComplete`. Later each pass runs when it
// was asked for. Requests wait while the component is off the stage. A request for a pass that a component
// makes inside that same pass of its own is dropped.
class Component : public DisplayObject
{
    CLASS_NAME(Component, DisplayObject, "quorvane.Component")
public:
    Component();
    ~Component() override;

    // Children, in paint order: the last lies in front.
    int childCount() const { return int(children_.size()); }
    DisplayObject* childAt(int index) const;
    int childIndex(const DisplayObject* child) const;  // -1 when it is none
    const std::vector<Ref<DisplayObject>>& children() const { return children_; }
    enum class Place { given, kept };  // kept: at the same place on the stage as before
    void addChild(const Ref<DisplayObject>& child, int index = -1, Place place = Place::given);
    void removeChild(DisplayObject* child);
    void removeAllChildren();
    // A change of order is no removal.
    void setChildIndex(DisplayObject* child, int index);

    bool isEnabled() const { return enabled_; }
    virtual void setEnabled(bool enabled);
    // Off: this component is the target for its whole subtree.
    bool childrenTakePointer() const { return childrenTakePointer_; }
    void setChildrenTakePointer(bool take) { childrenTakePointer_ = take; }
    // Answers over its whole rectangle without drawing.
    void setHitWhole(bool whole) { hitWhole_ = whole; }
    bool hits(Point local) const override;

    // Wished sizes: explicit, else percent of the parent's rest, else measured; minimum and maximum hold on
    // top. NaN is unset. A component has the size that it wishes until its parent gives it another.
    void setWidth(double width) override;
    void setHeight(double height) override;
    double explicitWidth() const { return explicitWidth_; }
    double explicitHeight() const { return explicitHeight_; }
    void setExplicitSize(double width, double height);
    void setActualSize(double width, double height) override;
    double measuredWidth() const { return measuredWidth_; }
    double measuredHeight() const { return measuredHeight_; }
    double percentWidth() const;
    double percentHeight() const;
    void setPercentWidth(double percent);
    void setPercentHeight(double percent);
    double minWidth() const;
    double minHeight() const;
    double maxWidth() const;
    double maxHeight() const;
    void setMinWidth(double width);
    void setMinHeight(double height);
    void setMaxWidth(double width);
    void setMaxHeight(double height);
    // Distances to the parent's edges and centre; NaN is unset. For layouts without an order of their own.
    struct Constraints
    {
        double left = kNaN, top = kNaN, right = kNaN, bottom = kNaN;
        double horizontalCenter = kNaN, verticalCenter = kNaN;
    };
    Constraints constraints() const;
    void setConstraints(const Constraints& constraints);
    // The size that the component would like to have, all rules applied but percent.
    double preferredWidth() const { return preferredSize().width; }
    double preferredHeight() const { return preferredSize().height; }
    Size preferredSize() const;
    // The size within this room, percents of it included.
    Size sizeIn(Size room) const;
    // The size that it can have, of a size that it could get: not under the minimum nor over the maximum.
    Size held(Size size) const;
    // Where the first line of text stands, from the top; NaN where there is none.
    virtual double baseline() const { return kNaN; }

    void requestProperties();
    void requestMeasure();
    void requestLayout();
    void requestAll();
    bool isCreated() const { return created_; }

    // Styles; see Style.h for the order of look-up. A missing style is none.
    Value style(Name key) const;
    double styleNumber(Name key, double fallback = kNaN) const;
    Text styleText(Name key) const;
    bool styleFlag(Name key) const;
    void setStyle(Name key, const Value& value);
    // What it has without the sheet and its parents.
    Value ownStyle(Name key) const;
    // Takes these styles from another component, unless it has a value of its own.
    void borrowStyles(Component& from, std::vector<Name> keys);
    Name styleName() const { return styleName_; }
    void setStyleName(Name name);

    // Keyboard. A component that can take the focus may still be no tab stop.
    bool canFocus() const { return canFocus_; }
    void setCanFocus(bool can) { canFocus_ = can; }
    bool isTabStop() const { return tabStop_; }
    void setTabStop(bool stop) { tabStop_ = stop; }
    bool childrenCanFocus() const { return childrenCanFocus_; }
    void setChildrenCanFocus(bool can) { childrenCanFocus_ = can; }
    // Read afresh at each step of Tab; -1 is by order in the tree.
    virtual int tabIndex() const;
    void setTabIndex(int index);
    virtual void setFocus();
    // The part that takes the focus for a control. Tab stops at the control, and at nothing else inside it.
    virtual Component* focusPart() { return this; }
    bool hasFocus() const;
    FocusManager* focusManager() const;

    Text toolTip() const;
    void setToolTip(const Text& tip);

    // A part of it, in its own coordinates. Whatever scrolls around it moves as little as that takes.
    virtual void bringIntoSight(const Rect& part);

    // Answers swipes along an axis itself, so that no outer scroller takes a drag there.
    virtual bool ownsSwipe(bool horizontal) const { return false; }

protected:
    // The steps of a component's life. Each calls its base first, unless it replaces it.
    virtual void createChildren() {}
    virtual void commitProperties() {}
    // Sets the measured size.
    virtual void measure() {}
    // Places the children and draws, with the actual size.
    virtual void updateDisplayList(double width, double height) {}
    // A style changed; none for "all may have".
    virtual void styleChanged(Name key);
    void setMeasured(double width, double height);

    virtual void childAdded(DisplayObject&) {}
    virtual void childRemoved(DisplayObject&) {}
    // Not by this component's own layout.
    virtual void childMoved(DisplayObject&) {}
    // The child would like to have another size.
    virtual void childResized(DisplayObject& child);
    // Whether this component's own size and layout depend on the child. Shapes are drawn where they are
    // needed.
    virtual bool reckonsWith(const DisplayObject& child) const;
    // Children that it reckons with came, went or changed their wished size.
    virtual void childrenChanged() { requestMeasure(), requestLayout(); }

private:
    friend class Container;
    friend class DisplayObject;
    friend class FocusManager;
    friend class Frames;
    friend class Stage;
    friend class StyleSheet;

    struct Rules;
    Rules& rules();
    const Rules& rulesOrDefault() const;
    void setFocusManager(FocusManager* manager);
    template <class Change>
    void changeWish(Change change);
    // Takes the size that it wishes.
    void fit();

    void attach(const Ref<DisplayObject>& child, int index = -1);
    void detach(DisplayObject& child);
    static void enterStage(DisplayObject& object);
    static void leaveStage(DisplayObject& object);
    void create();
    void runPass(unsigned char pass);
    void layOut();
    bool hasPercent() const;
    // To the component, all below it and all that borrow from it.
    void tellStyleChanged(Name key);
    void tellBorrowers(Name key);

    std::vector<Ref<DisplayObject>> children_;
    double explicitWidth_ = kNaN;
    double explicitHeight_ = kNaN;
    double measuredWidth_ = 0;
    double measuredHeight_ = 0;
    std::unique_ptr<Rules> rules_;
    std::unique_ptr<StyleNode> styles_;
    Name styleName_;
    // Where it was on the stage last: at another place it may inherit other styles.
    Weak<Component> styledIn_;
    unsigned styleAge_;
    bool enabled_ : 1;
    bool childrenTakePointer_ : 1;
    bool hitWhole_ : 1;
    bool canFocus_ : 1;
    bool tabStop_ : 1;
    bool childrenCanFocus_ : 1;
    bool created_ : 1;
    bool complete_ : 1;
    bool sizeGiven_ : 1;
    // Passes asked for here and somewhere below, and those that run now.
    unsigned char asked_;
    unsigned char askedBelow_ = 0;
    unsigned char running_ = 0;
};

inline Component* componentOf(DisplayObject* object)
{
    return object && object->isComponent_ ? static_cast<Component*>(object) : nullptr;
}

template <class T>
T* findAncestor(DisplayObject* object)
{
    for (; object; object = object->parent()) {
        if (T* found = dynamic_cast<T*>(object))
            return found;
    }
    return nullptr;
}

}  // namespace platform
