#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "mobile/components/ActionButton.h"

namespace mobile {

// An action on a bar of the touch client. On a screen's bar it stands alone, on an object's bar in an
// `ActionButton`.
class MobileAnalyzerAction : public fl::AnalyzerAction, public IButtonAction
{
    CLASS_NAME(MobileAnalyzerAction, fl::AnalyzerAction, "quorvane.mobile.action.MobileAnalyzerAction")

public:
    explicit MobileAnalyzerAction(const Text& label = {}, bool toggle = false)
        : AnalyzerAction(label, {}, toggle)
    {}

    // The action itself if it was made for touch, else a `MobileNormalAction` around it.
    static Ref<MobileAnalyzerAction> of(const Ref<fl::AnalyzerAction>& action);

    Ref<ImageButton> createImageButton() override;
    Text getLabel() const override { return AnalyzerAction::getLabel(); }
    void actionPerformed(Event* event = nullptr) override {}

    // Only a toggle action can be selected.
    bool toggle() const override { return isToggle(); }
    bool isSelected() const override { return selected_; }
    void setSelected(bool selected) override { selected_ = selected && isToggle(); }

protected:
    // A picture that leaves the release to the button around it.
    Ref<ImageButton> createPlainImageButton();

private:
    bool selected_ = false;
};

// Puts any action of the viewer on a bar of the touch client.
class MobileNormalAction : public MobileAnalyzerAction
{
    CLASS_NAME(MobileNormalAction, MobileAnalyzerAction, "quorvane.mobile.action.MobileNormalAction")

public:
    explicit MobileNormalAction(const Ref<fl::AnalyzerAction>& action)
        : MobileAnalyzerAction(action->getLabel()), action_(action)
    {}

    bool isEnabled() const override { return action_->isEnabled(); }
    Value getIconResource() const override { return action_->getIconResource(); }
    void actionPerformed(Event* event = nullptr) override { action_->actionPerformed(event); }

private:
    Ref<fl::AnalyzerAction> action_;
};

}  // namespace mobile
