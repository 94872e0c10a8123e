/*
 * Holds the layers of the window at one common size, decides the density that scales the styles,
 * and asks handlers about buttons that don't go through the tree. The stage made last is the
 * current one, and densityScale reads from it. When the density class changes, the style sheet is
 * read again, because its sizes are computed while it is read.
 */
#include "platform/display/Stage.h"

#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"
#include "platform/display/Keyboard.h"
#include "platform/display/Pointer.h"
#include "platform/display/Renderer.h"
#include "platform/display/Style.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

Stage* currentStage = nullptr;

int densityClass(double dotsPerInch)
{
    // NaN, which stands until the screen is known, gives the lowest class.
    if (std::isnan(dotsPerInch) || dotsPerInch < 200)
        return 160;
    if (dotsPerInch < 280)
        return 240;
    if (dotsPerInch < 400)
        return 320;
    return dotsPerInch < 560 ? 480 : 640;
}

}  // namespace

struct Stage::ButtonHandler
{
    Button button;
    Weak<Object> owner;
    std::function<bool()> run;
};

Stage::Stage()
    : application_(make<Container>()),
      popUps_(make<Component>()),
      tips_(make<Component>()),
      splash_(make<Component>()),
      focus_(make<FocusManager>(*this)),
      pointer_(std::make_unique<Pointer>(*this)),
      renderer_(std::make_unique<Renderer>(*this))
{
    currentStage = this;
    toldOnStage_ = true;
}

Stage::~Stage()
{
    // A later stage may have taken this one's place. The pointer and the held keys then belong to
    // that one.
    if (currentStage != this)
        return;
    currentStage = nullptr;
    Keyboard::forgetHeldKeys();
}

void Stage::constructed()
{
    focus_->activate();
    for (const Ref<Component>& layer : {Ref<Component>(application_), popUps_, tips_, splash_})
        addChild(layer);
}

void Stage::listenerAdded(Name type)
{
    if (type == on::frame)
        Frames::wake();
}

Stage* Stage::current()
{
    return currentStage;
}

FocusManager& Stage::focus()
{
    return *focus_;
}

void Stage::resize(double width, double height)
{
    const Size old{this->width(), this->height()};
    if (old == Size{width, height})
        return;
    setActualSize(width, height);
    // The layers get the new size before the events go out, so listeners find both in agreement.
    for (const Ref<DisplayObject>& layer : children())
        layer->setActualSize(width, height);

    const Ref<ResizeEvent> event = make<ResizeEvent>();
    event->oldSize = old;
    send(event);
    // The first size, which comes from 0, is no turn. A square counts as upright: 800 by 600 to
    // 600 by 600 sends the event, 600 by 600 to 600 by 800 doesn't.
    const bool hadShape = old.width > 0 && old.height > 0;
    if (hadShape && (old.width > old.height) != (width > height))
        send(on::orientation);
}

void Stage::setScreen(double dotsPerInch, double scale)
{
    const int before = density();
    dotsPerInch_ = dotsPerInch;
    scale_ = scale;
    if (density() != before)
        StyleSheet::reload();
}

int Stage::density() const
{
    // The larger class wins, so the user's scale can raise the density but not lower it. With 96
    // dots per inch and a scale of 1.5, the classes are 160 and 240, which gives 240.
    return density_ > 0 ? density_ : std::max(densityClass(dotsPerInch_), densityClass(160 * scale_));
}

void Stage::setDensity(int density)
{
    const int before = this->density();
    density_ = density;
    if (this->density() != before)
        StyleSheet::reload();
}

void Stage::onButton(Button button, Object* owner, std::function<bool()> handler)
{
    buttonHandlers_.push_back({button, owner, std::move(handler)});
}

void Stage::offButton(Button button, Object* owner)
{
    const auto newest = std::find_if(
        buttonHandlers_.rbegin(), buttonHandlers_.rend(),
        [&](const ButtonHandler& handler) { return handler.button == button && handler.owner == owner; });
    // base() of a reverse iterator points one past its element, so it is stepped on once to get
    // the element itself.
    if (newest != buttonHandlers_.rend())
        buttonHandlers_.erase(std::next(newest).base());
}

bool Stage::pressButton(Button button)
{
    std::erase_if(buttonHandlers_, [](const ButtonHandler& handler) { return !handler.owner; });
    // A handler may add or remove handlers, which would invalidate iterators into the list itself.
    // The walk therefore uses a copy.
    const std::vector<ButtonHandler> handlers = buttonHandlers_;
    for (auto handler = handlers.rbegin(); handler != handlers.rend(); ++handler) {
        // Keeps the owner alive while its handler runs. An owner that has gone during this press
        // is passed over.
        const Ref<Object> owner = handler->owner.lock();
        bool isDone = false;
        if (handler->button == button && owner)
            guarded([&] { isDone = handler->run(); });
        if (isDone)
            return true;
    }
    return false;
}

double densityScale()
{
    const Stage* stage = Stage::current();
    return stage ? stage->densityScale() : 1;
}

}  // namespace platform
