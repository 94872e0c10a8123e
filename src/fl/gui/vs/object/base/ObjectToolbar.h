#pragma once

#include "fl/gui/action/AnalyzerAction.h"

namespace fl {

// The bar of a touch screen that shows what can be done with the object that was tapped last.
class ObjectToolbar
{
public:
    // A maximised object sends this in place of filling the bar: its data is a record with a
    // `List<Ref<AnalyzerAction>>` under "mactions".
    inline static const Name SHOW_MAXMODE_MINITOOLBAR = u"showMaxModeMiniToolbar";

    virtual VSObject* parentObj() const = 0;
    virtual void setParentObj(VSObject* view) = 0;

    // False when it shows the same actions already. Otherwise the status goes.
    virtual bool setActions(const Actions& actions, bool force = false) = 0;
    // None until it was given some.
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
