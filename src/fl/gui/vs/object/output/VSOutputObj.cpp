#include "fl/gui/vs/object/output/VSOutputObj.h"

#include "fl/data/AbstractDataRef.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/vs/object/base/ObjectMenu.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "fl/gui/vs/pane/EVPane.h"

namespace fl {

bool VSOutputObj::isPopComponent() const
{
    const auto* info = infoAs<PopVSAssemblyInfo>();
    return info && info->popsUp();
}

Text VSOutputObj::getPopComponentName() const
{
    const auto* info = infoAs<PopVSAssemblyInfo>();
    return info && getVSContext() ? siblingName(info->getPopComponent()) : Text();
}

void VSOutputObj::showPopComponent()
{
    if (const Text name = getPopComponentName(); name && isPopComponent() && !isFloating())
        getVSContext()->tips().request(*this, name, u"");
}

void VSOutputObj::hidePopComponent(bool atOnce)
{
    if (const Text name = getPopComponentName())
        getVSContext()->tips().hide(name, atOnce);
}

bool VSOutputObj::isDragAccepted(const Ref<Transferable>& payload)
{
    if (const auto* assets = as<AssetTransferable>(payload)) {
        for (const Ref<AssetEntry>& entry : *assets->getAssetEntries()) {
            if (entry->getObjProperty(u"isDomainCube") == u"true")
                return false;
        }
    }
    return VSFloatableObj::isDragAccepted(payload);
}

bool VSOutputObj::isDataRefAccepted(const DataRef& ref)
{
    return (ref.getRefType() & AbstractDataRef::CUBE_DIMENSION) != AbstractDataRef::CUBE_DIMENSION;
}

// In a layout, gauges can't be changed.
void VSOutputObj::createMenu(ObjectMenu& menu)
{
    if (isHighlightMenuEnabled() && !isPermitted(EDIT)) {
        menu.add(createPropertyAction());
        menu.add(u"OpenFormatDialogAction");
    }
    VSFloatableObj::createMenu(menu);
    if (!isPermitted(EDIT))
        return;
    menu.addSeparator();
    menu.add(u"HyperlinkAction");
    if (isHighlightMenuEnabled())
        menu.add(u"HighlightAction");
}

}  // namespace fl
