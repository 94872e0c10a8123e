#include "mobile/components/MiniToolbar.h"

#include "fl/gui/vs/object/base/VSObject.h"
#include "mobile/action/ObjectActions.h"
#include "mobile/components/ActionCallout.h"
#include "mobile/components/ImageButton.h"
#include "mobile/components/SpinnerCallout.h"
#include "mobile/util/MobileTool.h"
#include "platform/app/Application.h"
#include "platform/control/Label.h"
#include "platform/control/window/PressBeside.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace mobile {

using platform::densityScale;
using platform::findAncestor;
using platform::LinearLayout;
using platform::PointerEvent;

namespace {

// A swipe down may begin this far above the bar.
constexpr double kSwipeReach = 100;
constexpr double kMoreWidth = 44;
// The least gap between buttons whose labels need the room.
constexpr double kLeastGap = 4;

bool isIOS()
{
    return platform::Application::current().readings().isIOS;
}

double buttonGap()
{
    return std::trunc(15 * densityScale());
}

double actionWidth()
{
    return (isIOS() ? 55 : 64) * densityScale();
}

bool needsMore(int count)
{
    return count > MiniToolbar::VISIBLE_ACTION_COUNT &&
           count * actionWidth() + (count - 1) * buttonGap() > MobileTool::getScreenSize().width;
}

Ref<ActionButton> buttonOf(const Ref<fl::AnalyzerAction>& action)
{
    const Ref<ActionButton> button =
        make<ActionButton>(MobileAnalyzerAction::of(action), true, u"miniToolbarLabel");
    button->setExplicitSize(actionWidth(), MobileTool::getMiniToolbarHeight());
    return button;
}

LinearLayout& layOutInRow(platform::Container& container)
{
    const Ref<LinearLayout> layout = make<LinearLayout>();
    layout->verticalAlign = platform::Align::middle;
    container.setLayout(layout);
    return *layout;
}

}  // namespace

MiniToolbar::MiniToolbar() : status_(make<platform::Label>(u"")), row_(make<Container>())
{
    setStyleName(u"miniToolbar");
    setVisible(false);
    setHeight(MobileTool::getMiniToolbarHeight());
    layOutInRow(*this).gap = 0;
    layOutInRow(*row_).horizontalAlign = platform::Align::middle;
    status_->setStyleName(u"miniToolbarStatus");
    status_->setTakesRoom(false);
    status_->setWraps(true);
    row_->setPercentWidth(100);
    addElement(status_);
    addElement(row_);
    listen(on::move, Handler(this, &MiniToolbar::moved));
}

fl::VSObject* MiniToolbar::parentObj() const
{
    return view_.get();
}

void MiniToolbar::setParentObj(fl::VSObject* view)
{
    view_ = view;
}

// ---- What it shows.

bool MiniToolbar::setActions(const fl::Actions& actions, bool force)
{
    // A button stays under the finger that presses it, and what has opened from one stays, too.
    const platform::Component* pressed = stage() ? stage()->pointer().pressed() : nullptr;
    const bool keepsButtons = !force || (pressed && pressed->isInside(this)) || (rest_ && rest_->isOnStage());
    if (keepsButtons && actions_ && fl::looksSame(*actions_, actions))
        return false;
    clear();
    actions_ = actions;
    fillRow();
    return true;
}

void MiniToolbar::fillRow()
{
    emptyRow();
    if (!actions_)
        return;
    const int count = int(actions_->size());
    const bool overflows = needsMore(count);
    for (int i = 0; i < (overflows ? VISIBLE_ACTION_COUNT : count); ++i) {
        buttons_.push_back(buttonOf(actions_->at(i)));
        row_->addElement(buttons_.back());
    }
    if (overflows) {
        more_ = make<MobileExpandAction>(this)->createImageButton();
        more_->setExplicitSize(kMoreWidth * densityScale(), MobileTool::getMiniToolbarHeight());
        row_->addElement(more_);
    }
    requestLayout();
}

void MiniToolbar::emptyRow()
{
    for (const Ref<ActionButton>& button : std::exchange(buttons_, {}))
        button->dispose();
    more_.reset();
    row_->removeAllElements();
}

