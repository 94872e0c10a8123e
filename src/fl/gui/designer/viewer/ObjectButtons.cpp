#include "fl/gui/designer/viewer/ObjectButtons.h"

#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/MaxModeView.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"
#include "platform/display/Keyboard.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::findAncestor;

namespace {

constexpr double kCheckInterval = 300;  // milliseconds
constexpr double kWayTime = 250;
constexpr double kScale = 1.25;
// The distance from the corner, where the object's handle is.
constexpr double kFromCorner = 8;

// An author's selected object would keep its buttons over what lies above it.
VSObjectObj* viewWithFocus()
{
    auto* view = findAncestor<VSObjectObj>(platform::FocusManager::focused());
    return view && view->getVSContext() && view->getVSContext()->isPreviewPane() ? view : nullptr;
}

}  // namespace

ObjectButtons::ObjectButtons()
    : check_(make<Timer>(kCheckInterval, 0, Callback<>(this, [this] { show(false); }))),
      leaving_(make<Timer>(kWayTime, 1, Callback<>(this, [this] { offer(next_.get()); })))
{
    setScale(kScale);
    setCanFocus(false);
    setTakesRoom(false);
}

void ObjectButtons::follow()
{
    platform::Stage* stage = platform::Stage::current();
    stage->listen(on::move, Handler(this, &ObjectButtons::moved), {.capture = true});
    stage->listen(on::press, Handler(this, &ObjectButtons::pressed), {.capture = true});
    stage->listen(on::focusIn, Handler(this, &ObjectButtons::focusMoved));
    stage->listen(on::keyDown, Handler(this, &ObjectButtons::keyPressed), {.capture = true});
    stage->listen(on::keyDown, Handler(this, &ObjectButtons::keyLeftObject));
}

void ObjectButtons::moved(platform::PointerEvent& event)
{
    auto* target = as<platform::DisplayObject>(event.target);
    if (findAncestor<ObjectButtons>(target))
        return leaving_->stop();
    VSObjectObj* view = event.buttonDown ? nullptr : findAncestor<VSObjectObj>(target);
    next_ = view ? view : viewWithFocus();
    // The straight way from an object to its buttons may lead across what lies beside it.
    if (parent() && !event.buttonDown && next_ != view_)
        return leaving_->start();
    offer(next_.get());
}

void ObjectButtons::focusMoved()
{
    if (VSObjectObj* view = viewWithFocus())
        offer(view);
}

void ObjectButtons::offer(VSObjectObj* view)
{
    leaving_->stop();
    if (view == view_.get())
        return;
    view_ = view;
    returnKeys();
    show(true);
}

void ObjectButtons::keyLeftObject(platform::KeyEvent& event)
{
    if (event.code != key::up || platform::Keyboard::receiver() || !parent() || view_ != viewWithFocus())
        return;
    event.take(*this);
    hasKeys_ = true;
    navigateToolbar(event);
}

void ObjectButtons::keyPressed(platform::KeyEvent& event)
{
    const bool stays = event.code == key::left || event.code == key::right || event.code == key::home ||
                       event.code == key::end || event.code == key::space || event.code == key::enter;
    if (!hasKeys_ || event.ctrl)
        return;
    if (!stays || view_ != viewWithFocus())
        return returnKeys();
    event.take(*this);
    event.stopNow();
    processKeyboardEvent(event);
}

void ObjectButtons::returnKeys()
{
    hasKeys_ = false;
    drawButtonFocus(false);
}

void ObjectButtons::pressed()
{
    platform::Stage& stage = *platform::Stage::current();
    stage.pointer().whenLetGo(stage, {this, &ObjectButtons::released});
}

void ObjectButtons::released()
{
    platform::nextFrame(Callback<>(this, [this] { show(true); }));
}

void ObjectButtons::show(bool anew)
{
    const Ref<VSObjectObj> view = view_.lock();
    EVPane* pane =
        view && view->isOnStage() && view->isShown() && !view->isFloating() ? view->getVSContext() : nullptr;
    const Actions actions = pane && pane->getScrollPane() ? view->getOfferedActions() : Actions();
    if (actions.empty())
        return hide();

    platform::Component* window = findAncestor<MaxModeView>(view.get());
    platform::Component& host = window ? *window : static_cast<platform::Component&>(*pane);
    if (parent() != &host)
        host.addChild(this);
    setActions(actions, anew);
    platform::validateNow(*this);
    setActualSize(preferredWidth(), preferredHeight());

    // The buttons are placed above the object if possible, where they don't cover it.
    const platform::Component& area =
        window ? *view : static_cast<platform::Component&>(*pane->getScrollPane());
    const Point least = host.stageToLocal(area.localToStage({}));
    const Point corner = host.stageToLocal(view->localToStage({view->width(), 0}));
    if (corner.y > least.y + area.height())
        return hide();
    move(std::max(least.x, std::min(corner.x, least.x + area.width()) - width() * kScale - kFromCorner),
         std::max(least.y, corner.y - height() * kScale + 2));
    check_->start();
}

void ObjectButtons::paint()
{
    surface().clear();
    surface().lineStyle({.colour = platform::rgb24(styleNumber(u"borderColor", 0))});
    surface().fill(platform::rgb24(styleNumber(u"backgroundColor", 0)));
    surface().roundRect(-2, -1, width() + 4, height() + 2, 6, 6);
    surface().endFill();
}

void ObjectButtons::hide()
{
    check_->stop();
    returnKeys();
    if (parent())
        parent()->removeChild(this);
}

}  // namespace fl
