#include "mobile/action/MobileAnalyzerAction.h"

#include "mobile/components/ImageButton.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace mobile {

Ref<MobileAnalyzerAction> MobileAnalyzerAction::of(const Ref<fl::AnalyzerAction>& action)
{
    if (auto* own = as<MobileAnalyzerAction>(action))
        return own;
    return make<MobileNormalAction>(action);
}

Ref<ImageButton> MobileAnalyzerAction::createImageButton()
{
    const Ref<ImageButton> button = createPlainImageButton();
    const auto released = [this, button = button.get()](Event& event) {
        // Whoever heard the release before may have taken the button away.
        if (!button->isOnStage() || !button->stage()->pointer().makesClick(*button))
            return;
        run(&event);
        event.stopNow();
    };
    button->listen(on::release, Handler(this, u"released", released), {.keep = true});
    return button;
}

Ref<ImageButton> MobileAnalyzerAction::createPlainImageButton()
{
    const Ref<ImageButton> button = make<ImageButton>(getIconResource());
    addComponent(*button);
    return button;
}

}  // namespace mobile
