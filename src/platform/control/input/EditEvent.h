#pragma once

#include "platform/base/Event.h"

namespace platform {

namespace on {

// Sent before the user's gesture opens an editor. Cancelling it keeps the editor closed.
inline const Name editBeginning = u"editBeginning";
// An editor is open.
inline const Name editBegin = u"editBegin";
// The user has finished an edit with this text. It goes into the item unless somebody cancels the event.
inline const Name editEnd = u"editEnd";

}  // namespace on

// What a tree or a table says about its editor.
class EditEvent : public Event
{
    CLASS_NAME(EditEvent, Event, "quorvane.EditEvent")
public:
    explicit EditEvent(Name type = {}, int rowIndex = -1, int columnIndex = 0)
        : Event(type, false, true), rowIndex(rowIndex), columnIndex(columnIndex)
    {}

    int rowIndex;
    int columnIndex;
    Text text;
};

}  // namespace platform
