/*
 * Supplies the menu, the actions and the status text of boxes that are no tables.
 */
#include "fl/gui/ws/box/NamedBoxes.h"

#include "fl/data/ws/MirrorAssemblyInfos.h"
#include "fl/data/ws/SourceInfo.h"

namespace fl {

Actions WSNamedObject::getActions()
{
    const Ref<AnalyzerAction> update = getAutoUpdateAction();
    // An empty list unless the box is an outer mirror.
    return update ? Actions{update} : Actions();
}

void WSNamedObject::fillMenu(ContextMenu& menu)
{
    addItem(menu, createPropertyAction());
    addDefaultItems(menu);
}

Text WSCondition::getStatus() const
{
    const auto* info = dynamic_cast<const ConditionAssemblyInfo*>(getAssemblyInfo().get());
    const Text source = info && info->getAttachedSource() ? info->getAttachedSource()->toText() : Text();
    // Without an attached source the brackets stay, but empty.
    return WSObject::getStatus() + u"[" + source.orElse(u"") + u"]";
}

}  // namespace fl
