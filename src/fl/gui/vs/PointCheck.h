#pragma once

#include "fl/control/Contexts.h"
#include "fl/control/RowChange.h"

namespace fl {

class GridEvent;

// Finds out what became of a change that got no answer, by the undo points of its sheet: one that was done
// has moved them on.
//
// A viewsheet is refreshed with that, and shows what was done. Nothing asks for a worksheet anew, so there
// the change is taken back, and is made once more for its answer.
class PointCheck : public Object
{
    CLASS_NAME(PointCheck, Object, "quorvane.fl.gui.vs.PointCheck")
public:
    // Sends an event past the account of its sheet, where the change itself still stands.
    using Send = Callback<const Ref<AssetEvent>&, const Observer&>;

    // Before the change goes out.
    PointCheck(const IRef<GridContext>& sheet, const AssetEvent& change, Send send);

    void run(const Callback<SoleChange::Found>& found);

private:
    struct Points
    {
        int count = 0;
        int current = 0;
        bool operator==(const Points&) const = default;
    };
    std::optional<Points> points() const;
    void ask(const Ref<GridEvent>& event, const Callback<std::optional<Points>>& told);
    void takeBack(Points now, const Callback<SoleChange::Found>& found);

    Weak<Object> sheet_;
    Send send_;
    std::optional<Points> before_;
    bool isWorksheet_;
    // It has taken something out of another sheet, which still lacks that when this one has gone back.
    bool isFromOtherSheet_;
};

}  // namespace fl
