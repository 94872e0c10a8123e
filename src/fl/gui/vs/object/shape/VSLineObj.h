#pragma once

#include "fl/gui/vs/object/shape/VSShapeObj.h"

namespace fl {

class LineResizeBox;

// A straight line between two points, optionally with arrow heads. The area around it also reacts to touches.
class VSLineObj : public VSShapeObj, public virtual VSLine
{
    CLASS_NAME(VSLineObj, VSShapeObj, "quorvane.fl.gui.vs.object.VSLineObj")

public:
    int cursorID() const override { return cursorID_; }
    Text getStatus() const override { return VSObjectObj::getStatus(); }

protected:
    void paintShape(const platform::Rect& box) override;
    void thisMouseDown(platform::PointerEvent& event) override;
    void thisRollOver(platform::PointerEvent& event) override;
    void thisRollOut(platform::PointerEvent& event) override;
    Position getScriptIconPosition() const override { return {-13, 0}; }

    Ref<AbstractResizeBox> createResizeBox() override;
    virtual Ref<LineResizeBox> createLineResizeBox();
    // The resize box of a line has handles at its ends instead of the sides.
    void resetResizable() override {}
    void disableResize() override {}
    void shapeResized() override;
    void moveComplete(ResizeBoxMoveEvent& event) override;
    void processResize0(ResizeBoxMoveEvent& event, const Ref<EventArray>& events) override;
    void processMoved(ResizeBoxMoveEvent& event, const std::optional<Position>& cell,
                      const Ref<EventArray>& events) override;
    Ref<AssetEvent> createResizeEvent(const Text& name, const Dimension& size, const Position& cell) override;

private:
    void savePoints();
    void showMoveCursor();

    int cursorID_ = 0;
    // The ends before the present drag.
    std::optional<Position> savedStart_;
    std::optional<Position> savedEnd_;
};

}  // namespace fl
