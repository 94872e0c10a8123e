#include "mobile/components/TouchComponents.h"

#include "mobile/components/FeedbackBubble.h"
#include "mobile/skins/TouchComboBoxSkin.h"
#include "mobile/util/MobileAlertManager.h"

namespace mobile {

void serveTouchComponents()
{
    MobileAlertManager::serve();
    FeedbackBubble::serve();
    TouchComboBoxSkin::serve();
}

}  // namespace mobile
