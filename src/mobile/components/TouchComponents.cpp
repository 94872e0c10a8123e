/*
 * Hands the touch client's implementations to the lower layers, which then use them through their
 * own interfaces. The factory serves cell editors, while the other classes each install
 * themselves.
 */
#include "mobile/components/TouchComponents.h"

#include "fl/gui/vs/object/cell/editor/TouchInputs.h"
#include "mobile/components/CalloutNumericStepper.h"
#include "mobile/components/FeedbackBubble.h"
#include "mobile/components/MobileDateCellEditor.h"
#include "mobile/skins/TouchComboBoxSkin.h"
#include "mobile/util/MobileAlertManager.h"
#include "mobile/views/callout/HyperlinkMenuCallout.h"

namespace mobile {

namespace {

class WheelInputs final : public fl::TouchInputs
{
public:
    platform::IRef<fl::CellEditor> makeDateEditor() const override { return make<MobileDateCellEditor>(); }

    Ref<platform::NumericStepper> makeStepper() const override
    {
        const auto stepper = make<CalloutNumericStepper>();
        stepper->triggerPostEvent = true;
        return stepper;
    }
};

}  // namespace

void installTouchComponents()
{
    // Static because install() gets its address: the factory has to outlive this call. Later calls
    // would pass the same object again.
    static WheelInputs inputs;
    fl::TouchInputs::install(&inputs);
    MobileAlertManager::install();
    FeedbackBubble::install();
    TouchComboBoxSkin::install();
    HyperlinkMenuCallout::install();
}

}  // namespace mobile
