#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/vs/object/base/VSObject.h"

namespace fl {

// Whether there is a view that wasn't cleared.
inline bool isLive(const VSObject* view)
{
    return view && view->getAssemblyInfo() && view->getVSContext();
}

// Has its view do one thing, unless the view was cleared.
template <class View>
class ViewAction : public ActionOn<View>
{
public:
    void actionPerformed(Event* = nullptr) override
    {
        if (isLive(this->subject()))
            (this->subject()->*work_)();
    }

protected:
    ViewAction(View* view, void (View::*work)(), const Text& label, const Text& iconStyle = u"icon")
        : ActionOn<View>(view, label, {}, false, {}, iconStyle), work_(work)
    {}

private:
    void (View::*const work_)();
};

}  // namespace fl
