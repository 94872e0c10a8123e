#pragma once

#include "fl/Platform.h"
#include "platform/control/list/ListBox.h"

namespace fl {

// Tells a list that the label of one of its rows is being edited. Cancelling `EDIT_END` refuses the new text,
// and the editor stays open.
class ItemEditEvent : public Event
{
    CLASS_NAME(ItemEditEvent, Event, "quorvane.fl.widget.ItemEditEvent")
public:
    inline static const Name EDIT_BEGIN = u"edit_begin";
    inline static const Name EDIT_END = u"edit_over";

    explicit ItemEditEvent(Name type = {}, Ref<platform::ListRow> itemRenderer = {})
        : Event(type, false, true), itemRenderer(std::move(itemRenderer))
    {}

    Ref<platform::ListRow> itemRenderer;
};

}  // namespace fl
