#pragma once

#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"

namespace fl {

class MiniToolbar;

// A view that stands by pixels: at an offset from its cell, and in a size of its own.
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
    // Takes the place of its own box and adds the change to the events. The cell counts in a
    // current-selection container only.
    virtual void processMoveResize(bool leftTab, const std::optional<Position>& cell,
                                   ResizeBoxMoveEvent& event, const Ref<EventArray>& events);

protected:
    void processInfoChanged() override;
    void drawBorders() override;
    // Places it at the right end of what can be seen of the view.
    void layoutToolbar(MiniToolbar& toolbar);

    virtual double getMinimumWidth() const { return 2; }
    virtual double getMinimumHeight() const { return 2; }
    Ref<AbstractResizeBox> createResizeBox() override;
    std::vector<Ref<VSObject>> getCoLocatedTargets() override;
    // `processResize` without a look at what the object lies on.
    virtual void processResize0(ResizeBoxMoveEvent& event, const Ref<EventArray>& events);
    // Writes a box of the pane into the info: cell, offset and sizes. False when it says that already.
    virtual bool setResizeInfo(const platform::Rect& box, bool leftTab = false);

private:
    // What the last move sent: when the same comes back, there is nothing new to show.
    Ref<VSAssemblyInfo> sentInfo_;
    Dimension shownSize_;
};

}  // namespace fl
