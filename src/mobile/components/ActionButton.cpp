#include "mobile/components/ActionButton.h"

#include "fl/ContextManager.h"
#include "mobile/components/ImageButton.h"
#include "platform/app/Application.h"
#include "platform/control/KeyTaps.h"
#include "platform/control/Label.h"
#include "platform/display/Pointer.h"
#include "platform/display/Separator.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace mobile {

using platform::Stage;

namespace {

// How far a name may reach beyond its button on each side, at the lowest density. Where buttons are narrow, a
// long name reaches further.
constexpr double BUTTON_GAP = 15;
constexpr double kOverhang = 5;
constexpr int kLongLabel = 9;

}  // namespace

ActionButton::ActionButton(const IRef<IButtonAction>& action, bool showLabel, Name labelStyle)
    : action_(action), glass_(make<platform::Shape>())
{
    setHitWhole(true);
    setName(action->getLabel());
    if (showLabel) {
        label_ = make<platform::Label>(fl::ContextManager::getCaption(action->getLabel()));
        label_->setStyleName(labelStyle);
        label_->setTakesPointer(false);
    }
    listen(on::press, Handler(this, &ActionButton::pressed));
    listen(on::release, Handler(this, &ActionButton::released));
    // Tab stops at the action once, and not at its picture.
    setChildrenCanFocus(false);
    platform::addKeyTaps(*this);
}

void ActionButton::createChildren()
{
    using platform::LinearLayout;
    const Ref<LinearLayout> column = make<LinearLayout>(LinearLayout::Direction::vertical);
    column->gap = 0;
    column->horizontalAlign = platform::Align::middle;
    column->verticalAlign = platform::Align::middle;
    const Ref<platform::Container> content = make<platform::Container>();
    content->setLayout(column);
    content->setPercentWidth(100);
    content->setPercentHeight(100);
    const Ref<ImageButton> picture = action_->createImageButton();
    picture->setName(name());
    content->addElement(picture);
    if (label_)
        content->addElement(label_);
    addElement(content);

    glass_->setTakesPointer(false);
    addChild(glass_);
    showGlass(false);
}

double ActionButton::labelWidth() const
{
    return label_ ? label_->measuredWidth() : 0;
}

void ActionButton::updateDisplayList(double width, double height)
{
    Container::updateDisplayList(width, height);
    platform::Surface& surface = glass_->surface();
    surface.clear();
    surface.fill(0xFFFFFF, 0.3);
    surface.rect(0, 0, width, height);
    surface.endFill();
    if (!label_ || !action_)
        return;
    const bool isNarrow =
        platform::Application::current().readings().isIOS && action_->getLabel().length() > kLongLabel;
    const int overhang = int((isNarrow ? BUTTON_GAP : kOverhang) * platform::densityScale());
    label_->setWidth(width + 2 * overhang);
}

void ActionButton::pressed()
{
    showGlass(true);
    stage()->pointer().whenLetGo(*this, {this, &ActionButton::letGo});
}

void ActionButton::released(platform::PointerEvent& event)
{
    const IRef<IButtonAction> action = action_;
    if (stage()->pointer().makesClick(*this))
        platform::guarded([&] { action->actionPerformed(&event); });
    showGlass(false);
}

void ActionButton::letGo()
{
    showGlass(false);
}

void ActionButton::showGlass(bool isPressed)
{
    if (action_)
        glass_->setVisible(action_->toggle() ? action_->isSelected() : isPressed);
}

void ActionButton::dispose()
{
    unlisten(on::press, Handler(this, &ActionButton::pressed));
    unlisten(on::release, Handler(this, &ActionButton::released));
    action_ = {};
}

}  // namespace mobile
