#include "platform/navigation/Screen.h"

#include "platform/navigation/Navigator.h"

namespace platform {

Navigator* Screen::navigator() const
{
    return navigator_.get();
}

void Screen::setTitle(const Text& title)
{
    if (title_ == title)
        return;
    title_ = title;
    if (navigator_)
        navigator_->screenChanged(*this);
}

void Screen::setShowsActionBar(bool shows)
{
    if (showsActionBar_ == shows)
        return;
    showsActionBar_ = shows;
    if (navigator_)
        navigator_->screenChanged(*this);
}

}  // namespace platform
