#include "fl/gui/vs/pane/CurrentBookmark.h"

#include "fl/control/Outcome.h"

namespace fl {

void CurrentBookmark::set(const Bookmark& bookmark)
{
    if (asked_.empty() && shown_ == bookmark)
        return;
    asked_.clear();
    shown_ = bookmark;
    changed_();
}

Observer CurrentBookmark::beginChange(const Bookmark& bookmark, const Observer& next)
{
    const int number = ++lastNumber_;
    asked_.push_back({number, bookmark});
    changed_();
    return make<Outcome>(
        Callback<bool>(this, [this, number](bool isAccepted) { answered(number, isAccepted); }), next);
}

void CurrentBookmark::refuse(const Bookmark& bookmark)
{
    std::erase_if(asked_, [&](const Asked& asked) { return asked.bookmark == bookmark; });
    changed_();
}

void CurrentBookmark::answered(int number, bool isAccepted)
{
    const auto asked = std::ranges::find(asked_, number, &Asked::number);
    // A later bookmark has been opened since.
    if (asked == asked_.end())
        return;
    if (isAccepted)
        shown_ = asked->bookmark;
    asked_.erase(isAccepted ? asked_.begin() : asked, asked + 1);
    changed_();
}

}  // namespace fl
