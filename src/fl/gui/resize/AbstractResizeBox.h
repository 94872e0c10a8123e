#pragma once

#include "fl/gui/resize/ResizeBox.h"

namespace fl {

class AbstractGridObject;
class GridObject;

// Whether the user holds an object, or drags or resizes it, alone or with others that are selected.
bool isHeld(const AbstractGridObject& object);

// The resize box of an object on a sheet: a drag selects it, and moves all that are selected.
class AbstractResizeBox : public ResizeBox
{
    CLASS_NAME(AbstractResizeBox, ResizeBox, "quorvane.fl.gui.AbstractResizeBox")

public:
    using ResizeBox::ResizeBox;

    GridContext* getContext() const;
    void setContext(GridContext* context);

    // What a move carries. Objects that move with their container are left out.
    std::vector<Ref<GridObject>> getSelectedObjects() const;
    // The names of those objects, joined by "/".
    Text getSelectedNames() const;

    void startMoveResize(bool isMove = true, const platform::PointerEvent* press = nullptr) override;
    void selectComponent(const platform::PointerEvent& click) override;
    void clear() override;

protected:
    GridObject* object() const;
    std::vector<platform::Component*> getMoveObject() const override;
    Dimension getMinSize() const override;

private:
    Weak<Object> context_;
};

// Jumps from cell to cell, and is never smaller than one.
class GridResizeBox : public AbstractResizeBox
{
    CLASS_NAME(GridResizeBox, AbstractResizeBox, "quorvane.fl.gui.GridResizeBox")

public:
    using AbstractResizeBox::AbstractResizeBox;

    void startMoveResize(bool isMove = true, const platform::PointerEvent* press = nullptr) override;

protected:
    void processMoving() override;
    Dimension getMinSize() const override;
    bool isSnapToGrid() const override;

private:
    void jumpToPointer(GridContext& context, const GridObject& object);

    Position cell_;
};

}  // namespace fl
