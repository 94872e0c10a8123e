/*
 * Gives the record to the viewer screen if that is active, and otherwise pushes a new one;
 * `MobileTool::setApp` must have provided the navigator before.
 */
#include "mobile/util/OpenViewsheet.h"

#include "mobile/util/MobileTool.h"
#include "mobile/views/sheet/MobileExploreView.h"
#include "platform/navigation/Navigator.h"

namespace mobile {

void openViewsheet(const Ref<Record>& data)
{
    const Ref<platform::Navigator> navigator = MobileTool::getNavigator();
    if (auto* host = as<MobileExploreView>(navigator->active()))
        host->openViewsheet(data);
    else
        navigator->push({&MobileExploreView::kClass}, data);
}

}  // namespace mobile
