#pragma once

#include "fl/widget/base/DisplayNames.h"

#include <vector>

namespace fl {

class BaseTable;

// Lets the user resize a column by dragging its right edge. A guide and the change in pixels follow the
// pointer. The table gets the new width when the pointer is released.
class ColumnPuller : public Object
{
    CLASS_NAME(ColumnPuller, Object, "quorvane.fl.gui.vs.object.ColumnPuller")
public:
    explicit ColumnPuller(BaseTable& table);
    ~ColumnPuller() override;

    // Whether the pointer is at an edge that can be dragged.
    bool isArmed() const { return column_ >= 0; }
    bool isResizing() const { return bool(guide_); }

private:
    void moved(platform::PointerEvent& event);
    void left(platform::PointerEvent& event);
    void pressed(platform::PointerEvent& event);
    void dragged(platform::PointerEvent& event);
    void released(platform::PointerEvent& event);
    void arm(int column);
    double changeAt(const platform::PointerEvent& event) const;
    void showGuide(const platform::PointerEvent& event);

    Weak<BaseTable> table_;
    int column_ = -1;
    int cursor_ = 0;
    double pressX_ = 0;
    // The edges of the other objects on the sheet. The guide shows when the column is aligned with one of
    // them.
    std::vector<double> boundaries_;
    Ref<platform::DisplayObject> guide_;
    Ref<platform::Label> tip_;
};

}  // namespace fl
