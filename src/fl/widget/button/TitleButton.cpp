/*
 * Draws a toolbar button from a picture or component, a title and a subscript, and turns pointer
 * and key input into clicks. Setters store a value and request what depends on it:
 * commitProperties() sizes the picture and breaks the title into lines, measure() adds up the
 * room, updateDisplayList() places the parts and paint() fills the background. The background
 * follows phase_, which defaultAction() and releaseHeard() change, and selected_. In a group,
 * setSelected() and ButtonGroup::selectButton() call each other, so selected_ has to be set before
 * the group is told.
 */
#include "fl/widget/button/TitleButton.h"

#include "fl/ContextManager.h"
#include "fl/widget/tip/ToolTip2.h"
#include "fl/widget/tools/DisplayTools.h"
#include "fl/widget/tools/GUITool.h"
#include "fl/widget/window/TitleLines.h"
#include "platform/control/FocusRing.h"
#include "platform/control/Icon.h"
#include "platform/control/Look.h"
#include "platform/display/Pointer.h"
#include "platform/display/Skin.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"
#include "platform/text/TextField.h"

namespace fl {

using platform::Component;
using platform::TextField;

namespace look = platform::look;

namespace {

constexpr double kBigTitle = 65;
constexpr double kSmallTitle = 32;
constexpr double kAroundTitle = 6;
constexpr double kBelowTitle = 5;
constexpr double kLeastTitleHeight = 20;
constexpr double kTitleGap = 2;
// On a desktop, a component has an arrow beside it that drops something down.
constexpr double kMoreOnDesktop = 18;

}  // namespace

TitleButton::TitleButton(int type, bool mouseConsumed, bool keysConsumed, bool transparent)
    : UIComponent2(mouseConsumed, keysConsumed, transparent),
      picture_(make<platform::Icon>()),
      label_(make<TextField>()),
      phase_(look::up),
      type_(type)
{
    setCanFocus(true);
    setTabStop(true);
    setChildrenTakePointer(false);
    setChildrenCanFocus(false);
    listen(on::release, Handler(this, &TitleButton::releaseHeard), {.capture = true});
    listen(on::keyDown, Handler(this, &TitleButton::keyPressed));
    listen(on::keyUp, Handler(this, &TitleButton::keyReleased));
    listen(on::focusIn, Handler(this, &TitleButton::provideAccessibility));
    platform::FocusRing::showOnKeyFocus(*this);
}

void TitleButton::createChildren()
{
    UIComponent2::createChildren();
    // The choice between the two is made once, here. A component set later would be placed through
    // shownPart() without having been added.
    addChild(component_ ? component_ : Ref<Component>(picture_));
    label_->setPadded(true);
    label_->setStyleName(u"toolbarTitle");
    label_->setStyle(u"leading", style(u"textLeading"));
    addChild(label_);
    showPicture();
    titleChanged();
}

// ---- The title.

bool TitleButton::showsTitle() const
{
    return titleVisible_ && title_.isFilled() && type_ == BIG_BUTTON;
}

void TitleButton::titleChanged()
{
    platform::showPart(label_.get(), showsTitle());
    requestAll();
}

void TitleButton::setType(int type)
{
    if (type_ == type)
        return;
    type_ = type;
    titleChanged();
}

void TitleButton::setImageSize(double size)
{
    if (imageSize_ == size)
        return;
    imageSize_ = size;
    requestAll();
}

void TitleButton::setTitle(const Text& title)
{
    if (title_ == title.orElse(u""))
        return;
    title_ = title.orElse(u"");
    titleChanged();
}

void TitleButton::setTitleVisible(bool visible)
{
    if (titleVisible_ == visible)
        return;
    titleVisible_ = visible;
    titleChanged();
}

void TitleButton::commitProperties()
{
    UIComponent2::commitProperties();
    // A negative image size means none was set, and the style's size applies. Otherwise the
    // smaller one wins: with room for 24 and a style of 32 the icon gets 24, with room for 40 it
    // stays at 32.
    const double iconSize = styleNumber(type_ == BIG_BUTTON ? Name(u"bigIconSize") : Name(u"iconSize"));
    picture_->setStyle(u"iconSize", imageSize_ < 0 ? iconSize : std::min(imageSize_, iconSize));

    const platform::Edges padding = platform::paddingOf(*label_);
    const platform::TextFormat format = label_->format();
    const double around = TextField::kAround.width + padding.left + padding.right;
    label_->setText(
        inTwoLines(title_, type_ == BIG_BUTTON ? kBigTitle : kSmallTitle, [&](const QString& text) {
            return text.isEmpty() ? 0 : platform::measureText(Text(text), format).width + around;
        }));
}

// ---- The picture.

void TitleButton::setPictures(const Pictures& pictures)
{
    pictures_ = pictures;
    showPicture();
}

void TitleButton::setIcon(const Value& icon)
{
    pictures_.icon = icon;
    showPicture();
}

void TitleButton::showPicture()
{
    const auto either = [](const Value& own, const Text& address) { return own ? own : Value(address); };
    const Value normal = either(pictures_.icon, pictures_.customIcon);
    const Value disabled = either(pictures_.disabledIcon, pictures_.customDisabledIcon);
    // Disabled without a picture for it, the button shows the normal one dimmed. With such a
    // picture, that one is shown undimmed.
    const bool isGrey = !isEnabled() && !disabled;
    picture_->setSource(isEnabled() || isGrey ? normal : disabled);
    GUITool::setDimmed(*picture_, isGrey);
}

void TitleButton::setEnabled(bool enabled)
{
    if (isEnabled() == enabled)
        return;
    // The base comes first, since showPicture() asks isEnabled() for the new state.
    UIComponent2::setEnabled(enabled);
    if (component_)
        component_->setEnabled(enabled);
    label_->setOpacity(enabled ? 1 : 0.5);
    showPicture();
}

void TitleButton::setOffset(std::optional<platform::Point> offset)
{
    offset_ = offset;
    requestLayout();
}

void TitleButton::setSubscript(const Text& subscript)
{
    if (subscript_ == subscript)
        return;
    subscript_ = subscript;
    requestLayout();
}

// ---- On and off.

void TitleButton::setToggle(bool toggle)
{
    // Switching off has to come before toggle_ is cleared, because setSelected() does nothing on a
    // button that doesn't toggle.
    if (!toggle)
        setSelected(false);
    toggle_ = toggle;
}

void TitleButton::setSelected(bool selected)
{
    if (!toggle_ || selected_ == selected)
        return;
    // Set before the group is told: selectButton() calls setSelected(true) on this button again,
    // and the check above ends that call. Switching off tells the group nothing, so a group can
    // have no button on.
    selected_ = selected;
    if (selected && group_)
        group_->selectButton(this);
    requestLayout();
}

void TitleButton::setGroup(const Ref<ButtonGroup>& group)
{
    group_ = group;
    // Joining switches the button off, so a selection has to be made after this.
    if (group_)
        group_->addButton(this);
}

void TitleButton::setPhase(Name phase)
{
    if (phase_ == phase)
        return;
    phase_ = phase;
    requestLayout();
}

void TitleButton::defaultAction(Event& event)
{
    // A tip already in the event is kept. A new one stands at the button's lower left corner,
    // worked out once in stage coordinates when the tip is made.
    if (event.type == on::tipCreate && needAlignWithContent) {
        if (auto& tip = dynamic_cast<platform::TipEvent&>(event).tip; !tip)
            tip = make<PlacedTip>([place = localToStage({0, height()})](platform::Size) { return place; });
    }
    UIComponent2::defaultAction(event);
    if (!isEnabled())
        return;
    if (event.type == on::enter)
        setPhase(look::over);
    else if (event.type == on::leave)
        setPhase(look::up);
    else if (event.type == on::press)
        setPhase(look::down);
}

void TitleButton::releaseHeard()
{
    if (!isEnabled())
        return;
    // A release that makes no tap on this button leaves its selection alone, but the phase still
    // goes back to up.
    if (toggle_ && isOnStage() && stage()->pointer().makesTap(*this))
        setSelected(!selected_);
    setPhase(look::up);
}

void TitleButton::keyPressed(platform::KeyEvent& event)
{
    // Claims the key for this button; keyReleased() ignores a release whose event has another
    // owner.
    if (isEnabled() && (event.code == key::enter || event.code == key::space))
        event.take(*this);
}

void TitleButton::keyReleased(platform::KeyEvent& event)
{
    if (event.owner != this || !isEnabled() || !hasFocus())
        return;
    // The pointer toggles in releaseHeard(), the keys here. actionPerformed() doesn't toggle, so
    // calling it directly takes the focus and sends a click but leaves the selection as it was.
    // The toggle comes first so that click listeners read the new state.
    if (toggle_)
        setSelected(!selected_);
    actionPerformed(&event);
}

void TitleButton::actionPerformed(Event*)
{
    setFocus();
    send(make<platform::PointerEvent>(on::click));
}

void TitleButton::provideAccessibility()
{
    screenRead(title_ + u" " + ContextManager::getString(u"Button"),
               ContextManager::getString(u"Space to Activate."));
}

// ---- Sizes and looks.

Component& TitleButton::shownPart() const
{
    return component_ ? *component_ : *picture_;
}

void TitleButton::measure()
{
    const bool isWider = component_ && ContextManager::isDesktopHost();
    // With an image size of 32 and a label of 40 by 30, a big button measures 46 by 67: max(32, 40
    // + 6) wide and 32 + max(30 + 5, 20) high. Without a title it is 32 by 32.
    double width = imageSize_ + (isWider ? kMoreOnDesktop : 0), height = imageSize_;
    if (showsTitle()) {
        width = std::max(width, label_->preferredWidth() + kAroundTitle);
        height += std::max(label_->preferredHeight() + kBelowTitle, kLeastTitleHeight);
    }
    setMeasured(width, height);
}

void TitleButton::updateDisplayList(double width, double height)
{
    UIComponent2::updateDisplayList(width, height);
    const bool isBig = type_ == BIG_BUTTON;
    Component& part = shownPart();
    const platform::Size size = part.preferredSize();
    part.setActualSize(size.width, size.height);
    // In a big button, the picture stands at the bottom of its room.
    const double spare = imageSize_ - size.height;
    // In a room of 32, a part 24 high leaves 8 spare. A big button puts it at 8 above a title and
    // at 6 without one; a small button centres it at 4.
    const double y = isBig ? spare - (showsTitle() ? 0 : 2) : spare / 2;
    const platform::Point offset = offset_.value_or(platform::Point());
    part.move(std::trunc((width - size.width) / 2) + offset.x, std::trunc(y) + offset.y);

    if (showsTitle()) {
        label_->setActualSize(width, height - imageSize_);
        label_->move(0, imageSize_ + kTitleGap);
    }
    showSubscript(width, height);
}

void TitleButton::showSubscript(double width, double height)
{
    if (!subscript_.isFilled()) {
        // The member is emptied first, so a later subscript makes a new label, while the exchanged
        // reference holds the old one until it is removed.
        if (subscriptLabel_)
            removeChild(std::exchange(subscriptLabel_, {}).get());
        return;
    }
    if (!subscriptLabel_) {
        subscriptLabel_ = make<TextField>();
        subscriptLabel_->setTakesRoom(false);
        subscriptLabel_->setStyleName(u"toolbarSubscript");
    }
    addChild(subscriptLabel_);
    subscriptLabel_->setText(subscript_);
    const double ownWidth = subscriptLabel_->textWidth() + 5, ownHeight = subscriptLabel_->textHeight();
    subscriptLabel_->setActualSize(ownWidth, ownHeight);
    subscriptLabel_->move(width - ownWidth, height - ownHeight);
}

void TitleButton::paint()
{
    UIComponent2::paint();
    if (explicitFocus())
        return GUITool::drawExplicitFocus(surface(), 0, 0, width(), height());
    // A selected button under the pointer reads `selectedoverBG`; a style without a value leaves
    // the button without a background.
    const Name ground((selected_ ? Text(u"selected") : Text(u"")) + phase_.text() + u"BG");
    const Value colour = style(ground);
    if (!colour)
        return;
    const double corner = 2 * styleNumber(u"cornerRadius", 0);
    surface().fill(platform::rgb24(colour.number()), phase_ == look::over ? styleNumber(u"overAlpha", 1) : 1);
    surface().roundRect(0, 0, width(), height(), corner, corner);
    surface().endFill();
}

}  // namespace fl
