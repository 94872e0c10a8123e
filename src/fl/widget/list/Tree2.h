#pragma once

#include "fl/widget/base/OwnControl.h"
#include "fl/widget/tip/ToolTip2.h"
#include "platform/control/list/Tree.h"
#include "platform/control/list/TreeRow.h"

namespace fl {

using platform::TreeRow;

// The tree of the designer and the composer. A second press on the selected row within half a second opens or
// closes it. A tap on a selected row that is cut off at the lower edge scrolls down by a row.
//
// What the platform's tree offers is used directly: `setRowHook` changes what the rows show, `redraw` shows
// them anew, and an `InPlaceEditor` edits the labels.
class Tree2 : public OwnControl<platform::Tree>, public KeepsTipsOut
{
    CLASS_NAME(Tree2, platform::Tree, "quorvane.fl.widget.Tree2")
public:
    explicit Tree2(bool mouseConsumed = false, bool keysConsumed = false);

    // Opens or closes an item. `cause` is the user's event: of several within a tenth of a second only the
    // first one counts. Without a cause, the call always counts.
    void expandItem(const Xml& item, bool open, bool dispatchEvents = false, const Event* cause = nullptr);
    void setOpen(const Xml& item, bool open) override { expandItem(item, open); }
    void userOpens(const Xml& item, bool open, const Event* gesture = nullptr) override
    {
        expandItem(item, open, true, gesture);
    }

    // The row under the pointer, or null.
    TreeRow* currentRenderer() const;
    // The index of the top row in sight.
    int topIndex() const;
    bool isHorizontalScrollBarVisible() const { return isCreated() && scroller().showsHorizontalBar(); }
    bool isVerticalScrollBarVisible() const { return isCreated() && scroller().showsVerticalBar(); }
    // When a typed letter last found an item, in milliseconds since 1970; -1 when the last letter found none.
    double moment() const { return moment_; }
    // Overridden by trees that have something to forget.
    virtual void reset() {}

protected:
    bool findKey(char16_t letter) override;

private:
    void pressed(platform::PointerEvent& event);
    void tapped(platform::PointerEvent& event);

    // The time of the last gesture that opened or closed something; NaN when code has done so since.
    double gestureTime_ = kNaN;
    double pressTime_ = kNaN;
    double moment_ = -1;
};

// A row whose tip begins at two thirds of its width.
class TreeItemRenderer2 : public TreeRow
{
    CLASS_NAME(TreeItemRenderer2, TreeRow, "quorvane.fl.widget.TreeItemRenderer2")
protected:
    void defaultAction(Event& event) override;
};

}  // namespace fl
