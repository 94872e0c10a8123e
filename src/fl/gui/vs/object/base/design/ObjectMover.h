#pragma once

#include "fl/util/Geometry.h"
#include "fl/util/Installed.h"
#include "platform/display/Geometry.h"

#include <optional>
#include <vector>

namespace fl {

class AbstractResizeBox;
class EVPane;
class EventArray;
class ResizeBoxMoveEvent;
class VSObject;
class VSObjectObj;

// Asks the author how to place an object that was dropped on another one. The designer implements this.
class LayoutOptions : public Installed<LayoutOptions>
{
public:
    // The answer is "right", "down", "move", "group" or "colocate", or empty when nothing was chosen. False
    // when the author isn't asked.
    virtual bool ask(EVPane& pane, VSObject& moved, VSObject& target, bool tabSupported,
                     const Callback<Text>& answered)
    {
        return false;
    }

protected:
    ~LayoutOptions() = default;
};

// Whether two boxes overlap, and don't just touch.
bool colocated(const platform::Rect& a, const platform::Rect& b);
// The box of an object in pixels. For an embedded viewsheet, it is the box around its objects.
platform::Rect coveredBounds(const VSObject& view);

// Turns drags of a view's resize box into events.
class ObjectMover : public Object
{
    CLASS_NAME(ObjectMover, Object, "quorvane.fl.gui.vs.object.ObjectMover")

public:
    using Views = std::vector<Ref<VSObject>>;

    // The view owns it.
    explicit ObjectMover(VSObjectObj& view) : view_(view) {}

    static ObjectMover& of(VSObjectObj& view);

    void listenTo(AbstractResizeBox& box);

    // The cell at the corner of the resize box; none outside the grid.
    std::optional<Position> boxCell() const;
    // Resizes in steps of whole cells. This is delayed a little, since a drag at the top or left edge is
    // reported twice.
    void resize();
    void moveSelected(ResizeBoxMoveEvent& event, const std::optional<Position>& place,
                      const Ref<EventArray>& events);

    // The first object that would be covered if the view were in this cell.
    Ref<VSObject> findTarget(const Position& cell) const;
    bool askForLayout(VSObject& moved, const Views& targets, ResizeBoxMoveEvent& event,
                      const Ref<EventArray>& events);
    // The objects that the resize box can cover.
    Views viewsUnderBox() const;
    void markOverlap(const Views& targets);
    void endMove();

private:
    struct Drop;
    struct Place
    {
        Weak<VSObject> view;
        platform::Rect pixels;
        platform::Rect cells;
    };

    EVPane& pane() const;
    platform::Rect box() const;
    void boxMoved(ResizeBoxMoveEvent& event);
    void boxResized(ResizeBoxMoveEvent& event);
    void boxMoving();
    std::vector<Place> findPlaces() const;
    void refreshSelectedBoxes() const;
    void applyOption(const Text& option, const Drop& drop);
    Position offsetBeside(const Text& side, const Drop& drop) const;

    VSObjectObj& view_;
    // The places of all objects. They are kept during a move, so that not every step has to ask all of them.
    std::optional<std::vector<Place>> places_;
    std::vector<Weak<VSObject>> marked_;
};

}  // namespace fl
