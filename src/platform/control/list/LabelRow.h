#pragma once

#include "platform/control/list/ListBox.h"

namespace platform {

class Label;

// A row that shows a text.
class LabelRow : public ListRow
{
    CLASS_NAME(LabelRow, ListRow, "quorvane.LabelRow")
public:
    using LabelFunction = std::function<Text(const Value& item)>;

    // Without a function, the row shows the item's own label.
    explicit LabelRow(LabelFunction labelOf = {});

protected:
    void createChildren() override;
    void itemChanged() override;
    void lookChanged() override;
    void updateDisplayList(double width, double height) override;

    Label& label() const;

private:
    LabelFunction labelOf_;
    Ref<Label> label_;
};

}  // namespace platform
