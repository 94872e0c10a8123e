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

// Asks the author how to place an object that was dropped on another. The designer fills it.
class LayoutOptions : public Installed<LayoutOptions>
{
public:
    // Answers "right", "down", "move", "group" or "colocate", or none for no choice. False when nobody is
    // asked.
    virtual bool ask(EVPane& pane, VSObject& moved, VSObject& target, bool tabSupported,
                     const Callback<Text>& answered)
    {
        return false;
    }

protected:
    ~LayoutOptions() = default;
};

// Whether two boxes overlap by more than their edges.
bool colocated(const platform::Rect& a, const platform::Rect& b);
// The bounds in pixels. Those of an embedded viewsheet are around what its objects cover.
platform::Rect coveredBounds(const VSObject& view);

// Turns the drags of a view's resize box into events for the server.
class ObjectMover : public Object
{
    CLASS_NAME(ObjectMover, Object, "quorvane.fl.gui.vs.object.ObjectMover")

public:
    using Views = std::vector<Ref<VSObject>>;

    // The view owns it.
    explicit ObjectMover(VSObjectObj& view) : view_(view) {}

    static ObjectMover& of(VSObjectObj& view);

    void listenTo(AbstractResizeBox& box);

    // Where the corner of the box lies; none off the grid.
    std::optional<Position> boxCell() const;
    // Resizes by cells, a little later: a drag at the top or at the left is reported twice.
    void resize();
    void moveSelected(ResizeBoxMoveEvent& event, const std::optional<Position>& place,
                      const Ref<EventArray>& events);

    // The first object that the view would lie on in this cell.
    Ref<VSObject> findTarget(const Position& cell) const;
    bool askForLayout(VSObject& moved, const Views& targets, ResizeBoxMoveEvent& event,
                      const Ref<EventArray>& events);
    // The objects that the box may lie on.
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
    // Where the objects stand. Kept while a move lasts, so that its steps needn't ask every object of the
    // sheet.
    std::optional<std::vector<Place>> places_;
    std::vector<Weak<VSObject>> marked_;
};

}  // namespace fl
