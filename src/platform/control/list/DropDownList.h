#pragma once

#include "platform/control/list/DropDown.h"
#include "platform/control/list/LabelRow.h"

namespace platform {

// A list that drops down. Its owner keeps the focus.
class DropDownList : public DropDown
{
    CLASS_NAME(DropDownList, DropDown, "quorvane.DropDownList")
public:
    explicit DropDownList(const LabelRow::LabelFunction& labelOf = {});

    const Ref<ListBox>& list() const { return list_; }

private:
    Ref<ListBox> list_;
};

}  // namespace platform
