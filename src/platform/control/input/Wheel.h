#pragma once

#include "platform/control/DragContest.h"
#include "platform/display/SkinnedComponent.h"

namespace platform {

class Label;

// One choice among many, on a wheel that a finger turns: five rows show, the middle one is selected. Rows
// exist for what shows, however many items there are.
//
// The wheel may settle on a disabled item; its owner moves it on. An item with `_emphasized_` stands out.
// `change` tells of the user's turns only; `valueCommit` follows whenever it has settled, after a turn or a
// glide.
class Wheel : public SkinnedComponent, public Draggable
{
    CLASS_NAME(Wheel, SkinnedComponent, "quorvane.Wheel")
public:
    static constexpr int kRows = 5;

    Wheel();

    const Ref<AnyList>& items() const { return items_; }
    // Keeps the index where it still is one, else selects the first item.
    void setItems(const Ref<AnyList>& items);
    // The list has other members.
    void itemsChanged();
    // One item says something else; the rows of the others are left alone.
    void itemChanged(int index);
    // The widest, which gives the width. Without it the first items are measured.
    void setTypicalItem(const Value& item);
    // Off, the wheel ends at its first and last item; one with few items always does.
    void setWraps(bool wraps);

    // -1 without items. Set, it jumps there; an index that is none changes nothing.
    int selectedIndex() const { return selected_; }
    void setSelectedIndex(int index);
    Value selectedItem() const;
    // Glides there, the shorter way round.
    void animateTo(int index);
    // Takes back a turn or glide that has not settled.
    void stop();
    // Settles at once, where it would have.
    void finish();

    bool isDragged() const { return isDragged_; }
    // Let go by the user, and not settled yet.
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
    // The item that stands at a place; -1 past an end.
    int indexAt(int number) const;
    double held(double place) const;
    double rowHeight() const;

    void show();
    void fill(Row& row);
    void setPlace(double place);
    // By the user, to the nearest row.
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
    // What stands in the middle, in rows. A round wheel counts on, past its last item.
    double place_ = 0;
    bool wraps_ = true;

    Glide glide_;
    bool isDragged_ = false;
    bool isTurning_ = false;
    double fingerStart_ = 0;
    double dragStart_ = 0;
};

// Wheels side by side, on a common ground with a band behind what is selected.
class WheelGroup : public SkinnedComponent
{
    CLASS_NAME(WheelGroup, SkinnedComponent, "quorvane.WheelGroup")
public:
    WheelGroup();

    // All wheels settle at once: what they show counts.
    virtual void finish();

protected:
    Ref<Skin> makeSkin() const override;
};

}  // namespace platform
