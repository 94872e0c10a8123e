#pragma once

#include "fl/widget/base/Box2.h"

class QImage;

namespace fl {

// What follows the pointer while something is dragged: its name, perhaps with an icon before it.
class DragLabel : public HBox2
{
    CLASS_NAME(DragLabel, HBox2, "quorvane.fl.widget.DragLabel")
public:
    explicit DragLabel(const Text& text = {}, const Value& icon = {});

    // A picture of the label for the drag manager. The label need not be on the stage.
    QImage picture();

protected:
    void createChildren() override;

private:
    Text text_;
    Value icon_;
};

}  // namespace fl
