#pragma once

#include "fl/gui/action/AnalyzerAction.h"

namespace fl {

// The toolbar of a touch screen. It shows the actions of the object that was tapped last.
class ObjectToolbar
{
public:
    // Sent by a maximised object instead of filling the toolbar. The data is a record with a
    // `List<Ref<AnalyzerAction>>` under "mactions".
    inline static const Name SHOW_MAXMODE_MINITOOLBAR = u"showMaxModeMiniToolbar";

    virtual VSObject* parentObj() const = 0;
    virtual void setParentObj(VSObject* view) = 0;

    // False when the toolbar already has these actions. Otherwise its status text is removed.
    virtual bool setActions(const Actions& actions, bool force = false) = 0;
    // Empty until actions are set for the first time.
    virtual const std::optional<Actions>& getActions() const = 0;
    virtual Text getStatus() const = 0;
    virtual void setStatus(const Text& text) = 0;

    virtual bool isShowing() const = 0;
    virtual void show() = 0;
    // Hides the bar, and deselects its object.
    virtual void hide() = 0;

protected:
    ~ObjectToolbar() = default;
};

}  // namespace fl
