#pragma once

#include "platform/control/DragContest.h"
#include "platform/display/SkinnedComponent.h"

namespace platform {

class Label;

// One choice among many, on a wheel that a finger turns. Five rows show, and the middle one is selected. Only
// the rows in sight exist, however many items there are.
//
// The wheel may settle on a disabled item; then its owner moves it on. An item with `_emphasized_` stands
// out. `change` is sent only when the user turns the wheel; `valueCommit` follows whenever it has settled,
// after a turn or a glide.
class Wheel : public SkinnedComponent, public Draggable
{
    CLASS_NAME(Wheel, SkinnedComponent, "quorvane.Wheel")
public:
    static constexpr int kRows = 5;

    Wheel();

    const Ref<AnyList>& items() const { return items_; }
    // Keeps the selected index if the new list has it, and else selects the first item.
    void setItems(const Ref<AnyList>& items);
    // Called when the list has other members.
    void itemsChanged();
    // Called when one item shows something else; the other rows are left alone.
    void itemChanged(int index);
    // The widest item, which gives the wheel its width. Without it, the first items are measured.
    void setTypicalItem(const Value& item);
    // Whether the first item follows the last one. A wheel with few items always ends at both.
    void setWraps(bool wraps);

    // -1 without items. Setting it jumps there; an index that doesn't exist changes nothing.
    int selectedIndex() const { return selected_; }
    void setSelectedIndex(int index);
    Value selectedItem() const;
    // Glides to the item, the shorter way round.
    void animateTo(int index);
    // Undoes a turn or glide that hasn't settled yet.
    void stop();
    // Settles at once on the item where it would have come to rest.
    void finish();

    bool isDragged() const { return isDragged_; }
    // Whether the user has let go of it and it hasn't settled yet.
    bool isCoasting() const { return isTurning_ && !isDragged_; }

protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    struct Row
    {
        Ref<Label> label;
        int number = 0;
        bool isStale = true;
    };
    struct Glide
    {
        double from = 0;
        double to = 0;
        double start = kNaN;
        double time = 0;
    };

    bool hasRoom(bool horizontal, double way) const override;
    bool canPull(bool horizontal) const override { return !horizontal && itemCount() > 0; }
    void startDrag(Point origin) override;
    void follow(Point finger) override;
    void rebase(Point finger) override;
    void endDrag(Point speed) override;

    int itemCount() const { return items_ ? items_->size() : 0; }
    bool isRound() const { return wraps_ && itemCount() >= kRows; }
    // The item in a row, counted as in `place_`; -1 past an end.
    int indexAt(int number) const;
    double clamped(double place) const;
    double rowHeight() const;

    void show();
    void fill(Row& row);
    void setPlace(double place);
    // Glides to the row nearest to `place`. Counts as the user's turn, so `change` is sent at the end.
    void turnTo(double place, double time);
    void glide(double to, double time);
    void endGlide();
    void frame();
    void settle();

    void pressHeard(PointerEvent& event);
    void tapped(PointerEvent& event);
    void wheelTurned(PointerEvent& event);
    void keyHeard(KeyEvent& event);

    Ref<AnyList> items_;
    Value typicalItem_;
    Ref<Component> drum_;
    std::vector<Row> rows_;
    int selected_ = -1;
    // The row in the middle; a fraction while the wheel turns. A wheel that wraps counts on past its last
    // item.
    double place_ = 0;
    bool wraps_ = true;

    Glide glide_;
    bool isDragged_ = false;
    bool isTurning_ = false;
    double fingerStart_ = 0;
    double dragStart_ = 0;
};

// Wheels side by side, on one background with a band behind the selected row.
class WheelGroup : public SkinnedComponent
{
    CLASS_NAME(WheelGroup, SkinnedComponent, "quorvane.WheelGroup")
public:
    WheelGroup();

    // Settles all wheels at once, so that what they show is what counts.
    virtual void finish();

protected:
    Ref<Skin> makeSkin() const override;
};

}  // namespace platform
