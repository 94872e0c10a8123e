#pragma once

#include "fl/gui/resize/PixelResizeBox.h"
#include "fl/gui/resize/ResizeHandler.h"

namespace fl {

class AnnotationVSAssemblyInfo;
class VSObjectObj;

// The handle at one end of a line.
class ResizePoint : public ResizeHandler
{
    CLASS_NAME(ResizePoint, ResizeHandler, "quorvane.fl.gui.vs.object.ResizePoint")

public:
    static constexpr int START = 1;
    static constexpr int END = 2;

    using ResizeHandler::ResizeHandler;

    // The middle of the handle, in the coordinates of the line.
    Position centre() const;
    // Whether it lies on an anchor, and shows a ring.
    bool isAnchored() const { return isAnchored_; }
    void setAnchored(bool is);
    // A handle that can't be moved is neither seen nor touched.
    void setMoveable(bool is);

    void resetPosition(double width, double height) override;
    void repaint() override;

private:
    bool isAnchored_ = false;
    bool isMoveable_ = true;
};

// The box of a line: no frame, and a handle at each end. An end that is dropped on a corner or on the middle
// of an edge of another object holds on to it.
class LineResizeBox : public PixelResizeBox
{
    CLASS_NAME(LineResizeBox, PixelResizeBox, "quorvane.fl.gui.vs.object.LineResizeBox")

public:
    explicit LineResizeBox(VSObjectObj* line);

    ResizePoint& getStartHandler() const { return *start_; }
    ResizePoint& getEndHandler() const { return *end_; }
    // Whether the line shows its cursor for a move.
    void setMoveLineCursor(bool shows) { isMoveLineCursor_ = shows; }

    void startMoveResize(bool isMove = true, const platform::PointerEvent* press = nullptr) override;
    // The rectangle around the two ends.
    platform::Rect getRegion(bool snap) const override;

protected:
    struct Anchor
    {
        Position place;
        // A direction of the box.
        int side;
        Weak<VSObjectObj> view;
    };

    VSObjectObj* line() const;
    virtual std::vector<Anchor> createAnchors();

    double getPixelOff() const override { return 0; }
    bool checkMouse(const platform::PointerEvent& event) const override;
    void thisMouseMove(platform::PointerEvent& event) override;
    void thisMouseUp(platform::PointerEvent& event) override;
    bool isMoved(const platform::Rect&) const override { return false; }
    bool isResized(const platform::Rect&) const override { return isEndDragged_; }
    void drawResizeArea(const std::optional<platform::Rect>& reference = {}) override;
    bool isDrawBoundary(int edge) const override;
    platform::Rect getBitmapBounds() const override;
    void setCursor(int direction) override;
    Name cursorFor(int direction) const override
    {
        return direction == MOVE ? Name(u"LMouse") : Name(u"MMouse");
    }

private:
    // None during a move.
    ResizePoint* heldEnd() const;
    const ResizePoint& otherEnd() const;
    void dragEnd(ResizePoint& end);
    void findAnchor(const Position& probe);
    void recordAnchor(const ResizePoint& end);
    void releaseAnchors();

    Ref<ResizePoint> start_;
    Ref<ResizePoint> end_;
    std::vector<Anchor> anchors_;
    std::optional<Anchor> anchor_;
    // The object whose anchors show.
    Weak<VSObjectObj> nearest_;
    bool isEndDragged_ = false;
    bool isMoveLineCursor_ = false;
};

// The box of an annotation's line. The line starts at the note for good; its end stays on the data, or inside
// the object, that the note is about.
class AnnoLineResizeBox : public LineResizeBox
{
    CLASS_NAME(AnnoLineResizeBox, LineResizeBox, "quorvane.fl.gui.vs.object.AnnoLineResizeBox")

public:
    explicit AnnoLineResizeBox(VSObjectObj* line);

protected:
    std::vector<Anchor> createAnchors() override { return {}; }
    void thisMouseMove(platform::PointerEvent& event) override;

private:
    Ref<AnnotationVSAssemblyInfo> annotation() const;
};

}  // namespace fl