void MiniToolbar::clear()
{
    setStatus({});
    actions_.reset();
    emptyRow();
}

Text MiniToolbar::getStatus() const
{
    return status_->text();
}

void MiniToolbar::setStatus(const Text& text)
{
    status_->setText(text.orElse(u""));
    status_->setTakesRoom(text.isFilled());
}

void MiniToolbar::showAllActions()
{
    if (!more_)
        return;
    std::vector<Ref<ActionButton>> rest;
    for (std::size_t i = buttons_.size(); i < actions_->size(); ++i)
        rest.push_back(buttonOf(actions_->at(i)));
    const auto callout = make<ActionCallout>(rest, isIOS() ? buttonGap() : 0);
    rest_ = callout;
    callout->open(more_.get());
}

// When there is little room, the buttons move together first, and then the status wraps.
void MiniToolbar::updateDisplayList(double width, double height)
{
    // A status that comes or grows moves no button away under the finger that presses it.
    const platform::Component* pressed = stage() ? stage()->pointer().pressed() : nullptr;
    if (pressed && pressed->isInside(row_.get()))
        return stage()->pointer().whenLetGo(*this, {this, &MiniToolbar::requestLayout});
    status_->setVisible(status_->takesRoom());
    // The screen was turned.
    if (actions_ && needsMore(int(actions_->size())) != bool(more_))
        fillRow();
    double spare =
        std::max(width - double(buttons_.size()) * actionWidth() - (more_ ? more_->width() : 0), 0.0);
    // Spare room goes to labels that would otherwise be cut off.
    const double needed = (status_->takesRoom() ? status_->measuredWidth() : 0) +
                          row_->elementCount() * kLeastGap * densityScale();
    for (const Ref<ActionButton>& button : buttons_) {
        const double extra =
            std::clamp(std::ceil(button->labelWidth()) - actionWidth(), 0.0, std::max(spare - needed, 0.0));
        button->setWidth(actionWidth() + extra);
        spare -= extra;
    }
    const double status = status_->takesRoom() ? std::min(status_->measuredWidth(), spare) : 0;
    status_->setMaxWidth(spare);
    auto& row = dynamic_cast<LinearLayout&>(*row_->layout());
    row.gap = std::min(buttonGap(), std::trunc((spare - status) / std::max(row_->elementCount(), 1)));
    row_->requestLayout();
    Container::updateDisplayList(width, height);

    surface().clear();
    surface().fill(platform::rgb24(styleNumber(u"barColor", 0)), styleNumber(u"barAlpha", 1));
    surface().rect(0, 0, width, height);
    surface().endFill();
}

// ---- When it shows.

void MiniToolbar::show()
{
    if (isVisible())
        return;
    setVisible(true);
    watchPresses();
}

void MiniToolbar::hide()
{
    if (!isVisible())
        return;
    setVisible(false);
    watchPresses();
    if (view_)
        view_->setSelected(false);
}

void MiniToolbar::watchPresses()
{
    platform::Stage* stage = platform::Stage::current();
    if (!stage)
        return;
    const Handler pressed(this, &MiniToolbar::pressedAnywhere);
    downY_ = kNaN;
    if (!isVisible())
        return stage->unlisten(on::press, pressed, true);
    stage->listen(on::press, pressed, {.capture = true});
}

void MiniToolbar::pressedAnywhere(PointerEvent& event)
{
    // Its screen is covered by another one.
    if (!isShown() || !isOnStage())
        return;
    downY_ = stageToLocal(event.stage).y;
    auto* target = as<DisplayObject>(event.target);
    if (!target->isInside(this) && !findAncestor<fl::VSObject>(target) &&
        !findAncestor<ActionCallout>(target) && !findAncestor<SpinnerCallout>(target) &&
        platform::isPressBeside(event))
        hide();
}

void MiniToolbar::moved(PointerEvent& event)
{
    if (event.buttonDown && downY_ >= -kSwipeReach && downY_ < height() / 4 &&
        stageToLocal(event.stage).y > height() / 2)
        hide();
}

}  // namespace mobile
