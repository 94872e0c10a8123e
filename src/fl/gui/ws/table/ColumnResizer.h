#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/display/DisplayObject.h"

namespace fl {

class WSDataTable;

// Lets the right edge of a header be dragged, and asks the server for the new width.
class ColumnResizer : public Object
{
    CLASS_NAME(ColumnResizer, Object, "quorvane.fl.gui.ws.ColumnResizer")
public:
    explicit ColumnResizer(WSDataTable& table);
    ~ColumnResizer() override;

    bool isInZone() const { return column_ >= 0; }
    bool isResizing() const { return line_->isVisible(); }

private:
    void hovered(platform::PointerEvent& event);
    void pressed(platform::PointerEvent& event);
    void dragged(platform::PointerEvent& event);
    void released(platform::PointerEvent& event);
    void setColumn(int column);
    void resize(int column, platform::Point onStage);

    // Its owner.
    WSDataTable& table_;
    const Ref<platform::Shape> line_ = make<platform::Shape>();
    // The column whose edge the pointer is at.
    int column_ = -1;
    int cursor_ = 0;
    double pressX_ = 0;
};

}  // namespace fl
