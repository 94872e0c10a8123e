#pragma once

#include "fl/gui/vs/object/base/VSFloatableObj.h"

namespace fl {

// A shape that is drawn by the client, with the colours of its format and its own line style.
class VSShapeObj : public VSFloatableObj, public virtual VSShape, public virtual VSLockable
{
    CLASS_NAME(VSShapeObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSShapeObj")

public:
    VSShapeObj();

    bool islocked() const override;
    void setLocked(bool locked) override;

    std::vector<platform::Component*> getMoveObject() override { return {this}; }
    void refreshResizeBox() override;
    void processResize(ResizeBoxMoveEvent& event, bool checkOthers, const Ref<EventArray>& events) override;
    void processMoveResize(bool leftTab, const std::optional<Position>& cell, ResizeBoxMoveEvent& event,
                           const Ref<EventArray>& events) override;

protected:
    void paintObject() override;
    void drawBackground(double = kNaN) override {}
    void drawBorders() override {}
    // The box is in the view's coordinates.
    virtual void paintShape(const platform::Rect&) {}
    // Begins the fill of the shape. Without a colour it is invisible, but still reacts to touches.
    void beginFill();
    double getLineStyle() const;
    double getForeground() const;

    Ref<AbstractResizeBox> createResizeBox() override;
    // Called for each step of a handle. The shape is redrawn before anything is sent.
    virtual void shapeResized();
    void createMenu(ObjectMenu& menu) override;
};

class VSRectangleObj : public VSShapeObj, public virtual VSRectangle
{
    CLASS_NAME(VSRectangleObj, VSShapeObj, "quorvane.fl.gui.vs.object.VSRectangleObj")
protected:
    void paintShape(const platform::Rect& box) override;
    double getRoundCorner() const;
};

class VSOvalObj : public VSShapeObj, public virtual VSOval
{
    CLASS_NAME(VSOvalObj, VSShapeObj, "quorvane.fl.gui.vs.object.VSOvalObj")
protected:
    void paintShape(const platform::Rect& box) override;
};

}  // namespace fl
