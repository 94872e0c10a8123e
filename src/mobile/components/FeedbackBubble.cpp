/*
 * Opens a bubble when its target is pressed and closes it when the pointer reports a move or the
 * end. Each press asks the source for the text before the bubble opens. A bubble that tracks stays
 * open on moves, and asks for a new text and place in the next pass.
 */
#include "mobile/components/FeedbackBubble.h"

#include "fl/widget/tip/Feedback.h"
#include "fl/widget/tools/LongPress.h"
#include "mobile/skins/FeedbackCalloutSkin.h"
#include "platform/control/Label.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace mobile {

namespace {

class Bubbles : public fl::Feedback
{
public:
    void attach(platform::Component& target, std::function<Value()> text, Moves moves,
                platform::Callout::Position horizontal) override
    {
        // Nothing here holds the result: the listener that the constructor puts on the target
        // keeps the bubble alive.
        make<FeedbackBubble>(target, std::move(text), horizontal)->setTrackMove(moves == Moves::follow);
    }
};

}  // namespace

void FeedbackBubble::install()
{
    // Static because `install` hands over its address, which must stay valid after the call.
    static Bubbles bubbles;
    fl::Feedback::install(&bubbles);
}

FeedbackBubble::FeedbackBubble(platform::Component& target, const Text& text, Position horizontal)
    : FeedbackBubble(
          target, [text] { return Value(text); }, horizontal)
{}

FeedbackBubble::FeedbackBubble(platform::Component& target, Source source, Position horizontal)
    : target_(&target), source_(std::move(source)), label_(make<platform::Label>())
{
    setPositions(horizontal, Position::before);
    // The bubble lets the pointer through, so it can't come between the finger and the target.
    setTakesPointer(false);
    setChildrenTakePointer(false);
    label_->setWraps(true);
    label_->setPercentWidth(100);
    addElement(label_);
    target.listen(on::press, Handler(this, &FeedbackBubble::pressed), {.keep = true});
    fl::Tool::addLongPressListener(target, {this, &FeedbackBubble::held});
}

Ref<platform::Skin> FeedbackBubble::makeSkin() const
{
    return make<FeedbackCalloutSkin>();
}

// The bubble grows with a sheet, but is never too small to read.
platform::Size FeedbackBubble::scaleFor(const platform::DisplayObject& owner) const
{
    const platform::Size scale = Callout::scaleFor(owner);
    const double least = platform::densityScale();
    return {std::max(scale.width, least), std::max(scale.height, least)};
}

// Above the target, where the finger doesn't hide it; below where there is no room.
platform::Point FeedbackBubble::placeFor(const platform::Rect& owner, platform::Size size) const
{
    platform::Point place = Callout::placeFor(owner, size);
    // With 30 above the target and a bubble 50 high, 30 < 50 puts it below.
    if (owner.y < size.height)
        place.y = owner.bottom();
    return place;
}

void FeedbackBubble::commitProperties()
{
    Callout::commitProperties();
    updateText();
}

void FeedbackBubble::updateText()
{
    const Value value = source_();
    label_->setText(value ? textOf(value) : Text(u""));
}

void FeedbackBubble::pressed()
{
    updateText();
    if (isOpen())
        return;
    platform::Stage& stage = *target_->stage();
    // The limit is in the bubble's own units, before scaling: a stage 1000 wide at scale 2 allows
    // 500.
    setMaxWidth(stage.width() / scaleFor(*target_.get()).width);
    open(target_.get());
    // Copied for this press, so a call of `setTrackMove` during it changes nothing until the next.
    isTracking_ = tracksMove_;
    stage.pointer().follow(*target_.get(), {this, &FeedbackBubble::moved}, {this, &FeedbackBubble::end});
}

// The finger was there to read.
void FeedbackBubble::held()
{
    // A long press that showed the bubble must not also count as a tap when the finger lifts.
    if (isOpen())
        target_->stage()->pointer().dropTap();
}

void FeedbackBubble::moved()
{
    if (!isTracking_)
        return end();
    // Done in the next pass, when everything that the finger moves has moved.
    requestProperties();
    requestLayout();
}

void FeedbackBubble::end()
{
    close();
}

}  // namespace mobile
