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
// Its life: first `constructed`. Then, once it is on the stage, opened as a pop-up or validated,
// `createChildren` runs once, followed by `commitProperties`, `measure`, `updateDisplayList` and
// `creationComplete`. After that each pass runs when somebody has asked for it. Requests wait while the
// component is off the stage. A component that asks for a pass from inside that same pass of its own is
// ignored.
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
    // Only changes the order: nothing is removed or added.
    void setChildIndex(DisplayObject* child, int index);

    bool isEnabled() const { return enabled_; }
    virtual void setEnabled(bool enabled);
    // When off, this component is the target of every press within its whole subtree.
    bool childrenTakePointer() const { return childrenTakePointer_; }
    void setChildrenTakePointer(bool take) { childrenTakePointer_ = take; }
    // Makes it take the pointer over its whole rectangle, wherever it has drawn anything.
    void setHitWhole(bool whole) { hitWhole_ = whole; }
    bool hits(Point local) const override;

    // The size that a component wants: the explicit one, else its percentage of the parent's room, else the
    // measured one, each within the minimum and maximum. NaN is unset. The component has that size until its
    // parent gives it another.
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
    // Distances to the parent's edges and centre; NaN is unset. `BasicLayout` follows them.
    struct Constraints
    {
        double left = kNaN, top = kNaN, right = kNaN, bottom = kNaN;
        double horizontalCenter = kNaN, verticalCenter = kNaN;
    };
    Constraints constraints() const;
    void setConstraints(const Constraints& constraints);
    // The size that the component wants, apart from any percentage.
    double preferredWidth() const { return preferredSize().width; }
    double preferredHeight() const { return preferredSize().height; }
    Size preferredSize() const;
    // The size that it wants in this room, percentages included.
    Size sizeIn(Size room) const;
    // This size, but no smaller than the minimum and no larger than the maximum.
    Size withinLimits(Size size) const;
    // The baseline of the first line of text, from the top of the component; NaN when there is no text.
    virtual double baseline() const { return kNaN; }

    void requestProperties();
    void requestMeasure();
    void requestLayout();
    void requestAll();
    bool isCreated() const { return created_; }

    // Styles; see Style.h for where a value is looked for. A missing style is a value of none.
    Value style(Name key) const;
    double styleNumber(Name key, double fallback = kNaN) const;
    Text styleText(Name key) const;
    bool styleFlag(Name key) const;
    void setStyle(Name key, const Value& value);
    // The value that this component has of its own, apart from the style sheet and its parents.
    Value ownStyle(Name key) const;
    // Looks these styles up in another component, unless this one has a value of its own.
    void borrowStyles(Component& from, std::vector<Name> keys);
    Name styleName() const { return styleName_; }
    void setStyleName(Name name);

    // Keyboard. A component that can take the focus need not be a tab stop.
    bool canFocus() const { return canFocus_; }
    void setCanFocus(bool can) { canFocus_ = can; }
    bool isTabStop() const { return tabStop_; }
    void setTabStop(bool stop) { tabStop_ = stop; }
    bool childrenCanFocus() const { return childrenCanFocus_; }
    void setChildrenCanFocus(bool can) { childrenCanFocus_ = can; }
    // Read again at each press of Tab. Components with -1 come last, in the order of the tree.
    virtual int tabIndex() const;
    void setTabIndex(int index);
    virtual void setFocus();
    // The part that takes the focus on behalf of a control. Tab stops at the control once, and at nothing
    // inside it.
    virtual Component* focusPart() { return this; }
    bool hasFocus() const;
    FocusManager* focusManager() const;

    Text toolTip() const;
    void setToolTip(const Text& tip);

    // Scrolls everything around the component no further than is needed to show this part of it. `part` is in
    // the component's coordinates.
    virtual void bringIntoSight(const Rect& part);

    // Whether it handles swipes along an axis itself, so that no scroller around it takes a drag there.
    virtual bool ownsSwipe(bool horizontal) const { return false; }

protected:
    // The steps of a component's life. An override calls that of its base first, unless it replaces it.
    virtual void createChildren() {}
    virtual void commitProperties() {}
    // Sets the measured size.
    virtual void measure() {}
    // Places the children and draws, for the size that the component really has.
    virtual void updateDisplayList(double width, double height) {}
    // Called when a style has changed; a key of none means that any of them may have.
    virtual void styleChanged(Name key);
    void setMeasured(double width, double height);

    virtual void childAdded(DisplayObject&) {}
    virtual void childRemoved(DisplayObject&) {}
    // Called when something other than this component's own layout has moved the child.
    virtual void childMoved(DisplayObject&) {}
    // Called when the child wants another size.
    virtual void childResized(DisplayObject& child);
    // Whether this component's size or layout depends on the child. By default it does on components that
    // take room, but not on shapes, which are drawn wherever they are needed.
    virtual bool layoutDependsOn(const DisplayObject& child) const;
    // Called when children that this component's size or layout depends on came, went or want another size.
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
    // Takes the size that it wants, unless its parent has given it one.
    void fit();

    void attach(const Ref<DisplayObject>& child, int index = -1);
    void detach(DisplayObject& child);
    static void enterStage(DisplayObject& object);
    static void leaveStage(DisplayObject& object);
    void create();
    void runPass(unsigned char pass);
    void layOut();
    bool hasPercent() const;
    // Tells the component, everything below it and everything that borrows styles from it.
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
    // The parent that it had on the stage last: below another parent it may inherit other styles.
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
    // Bits of `Frames::Pass`: what was asked for here, what was asked for somewhere below, and what is
    // running.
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
