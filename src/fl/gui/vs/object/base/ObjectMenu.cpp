#include "fl/gui/vs/object/base/ObjectMenu.h"

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "platform/display/Stage.h"

namespace fl {

bool ObjectMenu::add(const Ref<AnalyzerAction>& action)
{
    const Ref<VSAssemblyInfo>& info = view_.getAssemblyInfo();
    if (!action || !info ||
        !(info->isActionVisible(action->getLabel()) || view_.isPermitted(GridObject::EDIT)))
        return false;
    entries_.push_back({action, std::exchange(separates_, false)});
    return true;
}

bool ObjectMenu::add(const Text& name, const ActionCatalog::Arguments& arguments)
{
    return add(ActionCatalog::make(name, &view_, arguments));
}

void ObjectMenu::open()
{
    // A press elsewhere would close a filter that has popped up. No press comes before a menu, so it is
    // closed here.
    if (platform::Stage* stage = view_.stage())
        stage->application().send(VSObjectObj::HIDE_ADHOC_FILTER);
    const Ref<ContextMenu> menu = make<ContextMenu>();
    for (const Entry& entry : entries_)
        GUITool::createComponent(*menu, entry.action, entry.action->isEnabled(), entry.separatorBefore);
    menu->open(view_);
}

}  // namespace fl
