#pragma once

#include "fl/Platform.h"
#include "platform/control/list/DropDownList.h"

#include <vector>

namespace fl {

// The earlier entries that a text input offers next to itself. The input keeps the focus and moves the
// highlight.
class HistoryPopupList : public platform::DropDownList
{
    CLASS_NAME(HistoryPopupList, platform::DropDownList, "quorvane.fl.widget.HistoryPopupList")
public:
    // Shows these entries, none of them highlighted.
    void setEntries(const std::vector<Text>& entries);
    // Moves the highlight by this many rows. Beyond either end, no entry is highlighted.
    void moveHighlight(int rows);
    // The highlighted entry, or none. In the handlers of a tap, it is the entry that was tapped.
    Text highlighted() const;
    void open(platform::DisplayObject* owner,
              platform::PopUps::Mode mode = platform::PopUps::Mode::plain) override;

protected:
    platform::Point placeFor(const platform::Rect& owner, platform::Size size) const override;
};

}  // namespace fl
