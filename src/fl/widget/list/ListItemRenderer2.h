#pragma once

#include "fl/Platform.h"
#include "platform/control/list/LabelRow.h"

namespace platform {
class Icon;
class InPlaceEditor;
}  // namespace platform

namespace fl {

class List2;

// The row of a `List2`: an icon where the list has them, and the label of the item. A double click on the
// label of an editable list puts an editor over it. What was typed shows in the row until it gets its next
// item: to keep it is up to who hears `ItemEditEvent::EDIT_END`.
class ListItemRenderer2 : public platform::LabelRow
{
    CLASS_NAME(ListItemRenderer2, platform::LabelRow, "quorvane.fl.widget.ListItemRenderer2")
public:
    // Made at first need.
    platform::InPlaceEditor& editor();

protected:
    void constructed() override;
    void itemChanged() override;
    void updateDisplayList(double width, double height) override;

    // None in any other list.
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
