/*
 * Shows a view in a pop-up window and translates between the window's bounds and the record, which
 * differ by the pane's origin and the frame. place() goes from the record to the window, and
 * released() goes back after the user has moved or resized it. The view has to be set before
 * show(), which takes the title from it. hide() keeps the view for the next time, while clear()
 * gives it up.
 */
#include "fl/gui/vs/pane/MaxModeView.h"

#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/MaxModeInfo.h"
#include "fl/widget/keys/MnemonicManagerImpl.h"
#include "fl/widget/window/EdgeResizer.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

using platform::PopUps;

namespace {

// What the title bar and the border add to the object.
constexpr platform::Size kFrame{30, 60};
constexpr platform::Size kLeast{220, 80};

}  // namespace

MaxModeView::MaxModeView(const Ref<MaxModeInfo>& record, platform::Point origin)
    : record_(record),
      origin_{std::floor(origin.x), std::floor(origin.y)},
      resizer_(make<EdgeResizer>(*this, *this, EdgeResizer::AtLimit::stays, [] { return kLeast; }))
{
    listen(on::press, Handler(this, &MaxModeView::pressed), {.capture = true});
    listen(on::press, Handler(this, &MaxModeView::pressed));
    listen(on::keyDown, Handler(this, &MaxModeView::keyPressed));
}

void MaxModeView::fitToStage(MaxModeInfo& record, platform::Point origin)
{
    const platform::Stage& stage = *platform::Stage::current();
    const Dimension room(stage.width() - kFrame.width, stage.height() - kFrame.height);
    const Dimension wanted = record.getSize().value_or(Dimension());
    // The size is limited first, because the furthest possible place depends on it.
    const Dimension size(std::min(wanted.width, room.width), std::min(wanted.height, room.height));
    const Position pos = record.getPos().value_or(Position());
    record.setSize(size);
    // With a stage 1000 wide, an object of 400 and an origin at 100, x is at most 970 - 400 - 100
    // = 470. The window then starts at 570 and, being 430 wide, ends at 1000.
    record.setPos(Position(std::min(pos.x, room.width - size.width - std::floor(origin.x)),
                           std::min(pos.y, room.height - size.height - std::floor(origin.y))));
}

void MaxModeView::setVSObject(const Ref<VSObject>& view)
{
    removeAllElements();
    view_ = view;
    if (view)
        addElement(view);
}

bool MaxModeView::isPopped() const
{
    return PopUps::isOpen(*this);
}

void MaxModeView::show(platform::DisplayObject* parent)
{
    parent_ = parent;
    setTitle(view_ ? view_->getName() : Text(u""));
    // A window that is already open only gets its title and place again.
    if (!isPopped())
        PopUps::add(this);
    place();
}

void MaxModeView::hide()
{
    PopUps::remove(*this);
    parent_ = nullptr;
}

void MaxModeView::clear()
{
    hide();
    if (view_)
        view_->clear();
    setVSObject({});
}

void MaxModeView::place()
{
    const Position pos = record_->getPos().value_or(Position());
    const Dimension size = record_->getSize().value_or(Dimension());
    // Keeps the window's corner from lying left of or above the stage. The record isn't changed by
    // this.
    move(std::max(0.0, pos.x + origin_.x), std::max(0.0, pos.y + origin_.y));
    setExplicitSize(size.width + kFrame.width, size.height + kFrame.height);
}

void MaxModeView::pressed()
{
    // The bounds are kept so that released() can tell a mere click from a move.
    atPress_ = bounds();
    stage()->pointer().whenLetGo(*this, {this, &MaxModeView::released});
}

void MaxModeView::released()
{
    if (!view_ || bounds() == atPress_)
        return;
    // Reverses place(): a window at 570.4 with an origin at 100 is stored as 470.
    record_->setPos(
        Position(std::max(0.0, std::floor(x())) - origin_.x, std::max(0.0, std::floor(y())) - origin_.y));
    const Dimension size(std::max(0.0, std::floor(width()) - kFrame.width),
                         std::max(0.0, std::floor(height()) - kFrame.height));
    // Only a new size makes the view process its info again, and the record has that size by then.
    // A move skips this.
    if (record_->getSize() != size) {
        record_->setSize(size);
        view_->processInfoOnUpdate();
    }
    view_->layoutActions();
    // Brings the window itself to the rounded values that were just stored.
    place();
    send(PROPERTY_CHANGED);
}

// The window lies outside the application and the pane, but their shortcuts work in it all the same.
void MaxModeView::keyPressed(platform::KeyEvent& event)
{
    // The parent is the one given to show(), so after hide() no shortcut is looked up here.
    if (auto* host = platform::findAncestor<IMnemonicManager>(parent_.get()))
        host->mnemonics().processMnemonicAction(event);
    EVPane* pane = view_ ? view_->getVSContext() : nullptr;
    if (pane && event.ctrl && event.code == 'S')
        pane->send(event.copy());
}

}  // namespace fl
