#pragma once

#include "fl/Platform.h"

namespace fl {

class EVPane;
class UserAction;

// The toolbar above a preview pane on a desktop, as the pane sees it.
class PreviewBar
{
public:
    static constexpr double HEIGHT = 29;

    virtual void setVSContext(EVPane* pane) = 0;
    // Creates all actions again, including those that were added by the author.
    virtual void refreshActions(const List<Ref<UserAction>>& userActions) = 0;
    // Updates which actions are enabled.
    virtual void setPreviewState() = 0;
    virtual void clear() = 0;

protected:
    ~PreviewBar() = default;
};

}  // namespace fl
