#include "mobile/components/PullIndicator.h"

#include "platform/control/Icon.h"
#include "platform/control/Label.h"
#include "platform/display/Stage.h"

namespace mobile {

namespace {

constexpr double kHeight = 50;
constexpr double kDuration = 200;  // ms

}  // namespace

PullIndicator::PullIndicator() : pivot_(make<platform::Component>()), label_(make<platform::Label>())
{
    setVisible(false);
    setTakesRoom(false);
    setTakesPointer(false);
}

void PullIndicator::createChildren()
{
    Container::createChildren();
    arrow_ = make<platform::Icon>(style(u"arrowIcon"));
    pivot_->addChild(arrow_);
    addChild(pivot_);
    addChild(label_);
}

void PullIndicator::updateDisplayList(double width, double height)
{
    const double gap = styleNumber(u"gap", 0);
    const double icon = arrow_->preferredWidth();
    arrow_->setActualSize(icon, icon);
    arrow_->move(-icon / 2, -icon / 2);
    const platform::Size text = label_->preferredSize();
    const double left = std::round((width - icon - gap - text.width) / 2);
    pivot_->move(left + icon / 2, height / 2);
    label_->setActualSize(text.width, text.height);
    label_->move(left + icon + gap, std::round((height - text.height) / 2));
}

void PullIndicator::setText(const Text& text)
{
    label_->setText(text);
    requestLayout();
}

void PullIndicator::appear(const Text& text)
{
    setText(text);
    setVisible(true);
    pivot_->setRotation(0);
    play(*this, 0);
}

void PullIndicator::turn(bool up, const Text& text)
{
    setText(text);
    play(*label_, up ? 180 : 0);
}

void PullIndicator::follow(double position)
{
    const double height = kHeight * platform::densityScale();
    move(0, -position - height);
    setActualSize(parent()->width(), height);
}

void PullIndicator::play(platform::Component& fading, double rotation)
{
    // If something is still fading in, it becomes fully visible at once.
    if (fading_)
        fading_->setOpacity(1);
    fading_ = &fading;
    from_ = pivot_->rotation();
    to_ = rotation;
    started_ = platform::Clock::now();
    stage()->listen(on::frame, Handler(this, &PullIndicator::frame));
    frame();
}

void PullIndicator::frame()
{
    const double part = std::min(1.0, (platform::Clock::now() - started_) / kDuration);
    pivot_->setRotation(from_ + (to_ - from_) * part);
    fading_->setOpacity(part);
    if (part == 1)
        platform::Stage::current()->unlisten(on::frame, Handler(this, &PullIndicator::frame));
}

}  // namespace mobile
