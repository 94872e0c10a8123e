#include "mobile/util/OpenViewsheet.h"

#include "fl/ContextManager.h"
#include "mobile/util/MobileAlertManager.h"

namespace mobile {

void openViewsheet(const Ref<Record>&)
{
    MobileAlertManager::alert(fl::ContextManager::getString(u"Dashboards can not be opened yet."));
}

}  // namespace mobile
