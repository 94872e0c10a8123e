#include "fl/gui/resize/ResizeHandler.h"

#include "fl/gui/resize/ResizeBox.h"
#include "fl/util/Marks.h"
#include "fl/widget/tools/DisplayTools.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr double kSide = ResizeBox::RESIZE_HANDLE_WIDTH;

// On one axis: where a handle begins, how long it is, and where its square begins in it.
struct Span
{
    double start;
    double length = kSide;
    double square = 0;
};

Span spanOf(bool atStart, bool atEnd, double frame, bool straddles)
{
    const double out = straddles ? kSide / 2 : 0;
    if (atStart)
        return {-out};
    if (atEnd)
        return {frame - kSide + out};
    return straddles ? Span{out, std::max(frame - kSide, 0.0), frame / 2 - kSide} : Span{(frame - kSide) / 2};
}

}  // namespace

ResizeHandler::ResizeHandler(int type, ResizeBox& box)
    : UIComponent2(false, false, true), type_(type), box_(&box)
{
    setTakesRoom(false);
}

ResizeBox* ResizeHandler::box() const
{
    return box_.get();
}

void ResizeHandler::resetPosition(double width, double height)
{
    const bool straddles = box_->component();
    const Span across = spanOf(type_ & ResizeBox::WEST, type_ & ResizeBox::EAST, width, straddles);
    const Span down = spanOf(type_ & ResizeBox::NORTH, type_ & ResizeBox::SOUTH, height, straddles);
    move(across.start, down.start);
    setExplicitSize(across.length, down.length);
    square_ = {across.square, down.square};
    repaint();
}

void ResizeHandler::repaint()
{
    surface().clear();
    if (!(width() > 0 && height() > 0))
        return;
    surface().fill(0xFFFFFF, 0);
    surface().rect(0, 0, width(), height());
    surface().endFill();
    drawSquare(0.8);
}

void ResizeHandler::drawSquare(double lineAlpha)
{
    const int current = box_->getResizeType();
    surface().lineStyle({.colour = box_->color(), .alpha = lineAlpha});
    surface().fill(current == type_ ? 0x336633 : current != ResizeBox::NONE ? marks::kTarget : 0xFFFFFF);
    // For a finger the handle is drawn larger, so that it can be seen.
    const double more = std::max(box_->reach() / 2 / toStage().m11() - kSide, 0.0);
    surface().rect(square_.x - more / 2, square_.y - more / 2, kSide + more, kSide + more);
    surface().endFill();
}

void ResizeHandler::setVisible(bool visible)
{
    if (isVisible() == visible)
        return;
    UIComponent2::setVisible(visible);
    visible ? GUITool::activate(*this) : GUITool::deactivate(*this);
}

// The handle's reach lies outside the frame only: inside, a finger is to move the object.
bool ResizeHandler::hits(platform::Point local) const
{
    if (UIComponent2::hits(local))
        return true;
    if (!box_ || box_->reach() <= 0 || !surfaceIfAny() || surfaceIfAny()->isEmpty())
        return false;
    const bool isFramed = box_->surfaceIfAny() && !box_->surfaceIfAny()->isEmpty();
    if (isFramed && platform::Rect{-x(), -y(), box_->width(), box_->height()}.contains(local))
        return false;
    const double reach = kSide / 2 + box_->reach() / toStage().m11();
    return std::abs(local.x - square_.x - kSide / 2) <= reach &&
           std::abs(local.y - square_.y - kSide / 2) <= reach;
}

void ResizeHandler::startResize()
{
    start_ = pointerPlace();
}

platform::Point ResizeHandler::pointerPlace() const
{
    return stage() ? stage()->pointer().placeIn(*this) : start_;
}

}  // namespace fl
