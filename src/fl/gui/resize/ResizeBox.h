#pragma once

#include "fl/util/Geometry.h"
#include "fl/widget/base/UIComponent2.h"

#include <memory>
#include <optional>
#include <vector>

namespace fl {

class DragFeedback;
class GridContext;
class GridObject;
class ResizeHandler;

// A drag of a resize box has ended.
class ResizeBoxMoveEvent : public Event
{
    CLASS_NAME(ResizeBoxMoveEvent, Event, "quorvane.fl.widget.ResizeBoxMoveEvent")

public:
    explicit ResizeBoxMoveEvent(Name type = {}, bool resized = false, bool moved = true,
                                const platform::PointerEvent* release = nullptr)
        : Event(type),
          resized_(resized),
          moved_(moved),
          ctrl_(release && release->ctrl),
          alt_(release && release->alt)
    {}

    // Whether a handle was dragged.
    bool resized() const { return resized_; }
    bool moved() const { return moved_; }
    bool ctrlKey() const { return ctrl_; }
    bool altKey() const { return alt_; }

private:
    bool resized_;
    bool moved_;
    bool ctrl_;
    bool alt_;
};

// The frame around a selected object, with eight handles to resize it and one to move it. It changes nothing
// itself: it shows where the object would be, and says so when the pointer is lifted.
//
// It stands beside its component in the same parent, and comes and goes with it. Without a component it is a
// set of handles on a rectangle, and its owner adds it.
class ResizeBox : public UIComponent2
{
    CLASS_NAME(ResizeBox, UIComponent2, "quorvane.fl.widget.ResizeBox")

public:
    // These are sent as `ResizeBoxMoveEvent`.
    inline static const Name OBJECT_RESIZE = u"object_resize";
    inline static const Name OBJECT_MOVE = u"object_move";
    inline static const Name MOVE_COMPLETE = u"move_complete";
    // These are plain events.
    inline static const Name BOX_MOVING = u"box_moving";
    inline static const Name START_MOVE_RESIZE = u"start_move_resize";

    static constexpr double RESIZE_HANDLE_WIDTH = 6;
    static constexpr double MOVE_HANDLE_WIDTH = 11;

    // Directions; corners are the sums of their edges, and the moves have edge bits too.
    static constexpr int NONE = 0;
    static constexpr int NORTH = 1, EAST = 2, SOUTH = 4, WEST = 8;
    static constexpr int NORTH_EAST = 3, SOUTH_EAST = 6, SOUTH_WEST = 12, NORTH_WEST = 9;
    static constexpr int MOVE = -1, DRAGCOPY = -2;
    static constexpr int DIRECTIONS[] = {NORTH, NORTH_EAST, EAST, SOUTH_EAST,
                                         SOUTH, SOUTH_WEST, WEST, NORTH_WEST};

    explicit ResizeBox(platform::Component* component = nullptr);
    ~ResizeBox() override;

    platform::Component* component() const { return component_.get(); }
    void setComponent(platform::Component* component);
    void removeSelf();
    virtual void clear();

    std::uint32_t color() const { return color_; }
    void setColor(std::uint32_t colour);
    void setMoveable(bool moveable);
    bool isResizable(int direction) const;
    void setResizable(int direction, bool resizable);
    // Whether Shift makes what is resized a square.
    bool supportsShift() const { return supportsShift_; }
    void setSupportsShift(bool supports) { supportsShift_ = supports; }
    // Only its handles show, as places for the end of a line.
    void setAnchorMode(bool on);
    // How far beside a handle a finger still takes it.
    double reach() const { return reach_; }
    void setReach(double reach) { reach_ = reach; }
    // A box that is shown comes to the front.
    void setVisible(bool visible) override;

    // Takes its place around the component, or on a rectangle.
    void refresh(const std::optional<platform::Rect>& box = {}, bool clear = true);
    // Forgets the drag, and wipes what that has drawn.
    void clearAll();

    // A call without a press lets the box follow the move of another one.
    virtual void startMoveResize(bool isMove = true, const platform::PointerEvent* press = nullptr);
    // Whether this box leads a move.
    bool moving() const { return moving_; }
    bool resizing() const { return resizing_; }
    bool mouseClickOnHandler() const { return part_ != Part::none; }
    virtual bool isObjectMoved() const;
    // The direction whose cursor shows, unless that is `MOVE`.
    int getResizeType() const { return direction_ == MOVE ? NONE : direction_; }
    // Where the object would be now, and where the last drag has put it; in the parent's coordinates.
    virtual platform::Rect getRegion(bool snap) const;
    platform::Rect getRectangle() const { return region_.value_or(bounds()); }
    // Called with every step of a drag.
    void addResizeListener(Callback<> listener) { resizeListeners_.push_back(std::move(listener)); }
    // Called when the move handle was clicked.
    virtual void selectComponent(const platform::PointerEvent&) {}

