#pragma once

#include "fl/control/Contexts.h"

#include <vector>

namespace fl {

class VSBookmarkInfo;

// Which bookmark a sheet shows. One that was asked for is current at once, but until the server has opened or
// made it, nothing is saved: the sheet may still show another.
class CurrentBookmark : public Object
{
    CLASS_NAME(CurrentBookmark, Object, "quorvane.fl.gui.vs.CurrentBookmark")
public:
    using Bookmark = Ref<VSBookmarkInfo>;

    // `changed` is told of every change, also of `isSettled`.
    explicit CurrentBookmark(Callback<> changed) : changed_(std::move(changed)) {}

    // None while nobody knows it.
    const Bookmark& get() const { return asked_.empty() ? shown_ : asked_.back().bookmark; }
    void set(const Bookmark& bookmark);
    bool isSettled() const { return asked_.empty(); }

    // The observer for the event that makes the bookmark current. `next` hears what it does.
    Observer beginChange(const Bookmark& bookmark, const Observer& next);

private:
    struct Asked
    {
        int number;
        Bookmark bookmark;
    };

    void answered(int number, bool isAccepted);

    const Callback<> changed_;
    Bookmark shown_;
    // The bookmarks in the order in which they were asked for.
    std::vector<Asked> asked_;
    int lastNumber_ = 0;
};

}  // namespace fl
