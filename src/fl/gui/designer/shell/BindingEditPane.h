#pragma once

#include "fl/Platform.h"

namespace fl {

class VSObject;

// A pane beside the sheets in which the binding of one object is edited, as the context sees it.
class BindingEditPane
{
public:
    virtual void setVSObject(VSObject* view) = 0;
    virtual Ref<VSObject> getVSObject() const = 0;
    // Called each time the pane is shown.
    virtual void populate() = 0;
    // Called after that, for the pane of charts only.
    virtual void initGrayedOutFields() {}
    // Called when the binding has changed, for the pane of plain tables only.
    virtual void refresh() {}

protected:
    ~BindingEditPane() = default;
};

}  // namespace fl
