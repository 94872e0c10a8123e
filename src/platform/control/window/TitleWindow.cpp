/*
 * Runs a window with a title bar: it fills the skin's parts, activates its focus manager when it
 * comes onto the stage, and follows the pointer while it is dragged. The title and the state of
 * the close box are kept in fields and written to their parts both on a change and when a part
 * arrives, so setters may be called before there is a skin.
 */
#include "platform/control/window/TitleWindow.h"

#include "platform/control/button/Button.h"
#include "platform/control/window/PopUps.h"
#include "platform/control/window/TitleWindowSkin.h"
#include "platform/data/Numbers.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/text/TextField.h"

namespace platform {

namespace {

const Name kTitleDisplay = u"titleDisplay";
const Name kMoveArea = u"moveArea";
const Name kCloseButton = u"closeButton";

// How much of the window always stays on the stage, so that it can be pulled back.
constexpr double kLeastSeen = 48;

}  // namespace

TitleWindow::TitleWindow()
{
    setHitWhole(true);
    listen(on::addedToStage, Handler(this, &TitleWindow::opened));
    // Heard in the capture phase, so the window comes to the front even if a control inside stops
    // the press.
    listen(on::press, Handler(this, &TitleWindow::pressHeard), {.capture = true});
}

void TitleWindow::setTitle(const Text& title)
{
    if (title_ == title)
        return;
    title_ = title;
    showTitle();
}

void TitleWindow::setShowsCloseButton(bool shows)
{
    if (showsCloseButton_ == shows)
        return;
    showsCloseButton_ = shows;
    showCloseButton();
}

Ref<Skin> TitleWindow::makeSkin() const
{
    return make<TitleWindowSkin>();
}

void TitleWindow::partAdded(Name name, DisplayObject& part)
{
    if (name == kTitleDisplay)
        showTitle();
    if (name == kMoveArea)
        part.listen(on::press, Handler(this, &TitleWindow::startMove));
    if (name == kCloseButton) {
        part.listen(on::click, Handler(this, kCloseButton, [this] { send(on::close); }));
        showCloseButton();
    }
}

void TitleWindow::showTitle()
{
    if (auto* display = part<TextField>(kTitleDisplay))
        display->setText(title_);
}

void TitleWindow::showCloseButton()
{
    if (DisplayObject* button = part(kCloseButton))
        button->setVisible(showsCloseButton_);
}

Ref<FocusManager> TitleWindow::makeFocusManager()
{
    return make<FocusManager>(*this);
}

void TitleWindow::opened()
{
    // The manager is made on the first opening and used again when the same window is opened
    // later.
    if (!focusManager_)
        focusManager_ = makeFocusManager();
    focusManager_->activate();
    stage()->listen(on::resize, Handler(this, &TitleWindow::stageResized));
}

// Keeps the window within reach when a phone is turned.
void TitleWindow::stageResized()
{
    const Stage* stage = this->stage();
    if (!stage)
        return;
    // If the window is larger than the stage, the difference is negative and the outer `max` gives
    // 0, so the top left corner stays in view.
    move(std::max(0.0, std::min(x(), stage->width() - width())),
         std::max(0.0, std::min(y(), stage->height() - height())));
}

void TitleWindow::pressHeard(Event&)
{
    PopUps::bringToFront(*this);
}

void TitleWindow::startMove(PointerEvent& event)
{
    grip_ = event.stage - Point{x(), y()};
    stage()->pointer().follow(*this, {this, &TitleWindow::moved});
}

void TitleWindow::moved(PointerEvent& event)
{
    const Point place = event.stage - grip_;
    const Stage& stage = *this->stage();
    // For a window 300 wide on a stage 1000 wide, x stays between -252 and 952. The lower bound of
    // 0 for y keeps the title bar from leaving at the top.
    move(std::clamp(nearest(place.x), kLeastSeen - width(), stage.width() - kLeastSeen),
         std::clamp(nearest(place.y), 0.0, stage.height() - kLeastSeen));
}

}  // namespace platform
