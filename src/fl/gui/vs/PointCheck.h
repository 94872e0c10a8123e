#pragma once

#include "fl/control/Contexts.h"

namespace fl {

class ExploreViewContext;
class GridEvent;

// Finds out whether a change that got no answer was made, by the undo points of its sheet: one that was made
// has moved them.
//
// A viewsheet is refreshed with that, and shows what was made. Nothing asks for a worksheet anew, so there
// the change is taken back, and is made once more for its answer.
class PointCheck : public Object
{
    CLASS_NAME(PointCheck, Object, "quorvane.fl.gui.vs.PointCheck")
public:
    // `untold`: the undo points can't tell, or the server doesn't. `unknown`: it can't be reached.
    enum class Found { made, notMade, untold, unknown };

    // Before the change goes out. `tells` says whether the server would have a new point for it.
    PointCheck(ExploreViewContext& context, const Text& sheet, const GridEvent& change, bool tells);

    bool haveMoved() const { return points() != before_; }
    void run(const Callback<Found>& found);
    bool asks(const AssetEvent& event) const { return question_ == &event; }

private:
    struct Points
    {
        int count = 0;
        int current = 0;
        bool isTold = false;
        bool operator==(const Points& other) const
        {
            return count == other.count && current == other.current;
        }
    };
    std::optional<Points> points() const;
    void ask(const Ref<GridEvent>& event, const Callback<std::optional<Points>>& told);
    void takeBack(Points now, const Callback<Found>& found);

    Weak<ExploreViewContext> context_;
    Text sheet_;
    std::optional<Points> before_;
    Weak<AssetEvent> question_;
    bool tells_;
    bool isWorksheet_;
    // Whether the change has cut something out of another sheet, which undoing it here doesn't give back.
    bool isFromOtherSheet_;
    // Whether the server has answered the question with an error.
    bool isRefused_ = false;
};

}  // namespace fl
