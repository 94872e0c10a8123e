#pragma once

#include "fl/control/Contexts.h"

#include <vector>

namespace fl {

class VSBookmarkInfo;

// The bookmark that a sheet shows. A bookmark counts as the current one as soon as it is requested. Until the
// server has opened or created it, nothing is saved, since the sheet may still show another one.
class CurrentBookmark : public Object
{
    CLASS_NAME(CurrentBookmark, Object, "quorvane.fl.gui.vs.CurrentBookmark")
public:
    using Bookmark = Ref<VSBookmarkInfo>;

    // `changed` is called for every change, including those of `isSettled`.
    explicit CurrentBookmark(Callback<> changed) : changed_(std::move(changed)) {}

    // Null while it isn't known.
    const Bookmark& get() const { return asked_.empty() ? shown_ : asked_.back().bookmark; }
    void set(const Bookmark& bookmark);
    bool isSettled() const { return asked_.empty(); }

    // Makes the observer for an event that opens or creates the bookmark. Everything is passed on to `next`.
    Observer beginChange(const Bookmark& bookmark, const Observer& next);
    // The server has not created it, though it answered without an error.
    void refuse(const Bookmark& bookmark);

private:
    struct Asked
    {
        int number;
        Bookmark bookmark;
    };

    void answered(int number, bool isAccepted);

    const Callback<> changed_;
    Bookmark shown_;
    // The requested bookmarks, in order.
    std::vector<Asked> asked_;
    int lastNumber_ = 0;
};

}  // namespace fl
