#pragma once

#include "mobile/Platform.h"
#include "mobile/components/Selector.h"
#include "platform/control/list/ListBox.h"

namespace platform {
class Label;
}

namespace mobile {

// A row with a text and a mark. Only the mark shows that the row is selected.
class LabelItemRenderer2 : public platform::ListRow
{
    CLASS_NAME(LabelItemRenderer2, platform::ListRow,
               "quorvane.mobile.components.renderer.LabelItemRenderer2")
public:
    LabelItemRenderer2();

    Selector::Side selectAlignment() const { return selectAlignment_; }
    void setSelectAlignment(Selector::Side side);

protected:
    void createChildren() override;
    void itemChanged() override;
    void lookChanged() override;
    void updateDisplayList(double width, double height) override;

private:
    Ref<platform::Label> label_;
    Ref<Selector> selector_;
    Selector::Side selectAlignment_ = Selector::Side::right;
};

}  // namespace mobile
