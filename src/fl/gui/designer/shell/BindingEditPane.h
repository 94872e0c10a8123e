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
    // Each time it is shown.
    virtual void populate() = 0;
    // Of the pane for charts, after that.
    virtual void initGrayedOutFields() {}
    // Of the pane for plain tables: the binding has changed.
    virtual void refresh() {}

protected:
    ~BindingEditPane() = default;
};

}  // namespace fl
