#pragma once

#include "fl/control/AssetEvent.h"
#include "fl/control/Contexts.h"

#include <deque>
#include <map>

namespace fl {

// Keeps the changes of a sheet's tables in their order. While an event with a `RowChange` is under way, also
// when it is being sent again, the other events of that sheet wait here.
class ChangeQueue : public Object
{
    CLASS_NAME(ChangeQueue, Object, "quorvane.fl.gui.vs.ChangeQueue")
public:
    using Send = Callback<const Ref<AssetEvent>&, const Observer&>;

    explicit ChangeQueue(Send send) : send_(std::move(send)) {}

    // Sends it now, or when its turn has come.
    void add(const Text& sheet, const Ref<AssetEvent>& event, const Observer& observer);

private:
    struct Waiting
    {
        Ref<AssetEvent> event;
        Observer observer;
    };

    void changeEnded(const Text& sheet, const Text& movedTable, bool gotThrough);

    Send send_;
    // A sheet is here while one of its changes is under way.
    std::map<Text, std::deque<Waiting>> waiting_;
};

}  // namespace fl
