#pragma once

#include "platform/display/Container.h"

namespace platform {

// Elements in a row or a column, with a divider between each two that the user can drag. The elements share
// the room by their sizes and percents; a drag changes only the two beside the divider.
class DividedBox : public Container
{
    CLASS_NAME(DividedBox, Container, "quorvane.DividedBox")
public:
    // Sent when the user lets go of a divider; its data is the index.
    inline static const Name dividerRelease = u"dividerRelease";

    explicit DividedBox(LinearLayout::Direction direction = LinearLayout::Direction::vertical);

    // The style `dividerThickness`. The style `gap` may leave more room than that.
    double dividerThickness() const;
    // Where a divider begins, in pixels from the start of the box; NaN when there is no such divider.
    double dividerPosition(int index) const;

protected:
    void updateDisplayList(double width, double height) override;
    void styleChanged(Name key) override;

private:
    class Divider;
    friend class Divider;

    bool isVertical() const { return row_->direction == LinearLayout::Direction::vertical; }
    double along(const DisplayObject& object) const
    {
        return isVertical() ? object.height() : object.width();
    }
    std::vector<Component*> shown() const;
    void moveDivider(int index, double position);
    double gap() const;

    Ref<LinearLayout> row_;
    std::vector<Ref<Divider>> dividers_;
};

}  // namespace platform
