#pragma once

#include "fl/gui/resize/AbstractResizeBox.h"

namespace fl {

class AssetEvent;
class WSObject;

// The frame of a selected box. It asks for moves and sizes in whole cells, and for a composition where the
// box is let go edge to edge with another one.
class WSResizeBox : public GridResizeBox
{
    CLASS_NAME(WSResizeBox, GridResizeBox, "quorvane.fl.gui.ws.WSResizeBox")
public:
    static constexpr int NONE_OPERATION = 0;
    static constexpr int CONCATENATION_OPERATION = 1;
    static constexpr int JOIN_OPERATION = 2;
    static constexpr int CONDITION_OPERATION = 3;

    explicit WSResizeBox(WSObject* box);

    void startMoveResize(bool isMove = true, const platform::PointerEvent* press = nullptr) override;
    void clear() override;

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;
    bool checkMouse(const platform::PointerEvent& event) const override;
    void processMoving() override;

private:
    WSObject& box() const;
    // Where a rectangle of the sheet begins, and how many cells it covers; none where it lies outside the
    // grid.
    std::optional<Position> firstCellOf(const platform::Rect& pixels) const;
    std::optional<Dimension> cellsOf(const platform::Rect& pixels) const;

    int findMatchedOperation(const WSObject& other) const;
    void setMatch(int operation, WSObject* other);

    void moved(Event& event);
    void resized();
    void completed();
    Ref<AssetEvent> createMoveEvent(const Position& cell) const;

    const Ref<platform::Icon> icon_;
    int operation_ = NONE_OPERATION;
    Weak<WSObject> matched_;
};

}  // namespace fl
