#pragma once

#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"

namespace fl {

class MiniToolbar;

// A view that is placed in pixels. It has an offset from its cell and a size of its own.
class VSFloatableObj : public VSObjectObj, public virtual VSFloatable
{
    CLASS_NAME(VSFloatableObj, VSObjectObj, "quorvane.fl.gui.vs.object.VSFloatableObj")

public:
    void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) override;
    Position getPixelPosition() const override;
    Dimension getPixelSize() const override;

    // ---- In a designer, and for annotations.

    Dimension getMinSize() const override { return {getMinimumWidth(), getMinimumHeight()}; }
    void setPixelPosition(const Position& position) override;
    void setPixelSize(const Dimension& size) override;
    Text getStatus() const override;

    void processResize(ResizeBoxMoveEvent& event, bool checkOthers, const Ref<EventArray>& events) override;
    // Moves the view to the place of its resize box, and adds the change to the events. The cell is only used
    // in a current-selection container.
    virtual void processMoveResize(bool leftTab, const std::optional<Position>& cell,
                                   ResizeBoxMoveEvent& event, const Ref<EventArray>& events);

protected:
    void processInfoChanged() override;
    void drawBorders() override;
    // Places the toolbar at the right end of the visible part of the view.
    void layoutToolbar(MiniToolbar& toolbar);

    virtual double getMinimumWidth() const { return 2; }
    virtual double getMinimumHeight() const { return 2; }
    Ref<AbstractResizeBox> createResizeBox() override;
    std::vector<Ref<VSObject>> getCoLocatedTargets() override;
    // The second part of `processResize`, without checking what lies below the object.
    virtual void processResize0(ResizeBoxMoveEvent& event, const Ref<EventArray>& events);
    // Stores a box on the pane in the info, as a cell, an offset and a size. False when nothing has changed.
    virtual bool setResizeInfo(const platform::Rect& box, bool leftTab = false);

private:
    // The info that was sent with the last move. When the answer contains the same values, nothing has to be
    // repainted.
    Ref<VSAssemblyInfo> sentInfo_;
    Dimension shownSize_;
};

}  // namespace fl
