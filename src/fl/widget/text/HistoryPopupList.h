#pragma once

#include "fl/Platform.h"
#include "platform/control/list/DropDownList.h"

#include <vector>

namespace fl {

// The earlier entries that a text input offers below itself. The keys stay with the input, which moves the
// highlight.
class HistoryPopupList : public platform::DropDownList
{
    CLASS_NAME(HistoryPopupList, platform::DropDownList, "quorvane.fl.widget.HistoryPopupList")
public:
    // With none highlighted.
    void setEntries(const std::vector<Text>& entries);
    // One row on; beyond either end none is highlighted.
    void moveHighlight(int rows);
    // None where none is highlighted; in a tap's handlers the tapped one.
    Text highlighted() const;
};

}  // namespace fl
