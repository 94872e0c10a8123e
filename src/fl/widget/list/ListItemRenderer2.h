#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/control/list/LabelRow.h"

namespace fl {

class List2;

// The row of a `List2`: an icon if the list has them, and the label of the item. If the list is editable, a
// double click on the label opens an editor over it. The row shows the typed text only until it gets its next
// item; whoever hears `ItemEditEvent::EDIT_END` must store it.
class ListItemRenderer2 : public platform::LabelRow
{
    CLASS_NAME(ListItemRenderer2, platform::LabelRow, "quorvane.fl.widget.ListItemRenderer2")
public:
    // Made on first use.
    platform::InPlaceEditor& editor();

protected:
    void constructed() override;
    void itemChanged() override;
    void updateDisplayList(double width, double height) override;

    // Null when the row is in another kind of list.
    List2* getList2() const;

private:
    void showTip();
    void tapped();
    void beginEdit(platform::PointerEvent& event);
    void textTyped(Event& event);
    void editEnded();

    Ref<platform::Icon> icon_;
    Ref<platform::InPlaceEditor> editor_;
};

}  // namespace fl
