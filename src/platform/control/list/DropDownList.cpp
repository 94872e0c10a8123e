#include "platform/control/list/DropDownList.h"

namespace platform {

DropDownList::DropDownList(const LabelRow::LabelFunction& labelOf) : list_(make<ListBox>())
{
    list_->setCanFocus(false);
    list_->setStyleName(u"dropDownList");
    list_->setPercentWidth(100);
    list_->setRowFactory([labelOf] {
        const Ref<LabelRow> row = make<LabelRow>(labelOf);
        row->setStyleName(u"dropDownRow");
        return row;
    });
    addElement(list_);
}

}  // namespace platform
