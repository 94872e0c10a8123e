#include "fl/gui/vs/object/output/VSOutputObj.h"

#include "fl/data/AssetEntry.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/dnd/ColumnTransferables.h"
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

}  // namespace fl