    // The corner by which the object is moved.
    virtual bool isAtLeft() const;
    virtual bool isAtTop() const;

    // Sets the line style for a guide at this place; true when that is one of the boundaries.
    static bool checkBoundary(platform::Surface& surface, double place, const std::vector<double>& boundaries,
                              std::uint32_t colour = 0xB0B0B0);
    // The lines that a component can be aligned with, on the axis "x" or "y".
    static std::vector<double> getResizeBoundaries(platform::Component* component, const Text& axis);

    // A press that has just selected the component may drag it at once.
    void pressed(platform::PointerEvent& event);

protected:
    void constructed() override;
    void createChildren() override;
    void paint() override;

    // With `initial` the move handle chooses its side anew.
    virtual void refresh0(const std::optional<platform::Rect>& box, bool initial);
    // How far the frame lies outside the object.
    virtual double getPixelOff() const { return RESIZE_HANDLE_WIDTH / 2; }
    // The smallest size of the frame.
    virtual Dimension getMinSize() const { return {}; }
    // The parts of the object by which it can be dragged, besides the move handle.
    virtual std::vector<platform::Component*> getMoveObject() const { return {}; }
    virtual GridContext* getComponentContext() const;
    // All objects beside its own, and those of them that a move carries. Both may hold its own.
    virtual std::vector<Ref<GridObject>> getNeighbours() const;
    virtual std::vector<Ref<GridObject>> getMovedAlong() const;
    virtual bool hasGuides() const;

    virtual bool checkMouse(const platform::PointerEvent& event) const;
    virtual void thisMouseMove(platform::PointerEvent& event);
    virtual void thisMouseUp(platform::PointerEvent& event);
    virtual void thisMouseOut(platform::PointerEvent& event);

    virtual void processMoving();
    // With Shift it moves along one axis only.
    virtual Position getMovedPosition(double x, double y) const;
    // The way from the pointer to the corner by which the object is moved.
    const Position& getMouseOffset() const { return gap_; }
    void setMouseOffset(const Position& gap) { gap_ = gap; }
    // The frame as the held handle has pulled it.
    virtual platform::Rect getRegion0(const ResizeHandler& handle) const;
    virtual bool isSnapToGrid() const { return altPressed_; }
    virtual platform::Rect snapToGrid(const platform::Rect& region) const;
    virtual bool isMoved(const platform::Rect& region) const;
    virtual bool isResized(const platform::Rect& region) const;

    // The outline, the guides and the tip of a drag.
    virtual void drawResizeArea(const std::optional<platform::Rect>& reference = {});
    void clearResizeArea();
    virtual bool isDrawBoundary(int edge) const;
    // The part of the component, in its own coordinates, whose picture follows a move.
    virtual platform::Rect getBitmapBounds() const;
    virtual void setCursor(int direction);
    virtual void removeCursor();
    // The name of a style of ".Cursors".
    virtual Name cursorFor(int direction) const;
    void repaintHandles();

    // Sets other handles in place of the eight.
    void setHandlers(std::vector<Ref<ResizeHandler>> handlers);
    // None during a move.
    ResizeHandler* heldHandler() const;
    void setDirection(int direction) { direction_ = direction; }
    bool shiftPressed() const { return shiftPressed_; }
    void setShiftPressed(bool pressed) { shiftPressed_ = pressed; }
    void setDrawBorder(bool draws) { drawBorder_ = draws; }
    // Where the pointer is, in the coordinates of the parent.
    Position pointerPlace() const;

private:
    enum class Part { none, handler, moveHandle, moveObject };

    void attach();
    void handleClicked(platform::PointerEvent& event);
    void followMove(platform::PointerEvent& event);
    void keyHeard(platform::KeyEvent& event);
    void watchStage(bool watches);
    void endDrag();
    void placeMoveHandle(bool initial);
    void drawGuides(const platform::Rect& reference);
    void showTip(const platform::Rect& shown);

    Weak<platform::Component> component_;
    std::vector<Ref<ResizeHandler>> handlers_;
    Ref<platform::Component> moveHandle_;
    std::unique_ptr<DragFeedback> feedback_;
    std::vector<Callback<>> resizeListeners_;
    std::uint32_t color_ = 0x555555;
    double reach_ = 0;
    bool drawBorder_ = true;
    bool supportsShift_ = false;
    bool isAnchor_ = false;

    int direction_ = NONE;
    int cursorID_ = 0;

    // The drag under way.
    Part part_ = Part::none;
    Weak<ResizeHandler> held_;
    bool moving_ = false;
    bool resizing_ = false;
    bool shiftPressed_ = false;
    bool altPressed_ = false;
    Position gap_;
    // Where the pointer and the frame were at its start.
    Position pressPlace_;
    platform::Point pressOnStage_;
    std::optional<Position> startPlace_;
    std::optional<platform::Rect> region_;
    std::vector<double> xBoundaries_;
    std::vector<double> yBoundaries_;
};

}  // namespace fl
