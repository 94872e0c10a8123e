#include "fl/gui/vs/RowsWait.h"

#include "fl/control/Outcome.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "platform/display/Frames.h"

namespace fl {

void RowsWait::whenKnown(const EVPane* sheet, const Callback<>& act, const Text& marked)
{
    SheetChanges* account = sheet ? sheet->changes() : nullptr;
    account ? account->rows().add(act, marked) : act();
}

Ref<Object> RowsWait::beforeSaves(const AbstractGridPane* sheet)
{
    SheetChanges* account = sheet ? sheet->changes() : nullptr;
    return account ? account->rows().turn() : nullptr;
}

void RowsWait::add(const Callback<>& act, const Text& marked)
{
    if (!account_.awaitsRows() && !account_.mayRowsFollow(marked))
        return act();
    waiting_.push_back([=, this, turn = turn()] { add(act, marked); });
    // Nothing else may ask again for what got lost.
    if (account_.awaitsRows())
        account_.settle();
}

Ref<Object> RowsWait::turn()
{
    if (turn_)
        return turn_.lock();
    const auto turn = make<Outcome>(Callback<bool>(this, [this](bool) {
        sendBehind();
        account_.settle();
    }));
    turn_ = turn;
    return turn;
}

void RowsWait::tellKnown()
{
    // Another change may begin before the next frame.
    if (!waiting_.empty())
        platform::nextFrame({this, [waiting = std::exchange(waiting_, {})] {
                                 for (const Callback<>& act : waiting)
                                     act();
                             }});
}

bool RowsWait::keep(const Ref<GridEvent>& event, const Callback<>& send)
{
    if (turn_)
        behind_.emplace_back(event, send);
    return bool(turn_);
}

bool RowsWait::hasUndo() const
{
    return std::ranges::any_of(behind_, [](const auto& each) { return each.first->replacesState(); });
}

void RowsWait::sendBehind()
{
    turn_ = nullptr;
    for (const auto& [event, send] : std::exchange(behind_, {}))
        send();
}

void RowsWait::dropBehind()
{
    // Their observers may ask for something when they end.
    const auto dropped = std::exchange(behind_, {});
}

}  // namespace fl
