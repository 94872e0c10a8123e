#pragma once

#include "platform/base/Event.h"

namespace platform {

namespace on {

// Before the user's own gesture opens an editor; who cancels it keeps it closed.
inline const Name editBeginning = u"editBeginning";
// An editor is open.
inline const Name editBegin = u"editBegin";
// The user ends an edit with a text, which goes into the item unless somebody cancels this.
inline const Name editEnd = u"editEnd";

}  // namespace on

// What a tree or a table tells of its editor.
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
