#pragma once

#include "fl/widget/base/OwnControl.h"
#include "fl/widget/tip/ToolTip2.h"
#include "platform/control/list/Tree.h"
#include "platform/control/list/TreeRow.h"

namespace fl {

using platform::TreeRow;

// The tree of the designer and the composer. A second press on the selected row within half a second opens or
// closes it, and a tap on a row that the lower edge cuts scrolls on.
//
// What the platform's tree has already is used directly: `setRowHook` is `rendererFunc`, `redraw` is itself,
// an `InPlaceEditor` edits the labels.
class Tree2 : public OwnControl<platform::Tree>, public KeepsTipsOut
{
    CLASS_NAME(Tree2, platform::Tree, "quorvane.fl.widget.Tree2")
public:
    explicit Tree2(bool mouseConsumed = false, bool keysConsumed = false);

    // Gestures that follow each other within a tenth of a second count once. Code has no cause, and always
    // gets its way.
    void expandItem(const Xml& item, bool open, bool dispatchEvents = false, const Event* cause = nullptr);
    void setOpen(const Xml& item, bool open) override { expandItem(item, open); }
    void userOpens(const Xml& item, bool open, const Event* gesture = nullptr) override
    {
        expandItem(item, open, true, gesture);
    }

    // The row under the pointer.
    TreeRow* currentRenderer() const;
    // Of the top row.
    int topIndex() const;
    bool isHorizontalScrollBarVisible() const { return isCreated() && scroller().showsHorizontalBar(); }
    bool isVerticalScrollBarVisible() const { return isCreated() && scroller().showsVerticalBar(); }
    // When a letter last found an item, in milliseconds since 1970; -1 when the last one found none.
    double moment() const { return moment_; }
    // For those that have something to forget.
    virtual void reset() {}

protected:
    bool findKey(char16_t letter) override;

private:
    void pressed(platform::PointerEvent& event);
    void tapped(platform::PointerEvent& event);

    // Of the last gesture that opened or closed something; NaN when code did so after it.
    double gestureTime_ = kNaN;
    double pressTime_ = kNaN;
    double moment_ = -1;
};

// A row whose tip begins two thirds along it.
class TreeItemRenderer2 : public TreeRow
{
    CLASS_NAME(TreeItemRenderer2, TreeRow, "quorvane.fl.widget.TreeItemRenderer2")
protected:
    void defaultAction(Event& event) override;
};

}  // namespace fl
